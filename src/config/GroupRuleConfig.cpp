/*
 * Sorts a player into a group: the first row whose lists hold all of the player's class numbers
 * wins. FindId does the search for both tables, each with a test and a remembered id of its own.
 */
#include "config/GroupRuleConfig.h"

namespace {

bool Has(const std::vector<int>& accepted, int value) {
    return std::ranges::find(accepted, value) != accepted.end();
}

template <class Row, class Accepts>
int FindId(const std::vector<Row>& rows, int& lastId, Accepts accepts) {
    const auto row = std::ranges::find_if(rows, accepts);
    if (row != rows.end())
        lastId = row->ID;
    // Without a match this is the id of the last successful search, or 0 before the first.
    return lastId;
}

} // namespace

int GroupRuleConfig::GetIDWith(const GroupMemberRepresent& member) {
    return FindId(Rows(), _lastQueryID, [&](const GroupRuleData& row) {
        return Has(row.PayAmout, member.PayAmount) && Has(row.PayCount, member.PayCount) &&
            Has(row.HasPayInWeek, member.HasPayInValidPeriod) &&
            Has(row.HistoryMaxPaid, member.HistoryMaxPay);
    });
}

int ActiveGroupRuleConfig::GetIDWith(const GroupMemberRepresent& member) {
    return FindId(Rows(), _lastQueryID, [&](const GroupRule2Data& row) {
        return Has(row.Spin, member.SpinAverage) && Has(row.Session, member.SessionAverage);
    });
}
