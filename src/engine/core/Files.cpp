#include "engine/core/Files.h"

#include "engine/core/Log.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <filesystem>
#include <fstream>
#include <utility>

namespace engine {

std::optional<std::string> ReadFile(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    std::string content;
    std::array<char, 1 << 16> piece;
    while (file.read(piece.data(), piece.size()), file.gcount() > 0)
        content.append(piece.data(), static_cast<std::size_t>(file.gcount()));
    return file.eof() ? std::optional(std::move(content)) : std::nullopt;
}

bool ReplaceFile(const std::string& path, const std::string& content, bool sync) {
    const std::string aside = path + ".new";
    std::error_code error;
    std::filesystem::create_directories(std::filesystem::path(path).parent_path(), error);
    std::ofstream file(aside, std::ios::binary);
    file.write(content.data(), static_cast<std::streamsize>(content.size()));
    file.close();
    if (sync)
        SyncFile(aside);
    if (file)
        std::filesystem::rename(aside, path, error);
    if (file && !error)
        return true;
    std::filesystem::remove(aside, error); // or a full disk would stay full
    LogError(path, " cannot be written");
    return false;
}

bool OverwriteFile(const std::string& path, std::string content) {
    std::error_code error;
    std::filesystem::create_directories(std::filesystem::path(path).parent_path(), error);
    const int file = open(path.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, 0666);
    const off_t length = lseek(file, 0, SEEK_END);
    content.resize(std::max(content.size(), static_cast<std::size_t>(std::max<off_t>(length, 0))), '\n');
    const bool isWritten =
        pwrite(file, content.data(), content.size(), 0) == static_cast<ssize_t>(content.size());
    if (file >= 0)
        close(file);
    if (!isWritten)
        LogError(path, " cannot be written");
    return isWritten;
}

void SyncFile(const std::string& path) {
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0)
        return;
    if (fdatasync(file) != 0)
        LogError(path, " may not outlast a power cut");
    close(file);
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
