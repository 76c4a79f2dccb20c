#include "tools/simulate/PlayerTrials.h"

#include "activities/cashback/rules/CashBackActivity.h"
#include "ads/rules/ADSControllers.h"
#include "assets/ActivityAssetManager.h"
#include "assets/AssetManager.h"
#include "config/ActivityConfig.h"
#include "config/AdBonusConfig.h"
#include "config/AdStrategyConfig.h"
#include "config/BetOptionConfig.h"
#include "config/BetUnlockSettingConfig.h"
#include "config/GroupConfig.h"
#include "config/IAPCatalogConfig.h"
#include "config/MachineUnlockSettingConfig.h"
#include "config/NumericalInflationController.h"
#include "config/UserLevelConfig.h"
#include "core/features/RTPCtrlManager.h"
#include "events/AccountEvents.h"
#include "events/AdEvents.h"
#include "events/CreditsEvents.h"
#include "events/ProgressEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "lobby/rules/DailyBonusManager.h"
#include "lobby/rules/HourBonusManager.h"
#include "lobby/rules/MachineUnlockManager.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "missions/rules/MissionManager.h"
#include "progress/rules/RewardsManager.h"
#include "progress/rules/UserLevelSystem.h"
#include "store/rules/SaveBuyItem.h"
#include "store/rules/StoreDailyBonusManager.h"
#include "tools/simulate/NewPlayer.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/ListUtility.h"
#include "utility/RandomUtility.h"
#include "utility/StringParsing.h"

#include <filesystem>
#include <set>

using namespace engine;
using PlayerTrials::Become, PlayerTrials::Ledger, PlayerTrials::Sums;

