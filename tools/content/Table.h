#pragma once
#include "config/Sheet.h"

#include <map>
#include <string>
#include <vector>

namespace engine {
class Content;
}

namespace content {

// What a rule for tables gets to see.
struct Table {
    const std::string& name; // "Machine/M1_Symbol"
    const Sheet& sheet;
    const std::map<std::string, Sheet>& all; // tables by name, without those that cannot be read
    const engine::Content& content;
    std::vector<std::string>& problems;

    // A table of the same workbook, such as "Reel", or of another one, such as "Game/GameSetting_Dice".
    // Null if there is none.
    const Sheet* Find(const std::string& other) const;

    void Report(std::size_t row, const std::string& column, const std::string& problem) const;
};

} // namespace content
