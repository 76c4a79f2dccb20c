#include "userdata/FriendData.h"

#include "userdata/SavedValues.h"

namespace {

std::string WithoutToken(std::string address) { // which is nobody's business in a file
    const std::size_t start = address.find("access_token=");
    if (start == address.npos)
        return address;
    const std::size_t end = address.find('&', start);
    return address.erase(start, end == address.npos ? end : end + 1 - start);
}

} // namespace

void to_json(engine::Json& json, const FriendData& data) {
    json = {
        {"name", data.Name},
        {"udid", data.ID},
        {"icon", WithoutToken(data.ICON)},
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
