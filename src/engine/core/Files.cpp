#include "engine/core/Files.h"

#include "engine/core/Log.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>

namespace engine {

std::optional<std::string> ReadFile(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file || std::filesystem::is_directory(path))
        return std::nullopt;
    return std::string(std::istreambuf_iterator<char>(file), {});
}

bool ReplaceFile(const std::string& path, const std::string& content) {
    const std::string aside = path + ".new";
    std::error_code error;
    std::filesystem::create_directories(std::filesystem::path(path).parent_path(), error);
    std::ofstream file(aside, std::ios::binary);
    file.write(content.data(), static_cast<std::streamsize>(content.size()));
    file.close();
    if (file)
        std::filesystem::rename(aside, path, error);
    if (file && !error)
        return true;
    LogError(path, " cannot be written");
    return false;
}

bool IsFileName(std::string_view name) {
    return !name.empty() && name != "." && name != ".." &&
        name.find_first_of(std::string_view("/\0", 2)) == name.npos;
}

std::string ToLower(std::string path) {
    std::ranges::transform(
        path, path.begin(), [](char c) { return 'A' <= c && c <= 'Z' ? char(c + 32) : c; });
    return path;
}

} // namespace engine
