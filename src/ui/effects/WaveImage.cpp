/*
 * Sends the wave's value through a curve into a gradient to colour an image.
 */
#include "ui/effects/WaveImage.h"

#include "engine/view/Image.h"

using namespace engine;

COMPONENT_TYPE(WaveImage, FIELD(SrcImage), FIELD(Curve), FIELD(ColorGradient))

void WaveImage::UpdatePercent(float value) {
    SrcImage->color = ColorGradient.At(Curve.At(value));
}

void WaveImage::Quiet() {
    SrcImage->color = {0, 0, 0, 0};
}
