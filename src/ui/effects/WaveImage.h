#pragma once
#include "ui/effects/LoopWaveGen.h"

namespace engine {
class Image;
} // namespace engine

// An image that takes the colours of a gradient while the wave passes, and is invisible otherwise.
class WaveImage : public WaveCell {
    COMPONENT(WaveImage, WaveCell)
public:
    void UpdatePercent(float value) override;
    void Quiet() override;

private:
    engine::Ref<engine::Image> SrcImage;
    engine::Curve Curve; // over what the wave tells: the place in the gradient
    engine::Gradient ColorGradient;
};
