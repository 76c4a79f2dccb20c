#pragma once
#include "engine/core/Component.h"

// A notice that there is no news: it comes, stays for a while and is gone.
class ComingSoon : public engine::Component {
    COMPONENT(ComingSoon, engine::Component)
public:
    void OnStart() override { Start(ShowNoNews()); }

private:
    engine::Step ShowNoNews();

    engine::Ref<engine::Node> NoNewsImage;
    float ShowTime = 0.3f, StayTime = 1.5f; // seconds
};
