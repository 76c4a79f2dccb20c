// The reports of the AnalysisManager that take more than their columns.
#include "assets/LiveUpdateManager.h"
#include "config/IAPCatalogConfig.h"
#include "config/LocalNotificationConfig.h"
#include "config/RemoteMachineVersionConfig.h"
#include "core/features/AdrenergicRTPCtrlMgr.h"
#include "core/spin/CoreConfig.h"
#include "core/spin/CoreMachine.h"
#include "core/spin/CoreUtility.h"
#include "core/spin/PlayedMachine.h"
#include "engine/core/Json.h"
#include "engine/core/World.h"
#include "events/AdEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "lobby/rules/HourBonusManager.h"
#include "net/NetWorkHelper.h"
#include "progress/rules/DoubleLevelUpHelper.h"
#include "progress/rules/VIPSystem.h"
#include "sdk/FacebookHelper.h"
#include "sdk/FireBaseAdapter.h"
#include "sdk/IdentityProvider.h"
#include "sdk/analytics/AnalysisManager.h"
#include "sdk/analytics/AppsFlyerAdapter.h"
#include "sdk/analytics/PolyAnalysisAdapter.h"
#include "sdk/analytics/SensorsAdapter.h"
#include "sdk/analytics/TrackEventUtility.h"
#include "store/rules/StoreAnalysisData.h"
#include "tables/ActivityType.h"
#include "tables/MissionFreshType.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserMachineData.h"
#include "userdata/UserSocial.h"
#include "utility/BuildUtility.h"
#include "utility/NumberText.h"
#include "utility/TimeUtility.h"

#include <cmath>

using engine::Json;
using engine::NameOf;
using std::to_string;

