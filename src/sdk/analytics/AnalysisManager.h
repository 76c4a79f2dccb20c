#pragma once
#include "framework/Singleton.h"
#include "sdk/analytics/ReportColumn.h"

#include <nlohmann/json_fwd.hpp>

#include <initializer_list>
#include <map>
#include <string>

class CoreSpinResult;
struct MailInfor;
struct MailInforExtension;
struct NewBingoUserData;
struct NewSnakeLadderUserData;
struct CreditsChangeEvent;
struct IAPCatalogData;
struct StoreAnalysisData;
enum class ActivityType;
enum class AdMoment;
enum class CreditsChangeSource;
enum class MissionFreshType;
enum class SmallGameState;
enum class SpinMode;
enum class SubCreditsChangeSource;
enum class UserSocialState;

// What players touch in the lobby and on the bars.
ENUM(
    MainMapItemType,
    Type_VIP,
    Type_SuperVIP,
    Type_Store,
    Type_Deal,
    Type_Setting,
    Type_Mail,
    Type_Register,
    Type_Challenge,
    Type_PiggyBank,
    Type_NormalMachine,
    Type_VIPMachine,
    Type_Club,
    Type_Friends,
    Type_Facebook,
    Type_Apple)

// The columns of each report on the card season. What they hold depends on the report.
struct CardSysReport {
    std::string str0{}, str1{}, str2{}, str3{};
    int integer0 = 0, integer1 = 0, integer2 = 0;
};

// Tells the analytics services what players do. A call is cheap and never fails: whoever has something to
// report does so without asking whether anybody listens. There are three services: events have columns, as
// most reports here; traces are short codes with a few texts; attribution learns what players of a campaign
// do. All of them know reports and columns by their names, so these stay as they are, misspelt ones too.
//
// Each subject has its reports in a source of its own, in reports/.
class AnalysisManager : public Singleton<AnalysisManager> {
    COMPONENT(AnalysisManager, Singleton<AnalysisManager>)
public:
    void Init();
    void OnFrame() override;

    // --- start-up, tutorial and lobby
    void StartLoading();
    void EndLoading(std::int64_t loadingTime); // seconds
    void TrackInstall();
    void FirstOpenGame();
    void TutorialStart();
    void TutorialEnd();
    void TouristLoginOrOverallInstall();
    void EnterLobby();
    void OnMainMapItemClick(MainMapItemType itemType);
    void EnterBackground(std::uint64_t gameTime); // seconds since the player came or came back
    void DeepLink(const std::string& url);        // the game was opened with it
    void LocalPush(const std::string& info);
    void ProcessNotify(int id);
    void LocalIOSPush(const std::string& id);
    void LocalAndroidPush(const std::string& id);
    void TrackEvent_T0X(int isDeepLink);
    void PushNotificationEnter();
    void SendDeviceToken(const std::string& token);
    void PayUserDailySpin(int payUserGroupId, bool isSpinToday);
    void DebugCoroutitneUtil(int state);

    // --- logins and the server's copy of the player's data
    void LoginSuccess(UserSocialState state);
    void SendStartLoginFacebook();
    void SendLoginFacebookSuccessCallback();
    void SendLoginFacebookFailCallback();
    void SendLogoutFacebookCallback();
    void SendStartLoginApple(const std::string& loginType);
    void SendLoginAppleSuccessCallback();
    void SendLoginAppleFailCallback(const std::string& reason);
    void SendLogoutAppleFailCallback();
    // Of the server's copy. The points are VIP's, or experience where the player wasn't asked.
    void OpenLoadServerData(int level, std::int64_t points, std::uint64_t credits);
    void SelectLoadServerData(int level, std::int64_t points, std::uint64_t credits);
    void SelectUseLocalData(int level, std::int64_t points, std::uint64_t credits);
    void SendSaveUserDataToServer();
    void SendSaveUserDataToServerCallback(const std::string& result);
    void SendFetchUserDataFromServer();
    void SendFetchUserDataFromServerCallback(const std::string& result);
    void SendFetchGMUserDataFromServer();
    void SendFetchGMUserDataFromServerCallback(const std::string& result);
    void SendOverwriteUserDataError(const std::string& errorInfo);

