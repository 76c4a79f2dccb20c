#pragma once
#include "engine/animation/Path.h"
#include "engine/core/Component.h"
#include "tables/AudioType.h"

namespace engine {
class Animator;
} // namespace engine

// The piece. It hops from cell to cell, climbs ladders and slides down snakes.
class NewSnakeLadderChess : public engine::Component {
    COMPONENT(NewSnakeLadderChess, engine::Component)
public:
    // Places are those of its node.
    engine::Step Hop(engine::Vec2 to);
    engine::Step Climb(engine::Vec2 to);
    engine::Step Slide(std::vector<engine::Vec2> curve);

private:
    void SetPlace(engine::Vec2 place);

    engine::Ref<engine::Animator> _anim;
    float jumpDurationPerStep = 0.9167f, waitToJumpTime = 0.0833f; // seconds
    AudioType jumpAudio = AudioType::Snakeladder_PieceMove;
    AudioType ladderAudio = AudioType::Snakeladder_GeneralReward;
    AudioType snakeAudio = AudioType::Snakeladder_PassLadder;
    engine::Path _slide;
};
