#pragma once
#include "core/features/JackpotData.h"
#include "core/spin/CoreDefine.h"
#include "engine/core/Enum.h"
#include "framework/SimpleSingleton.h"
#include "userdata/ArchiveMark.h"
#include "userdata/BuffStates.h"
#include "userdata/ClubUserData.h"
#include "userdata/Discount.h"
#include "userdata/LevelData.h"
#include "userdata/MailInfor.h"
#include "userdata/OneTimeOfferUserData.h"
#include "userdata/RTPData.h"
#include "userdata/UserDataBase.h"
#include "utility/DeviceUtility.h"

#include <map>
#include <set>

enum class CreditsChangeSource;

ENUM(UserPayState, FreeUser, PayUser)

// What follows the player from device to device. Features own their values; the record only keeps them.
// Time stamps are seconds since 1970.
class UserBasicData : public UserDataBase, public SimpleSingleton<UserBasicData> {
public:
    static constexpr const char* Name = "UserBasicData";
    UserBasicData();
    void Save() override;    // with the machines: credits and seeds belong together
    bool SaveForFirstLoad(); // of an account that has no files yet, see there

    bool IsNewPlayer = false; // had no file when the game was started

    // Credits change through the CreditsManager only.
    std::uint64_t Credits() const { return _credits; }
    void AddCredits(std::uint64_t amount, CreditsChangeSource source, bool save);
    void SubtractCredits(std::uint64_t amount, CreditsChangeSource source, bool save);
    void SetCredits(std::uint64_t amount, bool save);

    // What a round costs, wins and gives in experience is in the file as soon as it has ended. Whoever saves
    // before, for a purchase or the like, saves all but the round: if the game is killed then, it is played
    // again.
    void BeginRound(); // saves what it begins with
    void EndRound();
    // Credits that a machine has collected over many rounds belong to none. They are saved at once, but the
    // machine's record only after the round: until then this one knows that they are gone from it.
    void SetCollectedCreditsPaid(const std::string& machine, std::uint64_t credits);
    std::string TakePaidMachine(); // for the machine's record, once it is loaded; empty if there is none

    // Whatever the player gets outside of rounds, credits or not, counts as a gift, and so does what he uses
    // up: two devices know by it whether one of them has something that the other lacks. What comes by itself
    // on each of them is none. Saved with the next save.
    void CountGift();
    Saved<std::uint64_t> GiftCount{*this, "GiftCount"};

    const LevelData& UserLevel() const { return _userLevel; }
    void SetUserLevelData(const LevelData& level, bool save);
    int VIPPoint() const { return _vipPoint; }
    void SetVIPPoint(int points, bool save);
    DateTime SuperVIPExpireDate() const { return _superVIPExpireDate; }
    void SetSuperVIPExpireDate(DateTime date); // only if it is more than 10 minutes later

    SavedAtOnce<UserPayState> PlayerPayState{*this, "PlayerPayState"};
    bool IsPayUser() const { return PlayerPayState == UserPayState::PayUser; }
    bool IsFreeUser() const { return PlayerPayState == UserPayState::FreeUser; }
    void RecordPayAmount(float amount, bool save);
    int PayCountPerDay() const; // payments today
    bool HasUserPaidOverDoller(float dollars) const { return dollars <= TotalPayAmount; }
    bool NoAds() const { return _noAds; }
    void SetNoAds() { _noAds = true; } // for ever

    // After a purchase luck grows once in each of three periods. The purchase itself is the first, 0.
    // Credits with those of the purchase, luck before it.
    void SetInfosWhenPurchase(int itemId, std::uint64_t credits, std::int64_t lucky);
    bool CanAddLuckyInPeriod(int period) const { return !(_luckyAddPeriodProgress >> period & 1); }
    void SetLuckyAddPeriodProgress(int period) { *_luckyAddPeriodProgress |= 1 << period; }

    void UpdateSpinDays(); // the player spins today

