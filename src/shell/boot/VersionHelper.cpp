#include "shell/boot/VersionHelper.h"

#include "engine/core/Files.h"
#include "engine/core/World.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/BuildUtility.h"

#include <sstream>

namespace {

std::string GetVersionPath() {
    return engine::World::Current().application.dataFolder + "/HistoryVersion/HistoryVersion";
}

std::string ReadHistory() { // a line for each version
    return engine::ReadFile(GetVersionPath()).value_or("");
}

} // namespace

void VersionHelper::VersionProcessing() {
    UserDeviceLocalData::Instance().VersionName = BuildUtility::GetBundleMajorMinorVersion();
}

void VersionHelper::WriteVersion() {
    const std::string version = BuildUtility::GetBundleVersion();
    if (!IsVersionExist(version))
        engine::ReplaceFile(GetVersionPath(), ReadHistory() + version + "\n");
}

bool VersionHelper::IsVersionExist(const std::string& version) {
    std::istringstream lines(ReadHistory());
    for (std::string line; std::getline(lines, line);) {
        if (line == version)
            return true;
    }
    return false;
}
