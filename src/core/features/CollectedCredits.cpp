/*
 * Pays out the coins gathered by a machine's normal play module, then records the payment and
 * tells the followers, while one SaveOnce spans all the steps.
 */
#include "core/features/CollectedCredits.h"

#include "core/features/CorePlayModuleNormal.h"
#include "userdata/CreditsManager.h"
#include "userdata/SaveOnce.h"
#include "userdata/UserBasicData.h"

std::uint64_t CollectedCredits::Pay(CoreMachine& machine) {
    const SaveOnce once;
    // The cast is unchecked: the module for None must be a CorePlayModuleNormal.
    auto* normal = static_cast<CorePlayModuleNormal*>(machine.PlayModule(SmallGameState::None));
    const std::uint64_t coins = normal->TakeCollectCoins();
    if (coins == 0)
        return 0;
    CreditsManager::Instance().AddCredits(coins, CreditsChangeSource::Win);
    UserBasicData::Instance().SetCollectedCreditsPaid(machine.Name(), coins);
    spinFollowers.payCollected.Raise(machine, coins);
    return coins;
}
