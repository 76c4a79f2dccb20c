/*
 * Converts a friend to JSON and back by one list of members; only on the way out does the
 * picture's address lose its token.
 */
#include "userdata/FriendData.h"

#include "userdata/SavedValues.h"

namespace {

constexpr std::tuple kMembers{
    Member{"name", &FriendData::Name},
    Member{"udid", &FriendData::ID},
    Member{"icon", &FriendData::ICON},
    Member{"level", &FriendData::Level},
    Member{"gift", &FriendData::Gift},
    Member{"lastSendTime", &FriendData::LastSendTime}};

std::string WithoutToken(std::string address) { // which is nobody's business in a file
    const std::size_t start = address.find("access_token=");
    if (start == address.npos)
        return address;
    const std::size_t end = address.find('&', start);
    // From "a=1&access_token=x&b=2" this leaves "a=1&b=2"; a token at the end goes with all that
    // follows it.
    return address.erase(start, end == address.npos ? end : end + 1 - start);
}

} // namespace

void to_json(engine::Json& json, const FriendData& data) {
    WriteMembers(json, data, kMembers);
    // Has to come after WriteMembers, which puts the full address under this key.
    json["icon"] = WithoutToken(data.ICON);
}

void from_json(const engine::Json& json, FriendData& data) {
    ReadMembers(json, data, kMembers);
}
