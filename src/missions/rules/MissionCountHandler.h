#pragma once
#include "engine/core/Enum.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

enum class WinType;

// A LimitedSpin mission counts its spins itself, a SmallGame has no condition.
ENUM(
    MissionCountType,
    None = -1,
    AppointMachine,
    MoreBet,
    LessBet,
    SpecialWin,
    TournamentRank,
    SmallGame,
    LimitedSpin)

// What the player is playing when something is to be counted.
struct PlayedMoment {
    std::string machine; // empty outside machines
    std::uint64_t bet = 0;
    WinType winType{}; // of the round
};

// One condition under which a mission counts, or an event. Those about machines refuse outside of them.
class MissionCountHandlerBase {
public:
    explicit MissionCountHandlerBase(MissionCountType type) : CountType(type) {}
    virtual ~MissionCountHandlerBase() = default;

    virtual bool ShouldCountMission(const PlayedMoment&) const { return true; }

    const MissionCountType CountType;
};

// Their parameters are texts of a table. The constructors of those that take one number throw
// std::runtime_error if it is none.
class AppointMachineCountHandler : public MissionCountHandlerBase {
public:
    explicit AppointMachineCountHandler(const std::string& machineIds);
    bool ShouldCountMission(const PlayedMoment& moment) const override;
    int AppointMachineId() const { return _appointMachineId.empty() ? -1 : _appointMachineId.front(); }

private:
    std::vector<int> _appointMachineId;
};

class BetCountHandler : public MissionCountHandlerBase {
public:
    BetCountHandler(MissionCountType type, const std::string& bet);

    const std::uint64_t Bet;
};

class MoreBetCountHandler : public BetCountHandler { // or just as much
public:
    explicit MoreBetCountHandler(const std::string& bet) : BetCountHandler(MissionCountType::MoreBet, bet) {}
    bool ShouldCountMission(const PlayedMoment& moment) const override;
};

class LessBetCountHandler : public BetCountHandler { // or just as much
public:
    explicit LessBetCountHandler(const std::string& bet) : BetCountHandler(MissionCountType::LessBet, bet) {}
    bool ShouldCountMission(const PlayedMoment& moment) const override;
};

class SpecialWinCountHandler : public MissionCountHandlerBase {
public:
    explicit SpecialWinCountHandler(const std::string& names);
    bool ShouldCountMission(const PlayedMoment& moment) const override;

private:
    std::vector<WinType> _winTypes;
};

// The mission asks it for the rank itself.
class TournamentRankCountHandler : public MissionCountHandlerBase {
public:
    explicit TournamentRankCountHandler(const std::string& rank);
    bool TournamentRankBigThan(const std::string& rank) const; // as good as asked for, or better

private:
    const int _tournamentRank;
};

class LimitedSpinCountHandler : public MissionCountHandlerBase {
public:
    explicit LimitedSpinCountHandler(const std::string& spins);

    const int SpinCount; // within which the mission must be done
};

// All conditions of a mission. All must accept; without any, everything counts.
class MissionCountHandler {
public:
    void AddCountHandlers(std::unique_ptr<MissionCountHandlerBase> handler) {
        _countHandlers.push_back(std::move(handler));
    }
    bool ShouldCountMission(const PlayedMoment& moment) const;
    const std::vector<std::unique_ptr<MissionCountHandlerBase>>& CountHandlers() const {
        return _countHandlers;
    }

private:
    std::vector<std::unique_ptr<MissionCountHandlerBase>> _countHandlers;
};
