/*
 * Decides whether what the player is doing counts towards a mission. Each condition reads its text
 * from the table once, in its constructor, and afterwards answers questions about a PlayedMoment
 * without changing anything. MissionCountHandler joins the answers, so one refusal is enough to
 * stop the counting. Rank and spin limit keep the default yes, because their numbers are compared
 * elsewhere.
 */
#include "missions/rules/MissionCountHandler.h"

#include "config/MachineUnlockSettingConfig.h"
#include "core/spin/CoreDefine.h"
#include "framework/LogUtility.h"
#include "utility/StringParsing.h"

#include <stdexcept>

namespace {

// The exception leaves the constructor that called it, so no condition exists with a number that
// was not read.
template <class T>
T ReadOrThrow(const std::string& param, const char* complaint) {
    if (const std::optional<T> value = NumberText::Read<T>(param))
        return *value;
    LogUtility::Log(complaint, param);
    throw std::runtime_error(complaint + param);
}

} // namespace

// Reading stops at the first bad piece without a throw. If the second of three is bad, just the
// first id stays; with no id left the condition refuses everything.
AppointMachineCountHandler::AppointMachineCountHandler(const std::string& machineIds)
    : MissionCountHandlerBase(MissionCountType::AppointMachine) {
    for (const std::string& piece : StringUtility::Split(machineIds)) {
        const std::optional<int> id = NumberText::Read<int>(piece);
        if (!id) {
            LogUtility::Log("AppointMachineCountHandler cant parse to machine id ", machineIds);
            return;
        }
        _appointMachineId.push_back(*id);
    }
}

bool AppointMachineCountHandler::ShouldCountMission(const PlayedMoment& moment) const {
    return !moment.machine.empty() &&
        std::ranges::count(
            _appointMachineId, MachineUnlockSettingConfig::Instance().GetMachineIdByName(moment.machine)) > 0;
}

BetCountHandler::BetCountHandler(MissionCountType type, const std::string& bet)
    : MissionCountHandlerBase(type),
      Bet(ReadOrThrow<std::uint64_t>(bet, "MoreBetCountHandler Cant Parse Param To Ulong ")) {}

// With a Bet of 500, a bet of 500 counts and 499 doesn't.
bool MoreBetCountHandler::ShouldCountMission(const PlayedMoment& moment) const {
    return !moment.machine.empty() && moment.bet >= Bet;
}

// The test for a machine matters here: outside of machines the bet is 0, which would pass as a
// small one.
bool LessBetCountHandler::ShouldCountMission(const PlayedMoment& moment) const {
    return !moment.machine.empty() && moment.bet <= Bet;
}

SpecialWinCountHandler::SpecialWinCountHandler(const std::string& names)
    : MissionCountHandlerBase(MissionCountType::SpecialWin) {
    for (const std::string& name : StringUtility::Split(names))
        _winTypes.push_back(TypeUtility::GetEnumFromString<WinType>(name));
}

bool SpecialWinCountHandler::ShouldCountMission(const PlayedMoment& moment) const {
    return !moment.machine.empty() && std::ranges::count(_winTypes, moment.winType) > 0;
}

TournamentRankCountHandler::TournamentRankCountHandler(const std::string& rank)
    : MissionCountHandlerBase(MissionCountType::TournamentRank),
      _tournamentRank(ReadOrThrow<int>(rank, "TournamentRankHandler Cant Parse Param To Int ")) {}

// Lower is better: if 3 is asked for, ranks 1 to 3 pass and 4 doesn't. A rank that can't be read
// fails.
bool TournamentRankCountHandler::TournamentRankBigThan(const std::string& rank) const {
    const std::optional<int> reached = NumberText::Read<int>(rank);
    return reached && _tournamentRank >= *reached;
}

LimitedSpinCountHandler::LimitedSpinCountHandler(const std::string& spins)
    : MissionCountHandlerBase(MissionCountType::LimitedSpin),
      SpinCount(ReadOrThrow<int>(spins, "LimitedSpinCountHandler Cant Parse Param To Int ")) {}

bool MissionCountHandler::ShouldCountMission(const PlayedMoment& moment) const {
    return std::ranges::all_of(
        _countHandlers, [&](const auto& handler) { return handler->ShouldCountMission(moment); });
}
