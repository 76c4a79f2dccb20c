#pragma once
#include "engine/core/Enum.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

ENUM(MissionUnlockType, PreMission, MissionScore, Time, VipLevel, PreMissionNotComplete)

// Whether the mission is open, done and not yet collected.
using IsMissionFinish = std::function<bool(int missionId)>;

// One condition under which a mission becomes available.
class MissionUnlockHandlerBase {
public:
    explicit MissionUnlockHandlerBase(MissionUnlockType type) : UnlockType(type) {}
    virtual ~MissionUnlockHandlerBase() = default;

    virtual bool ShouldUnlockMission(const IsMissionFinish&) const { return true; }

    const MissionUnlockType UnlockType;
};

// Their parameters are texts of a table. What doesn't read is 0, and ends a list.
class PreMissionUnlockHandler : public MissionUnlockHandlerBase {
public:
    PreMissionUnlockHandler(MissionUnlockType type, const std::string& missionIds);

protected:
    std::vector<int> _missionIds;
};

class PreMissionFinishUnlockHandler : public PreMissionUnlockHandler { // all of them
public:
    explicit PreMissionFinishUnlockHandler(const std::string& missionIds)
        : PreMissionUnlockHandler(MissionUnlockType::PreMission, missionIds) {}
    bool ShouldUnlockMission(const IsMissionFinish& isFinish) const override;
};

class PreMissionNotFinishUnlockHandler : public PreMissionUnlockHandler { // none of them
public:
    explicit PreMissionNotFinishUnlockHandler(const std::string& missionIds)
        : PreMissionUnlockHandler(MissionUnlockType::PreMissionNotComplete, missionIds) {}
    bool ShouldUnlockMission(const IsMissionFinish& isFinish) const override;
};

// From a second on, or from one to another, both included.
class TimeMissionUnlockHandler : public MissionUnlockHandlerBase {
public:
    explicit TimeMissionUnlockHandler(const std::string& startAndEnd);
    bool ShouldUnlockMission(const IsMissionFinish& isFinish) const override;

private:
    std::uint64_t _startTime = 0, _endTime = 0; // since 1970; no end: 0
};

class VipMissionUnlockHandler : public MissionUnlockHandlerBase {
public:
    explicit VipMissionUnlockHandler(const std::string& vipLevel);
    bool ShouldUnlockMission(const IsMissionFinish& isFinish) const override;

private:
    int _vipLevel = 0;
};

// All conditions of a mission. All must hold.
class MissionUnlockHandler {
public:
    void AddUnlockHandlers(std::unique_ptr<MissionUnlockHandlerBase> handler) {
        _unlockHandlers.push_back(std::move(handler));
    }
    bool ShouldUnlockMission(const IsMissionFinish& isFinish) const;
    bool HasUnlockType(MissionUnlockType type) const;

private:
    std::vector<std::unique_ptr<MissionUnlockHandlerBase>> _unlockHandlers;
};