    SavedAtOnce<std::string> UDID{*this, "UserId"}; // from the game server
    std::string ServerToken() const; // shows the game server that the device may use the account
    void SetServerToken(const std::string& token);
    SavedAtOnce<std::string> FacebookBindEmail{*this, "Email"};
    SavedAtOnce<std::string> MailAddress{*this, "MailAddress"};
    SavedAtOnce<bool> HasRegisterMail{*this, "HasRegisterMail"};
    SavedAtOnce<std::string> DeviceIdHistory{*this, "DeviceIDHistory", DeviceUtility::GetDeviceId};
    SavedAtOnce<DateTime> RegistrationTime{*this, "RegistrationTime", Ago(Days(0))};
    SavedAtOnce<std::string> RegisterVersion{*this, "RegisterVersion"};
    SavedAtOnce<DateTime> FirstEnterGameTime{*this, "firstEnterGameTime", Ago(Days(0))};
    SavedAtOnce<std::string> LastArchiveMD5{*this, "LastArchive"};
    // Of the last copies that were sent to the server or taken from there, the newest last.
    Saved<std::vector<ArchiveMark>> LastArchives{*this, "LastArchives"};
    Saved<std::uint32_t> LastGiftNumber{*this, "LastGiftNumber"}; // the server keeps a gift until it hears it
    Saved<std::string> LastNoticeID{*this, "LastNoticeID", "0"};
    Saved<std::uint32_t> AnalysisData{*this, "AnalysisDataTag"}; // seven-bit counters

    // VIP
    SavedAtOnce<bool> IsSuperVIP{*this, "IsSuperVIP"};
    SavedAtOnce<bool> WasSuperVIP{*this, "WasSuperVIP"};
    SavedAtOnce<bool> IsAllVipMachineUnlock{*this, "IsAllVipMachineUnlockTag"};

    // What was paid for.
    Saved<std::uint64_t> CreditsWhenLastPurchase{*this, "CreditsWhenLastPurchase"};
    Saved<std::uint64_t> LuckyWhenLastPurchase{*this, "LuckyWhenLastPurchase"};
    Saved<int> LastPurchaseItemID{*this, "LastPurchaseItemID"};
    SavedAtOnce<int> BuyNumber{*this, "BuyNumberTag"};
    SavedAtOnce<float> TotalPayAmount{*this, "TotalPayAmount"};
    SavedAtOnce<float> HistoryMaxPaid{*this, "HistoryMaxPay"};
    SavedAtOnce<DateTime> LastPayTime{*this, "LastPayTime"};
    Saved<std::map<DateTime, float>> PayRecords{*this, "PayRecords"};               // amounts by their time
    Saved<std::set<std::string>> GrantedTransactions{*this, "GrantedTransactions"}; // of the store; for good

    // Luck.
    Saved<std::int64_t> LuckyCount{*this, "LuckyCountTag", [this] { return FirstLuckyCount(); }};
    SavedWithRound<int> WelfareClearCount{*this, "WelfareClearCountTag"};
    SavedWithRound<std::map<std::uint64_t, std::map<int, RTPData>>> RTPPool{
        *this, "RTPPoolTag"}; // by bet and cell
    // What older versions counted instead, by bet.
    Saved<std::map<std::uint64_t, std::uint64_t>> NormalBets{*this, "NormalBetsDic"};
    Saved<std::map<std::uint64_t, std::uint64_t>> NormalWins{*this, "NormalWinsDic"};
    Saved<std::map<std::uint64_t, std::uint64_t>> NormalSpinTimes{*this, "NormalSpinTimesDicTag"};
    SavedWithRound<std::map<std::string, std::int64_t>> AdrenergicRunningSaves{
        *this, "AdrenergicRunningSaveTag"};
    SavedWithRound<std::map<std::string, int>> AdrenergicSaves{*this, "AdrenergicSaveTag"};
    Saved<int> FailAds{*this, "FailAds"};

    // Of a machine's pools, the one of each JackpotPoolType in its place.
    Saved<std::map<std::string, std::vector<JackpotData>>> Jackpots{
        *this, "Jackpot", [this] { return FirstJackpots(); }};
    void SetJackpotData(JackpotPoolType type, const JackpotData& data, bool save, const std::string& machine);

