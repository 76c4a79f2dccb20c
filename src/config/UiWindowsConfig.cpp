/*
 * Checks the rows of the window table, picks the windows that belong to a given time and sorts
 * windows by priority.
 */
#include "config/UiWindowsConfig.h"

void UiWindowsConfig::Check(const std::vector<UiWindowsData>& rows, const TellMistake& tell) {
    for (std::size_t row = 0; row < rows.size(); ++row) {
        // Counting the whole table for each row reports every row that shares an ID, not just the
        // later ones.
        if (engine::NameOf(rows[row].ID).empty() ||
            std::ranges::count(rows, rows[row].ID, &UiWindowsData::ID) > 1)
            tell(row, "ID", "each row has a window of its own");
        if (engine::NameOf(rows[row].ShowTime).empty())
            tell(row, "ShowTime", "is missing");
    }
}

std::vector<UiWindow> UiWindowsConfig::GetWindowsByShowTime(ShowWindowTime time) const {
    std::vector<UiWindow> windows;
    for (const UiWindowsData& row : Rows()) {
        if (row.ShowTime == time)
            windows.push_back(row.ID);
    }
    return windows;
}

std::vector<UiWindow>
UiWindowsConfig::GetWindowsByShowTime(ShowWindowTime time, std::span<const UiWindow> available) const {
    std::vector<UiWindow> windows;
    std::ranges::copy_if(available, std::back_inserter(windows), [&](UiWindow window) {
        const UiWindowsData* row = GetDataByUIWindow(window);
        // A window without a row has no time to show and is left out.
        return row && row->ShowTime == time;
    });
    return windows;
}

void UiWindowsConfig::SortUIWindowList(std::vector<UiWindow>& list) const {
    // Windows of equal priority keep their order, and those without a row go behind: priorities 5,
    // none, 9 become 9, 5, none.
    std::ranges::stable_sort(list, std::greater(), [&](UiWindow window) {
        const UiWindowsData* row = GetDataByUIWindow(window);
        return row ? row->Priority : std::numeric_limits<int>::min();
    });
}
