#pragma once
#include "engine/core/Component.h"

#include <array>
#include <random>
#include <string>
#include <vector>

class DemoAmount;
class DemoBonus;
class DemoLamps;
class DemoReel;

namespace engine {
class Animator;
class AudioSource;
class Button;
class Toggle;
} // namespace engine

struct DemoGiftTaken;

struct DemoRoundEnded {
    int win; // credits
    bool hadBonus;
};

// One machine as a show of the engine. Three equal symbols on a line pay what the table beside the reels
// says, a wild one stands for any other, and on the middle line they open the bonus window as well.
class DemoMachine : public engine::Component {
    COMPONENT(DemoMachine, engine::Component)
public:
    void OnCreate() override;

private:
    using Line = std::array<int, 3>; // rows on the reels, counted from the middle

    void OnSpin();
    void OnAuto(bool isOn);
    void OnMusic(bool isOn);
    void OnGift(const DemoGiftTaken& gift);
    engine::Step PlayRound();
    engine::Step RollReels();
    int ShowWins(); // returns what they pay, in credits
    void EndWins();
    engine::Step Pay(int credits, engine::Ref<engine::Node> from);
    engine::Step FlyCoin(engine::Ref<engine::Node> coin, engine::Vec2 to);
    void SetReady(bool value);

    int PayOf(const Line& line) const; // credits
    void ShowPayTable();

    std::vector<engine::Ref<DemoReel>> _reels;
    std::vector<engine::Ref<engine::Node>> _lines;
    engine::Ref<engine::Button> _spinButton;
    engine::Ref<engine::Animator> _spinAnimator;
    engine::Ref<DemoAmount> _credits, _win;
    engine::Ref<engine::AudioSource> _purse; // where coins fly to, with the sound of their arrival
    engine::Ref<DemoLamps> _lamps;
    engine::Ref<engine::Toggle> _auto;
    engine::Ref<engine::AudioSource> _music, _reelSound, _winSound;
    engine::Ref<DemoBonus> _bonus;
    engine::Ref<engine::Node> _payTable;
    std::vector<std::string> _symbols; // that pay, best first, and beside them how many bets
    std::vector<int> _pays;
    int _bonusPay = 10; // bets
    int _bet = 100;
    int _seed = 1;

    std::mt19937 _draw;
    std::int64_t _firstCredits = 0; // given again when what is left does not suffice for a spin
};
