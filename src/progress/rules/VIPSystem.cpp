/*
 * Keeps no level of its own: the points are stored in UserBasicData, and the level is looked up
 * from them in VIPConfig at each call. AddVIPPoint stores the new total, tells the listeners of
 * VIPLevelDataChangeEvent, and goes on to analytics and VipLevelupEvent only if the level rose.
 */
#include "progress/rules/VIPSystem.h"

#include "config/VIPConfig.h"
#include "engine/core/World.h"
#include "events/ProgressEvents.h"
#include "framework/TovrelEventManager.h"
#include "sdk/analytics/AnalysisManager.h"
#include "userdata/UserBasicData.h"

#include <algorithm>
#include <cctype>
#include <cmath>

VIPSystem::VIPSystem() {
    engine::World::Current().status.Add(this, "vipPoints", [this] { return Points(); });
}

int VIPSystem::Points() const {
    return UserBasicData::Instance().VIPPoint();
}

int VIPSystem::Level() const {
    return VIPConfig::Instance().GetPointAboutVIPLevel(Points());
}

std::string VIPSystem::LevelTitle(int level) {
    const VIPData* vip = VIPConfig::Instance().FindVIPDataByLevel(level);
    std::string name = vip ? vip->VIPLevelName : "";
    // The letter is taken as unsigned char because std::toupper is undefined for the negative
    // values that a plain char may hold.
    std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::toupper(letter); });
    return name + " VIP";
}

// The addition is a fraction: 0.125 becomes 12.5, which std::lround takes to 13, so the text is
// "+13%".
std::string VIPSystem::AdditionText(float addition) {
    return "+" + std::to_string(std::lround(addition * 100)) + "%";
}

const VIPData* VIPSystem::GetCurrVIPInforData() const {
    return VIPConfig::Instance().FindVIPDataByLevel(Level());
}

const VIPData* VIPSystem::GetNextLevelVIPInforData() const {
    return VIPConfig::Instance().FindVIPDataByLevel(Level() + 1);
}

void VIPSystem::AddVIPPoint(int points, bool save) {
    if (points < 1)
        return;
    // Level() follows from the stored points, so the old level has to be taken before they change.
    const int before = Level();
    UserBasicData::Instance().SetVIPPoint(Points() + points, save);
    VIPLevelDataChangeEvent.Raise();
    if (Level() <= before)
        return;
    AnalysisManager::Instance().VIPLevelUp(Level());
    TovrelEventManager::instance().Raise(VipLevelupEvent{before, Level()});
}
