#include "assets/AssetManager.h"
#include "core/spin/CoreUtility.h"
#include "engine/core/Json.h"
#include "engine/core/World.h"
#include "tools/simulate/AlbumTrial.h"
#include "tools/simulate/CoreMachineTest.h"
#include "tools/simulate/FirstSeeds.h"
#include "tools/simulate/PropsTrial.h"
#include "tools/simulate/RegularTrials.h"
#include "tools/simulate/SeasonTrial.h"
#include "tools/simulate/Simulation.h"
#include "tools/simulate/SocialTrial.h"

#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <optional>
#include <span>

using namespace engine;

namespace {

constexpr const char* kHelp =
    "simulate MACHINE [--spins N] [--seed S] [--bet B] [--mode MODE] [--trace]\n"
    "Spins a machine and prints how it pays, as one JSON object. With --trace one line for each spin comes before.\n"
    "simulate MACHINE --bonus STATE [--seed S] [--bet B] [--mode MODE]\n"
    "Spins until a bonus game starts, and prints all that happens in it, as one JSON object. From its seed the very\n"
    "next round starts the game again.\n"
    "simulate MACHINE --players N [--spins N] [--seed S]\n"
    "Lets new players spin, each so often or until they can't pay for it, with levels, a rising bet and the\n"
    "game's own control of returns. Prints as one JSON object how they fared.\n"
    "simulate --players N [--spins N] [--seed S]\n"
    "The same with players who go to each machine that opens: when do they meet the first board games?\n"
    "simulate --days N [--spins N] [--seed S]\n"
    "Lets so many players of each level play a day: which share of the bets comes back, and from where?\n"
    "simulate --weeks N [--spins N] [--seed S]\n"
    "The same for the missions of a week, with so many spins a day.\n"
    "simulate --missions N [--spins N] [--level L] [--seed S]\n"
    "Lets so many players of a level do the missions of a week, on three visits a day: which do they do, and after how\n"
    "many rounds?\n"
    "simulate --months N [--spins N] [--bet highest|balance] [--pays] [--seed S]\n"
    "Lets so many new players come each day for half a year: do their credits stay sane? They make the third highest\n"
    "bet, the highest, or the highest that leaves enough spins; those who pay buy a package of $9.99 each week.\n"
    "simulate --social N [--spins N] [--seed S]\n"
    "The same for tournaments and the club, from the level on from which they count.\n"
    "simulate --album N [--spins N] [--seed S]\n"
    "Lets so many players for each bet collect the older album's cards for half a year, with so many spins a day.\n"
    "simulate --season N [--spins N] [--level L] [--bet B] [--seed S]\n"
    "Lets so many players go through a season of cards, with so many spins a day: without a bet the third highest\n"
    "that their level opens, or the highest with --bet highest.\n"
    "simulate --bingo N [--spins N] [--level L] [--bet B] [--seed S]\n"
    "simulate --snakes N [--spins N] [--level L] [--bet B] [--seed S]\n"
    "The same for a run of bingo, or of snakes and ladders, whose boards come with the rolls that they need.\n"
    "simulate MACHINE --first-seeds N [--seed S]\n"
    "Finds seeds that are kind to new players, a line each. tools/simulate/seeds makes the lists of the game.\n"
    "simulate --batch FOLDER\n"
    "Writes 10,000 spins of M1 to FOLDER/Test/M1.txt, a line each.\n"
    "Modes are Normal, LongLucky, Unlucky and the others of CoreLuckyMode; states are those of SmallGameState.\n";

// For records that the game writes although nobody plays.
struct TrialFolder {
    ~TrialFolder() { std::filesystem::remove_all(path); }
    const std::filesystem::path path =
        std::filesystem::temp_directory_path() / ("zelvora-simulate-" + std::to_string(getpid()));
};

struct Command;

struct Trial {
    std::string_view option; // followed by the number of players
    Json (*play)(const Command& command);
};

struct Command {
    Simulation::Options options;
    bool isTraced = false;
    SmallGameState bonus = SmallGameState::None;
    const Trial* trial = nullptr;
    std::uint32_t players = 0;
    PlayerTrials::Regular regular{.level = 10};
    int firstSeeds = 0;
    std::string batchFolder;
};

template <Json (*play)(std::uint32_t players, std::int64_t spins, std::uint32_t seed)>
Json Play(const Command& command) {
    return play(command.players, command.options.spins, command.options.seed);
}

template <Json (*play)(const PlayerTrials::Regular& player, std::uint32_t players, std::uint32_t seed)>
Json Play(const Command& command) {
    PlayerTrials::Regular regular = command.regular;
    regular.spinsOfDay = command.options.spins;
    return play(regular, command.players, command.options.seed);
}

Json PlayNewPlayers(const Command& command) {
    const Simulation::Options& options = command.options;
    return options.machine.empty()
        ? Play<PlayerTrials::Explore>(command)
        : PlayerTrials::Spin(options.machine, command.players, options.spins, options.seed);
}

constexpr Trial kTrials[] = {
    {"--players", PlayNewPlayers},
    {"--days", Play<PlayerTrials::PlayDays>},
    {"--weeks", Play<RegularTrials::PlayWeeks>},
    {"--missions", Play<RegularTrials::PlayMissions>},
    {"--months", Play<RegularTrials::PlayMonths>},
    {"--social", Play<SocialTrial::Play>},
    {"--album", Play<AlbumTrial::Play>},
    {"--season", Play<SeasonTrial::Play>},
    {"--bingo", Play<PropsTrial::PlayBingo>},
    {"--snakes", Play<PropsTrial::PlaySnakes>},
};

template <class E>
E ReadName(const std::string& name) {
    const auto value = FromName<E>(name);
    if (!value || *value == E::Count)
        throw std::runtime_error("unknown: " + name);
    return *value;
}

void ReadBet(const std::string& bet, Command& command) {
    if (bet == "highest")
        command.regular.bets = PlayerTrials::Bets::Highest;
    else if (bet == "balance")
        command.regular.bets = PlayerTrials::Bets::Balance;
    else
        command.options.bet = command.regular.bet = std::stoull(bet);
}

Command ReadCommand(std::span<char*> arguments) {
    Command command;
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        const std::string name = arguments[i];
        const auto value = [&]() -> std::string {
            if (++i == arguments.size())
                throw std::runtime_error(name + " needs a value");
            return arguments[i];
        };
        const auto* trial = std::ranges::find(kTrials, name, &Trial::option);
        if (trial != std::end(kTrials)) {
            command.trial = trial;
            command.players = static_cast<std::uint32_t>(std::stoul(value()));
        } else if (name == "--spins")
            command.options.spins = std::stoll(value());
        else if (name == "--seed")
            command.options.seed = static_cast<std::uint32_t>(std::stoul(value()));
        else if (name == "--bet")
            ReadBet(value(), command);
        else if (name == "--trace")
            command.isTraced = true;
        else if (name == "--batch")
            command.batchFolder = value();
        else if (name == "--mode")
            command.options.mode = ReadName<CoreLuckyMode>(value());
        else if (name == "--pays")
            command.regular.pays = true;
        else if (name == "--level")
            command.regular.level = std::stoi(value());
        else if (name == "--first-seeds")
            command.firstSeeds = std::stoi(value());
        else if (name == "--bonus")
            command.bonus = ReadName<SmallGameState>(value());
        else if (name.starts_with("-") || !command.options.machine.empty())
            throw std::runtime_error("unknown: " + name);
        else
            command.options.machine = name;
    }
    const bool isForAllMachines = !command.batchFolder.empty() || command.trial;
    if (command.options.machine.empty() && !isForAllMachines)
        throw std::runtime_error("which machine?");
    return command;
}

