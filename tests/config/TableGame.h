#pragma once
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "tests/TestContent.h"
#include "tests/TestGame.h"

#include <gtest/gtest.h>

// A game with the tables that a test writes, and the columns that the real ones have.
struct TableGame : testing::Test {
    TableGame() {
        engine::SetLogSink([this](engine::LogLevel, const std::string& line) { log += line + "\n"; });
        _files["Excels/schema.txt"] = engine::ReadFile(SOURCE_FOLDER "/content/schema.txt").value();
    }
    ~TableGame() override { engine::SetLogSink(nullptr); }

    // The first line has the columns. Like a live update it counts once the tables have reloaded.
    void Write(const std::string& sheet, const std::string& text) {
        _files["Excels/" + sheet + ".tsv"] = text;
        game.world.content.SetReader(ReadFrom(_files));
    }

    template <class Row>
    void WriteRows(const std::string& sheet, const std::vector<Row>& rows) {
        Write(sheet, TableOf(rows));
    }

    std::string log;
    TestGame game;

private:
    std::map<std::string, std::string> _files;
};
