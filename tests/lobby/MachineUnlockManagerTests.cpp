/*
 * Checks what opens a machine and how that shapes the lobby. Reaching a level, a quest, an event
 * or a payment can each open one, and the manager weighs these reasons against each other. The
 * tests change the player's saved data and then ask the manager, which answers from the current
 * state. The same data decides which machine stands first and which one is announced as new.
 */
#include "lobby/rules/MachineUnlockManager.h"

#include "engine/core/Bundle.h"
#include "tests/TestGame.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserMachineData.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace {

using Reason = MachineUnlockReason;

// Moonlit Orchard, M21, opens with level 4.
struct MachineUnlocks : testing::Test, TestGame {
    // The levels that open machines come from the game's own tables, so the content must be
    // readable before the manager is first asked.
    MachineUnlocks() {
        world.content.SetReader(
            engine::Content::From(engine::Bundle::Open(BUILD_FOLDER "/content/resources.bundle")));
    }
    static void Reach(float level) { UserBasicData::Instance().SetUserLevelData({level, 0}, false); }

    MachineUnlockManager& unlocks = MachineUnlockManager::Instance();
};

TEST_F(MachineUnlocks, ComeWithLevelsAndForAsLongAsAnEventRuns) {
    EXPECT_FALSE(unlocks.CheckMachineUnlock("M21"));
    // A name that isn't in the tables counts as locked and is no error.
    EXPECT_FALSE(unlocks.CheckMachineUnlock("M999"));
    std::string tip;
    EXPECT_EQ(unlocks.GetMachinePrepareUnlockReason("M21", tip), Reason::Level);
    EXPECT_EQ(tip, "You need to reach level 4 to play this machine.");

    // Reasons are kept side by side: taking back the event leaves the quest, and only when that
    // goes too is the machine locked again.
    unlocks.UnlockMachines({"M21"}, Reason::Quest);
    unlocks.UnlockMachines({"M21"}, Reason::Activity);
    unlocks.LockMachines({"M21"}, Reason::Activity);
    EXPECT_TRUE(unlocks.CheckMachineUnlock("M21")) << "for the other reason";
    EXPECT_EQ(unlocks.GetMachineUnlockReason("M21"), Reason::Quest);
    unlocks.LockMachines({"M21"}, Reason::Quest);
    EXPECT_EQ(unlocks.GetMachineUnlockReason("M21"), Reason::Lock);

    // Once the level is reached, an event no longer changes the reason, but a quest still takes
    // its place.
    Reach(4);
    unlocks.UnlockMachines({"M21"}, Reason::Activity);
    EXPECT_EQ(unlocks.GetMachineUnlockReason("M21"), Reason::Level) << "the event adds nothing";
    unlocks.UnlockMachines({"M21"}, Reason::Quest);
    EXPECT_EQ(unlocks.GetMachineUnlockReason("M21"), Reason::Quest);
}

TEST_F(MachineUnlocks, ComeWithAPaymentButNotBeforeTheirEvent) {
    UserBasicData& player = UserBasicData::Instance();
    player.PlayerPayState = UserPayState::PayUser;
    EXPECT_TRUE(unlocks.CheckMachineUnlock("M21"));
    // Without an entry, paying was enough. An entry overrules that: 0 and 1 keep the machine
    // locked, 2 and 3 open it.
    for (const auto& [state, isOpen] : {std::pair(0, false), {1, false}, {2, true}, {3, true}}) {
        player.PayMachineLockStateDic = {{"M21", state}};
        EXPECT_EQ(unlocks.CheckMachineUnlock("M21"), isOpen) << "state " << state;
    }
}

TEST_F(MachineUnlocks, OrderTheLobby) {
    const auto first = [&] {
        // The order is worked out here, so it has to be built again after each change of the
        // player's data.
        unlocks.InitMapMachineDic();
        return *std::ranges::find_if(
            unlocks.GetMachineNameListByType(MapMachineType::Normal),
            [&](const std::string& machine) { return unlocks.CheckMachineShouldShow(machine); });
    };
    EXPECT_EQ(first(), "M56");
    UserBasicData::Instance().FavouriteMachines = {"M1"};
    EXPECT_EQ(first(), "M1");
    UserMachineData::Instance().CurrentNormalMachine = "M21";
    EXPECT_EQ(first(), "M21") << "where the player was last, even if it is locked";
}

TEST_F(MachineUnlocks, NameTheNewestMachineUntilItHasBeenSeen) {
    unlocks.UpdateMachineUnlockSelectPosition(5);
    EXPECT_EQ(unlocks.NewUnlockMachine, "M21");
    UserMachineData::Instance().SetMachineUnlock("M4", true, false);
    unlocks.UpdateMachineUnlockSelectPosition(6);
    // With nothing new to announce, the name from the call before stays and isn't cleared.
    EXPECT_EQ(unlocks.NewUnlockMachine, "M21") << "M4 is known already";
}

} // namespace
