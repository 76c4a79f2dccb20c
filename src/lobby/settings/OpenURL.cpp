/*
 * Hands the addresses of three pages, read from the current package config at each click, to the
 * application's onOpenPage event, which leaves the opening itself to whoever listens there.
 */
#include "lobby/settings/OpenURL.h"

#include "engine/core/World.h"
#include "net/PackageConfigManager.h"

COMPONENT_TYPE(OpenURL, OPERATION(OpenPP), OPERATION(OpenSuperVipDetails), OPERATION(OpenSuperVipTerms))

namespace {

void OpenPage(const std::string& url) {
    engine::World::Current().application.onOpenPage.Raise(url);
}

} // namespace

void OpenURL::OpenPP() {
    OpenPage(PackageConfigManager::CurPackageConfig().PrivacyPolicyUrl);
}

void OpenURL::OpenSuperVipDetails() {
    OpenPage(PackageConfigManager::CurPackageConfig().SuperVipDetailsUrl);
}

void OpenURL::OpenSuperVipTerms() {
    OpenPage(PackageConfigManager::CurPackageConfig().SuperVipTermsUrl);
}
