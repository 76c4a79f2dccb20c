#pragma once
#include "config/Schema.h"
#include "core/spin/CoreMachine.h"
#include "core/spin/TrialRecords.h"
#include "engine/core/Files.h"
#include "tests/TestContent.h"
#include "tests/TestGame.h"

// A machine that a test describes by itself, so that it shows one rule.
struct TestWorkbook : TestGame {
    TestWorkbook() {
        files[Schema::kPath] = engine::ReadFile(SOURCE_FOLDER "/content/schema.txt").value();
        world.content.SetReader(ReadFrom(files));
    }

    // Before anything reads the sheet. Cells stand apart by one space, and - is an empty one.
    void Write(const std::string& sheet, std::string text) {
        for (char& letter : text)
            letter = letter == ' ' ? '\t' : letter;
        for (std::size_t i = text.find("\t-"); i != std::string::npos; i = text.find("\t-", i + 1)) {
            if (i + 2 == text.size() || std::isspace(text[i + 2])) // else it is a number below 0
                text.erase(i + 1, 1);
        }
        files["Excels/Machine/Test_" + sheet + ".tsv"] = text;
    }

    std::map<std::string, std::string> files; // by path
};
