#pragma once
#include "framework/SimpleSingleton.h"
#include "userdata/UserDataBase.h"

#include <map>

// What belongs to this device, whoever plays on it.
class UserDeviceLocalData : public UserDataBase, public SimpleSingleton<UserDeviceLocalData> {
public:
    UserDeviceLocalData() : UserDataBase("UserDeviceLocalData") { Load(); }

    Saved<bool> IsNewGame{*this, "ISNewGame", true};
    SavedAtOnce<bool> IsSoundOn{*this, "SoundOn", true};
    SavedAtOnce<bool> IsMusicOn{*this, "MusicOn", true};
    SavedAtOnce<std::string> versionName{*this, "VersionName"}; // major and minor, as last started
    SavedAtOnce<int> OutOfCreditsTimes{*this, "outOfCreditsTimesTag"};

    Saved<std::uint64_t> BetNumber{*this, "betNumber"}; // the last bet
    Saved<std::map<std::string, std::string>> FirstPlayMacthineDic{
        *this, "PlayMacthineDic"}; // entered before

    Saved<int> MapRoomLastStayPos{*this, "MapRoomLastStayPosTag", -1}; // of the lobby's machine list
    Saved<bool> ISInVIPMapRoom{*this, "IsInVipMapRoomTag"};
};
