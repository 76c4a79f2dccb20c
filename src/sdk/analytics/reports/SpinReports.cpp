/*
 * Reports spins, bonus games, bets, bankruptcy, and the entering, leaving and downloading of
 * machines. Spin and bonus reports start from one common set of columns, to which each sender adds
 * its own before passing them to ReportTable. Ordinary spins are given their result by the caller,
 * while wheel and bonus games take the last result of the open machine and send nothing if there
 * is none. The event name of most of them depends on the special mode of the played machine at the
 * time of sending. The other methods send short events directly, some of them to more than one
 * service.
 */
#include "assets/LiveUpdateManager.h"
#include "config/RemoteMachineVersionConfig.h"
#include "core/features/AdrenergicRTPCtrlMgr.h"
#include "core/spin/CoreMachine.h"
#include "core/spin/CoreUtility.h"
#include "core/spin/PlayedMachine.h"
#include "engine/core/Json.h"
#include "progress/rules/DoubleLevelUpHelper.h"
#include "sdk/analytics/AnalysisManager.h"
#include "sdk/analytics/AppsFlyerAdapter.h"
#include "sdk/analytics/TrackEventUtility.h"
#include "sdk/analytics/reports/ReportValues.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserMachineData.h"
#include "utility/BuildUtility.h"

#include <cmath>

using engine::Json;
using engine::NameOf;
using std::to_string;
using namespace ReportValues;

namespace {

// Picks the event under which a spin, wheel or bonus game is filed. The mode is read on each call,
// so a report must be sent while the mode it belongs to is still set.
std::string SpinEventName() {
    switch (PlayedMachine::Instance().Special) {
    case SpecialMode::Normal:
        return "Spin";
    case SpecialMode::DoubleWin:
        return "Spin_doubleWin";
    case SpecialMode::FreeMaxBet:
        return "Spin_freeMaxBet";
    // There is no event name for this mode; callers pass the empty name on to ReportTable as it
    // is.
    case SpecialMode::PostPauseEffect:
        return "";
    }
    // Reached only by a value outside the cases above.
    return "";
}

// Joins symbol names with commas. A template, so that it can take both the SymbolList and the
// FinalSymbolList of a result.
template <class Symbols>
std::string NamesOfSymbols(const Symbols& symbols) {
    std::string names;
    for (const CoreSymbol& symbol : symbols) {
        // Asks whether there is text yet, not whether this is the first symbol.
        if (!names.empty())
            names += ',';
        // An empty symbol has no data to read, so it adds no name: A, empty, B gives "A,,B".
        if (symbol)
            names += symbol.Data->name;
    }
    return names;
}

// What the reports of all spins and bonus games have.
Json SpinColumns(const CoreSpinResult& result, SmallGameState state) {
    const std::string& machine = result.Machine().Name();
    UserMachineData& records = UserMachineData::Instance();
    // The caller still has to fill in str6, integer0, integer3 and double0, and str1 where there
    // is something to show. The lucky mode is in both str2 and str7. The state only selects which
    // spin count of the machine goes into integer6.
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
    // Both steps can be null: no machine may be open, or the open one may not have spun. The
    // pointer returned does not own the result, so use it at once and do not store it.
    const CoreMachine* machine = PlayedMachine::Instance().Core;
    return machine ? machine->SpinResult().get() : nullptr;
}

// Adds to the common columns what a bonus game has: its custom data takes the place of the symbol
// names in str1, and its name goes into str6. The bet comes from the spin before it, not from the
// game.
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
    // Both amounts become floats before the division, or the fraction would be lost: a win of 500
    // on a bet of 200 gives 2.5, not 2. The ratio is finite only if the bet is not zero.
    columns["double0"] = static_cast<float>(winAmount) / static_cast<float>(result.BetAmount);
    return columns;
}

// Joins the app's own version and the version of its downloaded resources: version 1.2, code 34
// and resources 56 give "1.2.34 / 56".
std::string AppVersion() {
    return BuildUtility::GetBundleVersion() + "." + BuildUtility::GetVersionCode() + " / " +
        LiveUpdateManager::Instance().GetResourceVersion();
}

} // namespace

// Reports a finished spin. The open machine is dereferenced without a check, so this may be called
// only while PlayedMachine has a Core.
void AnalysisManager::SendSpin(const CoreSpinResult& result, SmallGameState state) {
    const AdrenergicRTPCtrlMgr& control = AdrenergicRTPCtrlMgr::Instance();
    Json columns = SpinColumns(result, state);
    columns["str1"] = NamesOfSymbols(result.FinalSymbolList);
    columns["str6"] = TrackEventUtility::ConstructSmallGameType(*PlayedMachine::Instance().Core, result);
    // The strategy is reported as 0 while the system is not operating, whatever id it currently
    // holds. The sample id is sent in both cases.
    columns["str9"] = to_string(control.IfSystemOperating() ? control.CurStrategyId() : 0);
    columns["str10"] = to_string(control.SampleId());
    // The bet consumed by this spin and its nominal bet are separate columns, integer0 and
    // integer7, as the two may differ.
    columns["integer0"] = result.ConsumedBetAmount();
    columns["integer3"] = result.WinAmount;
    columns["integer7"] = result.BetAmount;
    columns["double0"] = result.WinRatio;
    ReportTable(SpinEventName(), std::move(columns));
}

