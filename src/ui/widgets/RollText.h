#pragma once
#include "engine/core/Component.h"

#include <string>

namespace engine {
class Text;
}

// A line that rolls through its frame, again and again, if it is too long for it; a shorter one stands in the
// middle.
class RollText : public engine::Component {
    COMPONENT(RollText, engine::Component)
public:
    void SetText(const std::string& value);

    void OnEnable() override { _preWidth = -1; }
    void OnFrame() override;
    void OnDisable() override { StopSteps(); }

private:
    engine::Step Roll(float way);

    engine::Ref<engine::Node> ScrollTransform; // the frame; the parent of the text, which it should clip
    engine::Ref<engine::Text> Content;
    float StartDelay = 1, EndDelay = 1; // seconds that both ends of the line stay in view
    float Speed = 100;                  // units a second
    float _preWidth = -1;               // of the line, when last looked at
};
