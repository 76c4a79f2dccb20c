#pragma once
#include "engine/core/Enum.h"
#include "utility/DateTime.h"

#include <nlohmann/json_fwd.hpp>

#include <map>
#include <string>

ENUM(GiftType, None, Credit, Lucky, Diamond, Max)

// A friend from the social network, or the gift that one has sent.
struct FriendData {
    std::string Name, ID;
    std::string ICON; // the picture's address
    int Level = 0;    // 0: not known
    std::map<GiftType, int> Gift;
    DateTime LastSendTime; // of a gift to this friend; DateTime() for never
    std::string RequestID; // of a gift that waits on Facebook; not saved

    friend bool operator==(const FriendData&, const FriendData&) = default;
    friend void to_json(nlohmann::ordered_json& json, const FriendData& data);
    friend void from_json(const nlohmann::ordered_json& json, FriendData& data);
};