template <class E>
Json CountsByName(const std::map<E, std::int64_t>& counts) {
    Json json = Json::object();
    for (const auto& [value, count] : counts)
        json[std::string(NameOf(value))] = count;
    return json;
}

// Rows of the window from the top, over all reels.
Json Window(const CoreSpinResult& result) {
    Json rows = Json::array();
    for (const int offset : {1, 0, -1}) {
        Json row = Json::array();
        for (int reel = 0; reel < result.Stops.size(); ++reel)
            row.push_back(result.GetStopSymbol(reel, offset).Data->name);
        rows.push_back(row);
    }
    return rows;
}

Json PayingLines(const CoreSpinResult& result) {
    Json lines = Json::array();
    if (!result.MultiLineCheckResult)
        return lines;
    for (const MultiLineMatchInfo& line : result.MultiLineCheckResult->LineWins) {
        if (line.Payout)
            lines.push_back({{"line", line.LineId}, {"row", line.Payout->id}, {"ratio", line.Reward}});
    }
    return lines;
}

Json Spin(const CoreSpinResult& result) {
    Json features = Json::array();
    for (const SmallGameState state : result.TriggedSmallGame)
        features.push_back(NameOf(state));
    return {
        {"type", NameOf(result.Type)},
        {"row", CoreUtility::GetSpinResultRowId(result)},
        {"stops", std::vector(result.Stops.begin(), result.Stops.end())},
        {"symbols", Window(result)},
        {"ratio", result.WinRatio},
        {"amount", result.WinAmount},
        {"bet", result.BetAmount},
        {"mode", NameOf(result.LuckyMode)},
        {"lines", PayingLines(result)},
        {"features", features}};
}

