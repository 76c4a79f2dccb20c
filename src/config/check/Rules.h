#pragma once
#include "config/check/Table.h"

#include <functional>
#include <initializer_list>
#include <type_traits>

namespace content {

// A rule for some tables, and what it is to know besides, such as the column.
struct Rule {
    template <class... More>
    Rule(const char* tables, void (*rule)(const Table&, More...), std::type_identity_t<More>... more)
        : tables(tables), apply([=](const Table& table) { rule(table, more...); }) {}

    const char* tables; // * stands for any characters
    std::function<void(const Table& table)> apply;
};

// What the code relies on beyond the schema. Each subject has a source of its own in this folder, and its
// rules count as soon as they stand there:
//
//     const Rules kRules = {
//         {"Game/GameSetting_AdBonus", KeysAreThereOnce, "BonusType"},
//         {"Game/GameSetting_NewPiggyBank", PiggyBanksFillInTurn},
//     };
struct Rules {
    Rules(std::initializer_list<Rule> rules);
    static void Apply(const Table& table);
};

// The same for rules that look at no other workbook: they hold for one that comes alone, too.
struct WorkbookRules {
    WorkbookRules(std::initializer_list<Rule> rules);
    static void Apply(const Table& table);
};

} // namespace content