namespace {

// The instance is fetched anew on each call, so a report shows the player's data as it stands when
// the columns are built.
const UserBasicData& User() {
    return UserBasicData::Instance();
}

std::string UserId() {
    return User().UDID;
}

std::string Level() {
    return to_string(static_cast<int>(User().UserLevel().Level));
}

int TotalSpins() {
    return UserMachineData::Instance().TotalSpinCount;
}

// Counts the entries whose value is true, not the size of the dictionary: with A true, B false and
// C true the text is "2".
std::string UnlockedMachines() {
    const auto& machines = UserMachineData::Instance().MachineUnlockDict.Get();
    return to_string(std::ranges::count_if(machines, [](const auto& machine) { return machine.second; }));
}

// Written into the str columns of table reports; the traces use OneOrZero for the same purpose, so
// the two forms must not be mixed up.
std::string TrueOrFalse(bool value) {
    return value ? "True" : "False";
}

std::string OneOrZero(bool value) {
    return value ? "1" : "0";
}

std::string IsFirstEntry() {
    return OneOrZero(UserDeviceLocalData::Instance().IsFirstEnterGame);
}

// Gives days with their fraction, measured by network time rather than the device clock: 36 hours
// after registration it is 1.5. LevelUp and VIPLevelUp report that value as it is, while
// SendBankruptcy rounds it up first.
double DaysSinceRegistration() {
    using Days = std::chrono::duration<double, std::chrono::days::period>;
    return Days(NetworkTimeHelper::Instance().GetNowTime() - User().RegistrationTime.Get()).count();
}

// Relies on the converted text having a space between date and time. Only the first space becomes
// a T; the rest of the text stays as the converter wrote it.
std::string ToIso(DateTime date) {
    std::string text = TimeUtility::ConvertDateTime2String(date);
    text[text.find(' ')] = 'T';
    return text;
}

// Empty unless the player has logged in with that service.
std::string IdAt(UserSocialState service) {
    const Identity* identity = IdentityProvider::Instance().Find(service);
    return identity ? identity->Id : "";
}

// Joins three versions into one text: bundle version "1.2", version code "34" and resource version
// "56" give "1.2.34 / 56".
std::string AppVersion() {
    return BuildUtility::GetBundleVersion() + "." + BuildUtility::GetVersionCode() + " / " +
        LiveUpdateManager::Instance().GetResourceVersion();
}

// --- spins

std::string SpinEventName() {
    // The event name follows the special mode at the time of the report, not one stored with the
    // spin result. PostPauseEffect has no name of its own and gives an empty text.
    switch (PlayedMachine::Instance().Special) {
    case SpecialMode::Normal:
        return "Spin";
    case SpecialMode::DoubleWin:
        return "Spin_doubleWin";
    case SpecialMode::FreeMaxBet:
        return "Spin_freeMaxBet";
    case SpecialMode::PostPauseEffect:
        return "";
    }
    // Reached only by a value outside the listed modes. The switch has no default, so compilers
    // that check enum switches can point out a mode added later.
    return "";
}

// A template, so that it takes both the FinalSymbolList and the SymbolList of a result, whatever
// containers they are.
template <class Symbols>
std::string NamesOfSymbols(const Symbols& symbols) {
    std::string names;
    for (const CoreSymbol& symbol : symbols) {
        // The comma goes before a symbol once some name has been written, and also before an empty
        // symbol: A, empty, B gives "A,,B". Empty symbols ahead of the first named one leave no
        // comma.
        if (!names.empty())
            names += ',';
        // An empty symbol has no Data to read a name from, so this test must stay ahead of the
        // access.
        if (symbol)
            names += symbol.Data->name;
    }
    return names;
}

// What the reports of all spins and bonus games have.
Json SpinColumns(const CoreSpinResult& result, SmallGameState state) {
    // The machine, lucky mode and type come from the result itself, but the play mode, double
    // state and counters are read as they are now. The gaps at str1, str6, integer0, integer3,
    // integer7 and double0 are for the callers, which fill in the ones they have.
    const std::string& machine = result.Machine().Name();
    UserMachineData& records = UserMachineData::Instance();
    return {
        {"str0", machine},
        {"str2", NameOf(result.LuckyMode)},
        {"str3", NameOf(result.Type)},
        {"str4", NameOf(PlayedMachine::Instance().Mode)},
        {"str5", TrackEventUtility::ConstructTriggerString(result)},
        {"str7", NameOf(result.LuckyMode)},
        {"str8", DoubleLevelUpHelper::Instance().IsInDouble() ? "DoubleExp" : "Normal"},
        {"integer1", CoreUtility::GetSpinResultRowId(result)},
        {"integer2", TotalSpins()},
        {"integer4", result.LongLuckyChange},
        {"integer5", records.MachineSeed(machine)},
        {"integer6", records.GetSpinCountOfMachine(machine, state)}};
}

// The last spin of the machine that is open; null if there was none.
const CoreSpinResult* LastResult() {
    // Core is null while no machine is open. The returned pointer is borrowed from the machine,
    // which keeps the ownership, so callers use it for one report and don't store it.
    const CoreMachine* machine = PlayedMachine::Instance().Core;
    return machine ? machine->SpinResult().get() : nullptr;
}

// Builds on SpinColumns for games whose win is already known as an amount. The bet is that of the
// given spin, since the bonus games reported this way pass none of their own.
Json BonusColumns(
    const CoreSpinResult& result,
    SmallGameState state,
    const std::string& game,
    std::uint64_t winAmount,
    const std::string& customData) {
    Json columns = SpinColumns(result, state);
    columns["str1"] = customData;
    columns["str6"] = game;
    columns["integer0"] = result.BetAmount;
    columns["integer3"] = winAmount;
    // The win as a multiple of the bet. Both sides are cast because a division of integers would
    // drop the fraction: a win of 500 on a bet of 200 gives 2.5, not 2.
    columns["double0"] = static_cast<float>(winAmount) / static_cast<float>(result.BetAmount);
    return columns;
}

} // namespace

// --- start-up, tutorial and lobby

void AnalysisManager::StartLoading() {
    // OTOUserData is dereferenced here, so the player's data must be in place before loading is
    // reported.
    ReportWithHourBonus("StartLoading", {{"str0", to_string(User().OTOUserData->ConfigIndex)}});
    TrackPolyEvent("T01");
    TrackPolyEvent("T011", IsFirstEntry());
}

void AnalysisManager::EndLoading(std::int64_t loadingTime) {
    ReportWithHourBonus("EndLoading");
    TrackPolyEvent(
        "T012",
        {{"F", IsFirstEntry()},
         {"U", "0"},
         {"P", "0"},
         {"D", to_string(loadingTime)},
         {"I", OneOrZero(NetWorkHelper::NetworkCanReach())}});
    TrackPolyEvent("T013", {{"F", IsFirstEntry()}, {"E", "0"}});
}

void AnalysisManager::TrackInstall() {
    SensorsAdapter::Instance().TrackInstallation();
}

void AnalysisManager::TutorialEnd() {
    Report("Tutorial", {{"str0", "End"}});
    TrackPolyEvent("T0A", {{"U", UserId()}, {"I", "FirstSpin"}});
    TrackPolyEvent("T0A_F", {{"U", UserId()}});
}

void AnalysisManager::TouristLoginOrOverallInstall() {
    const UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    Report(
        "TouristLoginOrOverallInstall",
        {{"str2", UserId()},
         {"str3", device.GetCurrSocialAppID.Get()},
         {"str4", TrueOrFalse(device.IsNewGame)}});
}

