#pragma once
#include "engine/core/Enum.h"
#include "framework/SimpleSingleton.h"
#include "userdata/FriendData.h"
#include "userdata/IAPData.h"
#include "userdata/TournamentScoreInfor.h"
#include "userdata/UserDataBase.h"

#include <map>

enum class ActivityType;

ENUM(UserLoginWorkflowState, OK, Pending) // Pending: the game ended in the middle of a login

// What belongs to this device, whoever plays on it.
class UserDeviceLocalData : public UserDataBase, public SimpleSingleton<UserDeviceLocalData> {
public:
    UserDeviceLocalData();

    // Settings, and what has been seen.
    SavedAtOnce<bool> IsSoundOn{*this, "SoundOn", true};
    SavedAtOnce<bool> IsMusicOn{*this, "MusicOn", true};
    Saved<bool> IsNewGame{*this, "ISNewGame", true};
    SavedAtOnce<bool> IsFirstEnterGame{*this, "IsFirstEnterGame", true};
    SavedAtOnce<bool> IsFirstEnterLobbyScene{*this, "IsFirstEnterLobbyScene", true};
    SavedAtOnce<DateTime> FirstEnterGameTime{*this, "firstEnterGameTime"};
    Saved<DateTime> LastLoginTime{*this, "lastLoginTime"};
    Saved<DateTime> LastExitTime{*this, "lastExitTime"};
    SavedAtOnce<std::uint64_t> GuidedSystem{*this, "SystemUnlockTag"}; // a bit for each guide shown
    Saved<bool> CollectCardGuidShowed{*this, "CollectCardGuideTag"};
    Saved<bool> PassGuideShowd{*this, "PassGuideTag2"};

    // Versions of the game.
    SavedAtOnce<std::string> VersionName{*this, "VersionName"}; // major and minor, as last started
    Saved<bool> ForceUpdate{*this, "ForceUpdateTag"};
    Saved<std::string> ForceUpdateVersion{*this, "ForceUpdateVersionTag"};
    Saved<std::string> VersionNotificationBundleName{*this, "VersionNotificationBundleNameTag"};

    // Machines and the lobby.
    Saved<std::uint64_t> BetNumber{*this, "betNumber"}; // the last bet
    SavedWithRound<float> JackpotPoint{*this, "jackpotPoint"};
    Saved<std::map<std::string, std::string>> FirstPlayMacthineDic{
        *this, "PlayMacthineDic"}; // entered before
    SavedAtOnce<int> OutOfCreditsTimes{*this, "outOfCreditsTimesTag"};
    SavedAtOnce<DateTime> DoubleLevelUpTime{*this, "doubleLevelUpTime", Ago(Days(0))}; // last seen
    Saved<int> MapRoomLastStayPos{*this, "MapRoomLastStayPosTag", -1}; // of the lobby's machine list
    Saved<bool> ISInVIPMapRoom{*this, "IsInVipMapRoomTag"};

    // Login.
    SavedAtOnce<std::string> GetCurrSocialAppID{*this, "CurrSocialAPPID"}; // begins the account's file names
    SavedAtOnce<UserLoginWorkflowState> LoginWorkflowState{*this, "LoginWorkflowState"};
    SavedAtOnce<bool> ShouldHandleUserDataLoss{*this, "ShouldHandleUserDataLoss"}; // at the next start
    SavedAtOnce<DateTime> FirstBindFacebookTime{*this, "firstBindFacebookTime"};   // or to Apple

