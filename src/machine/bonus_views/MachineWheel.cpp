/*
 * Runs a bonus game in which the player starts wheels whose ratios multiply the bet. Play hands
 * the configs to the wheel UI with a callback that sets _isFinished, and waits for it. InitWheel
 * prepares one round and starts AwaitResult, which sleeps until the Turn steps begun by
 * ButtonPress have put one ratio per wheel into _ratios. The sum that is paid comes from the drawn
 * rows in _wheelDatas, while _ratios feeds the board, the effects and the list of factors.
 */
#include "machine/bonus_views/MachineWheel.h"

#include "core/features/CoreWheel.h"
#include "core/features/WheelUtility.h"
#include "core/spin/CoreMachine.h"
#include "core/spin/CoreSpinResult.h"
#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/view/Button.h"
#include "machine/MachineController.h"
#include "machine/bonus_views/PrizeEffects.h"
#include "machine/bonus_views/PuzzleTapBoxPlayBoard.h"
#include "machine/bonus_views/PuzzleTapBoxResultBoard.h"
#include "machine/bonus_views/WheelController.h"
#include "sdk/analytics/AnalysisManager.h"
#include "ui/audio/AudioManager.h"
#include "ui/windows/UIManager.h"
#include "utility/NumberText.h"

#include <numeric>

using namespace engine;

COMPONENT_TYPE(
    MachineWheel,
    FIELD(_wheelStructureType),
    FIELD(_clickButtons),
    FIELD(_rotaryControllers),
    FIELD(_playBoard),
    FIELD(_resultBoard),
    FIELD(_scenery),
    FIELD(_prizeEffects))

namespace {

constexpr float kHeldBreath = 0.6f; // seconds between the last total and the sum

CoreMachine& Machine() {
    return *MachineController::Instance().CoreMachine();
}

std::uint64_t Bet() {
    return Machine().SpinResult()->NormalizedBetAmount();
}

} // namespace

void MachineWheel::OnCreate() {
    for (std::size_t i = 0; i < _clickButtons.size(); ++i)
        _clickButtons[i]->clicked.Add(this, [this, i] { ButtonPress(i); });
}

Step MachineWheel::Play(CoreSmallGameBase*, std::uint64_t, Ref<PuzzleMachine>) {
    // Cleared before the UI gets the callback; a value left from the last game would end the wait
    // below at once.
    _isFinished = false;
    UIManager::Instance().OpenWheelUI(
        GetNode(), CoreWheel::InitWheelConfigs(Machine()), [this] { _isFinished = true; });
    co_await Enter();
    co_await Until([this] { return _isFinished; });
    const double ratio = WheelUtility::GetTotalRatio(_wheelDatas);
    AnalysisManager::Instance().SendWheelSpin(0, ratio, SmallGameState::Wheel);
    co_await Leave(WheelUtility::GetWinAmount(Bet(), ratio), SmallGameMomentType::Front);
}

void MachineWheel::InitWheel(std::vector<const WheelConfig*> wheelConfigs) {
    _wheelConfigs = std::move(wheelConfigs);
    // ButtonPress uses one index for the button, its config and its drawn row, so the lists must
    // be equally long.
    assert(_wheelConfigs.size() == _clickButtons.size());
    _wheelDatas.assign(_wheelConfigs.size(), nullptr);
    _ratios.clear();
    for (int i = 0; i < std::ssize(_rotaryControllers); ++i) {
        // Overlapping rings all read the first config, each with its own wheel index. Separate
        // wheels have a config each and use index 0 in it.
        if (_wheelStructureType == WheelStructureType::Overlap)
            _rotaryControllers[i]->Init(*_wheelConfigs.front(), /*wheelIndex=*/i);
        else
            _rotaryControllers[i]->Init(*_wheelConfigs[i], /*wheelIndex=*/0);
    }
    for (const auto& button : _clickButtons)
        button->interactable = true;
    _playBoard->Begin(Bet());
    _resultBoard->Hide();
    Start(AwaitResult());
}

void MachineWheel::ButtonPress(std::size_t index) {
    // A row that is set means this button has been used. A second draw would add more ratios than
    // there are wheels, and AwaitResult waits for exactly that number.
    if (_wheelDatas[index])
        return;
    _clickButtons[index]->interactable = false;
    _wheelDatas[index] = WheelUtility::RandomCreateWheelData(*_wheelConfigs[index], Machine().Roller());
    AudioManager::PlaySound(AudioType::M10_SpinWheel);
    if (_wheelStructureType == WheelStructureType::Separate) {
        Start(Turn(_rotaryControllers[index], _wheelDatas[index]));
        return;
    }
    // One drawn row serves all rings, but each ring runs its own Turn and adds its own ratio.
    for (const auto& ring : _rotaryControllers)
        Start(Turn(ring, _wheelDatas[index]));
}

// What a wheel has brought joins the total as soon as it rests.
Step MachineWheel::Turn(Ref<WheelController> wheel, const WheelData* row) {
    co_await wheel->StartRotate(row);
    ShowSuspense();
    AudioManager::PlaySound(AudioType::WheelSpin);
    _ratios.push_back(wheel->GetRatio(*row));
    // The running product starts from 1: ratios of 2, 5 and 3 show totals of 2, 10 and 30, in the
    // order in which the wheels come to rest.
    const float total = std::accumulate(_ratios.begin(), _ratios.end(), 1.0f, std::multiplies());
    _playBoard->Add(wheel->Mark(), NumberText::Write(total));
    _prizeEffects->Celebrate(total, wheel->Mark());
}

// While of several rings only the last one turns.
void MachineWheel::ShowSuspense() {
    if (_wheelStructureType != WheelStructureType::Overlap)
        return;
    // Called each time a ring has come to rest. With a single one still turning the loop starts;
    // when that one rests the count is 0, and the loop stops.
    if (std::ranges::count_if(_rotaryControllers, &WheelController::IsRotating) == 1)
        AudioManager::PlaySound(AudioType::HypeSpin, /*loop=*/true);
    else
        AudioManager::StopSound(AudioType::HypeSpin);
}

// The player may start the wheels in any order, and they may come to rest in any other.
Step MachineWheel::AwaitResult() {
    // The ratio count alone is not enough, as the board may still be adding the last total when it
    // is reached.
    co_await Until([this] { return _ratios.size() == _rotaryControllers.size() && !_playBoard->IsAdding(); });
    _scenery->SetTrigger("End");
    co_await Seconds(kHeldBreath);
    AudioManager::PlaySound(AudioType::M10_WheelResult);
    std::string factors;
    // Ratios of 2 and 5 give "2 x 5".
    for (const float ratio : _ratios)
        factors += (factors.empty() ? "" : " x ") + NumberText::Write(ratio);
    const double ratio = WheelUtility::GetTotalRatio(_wheelDatas);
    co_await _resultBoard->Show(Bet(), factors, WheelUtility::GetWinAmount(Bet(), ratio));
    FinishEvent();
}