void AnalysisManager::OnMainMapItemClick(MainMapItemType itemType) {
    TrackPolyEvent("T06", std::string(NameOf(itemType)));
}

// The id of a notification is first translated into the id of its table row. If there is no such
// row, the report names the untranslated id, so 7 gives "unknownid :7".
void AnalysisManager::ProcessNotify(int id) {
    const NewLocalNotificationData* row =
        NewLocalNotificationConfig::Instance().GetData(UserDeviceLocalData::GetNotifyTableID(id));
    LocalPush(row ? row->Tag : "unknownid :" + to_string(id));
}

// Text that is not a number is reported unchanged as the name of the push, so nothing is dropped
// on this path. The number "0" also goes through the table lookup.
void AnalysisManager::LocalIOSPush(const std::string& id) {
    if (const auto number = NumberText::Read<int>(id))
        ProcessNotify(*number);
    else
        LocalPush(id);
}

void AnalysisManager::LocalAndroidPush(const std::string& id) {
    // Unreadable text becomes 0, and 0 ends the method without a report. So "12" is looked up in
    // the table, while "abc" and "0" are both ignored, unlike in LocalIOSPush.
    if (const int number = NumberText::Read<int>(id).value_or(0))
        ProcessNotify(number);
}

// --- logins and the server's copy of the player's data

void AnalysisManager::LoginSuccess(UserSocialState state) {
    // Only the login trace depends on the service: Facebook needs its token, Apple the id of the
    // identity, which is empty if none is found. A state outside the three cases sends no login
    // trace but still gets everything after the switch.
    PolyAnalysisAdapter& traces = PolyAnalysisAdapter::Instance();
    switch (state) {
    case UserSocialState::Device:
        traces.TryGuestLogin(UserId());
        break;
    case UserSocialState::Facebook:
        traces.TryFaceBookLogin(UserId(), FacebookHelper::Token());
        break;
    case UserSocialState::Apple:
        traces.TryAppleLogin(UserId(), IdAt(state));
        break;
    }
    // A snapshot of the player at login, sent after the login trace and the same for every
    // service.
    TrackPolyEvent(
        "T0F",
        {{"U", UserId()},
         {"L", Level()},
         {"V", to_string(VIPSystem::Instance().Level())},
         {"A", to_string(User().Credits())},
         {"B", "0"},
         {"C", UnlockedMachines()},
         {"D", to_string(TotalSpins())},
         {"E", "0"}});
    AppsFlyerAdapter::Instance().Login();
    CountLogin();
}

// The state goes both into the table and into the Firebase log, so it can be followed in either
// place.
void AnalysisManager::DebugCoroutitneUtil(int state) {
    Report("DebugCoroutitneUtil", {{"integer0", state}});
    FireBaseAdapter::Instance().Log("DebugCoroutitneUtil " + to_string(state));
}

void AnalysisManager::SendLoginFacebookSuccessCallback() {
    Report(
        "LoginFacebookSuccess",
        {{"str0", IdAt(UserSocialState::Facebook)}, {"str1", User().FacebookBindEmail.Get()}});
}

void AnalysisManager::SendLogoutFacebookCallback() {
    Report("LoginOut_Facebook", {{"str0", IdAt(UserSocialState::Facebook)}});
}

void AnalysisManager::SendLoginAppleSuccessCallback() {
    Report("StartLogin_APPLE_ID_Success", {{"str0", IdAt(UserSocialState::Apple)}});
}

void AnalysisManager::SendLogoutAppleFailCallback() {
    Report("Qandor_LoginOut_APPLE_ID", {{"str0", IdAt(UserSocialState::Apple)}});
}

// The passed level, VIP points and credits fill integer0 to integer2, and the player's present
// ones integer3 to integer5 in the same order, so each value is compared with the column three
// further on. Call it before the passed values replace the present ones, or both halves will
// agree.
void AnalysisManager::ReportServerData(
    const std::string& name, int level, int vipPoint, std::uint64_t credits) {
    Report(
        name,
        {{"integer0", level},
         {"integer1", vipPoint},
         {"integer2", credits},
         {"integer3", static_cast<int>(User().UserLevel().Level)},
         {"integer4", User().VIPPoint()},
         {"integer5", User().Credits()}});
}

void AnalysisManager::SendOverwriteUserDataError(const std::string& errorInfo) {
    Report(
        "OverwriteUserDataError",
        {{"str0", errorInfo},
         {"str1", UserDeviceLocalData::Instance().GetCurrSocialAppID.Get()},
         {"str2", UserId()}});
}

// --- spins and machines

