#include "engine/core/Log.h"
#include "framework/LogUtility.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <unistd.h>

#include <cerrno>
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

// Files of this run alone, since several may go on in one build. They are on its disk, for tests that move
// files. Programs that tests start share the folder, and whoever starts the tests may name another.
class OwnFolder {
public:
    OwnFolder() {
        RemoveThoseOfTheDead();
        std::filesystem::create_directories(_path);
        setenv("TEST_TMPDIR", _path.c_str(), /*overwrite=*/0);
        setenv("TMPDIR", _path.c_str(), /*overwrite=*/0);
    }
    ~OwnFolder() { Remove(_path); }
    OwnFolder(const OwnFolder&) = delete;
    OwnFolder& operator=(const OwnFolder&) = delete;

private:
    static void Remove(const std::filesystem::path& folder) {
        std::error_code isGone; // by another run
        std::filesystem::remove_all(folder, isGone);
    }

    // Folders are named after processes. A run that was killed has left its own.
    void RemoveThoseOfTheDead() const {
        std::error_code isNone;
        for (const auto& folder : std::filesystem::directory_iterator(_path.parent_path(), isNone)) {
            const int process = std::atoi(folder.path().filename().c_str());
            if (process == getpid() || (kill(process, 0) != 0 && errno == ESRCH))
                Remove(folder);
        }
    }

    const std::filesystem::path _path = BUILD_FOLDER "/test-files/" + std::to_string(getpid());
};

} // namespace

int main(int argumentCount, char** arguments) {
    const OwnFolder folder;
    // The same zone as without it, but then the C library looks at the zone's file again for each date, of
    // which archives have thousands.
    setenv("TZ", ":/etc/localtime", /*overwrite=*/0);
    LogUtility::isOn = true;
    testing::InitGoogleTest(&argumentCount, arguments);
    testing::UnitTest::GetInstance()->listeners().Append(new LogOfFailedTests);
    return RUN_ALL_TESTS();
}
