#include "ads/rules/ADSShowManager.h"

#include "config/AdStrategyConfig.h"
#include "config/BetOptionConfig.h"
#include "config/GroupConfig.h"
#include "config/MapSettingConfig.h"
#include "config/NumericalInflationController.h"
#include "core/spin/PlayedMachine.h"
#include "engine/core/World.h"
#include "events/SceneEvents.h"
#include "framework/GameTimer.h"
#include "framework/LogUtility.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "missions/rules/MissionManager.h"
#include "sdk/ads/MaxAdsAdapter.h"
#include "sdk/analytics/AnalysisManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/NumberText.h"
#include "utility/RandomUtility.h"
#include "utility/TimeUtility.h"

COMPONENT_TYPE(ADSShowManager)

namespace {

constexpr const char* kCancel = "Cancel"; // the player has closed the ad

UserDeviceLocalData& Device() {
    return UserDeviceLocalData::Instance();
}

const AdStrategyConfig& Strategies() {
    return AdStrategyConfig::Instance();
}

int Strategy() {
    return GroupConfig::Instance().GetAdStrategyId();
}

DateTime Now() {
    return NetworkTimeHelper::Instance().GetNowTime();
}

std::int64_t SecondsSince(DateTime date) {
    return TimeUtility::TimeLeft(Now(), date);
}

// A clock that was ahead may have noted a moment that is still to come. Nobody waits for that.
TimeSpan Since(DateTime last) {
    return abs(Now() - last);
}

// In steps of a ten-thousandth, below 1.
float Draw() {
    constexpr int kSteps = 10000;
    return static_cast<float>(RandomUtility::RandomRangeWithoutRandomGenerator(0, kSteps)) / kSteps;
}

bool HasMachine() {
    return PlayedMachine::Instance().Core;
}

std::string MachineName(const char* otherwise) {
    return HasMachine() ? PlayedMachine::Instance().Name : otherwise;
}

// Each answers why not; nothing if the ad is allowed.
using Refusal = std::optional<std::string>;

Refusal CheckPlaqueCommon() {
    const UserBasicData& player = UserBasicData::Instance();
    const int strategy = Strategy();
    if (player.NoAds() || player.TotalPayAmount > 0)
        return "Paied User";
    if (SecondsSince(player.RegistrationTime) < Strategies().GetInterstitialProtectedTimeForNewUser(strategy))
        return "New Player";
    if (Since(Device().LastShowPlagueTime) <
        std::chrono::seconds(Strategies().GetInterstitialCooldownTime(strategy)))
        return "Ads Count Down";
    if (Strategies().GetInterstitialProbabilityByCurrentSpinTimes(strategy) < Draw())
        return "Not Drawn For These Spins";
    return std::nullopt;
}

Refusal CheckGrowing() {
    if (!Strategies().IsRewardStoreAdActive(Strategy()))
        return "No Ads Strategy";
    const DateTime last = Device().LastRewardAdsShowTime;
    const std::chrono::seconds pause(MapSettingConfig::Instance().RewardAdsShowCD());
    if (TimeUtility::IsBetweenRange(last, last + pause, Now()))
        return "Ad has CD";
    return std::nullopt;
}

// Who runs out of credits again and again sees more of them.
Refusal CheckSpecialBonus() {
    const int times = CreditsManager::Instance().GetOutOfCreditsTimes();
    if (times < 1)
        return "No OutOfCredits Times";
    const float probability = 1 - 1.0f / static_cast<float>(std::min(times + 1, 4));
    if (Draw() >= probability)
        return "Prob Not Hit " + NumberText::Write(probability);
    return std::nullopt;
}

// The offer pays a whole multiple of the win, so one of them has to lie in the range.
bool HasMultipleIn(std::uint64_t win, std::uint64_t min, std::uint64_t max) {
    if (win == 0)
        return false;
    const std::uint64_t times = std::max<std::uint64_t>((min + win - 1) / win, 1);
    return win * times <= max;
}

// The credits grow with the level, but a win is as small as its bet. So the bet has to be one that new
// players could make, grown alike: otherwise a win at the lowest bet would be paid thousands of times.
bool IsBetOfThisLevel(std::uint64_t bet) {
    const std::uint64_t lowest = BetOptionConfig::Instance().GetFirstOptionBetAmountByBetIndex(0);
    return bet >= NumericalInflationController::Instance().InflateCredits(InflatioType::Ads, lowest);
}

// Once a day. After the video of the mail, too, once more when luck comes back to the player.
bool IsBigWinVideoDue() {
    const UserBasicData& player = UserBasicData::Instance();
    return !TimeUtility::IsToday(player.LastWatchBigWinRewardAdTimeStamp) ||
        (TimeUtility::IsToday(player.LastWatchRewardAdMailTimeStamp) &&
         Device().IsPopBigWinRewardADSWhenEnterLongLucky);
}

Refusal CheckBigWin() {
    if (!Strategies().IsHasNewBigWinRewardAd(Strategy()))
        return "No Ads BigWin";
    const PlayedMachine& machine = PlayedMachine::Instance();
    const auto area = Strategies().GetBigWinAmountArea(Strategy());
    const bool isAllowed = HasMachine() && machine.WinType > WinType::Normal && area &&
        IsBetOfThisLevel(machine.BetAmount) && HasMultipleIn(machine.WinAmount, area->first, area->second) &&
        IsBigWinVideoDue();
    return isAllowed ? std::nullopt : Refusal("");
}

bool Tell(const Refusal& refusal, std::string* reason) {
    if (reason)
        *reason = refusal.value_or("");
    return !refusal;
}

} // namespace