    // Prompts and ads.
    SavedAtOnce<DateTime> LastRewardAdsShowTime{*this, "LastRewardAdsShowTime", Ago(Seconds(1))};
    SavedAtOnce<bool> IsPopBigWinRewardADSWhenEnterLongLucky{*this, "IsPopBigWinRewardADSWhenEnterLongLucky"};
    SavedAtOnce<DateTime> LastGetGetRewardADSVedioTime{*this, "LastGetGetRewardADSVedioTime", Ago(Days(3))};
    Saved<DateTime> LastShowPlagueTime{*this, "LastShowPlagueTimeTag", Ago(Days(3))};
    SavedAtOnce<DateTime> LastMachineAdEndTime{*this, "LastMachineAdEndDateTag", Ago(Days(0))};
    Saved<int> LastMachineAdId{*this, "LastMachineAdIdTag"};
    Saved<bool> IsHadShowInterstitialOutOfCredits{*this, "IsHadShowInterstitialOutOfCreditsTag"};
    SavedAtOnce<DateTime> LastRefuseMachineCommentTime{*this, "LastRefuseMachineCommentTime", Ago(Days(3))};
    SavedAtOnce<DateTime> LastMachineCommentTime{*this, "LastMachineCommentTime", Ago(Days(3))};
    SavedAtOnce<int> MachineCommentTimesToday{*this, "MachineCommentTimesToday"};
    SavedAtOnce<DateTime> LastPopFaceBookLogin{*this, "LastPopFaceBookLogin", Ago(Days(3))};
    Saved<std::map<ActivityType, std::uint64_t>> LastPopActiveWindowTimeStamp{
        *this, "LastPopActiveWindowTimeTag"};
    std::uint64_t GetLastActiveWindowPopTimeStamp(ActivityType type) const; // 0: never
    Saved<std::uint64_t> LastPopChargeActivityTimeStamp{*this, "LastPopChargeActivityTimeTag"};

    // What the player did today. On a new day by the server's time all of it is 0 again, for whoever asks.
    SavedAtOnce<int>& RewardADSVedioPlayTime() { return Today(_rewardADSVedioPlayTime); } // videos paid
    SavedAtOnce<int>& FriendCollectGiftNum() { return Today(_friendCollectGiftNum); }
    SavedAtOnce<int>& FriendSendGiftNum() { return Today(_friendSendGiftNum); }
    SavedAtOnce<int>& FriendCollectCreditsDailySum() { return Today(_friendCollectCreditsDailySum); }
    SavedAtOnce<int>& FriendSendCreditsDailySum() { return Today(_friendSendCreditsDailySum); }
    // Rewarded ads that were watched. Those who have paid are counted apart.
    int GetRewardAdsWatchTime() { return WatchTime(); }
    void AddRewardAdsWatchTime() { WatchTime() = WatchTime() + 1; }
    void ResetRewardAdsWatchTime(); // and how many were paid
    void ResetDailyFriendGiftNum();

    // Offers and events.
    SavedAtOnce<DateTime> LastPayForDiceDate{*this, "LastPayForDiceDateTag", Ago(Days(2))};
    SavedAtOnce<DateTime> LastCloseDicePageDate{*this, "LastCloseDicePageDateTag", Ago(Days(3))};
    SavedAtOnce<int> CloseDicePageCount{*this, "CloseDicePageCountTag"};
    SavedAtOnce<bool> ConfirmExchangeMomentsRule{*this, "exchangeMomentsRuleTag"};
    SavedAtOnce<std::string> ExchangeMomentsEmail{*this, "exchangeMomentsEmailTag"};

    // Purchases that the store hasn't finished, by their keys.
    Saved<std::map<std::string, IAPData>> VerityIAPDic{*this, "VerityIAPDic"};
    void SetIAPData(IAPData data);
    void RemoveIAPData(const std::string& key);
    void SetIAPState(const std::string& key, IAPData::IAPState state); // if there is such a purchase
    IAPData::IAPState GetIAPState(const std::string& key) const;

    // Friends, by their ids, and tournaments.
    Saved<std::map<std::string, FriendData>> Friends{*this, "Friends"};
    void SetFriendDataList(const std::map<std::string, FriendData>& friends); // adds, and updates what is new
    const FriendData* GetFriendData(const std::string& udid) const;
    Saved<std::map<TournamentMatchSection, TournamentScoreInfor>> TournamentScoreInforDic{
        *this, "TournamentScoreInfor"};

