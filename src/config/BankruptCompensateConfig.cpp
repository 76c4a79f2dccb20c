/*
 * Looks up credits in two steps: the amount paid selects the row whose Key covers it, and the
 * number of purchases selects the place in that row's Data. Keys are text and are parsed at each
 * question; Check makes sure that the ranges join without gaps of a cent or more.
 */
#include "config/BankruptCompensateConfig.h"

#include "utility/Decimal.h"

#include <optional>

namespace {

struct Band {
    Decimal from, to; // both belong to it
};

// Written 10-99.99.
std::optional<Band> ReadBand(std::string_view key) {
    const std::size_t dash = key.find('-');
    if (dash == key.npos)
        return std::nullopt;
    const auto from = Decimal::Parse(key.substr(0, dash)), to = Decimal::Parse(key.substr(dash + 1));
    return from && to ? std::optional(Band{*from, *to}) : std::nullopt;
}

} // namespace

void BankruptCompensateConfig::Check(
    const std::vector<BankruptCompensateData>& rows, const TellMistake& tell) {
    const Decimal cent = Decimal(1) / 100;
    Decimal next = 0;
    for (std::size_t row = 0; row < rows.size(); ++row) {
        const std::optional<Band> band = ReadBand(rows[row].Key);
        // Ranges must join to the cent: after 10-99.99 the next begins at 100. Checking stops at
        // the first mistake, because without a good end the next beginning isn't known.
        if (!band || band->from != next || band->to < band->from)
            return tell(row, "Key", "must be a range that begins at " + next.ToString());
        next = band->to + cent;
    }
}

int BankruptCompensateConfig::GetCompensateCredits(
    float totalPayAmounts, int buyTimes, std::span<const int> referenceIndexes) const {
    const Decimal paid = Decimal::FromSingle(totalPayAmounts);
    const auto row = std::ranges::find_if(Rows(), [&](const BankruptCompensateData& data) {
        const std::optional<Band> band = ReadBand(data.Key);
        return band && band->from <= paid && paid <= band->to;
    });
    // Searches from the back for the last threshold reached. With {1, 3, 5} and 4 purchases it
    // stops at 3, which gives place 1; if none is reached, the place becomes -1 and the answer 0.
    const auto last = std::find_if(
        referenceIndexes.rbegin(), referenceIndexes.rend(), [&](int times) { return buyTimes >= times; });
    const std::ptrdiff_t place = referenceIndexes.rend() - last - 1;
    return row == Rows().end() || place < 0 || place >= std::ssize(row->Data) ? 0 : row->Data[place];
}
