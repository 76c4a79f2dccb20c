/*
 * Deletes an account and checks that the player afterwards has either all of the old data or none
 * of it. One test kills the game during the deletion, the other lets the server fail or stay
 * silent. Credits, level, spin count and bet are kept in different places, so together they reveal
 * a half-done deletion.
 */
#include "core/spin/CoreConfig.h"
#include "lobby/settings/DeleteAccountPanel.h"
#include "lobby/settings/SettingController.h"
#include "tests/kills/KilledGame.h"
#include "ui/windows/CommonTipsController.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserMachineData.h"

#include <gtest/gtest.h>

namespace {

// A new player has nothing of the old one, neither in a record nor in a machine.
struct DeletedAccounts : KilledGame {
    // Leaves a mark in each kind of data. The credits are saved last and raise the account from
    // kGuest to kAnn, the amount that IsWhole looks for.
    void BeginAsAnn() {
        Begin("tablet", 5, kGuest, /*isAnn=*/true);
        const auto game = Start();
        UserMachineData::Instance().IncreaseSpinCount("M1", {});
        UserDeviceLocalData::Instance().BetNumber = 5000;
        UserDeviceLocalData::Instance().Save();
        game->Save(kAnn);
    }
    // The credits decide which player this is, and the other values must agree: level 5, one spin
    // and a bet of 5000, or level 1 and zeros. A mixture fails here.
    static bool IsWhole() {
        const bool isOld = LivingGame::Credits() == kAnn;
        const auto first = static_cast<std::uint64_t>(CoreConfig::Instance().MiscConfig().InitCredits);
        EXPECT_EQ(LivingGame::Credits(), isOld ? kAnn : first);
        EXPECT_EQ(UserBasicData::Instance().UserLevel().Level, isOld ? 5 : 1);
        EXPECT_EQ(UserMachineData::Instance().TotalSpinCount.Get(), isOld ? 1u : 0u);
        EXPECT_EQ(UserDeviceLocalData::Instance().BetNumber.Get(), isOld ? 5000u : 0u);
        return isOld;
    }
};

TEST_F(DeletedAccounts, AreWholeOrGoneWheneverTheGameIsKilled) {
    BeginAsAnn();
    const auto check = [&] {
        const auto game = Start();
        if (IsWhole()) {
            // An account that survived must also be able to save, and the server has to take the
            // new amount.
            game->Save(kAnn + 1000);
            EXPECT_EQ(Accounts().front()["Copy"]["Credits"], kAnn + 1000) << "it is there again";
        }
    };
    KillEverywhere([](LivingGame& game) { game.Delete(); }, check);

    // Now all has been deleted, for whichever login.
    const auto game = Start();
    EXPECT_FALSE(IsWhole());
    EXPECT_TRUE(UserLoginStateHelper::IsDeviceLoginState());
    const std::uint64_t credits = LivingGame::Credits();
    // Logging in finds no old account: the new player keeps the same credits and gets the bonus
    // for a first login.
    game->LogIn();
    EXPECT_EQ(LivingGame::Credits(), credits + kBonus);
    EXPECT_EQ(UserBasicData::Instance().UserLevel().Level, 1);
    EXPECT_EQ(Accounts().size(), 1u);
}

TEST_F(DeletedAccounts, StayIfTheServerDoesNotAnswerWell) {
    BeginAsAnn();
    for (const char* fault : {R"({"status": 500})", R"({"silent": true})"}) {
        const auto setFault = [&](const std::string& value) {
            Control(R"({"routes": {"/user_data/save": )" + value + "}}");
        };
        const auto game = Start();
        // The fault is set after the start, so that the game itself begins with a server that
        // answers.
        setFault(fault);
        SettingController::Instance()->GetNode().GetBelow<DeleteAccountPanel>()->DeleteAccount();
        WaitFor([] { return CommonTipsController::Instance().TryConfirm(); }, 1 / 60.0);
        EXPECT_FALSE(game->world.application.IsQuitting()) << fault;
        EXPECT_TRUE(IsWhole()) << fault;
        // The route works again before the next round starts its game.
        setFault("null");
    }
    const auto game = Start();
    EXPECT_TRUE(IsWhole());
    game->Save(kAnn + 1000);
    EXPECT_EQ(Accounts().front()["Copy"]["Credits"], kAnn + 1000);
}

} // namespace
