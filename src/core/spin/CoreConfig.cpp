/*
 * Builds the shared settings from their sheets and keeps them for the getters, which hand out
 * references. The constructor loads everything, Reload replaces all but the adrenergic plans, and
 * an event's bundle replaces just those.
 */
#include "core/spin/CoreConfig.h"

#include "assets/ActivityAssetManager.h"
#include "assets/AssetManager.h"
#include "tables/JackpotSettingData.h"
#include "tables/LuckyData.h"
#include "tables/MiscData.h"

namespace {

template <class Sheet>
std::shared_ptr<const Sheet> Load(const char* name) {
    return CoreAssetManager::Instance().LoadExcelAsset<Sheet>("Core/", CoreConfig::ExcelName, name);
}

} // namespace

CoreConfig::CoreConfig() {
    // Reload leaves out the adrenergic plans, so they are built here; without that their getter
    // would dereference null.
    Reload();
    _adrenergic = std::make_unique<const ::AdrenergicConfig>(
        Load<AdrenergicSettingSheet>(::AdrenergicConfig::SheetName),
        Load<AdrenergicTrendsSheet>(::AdrenergicConfig::SheetTrendsName));
}

void CoreConfig::TryLoadAdrenergicConfigFromAssetBundle(const std::string& bundle) {
    ActivityAssetManager& events = ActivityAssetManager::Instance();
    using Config = ::AdrenergicConfig;
    auto settings = events.LoadAssetFromAssetBundle<AdrenergicSettingSheet>(bundle, Config::SheetFullName);
    auto trends = events.LoadAssetFromAssetBundle<AdrenergicTrendsSheet>(bundle, Config::SheetTrendsFullName);
    // Each sheet is chosen by itself: a bundle with settings but no trends gets the built-in
    // trends, not those of an earlier event.
    _adrenergic = std::make_unique<const Config>(
        settings ? settings : Load<AdrenergicSettingSheet>(Config::SheetName),
        trends ? trends : Load<AdrenergicTrendsSheet>(Config::SheetTrendsName));
}

void CoreConfig::Reload() {
    // Each assignment destroys the object held before, so references have to be fetched from the
    // getters again after a reload.
    _lucky = std::make_unique<const ::LuckyConfig>(Load<LuckySheet>(::LuckyConfig::Name));
    _misc = std::make_unique<const ::MiscConfig>(Load<MiscSheet>(::MiscConfig::Name));
    _jackpotSetting = std::make_unique<const ::JackpotSettingConfig>(
        Load<JackpotSettingSheet>(::JackpotSettingConfig::Name));
    _rtpPool = std::make_unique<const ::RTPPoolConfig>(
        Load<RTPPoolInitSheet>(::RTPPoolConfig::InitName),
        Load<RTPPoolSubsectionSheet>(::RTPPoolConfig::SubsectionName));
}
