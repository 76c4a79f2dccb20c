/*
 * Holds the table of tester commands, from the name that the console shows to the function that
 * runs it. A command gets its argument as text; With turns it into a number first, and texts with
 * two parts are split by the function itself. Run finds the entry by name, and Names gives the
 * names in table order. Input that can't be used is mostly logged and changes nothing. The
 * commands work on the same managers and user data as the game, so their effects stay where those
 * are saved.
 */
#include "shell/tester/NeedTestFunction.h"

#include "cards/rules/CollectCardManager.h"
#include "config/AdBonusConfig.h"
#include "core/spin/CoreMachine.h"
#include "events/AccountEvents.h"
#include "events/CreditsEvents.h"
#include "events/MachineEvents.h"
#include "events/SocialEvents.h"
#include "framework/LogUtility.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "machine/MachineController.h"
#include "machine/PuzzleConfig.h"
#include "machine/PuzzleMachine.h"
#include "machine/presentation/PuzzleMeshLightConfig.h"
#include "machine/reels/PuzzleReelSpinConfig.h"
#include "missions/rules/MissionManager.h"
#include "missions/rules/PassManager.h"
#include "progress/rules/UserLevelSystem.h"
#include "progress/rules/VIPSystem.h"
#include "shell/tester/MakeSpriteForFaceBook.h"
#include "shell/tester/PlayerGroupTest.h"
#include "shell/tester/PuzzleDebugPanel.h"
#include "shell/tester/Test_ShowGroup.h"
#include "social/rules/MailHelper.h"
#include "social/rules/TournamentManagerNew.h"
#include "store/rules/NewPiggyBankManager.h"
#include "tables/CollectCardData.h"
#include "ui/sharing/ShareManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDataHelper.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserMachineData.h"
#include "utility/StringParsing.h"
#include "utility/SystemUtility.h"
#include "utility/TimeUtility.h"

#include <string_view>

using namespace engine;

