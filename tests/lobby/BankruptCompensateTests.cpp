#include "framework/NetworkTimeHelper.h"
#include "lobby/bonuses/BankruptCompensateBehaviour.h"
#include "server/DevelopmentServer.h"
#include "tests/WindowGame.h"
#include "ui/windows/UIManager.h"
#include "userdata/UserBasicData.h"

#include <thread>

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

    const server::DevelopmentServer server({}, 0);
    world.application.serverUrl = server.Address();
    world.application.isOnline = true;
    for (int i = 0; !NetworkTimeHelper::Instance().IsServerTimeGetted(); ++i) {
        ASSERT_LT(i, 5000);
        world.Frame(0.01);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    UserBasicData::Instance().TotalPayAmount = 12;
    UserBasicData::Instance().BuyNumber = 3;
    Open();
    Press("Now");
    EXPECT_EQ(Gain(), 80'000u);
    EXPECT_TRUE(IsOpen(""));
}

} // namespace
