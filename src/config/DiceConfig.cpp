#include "config/DiceConfig.h"

#include "config/Bands.h"
#include "lobby/rules/NumericalInflationController.h"
#include "userdata/UserBasicData.h"
#include "utility/StringParsing.h"

void DiceConfig::Check(const std::vector<DiceData>& rows, const TellMistake& tell) {
    CheckBands(rows, &DiceData::Minreward, &DiceData::Maxreward, std::int64_t{1}, tell);
    for (std::size_t row = 0; row < rows.size(); ++row) {
        const std::size_t weights = StringUtility::Split(rows[row].Probability).size();
        if (rows[row].GameResult.empty() || weights != rows[row].GameResult.size())
            tell(row, "Probability", "there must be one for each GameResult");
    }
}

std::pair<const DiceData*, DiceConfig::FinalRange>
DiceConfig::GetDiceRangeByOptions(std::uint64_t credits, float radio) const {
    const Decimal ratio = NumericalInflationController::Instance().InflateCredits(InflatioType::IAP, 1);
    FinalRange range;
    for (const DiceData& row : Rows()) {
        range.min = &row == &Rows().front() ? static_cast<std::uint64_t>(row.Minreward) : range.max + 1;
        range.max = row.Maxreward > 0 ? (ratio * row.Maxreward).Truncate()
                                      : std::numeric_limits<std::uint64_t>::max();
        if (radio >= row.MinRatio && range.min <= credits && credits <= range.max)
            return {&row, range};
    }
    return {};
}

int DiceConfig::GetIAPIdByDifferentUser(const DiceData& data) {
    return UserBasicData::Instance().IsPayUser() ? data.PayUserIAPId : data.IAPId;
}
