#include "tools/simulate/PropsTrial.h"

#include "activities/bingo/rules/NewBingoActivity.h"
#include "activities/rules/ActivityManager.h"
#include "activities/snakes/rules/NewSnakeLadderActivity.h"
#include "config/ActivityConfig.h"
#include "config/BetOptionConfig.h"
#include "core/spin/CoreMachine.h"
#include "engine/core/World.h"
#include "events/AccountEvents.h"
#include "events/CreditsEvents.h"
#include "framework/TovrelEventManager.h"
#include "progress/rules/UserLevelSystem.h"
#include "userdata/CreditsManager.h"
#include "userdata/FavoriteBetHelper.h"
#include "userdata/SaveOnce.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserMachineData.h"
#include "utility/RandomUtility.h"

#include <algorithm>

using engine::Json;
using PlayerTrials::kDay, PlayerTrials::Regular, PlayerTrials::Sums;

namespace {

constexpr const char* kMachine = "M1";
constexpr int kDays = 7;

int IndexOf(std::uint64_t bet) {
    const std::vector<std::uint64_t> bets = BetOptionConfig::Instance().GetMachineBetOptions(kMachine);
    return static_cast<int>(std::ranges::find(bets, bet) - bets.begin());
}

// --- each game, until balls or dice are used up

void CountCycle(int passed, Sums& sums) { // -1 for none
    sums["cycles"] += passed >= 0;
    if (passed == 0)
        sums["back in the first cycle"] = sums["back"];
}

void Play(NewBingoActivity& event, Sums& sums) {
    while (const auto result = event.RollBalls()) {
        ++sums["balls"];
        const NewBingoUserData& card = result->userDataBeforePass;
        const int planned = event.Config().GetSmallLevelDifficulty(card.Level, card.SmallLevel);
        sums["balls later than planned"] += std::ssize(card.CollectedBingoes) - 1 > planned;
        sums["balls of treasures"] += result->addBall;
        sums["cards"] += result->passSmallLevel;
        sums["levels"] += result->passLevel >= 0;
        CountCycle(result->passCycle, sums);
    }
}

void Play(NewSnakeLadderActivity& event, Sums& sums) {
    event.TryGetTutorialReward();
    while (const auto result = event.MoveChess()) {
        ++sums["dice"];
        ++sums["rolls of this board"];
        sums["dice of boxes"] += result->addDice;
        if (!result->passLevel)
            continue;
        const double rolls = std::exchange(sums["rolls of this board"], 0);
        const auto& planned = event.Config().GetDifficultyDegree(result->level);
        sums["boards outside their difficulties"] += rolls < planned.min_step || rolls > planned.max_step;
        ++sums["levels"];
        CountCycle(result->passCycle, sums);
    }
}

// --- a run

template <class Activity>
class Run : public engine::Object {
public:
    explicit Run(const Regular& player) : _player(player) {
        TovrelEventManager::instance().AddListener(this, &Run::OnCredits);
    }

    Sums Play(const ActivityData& row, const CoreSpinResult& anySpin) {
        for (int day = 0; day < kDays; ++day) {
            const SaveOnce once;
            engine::World::Current().clock.SetUtc((row.StartDate + day * kDay) * 1000);
            if (day == 0)
                Begin(row);
            for (std::int64_t spin = 0; spin < _player.spinsOfDay; ++spin) {
                Spin(anySpin);
                if (Event().UserData().DiceNum >= kEnough)
                    UseAll(day);
            }
            UseAll(day);
        }
        _sums.try_emplace("back in the first cycle", _sums["back"]);
        for (auto& [name, value] : _sums) {
            if (name.starts_with("back"))
                value /= _bets;
        }
        Event().CloseActivity();
        return _sums;
    }

private:
    static constexpr std::uint32_t kEnough = 15; // to leave the machine for the game

    static Activity& Event() { return *ActivityManager::Opened<Activity>(); }

    void Begin(const ActivityData& row) {
        UserBasicData& user = UserBasicData::Instance();
        for (auto* start : {&user.NewBingoStartTimeStamp, &user.NewSnakeLadderStartTimeStamp})
            *start = 0;
        for (auto* record : {&user.NewBingoDataBytes, &user.NewSnakeLadderDataBytes})
            *record = std::vector<std::uint8_t>();
        user.FavoriteBetDict->clear();
        FavoriteBetHelper::AddBetCount(IndexOf(_player.Bet()));
        ActivityManager::Instance().OpenActivity(row);
    }

