#include "machine/presentation/MachineBarBase.h"

#include "core/spin/BasicConfig.h"
#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/view/Button.h"
#include "engine/view/Text.h"
#include "events/MachineEvents.h"
#include "framework/FrameTimer.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "machine/GameData.h"
#include "machine/PuzzleConfig.h"
#include "machine/PuzzleMachine.h"
#include "machine/presentation/PayTableController.h"
#include "machine/presentation/PuzzleEffectConfig.h"
#include "machine/presentation/SpinButtonHandler.h"
#include "sdk/FacebookHelper.h"
#include "sdk/analytics/AnalysisManager.h"
#include "ui/audio/AudioManager.h"
#include "ui/widgets/LongPressEventTrigger.h"
#include "ui/widgets/NumberTickHandler.h"
#include "ui/windows/MaxBetTipsPopUp.h"
#include "ui/windows/UIManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/StringUtility.h"

#include <cmath>

using namespace engine;

COMPONENT_TYPE(
    MachineBarBase,
    FIELD(_betText),
    FIELD(_winTickHandler),
    FIELD(WinBetFrameEffect),
    FIELD(_addBetButton),
    FIELD(_minusBetButton),
    FIELD(_maxBetButton),
    FIELD(_addBetButtonEffect),
    FIELD(_minusBetButtonEffect),
    FIELD(_maxBetButtonEffect),
    FIELD(_spinButtonEffect),
    FIELD(_buttonEffectDeltaTime),
    FIELD(_spinButton),
    FIELD(_spinButtonHandler),
    FIELD(_spinAnimator),
    FIELD(_spinLabel),
    OPTIONAL(_spinHint),
    FIELD(_betTipParent),
    OPERATION(AddBetButtonDown),
    OPERATION(MinusBetButtonDown),
    OPERATION(MaxBetButtonDown),
    OPERATION(PayTableButtonDown))

namespace {

constexpr float kMaxBetNoticeShift = 262; // towards the middle: the tournament's panel is at the edge

MachineController& Machine() {
    return MachineController::Instance();
}

// Higher bets sound higher.
void PlayBetSound(AudioType first) {
    const int step = std::min(Machine().GameData().BetIndex(), AudioManager::MaxBetSound - 1);
    AudioManager::PlaySound(static_cast<AudioType>(static_cast<int>(first) + step));
}

} // namespace

void MachineBarBase::Init() {
    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &MachineBarBase::OnNumberChange);
    events.AddListener(this, &MachineBarBase::OnMachineStateChange);
    events.AddListener(this, &MachineBarBase::OnSmallGameStateChange);
    events.AddListener(this, &MachineBarBase::OnSpinModeChange);
    UpdateBetText(Machine().GameData().BetAmount());
    CountWin(0, Machine().GameData().WinAmount());
    InitButtonEffect();
    InitSpinButton();
    SetSpinButtonState(SpinMode::Normal);
    RefreshButtons();
    InitPayTable();
    ShowRulesOnFirstVisit();
    Machine().UpdateMaxBetHandler.Add(this, &MachineBarBase::ShowMaxBetUpdated);
}

void MachineBarBase::InitButtonEffect() {
    LightUp(_minusBetButtonEffect, 1);
    LightUp(_addBetButtonEffect, 2);
    LightUp(_maxBetButtonEffect, 4);
    LightUp(_spinButtonEffect, 5);
}

void MachineBarBase::LightUp(Node* effect, int turn) {
    effect->SetActive(false);
    FrameTimer::Start(*this, _buttonEffectDeltaTime * turn, [effect] { effect->SetActive(true); });
}

void MachineBarBase::InitSpinButton() {
    _spinButton->DurationThreshold = Machine().PuzzleConfig->pressAutoSpinTime;
    _spinButton->PointerDownEventHandler.Add(this, &MachineBarBase::OnSpinButtonDown);
    _spinButton->LongPressEventHandler.Add(this, &MachineBarBase::OnSpinButtonLongPress);
}

void MachineBarBase::InitPayTable() {
    Node* parent = &Machine().View()->GetNode();
    // Machines may bring one of their own.
    Node* payTable = PuzzleEffectConfig::Create(parent, "Game/PayTable/BasePayTabel_" + Machine().Name());
    if (!payTable)
        payTable = UIUtility::CreateObj("Game/PayTable", parent);
    _payTable = payTable->Get<PayTableController>();
}

void MachineBarBase::ShowRulesOnFirstVisit() {
    UserDeviceLocalData& records = UserDeviceLocalData::Instance();
    const std::string& machine = Machine().Name();
    if (!records.FirstPlayMacthineDic->emplace(machine, machine).second)
        return;
    records.Save();
    _payTable->OpenFirstTime();
}