    // --- spins and machines
    void SendSpin(const CoreSpinResult& result, SmallGameState state);
    void SendSpinLevelUp(const CoreSpinResult& result, SmallGameState state);
    // Bonus games of the machine that is open, once each with what they have won.
    void SendWheelSpin(std::uint64_t betAmount, double totalRatio, SmallGameState state);
    void SendTapBox(std::uint64_t winAmount, const std::string& customData);
    void SendLookupGame(const std::string& gameName, std::uint64_t winAmount, const std::string& customData);
    void SendMaxBet(std::uint64_t prevBet, std::uint64_t curBet);
    void BetChange(std::uint64_t prevBet, std::uint64_t curBet);
    void EnterMachine(const std::string& name);
    void ExitMachine(
        const std::string& name,
        std::uint64_t gameTime, // seconds
        std::uint64_t spinCount,
        std::uint64_t addition,
        std::uint64_t decrease);
    void SendBankruptcy(
        const std::string& machineName,
        SpinMode spinMode,
        bool isLessThanMinBet,
        bool isLessThanCurBet,
        std::uint64_t currentBet,
        std::uint64_t totalCredits);
    void TrackFirstSpin();
    void MachineButtonClick(const std::string& name, const std::string& state);
    void OnDownloadMachineSuccess(const std::string& machineName, std::int64_t seconds);
    void
    OnDownloadMachineFail(const std::string& machineName, const std::string& error, std::int64_t seconds);
    void FinishDownLoadMachine(const std::string& machineName);
    void SendTmpOutside(const std::string& from, const std::string& listName, int listLength, int index);
    void AdrenergicRecord(const std::string& type);

    // --- credits, levels and bonuses
    void CreditsChange(
        CreditsChangeSource source, SubCreditsChangeSource subSource, std::uint64_t pre, std::uint64_t cur);
    void LevelUp(int currLevel, std::int64_t credits, std::int64_t longluck);
    void VIPLevelUp(int currLevel);
    void PlayerLevelup(int level);
    void PlayerLevelUp1(const std::string& key);
    void PlayerEndProtectionLevel();
    void ReachFirstPayLevel();
    void GetDailyBonus(std::int64_t credit, int longLuck, int dayType, int loginDays);
    void OpenDailyBonus();
    void SpinDailyBonus();
    void GetTimeBonus(std::uint64_t credit, int lucky);
    void Get5MinuteBonus(std::uint64_t credit, int lucky);
    void GetBackFlowReward(std::uint64_t credit, int lucky, int leftDay);
    void GetFacebookBonus(const std::string& id, std::uint64_t credit, int longluck);
    void GetAppleBonus(const std::string& id, std::uint64_t credit, int longluck);

    // --- cards
    void CollectCard(const std::string& cardids, const std::map<std::string, int>& otherInfos);
    void CollectCardGroupReward(int group, const std::map<std::string, std::string>& otherGroup);
    // Of what is no credits.
    void ItemChange(
        int itemId,
        const std::string& eventDesc,
        std::uint64_t changeAmount,
        std::uint64_t balance,
        bool add);
    void TrackCardSys(const std::string& key, const CardSysReport& report);

    // --- missions and pass
    void CollectMission(int id, MissionFreshType type, std::uint64_t score, std::uint64_t totalScore);
    void GetMissionReward(int id, int rewardId, std::int64_t credits);
    void GetNewMissionTargetReward(int targetId, int expensiveType);
    void ReportPassLevel(int passLevel);

    // --- timed events
    void ActivitySystem(ActivityType type);
    void TrackUplifting(int index, std::uint64_t credits);
    // Without a record there are only the texts, of which there are at most four.
    void TrackNewBingo(const std::string& key, const NewBingoUserData* data, const std::string& text);
    void TrackNewSnakeLadder(
        const std::string& key, const NewSnakeLadderUserData* data, std::vector<std::string> texts = {});