    // Days and first times.
    SavedAtOnce<DateTime> LastLoginDateTime{*this, "LastLoginDate", Ago(Hours(12))};
    Saved<int> LoginDays{*this, "LoginDays"};
    SavedAtOnce<int> LoginTimes{*this, "LoginTimes"};
    SavedWithRound<DateTime> LastSpinDate{*this, "lastSpinDateTag"};
    SavedWithRound<int> SpinDays{*this, "spinDaysTag"};
    SavedAtOnce<bool> IsFirstSpin{*this, "IsFirstSpin", true}; // has not spun yet
    SavedAtOnce<bool> IsFirstScore{*this, "IsFirstScore", true};
    SavedAtOnce<bool> IsFirstLoadingFaceBook{*this, "FirstLoadingFaceBook", true};
    Saved<bool> IsFirstLoginApple{*this, "FristLoginAppleTag", true};
    Saved<bool> LikeOurAppInFacebook{*this, "FacebookLikesTag"};
    SavedAtOnce<bool> IsNeverShowGuideComment{*this, "NeverShowGuideComment"};
    SavedAtOnce<bool> IsLaterShowRateUs{*this, "LaterShowRateUs"};

    // Bonuses and the lobby's wheel.
    SavedAtOnce<DateTime> LastHourBonusDateTime{*this, "LastBonusDay", Ago(Hours(12))};
    Saved<int> HourBonusGotStep{*this, "HourBonusGotStep"};
    SavedAtOnce<DateTime> LastDayBonusDateTime{*this, "LastDayBounsDate", Ago(Days(3))};
    Saved<int> BonusDaysType{*this, "DayBonusDaysType"};
    Saved<std::uint64_t> LastBackRewardTimeStamp{*this, "LastBackRewardTimeStamp"};
    Saved<int> FreeWheelBonus{*this, "FreeWheelBonusTag"}; // spins of the wheel
    Saved<int> WheelLevel{*this, "WheelLevelTag", -1};     // -1: never set

    // Prompts and ads.
    Saved<std::uint64_t> LastGuideStarCommentTime{*this, "LastGuideStarCommentTime"};
    Saved<std::uint64_t> LastWatchRewardAdMailTimeStamp{*this, "LastWatchRewardAdMailTimeStamp"};
    Saved<std::uint64_t> LastWatchBigWinRewardAdTimeStamp{*this, "LastWatchBigWinRewardAdTimeStamp"};
    Saved<std::uint64_t> LastOpenFeedbackByMailTimeStamp{*this, "IsOpenFeedbackByMail"};
    Saved<DateTime> LastCloseScorePageTime{*this, "LastCloseScorePageDate", Ago(Days(2))};
    Saved<std::uint64_t> applicationQuitTimeStamp{*this, "ApplicationQuitTimeStamp"};

    // Offers, the piggy bank and the store.
    SavedAtOnce<DateTime> LastShowSpecialOffer{*this, "LastShowSpecialDate", Ago(Days(3))};
    SavedAtOnce<bool> HasBoughtSpecialOffer{*this, "HasBoughtASpecialOffer"};
    SavedAtOnce<bool> HasPopedSuperOffer{*this, "HasPopedSuperOffer"};
    SavedAtOnce<bool> HasBoughtSuperOffer{*this, "HasBoughtSuperOffer"};
    Saved<OneTimeOfferUserData> OTOUserData{*this, "_OneTimeOfferUserData"};
    Saved<std::map<int, Discount>> DiscountList{*this, "DiscountList"}; // by their ids
    Saved<int> PiggyBankCoins{*this, "PiggyBankCoinsTag", FirstPiggyBankCoins};
    int PiggyBankSaleFactor() const { return std::max(_piggyBankSaleFactor, 1); } // of this run
    void SetPiggyBankSaleFactor(int factor) { _piggyBankSaleFactor = factor; }
    Saved<int> TimesHasPaidInPiggy{*this, "TimesHasPaidInPiggy"};
    Saved<std::map<int, std::uint64_t>> NewPiggyBankCoins{*this, "NewPiggyBankCoinsTag"};
    // Credits that were bet so far, and of how many the piggy banks have their share. Only the first forgets
    // a round that was cut off: played again, it doesn't fill them twice.
    SavedWithRound<std::uint64_t> BetsPlayed{*this, "BetsPlayedTag"};
    Saved<std::uint64_t> BetsInPiggyBanks{*this, "BetsInPiggyBanksTag"};
    Saved<std::uint64_t> reviveLastTimeStamp{*this, "ReviveLastTimeStamp"};
    Saved<std::uint64_t> reviveLastBalanceCount{*this, "ReviveLastTimeBalanceCount"};
    Saved<std::uint64_t> reviveCanBuyCreditCount{*this, "ReviveCanBuyCreditCount"};
    Saved<float> revivePayAmount{*this, "RevivePayAmountTag"};
    Saved<std::map<int, std::uint64_t>> StoreStampRewards{*this, "StoreStampRewardsTag"};
    Saved<std::uint64_t> FirstStoreStampCollectedTimeStamp{*this, "FirstStoreStampCollectedTimeStampTag"};
    Saved<std::uint64_t> StoreDailyBonusLastBonusDate{*this, "StoreDailyBonusLastBonusDateTag"};
    Saved<int> StoreDailyBonusAccumulatedDays{*this, "StoreDailyBonusAcumulatedDaysTag"};