void AnalysisManager::SendSpin(const CoreSpinResult& result, SmallGameState state) {
    // Extends SpinColumns with the outcome and with the state of the RTP control, which
    // SendSpinLevelUp leaves out.
    const AdrenergicRTPCtrlMgr& control = AdrenergicRTPCtrlMgr::Instance();
    Json columns = SpinColumns(result, state);
    columns["str1"] = NamesOfSymbols(result.FinalSymbolList);
    // Core is dereferenced without the null test that LastResult makes, so a machine must be open
    // when a spin is reported.
    columns["str6"] = TrackEventUtility::ConstructSmallGameType(*PlayedMachine::Instance().Core, result);
    // Strategy 0 means that the system was not operating at this spin; the current strategy id is
    // used only while it is.
    columns["str9"] = to_string(control.IfSystemOperating() ? control.CurStrategyId() : 0);
    columns["str10"] = to_string(control.SampleId());
    // What the spin consumed is kept apart from integer7, the bet itself; they come from different
    // members, so neither can stand in for the other.
    columns["integer0"] = result.ConsumedBetAmount();
    columns["integer3"] = result.WinAmount;
    columns["integer7"] = result.BetAmount;
    columns["double0"] = result.WinRatio;
    ReportTable(SpinEventName(), std::move(columns));
}

// Has a fixed event name, whatever the special mode, and lists the symbols of SymbolList, where
// SendSpin takes FinalSymbolList.
void AnalysisManager::SendSpinLevelUp(const CoreSpinResult& result, SmallGameState state) {
    Json columns = SpinColumns(result, state);
    columns["str1"] = NamesOfSymbols(result.SymbolList);
    columns["integer0"] = result.ConsumedBetAmount();
    columns["integer3"] = result.WinAmount;
    columns["integer7"] = result.BetAmount;
    columns["double0"] = result.WinRatio;
    ReportTable("Spin_Levelup", std::move(columns));
}

void AnalysisManager::SendWheelSpin(std::uint64_t betAmount, double totalRatio, SmallGameState state) {
    // The wheel has no result of its own, so the machine, modes and row id come from the last
    // spin. Without an open machine or a spin there is nothing to take them from, and no report is
    // sent.
    const CoreSpinResult* result = LastResult();
    if (!result)
        return;
    // The win is computed from the normalized bet, while integer0 reports betAmount as it was
    // passed. Dividing integer3 by integer0 therefore need not give totalRatio.
    const std::uint64_t bet = CoreUtility::GetNormalizedBetAmount(result->Config(), betAmount);
    Json columns = SpinColumns(*result, state);
    columns["str6"] = "Wheel";
    columns["integer0"] = betAmount;
    // The cast cuts off the fraction: a normalized bet of 300 at ratio 2.5 gives 750, and a bet of
    // 3 gives 7 rather than 7.5.
    columns["integer3"] = static_cast<std::int64_t>(static_cast<double>(bet) * totalRatio);
    columns["integer7"] = result->BetAmount;
    columns["double0"] = totalRatio;
    ReportTable(SpinEventName(), std::move(columns));
}

// Sends nothing unless the open machine has a last spin, as that spin supplies the bet and the
// shared columns.
void AnalysisManager::SendTapBox(std::uint64_t winAmount, const std::string& customData) {
    if (const CoreSpinResult* result = LastResult())
        ReportTable(
            SpinEventName(), BonusColumns(*result, SmallGameState::TapBox, "TapBox", winAmount, customData));
}

void AnalysisManager::SendLookupGame(
    const std::string& gameName, std::uint64_t winAmount, const std::string& customData) {
    // Each game sent this way counts its spins under the DollarRoll state, whatever its name; the
    // name shows only in str6.
    if (const CoreSpinResult* result = LastResult())
        ReportTable(
            SpinEventName(),
            BonusColumns(*result, SmallGameState::DollarRoll, gameName, winAmount, customData));
}

void AnalysisManager::EnterMachine(const std::string& name) {
    ReportWithHourBonus("EnterMachine", {{"str0", name}});
    TrackPolyEvent("T08", {{"U", UserId()}, {"M", "0"}, {"G", name}});
}

// Credits won and lost during the stay arrive as two unsigned totals, R and C. They are sent side
// by side and not offset against each other.
void AnalysisManager::ExitMachine(
    const std::string& name,
    std::uint64_t gameTime,
    std::uint64_t spinCount,
    std::uint64_t addition,
    std::uint64_t decrease) {
    TrackPolyEvent(
        "T09",
        {{"U", UserId()},
         {"M", "0"},
         {"G", name},
         {"D", to_string(gameTime)},
         {"L", Level()},
         {"R", to_string(addition)},
         {"C", to_string(decrease)},
         {"P", "2"},
         {"S", to_string(spinCount)},
         {"I", "0"}});
}

