#pragma once
#include "engine/core/Bundle.h"
#include "engine/core/Content.h"
#include "engine/core/Enum.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <sstream>
#include <string>
#include <vector>

// Content that a test writes into a map, by path. The map must outlive the reader.
inline engine::Content::Reader ReadFrom(const std::map<std::string, std::string>& files) {
    return [&files](const std::string& path) {
        const auto file = files.find(path);
        return file == files.end() ? std::nullopt : std::optional(file->second);
    };
}

// What is built into the game, with the newest download of a machine.
inline engine::Content::Reader ReadMachine(const std::string& machine) {
    using engine::Bundle, engine::Content;
    const std::filesystem::path versions = BUILD_FOLDER "/content/server/machines/Android/" + machine;
    std::filesystem::path newest;
    if (std::filesystem::exists(versions)) {
        for (const auto& version : std::filesystem::directory_iterator(versions))
            newest = std::max(newest, version.path());
    }
    const auto own = Content::From(newest.empty() ? nullptr : Bundle::Open(newest / machine));
    const auto builtIn = Content::From(Bundle::Open(BUILD_FOLDER "/content/resources.bundle"));
    return [own, builtIn](const std::string& path) {
        auto file = own(path);
        return file ? file : builtIn(path);
    };
}

// Those that ship.
inline std::vector<std::string> AllMachines() {
    constexpr std::string_view sheet = "_Basic";
    std::vector<std::string> names;
    for (const auto& file : std::filesystem::directory_iterator(SOURCE_FOLDER "/content/workbooks/Machine")) {
        const std::string name = file.path().stem();
        if (name.ends_with(sheet))
            names.push_back(name.substr(0, name.size() - sheet.size()));
    }
    std::ranges::sort(names);
    return names;
}

template <class T>
std::ostream& WriteCell(std::ostream& text, const T& value) {
    if constexpr (std::is_enum_v<T>)
        return text << engine::NameOf(value);
    else
        return text << value;
}
template <class T>
std::ostream& WriteCell(std::ostream& text, const std::vector<T>& list) {
    for (const T& value : list)
        WriteCell(text, value) << (&value == &list.back() ? "" : ",");
    return text;
}

// The text of a table with these rows, and with all columns that the real one has.
template <class Row>
std::string TableOf(const std::vector<Row>& rows) {
    std::ostringstream text;
    const Row columns{};
    Row::Visit(columns, [&](const char* column, const auto&) { text << column << '\t'; });
    for (const Row& row : rows) {
        text << '\n';
        Row::Visit(row, [&](const char*, const auto& field) { WriteCell(text, field) << '\t'; });
    }
    return text.str();
}
