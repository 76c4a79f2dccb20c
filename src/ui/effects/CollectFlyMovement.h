#pragma once
#include "engine/animation/Path.h"
#include "engine/core/Component.h"
#include "framework/Callback.h"

#include <string>

namespace engine {
class Image;
} // namespace engine

// One of the pictures that fly. It is gone at the end of its way.
class MoveCell : public engine::Component {
    COMPONENT(MoveCell, engine::Component)
public:
    // The callback is called once: when that share of the way is done, or earlier if the cell has to go.
    void StartMoveCell(
        const std::string& sprite, engine::Path path, float delay, float share, Callback<> endCallback);
    void OnDisable() override { TellEnd(); }

private:
    engine::Step Fly(engine::Path path, float delay, float share);
    void TellEnd();

    engine::Ref<engine::Image> FlyImage;
    engine::Ref<engine::Node> EndLightNode; // flashes when it arrives
    Callback<> _endCallback;
};

// What the player has got flies to where it can be seen from now on: six pictures, one after the other, from
// the middle of the screen. Each scene that offers this has the component.
class CollectFlyMovement : public engine::Component {
    COMPONENT(CollectFlyMovement, engine::Component)
public:
    // The callback is called once, when the last picture has done that share of its way; at the latest when
    // the scene goes, and at once in a scene without the component.
    static void
    TryStartMove(const std::string& sprite, Callback<> endCallback, const engine::Node& target, float share);

    void OnCreate() override { _me = this; }

private:
    std::string _cellTemplate;
    inline static engine::Ref<CollectFlyMovement> _me;
};
