#include "lobby/rules/HourBonusManager.h"

#include "engine/core/Bundle.h"
#include "framework/NetworkTimeHelper.h"
#include "server/DevelopmentServer.h"
#include "tables/RewardType.h"
#include "tests/TestGame.h"
#include "userdata/CreditsManager.h"

#include <gtest/gtest.h>

#include <thread>

namespace {

struct HourBonuses : testing::Test, TestGame {
    HourBonuses() {
        world.content.SetReader(
            engine::Content::From(engine::Bundle::Open(BUILD_FOLDER "/content/resources.bundle")));
    }

    void AskTheServerForTheTime() {
        server::State state;
        state.settings.Change(R"({"routes": {"/time": {"body": "{\"Timestamp\": 1800000000000}"}}})");
        const server::DevelopmentServer server(std::move(state), 0);
        world.application.serverUrl = server.Address();
        world.application.isOnline = true;
        for (int i = 0; !NetworkTimeHelper::Instance().IsServerTimeGetted(); ++i) {
            ASSERT_LT(i, 5000) << "nothing happens";
            world.Frame(0);
            std::this_thread::sleep_for(std::chrono::milliseconds(1)); // it answers in real time
        }
    }
};

TEST_F(HourBonuses, PayEveryHourAndEndWithTheWheel) {
    HourBonusManager& bonus = HourBonusManager::Instance();
    EXPECT_FALSE(bonus.CanGetHourBonus()) << "the device's clock could be wrong";
    AskTheServerForTheTime();

    std::vector<RewardType> rewards;
    for (int i = 0; i < 2 * bonus.StepCount(); ++i) {
        EXPECT_TRUE(bonus.CanGetHourBonus());
        const std::uint64_t before = CreditsManager::Instance().Credits();
        const std::uint64_t credits = bonus.GetHourBonusWithoutActive();
        rewards.push_back(bonus.GetReward());
        const bool isWheel = rewards.back() == RewardType::Wheel;
        EXPECT_EQ(CreditsManager::Instance().Credits() - before, isWheel ? bonus.ResultWheelReward : credits);
        EXPECT_GT(CreditsManager::Instance().Credits(), before);
        Play(HourBonusManager::OriginInterval - 1, 1);
        EXPECT_FALSE(bonus.CanGetHourBonus());
        Play(1, 1);
    }
    const std::vector<RewardType> round{
        RewardType::Credits,
        RewardType::Credits,
        RewardType::Credits,
        RewardType::Credits,
        RewardType::Wheel};
    EXPECT_TRUE(std::ranges::equal(std::span(rewards).first(5), round));
    EXPECT_TRUE(std::ranges::equal(std::span(rewards).last(5), round));
}

} // namespace
