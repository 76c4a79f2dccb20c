#include "activities/bingo/rules/NewBingoActivity.h"
#include "tests/activities/PropsEvent.h"

#include <gtest/gtest.h>

namespace {

struct Bingo : testing::Test, PropsEvent<NewBingoActivity> {
    Bingo() : PropsEvent(ActivityType::NewBingo, "bingo1") {}
    const NewBingoUserData& Data() const { return event->UserData(); }
    NewBingoUserData Saved() const {
        return NewBingoUserDataManager::DecodeUserData(*UserBasicData::Instance().NewBingoDataBytes);
    }
};

TEST_F(Bingo, BringsTheFirstBallsWithTheTwelfthSpin) {
    Spin(11);
    EXPECT_EQ(Data().DiceNum, 0u);
    Spin(1);
    EXPECT_EQ(Data().DiceNum, static_cast<std::uint32_t>(event->Config().add_dice_count));
    EXPECT_EQ(Saved().DiceNum, Data().DiceNum);
}

TEST_F(Bingo, CompletesEachCardWithinItsPlan) {
    event->AddDice(1000);
    const std::uint64_t before = Credits();
    std::uint64_t paid = 0;
    int balls = 0;
    for (bool isOver = false; !isOver;) {
        const int planned = event->Config().GetSmallLevelDifficulty(Data().Level, Data().SmallLevel);
        const auto result = event->RollBalls();
        ASSERT_LE(++balls, planned);
        paid += result->addCredits;
        if (result->passSmallLevel)
            balls = 0;
        if (result->passLevel >= 0)
            paid += result->passLevelPrize;
        isOver = result->passCycle == 0;
        if (isOver)
            paid += result->passCyclePrize;
    }
    EXPECT_EQ(Credits() - before, paid);
    EXPECT_EQ(Data().Level, event->Config().LevelCount);
}

} // namespace
