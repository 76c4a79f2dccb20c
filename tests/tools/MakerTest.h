#pragma once
#include "engine/core/Files.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <string>

// A program that makes pictures or sounds, run as the content build runs it, with recipes that the test
// writes.
struct MakerTest : testing::Test {
    // The program is found below tools/; the names of its variables begin with the prefix.
    MakerTest(std::string program, std::string prefix)
        : program(std::move(program)), prefix(std::move(prefix)) {
        std::filesystem::remove_all(folder);
    }

    void Write(const std::string& file, const std::string& text) {
        ASSERT_TRUE(engine::ReplaceFile(folder / "source" / file, text));
    }

    static std::string Read(const std::filesystem::path& file) {
        return engine::ReadFile(file).value_or("missing");
    }

    // What it says when it fails; nothing when all went well.
    std::string Run(const std::string& argument, const std::string& cache = "cache") {
        const std::string command = prefix + "_SOURCE='" + (folder / "source").string() + "' " + prefix +
            "_CACHE='" + (folder / cache).string() + "' /usr/bin/python3 -B '" SOURCE_FOLDER "/tools/" +
            program + "' '" + argument + "' 2> '" + (folder / "errors").string() + "'";
        const bool isGood = std::system(command.c_str()) == 0;
        const std::string errors = Read(folder / "errors");
        EXPECT_EQ(isGood, errors.empty()) << errors;
        return errors;
    }

    const std::string program, prefix;
    const std::filesystem::path folder = testing::TempDir() + prefix;
};
