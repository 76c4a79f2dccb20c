/*
 * Appends lines to a text file through a stream that the caller owns.
 */
#pragma once
#include <filesystem>
#include <fstream>
#include <string>

// Text files that grow line by line.
namespace FileStreamUtility {

inline std::ofstream CreateFileStream(const std::string& filePath) {
    return std::ofstream(filePath, std::ios::app);
}
inline void WriteFile(std::ofstream& stream, const std::string& content) {
    // '\n' does not flush, so a line may wait in the buffer until the stream closes.
    stream << content << '\n';
}
inline void CloseFile(std::ofstream& stream) {
    stream.close();
}
inline void DeleteFile(const std::string& filePath) {
    std::filesystem::remove(filePath);
}

} // namespace FileStreamUtility
