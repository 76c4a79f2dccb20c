#pragma once
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <string>
#include <utility>
#include <vector>

// The files of a player's record, the newest first, for tests that look into them or change them.
inline std::vector<std::filesystem::path> CopiesOf(const std::filesystem::path& record) {
    std::vector<std::pair<std::pair<int, int>, std::filesystem::path>> copies;
    for (const auto& file : std::filesystem::directory_iterator(record.parent_path())) {
        if (file.path().stem() != record.filename())
            continue;
        std::uint32_t checksum = 0;
        std::pair<int, int> save; // its number and revision
        std::ifstream(file.path()) >> checksum >> save.first >> save.second;
        copies.emplace_back(save, file.path());
    }
    std::ranges::sort(copies, std::ranges::greater());
    std::vector<std::filesystem::path> paths;
    for (const auto& [save, path] : copies)
        paths.push_back(path);
    return paths;
}