// Sends one table row, one full trace and four traces with a single value each. The row uses the
// machine and credits passed in, the full trace the current machine and the player's present
// credits.
void AnalysisManager::SendBankruptcy(
    const std::string& machineName,
    SpinMode spinMode,
    bool isLessThanMinBet,
    bool isLessThanCurBet,
    std::uint64_t currentBet,
    std::uint64_t totalCredits) {
    Report(
        "Bankruptcy",
        {{"str0", machineName},
         {"str1", NameOf(spinMode)},
         {"str10", to_string(AdrenergicRTPCtrlMgr::Instance().SampleId())},
         {"integer0", isLessThanMinBet ? 1 : 0},
         {"integer1", isLessThanCurBet ? 1 : 0},
         {"integer2", currentBet},
         {"integer3", totalCredits}});
    // Each text is made once and used in both the full trace and its single-value trace, so the
    // two can't differ.
    const std::string times = to_string(CreditsManager::Instance().GetOutOfCreditsTimes());
    const std::string spins = to_string(TotalSpins());
    // Rounds up, so a player in the first hours counts as day 1: 0.2 gives 1, 1.5 gives 2, and
    // exactly 2.0 stays 2.
    const std::string days = to_string(static_cast<int>(std::ceil(DaysSinceRegistration())));
    TrackPolyEvent(
        "T0B",
        {{"U", UserId()},
         {"M", "0"},
         {"G", GetCurrentMachineName()},
         {"C", to_string(User().Credits())},
         {"T", times},
         {"L", Level()},
         {"S", spins},
         {"R", days}});
    TrackPolyEvent("T0B_T", {{"T", times}});
    TrackPolyEvent("T0B_L", {{"L", Level()}});
    TrackPolyEvent("T0B_S", {{"S", spins}});
    TrackPolyEvent("T0B_R", {{"R", days}});
}

// For AppsFlyer the first spin is what completes the tutorial; TutorialEnd doesn't tell it.
void AnalysisManager::TrackFirstSpin() {
    TrackEvent("FirstSpin");
    AppsFlyerAdapter::Instance().TutorialComplete();
}

void AnalysisManager::OnDownloadMachineSuccess(const std::string& machineName, std::int64_t seconds) {
    TrackPolyEvent(
        "T1V", {{"U", UserId()}, {"V", AppVersion()}, {"G", machineName}, {"T", to_string(seconds)}});
}

// Besides what a success reports, this adds the error and the version that the remote
// configuration gives for the machine, so a failure can be tied to the version that was wanted.
void AnalysisManager::OnDownloadMachineFail(
    const std::string& machineName, const std::string& error, std::int64_t seconds) {
    TrackPolyEvent(
        "T1X",
        {{"U", UserId()},
         {"V", AppVersion()},
         {"C", to_string(RemoteMachineVersionConfig::Instance().GetVersion(machineName))},
         {"G", machineName},
         {"E", error},
         {"T", to_string(seconds)}});
}

// The strategy id is written as it is, without the 0 that SendSpin puts in while the system isn't
// operating.
void AnalysisManager::AdrenergicRecord(const std::string& type) {
    const AdrenergicRTPCtrlMgr& control = AdrenergicRTPCtrlMgr::Instance();
    Report(
        "Adrenergic",
        {{"str0", type},
         {"str9", to_string(control.CurStrategyId())},
         {"str10", to_string(control.SampleId())}});
}

// --- credits, levels and bonuses

void AnalysisManager::CreditsChange(
    CreditsChangeSource source, SubCreditsChangeSource subSource, std::uint64_t pre, std::uint64_t cur) {
    // Checked first, so that a skipped change costs no lookup of names and builds no JSON.
    if (!SensorsAdapter::Instance().IsInit()) // simulations, which win millions of times
        return;
    const std::string machine = GetCurrentMachineName();
    // The trace covers gains and losses alike. C is signed through the cast: from 500 to 300 the
    // unsigned difference wraps around and the cast turns it into -200. O is "1" for a loss and
    // also for an unchanged balance.
    TrackPolyEvent(
        "T0G",
        {{"U", UserId()},
         {"M", "0"},
         {"G", machine},
         {"E", std::string(NameOf(source))},
         {"I", "1"},
         {"C", to_string(static_cast<std::int64_t>(cur - pre))},
         {"A", to_string(cur)},
         {"O", OneOrZero(cur <= pre)}});
    // The table takes gains only. Past this point cur is greater than pre, so the unsigned
    // difference below can't wrap around.
    if (cur <= pre)
        return;
    Json columns{{"str0", machine}, {"str2", NameOf(source)}, {"integer0", cur - pre}};
    // Without a sub-source the column is left out altogether instead of holding the name of None.
    if (subSource != SubCreditsChangeSource::None)
        columns["str3"] = NameOf(subSource);
    ReportTable("FN_Create", std::move(columns));
}

