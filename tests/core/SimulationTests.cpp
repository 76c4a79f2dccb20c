/*
 * Simulates shipped machines and judges them from outside: by payout rules written a second time
 * here, by their return and the frequency of rows over many spins, and by whether equal seeds give
 * equal results. A Simulation is set up with a machine and, where needed, a number of spins and a
 * seed; Run returns totals and can hand each spin to a callback along with the seed after it.
 * PlainRules recomputes the ratio of a spin from symbol names and the config tables. The last test
 * covers the text file of the batch run.
 */
#include "tools/simulate/Simulation.h"

#include "assets/AssetManager.h"
#include "engine/core/Files.h"
#include "tests/TestContent.h"
#include "tests/TestGame.h"
#include "tools/simulate/CoreMachineTest.h"

#include <gtest/gtest.h>

#include <cmath>
#include <set>
#include <sstream>

namespace {

// The machines as they ship.
struct MachineSpins : testing::Test {
    MachineSpins() {
        game.world.application.contentFolder = BUILD_FOLDER "/content";
        AssetManager::Instance().OpenSources();
    }
    TestGame game;
};

constexpr const char* kMachines[] = {
    "M1", "M3", "M4", "M7", "M8", "M9", "M16", "M21", "M28", "M56", "M61", "M65", "M67", "M81", "M87"};

// What a spin pays by the tables as a designer reads them: symbols by name, line by line and row by row. It
// shares no code with the checkers.
class PlainRules {
public:
    // Collects the symbols of each reel from top to bottom and skips blank cells, so reels can
    // differ in length. The config is kept by reference and has to outlive the rules.
    explicit PlainRules(const MachineConfig& config) : _config(config) {
        for (int reel = 1; reel <= 9; ++reel) {
            const std::string column = "reel" + std::to_string(reel);
            Names& symbols = _reels.emplace_back();
            for (const ReelData& row : config.ReelConfig.Sheet().DataArray) {
                if (const auto name = GetCell<std::string>(row, column); !name.empty())
                    symbols.push_back(name);
            }
        }
    }

    // In multiples of the bet on a line.
    float RatioOf(const CoreSpinResult& result) const {
        Names middle;
        for (const CoreSymbol& symbol : result.SymbolList)
            middle.push_back(symbol.Data->name);
        if (!_config.BasicConfig.IsMultiLine)
            return RatioOf(middle, 0) * TokensOnLine(result);

        float sum = 0;
        for (const PaylineConfig::Line& line : _config.PaylineConfig()->PaylineList()) {
            Names shown;
            for (int reel = 0; reel < line.Offsets.size(); ++reel) {
                // On machines with several rows an offset of 1 marks a reel as part of the line,
                // which then shows its middle symbol. Elsewhere the offset is the row, counted
                // from the middle.
                if (!_config.BasicConfig.IsMultiRowMachine)
                    shown.push_back(NameAt(result, reel, line.Offsets[reel]));
                else if (line.Offsets[reel] == 1)
                    shown.push_back(middle[reel]);
            }
            sum += RatioOf(shown, line.Id, line.IsShifted() ? Names() : Window(result));
        }
        return sum;
    }

    // On machines with one line some symbols multiply the next win as well, by their number on it.
    float NextMultiplierOf(const CoreSpinResult& result) const {
        // Two such symbols in a win double the next spin. A loss gives 1, so nothing builds up
        // over several spins.
        if (_config.BasicConfig.IsMultiLine || result.Type != SpinResultType::Win)
            return 1;
        const auto count = std::ranges::count_if(result.SymbolList, [](const CoreSymbol& symbol) {
            return symbol.Data->symbolType == SymbolType::Cherry;
        });
        return std::max(1.0f, static_cast<float>(count));
    }

private:
    using Names = std::vector<std::string>;

    std::string NameAt(const CoreSpinResult& result, int reel, int offset) const {
        // A result with its own grid is preferred to the strips. Its rows start at 0, so offset -1
        // is index 0.
        if (!result.ReelSymbolList.empty())
            return result.ReelSymbolList[reel][offset + 1].Data->name;
        const Names& symbols = _reels[reel];
        // Adding the size keeps the row above the first one in range: stop 0 and offset -1 on a
        // strip of 22 give 21.
        return symbols[(result.Stops[reel] + offset + symbols.size()) % symbols.size()];
    }

