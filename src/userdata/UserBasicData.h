#pragma once
#include "framework/SimpleSingleton.h"
#include "userdata/LevelData.h"
#include "userdata/UserDataBase.h"
#include "utility/DateTime.h"

enum class CreditsChangeSource;

// What the player has reached, on all devices.
class UserBasicData : public UserDataBase, public SimpleSingleton<UserBasicData> {
public:
    static constexpr const char* Name = "UserBasicData";
    UserBasicData();
    void Save() override; // with the machines: credits and seeds belong together

    // Credits change through the CreditsManager only.
    std::uint64_t Credits() const { return _credits; }
    void SetCredits(std::uint64_t amount, bool save);

    const LevelData& UserLevel() const { return _userLevel; }
    void SetUserLevelData(const LevelData& level, bool save);
    int VIPPoint() const { return _vipPoint; }
    void SetVIPPoint(int points, bool save);
    void UpdateSpinDays(); // the player spins today

    SavedAtOnce<bool> IsFirstSpin{*this, "IsFirstSpin", true}; // has not spun yet
    Saved<DateTime> LastSpinDate{*this, "lastSpinDateTag"};
    Saved<int> SpinDays{*this, "spinDaysTag"};

    Saved<std::vector<std::pair<int, int>>> FavoriteBetDict{*this, "FavoriteBetDict"}; // rounds by bet
    Saved<int> LastBetId{*this, "LastBetIdTag"};
    Saved<std::vector<std::string>> FavouriteMachines{*this, "FavouriteMachines"}; // as they were marked

    Saved<DateTime> LastHourBonusDateTime; // half a day ago for a new player
    Saved<int> HourBonusGotStep{*this, "HourBonusGotStep"};
    Saved<int> FreeWheelBonus{*this, "FreeWheelBonusTag"}; // spins of the lobby's wheel

private:
    std::string PartnerFileName() const override;

    Saved<std::uint64_t> _credits;
    Saved<LevelData> _userLevel{*this, "UserLevelTag"};
    Saved<int> _vipPoint{*this, "VipPointTag"};
};
