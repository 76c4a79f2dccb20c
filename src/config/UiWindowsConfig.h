#pragma once
#include "config/ConfigTable.h"
#include "tables/UiWindowsData.h"

#include <span>

// Which windows open by themselves, and when.
class UiWindowsConfig : public ConfigTable<UiWindowsConfig, UiWindowsData> {
public:
    static constexpr const char* Name = "UiWindows";
    static void Check(const std::vector<UiWindowsData>& rows, const TellMistake& tell);

    std::vector<UiWindow> GetWindowsByShowTime(ShowWindowTime time) const; // in the order of the table
    // Those of them that the player's group may see, in the order of that list.
    std::vector<UiWindow>
    GetWindowsByShowTime(ShowWindowTime time, std::span<const UiWindow> available) const;
    void SortUIWindowList(std::vector<UiWindow>& list) const; // the most important first

    const UiWindowsData* GetDataByUIWindow(UiWindow id) const { return Find(&UiWindowsData::ID, id); }
};