    Names Window(const CoreSpinResult& result) const {
        Names window;
        for (int reel = 0; reel < result.Stops.size(); ++reel) {
            for (const int offset : {-1, 0, 1})
                window.push_back(NameAt(result, reel, offset));
        }
        return window;
    }

    // Symbols that count wherever they lie do so for the line in the middle, which has the window.
    float RatioOf(const Names& line, int payline, const Names& window = {}) const {
        // The first row that fits decides, so the order of the table matters. A row without
        // paylines holds for each line.
        for (const PimRow& row : _config.GetPayoutConfig(CoreLuckyMode::Normal)->Rows()) {
            const std::vector<int>& lines = row.Payout->paylines;
            if (!lines.empty() && std::ranges::find(lines, payline) == lines.end())
                continue;
            if (row.Payout->payoutType == PayoutType::UnOrdered) {
                // The number has to match exactly: four such symbols don't pay a row for three.
                if (std::ranges::count(window, row.Payout->symbols.front()) == row.Payout->count)
                    return row.Payout->ratio;
                continue;
            }
            const Names matching = Matching(*row.Payout, line);
            // A fixed row pays its ratio as it stands, even with wilds in the line.
            if (!matching.empty())
                return row.Payout->ratio * (row.Payout->isFixed ? 1 : MultiplierOf(matching));
        }
        return 0;
    }

    // The symbols of the line that take part in the row; none if it doesn't pay.
    Names Matching(const PayoutData& row, const Names& line) const {
        // The line has to equal the row name by name, so wilds don't stand in for other symbols
        // here.
        if (row.payoutType == PayoutType::Ordered)
            return row.symbols == line ? line : Names();
        const std::size_t reels = line.size() == 4 ? 3 : line.size(); // the fourth only multiplies
        Names matching;
        // With Seven, Blank, Seven and a row for two Sevens, Start stops at the Blank with one
        // match and doesn't pay, while types without that rule go on and find two.
        for (std::size_t reel = 0; reel < reels; ++reel) {
            if (std::ranges::any_of(
                    row.symbols, [&](const auto& wanted) { return Fits(line[reel], wanted); }))
                matching.push_back(line[reel]);
            else if (row.payoutType == PayoutType::Start)
                break;
        }
        if (std::ssize(matching) < row.count)
            return {};
        // Appended after the count has been checked, so the fourth symbol can multiply a win but
        // not complete one.
        matching.insert(matching.end(), line.begin() + reels, line.end());
        return matching;
    }

    bool Fits(const std::string& shown, const std::string& wanted) const {
        // A WildAdd stands for whatever is wanted, a Wild just for the seven and bar types.
        const SymbolType type = TypeOf(wanted);
        const bool isCommon =
            type == SymbolType::Seven || type == SymbolType::Bar || type == SymbolType::SevenBar;
        return shown == wanted || TypeOf(shown) == SymbolType::WildAdd ||
            (TypeOf(shown) == SymbolType::Wild && isCommon);
    }

    // They lie on symbols and multiply whatever the line wins.
    float TokensOnLine(const CoreSpinResult& result) const {
        int product = 1;
        // A token counts only when its reel has stopped exactly on it; without one the factor is
        // 1.
        for (const CoreCollectData& token : result.CollectDataList) {
            if (token.StopIndex == result.Stops[token.ReelIndex] &&
                TypeOf(token.CollectSymbol) == SymbolType::Collection2)
                product *= _config.SymbolConfig.GetSymbolData(token.CollectSymbol)->multiplier;
        }
        return static_cast<float>(product);
    }

    float MultiplierOf(const Names& symbols) const {
        // Wilds multiply and WildAdds add up: 2 and 3 make 6 as the former and 5 as the latter. If
        // both are there, only the sum is used.
        int product = 1, sum = 0;
        for (const std::string& symbol : symbols) {
            const int multiplier = _config.SymbolConfig.GetSymbolData(symbol)->multiplier;
            product *= TypeOf(symbol) == SymbolType::Wild ? multiplier : 1;
            sum += TypeOf(symbol) == SymbolType::WildAdd ? multiplier : 0;
        }
        return static_cast<float>(sum > 0 ? sum : product);
    }

    SymbolType TypeOf(const std::string& symbol) const {
        return _config.SymbolConfig.GetSymbolData(symbol)->symbolType;
    }

