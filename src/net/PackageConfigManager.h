#pragma once
#include <string>

// What differs between the channels through which the game is distributed: pages for the player's browser.
struct BasePackageConfig {
    std::string PrivacyPolicyUrl;
    std::string SuperVipDetailsUrl, SuperVipTermsUrl;
};

namespace PackageConfigManager {

BasePackageConfig CurPackageConfig(); // of the channel of this build

} // namespace PackageConfigManager
