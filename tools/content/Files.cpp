#include "tools/content/Files.h"

#include "engine/core/Files.h"

#include <algorithm>
#include <filesystem>
#include <stdexcept>

namespace fs = std::filesystem;

namespace content {

std::vector<std::string> ListFiles(const std::string& folder) {
    std::vector<std::string> result;
    if (!fs::is_directory(folder))
        return result;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder)) {
        const std::string name = entry.path().filename();
        if (entry.is_regular_file() && !name.starts_with('.') && !name.ends_with('~'))
            result.push_back(entry.path().lexically_relative(folder).generic_string());
    }
    std::sort(result.begin(), result.end());
    return result;
}

std::string Fingerprint(const std::string& path) {
    const auto describe = [](const fs::path& file) {
        return file.string() + " " + std::to_string(fs::file_size(file)) + " " +
            std::to_string(fs::last_write_time(file).time_since_epoch().count()) + "\n";
    };
    if (fs::is_regular_file(path))
        return describe(path);
    std::string result;
    for (const std::string& file : ListFiles(path))
        result += describe(fs::path(path) / file);
    return result;
}

void WriteFile(const std::string& path, const std::string& data) {
    if (!engine::ReplaceFile(path, data))
        throw std::runtime_error(path + " cannot be written");
}

} // namespace content
