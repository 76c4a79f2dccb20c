#pragma once

#include "engine/core/Files.h"
#include "tools/content/Check.h"
#include "tools/content/Files.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <span>
#include <string>
#include <vector>

// One slip of the pen in a sheet or another file of the content, and what the check of the content must say
// about it.
struct Mistake {
    const char *sheet, *text, *mistake, *problem;
};

// Makes each mistake by itself in the sheets of these folders, which are in order otherwise. The check must
// name the row, too, unless the problem says itself where it is: "M1_Basic.tsv: ...".
inline void ExpectNamed(const content::Folders& folders, std::span<const Mistake> mistakes) {
    for (const auto& [sheet, text, mistake, problem] : mistakes) {
        const bool isFile = std::string_view(sheet).ends_with(".txt");
        const std::string path = folders.content +
            (isFile ? "/" + std::string(sheet) : "/workbooks/" + std::string(sheet) + ".tsv");
        const std::string before = engine::ReadFile(path).value();
        const std::size_t place = before.find(text);
        ASSERT_NE(place, before.npos) << sheet << " has no " << text;
        content::WriteFile(path, std::string(before).replace(place, std::string_view(text).size(), mistake));
        const std::vector<std::string> problems = content::Check(folders);
        const bool needsRow = std::string_view(problem).find(".t") == std::string_view::npos; // .tsv or .txt
        const auto isIt = [&](const std::string& told) {
            const std::size_t row = told.find(".tsv:");
            const bool hasRow = row != told.npos && std::isdigit(told[row + 5]);
            return told.find(problem) != told.npos && (hasRow || !needsRow);
        };
        EXPECT_TRUE(std::ranges::any_of(problems, isIt))
            << sheet << ": " << problem << " is missing in " << testing::PrintToString(problems);
        content::WriteFile(path, before);
    }
}
