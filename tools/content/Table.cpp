#include "tools/content/Table.h"

#include "config/Schema.h"

namespace content {

const Sheet* Table::Find(const std::string& other) const {
    const auto found = all.find(Schema::NameOf(other, name));
    return found == all.end() ? nullptr : &found->second;
}

void Table::Report(std::size_t row, const std::string& column, const std::string& problem) const {
    const std::size_t line = row + 2; // the first has the columns
    problems.push_back("Excels/" + name + ".tsv:" + std::to_string(line) + ": " + column + ": " + problem);
}

} // namespace content
