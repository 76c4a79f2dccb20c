#include "tools/simulate/Simulation.h"

#include "assets/AssetManager.h"
#include "tests/TestGame.h"

#include <gtest/gtest.h>

#include <set>

namespace {

// The machines as they ship.
struct MachineSpins : testing::Test {
    MachineSpins() {
        game.world.application.contentFolder = BUILD_FOLDER "/content";
        AssetManager::Instance().OpenSources();
    }
    TestGame game;
};

// What a line of symbols pays by the table as a designer reads it: names, and wilds that stand for others. It
// shares no code with the checkers.
class PlainRules {
public:
    explicit PlainRules(const MachineConfig& config) : _config(config) {}

    float RatioOf(const std::vector<std::string>& line) const {
        for (const PimRow& row : _config.GetPayoutConfig(CoreLuckyMode::Normal)->Rows()) {
            if (!Pays(*row.Payout, line))
                continue;
            float multiplier = 1;
            for (const std::string& symbol : line) {
                if (!row.Payout->isFixed && IsWild(symbol))
                    multiplier *= static_cast<float>(_config.SymbolConfig.GetSymbolData(symbol)->multiplier);
            }
            return row.Payout->ratio * multiplier;
        }
        return 0;
    }

private:
    bool IsWild(const std::string& symbol) const {
        return _config.SymbolConfig.GetSymbolData(symbol)->symbolType == SymbolType::Wild;
    }
    bool StandsFor(const std::string& shown, const std::string& wanted) const {
        const SymbolType type = _config.SymbolConfig.GetSymbolData(wanted)->symbolType;
        return shown == wanted || (IsWild(shown) && (type == SymbolType::Seven || type == SymbolType::Bar));
    }
    bool Pays(const PayoutData& row, const std::vector<std::string>& line) const {
        if (row.payoutType == PayoutType::Ordered)
            return row.symbols == line;
        const int matches = static_cast<int>(std::ranges::count_if(line, [&](const std::string& shown) {
            const std::size_t wanted = row.payoutType == PayoutType::All ? 1 : row.symbols.size();
            return std::any_of(
                row.symbols.begin(), row.symbols.begin() + wanted, [&](const std::string& symbol) {
                    return StandsFor(shown, symbol);
                });
        }));
        return matches >= row.count;
    }

    const MachineConfig& _config;
};

TEST_F(MachineSpins, PayExactlyWhatTheirReelsShow) {
    Simulation simulation({.machine = "M1", .spins = 50'000});
    std::set<int> seen;
    simulation.Run([&](const CoreSpinResult& result, std::uint32_t, std::uint32_t) {
        std::vector<std::string> line;
        for (const CoreSymbol& symbol : result.SymbolList)
            line.push_back(symbol.Data->name);
        const float ratio = PlainRules(result.Config()).RatioOf(line);
        ASSERT_EQ(result.WinAmount, static_cast<std::uint64_t>(ratio * 1000)) << result.ToString();
        ASSERT_EQ(result.Type == SpinResultType::Win, ratio > 0) << result.ToString();
        seen.insert(result.Type == SpinResultType::Win ? result.GetPayoutId() : 0);
    });
    EXPECT_EQ(seen.size(), 12u) << "each row comes up";
}

TEST_F(MachineSpins, GoOnWhereTheirSeedWasSaved) {
    std::vector<std::string> whole, parts;
    std::uint32_t seed = 0;
    const auto note = [&](std::vector<std::string>& list) {
        return [&](const CoreSpinResult& result, std::uint32_t, std::uint32_t after) {
            list.push_back(result.ToString());
            seed = after;
        };
    };
    Simulation({.machine = "M1", .spins = 200}).Run(note(whole));
    Simulation({.machine = "M1", .spins = 77}).Run(note(parts));
    Simulation({.machine = "M1", .spins = 123, .seed = seed}).Run(note(parts));
    EXPECT_EQ(whole, parts);
}

} // namespace