// Unlike SendSpin this takes the names from SymbolList rather than FinalSymbolList, uses a fixed
// event name whatever the special mode, and leaves out the small game type, strategy and sample.
void AnalysisManager::SendSpinLevelUp(const CoreSpinResult& result, SmallGameState state) {
    Json columns = SpinColumns(result, state);
    columns["str1"] = NamesOfSymbols(result.SymbolList);
    columns["integer0"] = result.ConsumedBetAmount();
    columns["integer3"] = result.WinAmount;
    columns["integer7"] = result.BetAmount;
    columns["double0"] = result.WinRatio;
    ReportTable("Spin_Levelup", std::move(columns));
}

// The wheel has no result of its own, so the last spin supplies the common columns. The bet given
// by the caller goes into integer0 and the bet of that spin into integer7.
void AnalysisManager::SendWheelSpin(std::uint64_t betAmount, double totalRatio, SmallGameState state) {
    const CoreSpinResult* result = LastResult();
    if (!result)
        return;
    Json columns = SpinColumns(*result, state);
    columns["str6"] = "Wheel";
    columns["integer0"] = betAmount;
    // The win is worked out from the normalized bet and the cast drops any fraction: 1000 at a
    // ratio of 2.5 gives 2500, and 15 at 0.5 gives 7.
    columns["integer3"] =
        static_cast<std::int64_t>(static_cast<double>(result->NormalizedBetAmount()) * totalRatio);
    columns["integer7"] = result->BetAmount;
    columns["double0"] = totalRatio;
    ReportTable(SpinEventName(), std::move(columns));
}

// Does nothing if the machine has no last spin, since the bet and most columns come from it.
void AnalysisManager::SendTapBox(std::uint64_t winAmount, const std::string& customData) {
    if (const CoreSpinResult* result = LastResult())
        ReportTable(
            SpinEventName(), BonusColumns(*result, SmallGameState::TapBox, "TapBox", winAmount, customData));
}

// Games differ only by the name in str6: whatever the name, the spin count is looked up under the
// DollarRoll state.
void AnalysisManager::SendLookupGame(
    const std::string& gameName, std::uint64_t winAmount, const std::string& customData) {
    if (const CoreSpinResult* result = LastResult())
        ReportTable(
            SpinEventName(),
            BonusColumns(*result, SmallGameState::DollarRoll, gameName, winAmount, customData));
}

void AnalysisManager::SendMaxBet(std::uint64_t prevBet, std::uint64_t curBet) {
    Report("MaxBet", {{"integer0", prevBet}, {"integer1", curBet}});
}

void AnalysisManager::BetChange(std::uint64_t prevBet, std::uint64_t curBet) {
    Report("BetChange", {{"integer0", prevBet}, {"integer1", curBet}});
}

// Entering goes to both kinds of report, while leaving a machine sends only T09.
void AnalysisManager::EnterMachine(const std::string& name) {
    ReportWithHourBonus("EnterMachine", {{"str0", name}});
    TrackPolyEvent("T08", {{"U", UserId()}, {"M", "0"}, {"G", name}});
}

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

// Sends one full table report, then T0B with the player's situation, then four events that each
// repeat a single value of T0B. A value changed in T0B should therefore be changed in its single
// event as well.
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
    // These texts are made once, so that T0B and the single events agree.
    const std::string times = to_string(CreditsManager::Instance().GetOutOfCreditsTimes());
    const std::string spins = to_string(TotalSpins());
    // Rounded up, so a started day counts as whole: 2.1 days gives "3", and exactly 2 gives "2".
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

// For AppsFlyer the first spin is what completes the tutorial, so both are reported here and not
// in TutorialEnd.
void AnalysisManager::TrackFirstSpin() {
    TrackEvent("FirstSpin");
    AppsFlyerAdapter::Instance().TutorialComplete();
}

void AnalysisManager::MachineButtonClick(const std::string& name, const std::string& state) {
    Report("ClickMachineButton", {{"str0", name}, {"str1", state}});
}

void AnalysisManager::OnDownloadMachineSuccess(const std::string& machineName, std::int64_t seconds) {
    TrackPolyEvent(
        "T1V", {{"U", UserId()}, {"V", AppVersion()}, {"G", machineName}, {"T", to_string(seconds)}});
}

// Has the fields of a successful download and two more: the error, and the machine's version
// according to the remote configuration.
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

void AnalysisManager::FinishDownLoadMachine(const std::string& machineName) {
    Report("FinishDownLoadMachine", {{"str0", machineName}});
}

// The length and index go out as text, in string columns.
void AnalysisManager::SendTmpOutside(
    const std::string& from, const std::string& listName, int listLength, int index) {
    Report(
        "SendGenratorOutSideMsg",
        {{"str0", from},
         {"str1", listName},
         {"str2", std::to_string(listLength)},
         {"str3", std::to_string(index)}});
}

// Sends the current strategy id whether or not the system is operating, unlike SendSpin, which
// puts 0 in its place.
void AnalysisManager::AdrenergicRecord(const std::string& type) {
    const AdrenergicRTPCtrlMgr& control = AdrenergicRTPCtrlMgr::Instance();
    Report(
        "Adrenergic",
        {{"str0", type},
         {"str9", to_string(control.CurStrategyId())},
         {"str10", to_string(control.SampleId())}});
}