    // Notifications.
    Saved<std::vector<int>> NotifyIDs{*this, "NotifyID"};
    void AddNotifyID(int id, bool save); // once
    void ClearNotifyID();
    static int GetNotifyTableID(int notifyId) { return notifyId / 100; }
    SavedAtOnce<std::uint64_t> NotificationOpenTime{*this, "NotificationOpenTimeTag"};
    SavedAtOnce<bool> NotificationToggle{*this, "NotificationToggleTag"};
    SavedAtOnce<std::uint64_t> LastNotificationTipTime{*this, "LastNotificationTipTimeTag"};

    // No feature uses these. They stay because the files of players have them.
    Saved<bool> MissionGuideShowd{*this, "MissionGuideTag"};
    Saved<bool> TreasureGuideShowd{*this, "TreasureGuideTag"};
    Saved<bool> SnakeLadderGuideShow{*this, "SnakeLadderGuideTag"};
    Saved<bool> EasterDayGuideShow{*this, "EasterDayGuideTag"};
    Saved<std::string> VersionNotificationPopWindow{*this, "VersionNotificationPopWindowTag"};
    SavedAtOnce<int> ExitMachineCount{*this, "ExitMachineCountTag"};
    SavedAtOnce<bool> IsInTinyMachineRoom{*this, "InTinyMachineRoomTag"};
    SavedAtOnce<DateTime> LastShowNoADSStoreTime{*this, "LastShowNoADSStoreTime", Ago(Days(4))};
    SavedAtOnce<DateTime> LastShowThreeStoreTime{*this, "LastShowThreeStoreTime", Ago(Days(3))};
    SavedAtOnce<int> SpecialOfferCloseWithoutBuy{*this, "BigStoreCloseWithoutBuyTag"};
    SavedAtOnce<DateTime> LastBigWinDay{*this, "LastBigWinDay", Ago(Days(3))};
    Saved<int> DiceIapId{*this, "DiceIapId"};
    Saved<int> DiceRatio{*this, "DiceRatio"};
    Saved<std::uint64_t> DiceInitCredits{*this, "DiceInitCredits"};
    SavedAtOnce<bool> IsMiningFirstOpenUI{*this, "isMiningFirstOpenUITag"};
    Saved<std::vector<int>> MiningGotPositions{*this, "MiningGotPositionTag"};
    void AddMiningGotPosition(int position); // once
    void ClearMiningGotPosition();
    Saved<bool> IsTreasureActivityFirstOpen{*this, "TreasureActivityFirstOpenTag"};
    SavedAtOnce<std::uint64_t> NotificationTipTime{*this, "NotificationTipCDTag"};

    float TakeTotalPayAmount(); // what older versions had counted here; 0 from then on

    // Of this run.
    bool IsFirstLoginToday = false;
    void RefreshIsFirstLoginToday();

private:
    SavedAtOnce<int>& Today(SavedAtOnce<int>& count);
    SavedAtOnce<int>& WatchTime();

    // Older versions began anew at the first login of a day.
    Saved<DateTime> _dayOfCounts{*this, "DayOfCountsTag", [this] { return LastLoginTime.Get(); }};
    SavedAtOnce<int> _rewardADSVedioPlayTime{*this, "RewardADSVedioPlayTime"};
    SavedAtOnce<int> _friendCollectGiftNum{*this, "FriendCollectGiftNum"};
    SavedAtOnce<int> _friendSendGiftNum{*this, "FriendSendGiftNum"};
    SavedAtOnce<int> _friendCollectCreditsDailySum{*this, "FriendCollectCreditsDailySum"};
    SavedAtOnce<int> _friendSendCreditsDailySum{*this, "FriendSendCreditsDailySum"};
    SavedAtOnce<int> _freeUserAdsWatchTime{*this, "FreeUserAdsWatchTimeTag"};
    SavedAtOnce<int> _payUserAdsWatchTime{*this, "PayUserAdsWatchTimeTag"};
};
