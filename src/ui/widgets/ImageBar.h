#pragma once
#include "engine/core/Component.h"

#include <vector>

namespace engine {
class Image;
}

// How far something has come: an image that fills up, or fifty segments that appear one after the other.
class ImageBar : public engine::Component {
    COMPONENT(ImageBar, engine::Component)
public:
    void ChangeBarState(double fromValue, double toValue, double currValue);
    void ChangeBarState(double toValue, double currValue) { ChangeBarState(0, toValue, currValue); }

private:
    std::vector<engine::Ref<engine::Node>> Progress;
    engine::Ref<engine::Image> barImage;
};
