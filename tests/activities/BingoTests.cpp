#include "activities/bingo/rules/NewBingoActivity.h"
#include "tests/activities/PropsEvent.h"

#include <gtest/gtest.h>

namespace {

using engine::Json;
using Bytes = std::vector<std::uint8_t>;

struct Bingo : testing::Test, PropsEvent<NewBingoActivity> {
    explicit Bingo(const Json& changes = nullptr) : PropsEvent(ActivityType::NewBingo, "bingo1", changes) {}
    const NewBingoUserData& Data() const { return event->UserData(); }
    NewBingoUserData Saved() const {
        return NewBingoUserDataManager::DecodeUserData(*UserBasicData::Instance().NewBingoDataBytes);
    }
    // The ball that ends the small level, with all before it.
    NewBingoRollBallsResult PlayCard() {
        while (true) {
            if (const auto result = event->RollBalls(); !result || result->passSmallLevel)
                return result.value();
        }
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

// A tenth of the bar with every spin at the bet that prizes are built on, and balls as a reward of all that
// gives cards.
struct BingoRules : Bingo {
    static constexpr std::uint64_t kBet = 1'000'000, kFinalPrize = 60 * kBet;

    BingoRules()
        : Bingo(Json::parse(R"({
              "inflation_config": [{"level": 1, "minbet": 1000000}],
              "final_prize_coefficient": [60],
              "add_progress_cardinal": 0.1,
              "add_ball_config": [{"times": 1, "weight": 1}],
              "add_ball_count": 5,
              "level_card_rewards": [[1, 0]],
              "ultimate_card_rewards": [1, 0],
              "map_treasures": [{"id": 1, "weight": 1}],
              "missions": [
                  {"id": 0, "type": 1, "target": 2, "start_day": 0, "end_day": 1, "rewards": [1],
                   "proportion_to_fp": 0.02},
                  {"id": 1, "type": 2, "target": 1, "start_day": 1, "end_day": 2, "proportion_to_fp": 0.02},
                  {"id": 2, "type": 1, "target": 2, "start_day": 2, "end_day": 3, "proportion_to_fp": 0.02},
                  {"id": 3, "type": 1, "target": 2, "start_day": 3, "end_day": 6, "proportion_to_fp": 0.02},
                  {"id": 4, "type": 3, "target": 1, "start_day": 6, "end_day": 7, "proportion_to_fp": 0.02}],
              "product_config": [
                  {"min_payamount": 0, "max_payamount": 100, "add_credits": 5000000, "add_ball": 10,
                   "product_id": ["111", "112", "113"], "product_id_first": ["114", "115", "116"],
                   "prop_reward": [600, 5, 900]},
                  {"min_payamount": 100, "add_credits": 7000000, "add_ball": 20,
                   "product_id": ["111", "112", "113"], "product_id_first": ["114", "115", "116"],
                   "prop_reward": [1200, 9, 1800]}]})")) {}
    // As if the game had been closed in the meantime.
    template <class Change>
    void ChangeRecord(const Change& change) {
        NewBingoUserData data = Data();
        change(data);
        UserBasicData::Instance().NewBingoDataBytes = NewBingoUserDataManager::EncodedUserData(data);
        Open();
    }
};

TEST(BingoRecord, IsKeptByteByByte) {
    NewBingoUserData data;
    data.NeedTutorial = data.PurchasedPropB = true;
    data.MissionState = 2;
    data.Level = 0x01020304;
    data.UseBallTimes = 300;
    data.SmallLevel = 3;
    data.WinType = 15;
    data.MissionType = 4;
    data.InflationIndex = 6;
    data.DiceProgressPermill = 1000;
    data.MissionValue = 5;
    data.DiceNum = 25;
    data.PropAValue = 0x0102030405060708;
    data.PropBValue = 9;
    data.PropCValue = 10;
    data.FinalPrize = 0xffffffffffffffff;
    data.UnUsedPropAs = {600, 1800};
    data.MapBingoes = {7, 22};
    data.CollectedBingoes = {0, 7, 75};
    data.MapTreasures = {22};
    const Bytes bytes = {1,    0,    1,    0,    2,                   // flags, mission
                         4,    3,    2,    1,    44,   1,    0,    0, // level, balls drawn
                         3,    15,   4,    6,    232,  3, // small level, pattern, mission, row, bar
                         5,    0,    0,    0,    25,   0,    0,    0,    // mission, balls
                         8,    7,    6,    5,    4,    3,    2,    1,    // props
                         9,    0,    0,    0,    0,    0,    0,    0,    //
                         10,   0,    0,    0,    0,    0,    0,    0,    //
                         0xff, 0xff, 0xff, 0xff, 0xff, 0xff, 0xff, 0xff, // final prize
                         2,    0,    0,    0,    88,   2,    8,    7,    // Boosters that wait
                         0,    0,    0,    0,                            // double balls
                         2,    0,    0,    0,    7,    22,               // card
                         3,    0,    0,    0,    0,    7,    75,         //
                         1,    0,    0,    0,    22};
    EXPECT_EQ(NewBingoUserDataManager::EncodedUserData(data), bytes);
    const auto read = [](Bytes source) {
        return NewBingoUserDataManager::EncodedUserData(NewBingoUserDataManager::DecodeUserData(source));
    };
    EXPECT_EQ(read(bytes), bytes);

    const NewBingoUserData zero = NewBingoUserDataManager::DecodeUserData(Bytes(78)); // ends too early
    EXPECT_EQ(zero.MissionType, 0);
    EXPECT_TRUE(zero.MapBingoes.empty());
    EXPECT_EQ(zero.MapTreasures.size(), 3u);
    const NewBingoUserData fresh = NewBingoUserDataManager::DecodeUserData(Bytes(77));
    EXPECT_EQ(fresh.MissionType, 1);
    EXPECT_EQ(fresh.MapBingoes.size(), 25u);
    EXPECT_EQ(read(Bytes(bytes.begin(), bytes.end() - 3)).size(), bytes.size() + 2) << "new treasures";
}

TEST(BingoGame, PlansTheBallThatCompletesThePattern) {
    const struct {
        std::vector<int> pattern;
        int leastStep, balls;
    } cases[] = {
        {{0, 1, 2, 3, 4}, 12, 12},
        {{10, 11, 12, 13, 14}, 12, 12}, // with the free cell
        {{0, 1, 2, 3, 4}, 3, 5},
        {{10, 11, 12, 13, 14}, -1, 4}};
    for (const auto& [pattern, leastStep, balls] : cases) {
        const NewBingoUserData card;
        NewBingoGameData data{
            .leastStep = leastStep,
            .mapBingoes = card.MapBingoes,
            .allWinCombination = {pattern},
            .winCombination = pattern};
        for (int number = 1; number <= 75; ++number)
            data.allBingoes.push_back(number);
        NewBingoGame game(data);
        Bytes drawn = {0};
        for (int ball = 0; ball < balls; ++ball) {
            EXPECT_FALSE(game.CheckWin(drawn));
            drawn.push_back(static_cast<std::uint8_t>(game.GetNextBingo()));
        }
        EXPECT_TRUE(game.CheckWin(drawn));
        EXPECT_EQ(game.GetNextBingo(), -1);

        NewBingoGame super(data); // only numbers of the card, and those before them are gone
        for (int ball; (ball = super.GetNextSuperBingo()) > 0;)
            EXPECT_EQ(std::ranges::count(card.MapBingoes, ball), 1);
    }
}

TEST(PropsConfig, MovesTheBarByTheBet) {
    const struct {
        double cardinal;
        std::uint64_t bet;
        int permill;
    } cases[] = {{0.05, 100, 25}, {0.025, 100, 12}, {0.027, 100, 14}, {0.1, 1'000'000, 1000}};
    for (const auto& [cardinal, bet, permill] : cases) {
        PropsConfig config;
        config.add_progress_cardinal = cardinal;
        EXPECT_EQ(config.GetProgressPermillByBetAmount(bet, 200), permill) << cardinal;
    }
}

TEST_F(BingoRules, KeepTheBarFullAsLongAsThereAreEnoughBalls) {
    event->AddDice(22); // with those of the first cards
    ASSERT_EQ(Data().DiceNum, 24u);
    std::vector<std::uint32_t> balls;
    event->onAddDiceRewardProgress.Add(&*event, [&](const DiceProgress& progress) {
        if (progress.addDice)
            balls.push_back(progress.curDiceNum - progress.oldDiceNum);
    });
    Spin(12, kBet);
    EXPECT_EQ(Data().DiceNum, 25u);
    Spin(50, kBet);
    Open();
    Spin(50, kBet);
    EXPECT_EQ(Data().DiceProgressPermill, 1000);
    EXPECT_EQ(Data().DiceNum, 25u);
    event->RollBalls();
    EXPECT_EQ(Data().DiceProgressPermill, 0);
    Spin(1, kBet);
    Spin(1, 3 * kBet, /*betIndex=*/5);
    EXPECT_EQ(Data().DiceProgressPermill, 400);
    EXPECT_EQ(balls, std::vector<std::uint32_t>({1}));
}

TEST_F(BingoRules, LetPropsWaitUntilTheyCount) {
    std::vector<std::string> changes;
    const auto listen = [&] {
        event->onPropStateChange.Add(&*event, [&](PropType type, PropStateChangeType change, int seconds) {
            changes.push_back(
                std::string(engine::NameOf(type)) + " " + std::string(engine::NameOf(change)) + " " +
                std::to_string(seconds));
        });
    };
    const auto take = [&] { return std::exchange(changes, {}); };
    listen();
    Spin(12, kBet);
    Pay(Buy(PropType::Booster));
    Pay(Buy(PropType::BoardProp));
    Play(1000, 10);
    Open();
    listen();
    EXPECT_EQ(take(), std::vector<std::string>());
    EXPECT_FALSE(event->TryUseBooster());
    EXPECT_FALSE(event->TryUseBoardProp());

    EnterMachine();
    EXPECT_TRUE(event->TryUseBooster());
    EXPECT_FALSE(event->TryUseBooster());
    Pay(Buy(PropType::Booster));
    EXPECT_EQ(take(), std::vector<std::string>({"Booster Start 600", "Booster Increase 600"}));
    Spin(1, kBet);
    EXPECT_EQ(Data().DiceProgressPermill, 200);
    Play(1199, 1);
    EXPECT_TRUE(event->IsDuringBooster());
    Play(2, 1);
    Spin(1, kBet);
    EXPECT_EQ(Data().DiceProgressPermill, 300);
    EXPECT_EQ(take(), std::vector<std::string>({"Booster TimeUp 0"}));

    event->SetAtBoard(true);
    EXPECT_TRUE(event->TryUseBoardProp());
    const std::uint32_t balls = Data().DiceNum;
    EXPECT_EQ(event->RollBalls()->newBingoes.size(), 2u);
    EXPECT_EQ(Data().DiceNum, balls - 1);
}

TEST_F(BingoRules, PayTheMissionOfTheDayOnceAndOnItsDay) {
    const auto state = [this] { return static_cast<SprintState>(Data().MissionState); };
    event->RollBalls();
    event->GetMissionReward();
    EXPECT_EQ(state(), SprintState::Running);
    event->RollBalls();
    EXPECT_EQ(state(), SprintState::Complete);
    const std::uint64_t before = Credits();
    event->GetMissionReward();
    event->GetMissionReward();
    EXPECT_EQ(Credits(), before + kFinalPrize / 50);
    EXPECT_EQ(Data().DiceNum, 2u);
    EXPECT_EQ(Saved().MissionState, Data().MissionState);

    Play(kDay, 60);
    EXPECT_EQ(state(), SprintState::Running) << "midnight begins the next one";
    event->AddDice(100);
    PlayCard();
    EXPECT_EQ(state(), SprintState::Complete);
    event->GetMissionReward();
    EXPECT_EQ(Credits(), before + 2 * (kFinalPrize / 50));
}

TEST_F(BingoRules, BeginAMissionAnewForWhoeverHasMissedADay) {
    using enum SprintState;
    const std::int64_t start = world.clock.Utc();
    const struct {
        int lastDay, today;
        SprintState before, after;
        std::uint32_t value; // 1 before
    } cases[] = {
        {0, 2, Running, Running, 0},
        {0, 2, Collected, Running, 0},
        {0, 2, Complete, Complete, 1}, // its prize still waits
        {2, 3, Running, Running, 1},   // nothing was missed
        {2, 3, Collected, Collected, 1},
        {3, 5, Collected, Collected, 1}, // the same mission
    };
    for (const auto& c : cases) {
        world.clock.SetUtc(start + c.lastDay * kDay * 1000);
        ChangeRecord([&c](NewBingoUserData& data) {
            data.MissionState = static_cast<std::uint8_t>(c.before);
            data.MissionValue = 1;
        });
        world.clock.SetUtc(start + c.today * kDay * 1000);
        Open();
        EXPECT_EQ(static_cast<SprintState>(Data().MissionState), c.after) << &c - cases;
        EXPECT_EQ(Data().MissionValue, c.value) << &c - cases;
    }
}

TEST_F(BingoRules, DoNotPayYesterdaysMission) {
    event->RollBalls();
    event->RollBalls();
    const std::uint64_t before = Credits();
    world.clock.SetUtc(world.clock.Utc() + 1000 * kDay); // before any frame
    event->GetMissionReward();
    EXPECT_EQ(Credits(), before);
    EXPECT_EQ(Data().MissionState, static_cast<int>(SprintState::Running));
}

TEST_F(BingoRules, SellWhatTheStoreHasShown) {
    const auto offer = [this] { return *event->GetCurrentPropData(PropType::SuperDice); };
    EXPECT_EQ(offer().iap->ID, "115");
    EXPECT_FALSE(offer().oldPriceStr.empty());
    const std::uint64_t credits = offer().credits, before = Credits();
    const IAPData purchase = Buy(PropType::SuperDice);
    UserBasicData::Instance().TotalPayAmount = 500.0f; // another one is paid earlier
    Pay(purchase);
    EXPECT_EQ(Credits(), before + credits);
    EXPECT_EQ(Data().PropBValue, 5u);
    EXPECT_EQ(Data().DiceNum, 12u);
    EXPECT_EQ(offer().iap->ID, "112");
    EXPECT_EQ(offer().oldPriceStr, "");
    EXPECT_EQ(offer().propReward, 9);

    IAPData lost = Buy(PropType::SuperDice);
    lost.tokens.clear(); // with the device's record
    Pay(lost);
    EXPECT_EQ(Data().PropBValue, 14u);
    EXPECT_EQ(Data().DiceNum, 32u);
    Play(kRun - kDay / 2, 3600);
    EXPECT_EQ(offer().dices, 40);
}

TEST_F(BingoRules, BeginARunWithWhatWasLeft) {
    Spin(15, kBet);
    Pay(Buy(PropType::Booster));
    EnterMachine();
    event->TryUseBooster();
    PlayedMachine::Instance().Core = nullptr;
    Pay(Buy(PropType::Booster));
    const IAPData late = Buy(PropType::BoardProp);
    const std::uint32_t balls = Data().DiceNum;
    UserBasicData::Instance().SetUserLevelData({5, 0}, /*save=*/true); // too low for the event
    ActivityManager::Instance().TryOpenAllActivities();
    OpenNextRun();
    Pay(late);
    EXPECT_EQ(Data().DiceNum, balls + 10 + 2);
    EXPECT_EQ(Data().UnUsedPropAs, std::vector<std::uint16_t>({600}));
    EXPECT_EQ(Data().UnUsedPropCs, std::vector<std::uint16_t>({900}));
    EXPECT_FALSE(event->IsDuringBooster());
    EXPECT_EQ(Data().DiceProgressPermill, 0);
    EXPECT_TRUE(Data().NeedTutorial);
    EXPECT_FALSE(Data().PurchasedPropA);
}

TEST_F(BingoRules, PutTheRecordRightWhenItDoesNotFitTheTexts) {
    event->AddDice(1000);
    const auto play = [this](const char* what) {
        const testing::ScopedTrace trace(__FILE__, __LINE__, what);
        for (int card = 0; card < 3; ++card)
            PlayCard();
        EXPECT_GT(Data().FinalPrize, 0u);
    };
    ChangeRecord([](NewBingoUserData& data) { data.SmallLevel = 200; });
    play("small level");
    ChangeRecord([](NewBingoUserData& data) { data.WinType = 200; });
    play("pattern");
    ChangeRecord([](NewBingoUserData& data) { data.InflationIndex = 255; });
    play("inflation row");
    ChangeRecord([](NewBingoUserData& data) { data.Level = -7; });
    play("level");
    ChangeRecord([](NewBingoUserData& data) { data.MapBingoes.resize(24); });
    play("card");
    UserBasicData::Instance().NewBingoDataBytes = Bytes(78);
    Open();
    event->AddDice(1000);
    play("everything");
}

TEST_F(BingoRules, PayALevelBeforeTheCycleAndWithTheNextCardOnTheTable) {
    event->AddDice(1000);
    ChangeRecord([this](NewBingoUserData& data) {
        data.Level = event->Config().LevelCount - 1;
        data.SmallLevel = static_cast<std::uint8_t>(event->Config().GetSmallLevelCount(data.Level) - 1);
    });
    const std::uint64_t levelPrize = event->GetLevelPrize(Data().Level);
    const std::uint32_t balls = Data().DiceNum;
    const auto drawn = Data().UseBallTimes;
    event->onActivityUserDataChange.Add(&*event, [this] {
        EXPECT_LT(Data().SmallLevel, event->GetSmallLevelCount()) << "balls of a reward are saved";
    });
    const Heard<CreditsChangeEvent> heard;
    const NewBingoRollBallsResult result = PlayCard();
    std::vector<std::pair<CreditsChangeSource, std::uint64_t>> paid;
    for (const CreditsChangeEvent& change : heard.events) {
        if (change.ChangeValue > 0)
            paid.emplace_back(change.Source, change.ChangeValue);
    }
    EXPECT_EQ(
        paid,
        decltype(paid)(
            {{CreditsChangeSource::NewBingoActivity_PassLevel, levelPrize},
             {CreditsChangeSource::NewBingoActivity_PassCycle, kFinalPrize}}));
    EXPECT_EQ(result.passLevel, event->Config().LevelCount - 1);
    EXPECT_EQ(result.passCycle, 0);
    EXPECT_EQ(result.passLevelPrize, levelPrize);
    EXPECT_EQ(result.passCyclePrize, kFinalPrize);
    EXPECT_EQ(result.userDataBeforePass.CollectedBingoes.back(), result.newBingoes.back());
    EXPECT_EQ(Data().DiceNum, balls - static_cast<std::uint32_t>(Data().UseBallTimes - drawn) + 4);
}

} // namespace
