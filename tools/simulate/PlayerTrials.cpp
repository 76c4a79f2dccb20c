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
#include "events/AccountEvents.h"
#include "events/CreditsEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "lobby/rules/DailyBonusManager.h"
#include "lobby/rules/HourBonusManager.h"
#include "lobby/rules/MachineUnlockManager.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "progress/rules/RewardsManager.h"
#include "progress/rules/UserLevelSystem.h"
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
using PlayerTrials::Become, PlayerTrials::kDay, PlayerTrials::kWeek, PlayerTrials::Ledger, PlayerTrials::Sums;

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

void FetchGifts() {
    constexpr int kHourBonuses = 5; // the last is a turn of the wheel
    for (int i = 0; i < kHourBonuses; ++i)
        HourBonusManager::Instance().GetReward();
    PlayerTrials::FetchDailyGifts(kWeek + RandomUtility::RandomRangeWithoutRandomGenerator(0, kWeek));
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

} // namespace

void PlayerTrials::FetchDailyGifts(int days) {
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
