#include "machine/MachineController.h"

#include "config/BetOptionConfig.h"
#include "config/BetUnlockSettingConfig.h"
#include "config/MachineUnlockSettingConfig.h"
#include "config/MapSettingConfig.h"
#include "core/features/CoreSmallGameController.h"
#include "core/features/RTPCtrlManager.h"
#include "core/spin/CoreMachine.h"
#include "events/AccountEvents.h"
#include "events/CreditsEvents.h"
#include "events/SceneEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "machine/GameData.h"
#include "machine/PuzzleConfig.h"
#include "machine/PuzzleMachine.h"
#include "machine/reels/PuzzleReelSpinConfig.h"
#include "machine/symbols/PuzzleResourceManager.h"
#include "sdk/analytics/AnalysisManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserMachineData.h"

#include <ranges>

MachineController::MachineController() {
    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &MachineController::OnCreditsChange);
    events.AddListener(this, &MachineController::OnWindowsClosed);
    events.AddListener(this, &MachineController::OnUserDataLoad);
}

MachineController::~MachineController() = default;

void MachineController::SetMachineName(const std::string& name) {
    if (!name.empty())
        _name = name;
}

void MachineController::SetMachineById(int machineId) {
    SetMachineName(MachineUnlockSettingConfig::Instance().GetMachineNameById(machineId));
}

int MachineController::Id() const {
    return MachineUnlockSettingConfig::Instance().GetMachineIdByName(_name);
}

bool MachineController::IsInVIPMachine() const {
    return IsPlaying() && MachineUnlockSettingConfig::Instance().IsVipMachine(_name);
}

void MachineController::Init(PuzzleMachine* view, bool isNewMachine) {
    ClearHooks();
    _coreMachine = std::make_unique<::CoreMachine>(_name, UserMachineData::Instance());
    PlayedMachine::Instance().Core = _coreMachine.get();
    _gameData = std::make_unique<::GameData>(_name);
    CoreSmallGameController::Instance().EnterMachine(*_coreMachine);
    SpinData = {};
    Special = ::SpecialMode::Normal;
    Mode = ::SpinMode::Normal;
    State = ::MachineState::Idle;
    IsHypingReels = _isChangeToMaxBet = false;
    UpdateMaxBetHandler.Add(this, &MachineController::OnMaxBetChange);
    _startGameTime = NetworkTimeHelper::Instance().GetNowTimeStamp();
    _spinCount = _creditAddition = _creditDecrease = 0;

    _view = view;
    _isNewPuzzleMachineInit = isNewMachine;
    if (view) {
        _resourceManager = std::make_unique<PuzzleResourceManager>(MachineConfig());
        view->Init(_name);
    }
    EnterMachineEventHandle.Raise(_name, *_coreMachine);
    RTPCtrlManager::Instance().EnterNewMachine(_coreMachine->Config());
    if (view)
        view->ContinueOpenRound();
}

void MachineController::OnExitMachine() {
    const std::uint64_t now = NetworkTimeHelper::Instance().GetNowTimeStamp();
    const std::uint64_t seconds = now - std::min(now, _startGameTime);
    AnalysisManager::Instance().ExitMachine(_name, seconds, _spinCount, _creditAddition, _creditDecrease);
    RTPCtrlManager::Instance().ExitMachine();
    ClearHooks();
    _view = nullptr;
    _gameData = nullptr;
    _resourceManager = nullptr;
    PlayedMachine::Instance().Core = nullptr;
    _coreMachine = nullptr;
    _isNewPuzzleMachineInit = IsHypingReels = false;
    _levelBeforeSpin = -1;
}

void MachineController::ClearHooks() {
    PreSpinEventHandler = {};
    StartSpinEventHandler = {};
    EndSpinEventHandler = {};
    EndRoundEventHandler = {};
    PostSpinHandler = {};
    TryEndRoundHandler = {};
    EnterSpecialModeHandler = {};
    DuringSpecialModeHandler = {};
    EndSpecialModeHandler = {};
    ChangeBetAmountHandle = {};
    NoChangeBetAmountHandle = {};
    UpdateMaxBetHandler = {};
    ShowBetUnlockedTipHandler = {};
}