    // Mail, the club and favourites.
    Saved<std::vector<MailInfor>> MailInforList{*this, "MailInforList"};
    Saved<ClubUserData> ClubData{*this, "ClubDataTag"};
    Saved<std::vector<std::pair<int, int>>> FavoriteBetDict{*this, "FavoriteBetDict"}; // rounds by bet
    Saved<int> LastBetId{*this, "LastBetIdTag"};
    Saved<std::vector<std::string>> FavouriteMachines{*this, "FavouriteMachines"}; // as they were marked
    Saved<std::vector<std::string>> DeepLinkList{*this, "DeepLinkList"};
    // Of mails that were paid or deleted while the server may still have them.
    Saved<std::set<std::string>> SettledMails{*this, "SettledMails"};
    Saved<std::set<std::string>> SettledGifts{*this, "SettledGifts"}; // of friends, in the same way
    // The last mails that were paid or deleted: another device may have received them, too.
    Saved<std::vector<std::string>> TakenMails{*this, "TakenMails"};

    // Missions and the pass.
    Saved<std::uint64_t> LastFreshMissionTimeStamp{*this, "LastFreshMissionTimeStampTag"};
    Saved<std::uint64_t> MissionActiveStartTimeStamp{*this, "MissionActiveStartTimeStampTag"};
    Saved<std::uint64_t> PassActiveStartTimeStamp{*this, "PassActivestartTimeStampTag"};
    Saved<std::vector<std::uint64_t>> MissionDatas{*this, "MissionDatasTag"};
    Saved<std::map<int, std::vector<bool>>> MissionExtraDatas{*this, "MissionExtraDatasTag"};
    Saved<std::map<int, std::uint64_t>> MissionScore{*this, "MissionScoreTag"};
    Saved<int> PassLevel{*this, "PassLevelTag"};
    Saved<int> PassActivityId{*this, "PassActivityIdTag"};
    Saved<std::uint64_t> LastPassFinalRewawrd{*this, "LastPassFinalRewawrdTag"};
    Saved<int> PassContinuousBuyCount{*this, "PassContinuousBuyCountTag"};
    Saved<int> lastLimitedEndTime{*this, "LastLimitedEndTimeTag"};
    Saved<int> lastLimitedTargetId{*this, "LastLimitedTargetIdTag"};
    Saved<std::set<int>> MissionTargets{*this, "MissionTargetsTag"};
    Saved<std::set<int>> ExpansiveMissionTargets{*this, "ExpansiveMissionTargetsTag"};
    Saved<std::set<int>> LimitedMissionTargets{*this, "LimitedMissionTargetsTag"};
    Saved<std::set<int>> LimitedExpansiveTargets{*this, "LimitedExpansiveMissionTargets"};
    Saved<int> LastDailyMissionStartTime{*this, "LastDailyMissionStartTimeTag", -1};
    Saved<int> LastDailyMissionChain{*this, "LastDailyMissionChainTag", -1};
    Saved<int> LastWeeklyMissionStartTime{*this, "LastWeeklyMissionStartTimeTag"};
    Saved<std::vector<int>> LastWeeklyMissionChains{*this, "LastWeeklyMissionChainsTag"};
    Saved<std::map<int, int>> MissionChainProgressDict{*this, "MissionChainProgressDictTag"};
    Saved<std::uint64_t> DailyMissionCost{*this, "DailyMissionCostTag"};

