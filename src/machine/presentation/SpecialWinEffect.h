#pragma once
#include "core/spin/CoreDefine.h"
#include "engine/core/Component.h"
#include "tables/AudioType.h"

namespace engine {
class Animator;
class Image;
class Text;
} // namespace engine

class NumberTickHandler;
class ShareButton;
enum class SharePlace;

// The banner of a big win. Its template has all that the tier adds: rays, coins, the machine's first symbol
// that jumps in.
class SpecialWinEffect : public engine::Component {
    COMPONENT(SpecialWinEffect, engine::Component)
public:
    ::WinType WinType() const { return _winType; }
    NumberTickHandler& Number() const { return *_number; }

    ::ShareButton& ShareButton() const;

    void Show();
    void PlayDoubleIt();        // stamps it: the win is paid twice
    void ShowHint(bool isAuto); // how to close it; any touch does, and lets auto spin go on
    void Hide();
    void OnTitle(); // it has come, called by the clip

private:
    ::WinType _winType = ::WinType::Big;
    engine::Ref<NumberTickHandler> _number;
    engine::Ref<engine::Animator> _anim; // of the stamp
    engine::Ref<engine::Node> _hint;
    engine::Ref<::ShareButton> _shareButton;
    SharePlace _sharePlace{};
    engine::Ref<engine::Image> _hero;       // optional
    engine::Ref<engine::Text> _jackpotName; // optional
    float _shake = 0;                       // units by which the machine trembles under the title
    AudioType _ring = AudioType::WinRingBig, _fanfare = AudioType::BigWin, _voice = AudioType::BigWinMan;
    float _voiceDelay = 0.3f; // seconds
};
