#include "tools/content/PreparedSpins.h"

#include "core/spin/CoreMultiLineChecker.h"
#include "core/spin/CoreUtility.h"
#include "core/spin/MachineConfig.h"
#include "core/spin/RewardResultConfig.h"
#include "engine/core/Files.h"
#include "engine/core/World.h"
#include "framework/Singletons.h"
#include "tools/content/Files.h"
#include "utility/LCG.h"
#include "utility/NumberText.h"
#include "utility/RandomUtility.h"

#include <fnmatch.h>

#include <filesystem>
#include <stdexcept>

namespace fs = std::filesystem;

namespace content {
namespace {

// How many stops stand for one outcome. Players would notice if losses looked alike; a prime, since numbers
// of the generator that follow each other share the remainders of small powers of two.
constexpr int kMostStops = 199;

constexpr const char* kPayoutColumns = "id\treward\toverallHit\tfreeSpinOverallHit\n";
constexpr const char* kNearHitColumns = "id\treward\toverallHit\n";
constexpr const char* kResultColumns =
    "payoutId\tnearHitId\tpayoutReward\tnearHitReward\treel1\treel2\treel3\n";

// A machine opens only with all its sheets, so it first gets these without rows.
const std::map<std::string, std::string> kEmptySheets = {
    {PayoutDistConfig::Name, kPayoutColumns},
    {PayoutDistConfig::LuckySheetName, kPayoutColumns},
    {PayoutDistConfig::UnluckySheetName, kPayoutColumns},
    {NearHitDistConfig::Name, kNearHitColumns},
    {NearHitDistConfig::LuckySheetName, kNearHitColumns},
    {RewardResultConfig::Name, kResultColumns},
};

// The first row of the payouts that a line shows, and what all lines pay together. So rare rows, with which
// bonus games and jackpots begin, come up as often as on the reels.
using Outcome = std::pair<int, float>;

Outcome OutcomeOf(const CoreMultiLineCheckResult::Infos& lines, float reward) {
    const auto first = std::ranges::min_element(lines, {}, [](const auto& line) { return line.Payout->id; });
    return {first->Payout->id, reward};
}

// All stops of the reels by what they show. Beside a win the lines that don't pay don't matter.
struct Outcomes {
    using Stops = std::vector<StopIndexes>;
    std::map<Outcome, Stops> wins, nearHits;
    Stops losses;
    int count = 0;

