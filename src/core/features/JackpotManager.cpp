/*
 * Holds the jackpot pools of each machine that has them and lets them grow together. Init builds
 * all pools anew from the two machine lists and, after a short absence, adds the growth of that
 * time. The same lists decide a machine's jackpot type, so pools and type agree. Lookups for
 * machines without pools give an empty set or null.
 */
#include "core/features/JackpotManager.h"

#include "utility/RandomUtility.h"

namespace {

constexpr std::int64_t kLongestGrowth = 900; // seconds; after a longer time everything has changed

} // namespace

void JackpotManager::Init(std::int64_t secondsAway) {
    using enum JackpotPoolType;
    // The pools refer to the generator, so the old ones have to go before it is replaced.
    _pools.clear();
    _generator = RandomUtility::CreateRandomGenerator();
    const auto create = [&](std::string_view machine, std::initializer_list<JackpotPoolType> types) {
        Pools& pools = _pools[std::string(machine)];
        for (const JackpotPoolType type : types) {
            JackpotBonusPool& pool = pools.try_emplace(type, type, *_generator).first->second;
            // The first pool finds its own bonus still at 0 and gets the reference 1. The later
            // ones take the first entry as reference, so the largest pool must be both created
            // first and sorted first.
            pool.CreateDefaultBonus(std::max<std::uint64_t>(pools.begin()->second.CurrentBonus(), 1));
        }
        // Growth comes after all pools have been created, so that the smaller ones start from the
        // largest one's amount before it grew.
        for (auto& [type, pool] : pools) {
            if (secondsAway > 0 && secondsAway <= kLongestGrowth)
                pool.SetBonusLinear(secondsAway);
        }
    };
    for (const std::string_view machine : CoreDefine::singleJackpotMachines)
        create(machine, {Single});
    for (const std::string_view machine : CoreDefine::fourJackpotMachines)
        create(machine, {Colossal, Mega, Huge, Big});
}

void JackpotManager::RefreshJackpotPools() {
    // Each call counts as one second of growth, so the caller sets the pace.
    for (auto& [machine, pools] : _pools) {
        for (auto& [type, pool] : pools)
            pool.RefreshBonus();
    }
}

JackpotType JackpotManager::GetJackpotType(const std::string& machine) {
    if (std::ranges::find(CoreDefine::singleJackpotMachines, machine) !=
        std::end(CoreDefine::singleJackpotMachines))
        return JackpotType::Single;
    return std::ranges::find(CoreDefine::fourJackpotMachines, machine) !=
            std::end(CoreDefine::fourJackpotMachines)
        ? JackpotType::FourJackpot
        : JackpotType::None;
}

const JackpotManager::Pools& JackpotManager::GetJackpotPools(const std::string& machine) const {
    // Static, because the method returns a reference that must outlive the call.
    static const Pools kNone;
    const auto found = _pools.find(machine);
    return found == _pools.end() ? kNone : found->second;
}

JackpotBonusPool* JackpotManager::GetJackpotBonusPool(const std::string& machine, JackpotPoolType type) {
    const auto pools = _pools.find(machine);
    if (pools == _pools.end())
        return nullptr;
    // A machine with a single jackpot ignores the type asked for. The pointer returned is valid
    // only until Init clears the pools.
    const auto pool =
        pools->second.find(GetJackpotType(machine) == JackpotType::Single ? JackpotPoolType::Single : type);
    return pool == pools->second.end() ? nullptr : &pool->second;
}
