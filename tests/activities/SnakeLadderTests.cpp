/*
 * Checks the rules of the snake event without its windows: dice, moves, difficulties, rewards and
 * the saved record. SnakeLadder plays with the configuration as it is, while SnakeLadderRules
 * replaces parts of it by fixed numbers, so that results can be worked out by hand. Tests call
 * MoveChess and compare its result with the record and with the credits that were paid.
 * ChangeRecord takes another way, through the encoded bytes and a new opening of the event, and so
 * also passes through the corrections made on loading.
 */
#include "activities/snakes/rules/NewSnakeLadderActivity.h"
#include "tests/activities/PropsEvent.h"

#include <gtest/gtest.h>

namespace {

using engine::Json;
using Bytes = std::vector<std::uint8_t>;

struct SnakeLadder : testing::Test, PropsEvent<NewSnakeLadderActivity> {
    explicit SnakeLadder(const Json& changes = nullptr)
        : PropsEvent(ActivityType::NewSnakeLadder, "snakes1", changes) {}
    const NewSnakeLadderUserData& Data() const { return event->UserData(); }
    // Level is handed over as it stands, though it counts on from cycle to cycle and reaches
    // LevelCount when the first one ends.
    const NewSnakeLadderLevelConfig& Board() const { return event->Config().GetLevelData(Data().Level); }
    int Cell() const { return static_cast<int>(Data().ChessPlace); }
};

TEST_F(SnakeLadder, EndsEachBoardWithinItsDifficulties) {
    event->AddDice(1000);
    const std::uint64_t before = Credits();
    std::uint64_t paid = 0;
    int rolls = 0;
    // passCycle is -1 until a roll completes a cycle, and 0 for the first one completed.
    for (int cycle = -1; cycle < 0;) {
        const auto [least, most, any] = event->Config().GetDifficultyDegree(Data().Level);
        const auto result = event->MoveChess();
        ++rolls;
        paid += result->addCredits + result->passLevelReward + result->passCycleReward;
        cycle = result->passCycle;
        if (result->passLevel) {
            EXPECT_GE(rolls, least);
            EXPECT_LE(rolls, most);
            // The limits hold for one board, so the count starts again with the next, whose limits
            // are read at the top of the loop.
            rolls = 0;
        }
    }
    EXPECT_EQ(Credits() - before, paid);
    EXPECT_EQ(Data().Level, event->Config().LevelCount);
}

// Every box pays, and all that gives cards gives dice.
struct SnakeLadderRules : SnakeLadder {
    static constexpr std::uint64_t kBet = 1'000'000, kFinalPrize = 60 * kBet;