    const MachineConfig& _config;
    std::vector<Names> _reels; // what is on each
};

TEST_F(MachineSpins, PayExactlyWhatTheirReelsShow) {
    for (const char* machine : kMachines) {
        SCOPED_TRACE(machine);
        Simulation simulation({.machine = machine, .spins = 5'000});
        std::set<float> seen;
        float multiplier = 1;
        std::optional<PlainRules> rulesOfMachine;
        // The rules are built with the first spin, since the config is reached through a result.
        simulation.Run([&](const CoreSpinResult& result, std::uint32_t, std::uint32_t) {
            if (!rulesOfMachine)
                rulesOfMachine.emplace(result.Config());
            const PlainRules& rules = *rulesOfMachine;
            const float ratio = rules.RatioOf(result);
            // Uses the multiplier left by the spin before; the one for the next spin is taken
            // afterwards, or a win would multiply itself. The cast below drops fractions of a
            // credit.
            const double amount = ratio * multiplier * static_cast<double>(result.NormalizedBetAmount());
            multiplier = rules.NextMultiplierOf(result);
            ASSERT_EQ(result.WinAmount, static_cast<std::uint64_t>(amount)) << result.ToString();
            ASSERT_EQ(result.Type == SpinResultType::Win, ratio > 0) << result.ToString();
            seen.insert(ratio);
        });
        EXPECT_GT(seen.size(), 10u) << "wins of many kinds come up";
    }
}

TEST_F(MachineSpins, ReturnWhatTheirDesignersWant) {
    for (const char* machine : kMachines) {
        const Simulation::Totals totals = Simulation({.machine = machine, .spins = 40'000}).Run();
        // Accepts 0.82 to 1.02, as 40,000 spins still leave a good deal to chance.
        EXPECT_NEAR(totals.paid / static_cast<double>(totals.spins), 0.92, 0.1) << machine;
    }
}

TEST_F(MachineSpins, StartTheBonusGameThatTheMachineIsMadeFor) {
    using enum SmallGameState;
    // The first pair gives the list its element type, which the braces after it are converted to.
    for (const auto& [machine, game] :
         {std::pair("M2", FreeSpin), {"M10", Wheel},        {"M12", FreeSpin},       {"M13", FixWild},
          {"M17", FreeSpin},         {"M19", SwitchSymbol}, {"M20", TapBox},         {"M22", Rewind},
          {"M26", MultiFixWild},     {"M40", TapBox},       {"M53", TapScroll},      {"M55", FreeSpin},
          {"M56", DollarRoll},       {"M65", LuckyBucks},   {"M67", DoubleDices},    {"M72", TapBox},
          {"M73", TapBox},           {"M76", FixWild},      {"M59", RandomSpin},     {"M66", ReSpinRatio},
          {"M68", NinelineReSpin},   {"M70", BonusRespin},  {"M75", NinelineReSpin}, {"M81", DeluxeVegas},
          {"M87", DemonHunter},      {"M90", FreeSpin},     {"M91", MineCar},        {"M92", Cornucopia}}) {
        Simulation::Totals totals = Simulation({.machine = machine, .spins = 10'000}).Run();
        EXPECT_GT(totals.games[game].paid, 0) << machine;
    }
}

TEST_F(MachineSpins, ShowEachRowAsOftenAsItsOddsSay) {
    for (const char* machine : {"M1", "M4"}) { // of one line: others draw what lines pay together
        constexpr int kSpins = 200'000;
        // Counts by the address of a row, so the tables checked below have to be those of the
        // machine that spun, which the simulation keeps alive.
        std::map<const PimRow*, int> shown;
        const MachineConfig* config = nullptr;
        Simulation simulation({.machine = machine, .spins = kSpins});
        simulation.Run([&](const CoreSpinResult& result, std::uint32_t, std::uint32_t) {
            config = &result.Config();
            ++shown[result.Row];
        });
        const auto check = [&](const BasePimConfig& table) {
            for (std::size_t i = 0; i < table.Rows().size(); ++i) {
                const PimRow& row = table.Rows()[i];
                const float expected = kSpins * table.OverallHitArray()[i];
                // The standard deviation of such a count is at most the root of its expected
                // value, and four times that is allowed: 10,000 expected hits may miss by 400. A
                // row with chance 0 must not show up at all.
                EXPECT_NEAR(shown[&row], expected, 4 * std::sqrt(expected)) << machine << " " << row.Data->id;
            }
        };
        check(*config->GetPayoutConfig(CoreLuckyMode::Normal));
        check(*config->GetNearHitConfig(CoreLuckyMode::Normal));
    }
}

// Players could end the game until chance gives them a better round.
TEST_F(MachineSpins, WinWhatTheirSeedSays) {
    for (const std::string& machine : AllMachines()) {
        const auto play = [&](std::uint32_t chance) {
            Simulation simulation({.machine = machine, .secondsOfSpin = 0});
            // Gives the other generators a different seed per call while the machine keeps its
            // own. Equal wins then show that these rounds don't depend on them.
            RandomUtility::SeedAllOthers(chance);
            std::vector<double> wins;
            for (int round = 0; round < 2'000; ++round)
                wins.push_back(simulation.PlayRound().paid);
            return wins;
        };
        EXPECT_EQ(play(1), play(2)) << machine;
    }
}

TEST_F(MachineSpins, GoOnWhereTheirSeedWasSaved) {
    std::vector<std::string> whole, parts;
    std::uint32_t seed = 0;
    // Makes a callback that appends to the given list and remembers the seed after the latest
    // spin.
    const auto note = [&](std::vector<std::string>& list) {
        return [&](const CoreSpinResult& result, std::uint32_t, std::uint32_t after) {
            list.push_back(result.ToString());
            seed = after;
        };
    };
    Simulation({.machine = "M1", .spins = 200}).Run(note(whole));
    Simulation({.machine = "M1", .spins = 77}).Run(note(parts));
    // 77 and 123 make up the 200 of the whole run. The seed is the one after spin 77, as the
    // second run has overwritten what the first left.
    Simulation({.machine = "M1", .spins = 123, .seed = seed}).Run(note(parts));
    EXPECT_EQ(whole, parts);
}

// A line of the batch test with # for each number and without its symbols.
std::string ShapeOf(const std::string& line) {
    std::string shape;
    bool isInList = false;
    for (const char letter : line) {
        // The flag is cleared before a letter is appended and set after it, so both brackets stay:
        // "id:12.5, stopIds:(3,4)" becomes "id:#, stopIds:()".
        isInList = isInList && letter != ')';
        // The cast is needed because isdigit is undefined for negative values. A point counts as
        // part of a number.
        const bool isNumber = std::isdigit(static_cast<unsigned char>(letter)) || letter == '.';
        if (!isInList && !(isNumber && shape.ends_with('#')))
            shape += isNumber ? '#' : letter;
        isInList = isInList || letter == '(';
    }
    return shape;
}

TEST_F(MachineSpins, FillTheFileOfTheBatchTest) {
    const std::string folder = testing::TempDir() + "batch", path = folder + "/Test/M1.txt";
    CoreMachineTest::TestMachine(folder, "M1", 500);
    const std::string text = engine::ReadFile(path).value();
    std::istringstream lines(text);
    std::set<std::string> shapes;
    for (std::string line; std::getline(lines, line);)
        shapes.insert(ShapeOf(line));
    const std::string win =
        ", symbols:(), stopIds:(), winMultiplier:#, shouldSlide:False, slideOffset:#, #, #";
    const std::set<std::string> expected{
        "type:Loss, id:#, payoutType:#, symbols:(), stopIds:(), isFixedList:#, #, #",
        "type:NearHit, id:#, payoutType:All, symbols:(), stopIds:(), winMultiplier:#, isFixedList:#, #, #",
        "type:Win, id:#, payoutType:All" + win + ", isFixedList:#, #, #",
        "type:Win, id:#, payoutType:Any" + win + ", isFixedList:#, #, #"};
    // Equal sets mean that the 500 spins brought each of the four shapes and no other.
    EXPECT_EQ(shapes, expected);
    EXPECT_EQ(std::ranges::count(text, '\n'), 500);

    CoreMachineTest::TestMachine(folder, "M1", 500);
    EXPECT_EQ(engine::ReadFile(path), text) << "a second run replaces it by the same spins";
    EXPECT_THROW(CoreMachineTest::TestMachine(folder, "M999", 500), std::runtime_error);
}

} // namespace
