/*
 * Finds the list of bets for a machine and picks one from it by index. A machine that no row names
 * gets the default list, and an index outside the list is moved to its nearest end, so callers
 * needn't know how long it is.
 */
#include "config/BetOptionConfig.h"

namespace {

constexpr std::string_view kDefaultTypeName = "type1";

std::uint64_t OptionAt(const std::vector<std::uint64_t>& options, int index) {
    // In {100, 200, 500} index 7 gives 500 and -1 gives 100. The empty list must be sorted out
    // first, as clamp needs an upper limit that isn't below the lower one.
    return options.empty() ? 0 : options[std::clamp(index, 0, static_cast<int>(options.size()) - 1)];
}

} // namespace

void BetOptionConfig::Check(const std::vector<BetOptionData>& rows, const TellMistake& tell) {
    if (std::ranges::count(rows, kDefaultTypeName, &BetOptionData::Key) != 1)
        tell(0, "Key", "there must be one list \"type1\", for machines that no list names");
    for (std::size_t row = 0; row < rows.size(); ++row) {
        const auto& options = rows[row].Options;
        if (options.empty())
            tell(row, "Options", "a machine needs a bet");
        // Equal neighbours are refused too, so {100, 100} is a mistake.
        if (std::ranges::adjacent_find(options, std::greater_equal()) != options.end())
            tell(row, "Options", "bets must rise");
    }
}

std::vector<std::uint64_t> BetOptionConfig::GetMachineBetOptions(std::string_view machineName) const {
    const auto row = std::ranges::find_if(Rows(), [&](const BetOptionData& data) {
        return std::ranges::find(data.Machines, machineName) != data.Machines.end();
    });
    // If several rows name the machine, the first counts. The result is a copy, which stays valid
    // over a reload.
    const BetOptionData* found = row != Rows().end() ? &*row : Find(&BetOptionData::Key, kDefaultTypeName);
    return found ? found->Options : std::vector<std::uint64_t>();
}

std::uint64_t BetOptionConfig::GetMachineBetOptionByIndex(
    std::string_view machineName, int betOptionsIndex, bool isMaxIndex) const {
    const std::vector<std::uint64_t> options = GetMachineBetOptions(machineName);
    // The largest int stands for the last bet, since OptionAt moves it to the end of the list.
    return OptionAt(options, isMaxIndex ? std::numeric_limits<int>::max() : betOptionsIndex);
}

std::uint64_t BetOptionConfig::GetFirstOptionBetAmountByBetIndex(int betIndex) const {
    return Rows().empty() ? 0 : OptionAt(Rows().front().Options, betIndex);
}
