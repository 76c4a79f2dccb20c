#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Event.h"
#include "framework/SimpleSingleton.h"

#include <cstdint>
#include <optional>
#include <set>

ENUM(BuffId, Exp2X = 11) // spins give twice the experience; players' files have the number

struct Buff {
    BuffId buffId;
    std::int64_t startTime, endTime; // seconds since 1970
};

// Bonuses that last for some time of the server, whether the player is there or not.
class BuffManager : public SimpleSingleton<BuffManager> {
public:
    void Init();
    void AddBuff(BuffId id, std::int64_t seconds); // one that runs lasts so much longer

    bool HasBuff(BuffId id) const { return GetBuff(id).has_value(); }
    std::optional<Buff> GetBuff(BuffId id) const; // if it runs

    engine::Event<BuffId> Event_BuffChanged; // it began, lasts longer or has ended

private:
    std::set<BuffId> Running() const;
    void TellChanges();

    std::set<BuffId> _told; // those that run, as far as listeners know
};
