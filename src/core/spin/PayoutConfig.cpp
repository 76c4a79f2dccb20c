/*
 * Turns the sheets of payouts and near hits into rows ready for matching, and into lists of
 * weights for drawing one. A row's constructor resolves its symbol names into sets, and SetRows
 * then files the rows by what the first reel may show. SetOverallHits stores the weights together
 * with their sum. The constructors that take a lucky mode copy a finished table and replace only
 * those weights, so the rows stay shared. Weights, ratios and rows are matched by index, so they
 * must keep the order of the sheet.
 */
#include "core/spin/PayoutConfig.h"

#include "core/spin/SymbolConfig.h"

#include <numeric>
#include <stdexcept>

namespace {

// Single precision, in the order of the rows: odds are tuned with these sums.
float Sum(std::span<const float> weights) {
    // The 0.0f makes accumulate add in float. A plain 0.0 would add in double and could give a
    // slightly different total.
    return std::accumulate(weights.begin(), weights.end(), 0.0f);
}

template <class Rows, class T>
std::vector<float> GetColumn(const Rows& rows, float T::*column) {
    std::vector<float> values;
    for (const auto& row : rows)
        values.push_back(row.*column);
    return values;
}

template <class Sheet>
auto MakeRows(const Sheet& sheet, const SymbolConfig& symbols) {
    // Each row keeps a pointer into DataArray, so the sheet must outlive the rows. The configs
    // hold a shared pointer to it for that reason.
    auto rows = std::make_shared<std::vector<PimRow>>();
    for (const auto& data : sheet.DataArray) {
        if constexpr (std::is_same_v<decltype(data), const PayoutData&>)
            rows->emplace_back(data, &data, symbols);
        else
            rows->emplace_back(data, nullptr, symbols);
    }
    return rows;
}

// The weights of rows that pay these ratios, in a mode that derives them from the normal ones.
std::vector<float> Derive(
    CoreLuckyMode mode,
    std::span<const float> ratios,
    const std::vector<float>& weights,
    float exchangeRatio) {
    const auto isSmall = [&](std::size_t row) { return ratios[row] > 0 && ratios[row] <= 10; };
    const auto isBig = [&](std::size_t row) { return ratios[row] > 10 && ratios[row] <= 100; };
    // Both sums are complete before a weight changes, because each big row's share depends on the
    // whole of them.
    float small = 0, big = 0;
    for (std::size_t row = 0; row < weights.size(); ++row) {
        small += isSmall(row) ? weights[row] : 0;
        big += isBig(row) ? weights[row] : 0;
    }

    std::vector<float> derived = weights;
    for (std::size_t row = 0; row < weights.size(); ++row) {
        float& weight = derived[row];
        switch (mode) {
        case CoreLuckyMode::Unlucky_NormalWithoutBigWins:
            if (ratios[row] >= 10)
                weight = 0;
            break;
        case CoreLuckyMode::Unlucky_NormalWithoutSmallWins:
            if (ratios[row] > 0 && ratios[row] < 10)
                weight = 0;
            break;
        case CoreLuckyMode::Unlucky_NormalWithoutWins:
            weight = 0;
            break;
        case CoreLuckyMode::Lucky_NormalWithSlightlyHigherBigWins:
        case CoreLuckyMode::Lucky_NormalWithMuchHigherBigWins:
            // Example with a ratio of 0.75: small rows weigh 0.2 in all, big ones 0.06 and 0.04.
            // The small ones drop to 0.15, and the freed 0.05 is split 0.03 and 0.02, which gives
            // 0.09 and 0.06. The total stays 0.3. The check on big avoids dividing by nearly zero.
            // Rows that pay nothing or more than 100 keep their weight.
            if (isSmall(row))
                weight = exchangeRatio * weight;
            else if (isBig(row) && big > 0.00001f)
                weight += small * (1 - exchangeRatio) * (weight / big);
            break;
        case CoreLuckyMode::Normal:
        case CoreLuckyMode::LongLucky:
        case CoreLuckyMode::Unlucky:
        case CoreLuckyMode::Count:
            break;
        }
    }
    return derived;
}

} // namespace