void AnalysisManager::LevelUp(int currLevel, std::int64_t credits, std::int64_t longluck) {
    Report(
        "LevelUp",
        {{"integer0", currLevel},
         {"integer1", TotalSpins()},
         {"integer2", DaysSinceRegistration()},
         {"integer3", credits},
         {"integer4", longluck}});
}

void AnalysisManager::VIPLevelUp(int currLevel) {
    Report(
        "VIPLevelUp",
        {{"integer0", currLevel}, {"integer1", TotalSpins()}, {"integer2", DaysSinceRegistration()}});
}

// Sends only the trace. The table row with spins, days and credits comes from LevelUp, and neither
// method calls the other.
void AnalysisManager::PlayerLevelup(int level) {
    TrackPolyEvent(
        "T0Q", {{"U", UserId()}, {"M", "0"}, {"G", GetCurrentMachineName()}, {"L", to_string(level)}});
}

// --- cards, missions and events

void AnalysisManager::CollectCard(const std::string& cardids, const std::map<std::string, int>& otherInfos) {
    Json columns{{"Cards", cardids}};
    // Each entry becomes a column under its own key. An entry called "Cards" would replace the
    // list of ids, so that key is reserved.
    for (const auto& [name, value] : otherInfos)
        columns[name] = value;
    TrackEvent("CollectCard", std::move(columns));
}

void AnalysisManager::CollectCardGroupReward(
    int group, const std::map<std::string, std::string>& otherGroup) {
    Json columns{{"Group", group}};
    // As in CollectCard the keys become column names, so "Group" must not occur among them.
    for (const auto& [name, value] : otherGroup)
        columns[name] = value;
    TrackEvent("CollectCardGroupReward", std::move(columns));
}

void AnalysisManager::ItemChange(
    int itemId, const std::string& eventDesc, std::uint64_t changeAmount, std::uint64_t balance, bool add) {
    // The amount in C has no sign; whether the item was gained or spent is told by O alone. The
    // machine name "None" is sent as "0" here, whereas CreditsChange sends it unchanged.
    const std::string machine = GetCurrentMachineName();
    TrackPolyEvent(
        "T0H",
        {{"U", UserId()},
         {"M", "0"},
         {"G", machine == "None" ? "0" : machine},
         {"E", eventDesc},
         {"I", to_string(itemId)},
         {"C", to_string(changeAmount)},
         {"A", to_string(balance)},
         {"O", add ? "Add" : "Reduce"}});
}

void AnalysisManager::CollectMission(
    int id, MissionFreshType type, std::uint64_t score, std::uint64_t totalScore) {
    Report(
        "MissionCollect",
        {{"MissionId", id}, {"MissionType", NameOf(type)}, {"Score", score}, {"TotalScore", totalScore}});
}

// M holds the name of the activity type, where the other traces here send "0".
void AnalysisManager::ActivitySystem(ActivityType type) {
    TrackPolyEvent("T0ACT", {{"U", UserId()}, {"M", std::string(NameOf(type))}, {"G", "0"}, {"E", "0"}});
}

// --- store

void AnalysisManager::OpenShop(const StoreAnalysisData& visit) {
    // Read once for both reports, so that str6, F and G agree. F is "1" when the shop is opened
    // with a machine name other than "None".
    const std::string machine = GetCurrentMachineName();
    Json columns{{"str6", machine}};
    visit.FillData(columns);
    ReportTable("OpenShop", std::move(columns));
    TrackPolyEvent(
        "T0C",
        {{"U", UserId()},
         {"M", "0"},
         {"F", OneOrZero(machine != "None")},
         {"G", machine},
         {"S", visit.OpenPosition}});
}

// The table row goes out through ReportPurchase, the trace is built here. Unlike OpenShop, the
// trace also names the chosen item.
void AnalysisManager::StartPurchase(const StoreAnalysisData& visit, int discountId) {
    ReportPurchase("StartPurchase", visit, discountId);
    const std::string machine = GetCurrentMachineName();
    TrackPolyEvent(
        "T0D",
        {{"U", UserId()},
         {"M", "0"},
         {"F", OneOrZero(machine != "None")},
         {"G", machine},
         {"S", visit.OpenPosition},
         {"I", visit.Purchase.LocalItemId}});
}

