#include "activities/snakes/rules/NewSnakeLadderActivity.h"
#include "tests/activities/PropsEvent.h"

#include <gtest/gtest.h>

namespace {

struct SnakeLadder : testing::Test, PropsEvent<NewSnakeLadderActivity> {
    SnakeLadder() : PropsEvent(ActivityType::NewSnakeLadder, "snakes1") {}
    const NewSnakeLadderUserData& Data() const { return event->UserData(); }
};

TEST_F(SnakeLadder, EndsEachBoardWithinItsDifficulties) {
    event->AddDice(1000);
    const std::uint64_t before = Credits();
    std::uint64_t paid = 0;
    int rolls = 0;
    for (int cycle = -1; cycle < 0;) {
        const auto [least, most, any] = event->Config().GetDifficultyDegree(Data().Level);
        const auto result = event->MoveChess();
        ++rolls;
        paid += result->addCredits + result->passLevelReward + result->passCycleReward;
        cycle = result->passCycle;
        if (result->passLevel) {
            EXPECT_GE(rolls, least);
            EXPECT_LE(rolls, most);
            rolls = 0;
        }
    }
    EXPECT_EQ(Credits() - before, paid);
    EXPECT_EQ(Data().Level, event->Config().LevelCount);
}

} // namespace
