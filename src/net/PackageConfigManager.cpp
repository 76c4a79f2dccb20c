/*
 * The addresses are built at each call, so they follow the game server's current one.
 */
#include "net/PackageConfigManager.h"

#include "net/ServerConfig.h"

BasePackageConfig PackageConfigManager::CurPackageConfig() {
    return {
        .PrivacyPolicyUrl = ServerConfig::GameServerUrl("pp.html"),
        .SuperVipDetailsUrl = ServerConfig::GameServerUrl("details.html"),
        .SuperVipTermsUrl = ServerConfig::GameServerUrl("termsofuse.html")};
}
