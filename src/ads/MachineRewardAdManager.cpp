#include "ads/MachineRewardAdManager.h"

#include "ads/MachineRewardAdUiController.h"
#include "ads/rules/ADSShowManager.h"
#include "config/AdBonusConfig.h"
#include "config/BetUnlockSettingConfig.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "events/AdEvents.h"
#include "events/CreditsEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "machine/PuzzleMachine.h"
#include "machine/symbols/PuzzleReelFrame.h"
#include "ui/audio/AudioManager.h"
#include "ui/scenes/LoadingManager.h"
#include "ui/windows/UIManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/CacheUtility.h"
#include "utility/TimeUtility.h"

using namespace engine;

namespace {

constexpr float kFade = 0.3f; // seconds

// By the AdTypeId of their rows. The views of an offer have the name of its mode.
struct Offer {
    AdMoment moment;
    SpecialMode mode;
};
constexpr Offer kOffers[] = {
    {AdMoment::RewardDoubleWinning, SpecialMode::DoubleWin},
    {AdMoment::RewardMaxBet, SpecialMode::FreeMaxBet},
};

MachineController& Machine() {
    return MachineController::Instance();
}

UserDeviceLocalData& Device() {
    return UserDeviceLocalData::Instance();
}

std::string ViewOf(SpecialMode mode, const char* kind) {
    return "Game/Ui/MachineRewardAd/" + std::string(NameOf(mode)) + kind;
}

} // namespace

void MachineRewardAdManager::Init() {
    Machine().EnterMachineEventHandle.Add(this, [this](const std::string&, CoreMachine&) {
        if (Machine().View())
            OnEnterMachine();
    });
}

void MachineRewardAdManager::ShowPopUp() {
    _popUp = UIManager::Instance().ShowPopup<MachineRewardAdUiController>(
        ViewOf(kOffers[_curBonusAdTypeId].mode, "RewardAdUi"));
}

void MachineRewardAdManager::PlayAd() {
    const auto onEnd = [this](bool isWatched) {
        OnAdClose(); // first: no round starts below a window
        if (isWatched)
            GetBonus();
    };
    const auto onOpen = [] { LoadingManager::Instance().ShowLoading(false); };
    if (ADSShowManager::Instance().TryShowADS(kOffers[_curBonusAdTypeId].moment, onEnd, onOpen))
        LoadingManager::Instance().ShowLoading(true);
}

std::uint64_t MachineRewardAdManager::Worth() const {
    if (kOffers[_curBonusAdTypeId].mode == SpecialMode::FreeMaxBet)
        return BetUnlockSettingConfig::Instance().GetMaxBet(
            Machine().Name(), static_cast<int>(UserBasicData::Instance().UserLevel().Level));
    const AdBonusData* row = AdBonusConfig::Instance().GetAdBonusDataByAdID(_curBonusAdTypeId);
    return row && !row->BasicRewardCredits.empty() ? row->BasicRewardCredits.front() : 0;
}

void MachineRewardAdManager::OnEnterMachine() {
    Machine().StartSpinEventHandler.Add(this, &MachineRewardAdManager::ChooseBonusAd);
    Machine().EnterSpecialModeHandler.Add(this, &MachineRewardAdManager::ShowEffect);
    Machine().DuringSpecialModeHandler.Add(this, &MachineRewardAdManager::PlayEffect);
    Machine().EndSpecialModeHandler.Add(this, [this] {
        if (_effect)
            Machine().View()->Start(HideEffect(_effect));
    });
    _curBonusAdTypeId = 0;
    _isShowingUnfinishedAd = !TimeUtility::IsDatePast(Device().LastMachineAdEndTime);
    if (_isShowingUnfinishedAd)
        ShowBonusAdObj(Device().LastMachineAdId);
    else
        ChooseBonusAd();
}

void MachineRewardAdManager::ChooseBonusAd() {
    const AdBonusData* row = AdBonusConfig::Instance().GetBestFitAdBonusData(Machine().Name());
    if (!row)
        return;
    _isShowingUnfinishedAd = false;
    ShowBonusAdObj(row->AdTypeId);
}