    // The final prize follows from two of these values: a minimum bet of 1,000,000 times the
    // coefficient 60 gives the 60,000,000 of kFinalPrize. The three parts of prop_reward are 600
    // seconds of booster, 5 super dice and 900 seconds without snakes.
    SnakeLadderRules()
        : SnakeLadder(Json::parse(R"({
              "inflation_config": [{"level": 1, "minbet": 1000000}],
              "final_prize_coefficient": [60],
              "add_progress_cardinal": 0.1,
              "add_dice_config": [{"times": 1, "weight": 1}],
              "add_dice_count": 5,
              "level_card_rewards": [[1, 0]],
              "ultimate_card_rewards": [1, 0],
              "cell_levels": [{"level": 0, "ratio_to_level_rewards": 0.01, "dice": 1},
                              {"level": 1, "ratio_to_level_rewards": 0.01, "dice": 1},
                              {"level": 2, "ratio_to_level_rewards": 0.01, "dice": 1}],
              "missions": [{"type": 1, "target": 1000, "end_day": 7}],
              "game_difficulty_config": {"paid_difficulty_downs": [8]},
              "product_config": [
                  {"add_credits": 5000000, "add_dice": 10, "product_id": ["121", "122", "123"],
                   "product_id_first": ["124", "125", "126"], "prop_reward": [600, 5, 900]}]})")) {}
    // Unlike ReplaceUserData, this stores the changed record as bytes and opens the event again,
    // so a test sees what loading makes of it.
    template <class Change>
    void ChangeRecord(const Change& change) {
        NewSnakeLadderUserData data = Data();
        change(data);
        UserBasicData::Instance().NewSnakeLadderDataBytes = NewSnakeLadderDataManager::EncodedUserData(data);
        Open();
    }
};

TEST(SnakeLadderRecord, IsKeptByteByByte) {
    const auto encode = NewSnakeLadderDataManager::EncodedUserData;
    const auto decode = [](const Bytes& bytes) { return NewSnakeLadderDataManager::DecodedUserData(bytes); };
    // The shortest record there is: 82 bytes, with no booster waiting. Each one that waits adds
    // two.
    Bytes fresh(82);
    fresh[9] = fresh[13] = 1; // mission, cell
    EXPECT_EQ(encode(NewSnakeLadderUserData()), fresh);

    NewSnakeLadderUserData data;
    data.PurchasedPropC = data.Joined = true;
    data.MissionState = 2;
    data.Level = 7;
    data.MissionType = 4;
    data.InflationIndex = 6;
    data.DiceProgressPermill = 1000;
    data.ChessPlace = 60;
    data.StepCount = 300;
    data.RollDiceCount = 9;
    data.CurrentDifficulty = -2;
    data.NextLevelDifficulty = 2;
    data.MissionValue = 5;
    data.DiceNum = 25;
    data.PropAValue = 0x0102030405060708;
    data.PropBValue = 9;
    data.PropCValue = 10;
    data.FinalPrize = 11;
    data.UnUsedPropAs = {600, 1800};
    // Numbers are written with their low byte first: 1000 is 232, 3 (3 * 256 + 232), and -2 is
    // 0xfe followed by three times 0xff. The list comes after the final prize as a count of four
    // bytes and then two bytes for each entry, so 600 is 88, 2 and 1800 is 8, 7. Joined stands
    // behind the list, in the last byte.
    const Bytes bytes = {0,    0,    0,    1,    2,             // flags, mission
                         7,    0,    0,    0,    4,  6, 232, 3, // level, mission, row, bar
                         60,   0,    0,    0,    44, 1, 0,   0, // cell, steps
                         9,    0,    0,    0,                   // rolls
                         0xfe, 0xff, 0xff, 0xff, 2,  0, 0,   0, // difficulties
                         5,    0,    0,    0,    25, 0, 0,   0, // mission, dice
                         8,    7,    6,    5,    4,  3, 2,   1, // props
                         9,    0,    0,    0,    0,  0, 0,   0, //
                         10,   0,    0,    0,    0,  0, 0,   0, //
                         11,   0,    0,    0,    0,  0, 0,   0, // final prize
                         2,    0,    0,    0,    88, 2, 8,   7, // Boosters that wait
                         0,    0,    0,    0,    1};
    EXPECT_EQ(encode(data), bytes);
    EXPECT_EQ(encode(decode(bytes)), bytes);

    EXPECT_EQ(encode(decode(Bytes(81))), fresh) << "too short";
    // Zeros of full length are taken as they are, even with cell 0; it is the opening of the event
    // that puts such a record right.
    EXPECT_EQ(encode(decode(Bytes(82))), Bytes(82));
    Bytes damaged = encode(data);
    // The count takes bytes 73 to 76, so a 4 in its second byte turns 2 into 4 * 256 + 2 = 1026.
    // Fields in front of the list, such as the final prize, survive; the list and what follows it
    // fall back to their defaults.
    damaged[74] = 4; // many more than there are
    EXPECT_EQ(decode(damaged).FinalPrize, 11u);
    EXPECT_TRUE(decode(damaged).UnUsedPropAs.empty());
    EXPECT_FALSE(decode(damaged).Joined);
}

TEST_F(SnakeLadderRules, GiveTheFirstDiceOfAllOnce) {
    EXPECT_FALSE(event->MoveChess());
    Spin(4, kBet);
    // Less than four times 100, as spins in a row add less and less. The single spin after the
    // reward adds the full 100 again, from 339 to 439.
    EXPECT_EQ(Data().DiceProgressPermill, 339);
    EXPECT_TRUE(event->TryGetTutorialReward());
    EXPECT_FALSE(event->TryGetTutorialReward());
    EXPECT_EQ(Data().DiceNum, 3u);
    Spin(1, kBet);
    EXPECT_EQ(Data().DiceProgressPermill, 439);
    // The next run keeps the dice and remembers that the first ones were given; the bar alone
    // starts from zero.
    OpenNextRun();
    EXPECT_FALSE(event->TryGetTutorialReward());
    EXPECT_EQ(Data().DiceNum, 3u);
    Spin(1, kBet);
    EXPECT_EQ(Data().DiceProgressPermill, 100);
}

TEST_F(SnakeLadderRules, MoveThePieceAsPlannedWhateverTheClockSays) {
    event->AddDice(10'000);
    event->SetAtBoard(true);
    const auto roll = [this](int times) {
        for (; times > 0; --times) {
            const int from = Cell(), destination = Board().Destination();
            const auto result = event->MoveChess();
            const int end = std::min(from + result->diceResult, destination);
            const bool isAway = result->snake || result->ladder;
            // The path holds the cells walked, then one more if a snake or ladder carries the
            // piece away. From 10 with a 4 and a snake from 14 to 5 it goes from 11 to 14 and ends
            // with 5, so the last cell walked is second from the end. A roll beyond the
            // destination stops there.
            ASSERT_EQ(result->path.front(), from + 1);
            ASSERT_EQ(result->path[result->path.size() - 1 - isAway], end);
            ASSERT_EQ(result->path.back(), result->chessPlace);
            ASSERT_EQ(Cell(), result->passLevel ? 1 : result->chessPlace);
        }
    };
    const auto correct = [this](int seconds) { // as the server does it, between two frames
        // The clock counts in milliseconds.
        world.clock.SetUtc(world.clock.Utc() + 1000 * seconds);
    };
    for (int time = 0; time < 30; ++time) {
        Pay(Buy(PropType::BoardProp)); // no snakes for 900 seconds
        // Leaves 10 of the 900 seconds. The clock then jumps 20 seconds past the end of the prop,
        // and after one more second falls back to 861, where the prop would still run. The last
        // correction and 30 seconds of play lead to 921, so the next round buys it anew. The
        // corrections add up to zero.
        Play(890, 10);
        roll(5);
        correct(30);
        roll(10);
        Play(1);
        correct(-60);
        roll(10);
        correct(30);
        Play(30, 1);
    }
}

TEST_F(SnakeLadderRules, AddToTheNextBoardWhatPropsHaveTakenOffThisOne) {
    const auto difficulties = [this] {
        return std::pair(Data().CurrentDifficulty, Data().NextLevelDifficulty);
    };
    Pay(Buy(PropType::SuperDice));
    EXPECT_EQ(difficulties(), std::pair(0, 0));
    const auto result = event->TryUseSuperDice();
    EXPECT_EQ(result->diceResult, 6);
    // A super dice is taken from its own store of 5: the 10 ordinary dice of the purchase stay,
    // and the move may add some.
    EXPECT_EQ(Data().DiceNum, 10u + static_cast<std::uint32_t>(result->addDice));
    EXPECT_EQ(Data().PropBValue, 4u);
    // What makes this board easier is noted with the opposite sign for the next one, so the two
    // values mirror each other: -2 and 2 here, -10 and 10 after the booster.
    EXPECT_EQ(difficulties(), std::pair(-2, 2)) << "an eighth of 5 for each, rounded up";
    Pay(Buy(PropType::Booster));
    EXPECT_EQ(difficulties(), std::pair(-10, 10));
    event->AddDice(1000);
    while (!event->MoveChess()->passLevel) {
    }
    // On passing the board, the value kept for the next one becomes the current one, and nothing
    // is carried any further.
    EXPECT_EQ(difficulties(), std::pair(10, 0));
    while (event->MoveChess()->passCycle < 0) {
    }
    EXPECT_EQ(difficulties(), std::pair(0, 0));
}

TEST_F(SnakeLadderRules, PayTheLastBoardInOrderAndWithThePieceOnTheNextOne) {
    event->AddDice(1000);
    ChangeRecord([this](NewSnakeLadderUserData& data) { data.Level = event->Config().LevelCount - 1; });
    event->onActivityUserDataChange.Add(&*event, [this, level = Data().Level] {
        // Holds for each change that is announced: while the old board is in the record, the roll
        // must already be counted, and once the next board is there, the count must be back at 0.
        // A listener that saves in between would otherwise keep half a move.
        EXPECT_EQ(Data().Level > level, Data().RollDiceCount == 0) << "dice of a reward are saved";
    });
    std::optional<NewSnakeLadderDiceResult> result;
    std::vector<std::pair<CreditsChangeSource, std::uint64_t>> paid, expected;
    std::uint32_t rolls = 0, counted = 0;
    do {
        // Lives for a single roll, so after the loop the list of payments holds those of the last
        // roll alone.
        const Heard<CreditsChangeEvent> heard;
        rolls = Data().MissionValue;
        result = event->MoveChess();
        counted = Data().MissionValue - rolls;
        paid.clear();
        for (const CreditsChangeEvent& change : heard.events) {
            if (change.ChangeValue > 0)
                paid.emplace_back(change.Source, change.ChangeValue);
        }
        EXPECT_EQ(counted, !result->passLevel) << "the last roll of a board counts for no mission";
    } while (!result->passLevel);
    // The order matters here: first the level, then the cycle, and last the box, if the final roll
    // earned one.
    expected = {
        {CreditsChangeSource::NewSnakeLadderActivity_PassLevel, result->passLevelReward},
        {CreditsChangeSource::NewSnakeLadderActivity_PassCycle, kFinalPrize}};
    if (result->addCredits > 0)
        expected.emplace_back(CreditsChangeSource::NewSnakeLadderActivity_Box, result->addCredits);
    EXPECT_EQ(paid, expected);
    EXPECT_EQ(result->passCycle, 0);
    EXPECT_EQ(Data().FinalPrize, kFinalPrize);
}

TEST_F(SnakeLadderRules, PutAPieceOutsideItsBoardRight) {
    event->AddDice(1000);
    // The destination itself counts as outside, since a piece that reaches it has already moved on
    // to cell 1 of the next board.
    for (const std::uint32_t cell : {0u, static_cast<unsigned>(Board().Destination()), 1'000'000u}) {
        ChangeRecord([cell](NewSnakeLadderUserData& data) { data.ChessPlace = cell; });
        EXPECT_EQ(Cell(), 1);
        EXPECT_EQ(event->MoveChess()->path.front(), 2);
    }
    UserBasicData::Instance().NewSnakeLadderDataBytes = Bytes(82);
    Open();
    EXPECT_EQ(Cell(), 1);
    EXPECT_EQ(Data().FinalPrize, kFinalPrize);
}

// On others the game would plan for ever.
TEST(SnakeLadderBoards, HaveAnEnd) {
    using Jumps = std::map<int, int>;
    // Jumps lead from a cell to another on a board of 12. Five snakes in a row can be passed, as a
    // 6 leads from 4 to 10; six of them, on 5 to 10, catch each roll from 4, unless a ladder leads
    // over them. Jumps from the last cell, onto another jump, beyond the board or to their own
    // cell are refused as well.
    const std::pair<Jumps, bool> cases[] = {
        {{}, true},
        {{{2, 9}, {8, 3}}, true},
        {{{12, 3}}, false},          // on the last cell
        {{{12, 3}, {2, 12}}, false}, // on each other
        {{{5, 1}, {6, 1}, {7, 1}, {8, 1}, {9, 1}}, true},
        {{{5, 1}, {6, 1}, {7, 1}, {8, 1}, {9, 1}, {10, 1}}, false},
        {{{5, 1}, {6, 1}, {7, 1}, {8, 1}, {9, 1}, {10, 1}, {3, 11}}, true}, // a ladder leads over them
        {{{5, 13}}, false},
        {{{5, 5}}, false},
    };
    for (const auto& [jumps, isSound] : cases) {
        Json cells;
        // A skip_to of -1 marks a cell without a jump.
        for (int cell = 1; cell <= 12; ++cell)
            cells.push_back(
                {{"cell_index", cell},
                 {"skip_to", jumps.contains(cell) ? jumps.at(cell) : -1},
                 {"weight", 100}});
        Json board = Json::parse(R"({"level_config": {"odd_number_color": "#000000",
            "even_number_color": "#000000", "difficulties": [{"min_step": 3, "max_step": 5}]}})");
        board["level_config"]["cell_datas"] = cells;
        engine::Content content;
        EXPECT_EQ(NewSnakeLadderLevelConfig::Parse("Board", board.dump(), content) != nullptr, isSound)
            << cells.dump();
    }
}

} // namespace