void PrintSpin(const CoreSpinResult& result, std::uint32_t before, std::uint32_t after) {
    static std::int64_t spin = 0;
    Json line{{"spin", ++spin}, {"seedBefore", before}, {"seedAfter", after}};
    line.update(Spin(result));
    std::puts(line.dump().c_str());
}

void PrintBonus(const Command& command) {
    Simulation simulation(command.options);
    Json spins; // of one round, also those that the game has calculated ahead
    spinFollowers.report.Add(
        &AssetManager::Instance(), [&](const CoreSpinResult& result, SmallGameState state) {
            spins.push_back({{"state", NameOf(state)}});
            spins.back().update(Spin(result));
        });
    for (std::int64_t count = 1; count <= command.options.spins; ++count) {
        spins = Json::array();
        std::optional<std::uint32_t> seed;
        const Simulation::Round round =
            simulation.PlayRound([&](const CoreSpinResult&, std::uint32_t before, std::uint32_t) {
                seed = seed.value_or(before);
            });
        const auto game = std::ranges::find(round.games, command.bonus, &Simulation::Game::state);
        if (game == round.games.end())
            continue;
        const Json summary{
            {"machine", command.options.machine},
            {"game", NameOf(command.bonus)},
            {"spinsBefore", count - 1},
            {"seed", *seed},
            {"paid", game->paid},
            {"course", game->course},
            {"spins", spins}};
        std::puts(summary.dump(2).c_str());
        return;
    }
    throw std::runtime_error("no spin has started it");
}

void Simulate(const Command& command) {
    Simulation simulation(command.options);
    const auto start = std::chrono::steady_clock::now();
    const Simulation::Totals totals = simulation.Run(command.isTraced ? PrintSpin : Simulation::Watcher());
    const double seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    const double spins = static_cast<double>(totals.spins);
    Json games = Json::object();
    for (const auto& [state, game] : totals.games) {
        games[std::string(NameOf(state))] = {
            {"return", game.paid / spins},
            {"spinsBetween", spins / static_cast<double>(game.rounds)},
            {"average", game.paid / static_cast<double>(game.rounds)},
            {"largest", game.largest}};
    }
    const Json summary{
        {"machine", command.options.machine},
        {"mode", NameOf(command.options.mode)},
        {"spins", totals.spins},
        {"returnToPlayer", totals.paid / spins},
        {"hitRate", static_cast<double>(totals.wins) / spins},
        {"nearHitRate", static_cast<double>(totals.nearHits) / spins},
        {"tiers", CountsByName(totals.tiers)},
        {"games", games},
        {"spinsPerSecond", std::llround(spins / seconds)}};
    std::puts(summary.dump().c_str());
}

} // namespace

int main(int argumentCount, char** arguments) {
    try {
        const Command command = ReadCommand({arguments + 1, arguments + argumentCount});
        const TrialFolder folder;
        World world;
        world.application.dataFolder = folder.path;
        const auto program = std::filesystem::canonical("/proc/self/exe");
        world.application.contentFolder = program.parent_path() / "content";
        AssetManager::Instance().OpenSources();
        if (!command.batchFolder.empty())
            CoreMachineTest::TestAllMachines(command.batchFolder);
        else if (command.bonus != SmallGameState::None)
            PrintBonus(command);
        else if (command.trial)
            std::puts(command.trial->play(command).dump().c_str());
        else if (command.firstSeeds > 0)
            for (const std::uint32_t seed :
                 FirstSeeds::Find(command.options.machine, command.firstSeeds, command.options.seed))
                std::printf("%u\n", seed);
        else
            Simulate(command);
        Singletons::Reset();
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n%s", error.what(), kHelp);
        return 1;
    }
}
