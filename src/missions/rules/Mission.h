#pragma once
#include "engine/core/Event.h"
#include "missions/rules/MissionCountHandler.h"
#include "missions/rules/MissionUnlockHandler.h"
#include "tables/MissionColumns.h"

#include <optional>

class MissionChain;

ENUM(MissionState, Lock, Doing, Finish, Collected) // Finish: the reward waits

// One task: it counts a kind of action towards a number. What the player's record keeps of it is one word
// with its id, state and progress, and for some types a few bits more.
class Mission : public engine::Object {
public:
    static constexpr int IdOffset = 50, StateOffset = 45;
    static constexpr std::uint64_t ProgressMask = (std::uint64_t{1} << StateOffset) - 1, StateMask = 31;
    static int GetMissionId(std::uint64_t value) { return static_cast<int>(value >> IdOffset); }
    static MissionState GetMissionState(std::uint64_t value); // unknown ones count as Lock
    static std::uint64_t GetMissionProgress(std::uint64_t value) { return value & ProgressMask; }

    // The row must outlive it. Throws std::runtime_error if its conditions don't read.
    explicit Mission(const MissionColumns& data);

    void SetState(MissionState state);
    void SetProgress(std::uint64_t progress); // no further than the target
    // What the parameter tells depends on the type: a machine, a rank, what was paid for.
    virtual void AddProgress(std::uint64_t count, const std::string& parameter);
    virtual void FreshMissionData(); // locked and at 0, as if it had never been open
    engine::Event<> Event_ProgressChanged, Event_StateChanged;

    const MissionColumns& GetMissionData() const { return _data; }
    int GetId() const { return _data.Id; }
    MissionState GetState() const { return GetMissionState(_value); }
    std::uint64_t GetProgress() const { return GetMissionProgress(_value); }
    float GetProgressValue() const;             // from 0 to 1
    virtual std::string GetProgressStr() const; // 1,200/5,000
    std::uint64_t GetTargetValue() const { return static_cast<std::uint64_t>(_data.MissionTarget); }
    bool ShouldMissionFinish() const { return GetProgress() >= GetTargetValue(); }
    bool ShouldUnlockMission(const IsMissionFinish& isFinish) const;
    bool ShouldCountMission(const PlayedMoment& moment) const;
    bool HasUnlockType(MissionUnlockType type) const;
    const ::MissionCountHandler* MissionCountHandler() const { return _countHandler.get(); } // null: none
    // The first of its conditions of this class; null without one.
    template <class Handler>
    const Handler* FindCountHandler() const {
        if (_countHandler) {
            for (const auto& handler : _countHandler->CountHandlers()) {
                if (const auto* found = dynamic_cast<const Handler*>(handler.get()))
                    return found;
            }
        }
        return nullptr;
    }

    MissionChain* Missionchain = nullptr; // that has it

    // What the record keeps. The bits are none for most.
    std::uint64_t GetValue() const { return _value; }
    void SetValue(std::uint64_t value) { _value = value; }
    const std::optional<std::vector<bool>>& GetExtraInfo() const { return _extraInfo; }
    void SetExtraInfo(std::vector<bool> bits) { _extraInfo = std::move(bits); }

protected:
    std::optional<std::vector<bool>> _extraInfo;

private:
    void Write(MissionState state, std::uint64_t progress);

    const MissionColumns& _data;
    std::uint64_t _value = 0;
    std::unique_ptr<::MissionCountHandler> _countHandler;
    std::unique_ptr<MissionUnlockHandler> _unlockHandler;
};

// The credits must be won within so many spins. After them it begins anew, and so does the share of the bets
// that the day's mission gives back.
class LimitedSpinMission : public Mission {
public:
    static constexpr const char* SpinParam = "spin"; // counts a spin; all else is what was won

    using Mission::Mission;
    void AddProgress(std::uint64_t count, const std::string& parameter) override;
    int LeftSpinCount() const;

private:
    int SpinCount() const; // in this try
    int LimitedSpinCount() const;
};

namespace MissionFactory {

std::unique_ptr<Mission> CreateMission(const MissionColumns& data); // null for the type None

} // namespace MissionFactory