void AnalysisManager::ChannelSuccessPurchase(const StoreAnalysisData& visit, int discountId) {
    // The columns are kept because the trace below needs integer2, which ReportPurchase doesn't
    // set itself but gets from FillData.
    const Json columns = ReportPurchase("ChannelSuccessPurchase", visit, discountId);
    const std::string machine = GetCurrentMachineName();
    const std::uint64_t credits = User().Credits();
    // R is the present balance plus integer2, or plus 0 if that column is missing: 1000 and 5000
    // give 6000, while A stays 1000. U falls back on the tracking id for a player without a UDID.
    TrackPolyEvent(
        "T0E",
        {{"U", UserId().empty() ? GetTrackUserId() : UserId()},
         {"M", "0"},
         {"G", machine == "None" ? "0" : machine},
         {"S", visit.OpenPosition},
         {"I", visit.Purchase.LocalItemId},
         {"L", Level()},
         {"V", to_string(VIPSystem::Instance().Level())},
         {"A", to_string(credits)},
         {"B", "0"},
         {"C", UnlockedMachines()},
         {"D", to_string(TotalSpins())},
         {"R", to_string(credits + columns.value("integer2", std::uint64_t{0}))}});
}

void AnalysisManager::TrackEventPayMent(const StoreAnalysisData& visit) {
    const std::string machine = GetCurrentMachineName();
    // A and V come from the Pre values that CreditsManager keeps. ChannelSuccessPurchase fills the
    // same letters of T0E from the present credits and the VIP level, so V holds points here and a
    // level there.
    const CreditsManager& before = CreditsManager::Instance();
    const Json payment{
        {"U", UserId()},
        {"M", "0"},
        {"F", OneOrZero(machine != "None")},
        {"G", machine},
        {"S", visit.OpenPosition},
        {"I", visit.Purchase.LocalItemId},
        {"T", visit.Purchase.TransactionId},
        {"L", Level()},
        {"V", to_string(before.PreVipPoint())},
        {"A", to_string(before.PreCredits())},
        {"B", "0"},
        {"C", UnlockedMachines()},
        {"D", to_string(TotalSpins())}};
    // One payload serves both services under the same event name. Purchase adds a separate revenue
    // event in between, which is left out if the catalogue no longer has the item, while T0E is
    // sent either way.
    PolyAnalysisAdapter::Instance().TryTraceDictionary("T0E", payment);
    AppsFlyerAdapter::Instance().Purchase(visit.Purchase);
    AppsFlyerAdapter::Instance().SendEvent("T0E", payment);
}

void AnalysisManager::CloseShopWithoutHandle(const StoreAnalysisData& visit, std::int64_t seconds) {
    TrackPolyEvent(
        "T0C1",
        {{"M", "0"}, {"G", GetCurrentMachineName()}, {"S", visit.OpenPosition}, {"T", to_string(seconds)}});
}

void AnalysisManager::ChannelFailPurchase(const StoreAnalysisData& visit, int discountId) {
    ReportPurchase("ChannelFailPurchase", visit, discountId);
}

// Shared by the start, success and failure of a purchase, so their rows have the same layout and
// differ by event name.
Json AnalysisManager::ReportPurchase(
    const std::string& name, const StoreAnalysisData& visit, int discountId) {
    Json columns{{"str6", GetCurrentMachineName()}, {"integer4", discountId}};
    // str4 is set only when there is a status to tell; otherwise the column is not set here.
    if (!visit.BuyStatusInformation.empty())
        columns["str4"] = visit.BuyStatusInformation;
    visit.FillData(columns);
    // Passed without a move because the columns are still to be returned; ChannelSuccessPurchase
    // reads them afterwards.
    ReportTable(name, columns);
    return columns;
}

void AnalysisManager::FirstTimePurchasePrice(
    bool /*isSandBox*/, const std::string& level, const IAPCatalogData& iap) {
    // The text in level is itself the name of the event, for the trace as well as for the first
    // AppsFlyer purchase. The same item is then sent again as "af_purchase", so one call makes two
    // purchase events there.
    TrackPolyEvent(level);
    for (const std::string& event : {level, std::string("af_purchase")})
        AppsFlyerAdapter::Instance().SendPurchase(event, iap);
}

void AnalysisManager::SuccessReceiveIAP(
    const std::string& productId, std::int64_t credits, int vipPoint, int discountId) {
    const AdrenergicRTPCtrlMgr& control = AdrenergicRTPCtrlMgr::Instance();
    // Here integer0 and integer1 hold the credits and VIP points received. The discount is in
    // integer4, the same column that ReportPurchase uses.
    Report(
        "SuccessReceiveIAP",
        {{"str1", productId},
         {"str9", to_string(control.CurStrategyId())},
         {"str10", to_string(control.SampleId())},
         {"integer0", credits},
         {"integer1", vipPoint},
         {"integer4", discountId}});
}

// --- club, gifts, tournaments, challenges and mail