// Held symbols were paid for with the bet of their first spin.
bool MachineController::CanChangeBet() const {
    if (!IsPlaying() || !IsMachineStateIdle())
        return false;
    const ::BasicConfig& basic = BasicConfig();
    const auto held = basic.HasSmallGame(SmallGameState::MultiFixWild) ? SmallGameState::MultiFixWild
                                                                       : SmallGameState::FixWild;
    return !basic.HasSmallGame(held) || _coreMachine->SmallGameState() != held;
}

void MachineController::SetBet(int betIndex) {
    if (!CanChangeBet())
        return;
    _gameData->RecordLastBet();
    const std::uint64_t before = _gameData->BetAmount();
    const bool hasChanged = _gameData->SetBetIndex(betIndex);
    if (_gameData->BetAmount() != before)
        AnalysisManager::Instance().BetChange(before, _gameData->BetAmount());
    _isChangeToMaxBet = betIndex + 1 == std::ssize(_gameData->BetOptions());
    (hasChanged ? ChangeBetAmountHandle : NoChangeBetAmountHandle).Raise();
}

void MachineController::AddBetButtonDown() {
    SetBet(_gameData->BetIndex() + 1);
}

void MachineController::MinusBetButtonDown() {
    SetBet(_gameData->BetIndex() - 1);
}

void MachineController::MaxBetButtonDown() {
    SetBet(static_cast<int>(_gameData->BetOptions().size()) - 1);
}

void MachineController::AddSpinCount() {
    ++_spinCount;
    _levelBeforeSpin = static_cast<int>(UserBasicData::Instance().UserLevel().Level);
}

void MachineController::UpdateBetAfterWindowClosed() {
    const int level = static_cast<int>(UserBasicData::Instance().UserLevel().Level);
    if (!CanChangeBet() || _levelBeforeSpin < 0 || _levelBeforeSpin >= level)
        return;
    const BetUnlockSettingConfig& unlocks = BetUnlockSettingConfig::Instance();
    const std::uint64_t oldMax = unlocks.GetMaxBet(_name, std::exchange(_levelBeforeSpin, -1));
    const std::uint64_t newMax = unlocks.GetMaxBet(_name, level);
    if (oldMax == newMax)
        return;
    // High bets are for the player to choose.
    const int threshold = MapSettingConfig::Instance().GetAutoBetThreshold();
    if (newMax <= BetOptionConfig::Instance().GetMachineBetOptionByIndex(_name, threshold, false))
        UpdateMaxBetHandler.Raise(_gameData->BetAmount(), newMax);
    ShowBetUnlockedTipHandler.Raise();
}

void MachineController::OnMaxBetChange(std::uint64_t, std::uint64_t) {
    _gameData->MaxBet();
}

void MachineController::SpinButtonDown() {
    _view->SpinButtonDown();
}

void MachineController::SpinButtonLongPressed() {
    _view->SpinButtonLongPressed();
}

void MachineController::EnterSpecialMode(::SpecialMode mode) {
    _view->EnterSpecialMode(mode);
}

float MachineController::GetSpecialModeEffectDuringTime() const {
    return Special == ::SpecialMode::DoubleWin && _gameData->WinType() == WinType::Normal ? 1.4f : 0;
}

void MachineController::AddWinAmountForIndieGame(
    std::uint64_t amount, SmallGameMomentType moment, bool numberChange) {
    if (moment == SmallGameMomentType::Behind) {
        _gameData->AddWinBehind(amount);
    } else if (moment == SmallGameMomentType::Front) {
        CoreSpinResult& result = *GetCurSpinResult();
        result.AddSpecialSmallGameWinRatio(
            static_cast<float>(amount) / static_cast<float>(result.NormalizedBetAmount()));
        if (numberChange)
            _gameData->AddWinAmount(amount);
        else
            _gameData->AddWinAmountWithoutNumberChange(amount);
    }
}

