#include "engine/core/Enum.h"

#include <cassert>
#include <charconv>

namespace engine {
namespace {

std::string_view Trim(std::string_view text) {
    const std::size_t begin = text.find_first_not_of(" \t\n\r");
    if (begin == text.npos)
        return {};
    return text.substr(begin, text.find_last_not_of(" \t\n\r") - begin + 1);
}

} // namespace

EnumNames::EnumNames(std::string_view declaration) {
    int next = 0;
    while (!declaration.empty()) {
        const std::size_t comma = declaration.find(',');
        const std::string_view item = Trim(declaration.substr(0, comma));
        declaration = comma == declaration.npos ? std::string_view() : declaration.substr(comma + 1);
        if (item.empty())
            continue; // after the last comma

        const std::size_t equals = item.find('=');
        if (equals != item.npos) {
            const std::string_view text = Trim(item.substr(equals + 1));
            const char* const end = text.data() + text.size();
            const auto result = std::from_chars(text.data(), end, next);
            if (result.ec != std::errc() || result.ptr != end) { // the value of an earlier enumerator
                const std::optional<int> earlier = Find(text);
                assert(earlier && "an enumerator's value must be a decimal number or an earlier name");
                next = earlier.value_or(next);
            }
        }
        _entries.push_back({std::string(Trim(item.substr(0, equals))), next++});
    }
}

std::optional<int> EnumNames::Find(std::string_view name) const {
    for (const Entry& entry : _entries) {
        if (entry.name == name)
            return entry.value;
    }
    return std::nullopt;
}

std::string_view EnumNames::NameOf(int value) const {
    for (const Entry& entry : _entries) {
        if (entry.value == value)
            return entry.name;
    }
    return {};
}

} // namespace engine