    // Timed events and cards, as the bytes that they make of themselves.
    Saved<std::map<int, int>> SprintDays{*this, "SprintDays"}; // of its run on which an event had the player
    Saved<std::uint64_t> NewSnakeLadderStartTimeStamp{*this, "NewSnakeLadderStartTimeStamp"};
    Saved<std::uint64_t> NewSnakeLadderAbsoluteFirstStamp{*this, "NewSnakeLadderIsAbsoluteFirst"};
    Saved<std::vector<std::uint8_t>> NewSnakeLadderDataBytes{*this, "NewSnakeLadderData"};
    Saved<std::uint64_t> NewBingoStartTimeStamp{*this, "NewBingoStartTimeStampTag"};
    Saved<std::uint64_t> NewBingoAbsoluteFirstStamp{*this, "NewBingoIsAbsoluteFirst"};
    Saved<std::vector<std::uint8_t>> NewBingoDataBytes{*this, "NewBingoDataTag"};
    Saved<std::uint64_t> CardSysSeasonStartTimeStamp{*this, "CardSysSeasonStartTimeStamp"};
    Saved<std::vector<std::uint8_t>> CardSysSeasonDataBytes{*this, "CardSysSeasonDataBytes"};
    Saved<std::vector<int>> CardCollection{*this, "CardCollectionTag"};
    Saved<std::vector<int>> CardNeedRevel{*this, "CardNeedRevelTag"};

    // Buffs and what events owe.
    std::optional<DoubleSpecialWinBuffState> GetDoubleSpecialWinBuff() const; // if it was bought today
    void SetDoubleSpecialWinBuff(const std::optional<DoubleSpecialWinBuffState>& buff);
    void UseDoubleSpecialWinBuff(); // for good once the round is over that it has paid for
    WinningBoostBuff GetWinningBoostBuff() const;
    void SetWinningBoostBuff(const WinningBoostBuff& buff); // ends before its event does. {}: none
    Saved<std::map<int, std::int64_t>> BuffStartTimeDict{*this, "BuffStartTimeDictTag"};
    Saved<std::map<int, std::int64_t>> BuffEndTimeDict{*this, "BuffEndTimeDictTag"};
    Saved<std::map<int, std::uint64_t>> DoubleSpecialWinBuff{
        *this, "DoubleSpecialWinBuff"}; // its end by day of the week
    Saved<bool> DoubleSpecialWinBuffValid{*this, "DoubleSpecialWinCanAddBuffCountTag"};
    Saved<float> WinningBoostBuffRatio{*this, "WinningBoostBuffRatio"};
    Saved<std::uint64_t> WinningBoostBuffEndTimeStamp{*this, "WinningBoostBuffEndTimeStamp"};
    Saved<std::uint64_t> WinningBoostBuffRewardCredits{*this, "WinningBoostBuffRewardCredits"};
    Saved<std::uint64_t> WinningBoostBuffCollectedReward{*this, "WinningBoostBuffCollectedReward"};
    Saved<std::uint64_t> WinningBoostStartTimeStamp{*this, "WinningBoostStartTimeStamp"};
    Saved<std::uint64_t> WinningBoostEndTimeStamp{*this, "WinningBoostEndTimeStamp"};
    Saved<bool> WinningBoostCalculateInTheEnd{*this, "WinningBoostCalculateInTheEnd"};
    Saved<int> CashBackLevel{*this, "CashBackLevelTag"};
    Saved<std::uint64_t> CashBackUnCollectPrize{*this, "CashBackUnCollectPrizeTag"};
    Saved<std::uint64_t> CashBackStartTimeStamp{*this, "CashBackStartTimeStampTag"};
    Saved<bool> CashBackIsPayed{*this, "_CashBackIsPayedTag"};
    Saved<std::uint64_t> PayMachineCashBackUnCollectPrize{*this, "_PayMachineCashBackUnCollectPrizeTag"};
    Saved<std::uint64_t> PayMachineCashBackStartTimeStamp{*this, "_PayMachineCashBackStartTimeStampTag"};
    Saved<float> PayMachineCashBackLastBonus{*this, "_PayMachineCashBackLastBonusTag"};
    Saved<std::map<float, std::uint64_t>> PayMachineCashBackBuff{*this, "_PayMachineCashBackBuffTag"};
    Saved<std::uint64_t> ChargeActivityStartTimeStamp{*this, "ChargeActivityStartTimeStampTag"};
    Saved<int> ChargeActivityCurCount{*this, "ChargeActivityCurCountTag"};
    Saved<std::uint64_t> PayMachineStartTimeStamp{*this, "PayMachineStartTimeStampTag"};
    Saved<std::map<std::string, int>> PayMachineLockStateDic{*this, "IceFeverHighRollerEndTimeStamps"};

