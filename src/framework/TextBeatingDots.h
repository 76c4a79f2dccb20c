#pragma once
#include "engine/core/Component.h"

#include <string>

namespace engine {
class Text;
}

// Dots that come one by one after a text while the player waits: Loading. Loading.. Loading...
class TextBeatingDots : public engine::Component {
    COMPONENT(TextBeatingDots, engine::Component)
public:
    void OnCreate() override;
    void OnEnable() override { Start(Beat()); }
    void OnDisable() override { StopSteps(); }

private:
    engine::Step Beat();

    engine::Ref<engine::Text> text;
    std::string textStr; // without dots; by default what the text says
    int maxDotsCount = 3;
    float beatInterval = 1; // seconds
    std::string beatingSign = ".";
    std::string _shown; // what is shown. Shown again, it goes on from there
    int _count = 0;     // of dots in it
};
