/*
 * Keeps the history as a text file that is read whole for each question, so there is no copy in
 * memory to go stale.
 */
#include "shell/boot/VersionHelper.h"

#include "engine/core/Files.h"
#include "engine/core/World.h"
#include "utility/BuildUtility.h"

#include <algorithm>
#include <sstream>

namespace {

std::string GetVersionPath() {
    return engine::World::Current().application.dataFolder + "/HistoryVersion/HistoryVersion";
}

std::string ReadHistory() { // a line for each version
    // A file that can't be read counts as an empty history.
    return engine::ReadFile(GetVersionPath()).value_or("");
}

} // namespace

void VersionHelper::WriteVersion() {
    const std::string version = BuildUtility::GetBundleVersion();
    // The check keeps a version from being listed twice, however often it runs.
    if (!IsVersionExist(version))
        engine::ReplaceFile(GetVersionPath(), ReadHistory() + version + "\n");
}

bool VersionHelper::IsVersionExist(const std::string& version) {
    return std::ranges::count(GetAllVersion(), version) > 0;
}

std::vector<std::string> VersionHelper::GetAllVersion() {
    std::istringstream lines(ReadHistory());
    std::vector<std::string> versions;
    // The line break at the end adds no empty entry.
    for (std::string line; std::getline(lines, line);)
        versions.push_back(line);
    return versions;
}
