#pragma once
#include "engine/core/Component.h"

#include <string>

namespace engine {
class Image;
}

// Shows testers the Facebook picture of any user, as players see those of their friends.
class MakeSpriteForFaceBook : public engine::Component {
    COMPONENT(MakeSpriteForFaceBook, engine::Component)
public:
    static void Show(const std::string& userId); // above all scenes

    void GetIcon(const std::string& userId);

private:
    engine::Ref<engine::Image> icon; // hidden until it has a picture
};
