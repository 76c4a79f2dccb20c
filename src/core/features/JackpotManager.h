#pragma once
#include "core/features/JackpotBonusPool.h"
#include "framework/SimpleSingleton.h"
#include "utility/IRandomGenerator.h"

#include <map>
#include <memory>
#include <string>

// The old jackpots: six machines have one pool or four of them. The pools are not saved; a player who comes
// back soon finds that they have gone on growing.
class JackpotManager : public SimpleSingleton<JackpotManager> {
public:
    using Pools = std::map<JackpotPoolType, JackpotBonusPool>; // the largest first

    void Init(std::int64_t secondsAway);
    void RefreshJackpotPools(); // once a second

    static JackpotType GetJackpotType(const std::string& machine);
    const Pools& GetJackpotPools(const std::string& machine) const;
    // Null if the machine has none of this type; that of a single pool doesn't matter.
    JackpotBonusPool* GetJackpotBonusPool(const std::string& machine, JackpotPoolType type);

private:
    std::unique_ptr<IRandomGenerator> _generator;
    std::map<std::string, Pools> _pools; // by machine
};
