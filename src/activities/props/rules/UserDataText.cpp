/*
 * Builds a text of label and value lines, which the Add overloads format and AddLine pads and
 * appends.
 */
#include "activities/props/rules/UserDataText.h"

#include <numeric>

UserDataText& UserDataText::Add(const std::string& label, bool value) {
    return AddLine(label, value ? "True" : "False");
}

UserDataText& UserDataText::Add(const std::string& label, std::uint64_t value) {
    return AddLine(label, std::to_string(value));
}

UserDataText& UserDataText::Add(const std::string& label, std::int32_t value) {
    return AddLine(label, std::to_string(value));
}

// Gives two lines: 300 and 600 become a count of 2 and a length of 900.
UserDataText& UserDataText::Add(const std::string& label, const std::vector<std::uint16_t>& seconds) {
    AddLine(label + " Count", std::to_string(seconds.size()));
    return AddLine(label + " Length", std::to_string(std::accumulate(seconds.begin(), seconds.end(), 0)));
}

UserDataText& UserDataText::AddLine(const std::string& label, const std::string& value) {
    std::string line = label + ":";
    // Taking the larger size keeps long labels whole; at width 8, "Level:" gets two spaces.
    line.resize(std::max(line.size(), _width), ' ');
    _text += line + value + '\n';
    return *this;
}
