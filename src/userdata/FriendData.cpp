#include "userdata/FriendData.h"

#include "userdata/SavedValues.h"

#include <regex>

void to_json(engine::Json& json, const FriendData& data) {
    static const std::regex kToken("access_token=[^&]*&?"); // is nobody's business in a file
    json = {
        {"name", data.Name},
        {"udid", data.ID},
        {"icon", std::regex_replace(data.ICON, kToken, "")},
        {"level", data.Level},
        {"gift", data.Gift},
        {"lastSendTime", data.LastSendTime}};
}

void from_json(const engine::Json& json, FriendData& data) {
    json.at("name").get_to(data.Name);
    json.at("udid").get_to(data.ID);
    json.at("icon").get_to(data.ICON);
    json.at("level").get_to(data.Level);
    json.at("gift").get_to(data.Gift);
    json.at("lastSendTime").get_to(data.LastSendTime);
}
