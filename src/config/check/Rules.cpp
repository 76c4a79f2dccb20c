#include "config/check/Rules.h"

#include <fnmatch.h>

#include <stdexcept>

namespace content {
namespace {

// Complete before the game begins.
template <class Kind>
std::vector<Rule>& All() {
    static std::vector<Rule> rules;
    return rules;
}

void ApplyEach(const std::vector<Rule>& rules, const Table& table) {
    for (const Rule& rule : rules) {
        if (fnmatch(rule.tables, table.name.c_str(), 0) != 0)
            continue;
        try {
            rule.apply(table);
        } catch (const std::runtime_error& error) { // a setting that cannot be read
            table.all.problems.push_back(error.what());
        }
    }
}

} // namespace

Rules::Rules(std::initializer_list<Rule> rules) {
    All<Rules>().insert(All<Rules>().end(), rules);
}

void Rules::Apply(const Table& table) {
    ApplyEach(All<Rules>(), table);
}

WorkbookRules::WorkbookRules(std::initializer_list<Rule> rules) {
    All<WorkbookRules>().insert(All<WorkbookRules>().end(), rules);
}

void WorkbookRules::Apply(const Table& table) {
    ApplyEach(All<WorkbookRules>(), table);
}

} // namespace content
