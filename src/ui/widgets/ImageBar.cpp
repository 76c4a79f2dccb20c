/*
 * Turns a value between two ends into a share from 0 to 1, and shows it as an image's fill and as
 * a number of active segments.
 */
#include "ui/widgets/ImageBar.h"

#include "engine/core/Node.h"
#include "engine/view/Image.h"

#include <cmath>

using namespace engine;

COMPONENT_TYPE(ImageBar, FIELD(Progress), OPTIONAL(barImage))

void ImageBar::ChangeBarState(double fromValue, double toValue, double currValue) {
    const double way = toValue - fromValue;
    // Equal ends count as full, which also avoids dividing by zero.
    const double share = way == 0 ? 1 : std::clamp((currValue - fromValue) / way, 0.0, 1.0);
    if (barImage)
        barImage->fill = static_cast<float>(share);
    // A share of 0.25 gives 25 / 2, so 12 segments.
    const std::size_t shown = static_cast<std::size_t>(std::ceil(share * 100)) / 2;
    for (std::size_t i = 0; i < Progress.size(); ++i)
        Progress[i]->SetActive(i < shown);
}
