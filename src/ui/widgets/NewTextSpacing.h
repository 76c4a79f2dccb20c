#pragma once
#include "engine/core/Component.h"

// Moves the letters of its node's text apart.
class NewTextSpacing : public engine::Component {
    COMPONENT(NewTextSpacing, engine::Component)
public:
    void OnFrame() override;
    void Check(std::vector<std::string>& problems) override;

private:
    float _textSpacing = 1; // units between two letters
};
