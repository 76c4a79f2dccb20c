#include "tools/simulate/RegularTrials.h"

#include "assets/ActivityAssetManager.h"
#include "assets/AssetManager.h"
#include "config/IAPCatalogConfig.h"
#include "config/MachineUnlockSettingConfig.h"
#include "core/features/RTPCtrlManager.h"
#include "events/AccountEvents.h"
#include "events/AdEvents.h"
#include "events/CreditsEvents.h"
#include "events/ProgressEvents.h"
#include "events/StoreEvents.h"
#include "framework/TovrelEventManager.h"
#include "lobby/rules/HourBonusManager.h"
#include "lobby/rules/MachineUnlockManager.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "missions/rules/MissionManager.h"
#include "progress/rules/RewardsManager.h"
#include "progress/rules/UserLevelSystem.h"
#include "store/rules/SaveBuyItem.h"
#include "store/rules/StoreStampManager.h"
#include "tools/simulate/NewPlayer.h"
#include "userdata/CreditsManager.h"
#include "userdata/IAPData.h"
#include "userdata/UserBasicData.h"
#include "utility/ListUtility.h"
#include "utility/RandomUtility.h"

#include <set>

using namespace engine;
using PlayerTrials::Become, PlayerTrials::Bets, PlayerTrials::kDay, PlayerTrials::kWeek, PlayerTrials::Ledger,
    PlayerTrials::Regular;

