/*
 * Decides whether a mission may open, from conditions that parse their table text once, at
 * construction. A check then compares the stored numbers with the caller's isFinish callback, the
 * network clock or the VIP level. MissionUnlockHandler joins the conditions, and one that fails
 * keeps the mission shut. No result is kept, so the answer can change between calls.
 */
#include "missions/rules/MissionUnlockHandler.h"

#include "framework/LogUtility.h"
#include "framework/NetworkTimeHelper.h"
#include "progress/rules/VIPSystem.h"
#include "utility/StringParsing.h"

namespace {

// The numbers before the first piece that is none.
template <class T>
std::vector<T> ReadNumbers(const std::string& param) {
    std::vector<T> numbers;
    for (const std::string& piece : StringUtility::Split(param)) {
        const std::optional<T> number = NumberText::Read<T>(piece);
        if (!number) {
            LogUtility::Log("Cant parse UnlockParam to int : ", param);
            // Keeps what was read so far: the pieces 12, x, 30 give just 12.
            break;
        }
        numbers.push_back(*number);
    }
    return numbers;
}

} // namespace

PreMissionUnlockHandler::PreMissionUnlockHandler(MissionUnlockType type, const std::string& missionIds)
    : MissionUnlockHandlerBase(type), _missionIds(ReadNumbers<int>(missionIds)) {}

bool PreMissionFinishUnlockHandler::ShouldUnlockMission(const IsMissionFinish& isFinish) const {
    // True for an empty list, so without ids this condition holds.
    return std::ranges::all_of(_missionIds, isFinish);
}

bool PreMissionNotFinishUnlockHandler::ShouldUnlockMission(const IsMissionFinish& isFinish) const {
    return std::ranges::none_of(_missionIds, isFinish);
}

TimeMissionUnlockHandler::TimeMissionUnlockHandler(const std::string& startAndEnd)
    : MissionUnlockHandlerBase(MissionUnlockType::Time) {
    const std::vector<std::uint64_t> times = ReadNumbers<std::uint64_t>(startAndEnd);
    if (!times.empty())
        _startTime = times[0];
    if (times.size() > 1)
        _endTime = times[1];
}

bool TimeMissionUnlockHandler::ShouldUnlockMission(const IsMissionFinish&) const {
    const std::uint64_t now = NetworkTimeHelper::Instance().GetNowTimeStamp();
    // With 100 and 200 it holds at 200 but not at 201; with 100 alone, from 100 on.
    return now >= _startTime && (_endTime == 0 || now <= _endTime);
}

VipMissionUnlockHandler::VipMissionUnlockHandler(const std::string& vipLevel)
    : MissionUnlockHandlerBase(MissionUnlockType::VipLevel) {
    // Numbers after the first are ignored.
    if (const std::vector<int> level = ReadNumbers<int>(vipLevel); !level.empty())
        _vipLevel = level[0];
}

bool VipMissionUnlockHandler::ShouldUnlockMission(const IsMissionFinish&) const {
    return VIPSystem::Instance().Level() >= _vipLevel;
}

bool MissionUnlockHandler::ShouldUnlockMission(const IsMissionFinish& isFinish) const {
    // With no conditions added, the mission is open.
    return std::ranges::all_of(
        _unlockHandlers, [&](const auto& handler) { return handler->ShouldUnlockMission(isFinish); });
}

bool MissionUnlockHandler::HasUnlockType(MissionUnlockType type) const {
    // Compares the stored types and evaluates no condition.
    return std::ranges::count(_unlockHandlers, type, &MissionUnlockHandlerBase::UnlockType) > 0;
}
