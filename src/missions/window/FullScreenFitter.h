#pragma once
#include "engine/core/Component.h"

// Keeps a node as large as the screen, wherever it lies and however what lies above it is scaled.
class FullScreenFitter : public engine::Component {
    COMPONENT(FullScreenFitter, engine::Component)
public:
    void OnEnable() override;
    void OnFrame() override;

private:
    engine::Ref<engine::Node> parentTrans; // whose scale it takes on
    int widthDiff = 0, heightDiff = 0;     // by which it is larger
};
