#pragma once
#include "config/ConfigTable.h"
#include "tables/CompensationData.h"

// What players read, and get on top, when a purchase that got lost is made good.
class CompensationConfig : public ConfigTable<CompensationConfig, CompensationData> {
public:
    static constexpr const char* Name = "Compensation";
    static void Check(const std::vector<CompensationData>& rows, const TellMistake& tell) {
        if (std::ranges::find(rows, kOthers, &CompensationData::Type) == rows.end())
            tell(rows.size(), "Type", "there must be a row \"Others\", for products that no row names");
    }

    // The last row whose Type stands in the product's title.
    const CompensationData* GetCompensationData(std::string_view itemTitle) const {
        const auto isNamed = [&](const auto& row) { return itemTitle.find(row.Type) != itemTitle.npos; };
        const auto row = std::find_if(Rows().rbegin(), Rows().rend(), isNamed);
        return row == Rows().rend() ? Find(&CompensationData::Type, kOthers) : &*row;
    }

private:
    static constexpr std::string_view kOthers = "Others";
};
