#pragma once
#include "engine/core/Component.h"

#include <vector>

namespace engine {
class Image;
}

// Underlines the text of its node, line by line and in its colour.
class TextUnderLine : public engine::Component {
    COMPONENT(TextUnderLine, engine::Component)
public:
    void OnLateFrame() override;

private:
    std::vector<engine::Ref<engine::Image>> _lines;
};