PimRow::PimRow(const IPimData& data, const PayoutData* payout, const SymbolConfig& symbols)
    : Data(&data), Payout(payout), IsSevenBar(true) {
    for (const std::string& name : data.symbols) {
        const bool isAny = name == CoreDefine::WildCardSymbol;
        const int symbol = symbols.GetSymbol(name);
        SymbolSet equal, accepted;
        if (isAny) {
            // A wildcard position matches everything, so it also fills AnyEqual and AnyAccepted.
            equal.set();
            accepted.set();
        } else if (symbol == kNoSymbol) {
            throw std::runtime_error("a row of payouts has a symbol \"" + name + "\" that is not listed");
        } else {
            equal.set(symbol);
            accepted = symbols.GetAccepted(symbol);
        }
        Symbols.push_back(symbol);
        Equal.push_back(equal);
        Accepted.push_back(accepted);
        AnyEqual |= equal;
        AnyAccepted |= accepted;
        // The test for kNoSymbol must come first, since that value can't serve as an index into
        // the set.
        IsSevenBar = IsSevenBar && symbol != kNoSymbol && symbols.GetSevenBars()[symbol];
    }

    if (data.payoutType == PayoutType::UnOrdered && !Symbols.empty() && Symbols[0] == kNoSymbol)
        throw std::runtime_error("a row of payouts that counts a symbol in the window must name it");

    // Starts with everything, which rules no row out. It stays so for rows without symbols or with
    // a count of zero or less, and for types not named below, such as unordered ones, whose
    // symbols may be anywhere in the window.
    First.set();
    if (Symbols.empty() || data.count <= 0)
        return;
    if (data.payoutType == PayoutType::Ordered)
        First = Equal[0];
    else if (data.payoutType == PayoutType::OrderedWild || data.payoutType == PayoutType::All)
        First = Accepted[0];
    else if (data.payoutType == PayoutType::Start)
        First = AnyAccepted;
}

// The reel must be 0 to 3, which isn't checked. The span looks into the row's sheet data and
// copies nothing.
std::span<const float> PimRow::ReelWild(int reel) const {
    const std::vector<float>* const lists[] = {
        &Data->reel1Wild, &Data->reel2Wild, &Data->reel3Wild, &Data->reel4Wild};
    return *lists[reel];
}

// Only reels 0 to 2 have a slide; the index isn't checked.
float PimRow::Slide(int reel) const {
    const float slides[] = {Data->slide1, Data->slide2, Data->slide3};
    return slides[reel];
}

void OverallHits::SetOverallHits(std::vector<float> hits) {
    _overallHits = std::move(hits);
    _totalProb = Sum(_overallHits);
}

void BasePimConfig::SetRows(std::shared_ptr<const std::vector<PimRow>> rows) {
    _rows = std::move(rows);
    // Drops earlier lists and makes one for each possible symbol. A row whose First holds
    // everything lands in all of them. The pointers stay valid in copies of the config, because
    // those share the same vector of rows.
    _rowsByFirst.assign(SymbolSet().size(), {});
    for (const PimRow& row : *_rows) {
        for (std::size_t symbol = 0; symbol < _rowsByFirst.size(); ++symbol) {
            if (row.First[symbol])
                _rowsByFirst[symbol].push_back(&row);
        }
    }
}

const PimRow* BasePimConfig::FindById(int id) const {
    const auto found = std::ranges::find(*_rows, id, [](const PimRow& row) { return row.Data->id; });
    return found == _rows->end() ? nullptr : &*found;
}

PayoutConfig::PayoutConfig(std::shared_ptr<const PayoutSheet> sheet, const SymbolConfig& symbols)
    : _sheet(std::move(sheet)) {
    SetRows(MakeRows(*_sheet, symbols));
    SetOverallHits(GetColumn(_sheet->DataArray, &PayoutData::overallHit));
}