namespace {

// --- weeks of missions

constexpr int kFirstMissions = 5; // the level that opens them
constexpr int kVisits = 5;        // a day, with an hourly bonus before each

// From 08:00 to 20:00, so that all visits of a day are on it.
void ComeBack(int day, int visit) { // counted from 0, a Sunday
    constexpr std::int64_t kFirstVisit = 1'800'000'000 + 2 * kDay, kBetweenVisits = 3 * 3600;
    World::Current().clock.SetUtc((kFirstVisit + day * kDay + visit * kBetweenVisits) * 1000);
}

// Where a mission wants the player to be; empty if it doesn't matter.
std::string WantedMachine(const std::vector<std::string>& machines) {
    const MachineUnlockSettingConfig& config = MachineUnlockSettingConfig::Instance();
    for (const MissionFreshType type : {MissionFreshType::Daily, MissionFreshType::Weekly}) {
        for (const Mission* mission : MissionManager::Instance().GetMissionListByType(type)) {
            if (mission->GetState() != MissionState::Doing)
                continue;
            if (const auto* appointed = mission->FindCountHandler<AppointMachineCountHandler>())
                return config.GetMachineNameById(appointed->AppointMachineId());
            if (mission->GetMissionData().MissionType != MissionType::SpinInDifferentMachine)
                continue;
            const std::vector<bool> played = mission->GetExtraInfo().value_or(std::vector<bool>());
            const auto isNew = [&](const std::string& machine) {
                const auto id = static_cast<std::size_t>(config.GetMachineIdByName(machine));
                return (id >= played.size() || !played[id]) &&
                    MachineUnlockManager::Instance().CheckMachineUnlock(machine);
            };
            if (const auto machine = std::ranges::find_if(machines, isNew); machine != machines.end())
                return *machine;
        }
    }
    return "";
}

// There, or anywhere.
std::string NextMachine(const std::vector<std::string>& machines) {
    const std::string wanted = WantedMachine(machines);
    return wanted.empty() ? RandomUtility::RandomIndexWithoutRandomGenerator(machines) : wanted;
}

// Answers with the score that it brings to the season.
int CollectMissions() {
    MissionManager& missions = MissionManager::Instance();
    int score = 0;
    for (const MissionFreshType type : {MissionFreshType::Daily, MissionFreshType::Weekly}) {
        for (const Mission* mission : missions.GetMissionListByType(type)) {
            const int passScore = mission->GetMissionData().PassScore;
            if (!missions.TryCollectMissionReward(mission->GetId()))
                continue;
            score += passScore;
            std::vector<MissionTargetRewardData> targets;
            for (const NewMissionTargetData* target : missions.GetGroupByType(type)->MissionTargets())
                targets.push_back({target, /*expansive=*/false});
            missions.CollectTargets(targets);
        }
    }
    return score;
}

// Credits of the free rewards in a season with this score. One after the other, some have more for those who
// reach them in time.
std::uint64_t PayTrack(std::int64_t score) {
    constexpr int kSeason = 2101; // all have the same rewards
    const MissionManager& missions = MissionManager::Instance();
    const std::uint64_t before = CreditsManager::Instance().Credits();
    const auto pay = [&](const NewMissionTargetData& target, bool limited) {
        RewardsManager::Instance().AddReward(
            missions.GetRewardByTarget(target, /*expansive=*/false, limited), /*merge=*/false);
    };
    int begin = 0; // of the way to the next that has more
    for (const NewMissionTargetData* target : missions.GetGroupOfEvent(kSeason)->MissionTargets()) {
        if (target->Score > score)
            break;
        pay(*target, /*limited=*/false);
        if (target->LimitedReward == 0)
            continue;
        const int distance = target->Score - std::exchange(begin, target->Score);
        if (distance * RegularTrials::kDaysOfSeason * kDay <= target->LimitedTime * score)
            pay(*target, /*limited=*/true);
    }
    while (HourBonusManager::Instance().FreeWheelBonusCount() > 0)
        HourBonusManager::Instance().GainFreeWheelReward();
    return CreditsManager::Instance().Credits() - before;
}

std::map<CreditsChangeSource, double> PlayWeek(
    std::unique_ptr<MachineVisit> player,
    const std::vector<std::string>& machines,
    int level,
    std::int64_t spinsOfDay) {
    constexpr double kWeeksOfSeason = static_cast<double>(RegularTrials::kDaysOfSeason) / kWeek;
    Ledger ledger;
    int score = 0;
    for (int visit = 0; visit < kWeek * kVisits; ++visit) {
        ComeBack(visit / kVisits, visit % kVisits);
        player = nullptr;
        player = std::make_unique<MachineVisit>(NextMachine(machines));
        const int bet = Become(level);
        if (visit % kVisits == 0)
            TovrelEventManager::instance().Raise(DailyBonusGetEvent());
        if (visit % kVisits < 2)
            MissionManager::Instance().WatchAd(AdMoment::RewardGrowing);
        HourBonusManager::Instance().GetReward();
        for (std::int64_t spin = 0; spin < spinsOfDay / kVisits; ++spin) {
            player->Spin();
            MachineController::Instance().SetBet(bet); // new levels raise it
            score += CollectMissions();
        }
    }
    const double track = static_cast<double>(PayTrack(std::llround(score * kWeeksOfSeason))) / kWeeksOfSeason;
    using enum CreditsChangeSource;
    return {
        {DailyMission, ledger.back[DailyMission] / ledger.bets},
        {WeeklyMission, ledger.back[WeeklyMission] / ledger.bets},
        {Pass, track / ledger.bets}};
}

// --- which missions are done

constexpr int kSpinsBetweenLooks = 10; // at credits and missions

struct Goal {
    MissionFreshType type = MissionFreshType::Daily;
    int chain = 0; // its SubGroup; of the day's missions the weekday
    std::string text;
    int players = 0;                  // who had it before them
    std::vector<std::int64_t> rounds; // of that day, or week, after which some of them had done it
};
using Goals = std::map<int, Goal>; // by the mission's id

// Notes which missions a player has before him, and which he does.
class GoalKeeper : public Object {
public:
    explicit GoalKeeper(Goals& goals) : _goals(goals) {
        TovrelEventManager::instance().AddListener(this, &GoalKeeper::OnFinish);
    }

    void Begin(MissionFreshType type) { // a day, or the week
        _rounds[type] = 0;
        for (const MissionChain* chain :
             MissionManager::Instance().GetGroupByType(type)->GetActiveMissionChains()) {
            for (const Mission* mission : chain->GetMissionList()) {
                Goal& goal = _goals[mission->GetId()];
                goal.type = type;
                goal.chain = chain->SubGroup();
                goal.text = mission->GetMissionData().TargetTip;
                ++goal.players;
            }
        }
    }
    void CountRound() {
        for (auto& [type, rounds] : _rounds)
            ++rounds;
    }

private:
    void OnFinish(const MissionFinishEvent& event) {
        for (const int id : event.MissionIdList)
            _goals[id].rounds.push_back(_rounds[_goals[id].type]);
    }

