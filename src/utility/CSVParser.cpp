/*
 * Reads typed values from the cells of a row. Each public getter calls Get, which takes the next
 * cell, trims it and picks a Read overload by type. Getters must be called in the order of the
 * columns, since there is no way back.
 */
#include "utility/CSVParser.h"

#include "engine/core/Log.h"
#include "utility/NumberText.h"
#include "utility/StringParsing.h"

namespace {

constexpr char kListDelimiter = '|';

void Read(std::string_view text, std::string& value) {
    value = text;
}
void Read(std::string_view text, bool& value) {
    value = text == "1";
}
// For text and bool the plain overloads above are preferred to this template.
template <class Number>
void Read(std::string_view text, Number& value) {
    value = StringUtility::Convert<Number>(std::string(text));
}
template <class T>
void Read(std::string_view text, std::vector<T>& list) {
    for (const std::string& piece : StringUtility::Split(text, kListDelimiter)) {
        // "1||3" gives two elements, so a list doesn't keep the places of empty pieces.
        if (piece.empty())
            continue;
        // A separate variable is needed because elements of a std::vector<bool> can't bind to
        // bool&.
        T value{};
        Read(NumberText::TrimSpace(piece), value);
        list.push_back(value);
    }
}

} // namespace

template <class T>
T CSVParser::Get() {
    // Counted before reading, so a bad cell doesn't shift those after it.
    const std::size_t index = _count++;
    const std::string_view cell = index < _items.size() ? NumberText::TrimSpace(_items[index]) : "";
    if (cell.empty())
        return T();
    try {
        T value{};
        Read(cell, value);
        return value;
    } catch (const std::runtime_error& error) {
        engine::LogError("cell ", index, " of a row: ", error.what());
        // One bad piece costs the whole list, not just its element.
        return T();
    }
}

int CSVParser::GetInt() {
    return Get<int>();
}
std::string CSVParser::GetString() {
    return Get<std::string>();
}
float CSVParser::GetFloat() {
    return Get<float>();
}
bool CSVParser::GetBool() {
    return Get<bool>();
}
std::vector<int> CSVParser::GetIntList() {
    return Get<std::vector<int>>();
}
std::vector<std::string> CSVParser::GetStringList() {
    return Get<std::vector<std::string>>();
}
std::vector<float> CSVParser::GetFloatList() {
    return Get<std::vector<float>>();
}
std::vector<bool> CSVParser::GetBoolList() {
    return Get<std::vector<bool>>();
}
