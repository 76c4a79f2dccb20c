#pragma once
#include <cstdint>
#include <string>
#include <vector>

// A record as testers read it: a line for each value.
class UserDataText {
public:
    explicit UserDataText(std::size_t width) : _width(width) {} // of the labels

    UserDataText& Add(const std::string& label, bool value);
    UserDataText& Add(const std::string& label, std::uint64_t value);
    UserDataText& Add(const std::string& label, std::int32_t value);
    UserDataText& Add(const std::string& label, const std::vector<std::uint16_t>& seconds); // and how many
    const std::string& Text() const { return _text; }

private:
    UserDataText& AddLine(const std::string& label, const std::string& value);

    std::size_t _width;
    std::string _text;
};