namespace {

template <class T>
T Median(std::vector<T> values) {
    const auto middle = values.begin() + std::ssize(values) / 2;
    std::ranges::nth_element(values, middle);
    return *middle;
}

// --- new players in one machine

constexpr std::int64_t kFirstSpins = 50;
constexpr std::int64_t kReports[] = {50, 100, 200, 300, 600, 1000, 1500, 2000, 3000, 5000, 10'000};

struct Standings { // of all players after so many spins
    std::vector<std::uint64_t> credits, bets;
    std::vector<int> levels;
    int solvent = 0;

    void Add(const MachineVisit& player) {
        credits.push_back(CreditsManager::Instance().Credits());
        bets.push_back(player.Bet());
        levels.push_back(UserLevelSystem::Instance().Level());
        solvent += player.CanSpin();
    }
};

// --- explorers

// Those that are played on a place of their own.
constexpr SmallGameState kBoardGames[] = {
    SmallGameState::Cornucopia,
    SmallGameState::DeluxeVegas,
    SmallGameState::DemonHunter,
    SmallGameState::DollarRoll,
    SmallGameState::DoubleDices,
    SmallGameState::LuckyBucks,
    SmallGameState::MineCar,
    SmallGameState::TapBox,
    SmallGameState::TapScroll,
    SmallGameState::Wheel,
};
constexpr int kBoardGamesToMeet = 5;
constexpr int kSpinsAtLeast = 50; // in each machine

bool HasBoardGame() {
    return std::ranges::any_of(kBoardGames, [](SmallGameState game) {
        return MachineController::Instance().BasicConfig().HasSmallGame(game);
    });
}

bool IsBoardGame(const Simulation::Game& game) {
    return ListUtility::Contains(kBoardGames, game.state);
}

// The first open one that the player doesn't know; empty if there is none.
std::string FindNewMachine(const std::set<std::string>& known) {
    for (const MachineUnlockSettingData& machine :
         MachineUnlockSettingConfig::Instance().GetMachinesByShouldShowHandlerType(
             MachineShouldShowHandlerType::Default)) {
        if (!known.contains(machine.Key) && MachineUnlockManager::Instance().CheckMachineUnlock(machine.Key))
            return machine.Key;
    }
    return "";
}

// The spins after which the player has met each.
std::vector<std::int64_t> MeetBoardGames(std::int64_t spins, std::uint32_t seed) {
    std::vector<std::int64_t> met;
    std::set<std::string> known{"M56"}; // where the game itself begins
    std::unique_ptr<MachineVisit> player = std::make_unique<NewPlayer>("M56", seed);
    bool isWaiting = true;
    int spinsHere = 0;
    for (std::int64_t spin = 1; spin <= spins && player->CanSpin(); ++spin, ++spinsHere) {
        const bool isDone = !isWaiting && spinsHere >= kSpinsAtLeast;
        if (const std::string next = isDone ? FindNewMachine(known) : ""; !next.empty()) {
            known.insert(next);
            player = nullptr;
            player = std::make_unique<MachineVisit>(next);
            isWaiting = HasBoardGame();
            spinsHere = 0;
        }
        const Simulation::Round round = player->Spin();
        if (isWaiting && std::ranges::any_of(round.games, IsBoardGame)) {
            isWaiting = false;
            met.push_back(spin);
            if (met.size() == kBoardGamesToMeet)
                break;
        }
    }
    return met;
}

// --- days at each level

double CreditsForADollar(int level) {
    const IAPCatalogData& usual = *IAPCatalogConfig::Instance().FindIAPItemByID("3");
    const Decimal credits = NumericalInflationController::Instance().InflateCredits(
        InflatioType::IAP, Decimal::FromSingle(usual.NewCREDITS), level);
    return credits.ToSingle() / usual.Price;
}

constexpr std::int64_t kDay = 86'400; // seconds
constexpr int kWeek = 7;              // days

// What the game gives on a day to whoever has come on so many days in a row before, beside the hourly bonus.
// A feature whose gifts must be fetched has its lines.
void FetchDailyGifts(int days) {
    const NetworkTimeHelper& time = NetworkTimeHelper::Instance();
    UserBasicData& user = UserBasicData::Instance();
    user.LastDayBonusDateTime = time.GetNowTime() - std::chrono::days(1);
    user.BonusDaysType = days;
    DailyBonusManager::Instance().RefreshDayBonus();
    RewardsManager::Instance().AddReward(DailyBonusManager::Instance().Rewards(), /*merge=*/true);
    while (HourBonusManager::Instance().FreeWheelBonusCount() > 0)
        HourBonusManager::Instance().GainFreeWheelReward();

    user.StoreDailyBonusLastBonusDate = time.GetNowTimeStamp() - kDay;
    user.StoreDailyBonusAccumulatedDays = days % kWeek;
    CreditsManager::Instance().AddCredits(
        StoreDailyBonusManager::Instance().CurrentReward(), CreditsChangeSource::DailyBonus);
}

void FetchGifts() {
    constexpr int kHourBonuses = 5; // the last is a turn of the wheel
    for (int i = 0; i < kHourBonuses; ++i)
        HourBonusManager::Instance().GetReward();
    FetchDailyGifts(kWeek + RandomUtility::RandomRangeWithoutRandomGenerator(0, kWeek));
}

// False if it pays nothing.
bool WatchVideo(ADSOpenSourceType source) {
    const auto video = ADSControllerFactory::CreateADSController(source);
    video->CalculateAdCredits();
    if (video->ADSRewardCredits() == 0)
        return false;
    video->WatchAdSuccess();
    return true;
}

// What the machine offers for the next spin.
void WatchAdInMachine() {
    MachineController& machine = MachineController::Instance();
    const AdBonusData* offer = AdBonusConfig::Instance().GetBestFitAdBonusData(machine.Name());
    if (!offer)
        return;
    const bool isDoubleWin = offer->BonusType == "doubleWin";
    machine.Special = isDoubleWin ? SpecialMode::DoubleWin : SpecialMode::FreeMaxBet;
    if (isDoubleWin)
        CreditsManager::Instance().AddCredits(
            offer->BasicRewardCredits.front(), CreditsChangeSource::WatchBonusAdBonus);
    else
        machine.MaxBetButtonDown();
}

// All videos for credits that a day allows but one, which waits for a great win.
void WatchVideos() {
    UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    device.ResetRewardAdsWatchTime();
    const int limit =
        AdStrategyConfig::Instance().GetRewardADSLimit(GroupConfig::Instance().GetAdStrategyId());
    while (device.RewardADSVedioPlayTime() < limit - 1)
        WatchVideo(ADSOpenSourceType::ADSButton);
}

// What comes back, as shares of the bets.
Sums PlayDay(MachineVisit& player, int level, std::int64_t spins) {
    MachineController& machine = MachineController::Instance();
    const int bet = Become(level);
    Ledger ledger;
    FetchGifts();
    // The first day has no free spins.
    UserBasicData::Instance().RegistrationTime =
        NetworkTimeHelper::Instance().GetNowTime() - std::chrono::days(1);
    WatchVideos();
    bool hasWatchedBigWin = false;
    double special = 0; // won by spins that ads have brought
    for (std::int64_t spin = 0; spin < spins; ++spin) {
        const SpecialMode mode = machine.Special;
        const auto credits = static_cast<double>(player.Bet());
        const double paid = player.Spin().paid * credits;
        special += mode == SpecialMode::Normal ? 0 : paid;
        if (!hasWatchedBigWin && PlayedMachine::Instance().WinType > WinType::Normal)
            hasWatchedBigWin = WatchVideo(ADSOpenSourceType::BigWin);
        machine.SetBet(bet); // new levels raise it
        WatchAdInMachine();
    }
    ledger.back[CreditsChangeSource::Win] -= special;
    Sums shares{{"SpecialSpins", special / ledger.bets}};
    for (const auto& [source, credits] : ledger.back)
        shares[std::string(NameOf(source))] = credits / ledger.bets;
    return shares;
}

// --- weeks of missions

constexpr int kFirstMissions = 5; // the level that opens them
constexpr std::int64_t kSunday = 1'800'000'000 + 2 * kDay;
constexpr int kVisits = 5; // a day, with an hourly bonus before each

// Where a mission wants the player to be, or anywhere.
std::string NextMachine(const std::vector<std::string>& machines) {
    for (const MissionFreshType type : {MissionFreshType::Daily, MissionFreshType::Weekly}) {
        for (const Mission* mission : MissionManager::Instance().GetMissionListByType(type)) {
            const auto* appointed = mission->FindCountHandler<AppointMachineCountHandler>();
            if (appointed && mission->GetState() == MissionState::Doing)
                return MachineUnlockSettingConfig::Instance().GetMachineNameById(
                    appointed->AppointMachineId());
        }
    }
    return RandomUtility::RandomIndexWithoutRandomGenerator(machines);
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

constexpr int kDaysOfSeason = 26;
constexpr double kWeeksOfSeason = static_cast<double>(kDaysOfSeason) / kWeek;

// Credits of the free rewards in a season of weeks with this score. One after the other, some have more for
// those who reach them in time.
std::uint64_t PayTrack(std::int64_t scoreOfWeek) {
    constexpr int kSeason = 2101; // all have the same rewards
    const MissionManager& missions = MissionManager::Instance();
    const std::uint64_t before = CreditsManager::Instance().Credits();
    const auto pay = [&](const NewMissionTargetData& target, bool limited) {
        RewardsManager::Instance().AddReward(
            missions.GetRewardByTarget(target, /*expansive=*/false, limited), /*merge=*/false);
    };
    int begin = 0; // of the way to the next that has more
    for (const NewMissionTargetData* target : missions.GetGroupOfEvent(kSeason)->MissionTargets()) {
        if (target->Score > kWeeksOfSeason * static_cast<double>(scoreOfWeek))
            break;
        pay(*target, /*limited=*/false);
        if (target->LimitedReward == 0)
            continue;
        if ((target->Score - std::exchange(begin, target->Score)) * kWeek * kDay <=
            target->LimitedTime * scoreOfWeek)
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
    Ledger ledger;
    int score = 0;
    for (int visit = 0; visit < kWeek * kVisits; ++visit) {
        World::Current().clock.SetUtc((kSunday + visit * kDay / kVisits) * 1000);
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
    const double track = static_cast<double>(PayTrack(score)) / kWeeksOfSeason;
    using enum CreditsChangeSource;
    return {
        {DailyMission, ledger.back[DailyMission] / ledger.bets},
        {WeeklyMission, ledger.back[WeeklyMission] / ledger.bets},
        {Pass, track / ledger.bets}};
}

// --- cash back

// Who collects cash back at once during one of its events, and has the ticket: as a share of the bets of all
// days.
double PlayCashBack(
    const ActivityData& row,
    const std::vector<std::string>& machines,
    int level,
    std::int64_t spins,
    std::uint32_t seed) {
    constexpr std::int64_t kSchedule = 182; // days until all events come again
    if (level < row.LevelLimit)
        return 0;
    std::string machine = machines[seed % machines.size()];
    if (row.ActivityValue == CashBackActivity::kBonusGames) { // only some count
        const std::vector<int> ids = StringUtility::ParseToArray<int>(row.Param);
        machine = MachineUnlockSettingConfig::Instance().GetMachineNameById(ids[seed % ids.size()]);
    }
    NewPlayer player(machine, seed, seed);
    AssetManager::Instance().OpenSources(); // which this player's game has not done yet
    const int bet = Become(level);
    PlayerTrials::Download(row.BundleName);
    CashBackActivity event(row);
    event.OpenActivity();
    UserBasicData::Instance().CashBackIsPayed = true;
    Ledger ledger;
    const std::int64_t days = (row.EndDate - row.StartDate) / kDay;
    for (std::int64_t spin = 0; spin < spins * days; ++spin) {
        player.Spin();
        MachineController::Instance().SetBet(bet);
        if (!event.CouldCollect())
            CashBackActivity::Collect();
    }
    return ledger.back[CreditsChangeSource::CashBackActivity] / ledger.bets * static_cast<double>(days) /
        kSchedule;
}

// --- half a year

constexpr int kReportedDays[] = {1, 7, 30, 90, 180};

struct Course {                     // of one player
    std::map<int, int> levels;      // after so many days
    std::map<int, double> balances; // likewise, in the highest bets that the level opens
    int lowDays = 0;                // with less than 50 of these at some time
    int dryDays = 0;                // with less than one: the most in a row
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
}

// Nobody bets what he doesn't have. Who bets by his balance keeps enough for a quarter of the day.
void ChooseBet(const PlayerTrials::Regular& player) {
    MachineController& machine = MachineController::Instance();
    machine.MaxBetButtonDown();
    int index = machine.GameData().BetIndex();
    std::int64_t spins = 1;
    if (player.bets == PlayerTrials::Bets::Usual)
        index = std::max(index - PlayerTrials::kBelowHighest, 0);
    else if (player.bets == PlayerTrials::Bets::Balance)
        spins = std::max<std::int64_t>(player.spinsOfDay / 4, 100);
    const std::uint64_t affordable = CreditsManager::Instance().Credits() / static_cast<std::uint64_t>(spins);
    const std::vector<std::uint64_t>& bets = machine.GameData().BetOptions();
    while (index > 0 && bets[static_cast<std::size_t>(index)] > affordable)
        --index;
    machine.SetBet(index);
}

// Answers with the lowest balance. Missions add to the score.
double PlayVisit(MachineVisit& player, const PlayerTrials::Regular& habits, int& score) {
    constexpr int kSpinsBetweenLooks = 10; // at credits and missions
    double lowest = std::numeric_limits<double>::max();
    for (std::int64_t spin = 0; spin < habits.spinsOfDay / kVisits; ++spin) {
        if (spin % kSpinsBetweenLooks == 0 || !player.CanSpin()) {
            if (UserLevelSystem::Instance().Level() >= kFirstMissions)
                score += CollectMissions();
            ChooseBet(habits);
            lowest = std::min(lowest, Balance());
        }
        if (!player.CanSpin())
            break;
        player.Spin();
    }
    return lowest;
}

Course PlayHalfYear(
    const PlayerTrials::Regular& habits, const std::vector<std::string>& machines, std::uint32_t seed) {
    constexpr int kPayday = 3; // of the week
    std::unique_ptr<MachineVisit> player = std::make_unique<NewPlayer>("M56", seed);
    AssetManager::Instance().OpenSources(); // which this player's game has not done yet
    MissionManager::Instance().Init();
    Course course;
    int score = 0, dryDays = 0;
    for (int day = 0; day < *std::rbegin(kReportedDays); ++day) {
        double lowest = std::numeric_limits<double>::max();
        for (int visit = 0; visit < kVisits; ++visit) {
            World::Current().clock.SetUtc((kSunday + (day * kVisits + visit) * kDay / kVisits) * 1000);
            player = nullptr;
            if (visit == 0) {
                TovrelEventManager::instance().Raise(UserDataLoadEvent()); // for the missions of the day
                FetchDailyGifts(day);
                TovrelEventManager::instance().Raise(DailyBonusGetEvent());
                if (habits.pays && day % kWeek == kPayday)
                    BuyPackage();
                if ((day + 1) % kDaysOfSeason == 0)
                    PayTrack(std::llround(std::exchange(score, 0) / kWeeksOfSeason));
            }
            HourBonusManager::Instance().GetReward();
            player = std::make_unique<MachineVisit>(NextMachine(machines));
            lowest = std::min(lowest, PlayVisit(*player, habits, score));
        }
        course.lowDays += lowest < 50;
        dryDays = lowest < 1 ? dryDays + 1 : 0;
        course.dryDays = std::max(course.dryDays, dryDays);
        if (ListUtility::Contains(kReportedDays, day + 1)) {
            course.levels[day + 1] = UserLevelSystem::Instance().Level();
            course.balances[day + 1] = Balance();
        }
    }
    return course;
}

} // namespace

PlayerTrials::Ledger::Ledger() {
    TovrelEventManager::instance().AddListener(this, &Ledger::Add);
}

void PlayerTrials::Ledger::Add(const CreditsChangeEvent& event) {
    if (event.Source == CreditsChangeSource::Spin)
        bets -= static_cast<double>(event.ChangeValue);
    else
        back[event.Source] += static_cast<double>(event.ChangeValue);
}

std::vector<std::string> PlayerTrials::MachinesForAll() {
    std::vector<std::string> names;
    for (const MachineUnlockSettingData& machine :
         MachineUnlockSettingConfig::Instance().GetMachinesByShouldShowHandlerType(
             MachineShouldShowHandlerType::Default)) {
        if (machine.MapMachineType != MapMachineType::Vip) // these offer other bets
            names.push_back(machine.Key);
    }
    return names;
}

int PlayerTrials::Become(int level) {
    constexpr std::uint64_t kManyBets = 100'000;
    const auto next =
        static_cast<float>(UserLevelConfig::Instance().GetLevelDataByLevel(level + 1).RequiredXP);
    const float progress = static_cast<float>(RandomUtility::RandomRangeWithoutRandomGenerator(0, 100)) / 100;
    UserBasicData& user = UserBasicData::Instance();
    user.SetUserLevelData({static_cast<float>(level), next * progress}, /*save=*/false);
    TovrelEventManager::instance().Raise(UserDataLoadEvent());

    MachineController& controller = MachineController::Instance();
    controller.MaxBetButtonDown();
    const int bet = controller.GameData().BetIndex() - kBelowHighest;
    controller.SetBet(bet);
    user.SetCredits(controller.GameData().BetAmount() * kManyBets, /*save=*/false);
    return bet;
}

void PlayerTrials::Download(const std::string& bundle) {
    const std::filesystem::path file = ActivityAssetManager::GetActivityAssetFilePath(bundle);
    std::filesystem::create_directories(file.parent_path());
    std::filesystem::copy_file(
        World::Current().application.contentFolder + "/server/events/Android/" + bundle,
        file,
        std::filesystem::copy_options::overwrite_existing);
}

std::uint64_t PlayerTrials::BetOf(int level, int belowHighest) {
    const std::vector<std::uint64_t> bets = BetOptionConfig::Instance().GetMachineBetOptions("M1");
    const auto highest = std::ranges::find(bets, BetUnlockSettingConfig::Instance().GetMaxBet("M1", level));
    return *(highest - std::min<std::ptrdiff_t>(belowHighest, highest - bets.begin()));
}

std::uint64_t PlayerTrials::Regular::Bet() const {
    return bet > 0 ? bet
                   : BetOf(UserLevelSystem::Instance().Level(), bets == Bets::Highest ? 0 : kBelowHighest);
}

Json PlayerTrials::Means(const std::vector<Sums>& players) {
    Sums means;
    std::map<std::string, int> counts;
    for (const Sums& player : players) {
        for (const auto& [name, value] : player) {
            means[name] += value;
            ++counts[name];
        }
    }
    for (auto& [name, value] : means)
        value /= name.ends_with("after days") ? counts[name] : static_cast<double>(players.size());
    return means;
}

Json PlayerTrials::Spin(
    const std::string& machine, std::uint32_t players, std::int64_t spins, std::uint32_t seed) {
    std::map<std::int64_t, Standings> standings;
    std::vector<double> firstReturns;
    for (std::uint32_t i = 0; i < players; ++i) {
        NewPlayer player(machine, seed + i);
        double paid = 0;
        for (std::int64_t spin = 1; spin <= spins; ++spin) {
            const double won = player.CanSpin() ? player.Spin().paid : 0;
            paid += spin <= kFirstSpins ? won : 0;
            if (spin == spins || ListUtility::Contains(kReports, spin))
                standings[spin].Add(player);
        }
        firstReturns.push_back(paid / kFirstSpins);
    }
    Json after = Json::object();
    for (const auto& [spin, all] : standings) {
        after[std::to_string(spin)] = {
            {"haveCreditsLeft", static_cast<double>(all.solvent) / players},
            {"credits", Median(all.credits)},
            {"level", Median(all.levels)},
            {"bet", Median(all.bets)}};
    }
    return {
        {"machine", machine},
        {"players", players},
        {"returnOfFirst50Spins", Median(firstReturns)},
        {"afterSpins", after}};
}

Json PlayerTrials::Explore(std::uint32_t players, std::int64_t spins, std::uint32_t seed) {
    std::vector<std::int64_t> met[kBoardGamesToMeet];
    for (std::uint32_t i = 0; i < players; ++i) {
        const std::vector<std::int64_t> games = MeetBoardGames(spins, seed + i);
        for (std::size_t game = 0; game < games.size(); ++game)
            met[game].push_back(games[game]);
    }
    Json games = Json::array();
    for (const std::vector<std::int64_t>& those : met) {
        games.push_back({{"players", static_cast<double>(those.size()) / players}});
        if (!those.empty())
            games.back()["spins"] = Median(those);
    }
    return {{"players", players}, {"boardGames", games}};
}

Json PlayerTrials::PlayWeeks(std::uint32_t players, std::int64_t spinsOfDay, std::uint32_t seed) {
    constexpr int kLevels = 100;
    Download("new_mission1");
    const std::vector<std::string> machines = MachinesForAll();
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

Json PlayerTrials::PlayDays(std::uint32_t players, std::int64_t spins, std::uint32_t seed) {
    constexpr int kLevels = 100; // of the table
    const std::vector<std::string> machines = MachinesForAll();
    ActivityConfig::Instance().LoadData();
    const std::vector<ActivityData> cashBack =
        ActivityConfig::Instance().GetActivitiesByType(ActivityType::CashBack);
    Json levels = Json::array();
    for (int level = 1; level <= kLevels; ++level) {
        Sums shares;
        Json row{{"level", level}};
        for (std::uint32_t i = 0; i < players; ++i, ++seed) {
            NewPlayer player(machines[seed % machines.size()], seed, seed);
            PlayDay(player, level, spins); // the control of returns remembers it
            for (const auto& [source, share] : PlayDay(player, level, spins))
                shares[source] += share / players;
            row["bet"] = player.Bet();
        }
        for (const ActivityData& event : cashBack)
            shares["CashBackActivity"] += PlayCashBack(event, machines, level, spins, seed + event.ID);
        row["dollar"] = CreditsForADollar(level);
        row["shares"] = shares;
        levels.push_back(row);
    }
    return {{"players", players}, {"spins", spins}, {"levels", levels}};
}

Json PlayerTrials::PlayMonths(const Regular& habits, std::uint32_t players, std::uint32_t seed) {
    Download("new_mission1");
    const std::vector<std::string> machines = MachinesForAll();
    std::vector<Course> courses;
    for (std::uint32_t i = 0; i < players; ++i)
        courses.push_back(PlayHalfYear(habits, machines, seed + i));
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
        {"spinsOfDay", habits.spinsOfDay},
        {"lowDays", rank(0.5, &Course::lowDays)},
        {"dryDaysInARow", rank(1, &Course::dryDays)},
        {"afterDays", after}};
}
