/*
 * Presses the buttons of the bankrupt popup first offline, where collecting throws and closing is
 * the way out, then with a test server, where a player with purchases gains 80,000 credits and the
 * popup closes by itself.
 */
#include "framework/NetworkTimeHelper.h"
#include "lobby/bonuses/BankruptCompensateBehaviour.h"
#include "tests/TestServer.h"
#include "tests/WindowGame.h"
#include "ui/windows/UIManager.h"
#include "userdata/UserBasicData.h"

namespace {

struct BankruptCompensation : WindowGame {
    void Open() {
        UIManager::Instance().ShowPopup<BankruptCompensateBehaviour>("Map/Bankrupt/BankruptCredits");
        Play(0.5);
    }
};

TEST_F(BankruptCompensation, PaysOnceAndMoreToThoseWhoHavePaid) {
    Open();
    EXPECT_THROW(Press("Now"), std::runtime_error) << "offline nobody collects anything";
    Press("Close");
    EXPECT_TRUE(IsOpen(""));

    const TestServer server;
    server.Connect(world);
    // The offline half has shown that collecting throws without a server, so the popup opens again
    // only after the server time has arrived.
    WaitFor([] { return NetworkTimeHelper::Instance().IsServerTimeGetted(); }, 0.01);
    UserBasicData::Instance().TotalPayAmount = 12;
    UserBasicData::Instance().BuyNumber = 3;
    Open();
    Press("Now");
    EXPECT_EQ(Gain(), 80'000u);
    EXPECT_TRUE(IsOpen(""));
}

} // namespace
