#pragma once
#include "config/ConfigTable.h"

// Rules for tables whose rows share out all values among them, such as all amounts that a player may have
// paid.

template <class Row, class Value>
std::string NameOfColumn(Value Row::*wanted) {
    Row row;
    std::string name;
    Row::Visit(row, [&](const char* column, const auto& field) {
        if (static_cast<const void*>(&field) == &(row.*wanted))
            name = column;
    });
    return name;
}

// For rows that have the lower ends of their bands; see ConfigTable::FindBand.
template <class Row, class Bound>
void CheckRises(const std::vector<Row>& rows, Bound Row::*from, const TellMistake& tell) {
    if (rows.empty())
        tell(0, NameOfColumn(from), "there must be a row");
    for (std::size_t row = 1; row < rows.size(); ++row) {
        if (rows[row].*from <= rows[row - 1].*from)
            tell(row, NameOfColumn(from), "must be above the row before");
    }
}

// For rows that have both ends: each band begins so far behind the end of the last one, and the last has no
// end, for which 0 stands.
template <class Row, class Bound>
void CheckBands(
    const std::vector<Row>& rows, Bound Row::*from, Bound Row::*to, Bound distance, const TellMistake& tell) {
    CheckRises(rows, from, tell);
    for (std::size_t row = 1; row < rows.size(); ++row) {
        if (rows[row].*from != rows[row - 1].*to + distance)
            tell(row, NameOfColumn(from), "must go on where the row before ends");
    }
    if (!rows.empty() && rows.back().*to != 0)
        tell(rows.size() - 1, NameOfColumn(to), "must be 0: the last row has no end");
}