    // --- store, with the record of the visit
    void OpenShop(const StoreAnalysisData& visit);
    void StartPurchase(const StoreAnalysisData& visit, int discountId);
    void ChannelSuccessPurchase(const StoreAnalysisData& visit, int discountId); // it is paid
    void ChannelFailPurchase(const StoreAnalysisData& visit, int discountId);
    void TrackEventPayMent(const StoreAnalysisData& visit); // what was paid for has been granted
    // The player has looked for so long and bought nothing.
    void CloseShopWithoutHandle(const StoreAnalysisData& visit, std::int64_t seconds);
    void TrackEvent_PPX(std::int64_t seconds);
    void ShopStaySeconds(const std::string& key);
    void ReportPayment(float price); // a purchase is done, and not yet part of the total
    void FirstTimePurchasePrice(bool isSandBox, const std::string& level, const IAPCatalogData& iap);
    void SuccessReceiveIAP(const std::string& productId, std::int64_t credits, int vipPoint, int discountId);
    void OnWheelOfLuckEnd(std::uint64_t luckyCredits, std::uint64_t totalCredits);
    void OnDiceGameOver(int diceRatio, std::int64_t winCredits, float price);
    void TrackRevivePrimaryWindowOpen(std::uint64_t number);
    void TrackReviveSecondaryWindowOpen(std::uint64_t number);

    // --- club, gifts, tournaments, challenges and mail
    void GainClubPoints(int points, const std::string& getWay);
    void GainClubExpeirenceCard(const std::string& getWay, int days);
    void ClubStart(std::uint64_t leftSecond);
    void ClubEnd();
    void ClubCashBack(std::uint64_t credits, int points);
    void GetRewardAboutClub(const std::string& type, int value);
    void EnterClub(const std::string& enterType);
    void SendGift(int credits, int creditsDailySum);
    void SendGiftProcess(const std::string& process, const std::string& param);
    void CollectGift(int credits, int creditsDailySum);
    void TournamentWinToRank(const std::string& machineName, const std::string& bet, int lastTime);
    void TournamentFinalRank(
        const std::string& machineName,
        const std::string& bet,
        int rank,
        int score,
        int reward,
        int poolcoins);
    void DailyChallengeGetBonus(
        const std::string& bonusId, const std::string& bonusAmount, const std::string& finishTaskString);
    void DailyChallengeFinishTask(const std::string& taskId, const std::string& taskNum);
    void ChallengeDayGetBonus(const std::string& id, const std::string& count);
    void
    ChallengeDayFinishChallenge(const std::string& id, const std::string& bonus, const std::string& idString);
    void ReadMail(const MailInfor& mail, const MailInforExtension& payload); // its gift was taken
    void ReceiveMail(const std::string& mailStr, const std::string& sysStr);
    void TrackBackError(const std::string& errorType, const std::string& error);

    // --- ads
    void WatchBonusAd(
        int watchFinished,
        const std::string& machineName,
        AdMoment type,
        int bonus,
        const std::string& error);
    void WatchAd(int watchFinished, AdMoment moment, const std::string& error);
    void WantToWatchRewardAd(AdMoment moment, bool hasRewardAd);

    // --- the player's profile
    void SendProfile();

    // --- what all reports consist of
    using Columns = std::initializer_list<ReportColumn>;
    using Traits = std::initializer_list<std::pair<const char*, std::string>>; // of a trace, by their letters

    // With the default columns.
    void Report(const std::string& name, Columns columns = {});
    void ReportTable(const std::string& name, nlohmann::ordered_json columns);
    void ReportWithHourBonus(const std::string& name, Columns columns = {});
    // To attribution, and as a trace: "af_LoginA" and "T_LoginA".
    void ReportMilestone(const std::string& name);
    // Without them.
    void TrackEvent(const std::string& name, nlohmann::ordered_json columns);
    void TrackEvent(const std::string& name); // without any columns
    void TrackPolyEvent(const std::string& name, Traits traits);
    void TrackPolyEvent(const std::string& name, const std::string& text);
    void TrackPolyEvent(const std::string& name);
    void AddDefaultValueToEvent(nlohmann::ordered_json& columns);

    static std::string GetCurrentMachineName(); // "None" outside of machines
    int CalculateFPS();                         // the average since the last report
    static std::string GetTrackUserId();

private:
    void OnPause(bool isAway);
    void OnCreditsChange(const CreditsChangeEvent& event);

    std::uint64_t _foregroundTimeStamp = 0; // when the player came or came back

    float _time = 0; // seconds, and frames since the last report
    int _frames = 0;
    int _memory = 0;             // MiB
    bool _isAnalysising = false; // there was a report in this frame: the next one starts the count anew
};