void MachineRewardAdManager::ShowBonusAdObj(int adTypeId) {
    if (adTypeId >= std::ssize(kOffers)) // those are for other places
        return;
    _curBonusAdTypeId = std::max(_curBonusAdTypeId, adTypeId);
    HideAdButton();
    const AdBonusData* row = AdBonusConfig::Instance().GetAdBonusDataByAdID(_curBonusAdTypeId);
    if (row && row->Enable)
        _tryShowAdButton = Machine().View()->Start(TryShowAdButton());
}

Step MachineRewardAdManager::TryShowAdButton() {
    const AdMoment moment = kOffers[_curBonusAdTypeId].moment;
    while (UserBasicData::Instance().IsPayUser() || !ADSShowManager::Instance().CanShowRewardCommon(moment))
        co_await CacheUtility::WaitFor1Second();
    OnAdShow();
}

void MachineRewardAdManager::OnAdShow() {
    const DateTime now = NetworkTimeHelper::Instance().GetNowTime();
    const AdBonusData* row = AdBonusConfig::Instance().GetAdBonusDataByAdID(_curBonusAdTypeId);
    if (!row) // a live update has dropped it
        return;
    const SpecialMode mode = kOffers[_curBonusAdTypeId].mode;
    const DateTime lastEnd = Device().LastMachineAdEndTime;
    DateTime end = now + std::chrono::seconds(row->Duration);
    // A free spin that is offered once more has all its time again.
    if (now < lastEnd && (_isShowingUnfinishedAd || mode == SpecialMode::DoubleWin))
        end = std::min(end, lastEnd);
    Device().LastMachineAdId = _curBonusAdTypeId;
    Device().LastMachineAdEndTime = end;
    _adButton = UIUtility::CreateObj(
        ViewOf(mode, "RewardAdButton"), Machine().View()->TopBar().FindDeep("GiftParent"));
}

void MachineRewardAdManager::HideAdButton() {
    _tryShowAdButton.Stop();
    if (_adButton)
        _adButton->Destroy();
    if (_popUp && _popUp->IsLive())
        _popUp->Close();
}

void MachineRewardAdManager::OnAdClose() {
    LoadingManager::Instance().ShowLoading(false);
    HideAdButton();
    Device().LastMachineAdEndTime = DateTime();
}

void MachineRewardAdManager::GetBonus() {
    const SpecialMode mode = kOffers[_curBonusAdTypeId].mode;
    if (mode == SpecialMode::DoubleWin) {
        CreditsManager::Instance().AddCredits(Worth(), CreditsChangeSource::WatchBonusAdBonus);
        TovrelEventManager::instance().Raise(CoinTextTickEvent{1, -1});
    }
    _curBonusAdTypeId = 0;
    if (PuzzleMachine* machine = Machine().View()) // which something other than the player may have closed
        machine->Start(EnterSpecialMode(mode));
}

// Other windows may have waited for the end of the offer's.
Step MachineRewardAdManager::EnterSpecialMode(SpecialMode mode) {
    while (WindowManager::Instance().IsThereOpeningWindow())
        co_await NextFrame();
    if (Machine().Special == SpecialMode::Normal)
        Machine().EnterSpecialMode(mode);
}

// Over the reels, until the round has ended.
void MachineRewardAdManager::ShowEffect() {
    _effect = UIUtility::CreateObj(
        ViewOf(Machine().Special, "Effect"), Machine().View()->ReelFrame().GetNode().FindDeep("UpperBorder"));
}

// Banners of great wins have doubled the number by themselves.
void MachineRewardAdManager::PlayEffect() {
    if (!_effect || Machine().GetSpecialModeEffectDuringTime() == 0)
        return;
    _effect->Get<Animator>()->SetTrigger("play");
    AudioManager::PlaySound(AudioType::CrazyDiceTimesResult);
}

Step MachineRewardAdManager::HideEffect(Ref<Node> effect) {
    co_await FadeTo(effect, 0, kFade);
    effect->Destroy();
}
