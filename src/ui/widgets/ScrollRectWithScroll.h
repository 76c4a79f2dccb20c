#pragma once
#include "engine/core/Component.h"

#include <vector>

namespace engine {
class ScrollView;
}

// Rows that scroll together with a leading one, each by the same share of its own way.
class ScrollRectWithScroll : public engine::Component {
    COMPONENT(ScrollRectWithScroll, engine::Component)
public:
    void OnCreate() override;

private:
    void OnScrolled();

    engine::Ref<engine::ScrollView> MoveScrollRect;
    std::vector<engine::Ref<engine::ScrollView>> FollowScrollRect;
};
