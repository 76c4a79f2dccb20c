/*
 * Reads and writes the files of the content tools: lists and fingerprints of folders, whole files,
 * and tables of cells separated by tabs. ReadTable cuts a text into lines and Split cuts these
 * into cells; Join does the reverse for one row, without the spaces that Split took off.
 */
#include "tools/content/Files.h"

#include "engine/core/Files.h"

#include <algorithm>
#include <filesystem>
#include <sstream>
#include <stdexcept>

namespace fs = std::filesystem;

namespace content {
namespace {

Cells Split(const std::string& line) {
    Cells cells;
    std::istringstream parts(line);
    for (std::string cell; std::getline(parts, cell, '\t');) {
        // For a cell of two spaces begin is 2 and the length 0 - 2 wraps round to a huge number,
        // which substr cuts to the end, so a blank cell becomes empty. A line that ends in a tab
        // has no last empty cell, so rows can be shorter than the header.
        const std::size_t begin = std::min(cell.find_first_not_of(" \r"), cell.size());
        cells.push_back(cell.substr(begin, cell.find_last_not_of(" \r") + 1 - begin));
    }
    return cells;
}

} // namespace

std::vector<std::string> ListFiles(const std::string& folder) {
    std::vector<std::string> result;
    if (!fs::is_directory(folder))
        return result;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder)) {
        const std::string name = entry.path().filename();
        if (entry.is_regular_file() && !name.starts_with('.') && !name.ends_with('~'))
            result.push_back(entry.path().lexically_relative(folder).generic_string());
    }
    // The iterator promises no order, and Fingerprint needs the same one each time.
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

std::vector<Cells> ReadTable(const std::string& file) {
    std::string text = engine::ReadFile(file).value_or("");
    if (text.starts_with("\uFEFF"))
        text.erase(0, 3);
    text.resize(text.find_last_not_of(" \t\r\n") + 1); // empty lines at the end are no rows
    std::istringstream lines(text);
    std::vector<Cells> rows;
    // An empty or missing file still gives one row without cells, so callers can take front().
    for (std::string line; std::getline(lines, line) || rows.empty();)
        rows.push_back(Split(line));
    return rows;
}

std::string Join(const Cells& cells) {
    std::string line;
    // Compares addresses, since a later cell may have the same text as the first.
    for (const std::string& cell : cells)
        line += (&cell == &cells.front() ? "" : "\t") + cell;
    return line + "\n";
}

} // namespace content
