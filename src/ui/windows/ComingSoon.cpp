/*
 * Fades its picture in, holds it and fades it out, then destroys its node: with the defaults 0.3 +
 * 1.5 + 0.3 = 2.1 seconds.
 */
#include "ui/windows/ComingSoon.h"

#include "engine/animation/Tween.h"
#include "engine/core/Node.h"

using namespace engine;

COMPONENT_TYPE(ComingSoon, FIELD(NoNewsImage), FIELD(ShowTime), FIELD(StayTime))

Step ComingSoon::ShowNoNews() {
    NoNewsImage->alpha = 0;
    co_await FadeTo(NoNewsImage, 1, ShowTime);
    co_await Seconds(StayTime);
    co_await FadeTo(NoNewsImage, 0, ShowTime);
    GetNode().Destroy();
}
