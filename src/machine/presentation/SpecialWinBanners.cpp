#include "machine/presentation/SpecialWinBanners.h"

#include "core/spin/CoreMachine.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "framework/FrameTimer.h"
#include "framework/TovrelEventManager.h"
#include "machine/GameData.h"
#include "machine/PuzzleConfig.h"
#include "machine/PuzzleMachine.h"
#include "machine/presentation/MachineBarBase.h"
#include "machine/presentation/PuzzleEffect.h"
#include "machine/presentation/SpecialWinEffect.h"
#include "store/games/DiceUiControler.h"
#include "ui/audio/AudioManager.h"
#include "ui/sharing/ShareButton.h"
#include "ui/widgets/NumberTickHandler.h"
#include "ui/windows/PopWindowManager.h"
#include "userdata/CreditsManager.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(SpecialWinBanners, FIELD(_banners), FIELD(upperWinEffect))

namespace {

// In seconds.
constexpr float kMusicPause = 30; // unless the banner is closed before
constexpr float kDoubling = 1.4f; // after the count, in a round that pays twice
constexpr float kDoubleSpecialWinDelay = 1.5f, kDoubleSpecialWinTick = 1.5f, kDoubleSpecialWinPause = 0.1f;

MachineController& Controller() {
    return MachineController::Instance();
}

void ShowCredits() { // with what was paid a second time
    TovrelEventManager::instance().Raise(CreditsChangeEvent{0, CreditsChangeSource::None});
}

} // namespace

void SpecialWinBanners::Init(PuzzleMachine& machine) {
    _machine = &machine;
    for (const auto& banner : _banners) {
        banner->GetNode().SetActive(false);
        banner->Number().completeHandler.Add(this, &SpecialWinBanners::TickTweenerOverCallback);
        banner->ShareButton().ShareFinishedEvent.Add(this, &SpecialWinBanners::OnShareFinished);
    }
}

void SpecialWinBanners::Show(WinType type) {
    const auto banner =
        std::ranges::find_if(_banners, [type](const auto& b) { return b->WinType() == type; });
    if (banner == _banners.end())
        return;
    _currentEffect = *banner;
    _currentEffect->Show();
    Decorate(type != WinType::Jackpot); // which has enough of its own
    _preSpinMode = Controller().Mode;
    StartNumber();
    PauseMusic();
}

void SpecialWinBanners::StartNumber() {
    NumberTickHandler& number = _currentEffect->Number();
    const std::uint64_t win = _machine->GetBannerAmount();
    float seconds = Controller().PuzzleConfig->GetNumberTickTime();
    number.StartTick(0, win, seconds);
    if (win == Controller().GameData().WinAmount())
        _machine->MachineBar().CountWin(0, win); // beside it, also if the bar has shown it before
    if (Controller().Special == SpecialMode::DoubleWin) {
        seconds += kDoubling;
        FrameTimer::Start(*_currentEffect, seconds, [text = number.text, win] {
            text->text = StringUtility::ConvertDigitalULongToString(2 * win);
        });
    }
    if (std::exchange(Controller().SpinData.IsWinPaidAgain, false))
        _doubling = Start(TryPlayDoubleSpecialWinAnim(win, seconds + kDoubleSpecialWinDelay));
    Controller().SpinData.SetNumberTickTime(seconds);
}

// What was paid a second time counts up after the win itself.
Step SpecialWinBanners::TryPlayDoubleSpecialWinAnim(std::uint64_t win, float delay) {
    _currentEffect->PlayDoubleIt();
    co_await Seconds(delay);
    _currentEffect->Number().StartTick(win, 2 * win, kDoubleSpecialWinTick);
    co_await Seconds(kDoubleSpecialWinTick + kDoubleSpecialWinPause);
    ShowCredits();
}

void SpecialWinBanners::TickTweenerOverCallback(NumberTickHandler& number) {
    if (!_currentEffect || &number != &_currentEffect->Number())
        return; // of a banner that the next spin has hidden
    Controller().SpinData.IsUserTriggeredNextSpin = false;
    _canTouchToCancelEffect = true;
    _currentEffect->ShowHint(_preSpinMode == SpinMode::Auto);
}

void SpecialWinBanners::OnFrame() {
    const Input& input = World::Current().input;
    if (!_canTouchToCancelEffect || !input.HasTouchBegun())
        return;
    // The machine hears first of a press that spins, and the banner's own buttons speak for themselves.
    const Node* control = input.TargetAt(input.Touches().front().point);
    if (_machine->MachineBar().IsForSpinning(control) ||
        (control && control->Parent() == &_currentEffect->ShareButton().GetNode()))
        return;
    OnTouch();
}

void SpecialWinBanners::OnTouch() {
    if (!_canTouchToCancelEffect)
        return;
    OnClickQuitEffect();
    if (_preSpinMode == SpinMode::Auto)
        _machine->SpinButtonLongPressed();
}

void SpecialWinBanners::OnShareFinished(bool hasShared) {
    if (hasShared)
        OnClickQuitEffect();
    else
        OnTouch();
}

void SpecialWinBanners::OnClickQuitEffect() {
    if (!_currentEffect) // friends have heard of a win whose banner is gone
        return;
    _preSpinMode = Controller().Mode; // the player may have ended auto spin since the banner came
    _machine->SetSpinMode(SpinMode::Normal);
    Remove();
    const GameData& round = Controller().GameData();
    const bool isInBonusGame = Controller().State == MachineState::SmallGameFront; // which goes on
    if (!isInBonusGame &&
        !DiceUiControler::TryShow(round.WinAmount(), round.GetWinBetRatio(), round.WinType()) &&
        _preSpinMode != SpinMode::Auto && PuzzleEffect::CanPopStarComment(round.WinType())) {
        if (PopWindowManager* windows = PopWindowManager::Instance())
            windows->TryPopWindowWhenSpecialWinEffectQuit();
    }
    Closed.Raise();
}

void SpecialWinBanners::Hide() {
    Decorate(false);
    if (_currentEffect)
        Remove();
}

void SpecialWinBanners::Remove() {
    _canTouchToCancelEffect = false;
    _waitToPlayBGM.Stop(); // a bonus game may follow, with music of its own
    AudioManager::ResumeMachineBGM();
    _currentEffect->Hide();
    _currentEffect = nullptr;
    if (!_doubling.IsRunning())
        return;
    _doubling.Stop(); // or it would go on in the next banner
    ShowCredits();
}

bool SpecialWinBanners::IsShown() const {
    return _currentEffect;
}

// The fanfare is to be heard alone.
void SpecialWinBanners::PauseMusic() {
    AudioManager::StopMachineBGM();
    _waitToPlayBGM.Stop();
    _waitToPlayBGM = FrameTimer::Start(*this, kMusicPause, [] { AudioManager::ResumeMachineBGM(); });
}

void SpecialWinBanners::Decorate(bool isShown) {
    upperWinEffect->SetActive(isShown);
    _machine->MachineBar().WinBetFrameEffect->SetActive(isShown);
}
