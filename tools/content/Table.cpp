#include "tools/content/Table.h"

namespace content {

const Sheet* Table::Find(const std::string& other) const {
    const bool isNear = other.find('/') == other.npos;
    const auto found = all.find(isNear ? name.substr(0, name.find('_') + 1) + other : other);
    return found == all.end() ? nullptr : &found->second;
}

void Table::Report(std::size_t row, const std::string& column, const std::string& problem) const {
    const std::size_t line = row + 2; // the first has the columns
    problems.push_back("Excels/" + name + ".tsv:" + std::to_string(line) + ": " + column + ": " + problem);
}

} // namespace content