// On the press: a player who wants to spin doesn't wait for his own finger.
void MachineBarBase::OnSpinButtonDown(LongPressEventTrigger&) {
    Spin(/*isByLever=*/false);
    AudioManager::PlaySound(AudioType::Click);
}

void MachineBarBase::OnSpinButtonLongPress(LongPressEventTrigger&) {
    Machine().SpinButtonLongPressed();
}

void MachineBarBase::Spin(bool isByLever) {
    if (_maxBetNotice && _maxBetNotice->GetNode().IsActive()) // a window, but the player has read enough
        _maxBetNotice->Close();
    Machine().SpinButtonDown();
    if (UserBasicData::Instance().IsFirstSpin) {
        if (!isByLever)
            AnalysisManager::Instance().TrackFirstSpin();
        FacebookHelper::LogTutorialComplete();
    }
    UserBasicData::Instance().IsFirstSpin = false;
    TovrelEventManager::instance().Raise(SpinPressedEvent());
}

bool MachineBarBase::IsForSpinning(const Node* control) const {
    return control == &_spinButton->GetNode();
}

void MachineBarBase::SetSpinButtonState(SpinMode mode) {
    _spinButtonHandler->SetState(mode);
}

void MachineBarBase::AddBetButtonDown() {
    PlayBetSound(AudioType::AddBet1);
    Machine().AddBetButtonDown();
}

void MachineBarBase::MinusBetButtonDown() {
    PlayBetSound(AudioType::MinusBet1);
    Machine().MinusBetButtonDown();
}

void MachineBarBase::MaxBetButtonDown() {
    AudioManager::PlaySound(AudioType::AddBet9);
    Machine().MaxBetButtonDown();
    if (!std::exchange(_isMaxBetPoped, true))
        ShowMaxBetNotice();
}

void MachineBarBase::ShowMaxBetNotice() {
    _maxBetNotice = UIManager::Instance().ShowPopup<MaxBetTipsPopUp>("Game/MaxBetTips");
    const Vec2 button = _maxBetButton->GetNode().WorldPosition();
    const float shift = std::copysign(kMaxBetNoticeShift, button.x);
    _maxBetNotice->tipsRoot->SetWorldPosition({button.x - shift, button.y});
    _maxBetNotice->ShowTips(Machine().GameData().BetAmount());
}

void MachineBarBase::PayTableButtonDown() {
    _payTable->Open();
}

void MachineBarBase::RefreshButtons() {
    const bool isAuto = Machine().Mode == SpinMode::Auto;
    _spinLabel->text = isAuto || Machine().State == MachineState::Spinning ? "STOP" : "SPIN";
    if (_spinHint)
        _spinHint->text = isAuto ? "AUTO SPIN" : "HOLD FOR AUTO";
    _spinAnimator->SetBool("isIdle", !isAuto && Machine().State == MachineState::Idle);
    for (const auto& button : {_addBetButton, _minusBetButton, _maxBetButton})
        button->interactable = Machine().CanChangeBet();
}

// A press is always welcome, but doesn't always do something.
void MachineBarBase::OnFrame() {
    _spinButton->GetNode().Get<Button>()->looksDisabled = !Machine().View()->HasUseForSpinButton();
}

void MachineBarBase::OnNumberChange(const NumberChangeEvent& event) {
    if (event.EventType == NumberChangeEventType::Type_BetAmount)
        UpdateBetText(event.CurValue);
    else if (event.EventType == NumberChangeEventType::Type_WinAmount)
        CountWin(event.PreValue, event.CurValue);
}

void MachineBarBase::UpdateBetText(std::uint64_t bet) {
    _betText->text = Machine().BasicConfig().IsUseKMBet ? StringUtility::FormatNumberWithKM(bet)
                                                        : StringUtility::ConvertDigitalULongToString(bet);
}

void MachineBarBase::CountWin(std::uint64_t from, std::uint64_t to) {
    const bool isDoubled = Machine().GetSpecialModeEffectDuringTime() > 0;
    const float seconds = to == 0 || isDoubled ? 0 : Machine().PuzzleConfig->GetNumberTickTime();
    Machine().SpinData.SetNumberTickTime(seconds);
    _winTickHandler->StartTick(from, to, seconds);
}

Vec2 MachineBarBase::GetWinPosition() const {
    return _winTickHandler->text->GetNode().WorldPosition();
}

void MachineBarBase::EndPostSpinEarly() {
    _winTickHandler->StopTick();
}