    void Spin(const CoreSpinResult& anySpin) {
        const std::uint64_t bet = _player.Bet();
        const int index = IndexOf(bet);
        _bets += static_cast<double>(bet);
        FavoriteBetHelper::AddBetCount(index);
        UserLevelSystem::Instance().AddLevelXP(static_cast<std::int64_t>(bet), /*save=*/false);
        spinFollowers.bookRound.Raise({kMachine, bet, 0, WinType::None, anySpin, index});
    }

    void UseAll(int day) {
        ::Play(Event(), _sums);
        _sums["mission of day " + std::to_string(day + 1)] +=
            Event().UserData().MissionState == static_cast<int>(SprintState::Complete);
        Event().GetMissionReward();
        ::Play(Event(), _sums); // what that has brought
        if (_sums["cycles"] > 0)
            _sums.try_emplace("first cycle after days", day + 1);
    }

    void OnCredits(const CreditsChangeEvent& event) {
        const std::string source(engine::NameOf(event.Source));
        if (const auto end = source.find("Activity_"); source.starts_with("New") && end != source.npos) {
            const auto credits = static_cast<double>(event.ChangeValue);
            _sums["back"] += credits;
            _sums["back from " + source.substr(end + 9)] += credits;
        }
    }

    const Regular& _player;
    Sums _sums;
    double _bets = 0;
};

template <class Activity>
Json PlayRuns(ActivityType type, const Regular& player, std::uint32_t players, std::uint32_t seed) {
    RandomUtility::SeedAllOthers(seed);
    CoreMachine machine(kMachine, UserMachineData::Instance());
    const std::shared_ptr<const CoreSpinResult> anySpin = machine.Spin(machine.MakeSpinInput(1000));
    ActivityConfig::Instance().LoadData();
    const ActivityData row = ActivityConfig::Instance().GetActivitiesByType(type).front();
    PlayerTrials::Download(row.BundleName);
    std::vector<Sums> runs;
    for (std::uint32_t i = 0; i < players; ++i) {
        UserBasicData::Instance().SetUserLevelData({static_cast<float>(player.level), 0}, /*save=*/false);
        TovrelEventManager::instance().Raise(UserDataLoadEvent());
        runs.push_back(Run<Activity>(player).Play(row, *anySpin));
    }
    return PlayerTrials::Means(runs);
}

// As nobody plays it: all ways to the last cell are as good.
Json RollsOf(const NewSnakeLadderConfig& config, int level) {
    constexpr int kWays = 10'000;
    const NewSnakeLadderLevelConfig& board = config.GetLevelData(level);
    const auto& planned = config.GetDifficultyDegree(level);
    std::vector<std::size_t> rolls;
    int inside = 0;
    for (int i = 0; i < kWays; ++i) {
        const NewSnakeLadderGame game(config, board, {.minStep = 0, .maxStep = kWays});
        rolls.push_back(game.Path().size());
        inside += std::cmp_greater_equal(rolls.back(), planned.min_step) &&
            std::cmp_less_equal(rolls.back(), planned.max_step);
    }
    std::ranges::sort(rolls);
    return {
        {"cells", board.Destination()},
        {"one in ten needs at most", rolls[kWays / 10]},
        {"half", rolls[kWays / 2]},
        {"nine in ten", rolls[kWays * 9 / 10]},
        {"planned", {planned.min_step, planned.max_step}},
        {"as planned", static_cast<double>(inside) / kWays}};
}

} // namespace

Json PropsTrial::PlayBingo(const Regular& player, std::uint32_t players, std::uint32_t seed) {
    return PlayRuns<NewBingoActivity>(ActivityType::NewBingo, player, players, seed);
}

Json PropsTrial::PlaySnakes(const Regular& player, std::uint32_t players, std::uint32_t seed) {
    Json summary = PlayRuns<NewSnakeLadderActivity>(ActivityType::NewSnakeLadder, player, players, seed);
    const auto& config = ActivityManager::Opened<NewSnakeLadderActivity>()->Config();
    for (int level = 0; level < config.LevelCount; ++level)
        summary["boards"].push_back(RollsOf(config, level));
    return summary;
}
