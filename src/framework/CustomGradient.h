#pragma once
#include "engine/core/Component.h"

// Colours the text or the mesh of its node from top to bottom, whatever colours it had.
class CustomGradient : public engine::Component {
    COMPONENT(CustomGradient, engine::Component)
public:
    void OnLateFrame() override;
    void Check(std::vector<std::string>& problems) override;

private:
    engine::Color _topColor{255, 255, 255, 255};
    engine::Color _bottomColor{255, 235, 4, 255};
};
