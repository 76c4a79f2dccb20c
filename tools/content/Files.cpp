#include "tools/content/Files.h"

#include <algorithm>
#include <cctype>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <stdexcept>

namespace fs = std::filesystem;

namespace content {

std::vector<std::string> ListFiles(const std::string& folder) {
    std::vector<std::string> result;
    if (!fs::is_directory(folder))
        return result;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder)) {
        if (entry.is_regular_file())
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

std::optional<std::string> ReadFile(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file)
        return std::nullopt;
    return std::string(std::istreambuf_iterator<char>(file), {});
}

void WriteFile(const std::string& path, const std::string& data) {
    fs::create_directories(fs::path(path).parent_path());
    const std::string unfinished = path + ".new";
    std::ofstream file(unfinished, std::ios::binary);
    file.write(data.data(), static_cast<std::streamsize>(data.size()));
    file.close();
    if (!file)
        throw std::runtime_error(unfinished + " cannot be written");
    fs::rename(unfinished, path);
}

std::string ToLower(std::string text) {
    std::transform(text.begin(), text.end(), text.begin(), [](unsigned char c) { return std::tolower(c); });
    return text;
}

} // namespace content
