#pragma once
#include "engine/core/Component.h"
#include "tables/AudioType.h"

#include <cstdint>
#include <string>

namespace engine {
class Animator;
class Text;
} // namespace engine

class NumberTickHandler;

// The sum at the end of a bonus game: the bet, what multiplies it, and the win arrive one after the other.
class PuzzleTapBoxResultBoard : public engine::Component {
    COMPONENT(PuzzleTapBoxResultBoard, engine::Component)
public:
    engine::Step Show(std::uint64_t bet, std::string ratio, std::uint64_t win); // it stays
    void Hide();

    engine::Ref<engine::Text> betName; // unless a game has another bet: "BET"

    // Called by the clip.
    void OnFactor();
    void OnResult();

private:
    engine::Ref<engine::Animator> _animator;
    engine::Ref<engine::Text> _betText, _ratioText;
    engine::Ref<NumberTickHandler> _resultText;
    AudioType _countSound = AudioType::CreditsRollUp;
    std::uint64_t _win = 0;
};
