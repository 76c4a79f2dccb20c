#pragma once
#include "config/ConfigTable.h"
#include "tables/ContentData.h"

struct LocalizationConfigTable {
    static constexpr const char *SubDir = "Localization/", *ExcelName = "Localization";
};

// The texts that code puts on screen, by key. They stay the same for the whole run, also after a live update.
class LocalizationConfig : public ConfigTable<LocalizationConfig, ContentData, LocalizationConfigTable> {
public:
    static constexpr const char* Name = "Content";

    std::string GetValue(std::string_view key) const;                            // empty if there is none
    std::string GetValue(std::string_view key, std::string_view argument) const; // in the place of {0}
};
