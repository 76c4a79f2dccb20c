#include "engine/core/Log.h"
#include "framework/LogUtility.h"

#include <gtest/gtest.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <string>

namespace {

// Many tests provoke faults on purpose, so what the game logs is shown only where a test fails.
class LogOfFailedTests : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override {
        engine::SetLogSink(
            [this](engine::LogLevel, const std::string& line) { _lines += "    log: " + line + '\n'; });
    }

    void OnTestEnd(const testing::TestInfo& test) override {
        engine::SetLogSink(nullptr);
        if (test.result()->Failed())
            std::fputs(_lines.c_str(), stderr);
        _lines.clear();
    }

    std::string _lines;
};

} // namespace

int main(int argumentCount, char** arguments) {
    // Several copies of the project may run their tests at once, each in several processes.
    const char* part = std::getenv("GTEST_SHARD_INDEX");
    const std::string folder = std::string(BUILD_FOLDER "/test-files/") + (part ? part : "all");
    std::filesystem::create_directories(folder);
    setenv("TEST_TMPDIR", folder.c_str(), /*overwrite=*/0);
    setenv("TMPDIR", folder.c_str(), /*overwrite=*/0); // on the same disk, for tests that move files

    LogUtility::isOn = true;
    testing::InitGoogleTest(&argumentCount, arguments);
    testing::UnitTest::GetInstance()->listeners().Append(new LogOfFailedTests);
    return RUN_ALL_TESTS();
}