ADSShowManager::ADSShowManager() = default;
ADSShowManager::~ADSShowManager() = default;

void ADSShowManager::Init() {
    _ads = std::make_unique<MaxAdsAdapter>();
    _ads->InterstitialOpened.Add(this, &ADSShowManager::ADSOpened);
    _ads->RewardBasedVideoOpen.Add(this, &ADSShowManager::ADSOpened);
    _ads->InterstitialFinished.Add(this, &ADSShowManager::ADSFinished);
    _ads->RewardBasedVideoClosed.Add(this, &ADSShowManager::ADSFinished);
    _ads->InterstitialFailed.Add(this, &ADSShowManager::ADSFailed);
    _ads->RewardBasedVideoFailed.Add(this, &ADSShowManager::ADSFailed);
    _ads->Init();
    DrawNeedShowTimes();
    TovrelEventManager::instance().AddListener(this, &ADSShowManager::OnLoadSceneFinished);
    engine::World::Current().status.Add(this, "loadedAds", [this] {
        std::vector<std::string> types;
        if (_ads->HaveVideoAD(AdMoment::None))
            types.emplace_back(engine::NameOf(AdType::Reward));
        if (_ads->HavePictureAD(AdMoment::None))
            types.emplace_back(engine::NameOf(AdType::Plaque));
        return types;
    });
}

// --- the rules

bool ADSShowManager::CanShowADS(AdMoment moment, std::string* reason) {
    if (GetAdTypeByMoment(moment) == AdType::Reward) {
        if (!CanShowRewardCommon(moment, reason))
            return false;
    } else {
        const Refusal refusal = _ads && _ads->HavePictureAD(moment) ? CheckPlaqueCommon() : "Has No Ads";
        if (!Tell(refusal, reason))
            return false;
    }
    return Tell(CheckMoment(moment), reason);
}

bool ADSShowManager::CanShowRewardCommon(AdMoment moment, std::string* reason) const {
    const int strategy = Strategy();
    const float pause =
        Strategies().GetRewardADSTimeInterval(strategy, UserBasicData::Instance().TotalPayAmount);
    const int limit = Strategies().GetRewardADSLimit(strategy);
    Refusal refusal;
    if (!HaveVideoAD(moment))
        refusal = "Has No Ads";
    else if (!Strategies().IsRewardLobbyAdActive(strategy))
        refusal = "Has No Ads Strategy";
    else if (Since(Device().LastGetGetRewardADSVedioTime) <= std::chrono::duration<float>(pause))
        refusal = "Ads Count Down";
    else if (limit != 0 && Device().RewardADSVedioPlayTime() >= limit)
        refusal = "Times Limit";
    return Tell(refusal, reason);
}

bool ADSShowManager::HaveVideoAD(AdMoment moment) const {
    return _ads && _ads->HaveVideoAD(moment);
}

ADSShowManager::Refusal ADSShowManager::CheckMoment(AdMoment moment) {
    switch (moment) {
    case AdMoment::RewardGrowing:
        return CheckGrowing();
    case AdMoment::RewardLogin:
        return Strategies().IsLoginAdActive(Strategy()) ? std::nullopt : Refusal("No Ads Strategy");
    case AdMoment::RewardBigWin:
        return CheckBigWin();
    case AdMoment::RewardAdMail:
        return Strategies().IsHasMailRewardAd(Strategy()) ? std::nullopt : Refusal("No Ads Mail");
    case AdMoment::InterstitialEnterMachine:
        return CheckEnterMachine();
    case AdMoment::InterstitialExitMachine:
        return "Disabled";
    case AdMoment::InterstitialSpecialBonus:
        return CheckSpecialBonus();
    case AdMoment::InterstitialOutOfCredits:
        return "";
    default: // most have no rule of their own
        return std::nullopt;
    }
}