void MachineController::OnCreditsChange(const CreditsChangeEvent& event) {
    if (event.Source == CreditsChangeSource::Spin && event.ChangeValue < 0)
        _creditDecrease += static_cast<std::uint64_t>(-event.ChangeValue);
    else if (event.Source == CreditsChangeSource::Win)
        _creditAddition += static_cast<std::uint64_t>(event.ChangeValue);
}

// Whoever has logged in or out inside the machine is another player now, with credits and a level of his own.
void MachineController::OnUserDataLoad(const UserDataLoadEvent&) {
    if (!_view)
        return;
    _view->SetSpinMode(::SpinMode::Normal);
    _view->ReceivePlayer();
    _levelBeforeSpin = -1;
    if (State == ::MachineState::PreSpin) // a round that was cut off has a bet of its own
        return;
    const std::uint64_t before = _gameData->BetAmount();
    _gameData->SetBetIndex(_gameData->BetIndex());
    if (_gameData->BetAmount() != before)
        ChangeBetAmountHandle.Raise();
}

PuzzleMachine* MachineController::View() const {
    return _view;
}

const ::MachineConfig& MachineController::MachineConfig() const {
    return _coreMachine->Config();
}

const ::BasicConfig& MachineController::BasicConfig() const {
    return _coreMachine->Config().BasicConfig;
}

const std::shared_ptr<CoreSpinResult>& MachineController::GetCurSpinResult() const {
    return _coreMachine->SpinResult();
}

void MachineController::SetCoreSpinResult(std::shared_ptr<CoreSpinResult> result) {
    _coreMachine->SetSpinResult(std::move(result));
}

int MachineController::GetRow(int reel) const {
    const ::BasicConfig& basic = BasicConfig();
    return basic.IsMultiRowMachine ? reel / basic.MultiRowMachineColumn : 0;
}

int MachineController::GetColumn(int reel) const {
    const ::BasicConfig& basic = BasicConfig();
    return basic.IsMultiRowMachine ? reel % basic.MultiRowMachineColumn : reel;
}

bool MachineController::IsReelBeforeOther(int reel, int other, MultiRowArrangeType order) const {
    const std::pair place(GetColumn(reel), GetRow(reel)), otherPlace(GetColumn(other), GetRow(other));
    return order == MultiRowArrangeType::Type_Vertical ? place < otherPlace : reel < other;
}

std::vector<int> MachineController::GetPreReel(int reel, MultiRowArrangeType order) const {
    std::vector<int> reels;
    for (int other = 0; other < BasicConfig().ReelCount; ++other) {
        if (IsReelBeforeOther(other, reel, order))
            reels.push_back(other);
    }
    return reels;
}

std::vector<int> MachineController::GetAfterReel(int reel, MultiRowArrangeType order) const {
    std::vector<int> reels;
    for (int other = 0; other < BasicConfig().ReelCount; ++other) {
        if (IsReelBeforeOther(reel, other, order))
            reels.push_back(other);
    }
    return reels;
}

int MachineController::GetNextReelIndex(int reel, MultiRowArrangeType order) const {
    const std::vector<int> after = GetAfterReel(reel, order);
    const auto next =
        std::ranges::min_element(after, [&](int a, int b) { return IsReelBeforeOther(a, b, order); });
    return next == after.end() ? -1 : *next;
}

int MachineController::GetPreReelIndex(int reel, MultiRowArrangeType order) const {
    const ::BasicConfig& basic = BasicConfig();
    const bool isDown = basic.IsMultiRowMachine && order == MultiRowArrangeType::Type_Vertical;
    return std::max(reel - (isDown ? basic.MultiRowMachineColumn : 1), -1);
}
