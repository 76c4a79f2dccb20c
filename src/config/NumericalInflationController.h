#pragma once
#include "config/ConfigTable.h"
#include "tables/NumericalInflationRuleData.h"
#include "utility/Decimal.h"

// Tables give credits as a new player gets them. For others they grow with the level, each kind by its own
// rule:
//
//   const auto credits = controller.InflateCredits(InflatioType::Rewards, row.RewardValue, level).Truncate();
class NumericalInflationController
    : public ConfigTable<NumericalInflationController, NumericalInflationRuleData, SystemConfig> {
public:
    static constexpr const char* Name = "NumericalInflationRule";
    static void Check(const std::vector<NumericalInflationRuleData>& rows, const TellMistake& tell);

    // The same amount if its kind has no rule.
    Decimal InflateCredits(InflatioType type, Decimal amount, int level) const;
    Decimal InflateCredits(InflatioType type, Decimal amount) const; // at the player's level

    // Counts from 1 how often rewards have grown.
    int GetInflationLevel(int level) const;
};
