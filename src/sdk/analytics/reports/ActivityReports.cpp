/*
 * Reports what the player does in activities. Bingo and snakes each write rows to tables of their
 * own, with the prefixes "NBG_" and "NSL_" before the caller's key. A row has four text columns
 * and, when the caller passes the activity's data, its present state as well.
 */
#include "activities/bingo/rules/NewBingoUserData.h"
#include "activities/snakes/rules/NewSnakeLadderUserData.h"
#include "engine/core/Json.h"
#include "sdk/analytics/AnalysisManager.h"
#include "sdk/analytics/reports/ReportValues.h"
#include "tables/ActivityType.h"

#include <numeric>

using engine::NameOf;
using namespace ReportValues;

namespace {

// The sum starts from an int, so it can pass the 65,535 that one entry can hold: 40,000 and 40,000
// give "80000".
std::string Sum(const std::vector<std::uint16_t>& seconds) {
    return std::to_string(std::accumulate(seconds.begin(), seconds.end(), 0));
}

} // namespace

void AnalysisManager::ActivitySystem(ActivityType type) {
    TrackPolyEvent("T0ACT", {{"U", UserId()}, {"M", std::string(NameOf(type))}, {"G", "0"}, {"E", "0"}});
}

void AnalysisManager::TrackUplifting(int index, std::uint64_t credits) {
    Report("Qandor_Uplifting", {{"str0", std::to_string(index)}, {"integer0", std::to_string(credits)}});
}

void AnalysisManager::TrackNewBingo(
    const std::string& key, const NewBingoUserData* data, const std::string& text) {
    engine::Json columns{{"str0", text}, {"str1", ""}, {"str2", ""}, {"str3", ""}};
    // Null data leaves just the four texts. Collected is one less than the list's size, so 4
    // entries give 3; the cast comes before the subtraction, so an empty list gives -1 and not a
    // huge number.
    if (data)
        columns.update(
            {{"U", UserId()},
             {"DiceNum", data->DiceNum},
             {"Level", data->Level},
             {"SmallLevel", data->SmallLevel},
             {"Collected", static_cast<int>(data->CollectedBingoes.size()) - 1},
             {"SuperBallNum", data->PropBValue},
             {"BoosterLength", Sum(data->UnUsedPropAs)},
             {"DoubleBallLegnth", Sum(data->UnUsedPropCs)}});
    ReportTable("NBG_" + key, std::move(columns));
}

void AnalysisManager::TrackNewSnakeLadder(
    const std::string& key, const NewSnakeLadderUserData* data, std::vector<std::string> texts) {
    // Makes the indexes 0 to 3 valid: two texts leave str2 and str3 empty, and a fifth is cut off.
    texts.resize(4);
    engine::Json columns{{"str0", texts[0]}, {"str1", texts[1]}, {"str2", texts[2]}, {"str3", texts[3]}};
    if (data)
        columns.update(
            {{"U", UserId()},
             {"DiceNum", data->DiceNum},
             {"Level", data->Level},
             {"ChessPlace", data->ChessPlace},
             {"SuperDiceNum", data->PropBValue},
             {"BoosterLength", Sum(data->UnUsedPropAs)},
             {"RemoveSnakeLegnth", Sum(data->UnUsedPropCs)}});
    ReportTable("NSL_" + key, std::move(columns));
}