namespace {

using std::chrono::days;

template <class Number>
std::optional<Number> ReadNumber(const std::string& argument) {
    // Text that can't be read as this type gives an empty result and a line in the log, so callers
    // just have to stop.
    const auto number = NumberText::Read<Number>(argument);
    if (!number)
        LogUtility::Log("not a number that this command takes: ", argument);
    return number;
}

// With the number, if the argument is one.
template <class Number, void (*run)(Number)>
void With(const std::string& argument) {
    if (const auto number = ReadNumber<Number>(argument))
        run(*number);
}

// The time that the game itself goes by, so that dates moved by commands fit the game's own
// comparisons.
DateTime Now() {
    return NetworkTimeHelper::Instance().GetNowTime();
}

UserBasicData& User() {
    return UserBasicData::Instance();
}

UserDeviceLocalData& Device() {
    return UserDeviceLocalData::Instance();
}

// --- credits, experience and luck

void AddCoins(std::uint64_t amount) {
    CreditsManager::Instance().AddCredits(amount, CreditsChangeSource::Pay);
    // Raised after the credits have changed, so that listeners find the new amount.
    TovrelEventManager::instance().Raise(CoinTextTickEvent{1, -1});
}

// --- piggy banks

void AddCoinsInPiggyBank(std::uint64_t bet) {
    NewPiggyBankManager::Instance().TryAddCoins(bet);
    User().Save();
}

void SetCoinsInPiggybank(std::uint64_t bet) {
    // Emptied first, so that the banks hold what this one bet brings and nothing from before.
    NewPiggyBankManager::Instance().ClearAllBanks(/*forceToZero=*/true);
    AddCoinsInPiggyBank(bet);
}

// --- cards

// As so many rounds with that bet: 10000,500
void TryCollectCard(const std::string& argument) {
    const std::vector<std::string> parts = StringUtility::Split(argument);
    if (parts.size() < 2)
        return;
    const auto bet = ReadNumber<std::uint64_t>(parts[0]);
    const auto times = ReadNumber<int>(parts[1]);
    std::map<int, int> counts; // by id
    // An unreadable bet or count makes this zero rounds, and the list stays empty. With 10000,500
    // the loop asks for cards 500 times with a bet of 10000.
    for (int rest = bet ? times.value_or(0) : 0; rest > 0; --rest) {
        // A round may bring several cards or none, and the same card more than once; each one
        // counts.
        for (const CollectCardData* card : CollectCardManager::Instance().TryCollectCard(*bet))
            ++counts[card->Id];
    }
    std::string cards;
    // Sorted by id, as the map is: two of card 3 and one of card 7 are written as 3,2;7,1;
    for (const auto& [id, count] : counts)
        cards += std::to_string(id) + "," + std::to_string(count) + ";";
    LogError(cards);
}

// --- payments

void SetMaxPayAmount(const std::string& argument) {
    const std::vector<std::string> parts = StringUtility::Split(argument);
    if (parts.size() < 2)
        return LogUtility::Log("parameter does not contain ,");
    // Both parts are read before either is checked, so the log names both if both are wrong.
    // Nothing is changed unless both are numbers: 99.5,30 makes a paying user whose highest
    // payment was 99.5, 30 days ago.
    const auto amount = ReadNumber<float>(parts[0]);
    const auto daysAgo = ReadNumber<int>(parts[1]);
    if (!amount || !daysAgo)
        return;
    User().PlayerPayState = UserPayState::PayUser;
    User().HistoryMaxPaid = *amount;
    User().LastPayTime = Now() - days(*daysAgo);
}

void SetPayUser(int isPayUser) {
    // A positive number changes the state alone and leaves amounts and dates as they are. Zero or
    // less also wipes the payments.
    if (isPayUser > 0) {
        User().PlayerPayState = UserPayState::PayUser;
        return;
    }
    User().PlayerPayState = UserPayState::FreeUser;
    User().TotalPayAmount.Set(0, /*save=*/false);
    User().HistoryMaxPaid.Set(0, /*save=*/false);
    User().BuyNumber.Set(0, /*save=*/false);
    // The date isn't cleared but put 100 days back, so the last payment reads as long past.
    User().LastPayTime = Now() - days(100);
}

// --- days

void MoveBack(SavedAtOnce<DateTime>& date, int dayCount, const std::string& name) {
    LogUtility::Log("previous ", name, " date ", TimeUtility::ConvertDateTime2String(date));
    // Counts from the stored date, not from today, so calls add up: 3 and then 4 move it back by 7
    // days. A negative number moves it forward.
    date = date.Get() - days(dayCount);
    LogUtility::Log("cur ", name, " date ", TimeUtility::ConvertDateTime2String(date));
}

// --- machines

void SetMachineSeed(const std::string& argument) {
    const std::vector<std::string> parts = StringUtility::Split(argument);
    // Exactly two parts are asked for, so a text with a second comma is turned down as well.
    if (parts.size() != 2)
        return LogUtility::Log("arg parameter wrong, should be something like: 'M1,3'");
    const auto seed = NumberText::Read<std::uint32_t>(parts[1]);
    if (!seed)
        return LogUtility::Log("index can not be parsed");
    // Kept under the name as typed, whether or not that machine is open.
    UserMachineData::Instance().MachineSeed(parts[0]) = *seed;
    const MachineController& machine = MachineController::Instance();
    // A machine that is already open gets the seed at once. For another one the stored seed is all
    // that changes.
    if (machine.GetCurrentMachineName() == parts[0])
        machine.CoreMachine()->SetSeed(*seed);
}

template <void (PuzzleConfig::*set)(const std::string&)>
void SetTimes(const std::string& times) {
    // The setter is a template argument, so that commands which differ in nothing else share this
    // code. Without a config there is nothing to set and no event is raised.
    PuzzleConfig* config = MachineController::Instance().PuzzleConfig;
    if (!config)
        return;
    (config->*set)(times);
    // Comes after the setter, so that listeners read the new times.
    TovrelEventManager::instance().Raise(PuzzleConfigUpdateEvent());
}

void EnableGoldFinger(int state) {
    if (PuzzleConfig* config = MachineController::Instance().PuzzleConfig)
        config->EnableGoldFinger(state);
}

// How the reels of the open machine move. They keep a value with which none would ever come to rest.
template <auto value>
void SetMotion(const std::string& argument) {
    PuzzleReelSpinConfig* config = MachineController::Instance().PuzzleReelSpinConfig;
    if (!config)
        return;
    // A copy, taken before the text is read into the config, as the value may have to be put back.
    const auto before = config->*value;
    // Fields with a size() are lists and take several values; the others take one. The choice is
    // made when compiling, since either call would not suit the other kind of field.
    if constexpr (requires { before.size(); })
        StringUtility::SetValueList(config->*value, argument);
    else
        StringUtility::SetValue(config->*value, argument);
    std::vector<std::string> problems;
    // The new value has to be in the config for this check. Whatever problem it reports is logged
    // and brings the old value back; with several problems that is repeated, which changes nothing
    // more.
    config->Check(problems);
    for (const std::string& problem : problems) {
        LogUtility::Log(problem);
        config->*value = before;
    }
    // Raised after a refusal too, when listeners find the old value again.
    TovrelEventManager::instance().Raise(PuzzleConfigUpdateEvent());
}

// The look of the open machine's mesh lights, and the file in which designers keep it.
template <void (PuzzleMeshLightConfig::*run)()>
void WithMeshLights(const std::string&) {
    // The text goes unused; it is there so that the function fits the command table. The lights
    // are looked for below the view of the machine that is being played, so without one nothing
    // happens.
    const MachineController& machine = MachineController::Instance();
    if (!machine.IsPlaying())
        return;
    if (auto* lights = machine.View()->GetNode().GetBelow<PuzzleMeshLightConfig>())
        (lights->*run)();
    else
        LogUtility::Log(machine.Name(), " has no mesh lights");
}

// --- the rest

void CancelMailRegister(const std::string&) {
    // Flag and address go together, before the event, so that the screens find no trace of the
    // registration.
    User().HasRegisterMail = false;
    User().MailAddress = "";
    TovrelEventManager::instance().Raise(RegisterMailUIEvent());
}

void SetFPS(const std::string& rate) {
    // Compares the text itself, so 060 is turned down although it is the same number.
    if (rate == "30")
        SystemUtility::Set30FPS();
    else if (rate == "60")
        SystemUtility::Set60FPS();
    else
        LogUtility::Log("Set FPS fail, set it to 30 or 60");
}

TournamentManagerNew& Tournament() {
    return TournamentManagerNew::Instance();
}

void TakeTournamentReward(const std::string&) {
    // The reward comes first, then the event for the coin display.
    Tournament().Reward();
    TovrelEventManager::instance().Raise(CoinTextTickEvent{1, -1});
}

void ReportScore(std::uint64_t score) {
    // The score goes out under the name of the machine that the controller holds, so a tester
    // chooses it by opening that machine.
    Tournament().ReportScore(score, MachineController::Instance().Name());
}

void SetWatchBonusAdArgs(const std::string& argument) {
    std::vector<int> spinCounts;
    StringUtility::SetValueList(spinCounts, argument);
    // The typed list takes the place of the former one as a whole; it isn't added to it.
    AdBonusConfig::Instance().TestSetRequireSpinCounts(std::move(spinCounts));
}

void SetRegisterVersion(const std::string& version) {
    if (version.empty())
        LogUtility::Log("no version was typed: 2.34.0 is taken");
    // An empty text still sets a version, unlike the number commands, which change nothing without
    // a valid argument.
    User().RegisterVersion = version.empty() ? "2.34.0" : version;
}

struct Command {
    std::string_view name;
    // A plain function pointer, so that the table can be constexpr. Lambdas in it therefore
    // capture nothing, and a function that takes a number goes through With, which has this
    // signature.
    void (*run)(const std::string& argument);
};

using Text = const std::string&;

// In the order in which the console offers them.
constexpr Command kCommands[] = {
    {"TryCollectCard", TryCollectCard},
    {"AddVIP", With<int, [](int points) { VIPSystem::Instance().AddVIPPoint(points, /*save=*/true); }>},
    {"AddLevelXP",
     With<std::int64_t, [](std::int64_t xp) { UserLevelSystem::Instance().AddLevelXP(xp, /*save=*/true); }>},
    {"AddCoins", With<std::uint64_t, AddCoins>},
    {"CleanVIP", [](Text) { User().SetVIPPoint(0, /*save=*/true); }},
    {"CleanUserLevel", [](Text) { UserLevelSystem::Instance().TestCleanLevel(); }},
    {"SetCredits",
     With<std::uint64_t, [](std::uint64_t amount) { CreditsManager::Instance().SetCredits(amount); }>},
    {"CleanCoins", [](Text) { CreditsManager::Instance().CleanCredits(); }},
    {"CleanLuck", [](Text) { User().LuckyCount.Set(0, /*save=*/true); }},
    {"SetGroupID", PlayerGroupTest::SetGroupID},
    {"SetMaxPayAmount", SetMaxPayAmount},
    {"SetLongLucky", With<std::int64_t, [](std::int64_t luck) { User().LuckyCount = luck; }>},
    {"ShowGroup", [](Text) { Test_ShowGroup::Toggle(); }},
    {"CancelMailRegister", CancelMailRegister},
    {"SetPayAmount", With<float, [](float dollars) { User().TotalPayAmount.Set(dollars, /*save=*/false); }>},
    {"AddLastDicePayDate",
     With<int, [](int count) { MoveBack(Device().LastPayForDiceDate, count, "pay for dice"); }>},
    {"AddLastCloseDicePageDate",
     With<int, [](int count) { MoveBack(Device().LastCloseDicePageDate, count, "close dice page"); }>},
    {"SetPayUser", With<int, SetPayUser>},
    {"SetWatchBonusAdArgs", SetWatchBonusAdArgs},
    {"DailyBounsTimeMinusOneDay", [](Text) { User().LastDayBonusDateTime = Now() - days(1); }},
    {"UpDataToServer", [](Text) { TovrelEventManager::instance().Raise(SaveUserDataToServerEvent()); }},
    {"ForcedUpDataToServer",
     [](Text) { UserDataHelper::Instance().SaveUserDataToServer(/*isForceUpload=*/true); }},
    {"MakeConflictAndUpdateTOserver", [](Text) { User().LastHourBonusDateTime = Now() + days(3); }},
    {"UseTourist", [](Text) { UserDataHelper::Instance().LeaveSocialApp(); }},
    {"SetFPS", SetFPS},
    {"ShareToFaceBook",
     [](Text text) {
         // The typed text is what gets shared. The result is dropped, so the console doesn't learn
         // whether the sharing worked.
         ShareManager::PublishEasyShare(
             text, ShareManager::GetSharePhotoURL(SharePlace::None), [](const auto&) {});
     }},
    {"ShareToFaceBookWithScreeSort", [](Text) { ShareManager::ShareToFaceBookWithScreeSort(); }},
    {"AddCoinsInPiggyBank", With<std::uint64_t, AddCoinsInPiggyBank>},
    {"CleanCoinsInPiggyBank",
     [](Text) { NewPiggyBankManager::Instance().ClearAllBanks(/*forceToZero=*/false); }},
    {"SetCoinsInPiggybank", With<std::uint64_t, SetCoinsInPiggybank>},
    {"GetFaceBookIcoin", MakeSpriteForFaceBook::Show},
    {"TournamentGetInfor", [](Text) { Tournament().FetchTournamentUserInfo(); }},
    {"TournamentGetReward", TakeTournamentReward},
    {"TournamentCheckReward", [](Text) { Tournament().CheckReward(); }},
    {"TournamentReport", [](Text) { ReportScore(50); }},
    {"GetMail", [](Text) { MailHelper::Instance().GetAllMail(); }},
    {"AddMail", [](Text) { MailHelper::Instance().TestAddMail(); }},
    {"AddTouranmentReport", With<std::uint64_t, ReportScore>},
    {"TestDeepLink",
     [](Text) {
         // The link comes through a callback, so it is found in the log and not in the console's
         // own text.
         FacebookSDK::Instance().FetchDeferredAppLink(
             [](const std::string& url) { LogUtility::Log("deferred app link: ", url); });
     }},
    {"AddFirstEnterGameDays",
     With<int, [](int count) { MoveBack(User().FirstEnterGameTime, count, "firstEnterGame"); }>},
    {"AddBackFlowDays", With<int, [](int count) { MoveBack(User().LastLoginDateTime, count, "lastlogin"); }>},
    {"SetMachineSeed", SetMachineSeed},
    {"SetReelFreeSpinTIme", SetTimes<&PuzzleConfig::SetFreespinTimesGoldFinger>},
    {"SetReelSpinTIme", SetTimes<&PuzzleConfig::SetSpinTimesGoldFinger>},
    {"SetSpinSpeed", SetMotion<&PuzzleReelSpinConfig::SpinConstantSpeed>},
    {"SetStartSpinOffsetFactor", SetMotion<&PuzzleReelSpinConfig::startSpinOffsetFactor>},
    {"SetStartSpinTime", SetMotion<&PuzzleReelSpinConfig::startSpinTime>},
    {"SetSpinNeighorTime", SetMotion<&PuzzleReelSpinConfig::spinNeighorTime>},
    {"SetSlideReelInterval", SetMotion<&PuzzleReelSpinConfig::slideReelInterval>},
    {"SetEndSpinOffsetFactors", SetMotion<&PuzzleReelSpinConfig::EndSpinOffsetFactors>},
    {"SetEndSpinTimes", SetMotion<&PuzzleReelSpinConfig::EndSpinTimes>},
    {"SetFasterSpeedFactors", SetMotion<&PuzzleReelSpinConfig::FasterSpeedFactors>},
    {"SetSlowerSpeedFactors", SetMotion<&PuzzleReelSpinConfig::SlowerSpeedFactors>},
    {"EnablePuzzleConfigGoldFinger", With<int, EnableGoldFinger>},
    {"SetRegisterVersion", SetRegisterVersion},
    {"SetPassLevel", With<int, [](int level) { PassManager::Instance().TestSetPassLevel(level); }>},
    {"ResetAllMissionTarget", [](Text) { MissionManager::Instance().TestResetAllMissionTarget(); }},
    {"ShowPuzzleDebugPanel", [](Text) { PuzzleDebugPanel::Toggle(); }},
    {"ExporterMeshLights", WithMeshLights<&PuzzleMeshLightConfig::ExporterToFile>},
    {"ReadMeshLights", WithMeshLights<&PuzzleMeshLightConfig::ReadFile>},
};

} // namespace

// False means that no command has this name; nothing has run then. True doesn't mean that the
// command worked: AddCoins with abc logs the text, adds nothing and still gives true.
bool NeedTestFunction::Run(const std::string& command, const std::string& argument) {
    // Compares whole names with upper and lower case, so a command has to be written as in the
    // table, odd spellings included. If two entries had the same name, the first would run.
    const auto* found = std::ranges::find(kCommands, command, &Command::name);
    if (found == std::end(kCommands))
        return false;
    found->run(argument);
    return true;
}

// Built anew for each call, in table order. The console finds a command by its position in this
// list, so leaving out or sorting names is safe there as long as it shows the same list.
std::vector<std::string> NeedTestFunction::Names() {
    std::vector<std::string> names;
    for (const Command& command : kCommands)
        names.emplace_back(command.name);
    return names;
}