// So many in an interval, then one after some visits begins the next interval.
ADSShowManager::Refusal ADSShowManager::CheckEnterMachine() {
    const int strategy = Strategy();
    if (!Strategies().IsInterstitialActive(strategy))
        return "No Ads Strategy";
    const std::chrono::minutes interval(Strategies().GetPlaqueADSFreshInterval(strategy));
    if (Since(Device().LastShowPlagueTime) < interval)
        return _showPlaqueTime < Strategies().GetPlaqueADSPlayLimitInOneInterval(strategy)
            ? std::nullopt
            : Refusal("Ads Count Down");
    _showPlaqueTime = 0;
    return _needShowTimes == _inGameTime ? std::nullopt : Refusal("Times Not Enough");
}

void ADSShowManager::DrawNeedShowTimes() {
    const int limit = Strategies().GetPlaqueADSPlayEnterMachineLimit(Strategy());
    _needShowTimes = RandomUtility::RandomRangeWithoutRandomGenerator(1, std::max(limit, 1));
}

void ADSShowManager::OnLoadSceneFinished(const LoadSceneFinishedEvent& event) {
    if (event.SceneName != "Game")
        return;
    const int minutes = MapSettingConfig::Instance().Read("ShowPlaqueAdNeedTime", 2);
    if (GameTimer::gameTimeSpan() > std::int64_t{60} * minutes)
        ++_inGameTime;
    if (Device().IsFirstEnterLobbyScene)
        Device().IsFirstEnterLobbyScene = false;
}

// --- a show

bool ADSShowManager::TryShowADS(AdMoment moment, Callback<bool> endAction, Callback<> openAction) {
    std::string reason;
    if (_isPlaying) {
        reason = "an ad is playing";
    } else {
        if (GetAdTypeByMoment(moment) == AdType::Reward)
            AnalysisManager::Instance().WantToWatchRewardAd(moment, HaveVideoAD(moment));
        if (CanShowADS(moment, &reason)) {
            if (StartShow(moment)) {
                _moment = moment;
                _endAction = std::move(endAction);
                _openAction = std::move(openAction);
                _isPlaying = true;
                return true;
            }
            reason = "Can show but moment show fail";
        }
    }
    LogUtility::Log("no ad for ", engine::NameOf(moment), ": ", reason);
    if (endAction)
        endAction(false);
    return false;
}

// Videos count as interstitials, too, so that none follows them soon.
bool ADSShowManager::StartShow(AdMoment moment) {
    const bool isReward = GetAdTypeByMoment(moment) == AdType::Reward;
    const bool isStarted = isReward ? _ads->ShowVideoADS(moment) : _ads->ShowPictureADS(moment);
    _timeOut.Stop();
    _timeOut = Start(TimeOut()); // after the show: in a long frame the ad opens first
    Device().LastShowPlagueTime = Now();
    DrawNeedShowTimes();
    ++_showPlaqueTime;
    if (isReward) {
        AnalysisManager::Instance().WatchBonusAd(0, MachineName(""), moment, 0, "Watching");
    } else {
        _inGameTime = 0;
        AnalysisManager::Instance().WatchAd(0, moment, "Watching");
    }
    return isStarted;
}

engine::Step ADSShowManager::TimeOut() {
    co_await engine::Seconds(PlayADSTimeout);
    if (_isPlaying)
        ADSFailed("TimeOut");
}

void ADSShowManager::ADSOpened() {
    _timeOut.Stop();
    if (_openAction)
        _openAction();
    MissionManager::Instance().WatchAd(_moment);
    TovrelEventManager::instance().Raise(ADSShowEvent{_moment, /*IsPlaying=*/true});
}

// A video that was paid for ends twice: with its reward, and again when it closes.
void ADSShowManager::End(bool isSuccess, const std::string& code) {
    _timeOut.Stop();
    _isPlaying = false; // so that whoever hears of it can go on at once
    _openAction = {};
    if (const Callback<bool> endAction = std::exchange(_endAction, {}))
        endAction(isSuccess);
    const bool isReward = GetAdTypeByMoment(_moment) == AdType::Reward;
    if (isReward && !isSuccess && !code.empty() && code != kCancel)
        onFailure.Raise();
    if (isReward)
        AnalysisManager::Instance().WatchBonusAd(2, MachineName("Lobby"), _moment, 0, code);
    else
        AnalysisManager::Instance().WatchAd(2, _moment, code);
    TovrelEventManager::instance().Raise(ADSShowEvent{_moment, /*IsPlaying=*/false});
}