    Goals& _goals;
    std::map<MissionFreshType, std::int64_t> _rounds;
};

// A week has none of the last one's. With these as the last one's, a few players have all between them.
void ChooseWeeklyMissions(std::uint32_t player) {
    constexpr std::size_t kOfAWeek = 5;
    const MissionGroup& weekly = *MissionManager::Instance().GetGroupByType(MissionFreshType::Weekly);
    const auto sheet = ActivityAssetManager::Instance().LoadAssetFromAssetBundle<NewMissionSheet>(
        "new_mission1", "NewMissionSetting_NewMission");
    std::set<int> keys;
    for (const NewMissionData& row : sheet->DataArray) {
        if (row.Group == weekly.GetId() &&
            row.InflatLevel == weekly.GetActiveMissionChains().front()->InflationLevel())
            keys.insert(MissionChain::MakeChainKey(row.SubGroup, row.InflatLevel));
    }
    std::vector<int>& last = *UserBasicData::Instance().LastWeeklyMissionChains;
    last.assign(keys.begin(), keys.end());
    std::ranges::rotate(last, last.begin() + static_cast<std::ptrdiff_t>(player * kOfAWeek % last.size()));
    last.erase(last.begin(), last.begin() + kOfAWeek);
}

// The player looks at his missions now and then, and goes where they want him to be.
void PlayForMissions(
    std::unique_ptr<MachineVisit> visit,
    const std::vector<std::string>& machines,
    const Regular& player,
    GoalKeeper& keeper) {
    constexpr int kVisitsOfDay = 3;
    for (int i = 0; i < kWeek * kVisitsOfDay; ++i) {
        ComeBack(i / kVisitsOfDay, i % kVisitsOfDay);
        visit = nullptr;
        visit = std::make_unique<MachineVisit>(NextMachine(machines));
        const int bet = Become(player.level);
        if (i == 0)
            keeper.Begin(MissionFreshType::Weekly);
        if (i % kVisitsOfDay == 0) {
            keeper.Begin(MissionFreshType::Daily);
            PlayerTrials::FetchDailyGifts(i / kVisitsOfDay);
            TovrelEventManager::instance().Raise(DailyBonusGetEvent());
        } else {
            MissionManager::Instance().WatchAd(AdMoment::RewardGrowing);
        }
        HourBonusManager::Instance().GetReward();
        for (std::int64_t spin = 0; spin < player.spinsOfDay / kVisitsOfDay; ++spin) {
            if (spin % kSpinsBetweenLooks == 0) {
                CollectMissions();
                const std::string machine = WantedMachine(machines);
                if (!machine.empty() && machine != MachineController::Instance().GetCurrentMachineName()) {
                    visit = nullptr;
                    visit = std::make_unique<MachineVisit>(machine);
                    MachineController::Instance().SetBet(bet);
                }
            }
            keeper.CountRound();
            visit->Spin();
            MachineController::Instance().SetBet(bet); // new levels raise it
        }
        CollectMissions();
    }
}

// --- half a year

constexpr int kReportedDays[] = {1, 7, 30, 90, 180};

struct Course {                     // of one player
    std::map<int, int> levels;      // after so many days
    std::map<int, double> balances; // likewise, in the highest bets that the level opens
    int lowDays = 0;                // with less than 50 of these at some time
    std::int64_t fewestSpins = std::numeric_limits<std::int64_t>::max(); // of a day, before credits ran out
};

struct Today {
    std::int64_t spins = 0;
    double lowest = std::numeric_limits<double>::max(); // balance
};

double Balance() {
    const std::uint64_t bet = PlayerTrials::BetOf(UserLevelSystem::Instance().Level(), /*belowHighest=*/0);
    return static_cast<double>(CreditsManager::Instance().Credits()) / static_cast<double>(bet);
}

// The one of $9.99, as the store grants it.
void BuyPackage() {
    const IAPCatalogData& row = *IAPCatalogConfig::Instance().FindIAPItemByID("3");
    const std::uint64_t credits = IAPCatalogConfig::Instance().GetCreditsWithoutPromotion(row);
    SaveBuyItem::PayCredits(row, credits, credits, CreditsChangeSource::Pay);
    RTPCtrlManager::Instance().PaySuccess(row);
    SaveBuyItem::SaveBuyItemToData(row);
    const IAPData purchase;
    TovrelEventManager::instance().Raise(BuySuccessEvent{&row, &purchase}); // for its stamp
}

// Nobody bets what he doesn't have. Who bets by his balance keeps enough for a quarter of the day.
void ChooseBet(const Regular& player) {
    MachineController& machine = MachineController::Instance();
    machine.MaxBetButtonDown();
    int index = machine.GameData().BetIndex();
    std::int64_t spins = 1;
    if (player.bets == Bets::Usual)
        index = std::max(index - PlayerTrials::kBelowHighest, 0);
    else if (player.bets == Bets::Balance)
        spins = std::max<std::int64_t>(player.spinsOfDay / 4, 100);
    const std::uint64_t affordable = CreditsManager::Instance().Credits() / static_cast<std::uint64_t>(spins);
    const std::vector<std::uint64_t>& bets = machine.GameData().BetOptions();
    while (index > 0 && bets[static_cast<std::size_t>(index)] > affordable)
        --index;
    machine.SetBet(index);
}

void BeginDay(const Regular& player, int day) {
    constexpr int kPayday = 3;                                 // of the week
    TovrelEventManager::instance().Raise(UserDataLoadEvent()); // for the missions of the day
    PlayerTrials::FetchDailyGifts(day);
    TovrelEventManager::instance().Raise(DailyBonusGetEvent());
    if (player.pays && day % kWeek == kPayday)
        BuyPackage();
}

// Answers with the score that missions bring to the season.
int PlayVisit(MachineVisit& visit, const Regular& player, Today& today) {
    int score = 0;
    for (std::int64_t spin = 0; spin < player.spinsOfDay / kVisits; ++spin, ++today.spins) {
        if (spin % kSpinsBetweenLooks == 0 || !visit.CanSpin()) {
            if (UserLevelSystem::Instance().Level() >= kFirstMissions)
                score += CollectMissions();
            ChooseBet(player);
            today.lowest = std::min(today.lowest, Balance());
        }
        if (!visit.CanSpin())
            break;
        visit.Spin();
    }
    return score;
}

Course PlayHalfYear(const Regular& player, const std::vector<std::string>& machines, std::uint32_t seed) {
    std::unique_ptr<MachineVisit> visit = std::make_unique<NewPlayer>("M56", seed);
    AssetManager::Instance().OpenSources(); // which this player's game has not done yet
    MissionManager::Instance().Init();
    StoreStampManager::Instance().Init();
    Course course;
    int score = 0;
    for (int day = 1; day <= *std::rbegin(kReportedDays); ++day) {
        Today today;
        for (int i = 0; i < kVisits; ++i) {
            ComeBack(day - 1, i);
            visit = nullptr;
            if (i == 0)
                BeginDay(player, day - 1);
            HourBonusManager::Instance().GetReward();
            visit = std::make_unique<MachineVisit>(NextMachine(machines));
            score += PlayVisit(*visit, player, today);
        }
        if (day % RegularTrials::kDaysOfSeason == 0)
            PayTrack(std::exchange(score, 0));
        course.lowDays += today.lowest < 50;
        course.fewestSpins = std::min(course.fewestSpins, today.spins);
        if (ListUtility::Contains(kReportedDays, day)) {
            course.levels[day] = UserLevelSystem::Instance().Level();
            course.balances[day] = Balance();
        }
    }
    return course;
}

} // namespace

