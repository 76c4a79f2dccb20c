/*
 * Checks that the rules for choosing a player's group leave nobody out, and that there are offers
 * for the groups they lead to. The last row of GroupRule and of GroupRule2 must accept the values
 * that GroupRepresent lists for its columns. EveryGroupHasItsOffers then combines the ids of both
 * sheets and looks for each pair in the sheet Group.
 */
#include "config/Bands.h"
#include "config/IAPCatalogConfig.h"
#include "config/check/CommonRules.h"
#include "tables/GroupData.h"
#include "tables/GroupRepresentData.h"
#include "tables/GroupRule2Data.h"
#include "tables/GroupRuleData.h"

namespace content {
namespace {

// Nobody may fall through the rules that choose a player's group.
template <class Rule>
void LastRuleAcceptsEveryone(
    const Table& table, std::initializer_list<std::pair<const char*, std::vector<int> Rule::*>> columns) {
    // The table's own name selects the sheet, so the template serves both kinds of rules.
    const std::vector<Rule> rules = RowsOf<Rule>(table, table.name.c_str());
    const auto measures = RowsOf<GroupRepresentData>(table, "GroupRepresent");
    for (const auto& [model, column] : columns) {
        const auto measure = std::ranges::find(measures, model, &GroupRepresentData::Model);
        // Without rules there is no last row to read, and a model that GroupRepresent lacks has no
        // values to compare.
        if (rules.empty() || measure == measures.end())
            continue;
        for (const int value : measure->PresentValue) {
            // If PresentValue holds 0, 1 and 5 and the last row lists 0 and 1, then 5 is reported.
            // Each value left out gets its own report.
            if (std::ranges::find(rules.back().*column, value) == (rules.back().*column).end())
                table.Report(
                    rules.size() - 1,
                    NameOfColumn(column),
                    "the last row must accept everyone, also " + std::to_string(value));
        }
    }
}

void EveryPayerHasAGroup(const Table& table) {
    using Rule = GroupRuleData;
    LastRuleAcceptsEveryone<Rule>(
        table,
        {{"PayCount", &Rule::PayCount},
         {"PayAmout", &Rule::PayAmout},
         {"HistoryMaxPay", &Rule::HistoryMaxPaid}});
    const std::vector<Rule> rules = RowsOf<Rule>(table, "GroupRule");
    if (!rules.empty() && rules.back().HasPayInWeek.size() != 2)
        table.Report(rules.size() - 1, "HasPayInWeek", "the last row must accept everyone: 0,1");
}

void EveryPlayerHasAGroup(const Table& table) {
    using Rule = GroupRule2Data;
    LastRuleAcceptsEveryone<Rule>(table, {{"Spin", &Rule::Spin}, {"Session", &Rule::Session}});
}

void EveryGroupHasItsOffers(const Table& table) {
    const std::vector<GroupData> rows = RowsOf<GroupData>(table, "Group");
    const auto expect = [&](int group, int active) {
        const bool isThere = std::ranges::any_of(rows, [&](const GroupData& row) {
            return std::ranges::find(row.GroupID, group) != row.GroupID.end() &&
                row.ActiveID.find(std::to_string(active)) != row.ActiveID.npos;
        });
        if (!isThere)
            table.Report(
                rows.size(),
                "GroupID",
                "there is nothing for group " + std::to_string(group) + " with " + std::to_string(active) +
                    " in ActiveID");
    };
    // This pair is wanted even when the sheets of rules have no rows.
    expect(1, 1);
    // Each payer rule is paired with each player rule, so 3 rows and 4 rows ask for 12 pairs.
    for (const auto& payer : RowsOf<GroupRuleData>(table, "GroupRule")) {
        for (const auto& player : RowsOf<GroupRule2Data>(table, "GroupRule2"))
            expect(payer.ID, player.ID);
    }
}

const Rules kRules = {
    {"Game/GameSetting_Group", ProductsLeadTo, "Buy", ProductFeature::None, ProductFeature::None},
    {"Game/GameSetting_Group", ProductsLeadTo, "Deal", ProductFeature::None, ProductFeature::None},
    {"Game/GameSetting_Group", ProductsLeadTo, "SmallBuy", ProductFeature::MORE, ProductFeature::MORE},
    {"Game/GameSetting_Group", EveryGroupHasItsOffers},
    {"Game/GameSetting_GroupRule", EveryPayerHasAGroup},
    {"Game/GameSetting_GroupRule2", EveryPlayerHasAGroup},
};

} // namespace
} // namespace content
