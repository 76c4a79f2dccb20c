#pragma once
#include "engine/core/Component.h"

#include <string>

namespace engine {
class Image;
}

// Shows testers a picture from the net, as players see those of their friends.
class MakeSpriteForFaceBook : public engine::Component {
    COMPONENT(MakeSpriteForFaceBook, engine::Component)
public:
    static void Show(const std::string& url); // above all scenes

    void GetIcon(const std::string& url);

private:
    engine::Ref<engine::Image> icon; // hidden until it has a picture
};