    float ShareOf(const Stops& stops) const {
        return static_cast<float>(stops.size()) / static_cast<float>(count);
    }
};

Outcomes FindOutcomes(const MachineConfig& config) {
    const CoreMultiLineChecker checker(config);
    const auto length = [&](int reel) { return config.ReelConfig.GetSingleReel(reel).SymbolCount(); };
    Outcomes outcomes;
    outcomes.count = length(0) * length(1) * length(2);
    for (int i = 0; i < outcomes.count; ++i) {
        const StopIndexes stops = {i % length(0), i / length(0) % length(1), i / (length(0) * length(1))};
        const CoreMultiLineCheckResult result = checker.CheckResultWithStopIndexes(stops);
        if (result.Type == SpinResultType::Win)
            outcomes.wins[OutcomeOf(result.LineWins, result.PayoutReward)].push_back(stops);
        else if (result.Type == SpinResultType::NearHit)
            outcomes.nearHits[OutcomeOf(result.NearHitInfos, result.NearHitReward)].push_back(stops);
        else
            outcomes.losses.push_back(stops);
    }
    return outcomes;
}

template <class... Cells>
std::string Row(Cells... cells) {
    std::string row;
    ((row += (row.empty() ? "" : "\t") + NumberText::Write(cells)), ...);
    return row + "\n";
}

std::string ListResults(const Outcomes& outcomes) {
    std::string rows = kResultColumns;
    LCG generator(CoreDefine::DefaultMachineRandSeed); // the same stops in every build
    const auto list = [&](int payout, int nearHit, float reward, float nearHitReward, const auto& all) {
        for (const StopIndexes& stops : RandomUtility::RollList(generator, all, kMostStops))
            rows += Row(payout, nearHit, reward, nearHitReward, stops[0], stops[1], stops[2]);
    };
    list(0, 0, 0, 0, outcomes.losses);
    int id = 0;
    for (const auto& [outcome, stops] : outcomes.wins)
        list(++id, 0, outcome.second, 0, stops);
    id = 0;
    for (const auto& [outcome, stops] : outcomes.nearHits)
        list(0, ++id, 0, outcome.second, stops);
    return rows;
}

// By name. None for machines of other kinds. Throws std::runtime_error for a workbook that nobody can play.
std::map<std::string, std::string>
MakeSheets(const std::string& machine, const engine::Content::Reader& reader) {
    engine::World world;
    const struct End {
        ~End() { Singletons::Reset(); }
    } end;
    const std::string workbook = "Excels/Machine/" + machine + "_";
    world.content.SetReader([&](const std::string& path) {
        for (const auto& [sheet, columns] : kEmptySheets) {
            if (path == workbook + sheet + ".tsv")
                return std::optional(columns);
        }
        return reader(path);
    });
    const BasicConfig basic(world.content.Find<BasicSheet>(workbook + BasicConfig::Name + ".tsv"));
    if (!basic.HasPreparedStops())
        return {};

    if (basic.ReelCount != 3)
        throw std::runtime_error("ReelCount: machines of this MultiLineMethod have three reels");
    const MachineConfig config(machine);
    const Outcomes outcomes = FindOutcomes(config);
    float wins = 0, returned = 0; // if every stop were as likely as any other
    for (const auto& [outcome, stops] : outcomes.wins) {
        wins += outcomes.ShareOf(stops);
        returned += outcomes.ShareOf(stops) * outcome.second;
    }
    if (basic.ShouldNormalizeBetAmount())
        returned /= static_cast<float>(config.PaylineConfig()->PaylineCount());

    // Wins become more or less frequent, all by the same factor; near hits and losses share the rest as
    // before.
    std::map<std::string, std::string> sheets = kEmptySheets;
    const auto fill = [&](const char* key, const char* payouts, const char* nearHits) {
        const float factor = basic.GetFloatValueFromKey(key) / returned;
        if (!(factor > 0 && factor * wins < 1))
            throw std::runtime_error(
                std::string(key) + ": evenly turning reels return " + NumberText::Write(returned) +
                " and win " + NumberText::Write(wins) +
                " of all spins; no change of these odds returns what is asked for");
        int id = 0;
        for (const auto& [outcome, stops] : outcomes.wins) {
            const float share = outcomes.ShareOf(stops);
            sheets[payouts] += Row(++id, outcome.second, share * factor, share);
        }
        if (!nearHits)
            return;
        const float rest = (1 - factor * wins) / (1 - wins);
        id = 0;
        for (const auto& [outcome, stops] : outcomes.nearHits)
            sheets[nearHits] += Row(++id, outcome.second, outcomes.ShareOf(stops) * rest);
    };
    fill("ReturnToPlayer", PayoutDistConfig::Name, NearHitDistConfig::Name);
    fill("LuckyReturnToPlayer", PayoutDistConfig::LuckySheetName, NearHitDistConfig::LuckySheetName);
    fill("UnluckyReturnToPlayer", PayoutDistConfig::UnluckySheetName, nullptr);
    sheets[RewardResultConfig::Name] = ListResults(outcomes);
    return sheets;
}

} // namespace

void PrepareSpins(const Folders& folders, Assets& assets, std::vector<std::string>& problems) {
    const std::string rules = Fingerprint(folders.project + "/src/core/spin") +
        Fingerprint(folders.project + "/tools/content") + Fingerprint(folders.content + "/schema.txt");
    const Assets written = assets;
    for (const auto& [resource, file] : written) {
        if (fnmatch("Excels/Machine/*_Basic.tsv", resource.c_str(), 0) != 0)
            continue;
        const std::string workbook = resource.substr(0, resource.rfind('_') + 1);
        const std::size_t folder = workbook.rfind('/') + 1;
        const std::string machine = workbook.substr(folder, workbook.size() - 1 - folder);
        std::string inputs = rules;
        for (auto sheet = written.lower_bound(workbook);
             sheet != written.end() && sheet->first.starts_with(workbook);
             ++sheet)
            inputs += Fingerprint(sheet->second);

        const std::string out = folders.made + "/workbooks/" + machine;
        if (engine::ReadFile(out + ".made") != inputs) {
            fs::remove(out + ".made");
            fs::remove_all(out);
            try {
                for (const auto& [sheet, text] : MakeSheets(machine, ReaderOf(written)))
                    WriteFile(out + "/" + sheet + ".tsv", text);
                WriteFile(out + ".made", inputs);
            } catch (const std::runtime_error& error) {
                problems.push_back(file + ": " + error.what());
            }
        }
        for (const std::string& sheet : ListFiles(out)) {
            const auto [place, isNew] = assets.emplace(workbook + sheet, out + "/" + sheet);
            if (!isNew)
                problems.push_back(place->second + ": this sheet is computed from the others; delete it");
        }
    }
}

} // namespace content