    // No feature uses these. They stay because players' files have them, and most also the server's copy.
    SavedAtOnce<std::string> AdIdStr{*this, "AdIdStr"};
    SavedAtOnce<std::string> AdIdType{*this, "AdIdType"};
    SavedAtOnce<std::uint64_t> LastReceivedBroadcastId{*this, "LastReceivedBroadcastIdTag"};
    Saved<std::map<std::string, bool>> PurchasedPruductIdDict{
        *this, "PurchasedPruductIdDictTag"};                               // bought at least once
    SavedAtOnce<bool> IsFistStartGameBonus{*this, "StartGameBonus", true}; // still to be given
    SavedAtOnce<DateTime> LastEasterDailyBonusDateTime{*this, "LastEasterDailyBonusDateTime", Ago(Days(3))};
    SavedAtOnce<int> EasterBonusDay{*this, "EasterBonusDay"};
    SavedAtOnce<DateTime> SuperOfferLastClose{*this, "SuperOfferLastCloseTag"};
    Saved<std::map<int, int>> PassMissionIndexDict{*this, "PassMissionIndexTag"};
    Saved<int> PassStage{*this, "PassStageTag", 1};
    Saved<std::uint64_t> LastFreshBingoMissionTimeStamp{*this, "LastFreshBingoMissionTimeStampTag"};
    Saved<std::vector<std::uint64_t>> BingoMissionDatas{*this, "BingoMissionDatasTag"};
    Saved<std::map<int, std::vector<bool>>> BingoMissionExtraDatas{*this, "BingoMissionExtraDatasTag"};
    Saved<std::vector<std::uint8_t>> CardSysDataBytes{*this, "CardSysDataBytes"};

    // What older versions collected in the machine M6, by bet. Its own record keeps that now.
    std::map<std::uint64_t, int> TakeBetCollectNumDictM6();

private:
    friend class UserBasicDataJSON;
    std::string GetFileName() const override;
    std::string PartnerFileName() const override;
    void OnLoad() override;
    static int FirstPiggyBankCoins();
    std::int64_t FirstLuckyCount();
    std::map<std::string, std::vector<JackpotData>> FirstJackpots();
    void TransferTotalPayAmount();
    void TakeBackRound();
    float LevelProgress() const;

    Saved<std::uint64_t> _credits;
    struct Round {
        std::int64_t credits = 0; // what it has won, with levels, less its bet
        LevelData levelBefore;
        bool hasUsedDoubleSpecialWinBuff = false;
    };
    Round _round;                                                  // the running one, if any
    Saved<std::string> _paidMachine{*this, "CollectedInRoundTag"}; // see SetCollectedCreditsPaid
    Saved<LevelData> _userLevel{*this, "UserLevelTag"};
    Saved<float> _userLevelProgress{*this, "UserLevelProgress", [this] { return LevelProgress(); }};
    Saved<int> _vipPoint{*this, "VipPointTag"};
    Saved<DateTime> _superVIPExpireDate{*this, "SuperVIPExpireDate"};
    Saved<std::string> _serverToken{*this, "ServerToken"}; // encrypted
    Saved<bool> _noAds{*this, "NOADS"};
    Saved<int> _payCountPerDay{*this, "PayCountPerDayTag"};                 // on the day of LastPayTime
    Saved<int> _luckyAddPeriodProgress{*this, "LuckyAddPeriodProgress", 7}; // a bit for each that is used
    int _piggyBankSaleFactor = 1;
};
