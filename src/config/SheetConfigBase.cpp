/*
 * Looks up settings by key and converts their texts to the type that is asked for. The getters
 * start from ValueFromKey, where a missing key and an empty text look the same, and fall back to
 * the default or an empty list. Numbers and lists are converted inside ReadNamed, which puts the
 * key before the message of an error.
 */
#include "config/SheetConfigBase.h"

#include "utility/StringParsing.h"

#include <stdexcept>

namespace {

// Says which setting is wrong.
template <class Read>
auto ReadNamed(std::string_view key, Read read) {
    // Only std::runtime_error gets the key; exceptions of other kinds pass through unchanged.
    try {
        return read();
    } catch (const std::runtime_error& error) {
        throw std::runtime_error(std::string(key) + ": " + error.what());
    }
}

} // namespace

std::string SheetConfigBase::ValueFromKey(std::string_view key) const {
    const auto found = _values.find(key);
    return found == _values.end() ? "" : found->second;
}

template <class T>
T SheetConfigBase::GetKeyValue(std::string_view key, T otherwise) const {
    const std::string text = ValueFromKey(key);
    return text.empty() ? otherwise : ReadNamed(key, [&] { return StringUtility::Convert<T>(text); });
}

int SheetConfigBase::GetIntValueFromKey(std::string_view key, int otherwise) const {
    return GetKeyValue(key, otherwise);
}
std::int64_t SheetConfigBase::GetLongValueFromKey(std::string_view key, std::int64_t otherwise) const {
    return GetKeyValue(key, otherwise);
}
std::uint64_t SheetConfigBase::GetULongValueFromKey(std::string_view key, std::uint64_t otherwise) const {
    return GetKeyValue(key, otherwise);
}
float SheetConfigBase::GetFloatValueFromKey(std::string_view key, float otherwise) const {
    return GetKeyValue(key, otherwise);
}

bool SheetConfigBase::GetBoolValueFromKey(std::string_view key, bool otherwise) const {
    // Trimmed before the test for empty, unlike in GetKeyValue, so a text of spaces gives the
    // default.
    const std::string text(NumberText::TrimSpace(ValueFromKey(key)));
    if (text.empty())
        return otherwise;
    // Only the letters of the text are lowered, so word must be in lower case already.
    const auto isWord = [&](std::string_view word) {
        return std::ranges::equal(text, word, {}, [](char letter) { return std::tolower(letter); });
    };
    // "TRUE" and "2" are true; "0" and texts that can't be read as a number are false.
    return isWord("true") || NumberText::Read<int>(text).value_or(0) != 0;
}

template <class T>
std::vector<T> SheetConfigBase::GetKeyValues(std::string_view key) const {
    const std::string text = ValueFromKey(key);
    if (text.empty())
        return {};
    return ReadNamed(key, [&] { return StringUtility::ParseToArray<T>(text); });
}
// The template is defined in this file, so a further element type needs a line here, or callers
// won't link.
template std::vector<int> SheetConfigBase::GetKeyValues(std::string_view) const;
template std::vector<float> SheetConfigBase::GetKeyValues(std::string_view) const;
template std::vector<std::uint64_t> SheetConfigBase::GetKeyValues(std::string_view) const;
template std::vector<std::string> SheetConfigBase::GetKeyValues(std::string_view) const;
