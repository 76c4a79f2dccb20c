/*
 * Keeps timed bonuses as a start and an end in the player's record and tells listeners when the
 * set of running ones changes. Whether a buff runs is worked out from the record and the present
 * time at each question. AddBuff tells its change itself; a timer compares the rest with _told.
 */
#include "progress/rules/BuffManager.h"

#include "engine/core/World.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TimeService.h"
#include "userdata/UserBasicData.h"

#include <algorithm>
#include <iterator>
#include <utility>

// The player's record has them all, also those that are over. So another player's data, or the server's time
// once it is known, need no more than a look at it.
void BuffManager::Init() {
    // Taken before the timer starts, so that buffs which run already aren't told as new.
    _told = Running();
    TimeService::Instance().StartEndlessFrameTimer([this] { TellChanges(); });
    engine::World::Current().status.Add(this, "buffs", [this] {
        std::vector<std::string> names;
        for (const BuffId id : Running())
            names.emplace_back(engine::NameOf(id));
        return names;
    });
}

// With 3600 seconds at time 1000 a new buff runs from 1000 to 4600. Another 3600 at 2000 keeps the
// start and moves the end to 8200. One that is over begins anew from now.
void BuffManager::AddBuff(BuffId id, std::int64_t seconds) {
    const std::int64_t now = NetworkTimeHelper::Instance().GetNowTimeStampLong();
    const Buff buff = GetBuff(id).value_or(Buff{id, now, now});
    UserBasicData& records = UserBasicData::Instance();
    (*records.BuffStartTimeDict)[static_cast<int>(id)] = buff.startTime;
    (*records.BuffEndTimeDict)[static_cast<int>(id)] = buff.endTime + seconds;
    records.Save();
    // The timer then finds no difference and doesn't tell it again. A longer end wouldn't show in
    // the set at all, hence the event here.
    _told.insert(id);
    Event_BuffChanged.Raise(id);
}

std::optional<Buff> BuffManager::GetBuff(BuffId id) const {
    const UserBasicData& records = UserBasicData::Instance();
    const auto start = records.BuffStartTimeDict->find(static_cast<int>(id));
    const auto end = records.BuffEndTimeDict->find(static_cast<int>(id));
    // Both times are needed, and in the second of its end a buff is over.
    if (start == records.BuffStartTimeDict->end() || end == records.BuffEndTimeDict->end() ||
        end->second <= NetworkTimeHelper::Instance().GetNowTimeStampLong())
        return std::nullopt;
    return Buff{id, start->second, end->second};
}

std::set<BuffId> BuffManager::Running() const {
    std::set<BuffId> running;
    for (const auto& [id, start] : UserBasicData::Instance().BuffStartTimeDict.Get()) {
        if (HasBuff(static_cast<BuffId>(id)))
            running.insert(static_cast<BuffId>(id));
    }
    return running;
}

void BuffManager::TellChanges() {
    const std::set<BuffId> running = Running(), before = std::exchange(_told, running);
    std::vector<BuffId> changed;
    // What is in just one of the sets has begun or ended. It needs sorted input, which std::set
    // gives.
    std::ranges::set_symmetric_difference(before, running, std::back_inserter(changed));
    for (const BuffId id : changed)
        Event_BuffChanged.Raise(id);
}
