#pragma once
#include "config/SheetConfigBase.h"
#include "core/spin/AdrenergicConfig.h"
#include "core/spin/LuckyConfig.h"
#include "core/spin/RTPPoolConfig.h"
#include "framework/SimpleSingleton.h"

#include <memory>

// Win tiers by the ratio of a win to its bet, what a new player starts with, and a few rewards.
class MiscConfig : public SheetConfigBase {
public:
    static constexpr const char* Name = "Misc";
    using SheetConfigBase::SheetConfigBase;

    const int BigWinThreshold = GetIntValueFromKey("BigWinThreshold");
    const int EpicWinThreshold = GetIntValueFromKey("EpicWinThreshold");
    const int NormalWinHighThreshold = GetIntValueFromKey("NormalWinHighThreshold");
    const int MegaWinThreshold = GetIntValueFromKey("MegaWinThreshold");
    const int IncredibleWinThreshold = GetIntValueFromKey("IncredibleWinThreshold");
    const int InitCredits = GetIntValueFromKey("InitCredits");
    const int ScoredInStoreReward = GetIntValueFromKey("ScoredInStoreReward");
    const int FacebookLikesReward = GetIntValueFromKey("FacebookLikesReward");
    const float MultiLineHypeThreshold = GetFloatValueFromKey("MultiLineHypeThreshold");
    const int RegisterMailReward = GetIntValueFromKey("RegisterMailReward");
};

// Points that players collect on jackpot machines, and how they turn into a chance to win.
class JackpotSettingConfig : public SheetConfigBase {
public:
    static constexpr const char* Name = "JackpotSetting";
    using SheetConfigBase::SheetConfigBase;

    const float PointIncreaseFactor =
        GetFloatValueFromKey("PointIncreaseFactor"); // times the root of the bet
    const float WinLuckyFactor = GetFloatValueFromKey("WinLuckyFactor");
    const float WinCalculateFactor = GetFloatValueFromKey("WinCalculateFactor");
    const float SingleJackpotPointThreshold = GetFloatValueFromKey("SingleJackpotPointThreshold");
    const float FourJackpotColossalPointThreshold = GetFloatValueFromKey("FourJackpotColossalPointThreshold");
    const float FourJackpotMegaPointThreshold = GetFloatValueFromKey("FourJackpotMegaPointThreshold");
    const float FourJackpotHugePointThreshold = GetFloatValueFromKey("FourJackpotHugePointThreshold");
    const float FourJackpotBigPointThreshold = GetFloatValueFromKey("FourJackpotBigPointThreshold");
    const float SingleJackpotPointInit = GetFloatValueFromKey("SingleJackpotPointInit");
    const float FourJackpotColossalPointInit = GetFloatValueFromKey("FourJackpotColossalPointInit");
    const float FourJackpotMegaPointInit = GetFloatValueFromKey("FourJackpotMegaPointInit");
    const float FourJackpotHugePointInit = GetFloatValueFromKey("FourJackpotHugePointInit");
    const float FourJackpotBigPointInit = GetFloatValueFromKey("FourJackpotBigPointInit");
    // A pool can be won once it holds more than this share of its next win.
    const float StartWinFactor = GetFloatValueFromKey("StartWinFactor");
    // Bets to which the amounts of the pools belong.
    const std::uint64_t SingleJackpotBasicBet = GetULongValueFromKey("SingleJackpotBasicBet");
    const std::uint64_t FourJackpotBasicBet = GetULongValueFromKey("FourJackpotBasicBet");
};

// The settings that all machines share, from the workbook CoreSetting. A sheet that is missing counts as
// empty. Whoever keeps a reference to one of them keeps the old values after a live update.
class CoreConfig : public SimpleSingleton<CoreConfig> {
public:
    static constexpr const char* ExcelName = "CoreSetting";
    CoreConfig();

    void Reload(); // after a live update; an event's plans stay in force
    static bool IsCoreSettingAsset(std::string_view fileName) { return fileName.starts_with("coresetting"); }
    // The plans that a timed event brings, until the next start; of a sheet that it lacks the one built in.
    void TryLoadAdrenergicConfigFromAssetBundle(const std::string& bundle);

    const ::LuckyConfig& LuckyConfig() const { return *_lucky; }
    const ::MiscConfig& MiscConfig() const { return *_misc; }
    const ::JackpotSettingConfig& JackpotSettingConfig() const { return *_jackpotSetting; }
    const ::RTPPoolConfig& RTPPoolConfig() const { return *_rtpPool; }
    const ::AdrenergicConfig& AdrenergicConfig() const { return *_adrenergic; }

private:
    std::unique_ptr<const ::LuckyConfig> _lucky;
    std::unique_ptr<const ::MiscConfig> _misc;
    std::unique_ptr<const ::JackpotSettingConfig> _jackpotSetting;
    std::unique_ptr<const ::RTPPoolConfig> _rtpPool;
    std::unique_ptr<const ::AdrenergicConfig> _adrenergic;
};