// Copies the source first, then derives from the weights just copied. The source itself isn't
// changed.
PayoutConfig::PayoutConfig(const PayoutConfig& source, CoreLuckyMode mode, float exchangeRatio)
    : PayoutConfig(source) {
    const std::vector<float> ratios = GetColumn(_sheet->DataArray, &PayoutData::ratio);
    SetOverallHits(Derive(mode, ratios, OverallHitArray(), exchangeRatio));
}

std::vector<float> PayoutConfig::FreeSpinOverallHitArray() const {
    return GetColumn(_sheet->DataArray, &PayoutData::freeSpinOverallHit);
}
std::vector<float> PayoutConfig::FreeSpinStopOverallHitArray() const {
    return GetColumn(_sheet->DataArray, &PayoutData::freeSpinStopOverallHit);
}
std::vector<float> PayoutConfig::Fix1ReelOverallHitArray() const {
    return GetColumn(_sheet->DataArray, &PayoutData::fix1ReelOverallHit);
}
std::vector<float> PayoutConfig::Fix2ReelOverallHitArray() const {
    return GetColumn(_sheet->DataArray, &PayoutData::fix2ReelOverallHit);
}

NearHitConfig::NearHitConfig(std::shared_ptr<const NearHitSheet> sheet, const SymbolConfig& symbols)
    : _sheet(std::move(sheet)) {
    SetRows(MakeRows(*_sheet, symbols));
    SetOverallHits(GetColumn(_sheet->DataArray, &NearHitData::overallHit));
}

std::vector<float> NearHitConfig::Fix1ReelOverallHitArray() const {
    return GetColumn(_sheet->DataArray, &NearHitData::fix1ReelOverallHit);
}
std::vector<float> NearHitConfig::Fix2ReelOverallHitArray() const {
    return GetColumn(_sheet->DataArray, &NearHitData::fix2ReelOverallHit);
}

std::span<const int> NearHitConfig::GetNeighborOffsets(const PimRow& row) {
    static constexpr int kOffsets[] = {-1, 1, -2, 2};
    // Payout must be tested before the cast: only a near hit's Data points to NearHitData.
    const bool isMultiLine = !row.Payout && static_cast<const NearHitData*>(row.Data)->multiLine;
    // Nearest stops come first: -1 and 1, then -2 and 2 for multiLine rows only.
    return std::span(kOffsets).first(isMultiLine ? 4 : 2);
}

PayoutDistConfig::PayoutDistConfig(std::shared_ptr<const PayoutDistSheet> sheet) : _sheet(std::move(sheet)) {
    for (const PayoutDistData& row : _sheet->DataArray)
        _ids.push_back(row.id);
    SetOverallHits(GetColumn(_sheet->DataArray, &PayoutDistData::overallHit));
    _freeSpinOverallHits = GetColumn(_sheet->DataArray, &PayoutDistData::freeSpinOverallHit);
    _freeSpinTotalProb = Sum(_freeSpinOverallHits);
}

// Only the normal weights are derived; those for free spins and their total stay as in the source.
PayoutDistConfig::PayoutDistConfig(const PayoutDistConfig& source, CoreLuckyMode mode, float exchangeRatio)
    : PayoutDistConfig(source) {
    const std::vector<float> rewards = GetColumn(_sheet->DataArray, &PayoutDistData::reward);
    SetOverallHits(Derive(mode, rewards, OverallHitArray(), exchangeRatio));
}

// Ids and weights are copied out, so the sheet needn't outlive this object.
NearHitDistConfig::NearHitDistConfig(const NearHitDistSheet& sheet) {
    for (const NearHitDistData& row : sheet.DataArray)
        _ids.push_back(row.id);
    SetOverallHits(GetColumn(sheet.DataArray, &NearHitDistData::overallHit));
}
