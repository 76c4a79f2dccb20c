#pragma once
#include "config/ConfigTable.h"
#include "tables/BankruptCompensateData.h"

#include <span>

// The credits that players are offered when they have run out of them, by what they have paid and how often.
class BankruptCompensateConfig : public ConfigTable<BankruptCompensateConfig, BankruptCompensateData> {
public:
    static constexpr const char* Name = "BankruptCompensate";
    static void Check(const std::vector<BankruptCompensateData>& rows, const TellMistake& tell);

    // The referenceIndexes are numbers of purchases: the last one reached gives the place in the list. 0 if
    // there is none.
    int
    GetCompensateCredits(float totalPayAmounts, int buyTimes, std::span<const int> referenceIndexes) const;
};
