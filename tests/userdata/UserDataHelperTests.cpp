#include "userdata/UserDataHelper.h"

#include "engine/core/Files.h"
#include "events/AccountEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "sdk/LoginBonus.h"
#include "tests/LongRun.h"
#include "tests/RecordCopies.h"
#include "tests/TestGame.h"
#include "tests/TestLogin.h"
#include "tests/TestServer.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserBasicDataJSON.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserMachineData.h"
#include "userdata/UserMachineDataJSON.h"
#include "utility/DeviceUtility.h"

#include <gtest/gtest.h>
#include <zlib.h>

#include <fstream>
#include <random>
#include <sstream>

using engine::Json;

namespace {

using Values = std::map<std::string, Json>; // by tag

Values ReadRecord(const std::string& path) {
    std::istringstream lines(engine::ReadFile(CopiesOf(path).front()).value());
    std::string line, tag;
    std::getline(lines, line);
    Values values;
    while (lines >> tag && std::getline(lines, line))
        values[tag] = Json::parse(line);
    return values;
}

void WriteLines(const std::string& path, const std::string& lines) {
    for (const auto& copy : CopiesOf(path))
        std::filesystem::remove(copy);
    const std::string text = " 1\n" + lines;
    const auto checksum = crc32(0, reinterpret_cast<const Bytef*>(text.data()), text.size());
    std::ofstream(path) << checksum << text;
}

std::string ToLines(const Values& values) {
    std::string lines;
    for (const auto& [tag, value] : values)
        lines += tag + " " + value.dump() + "\n";
    return lines;
}

void WriteRecord(const std::string& path, const Values& values) {
    WriteLines(path, ToLines(values));
}

// Something in each field, and nowhere the same. The empty ones of a new player don't tell what they hold.
Values FillAll(Values values) {
    const Values collections{
        {"PayRecords", {{17'980'000'000'000'000, 4.75}}},
        {"SprintDays", {{24, 3}}},
        {"LastPayTime", 18'000'000'000'000'000}, // today
        {"PurchasedPruductIdDictTag", {{"coins_12", true}}},
        {"AdrenergicRunningSaveTag", {{"Running", 5'000'000'000}}},
        {"AdrenergicSaveTag", {{"Saved", 12}}},
        {"NewPiggyBankCoinsTag", {{2, 7000}}},
        {"StoreStampRewardsTag", {{3, 8000}}},
        {"FavoriteBetDict", {{8, 3}, {2, 1}}},
        {"FavouriteMachines", {"M21", "M3"}},
        {"DeepLinkList", {"gift \"1\"", "g\\2"}},
        {"MissionDatasTag", {1, 18'000'000'000'000'000'000u}},
        {"MissionExtraDatasTag", {{4, std::vector<bool>(32, true)}}},
        {"MissionScoreTag", {{5, 15}}},
        {"PassMissionIndexTag", {{6, 16}}},
        {"MissionTargetsTag", {3, 5}},
        {"ExpansiveMissionTargetsTag", {7}},
        {"LimitedMissionTargetsTag", {8, 9}},
        {"LimitedExpansiveMissionTargets", {10}},
        {"LastWeeklyMissionChainsTag", {11}},
        {"MissionChainProgressDictTag", {{12, 2}}},
        {"BingoMissionDatasTag", {13}},
        {"BingoMissionExtraDatasTag", {{14, std::vector<bool>(64, true)}}},
        {"NewSnakeLadderData", {1, 255}},
        {"NewBingoDataTag", {2, 254}},
        {"CardSysDataBytes", {3, 253}},
        {"CardSysSeasonDataBytes", {4, 252}},
        {"CardCollectionTag", {5, 5}},
        {"CardNeedRevelTag", {6}},
        {"BuffStartTimeDictTag", {{1, 2}}},
        {"BuffEndTimeDictTag", {{1, 3}}},
        {"DoubleSpecialWinBuff", {{2, 1'800'000'000}}},
        {"_PayMachineCashBackBuffTag", {{0.25, 20}}},
        {"IceFeverHighRollerEndTimeStamps", {{"M90", 1}}},
        {"UserLevelTag", {12, 340}},
        {"MachineSeedDict", {{"M21", 77}}},
        {"MachineInfo",
         {{"M21",
           {{"betCollectNumDict", R"({"100":"4"})"},
            {"spinCount", 5},
            {"smallGameSpinCount", 6},
            {"CollectCoinsTag", 7},
            {"ExtraSeedTag", 8}}}}},
        {"RTPPoolTag",
         Json::parse(R"([[1000, [[2, {"Bet": 5, "Win": 6, "SpinTimes": 7, "PreRTP": 0.5}]]]])")},
        {"NormalBetsDic", {{1000, 2}}},
        {"NormalWinsDic", {{1000, 3}}},
        {"NormalSpinTimesDicTag", {{1000, 4}}},
        {"DiscountList",
         Json::parse(
             R"([[17, {"Id": 17, "DiscountType": "Weekly", "DiscountStatus": "Used", "EffectiveTime": 21,
             "EndTime": 22, "Factor": 1.1, "GiftInfo": "More \u00e9", "DiscountIconName": "icon",
             "BundleName": "bundle", "AssetsName": "assets"}]])")},
        {"_OneTimeOfferUserData",
         {{"OneTimeOfferEndStartDuation", 31},
          {"OneTimeOfferTirggerCoodEnd", 32},
          {"OneTimeOfferEndShow", 33},
          {"OneTimeOfferCanReShowOTO", 34},
          {"OneTimeOfferPaidTag", 35},
          {"CloseStoreTimesTag", 36},
          {"OutOfCreditsTimesTag", 37},
          {"LoginTimesTag", 38},
          {"InMainMapTimesTag", 39},
          {"ConfigIndexTag", 40}}},
        {"ClubDataTag",
         {{"barPoint", 41},
          {"stageOneTime", 42},
          {"stageTwoTime", 43},
          {"levelUpCount", 44},
          {"CheckInDays", 45},
          {"CollectedCheckInLevels", {46, 47}},
          {"CollectDailyBonusStamp", 48},
          {"DepositCredits", 49},
          {"DepositClubPoints", 50},
          {"spinBetIds", {51}},
          {"StartCollectSpinLevel", 52},
          {"DepositCardDays", 53}}},
        {"MailInforList",
         Json::parse(
             R"([{"Title": "t", "Message": "m", "Bonus": 61, "State": 2, "Type": "12", "MailTextKey": "k",
             "MajorKey": "12"}])")},
        {"GrantedTransactions", {"a transaction"}},
        {"SettledMails", {"mail_1"}},
        {"TakenMails", {"0/mail_1"}},
        {"LastArchives",
         Json::parse(R"([{"Md5": "m", "Credits": 91, "GiftCount": 92, "Mails": ["0/mail_2"]}])")},
        {"SettledGifts", {"5_1001"}},
        {"MachineUnlock", {{"M21", true}}},
        {"OpenRounds", {{"M21", {{"bet", 1000}, {"specialMode", 1}}}}},
        {"Jackpot", Json::parse(R"({"M9": [{"CurrentBonus": 1000, "NextBonus": 2000}]})")},
        // Of the device.
        {"PlayMacthineDic", {{"M1", "played"}}},
        {"LastPopActiveWindowTimeTag", {{22, 71}}},
        {"VerityIAPDic",
         Json::parse(R"({"key": {"PurchaseKey": "key", "LocalItemId": "42", "State": 8, "UpdateTime": 72,
             "tokens": {"a": "b"}, "StoreSpecificId": "s", "TransactionId": "i"}})")},
        {"Friends", Json::parse(R"({"5": {"name": "n", "udid": "5", "icon": "http://a/b?width=9", "level": 73,
             "gift": [[1, 74]], "lastSendTime": 75}})")},
        {"TournamentScoreInfor", Json::parse(R"([[2, {"WriteTime": 76, "LastTime": 0.5, "AllScore": 77}]])")},
        {"MiningGotPositionTag", {78}},
        {"NotifyID", {79}},
    };
    int number = 100;
    for (auto& [tag, value] : values) {
        if (const auto collection = collections.find(tag); collection != collections.end())
            value = collection->second;
        else if (value.is_structured())
            ADD_FAILURE() << "the test has nothing for " << tag;
        else if (value.is_boolean())
            value = !value.get<bool>();
        else if (value.is_string())
            value = "text " + std::to_string(++number);
        else if (value.is_number_float())
            value = ++number / 4.0;
        else if (tag.find("Date") != tag.npos || value > 10'000'000'000'000)
            value = 17'980'000'000'000'000 + ++number * 10'000'000ll; // whole seconds
        else
            value = ++number;
    }
    values["PlayerPayState"] = 1;
    values["CollectedInRoundTag"] = ""; // no round is under way
    return values;
}

struct UserDataCopies : testing::Test {
    void StartAgain() {
        game.reset();
        game.emplace();
        basic = game->dataFolder / UserBasicData::Name, machines = game->dataFolder / UserMachineData::Name;
        UserBasicData::Instance().Save(); // and the machines
    }
    std::optional<TestGame> game;
    std::string basic, machines;
};

TEST_F(UserDataCopies, CarryAllThatFollowsThePlayer) {
    StartAgain();
    const Values filled = FillAll(ReadRecord(basic)), filledMachines = FillAll(ReadRecord(machines));
    WriteRecord(basic, filled);
    WriteRecord(machines, filledMachines);
    UserBasicData::Instance().Load();
    UserMachineData::Instance().Load();
    const Json copy = UserBasicDataJSON::CreatDataDic();
    const std::string machineCopy = UserMachineDataJSON::CreatDataDicJSON();

    StartAgain();
    UserBasicDataJSON::UseJSONToData(copy);
    UserMachineDataJSON::ReadJSONV2(machineCopy)();
    UserBasicData::Instance().DeviceIdHistory =
        filled.at("DeviceIDHistory").get<std::string>(); // merged apart
    EXPECT_EQ(UserBasicDataJSON::CreatDataDic().dump(), copy.dump()) << "or its digest would change";
    UserBasicData::Instance().Save();
    std::set<std::string> missing;
    for (const auto& [expected, path] : {std::pair(filled, basic), std::pair(filledMachines, machines)}) {
        for (const auto& [tag, value] : ReadRecord(path)) {
            if (value != expected.at(tag))
                missing.insert(tag);
        }
    }
    const std::set<std::string> ofTheDeviceOnly{
        "ApplicationQuitTimeStamp",
        "BetsInPiggyBanksTag",
        "BetsPlayedTag",
        "BuffEndTimeDictTag",
        "BuffStartTimeDictTag",
        "DailyMissionCostTag",
        "FailAds",
        "HasBoughtSuperOffer",
        "HasPopedSuperOffer",
        "HourBonusGotStep",
        "Jackpot",
        "LastArchive",
        "LastArchives",
        "LastDailyMissionChainTag",
        "LastDailyMissionStartTimeTag",
        "LastLimitedEndTimeTag",
        "LastLimitedTargetIdTag",
        "LastNoticeID",
        "LastPassFinalRewawrdTag",
        "LastWeeklyMissionChainsTag",
        "LastWeeklyMissionStartTimeTag",
        "LimitedExpansiveMissionTargets",
        "MachineUnlock",
        "MissionChainProgressDictTag",
        "NormalBetsDic",
        "NormalSpinTimesDicTag",
        "NormalWinsDic",
        "OpenRounds",
        "PassContinuousBuyCountTag",
        "PassStageTag",
        "ReviveCanBuyCreditCount",
        "ReviveLastTimeBalanceCount",
        "ReviveLastTimeStamp",
        "ServerToken",
        "SuperOfferLastCloseTag",
        "SuperVIPExpireDate",
        "UserId",
    };
    EXPECT_EQ(missing, ofTheDeviceOnly);
}

TEST_F(UserDataCopies, LeaveTheRecordOfTheDeviceToItsFile) {
    StartAgain();
    const std::string device = game->dataFolder / "UserDeviceLocalData";
    UserDeviceLocalData::Instance().Save();
    const Values filled = FillAll(ReadRecord(device));
    WriteRecord(device, filled);
    UserDeviceLocalData::Instance().Load();
    UserDeviceLocalData::Instance().Save();
    EXPECT_EQ(ReadRecord(device), filled);
}

// Devices of other versions may write less, or more.
TEST_F(UserDataCopies, TakeOffersOfOtherVersions) {
    StartAgain();
    const Json whole{
        {"Id", 3},
        {"DiscountType", "Start"},
        {"DiscountStatus", "None such"},
        {"GiftInfo", ""},
        {"Factor", 2},
        {"EffectiveTime", 4},
        {"EndTime", 5},
        {"BundleName", ""},
        {"AssetsName", ""}};
    const Json discounts{{"1", R"({"Id": 1})"}, {"2", whole.dump()}};
    const Json club{{"spinBetIds", {3, "4"}}};
    UserBasicDataJSON::UseJSONToData(
        {{"Activities", Json{{"Discount", discounts.dump()}}.dump()},
         {"Misc", Json{{"OneTimeOfferData", ""}, {"ClubUserData", club.dump()}}.dump()}});
    const UserBasicData& user = UserBasicData::Instance();
    ASSERT_EQ(user.DiscountList->size(), 1u) << "the first lacks nearly everything";
    EXPECT_EQ(user.DiscountList->at(3).EndTime, 5u);
    EXPECT_EQ(user.DiscountList->at(3).DiscountStatus, DiscountStatus::Idle);
    EXPECT_EQ(user.OTOUserData->PaidIndex, -1);
    EXPECT_EQ(user.ClubData->SpinBetIds, (std::vector{3, 4}));
    EXPECT_EQ(user.ClubData->StartSpinLevel, -1);
}

TEST_F(UserDataCopies, OfOlderVersionsAreRead) {
    StartAgain();
    UserMachineData& machineData = UserMachineData::Instance();
    UserBasicData& user = UserBasicData::Instance();
    machineData.IncreaseSpinCount("M2", SmallGameState::None);
    const std::string info =
        R"({"betCollectNumDict":"{\"1000\":\"2\"}","spinCount":10,"smallGameSpinCount":2,)"
        R"("CollectCoinsTag":500,"ExtraSeedTag":7})";
    const Json infos{{"M3", info}};
    const Json older{
        {"MachineSeedDict", R"({"M3":"77"})"}, {"TotalSpinCount", 12}, {"MachineInfo", infos.dump()}};
    UserMachineDataJSON::ReadJSONV1("")();
    UserMachineDataJSON::ReadJSONV1(older.dump())();
    EXPECT_EQ(Json(machineData.MachineInfoDict->at("M3")).dump(), info);
    EXPECT_EQ(machineData.MachineSeed("M3"), 77u);
    EXPECT_EQ(machineData.GetSpinCountOfMachine("M2", SmallGameState::None), 1) << "which it doesn't know";

    const Json luck{{"NormalBetsDic", {{"1000", "5"}, {"2000", 6}, {"x", 7}}}, {"LuckyCount", 4}};
    UserBasicDataJSON::UseJSONToData({{"LongLucky", 9}, {"RTP", luck.dump()}});
    EXPECT_EQ(user.LuckyCount, 4);
    EXPECT_EQ(user.NormalBets.Get(), (std::map<std::uint64_t, std::uint64_t>{{1000, 5}, {2000, 6}}));
    UserBasicDataJSON::UseJSONToData({{"LongLucky", 9}, {"EncryptedRTP", "damaged"}});
    EXPECT_EQ(user.LuckyCount, 4);
}

TEST_F(UserDataCopies, FilesOfOlderVersionsAreRead) {
    const std::tuple<Values, std::int64_t> lucks[] = {
        {{{"LongLucky", -5}}, 0},
        {{{"LongLucky", 3}, {"NewLongLucky", 7}}, 7},
        {{{"SplitLongLucky", {{1, 5}, {2, 6}}}, {"NewLongLucky", 7}}, 11},
        {{{"LuckyCountTag", 2}, {"LongLucky", 3}}, 2},
    };
    for (const auto& [tags, luck] : lucks) {
        StartAgain();
        WriteRecord(basic, tags);
        UserBasicData::Instance().Load();
        EXPECT_EQ(UserBasicData::Instance().LuckyCount, luck);
    }
    WriteRecord(
        basic,
        {{"betCollectNumDictM6", {{1000, 2}}}, {"jackpot_mega", {{"CurrentBonus", 8}, {"NextBonus", 9}}}});
    WriteRecord(machines, {});
    UserBasicData::Instance().Load();
    UserMachineData::Instance().Load();
    EXPECT_EQ(UserMachineData::Instance().GetBetCollectNum("M6", 1000), 2);
    EXPECT_EQ(UserBasicData::Instance().Jackpots->at("M9").at(3), (JackpotData{8, 9}));
    UserBasicData::Instance().Save();
    EXPECT_FALSE(ReadRecord(basic).contains("betCollectNumDictM6"));
}

std::string Damage(std::string text, std::mt19937& random) {
    for (auto times = 1 + random() % 3; times > 0 && !text.empty(); --times) {
        const std::size_t place = random() % text.size();
        switch (random() % 4) {
        case 0:
            text[place] = "\"\\{}[],:09-tx\xFF"[random() % 14];
            break;
        case 1:
            text.erase(place, random() % 20);
            break;
        case 2:
            text.insert(place, text.substr(random() % text.size(), random() % 20));
            break;
        case 3:
            text.replace(place, 1, std::to_string(static_cast<std::int64_t>(random()) << random() % 32));
            break;
        }
    }
    return text;
}

// Or an operator's mistake would make millionaires.
TEST_F(UserDataCopies, AreRefusedIfANumberDoesNotFit) {
    StartAgain();
    const std::string before = UserBasicDataJSON::CreatDataDic().dump();
    const Json copies[] = {
        {{"LoginDays", 7}, {"Credits", -5'000'000}},
        {{"LoginDays", 7}, {"Credits", 1e20}},
        {{"LoginDays", 7}, {"VipPoint", 3'000'000'000}},
        {{"LoginDays", 7}, {"HistoryMaxPaid", 1e50}},
        {{"LoginDays", 7}, {"Misc", R"({"CardSysDataBytes": [256]})"}},
        {{"LoginDays", 7}, {"Misc", R"({"ClubUserData": "{\"DepositCredits\": -1}"})"}},
    };
    for (const Json& copy : copies) {
        EXPECT_THROW(UserBasicDataJSON::UseJSONToData(copy), std::runtime_error) << copy;
        EXPECT_EQ(UserBasicDataJSON::CreatDataDic().dump(), before) << copy;
    }
    UserBasicDataJSON::UseJSONToData({{"Credits", 5e6}, {"VipPoint", 2.9}});
    EXPECT_EQ(UserBasicData::Instance().Credits(), 5'000'000u);
    EXPECT_EQ(UserBasicData::Instance().VIPPoint(), 2);
}

// Whatever a server sends: all of a copy counts, or nothing of it.
TEST_F(UserDataCopies, AreTakenWholeOrNotAtAllWhenDamaged) {
    StartAgain();
    WriteRecord(basic, FillAll(ReadRecord(basic)));
    WriteRecord(machines, FillAll(ReadRecord(machines)));
    UserBasicData::Instance().Load();
    UserMachineData::Instance().Load();
    const auto copyAll = [] {
        Json copy = UserBasicDataJSON::CreatDataDic();
        copy["MachineDataV2"] = UserMachineDataJSON::CreatDataDicJSON();
        return copy.dump();
    };
    const std::string sound = copyAll();
    std::string before = sound;
    std::mt19937 random(13);
    int refused = 0, taken = 0;
    for (int i = 0; i < TimesOr("DAMAGED", 300); ++i) {
        const std::string damaged = Damage(sound, random);
        try {
            const Json copy = Json::parse(damaged);
            const auto useMachines = UserMachineDataJSON::ReadJSONV2(copy.value("MachineDataV2", "{}"));
            UserBasicDataJSON::UseJSONToData(copy);
            useMachines();
            before = copyAll();
            ++taken;
        } catch (const std::exception&) {
            ++refused;
            ASSERT_EQ(copyAll(), before) << damaged;
        }
    }
    EXPECT_GT(refused, 0);
    EXPECT_GT(taken, 0);
}

// Values that another version, or a player, has written into a sound file.
TEST_F(UserDataCopies, AreReadFromFilesWithDamagedValues) {
    StartAgain();
    const std::map<std::string, std::string> sound{
        {basic, ToLines(FillAll(ReadRecord(basic)))}, {machines, ToLines(FillAll(ReadRecord(machines)))}};
    std::mt19937 random(14);
    for (int i = 0; i < TimesOr("DAMAGED", 300); ++i) {
        for (const auto& [path, lines] : sound)
            WriteLines(path, Damage(lines, random));
        UserBasicData::Instance().Load();
        UserMachineData::Instance().Load();
        UserBasicData::Instance().Save();
        const std::uint64_t credits = CreditsManager::Instance().Credits();
        UserBasicData::Instance().Load();
        ASSERT_EQ(CreditsManager::Instance().Credits(), credits);
    }
}

// Devices of players, and the game server.
struct Accounts : testing::Test {
    Accounts() {
        std::filesystem::remove_all(serverFolder);
        std::filesystem::create_directories(serverFolder);
    }

    // A device that has been played on until that level. Its files are those of the last one if it is no new
    // one.
    void Start(float level, bool isNewDevice = true) {
        const std::string kept = testing::TempDir() + "device";
        if (!isNewDevice) {
            std::filesystem::remove_all(kept);
            std::filesystem::rename(game->dataFolder, kept);
        }
        heard.reset();
        game.reset();
        game.emplace();
        if (!isNewDevice)
            std::filesystem::rename(kept, game->dataFolder);
        game->world.application.serverUrl = server.Address();
        game->world.preferences.Open(game->dataFolder / "preferences.json"); // with the device's id
        heard.emplace();
        FacebookHelper::Instance().InitSDK();
        AppleLoginHelper::Instance().InitializeAppleLogin();
        LoginBonus::Instance().Init();
        UserDeviceLocalData::Instance().IsNewGame = false;
        UserBasicData::Instance().SetUserLevelData({level, 10}, /*save=*/true);
    }

    // What it comes to.
    UserDataServerEvent::ShowUI LogIn() {
        UserDataHelper::Instance().UserSocialLogin(UserSocialState::Device);
        return PlayUntilTheEnd();
    }
    UserDataServerEvent::ShowUI
    LogIn(const std::string& name, UserSocialState service = UserSocialState::Facebook) {
        TestLogin::LogIn(service, name);
        return PlayUntilTheEnd();
    }
    UserDataServerEvent::ShowUI PlayUntilTheEnd() {
        const auto isOver = [this] {
            using enum UserDataServerEvent::ShowUI;
            const auto& events = heard->events;
            return !events.empty() && events.back().ShowUi != Loading && events.back().ShowUi != NoOne;
        };
        PlayUntil(isOver);
        const auto last = heard->events.back().ShowUi;
        heard->events.clear();
        return last;
    }
    static void PlayUntil(const std::function<bool()>& isOver) {
        const auto look = [&] {
            AppleLoginHelper::Instance().Tick();
            return isOver();
        };
        WaitFor(look, 0.001);
    }
    bool Save(bool isForced = false) {
        std::optional<bool> isSaved;
        UserDataHelper::Instance().SaveUserDataToServer(isForced, [&](bool success) { isSaved = success; });
        PlayUntil([&] { return isSaved.has_value(); });
        return *isSaved;
    }
    static float Level() { return UserBasicData::Instance().UserLevel().Level; }

    const std::string serverFolder = testing::TempDir() + "accounts";
    const TestServer server{serverFolder};
    std::optional<TestGame> game;
    std::optional<Heard<UserDataServerEvent>> heard;
};

using enum UserDataServerEvent::ShowUI;

TEST_F(Accounts, GiveGuestsOneAndGoOnWithIt) {
    Start(3);
    EXPECT_EQ(LogIn(), Success);
    const std::string id = UserBasicData::Instance().UDID;
    EXPECT_FALSE(id.empty());
    EXPECT_TRUE(Save()) << "what has not changed is there already";
    UserDataHelper::Instance().HandleLocalNewUserGameData();
    EXPECT_FALSE(UserBasicData::Instance().RegisterVersion->empty());

    Start(4, /*isNewDevice=*/false);
    EXPECT_EQ(UserBasicData::Instance().UDID.Get(), id);
    EXPECT_EQ(LogIn(), Success);
    EXPECT_TRUE(Save());
    UserBasicData::Instance().SetServerToken("of somebody else");
    CreditsManager::Instance().SetCredits(1);
    EXPECT_FALSE(Save());
}

TEST_F(Accounts, FollowADeviceThatHasANewId) {
    Start(3);
    EXPECT_EQ(LogIn(), Success);
    const std::string id = UserBasicData::Instance().UDID;
    game->world.application.isOnline = true;
    DeviceUtility::SetDeviceId("new");
    UserDataHelper::Instance().InitUserData();
    // The server knows it, and now gets the player's data again.
    PlayUntil([&] { return !heard->events.empty(); });
    EXPECT_TRUE(Save());
    UserLoginStateHelper::SetLoginWorkflowState(UserLoginWorkflowState::Pending); // so that it logs in again
    EXPECT_EQ(LogIn(), Success);
    EXPECT_EQ(UserBasicData::Instance().UDID.Get(), id);
}

TEST_F(Accounts, LetPlayersChooseBetweenTwoDevices) {
    Start(5);
    EXPECT_EQ(LogIn("Ann"), Success);

    for (const bool isLocal : {false, true}) {
        Start(20);
        EXPECT_EQ(LogIn("Ann"), Ask);
        if (isLocal)
            UserDataHelper::Instance().UseLocal();
        else
            UserDataHelper::Instance().UseServerData();
        ASSERT_FALSE(heard->events.empty());
        EXPECT_EQ(heard->events.back().ShowUi, NoOne) << "the question is still there";
        EXPECT_EQ(Level(), isLocal ? 20 : 5);
        EXPECT_TRUE(Save());
    }
    // From now on the server knows the device, and whoever has come further is right.
    for (const float level : {19.0f, 21.0f}) {
        Start(level, /*isNewDevice=*/false);
        UserBasicData::Instance().LastArchiveMD5 = "older";
        Save();
        Save(); // after the one that has followed
        EXPECT_EQ(heard->events.back().ShowUi, Notice);
        EXPECT_EQ(Level(), std::max(20.0f, level));
    }
}

TEST_F(Accounts, AskOnlyOnceOnEachDevice) {
    Start(5);
    EXPECT_EQ(LogIn("Ann"), Success);
    Start(20);
    EXPECT_EQ(LogIn("Ann"), Ask);
    UserDataHelper::Instance().UseServerData();
    const auto accounts = [this] { return *engine::ReadFile(serverFolder + "/accounts.json"); };
    PlayUntil([&] { return accounts().find(DeviceUtility::GetDeviceId()) != std::string::npos; });
    Json changed = Json::parse(accounts());
    changed.front()["Copy"]["Md5"] = "of the first device, which has not heard of this one";
    engine::ReplaceFile(serverFolder + "/accounts.json", changed.dump());
    Save();
    EXPECT_EQ(heard->events.back().ShowUi, Notice);
}

TEST_F(Accounts, KeepGuestAndAccountApart) {
    Start(5);
    engine::ReplaceFile(
        serverFolder + "/identities.json", R"({"FB_../1": {"Name": "Ann", "Proof": "she is"}})");
    EXPECT_EQ(LogIn("Ann"), Success);
    CreditsManager::Instance().SetCredits(111);
    TestLogin::LogOut();
    EXPECT_NE(CreditsManager::Instance().Credits(), 111u);
    EXPECT_EQ(Level(), 5) << "the account began with what the guest had";
    EXPECT_TRUE(std::filesystem::exists(game->dataFolder / "FB_%2E%2E%2F1_UserBasicData"));
}

TEST_F(Accounts, GetWhatWasWonBeforeThePlayerLogsOut) {
    const std::string file = serverFolder + "/accounts.json";
    const auto credits = [&] { return Json::parse(*engine::ReadFile(file)).front()["Copy"]["Credits"]; };
    const auto winAndLeave = [&](std::uint64_t won) {
        CreditsManager::Instance().SetCredits(won);
        UserDataHelper::Instance().LeaveSocialApp();
        EXPECT_EQ(heard->events.back().ShowUi, Leaving);
        PlayUntil([&] { return heard->events.back().ShowUi != Leaving; });
        EXPECT_TRUE(UserLoginStateHelper::IsDeviceLoginState());
        EXPECT_NE(heard->events.back().ShowUi, Ask);
    };
    Start(5);
    EXPECT_EQ(LogIn("Ann"), Success);
    winAndLeave(111);
    EXPECT_EQ(credits(), 111);

    LogIn("Ann");
    server.Control(R"({"routes": {"/user_data/save": {"status": 500}}})");
    winAndLeave(222);
    EXPECT_EQ(credits(), 111);
    server.Control(R"({"routes": null})");

    LogIn("Ann");
    EXPECT_TRUE(Save());
    Json changed = Json::parse(*engine::ReadFile(file));
    changed.front()["Copy"].update({{"Md5", "another"}, {"DeviceId", "another"}, {"Credits", 999}});
    engine::ReplaceFile(file, changed.dump());
    winAndLeave(333);
    EXPECT_EQ(credits(), 999) << "which another device has sent";
}

TEST_F(Accounts, BelongToWhomFacebookOrAppleVouchFor) {
    Start(5);
    EXPECT_EQ(LogIn(), Success);
    const std::string guest = UserBasicData::Instance().UDID;
    EXPECT_EQ(LogIn("Ann"), Success);
    EXPECT_EQ(UserBasicData::Instance().UDID.Get(), guest) << "her account is the one she has played with";
    const std::string ann = UserDeviceLocalData::Instance().GetCurrSocialAppID;

    TestLogin::LogOut();
    EXPECT_TRUE(UserLoginStateHelper::IsDeviceLoginState());
    EXPECT_EQ(LogIn("Bob"), Success);
    EXPECT_NE(UserBasicData::Instance().UDID.Get(), guest) << "on the same device, but that is Ann's";
    TestLogin::LogOut();
    EXPECT_EQ(LogIn("Ann", UserSocialState::Apple), Success);
    EXPECT_EQ(UserLoginStateHelper::GetCurrentSocialLoginState(), UserSocialState::Apple);
    EXPECT_NE(UserBasicData::Instance().UDID.Get(), guest) << "Apple does not know Facebook's people";

    TestLogin::LogOut();
    UserDataHelper::Instance().UserSocialLogin(UserSocialState::Facebook, ann, "made up");
    EXPECT_EQ(PlayUntilTheEnd(), Error);
    EXPECT_EQ(LogIn(""), Error);
    Json people = Json::parse(*engine::ReadFile(serverFolder + "/identities.json"));
    people[ann]["IsRefused"] = true;
    engine::ReplaceFile(serverFolder + "/identities.json", people.dump());
    EXPECT_EQ(LogIn("Ann"), Error);
    EXPECT_TRUE(UserLoginStateHelper::IsDeviceLoginState());
}

// The server has made the account, but its reply never came.
TEST_F(Accounts, AreFoundAgainAfterALoginThatWasCutOff) {
    Start(5);
    server.Control(R"({"routes": {"/register_uid": {"silent": true, "times": 1}}})");
    TestLogin::LogIn(UserSocialState::Facebook, "Ann");
    const auto isSent = [this] { return engine::ReadFile(serverFolder + "/accounts.json").has_value(); };
    PlayUntil(isSent);
    game->Play(16); // longer than the game waits
    EXPECT_EQ(PlayUntilTheEnd(), Error);
    UserBasicData::Instance().SetUserLevelData({6, 0}, /*save=*/true);
    EXPECT_EQ(LogIn("Ann"), Success);
    EXPECT_TRUE(Save());
    EXPECT_EQ(Level(), 6) << "the guest has played on";
}

TEST_F(Accounts, AskAlsoInANewGameWhereTheirOwnerHasPlayed) {
    Start(1);
    UserDeviceLocalData::Instance().IsNewGame = true; // until the player comes to the lobby
    EXPECT_EQ(LogIn(), Success);
    EXPECT_EQ(LogIn("Ann"), Success);
    CreditsManager::Instance().SetCredits(7'654'321); // at a machine, which sends nothing
    EXPECT_EQ(LogIn("Ann", UserSocialState::Apple), Success) << "that ends the other login";
    UserDataHelper::Instance().LeaveSocialApp();
    PlayUntil([this] { return !heard->events.empty() && heard->events.back().ShowUi == NoOne; });
    CreditsManager::Instance().SetCredits(5'000'000);
    EXPECT_TRUE(Save());
    EXPECT_EQ(LogIn("Ann"), Ask);
    EXPECT_EQ(CreditsManager::Instance().Credits(), 7'654'321u);
}

TEST_F(Accounts, KeepWhatANewGameHasWonWhenItsFirstLoginIsCutOff) {
    Start(1);
    server.Control(R"({"routes": {"/user_data/save": {"silent": true, "times": 1}}})");
    UserDataHelper::Instance().UserSocialLogin(UserSocialState::Device);
    const auto accounts = [this] { return engine::ReadFile(serverFolder + "/accounts.json").value_or(""); };
    PlayUntil([&] { return accounts().find("Copy") != std::string::npos; });
    CreditsManager::Instance().SetCredits(7'654'321);

    Start(1, /*isNewDevice=*/false);
    UserDeviceLocalData::Instance().IsNewGame = true; // until the player comes to the lobby
    EXPECT_EQ(LogIn(), Success);
    EXPECT_EQ(CreditsManager::Instance().Credits(), 7'654'321u);
}

// Also if a reply is lost, or the player has taken them to another device.
TEST_F(Accounts, GetEachGiftOfAnOperatorOnce) {
    Start(5);
    EXPECT_EQ(LogIn("Ann"), Success);
    Json accounts = Json::parse(*engine::ReadFile(serverFolder + "/accounts.json"));
    accounts.front()["Operator"] = {{"Credits", 5'000'000}};
    engine::ReplaceFile(serverFolder + "/accounts.json", accounts.dump());
    const auto fetch = [this] {
        game->world.application.isOnline = true;
        bool isOver = false;
        UserDataHelper::Instance().FetchGMUserData([&] { isOver = true; });
        PlayUntil([&] { return isOver; });
        return CreditsManager::Instance().Credits();
    };
    server.Control(R"({"routes": {"/user_data/fetchgmt": {"damaged": true, "times": 1}}})");
    EXPECT_NE(fetch(), 5'000'000u);
    UserBasicData& user = UserBasicData::Instance();
    user.BeginRound();
    UserDataHelper::Instance().FetchGMUserData([] {});
    game->Play(0.1);
    PlayUntil([&] { return !game->world.web.IsBusy(); });
    game->Play(0.1);
    EXPECT_NE(user.Credits(), 5'000'000u) << "in the middle of a round";
    user.EndRound();
    game->Play(0.1);
    EXPECT_EQ(user.Credits(), 5'000'000u);
    CreditsManager::Instance().SetCredits(4'000'000);
    EXPECT_TRUE(Save());

    Start(1);
    EXPECT_EQ(LogIn("Ann"), Ask);
    UserDataHelper::Instance().UseServerData();
    EXPECT_EQ(fetch(), 4'000'000u);
    EXPECT_EQ(engine::ReadFile(serverFolder + "/accounts.json")->find("Operator"), std::string::npos);
}

// Then the server has what the device sent last, which is no other player's progress.
TEST_F(Accounts, DontAskAboutAnUploadWhoseReplyWasLost) {
    Start(63);
    UserBasicData::Instance().SetUserLevelData({63, 3e9}, /*save=*/true); // more than 32 bits hold
    EXPECT_EQ(LogIn(), Success);
    server.Control(R"({"routes": {"/user_data/save": {"silent": true, "times": 1}}})");
    CreditsManager::Instance().SetCredits(7'654'321);
    UserDataHelper::Instance().SaveUserDataToServer(/*isForceUpload=*/false);
    PlayUntil([this] {
        return engine::ReadFile(serverFolder + "/accounts.json")->find("7654321") != std::string::npos;
    });
    game->Play(16); // longer than the game waits

    CreditsManager::Instance().SetCredits(7'654'322);
    EXPECT_TRUE(Save());
    EXPECT_TRUE(heard->events.empty()) << "nothing to tell the player";
}

TEST_F(Accounts, SurviveAServerThatTalksNonsense) {
    Start(5);
    for (const char* reply :
         {"",
          "<html>",
          "[]",
          "{}",
          R"({"error": "0"})",
          R"({"error": 0})",
          R"({"error": 7})",
          R"({"error": 0, "UDID": 5, "Token": []})",
          R"({"error": 0, "UDID": "5", "Token": "", "data": {"Md5": 5, "UserLevel": "x"}})"}) {
        server.Control(Json{{"routes", {{"/", {{"body", reply}}}}}}.dump());
        EXPECT_EQ(LogIn("Ann"), Error) << reply;
        EXPECT_TRUE(UserLoginStateHelper::IsDeviceLoginState());
        EXPECT_FALSE(UserLoginStateHelper::IsLoginWorkflowStatePending());
    }
    server.Control(R"({"routes": {"/": {"body": null, "damaged": true}}})");
    EXPECT_EQ(LogIn("Ann"), Error);
    EXPECT_EQ(Level(), 5);
    server.Control(R"({"routes": null})");
    EXPECT_EQ(LogIn("Ann"), Success);
}

} // namespace