Json RegularTrials::PlayWeeks(std::uint32_t players, std::int64_t spinsOfDay, std::uint32_t seed) {
    constexpr int kLevels = 100;
    PlayerTrials::Download("new_mission1");
    const std::vector<std::string> machines = PlayerTrials::MachinesForAll();
    Json levels = Json::array();
    for (int level = kFirstMissions; level <= kLevels; ++level) {
        std::map<CreditsChangeSource, double> shares;
        for (std::uint32_t i = 0; i < players; ++i, ++seed) {
            auto player = std::make_unique<NewPlayer>(machines[seed % machines.size()], seed, seed);
            AssetManager::Instance().OpenSources();
            Become(level);
            MissionManager::Instance().Init();
            for (const auto& [source, share] : PlayWeek(std::move(player), machines, level, spinsOfDay))
                shares[source] += share / players;
        }
        Json row{{"level", level}};
        for (const auto& [source, share] : shares)
            row["shares"][std::string(NameOf(source))] = share;
        levels.push_back(row);
    }
    return {{"players", players}, {"spinsOfDay", spinsOfDay}, {"levels", levels}};
}

Json RegularTrials::PlayMissions(const Regular& player, std::uint32_t players, std::uint32_t seed) {
    PlayerTrials::Download("new_mission1");
    const std::vector<std::string> machines = PlayerTrials::MachinesForAll();
    Goals goals;
    std::map<MissionFreshType, double> lastBoxes;
    for (std::uint32_t i = 0; i < players; ++i, ++seed) {
        auto visit = std::make_unique<NewPlayer>("M56", seed, seed);
        AssetManager::Instance().OpenSources();
        ComeBack(-1, 0);
        Become(player.level);
        MissionManager& missions = MissionManager::Instance();
        missions.Init();
        ChooseWeeklyMissions(i);
        UserBasicData::Instance().HourBonusGotStep =
            static_cast<int>(i) % HourBonusManager::Instance().StepCount(); // the wheel is due on any day
        GoalKeeper keeper(goals);
        PlayForMissions(std::move(visit), machines, player, keeper);
        for (const MissionFreshType type : {MissionFreshType::Daily, MissionFreshType::Weekly})
            lastBoxes[type] +=
                std::cmp_greater_equal(missions.GetScore(type), missions.GetGroupByType(type)->TotalScore());
    }
    Json rows = Json::array();
    for (auto& [id, goal] : goals) {
        std::ranges::sort(goal.rounds);
        rows.push_back(
            {{"id", id},
             {"type", NameOf(goal.type)},
             {"chain", goal.chain},
             {"text", goal.text},
             {"done", static_cast<double>(goal.rounds.size()) / goal.players}});
        if (!goal.rounds.empty())
            rows.back()["rounds"] = goal.rounds[goal.rounds.size() / 2];
    }
    return {
        {"players", players},
        {"spinsOfDay", player.spinsOfDay},
        {"level", player.level},
        {"lastBoxOfDays", lastBoxes[MissionFreshType::Daily] / players},
        {"lastBoxOfWeek", lastBoxes[MissionFreshType::Weekly] / players},
        {"missions", rows}};
}

