/*
 * Looks up texts by key and can put an argument into them; a missing key is logged and gives an
 * empty text.
 */
#include "config/LocalizationConfig.h"

std::string LocalizationConfig::GetValue(std::string_view key) const {
    const ContentData* row = Find(&ContentData::Key, key);
    if (!row)
        engine::LogWarning("Get localization value failed key = ", key);
    return row ? row->Eng : "";
}

std::string LocalizationConfig::GetValue(std::string_view key, std::string_view argument) const {
    constexpr std::string_view kPlace = "{0}";
    std::string text = GetValue(key);
    // Replaces the first {0} only; text without one stays as it is.
    if (const std::size_t place = text.find(kPlace); place != text.npos)
        text.replace(place, kPlace.size(), argument);
    return text;
}
