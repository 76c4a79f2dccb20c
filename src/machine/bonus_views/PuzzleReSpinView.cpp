/*
 * Shows a series of respins whose wins are multiplied by the numbers on a row of lamps. Play is
 * called at several moments and decides by the machine's state which part is due: lighting the
 * next lamp before a respin, greeting the start of a series, showing and paying a respin's win, or
 * putting the lamps out. The calls can overlap, so _isShowing holds back the next lamp until the
 * win on display has been paid. The lamps and their texts share one index.
 */
#include "machine/bonus_views/PuzzleReSpinView.h"

#include "core/features/RespinModules.h"
#include "core/spin/SmallGameConfigs.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "machine/MachineController.h"
#include "machine/PuzzleMachine.h"
#include "machine/presentation/MachineBarBase.h"
#include "ui/audio/AudioManager.h"
#include "ui/widgets/NumberTickHandler.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(
    PuzzleReSpinView,
    FIELD(_lamps),
    FIELD(_ratios),
    FIELD(_boomEffects),
    FIELD(_win),
    FIELD(_betWinNum),
    FIELD(_flyingRatio))

namespace {

constexpr float kTip = 0.07f;   // seconds between two lamps that greet the first win
constexpr float kLight = 0.35f; // from the lamp to the respin
constexpr float kAppear = 0.22f, kFlight = 0.3f, kCount = 0.55f, kRead = 0.35f, kLeave = 0.28f;

CoreMachine& Machine() {
    return *MachineController::Instance().CoreMachine();
}

const CorePlayModuleReSpin& Respins() {
    return static_cast<const CorePlayModuleReSpin&>(*Machine().PlayModule(SmallGameState::ReSpinRatio));
}

} // namespace

void PuzzleReSpinView::Init(PuzzleMachine&) {
    const auto& config = *MachineController::Instance().MachineConfig().GetSmallGameConfig<ReSpinConfig>(
        SmallGameState::ReSpinRatio);
    for (int lamp = 0; lamp < std::ssize(_ratios); ++lamp)
        _ratios[lamp]->text = "x" + std::to_string(config.GetFreeSpinBasicRatioByTime(lamp));
    _win->SetActive(false);
}

// Called at the stage of each spin, and then before each respin.
Step PuzzleReSpinView::Play(CoreSmallGameBase*, std::uint64_t, Ref<PuzzleMachine> machine) {
    // This state is tested first, since the tests below would otherwise take the moment before a
    // respin for its result.
    if (MachineController::Instance().State == MachineState::SmallGameBehind) {
        co_await Until([this] { return !_isShowing; });
        co_await ShowRadioEffect();
    } else if (Machine().SmallGameState() != SmallGameState::ReSpinRatio) {
        // Also reached after spins outside a series, where the lamps are dark already and setting
        // them again changes nothing.
        EndSmallGame();
    } else if (Machine().LastSmallGameState() != SmallGameState::ReSpinRatio) {
        co_await ShowReSpinEffect();
    } else {
        co_await ShowWin(machine);
    }
}

Step PuzzleReSpinView::ShowReSpinEffect() {
    AudioManager::PlaySound(AudioType::M66_AddWinNum);
    for (const auto& lamp : _lamps) {
        lamp->SetTrigger("Tip");
        co_await Seconds(kTip);
    }
}

Step PuzzleReSpinView::ShowRadioEffect() {
    // The number of respins so far is the index of the next lamp: before the first one it is 0,
    // which lights the first lamp.
    const auto lamp = static_cast<std::size_t>(Respins().RespinsNum());
    if (lamp >= _lamps.size())
        co_return; // the last one stays lit
    AudioManager::PlaySound(AudioType::M66_RatioNum);
    _lamps[lamp]->SetBool("IsLit", true);
    co_await Seconds(kLight);
}

Step PuzzleReSpinView::ShowWin(Ref<PuzzleMachine> machine) {
    _isShowing = true;
    const std::uint64_t win = Machine().SpinResult()->WinAmount, alone = Respins().WinNumWithoutRatio();
    // By now the running respin is counted, so its lamp is one lower. With 4 lamps, respin 1 uses
    // lamp 0 and respin 6 stays at lamp 3. The count must be at least 1, or the index would wrap
    // around.
    const auto lamp = std::min<std::size_t>(Respins().RespinsNum(), _lamps.size()) - 1;
    _betWinNum->text->text = StringUtility::FormatNumberStringWithComma(alone);
    // The last flight left the node at the machine's bar and shrunk to 0.4, so both are reset
    // before it is shown.
    _win->SetPosition({});
    _win->SetScale({});
    _win->SetActive(true);
    AudioManager::PlaySound(AudioType::M66_WinNum);
    co_await ScaleTo(_win, {1, 1, 1}, kAppear, Ease::OutBack);
    if (Respins().Ratio() > 1)
        co_await Multiply(lamp, alone, win);
    co_await Seconds(kRead);
    const Path way = Path::Through({_win->WorldPosition(), machine->MachineBar().GetWinPosition()});
    // Shrinks during the flight: both take 0.28 seconds, and only the flight is awaited.
    machine->Start(ScaleTo(_win, {0.4f, 0.4f, 1}, kLeave, Ease::InQuad));
    co_await MoveAlong(_win, way, kLeave, Ease::InQuad);
    _win->SetActive(false);
    // The win is added when it has arrived, and only then is the flag cleared that the next lamp
    // waits for.
    machine->CheckAddWinAmount();
    _isShowing = false;
}

// The lamp throws its number at the win.
Step PuzzleReSpinView::Multiply(std::size_t lamp, std::uint64_t from, std::uint64_t to) {
    _lamps[lamp]->SetTrigger("Boom");
    Node& ratio = _flyingRatio->GetNode();
    _flyingRatio->text = _ratios[lamp]->text;
    ratio.SetActive(true);
    const Path way = Path::Through({_lamps[lamp]->GetNode().WorldPosition(), _win->WorldPosition()});
    co_await MoveAlong(&ratio, way, kFlight, Ease::InQuad);
    ratio.SetActive(false);
    if (lamp > 0) {
        // The first lamp has no such effect, so lamp 1 uses entry 0. Beyond the list the last one
        // is repeated: with 2 effects, lamp 3 gets min(3, 2) - 1 = 1. The list must not be empty.
        Node& boom = *_boomEffects[std::min(lamp, _boomEffects.size()) - 1];
        // Switched off first, so that an effect still active from an earlier respin starts again.
        boom.SetActive(false);
        boom.SetActive(true);
    }
    // Counts while the win swells and settles: 0.1 + 0.45 seconds of scaling match the 0.55 of the
    // count, so it needs no wait of its own.
    _betWinNum->StartTick(from, to, kCount);
    co_await ScaleTo(_win, {1.25f, 1.25f, 1}, 0.1f);
    co_await ScaleTo(_win, {1, 1, 1}, kCount - 0.1f, Ease::OutBack);
}

void PuzzleReSpinView::EndSmallGame() {
    for (const auto& lamp : _lamps)
        lamp->SetBool("IsLit", false);
}
