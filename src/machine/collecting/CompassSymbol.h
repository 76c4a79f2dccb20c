#pragma once
#include "engine/core/Component.h"

#include <string>

namespace engine {
class Image;
} // namespace engine

// One place of a row of things to collect: empty, or with its picture and a decoration.
class CompassSymbol : public engine::Component {
    COMPONENT(CompassSymbol, engine::Component)
public:
    void Init(const std::string& effect); // the decoration's template; there may be none
    void Show(bool isShown);

private:
    engine::Ref<engine::Image> _compass;

    engine::Node* _effect = nullptr;
};
