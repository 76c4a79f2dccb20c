/*
 * Copies, renames and creates files and folders, checking first that the target's name is free,
 * and reports failure by the result instead of an exception from the file system.
 */
#include "utility/FileHelper.h"

#include "engine/core/Files.h"
#include "engine/core/Log.h"

#include <filesystem>

namespace {

bool IsFree(const std::string& path) {
    std::error_code error;
    return !std::filesystem::exists(path, error);
}

} // namespace

bool FileHelper::CopyFile(const std::string& oldPath, const std::string& newPath) {
    const std::optional<std::string> content = engine::ReadFile(oldPath);
    if (!content || !IsFree(newPath)) {
        engine::LogError(oldPath, " is not copied: it is missing, or ", newPath, " exists");
        return false;
    }
    return engine::ReplaceFile(newPath, *content);
}

bool FileHelper::RenameFile(const std::string& oldpath, const std::string& newpath) {
    // The target is checked because rename would silently replace an existing file. A refusal here
    // is not logged, unlike an error from the disk.
    if (IsFree(oldpath) || !IsFree(newpath))
        return false;
    std::error_code error;
    std::filesystem::rename(oldpath, newpath, error);
    if (error)
        engine::LogError(oldpath, " cannot be renamed: ", error.message());
    return !error;
}

std::string FileHelper::CreateFolder(const std::string& path, const std::string& FolderName) {
    const std::filesystem::path folder = std::filesystem::path(path) / FolderName;
    std::error_code error;
    // Makes missing parents too; a folder that already exists is no error.
    std::filesystem::create_directories(folder, error);
    if (error)
        engine::LogError(folder.string(), " cannot be made: ", error.message());
    // The path comes back even if the folder could not be made, so only the log tells of the
    // failure.
    return folder;
}

std::optional<std::string> FileHelper::ReadFromStreamingAsset(const std::string& path) {
    return engine::ReadFile(path);
}