void AnalysisManager::GetRewardAboutClub(const std::string& type, int value) {
    // The device clock may be ahead or behind by this much and still count as matching the network
    // time. A difference of exactly 300 seconds gives "True", 301 gives "False".
    constexpr TimeSpan kTolerance = std::chrono::seconds(300);
    const DateTime now = NetworkTimeHelper::Instance().GetNowTime();
    const DateTime device = TimeUtility::ConvertTimeStampToDate(engine::World::Current().clock.Utc() / 1000);
    Report(
        "GetRewardAboutClub",
        {{"str1", type},
         {"str2", ToIso(now)},
         {"str3", ToIso(device)},
         {"str4", TrueOrFalse(std::chrono::abs(now - device) <= kTolerance)},
         {"integer0", value}});
}

// The caller chooses the event name. The Facebook id is empty if the player has no identity with
// that service, and the row is still sent.
void AnalysisManager::ReportGift(const std::string& name, int credits, int creditsDailySum) {
    Report(
        name,
        {{"str0", IdAt(UserSocialState::Facebook)}, {"integer0", credits}, {"integer1", creditsDailySum}});
}

void AnalysisManager::SendGiftProcess(const std::string& process, const std::string& param) {
    Report(
        "FB_SendGiftProcess",
        {{"str0", IdAt(UserSocialState::Facebook)}, {"str1", process}, {"str2", param}});
}

void AnalysisManager::TournamentFinalRank(
    const std::string& machineName, const std::string& bet, int rank, int score, int reward, int poolcoins) {
    // integer4 scales the reward by the configured factor and keeps the fraction: a reward of 25
    // at a factor of 1.5 gives 37.5, next to the plain 25 in integer2.
    Report(
        "TournamentFinalRank",
        {{"str0", machineName},
         {"str1", bet},
         {"integer0", rank},
         {"integer1", score},
         {"integer2", reward},
         {"integer3", poolcoins},
         {"integer4", CoreConfig::Instance().LuckyConfig().RewardFactor * static_cast<float>(reward)}});
}

void AnalysisManager::DailyChallengeGetBonus(
    const std::string& bonusId, const std::string& bonusAmount, const std::string& finishTaskString) {
    // The amount is reported as text and as a number. Text that can't be read as an int gives 0,
    // so str1 is needed to tell that from a real 0.
    Report(
        "DC_GetBonus",
        {{"str0", bonusId},
         {"str1", bonusAmount},
         {"str2", finishTaskString},
         {"integer0", NumberText::Read<int>(bonusAmount).value_or(0)}});
}

void AnalysisManager::ChallengeDayFinishChallenge(
    const std::string& id, const std::string& bonus, const std::string& idString) {
    // integer0 follows the same rule as in DailyChallengeGetBonus: "250" gives 250, and unreadable
    // text gives 0 with the original kept in str1.
    Report(
        "ChallengeDayFinishChallenge",
        {{"str0", id},
         {"str1", bonus},
         {"str2", idString},
         {"integer0", NumberText::Read<int>(bonus).value_or(0)}});
}

void AnalysisManager::TrackEvent_T0X(int isDeepLink) {
    TrackPolyEvent("T0X", {{"X", to_string(isDeepLink)}});
}

// --- ads

void AnalysisManager::WatchBonusAd(
    int watchFinished, const std::string& machineName, AdMoment type, int bonus, const std::string& error) {
    const std::string moment(NameOf(type));
    Report(
        "WatchBonusAd",
        {{"str0", machineName},
         {"str1", moment},
         {"str2", error},
         {"integer0", bonus},
         {"integer3", watchFinished}});
    // An unfinished ad leaves only the table row with its error. The trace and the count of
    // finished ads are for those watched to the end.
    if (watchFinished == 0)
        return;
    TrackPolyEvent("T0R", {{"I", moment}, {"R", "1"}, {"E", "1"}, {"S", "0"}});
    CountFinishedAd();
}

void AnalysisManager::WatchAd(int watchFinished, AdMoment moment, const std::string& error) {
    Report("WatchAd", {{"integer3", watchFinished}, {"str1", NameOf(moment)}, {"str2", error}});
    // Stricter than WatchBonusAd: besides being finished, the ad must have reported exactly
    // "Success" to be counted.
    if (watchFinished != 0 && error == "Success")
        CountFinishedAd();
}

// Records the wish even if no ad was ready; R tells the two cases apart.
void AnalysisManager::WantToWatchRewardAd(AdMoment moment, bool hasRewardAd) {
    TrackPolyEvent("T0O", {{"I", std::string(NameOf(moment))}, {"R", OneOrZero(hasRewardAd)}, {"S", "0"}});
}
