#include "machine/presentation/MachineBar.h"

#include "core/spin/BasicConfig.h"
#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "framework/UIUtility.h"
#include "machine/PuzzleMachine.h"
#include "machine/skins/WinBetExcange.h"
#include "machine/symbols/PuzzleReelFrame.h"
#include "sdk/analytics/AnalysisManager.h"
#include "store/StoreController.h"
#include "ui/audio/AudioManager.h"
#include "ui/widgets/LongPressEventTrigger.h"
#include "ui/widgets/NumberTickHandler.h"

using namespace engine;

COMPONENT_TYPE(
    MachineBar,
    FIELD(_betFrame),
    FIELD(_betTickHandler),
    FIELD(_betWinFrame),
    FIELD(_buyButtonEffect),
    FIELD(InputCardImg),
    OPERATION(OnBuyButtonDown))

namespace {

constexpr float kMaxBetTick = 1.2f; // seconds

MachineController& Machine() {
    return MachineController::Instance();
}

} // namespace

void MachineBar::Init() {
    MachineBarBase::Init();
    InitBetWinFrame();
    InitRocker();
}

void MachineBar::ExchangeDisplay(const WinBetExcange& display) {
    _betFrame->Destroy();
    _betTipParent = display.betTipsParent;
    _betText = display.betText;
    _betTickHandler = display.betTickHandler;
    _winTickHandler = display.winTickHandler;
    _betWinFrame = display.betWinFrame;
    InputCardImg = display.InputCardImg;
    WinBetFrameEffect = display.WinBetObject;
}

void MachineBar::InitBetWinFrame() {
    const BasicConfig& basic = Machine().BasicConfig();
    InputCardImg->SetActive(!basic.IsHiddenInputCardImg);
    if (basic.BetWinFrameImage.empty())
        return;
    _betWinFrame->sprite = "Images/Machines/" + basic.BetWinFrameImage;
    _betWinFrame->sliced = !basic.IsBetWinFrameSimpleMode;
}

void MachineBar::InitRocker() {
    const std::string& ball = Machine().BasicConfig().MachineRocker;
    if (ball.empty())
        return;
    Node& frame = Machine().View()->ReelFrame().GetNode();
    Node* rocker = UIUtility::CreateObj("Game/Rocker", &frame);
    rocker->SetSiblingIndex(frame.Find("SmallGameEffectParent")->SiblingIndex()); // which announces over it
    rocker->Find("Ball")->Get<Image>()->sprite = "Images/Machines/" + ball;
    rocker->Get<LongPressEventTrigger>()->PointerDownEventHandler.Add(
        this, [this](LongPressEventTrigger&) { SpinRockerPull(); });
    _rockerAnim = rocker->Get<Animator>();
}

void MachineBar::InitButtonEffect() {
    MachineBarBase::InitButtonEffect();
    LightUp(_buyButtonEffect, 3);
}

bool MachineBar::IsForSpinning(const Node* control) const {
    return MachineBarBase::IsForSpinning(control) || (_rockerAnim && control == &_rockerAnim->GetNode());
}

void MachineBar::OnBuyButtonDown() {
    AudioManager::PlaySound(AudioType::Click);
    AnalysisManager::Instance().OnMainMapItemClick(MainMapItemType::Type_Store);
    StoreController::Instance().TryShowBigStore();
}

void MachineBar::SpinRockerPull() {
    if (!_rockerAnim || _rockerAnim->Playing() == "RocketPull")
        return;
    AudioManager::PlaySound(AudioType::PullRocker);
    _rockerAnim->SetTrigger("pull");
    Spin(/*isByLever=*/true);
}

// The player's new level has unlocked it.
void MachineBar::ShowMaxBetUpdated(std::uint64_t bet, std::uint64_t newMaxBet) {
    _betTickHandler->StartTick(bet, newMaxBet, kMaxBetTick);
}
