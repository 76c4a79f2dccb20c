#pragma once
#include "engine/core/Component.h"
#include "tables/AudioType.h"

#include <cstdint>
#include <string>

namespace engine {
class Animator;
class Image;
class Text;
} // namespace engine

class NumberTickHandler;
class ScreenShake;

// A monster that the tower has delivered: it howls, the cage comes down on it, and its prize counts up.
class DemonHunterCage : public engine::Component {
    COMPONENT(DemonHunterCage, engine::Component)
public:
    engine::Step StartCage(std::string monster, std::uint64_t win);

    // Called by the clip, in this order.
    void MonsterHowlStart();
    void StartCloseCage();
    void ShakeScreen();
    void StartShowWinNumber();

private:
    engine::Ref<engine::Animator> _animator;
    engine::Ref<engine::Image> MonsterImage;
    engine::Ref<engine::Text> _name;
    engine::Ref<NumberTickHandler> WinTicker;
    engine::Ref<ScreenShake> _screenShake;

    AudioType _howl = AudioType::None;
    std::uint64_t _win = 0;
};