Json RegularTrials::PlayMonths(const Regular& player, std::uint32_t players, std::uint32_t seed) {
    PlayerTrials::Download("new_mission1");
    const std::vector<std::string> machines = PlayerTrials::MachinesForAll();
    std::vector<Course> courses;
    for (std::uint32_t i = 0; i < players; ++i)
        courses.push_back(PlayHalfYear(player, machines, seed + i));
    // Of all players the one whom this share is below.
    const auto rank = [&](double share, auto valueOf) {
        std::vector<double> values;
        for (const Course& course : courses)
            values.push_back(static_cast<double>(std::invoke(valueOf, course)));
        std::ranges::sort(values);
        return values[static_cast<std::size_t>(share * static_cast<double>(values.size() - 1))];
    };
    Json after = Json::object();
    for (const int day : kReportedDays) {
        const auto balance = [day](const Course& course) { return course.balances.at(day); };
        after[std::to_string(day)] = {
            {"level", rank(0.5, [day](const Course& course) { return course.levels.at(day); })},
            {"poor", rank(0.1, balance)},
            {"balance", rank(0.5, balance)},
            {"rich", rank(0.9, balance)}};
    }
    return {
        {"players", players},
        {"spinsOfDay", player.spinsOfDay},
        {"fewestSpinsOfADay", rank(0, &Course::fewestSpins)},
        {"lowDays", rank(0.5, &Course::lowDays)},
        {"afterDays", after}};
}
