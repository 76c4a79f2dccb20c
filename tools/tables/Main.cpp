#include "assets/ActivityAssetManager.h"
#include "assets/AssetManager.h"
#include "assets/LiveUpdateManager.h"
#include "config/ConfigManager.h"
#include "config/Schema.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "shell/Options.h"
#include "utility/StringParsing.h"

#include <cstdio>
#include <exception>
#include <filesystem>
#include <span>

using namespace engine;

namespace {

constexpr const char* kUsage = R"(usage: tables WORKBOOK SHEET [KEY] [--data DIR]

Prints a table as the game sees it, and which bundle gives it: tables GameSetting VIP
With KEY only the rows that begin with it, a line for each column. DIR is the data folder of a player, whose
live updates and downloads count.
)";

// The name of the table with its folder: "Game/GameSetting_VIP".
std::string FindTable(const std::string& workbook, const std::string& sheet, const Schema& schema) {
    const std::string file = ExcelConfig::GetExportFileName(workbook, sheet);
    for (const std::string& folder : schema.Folders()) {
        if (!AssetManager::Instance().GetSource(Schema::PathOf(folder + "/" + file)).empty())
            return folder + "/" + file;
    }
    throw std::runtime_error("there is no table " + file);
}

using Cells = std::vector<std::string>;

std::vector<Cells> ReadLines(const std::string& text) {
    std::vector<Cells> lines;
    for (const std::string& line : StringUtility::Split(text, '\n')) {
        if (!line.empty())
            lines.push_back(StringUtility::Split(line, '\t'));
    }
    return lines;
}

void Print(const std::vector<Cells>& lines) {
    std::vector<std::size_t> widths(lines.front().size());
    for (const Cells& line : lines) {
        for (std::size_t i = 0; i < line.size(); ++i)
            widths[i] = std::max(widths[i], line[i].size());
    }
    for (const Cells& line : lines) {
        std::string text;
        for (std::size_t i = 0; i < line.size(); ++i)
            text += line[i] + std::string(widths[i] + 2 - line[i].size(), ' ');
        std::puts(text.substr(0, text.find_last_not_of(' ') + 1).c_str());
    }
}

void PrintRows(const std::vector<Cells>& lines, const std::string& key) {
    bool isThere = false;
    for (const Cells& line : std::span(lines).subspan(1)) {
        for (std::size_t i = 0; line.front() == key && i < line.size(); ++i) {
            std::printf("%-24s %s\n", lines.front()[i].c_str(), line[i].c_str());
            isThere = true;
        }
    }
    if (!isThere)
        throw std::runtime_error("no row begins with " + key);
}

void PrintTable(const std::string& workbook, const std::string& sheetName, const std::string& key) {
    Content& content = World::Current().content;
    const auto schema = content.Load<Schema>(Schema::kPath);
    const std::string table = FindTable(workbook, sheetName, schema ? *schema : Schema());
    const std::string path = Schema::PathOf(table);
    std::printf("%s from %s\n", path.c_str(), AssetManager::Instance().GetSource(path).c_str());

    bool isAccepted = false; // if not, the log tells why
    if (const auto sheet = content.Load<Sheet>(path)) {
        isAccepted = true;
        ConfigManager::Check(table, *sheet, [&](std::size_t row, const auto& column, const auto& problem) {
            isAccepted = false;
            LogWarning(path, ":", row + 2, ": ", column, ": ", problem);
        });
    }
    if (!isAccepted)
        throw std::runtime_error("the game refuses this table");
    const std::vector<Cells> lines = ReadLines(content.Read(path).value());
    if (key.empty())
        Print(lines);
    else
        PrintRows(lines, key);
}

} // namespace

int main(int argumentCount, char** arguments) {
    std::vector<std::string> names;
    while (std::ssize(names) + 1 < argumentCount && arguments[names.size() + 1][0] != '-')
        names.emplace_back(arguments[names.size() + 1]);
    if (names.size() < 2 || names.size() > 3) {
        std::fputs(kUsage, stderr);
        return 2;
    }
    try {
        World world;
        const Options options = ReadOptions({arguments + 1 + names.size(), arguments + argumentCount});
        world.application.dataFolder = options.dataFolder;
        world.application.contentFolder =
            std::filesystem::canonical("/proc/self/exe").parent_path() / "content";
        LiveUpdateManager::Instance().Init();
        AssetManager::Instance().OpenSources();
        std::error_code error; // nothing has been downloaded
        const std::string downloads = ActivityAssetManager::GetActivityAssetFilePath("");
        for (const auto& bundle : std::filesystem::directory_iterator(downloads, error))
            ActivityAssetManager::Instance().LoadActivityAssetBundle(bundle.path().filename());
        PrintTable(names[0], names[1], names.size() > 2 ? names[2] : "");
        Singletons::Reset();
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
