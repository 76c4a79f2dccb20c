#include "engine/core/Status.h"

#include "engine/core/Json.h"

namespace engine {

// Text that is not UTF-8 is mended rather than refused.
static std::string Dump(const Json& json) {
    return json.dump(-1, ' ', false, Json::error_handler_t::replace);
}

Status::Value::Value(const std::string& text) : json(Dump(text)) {}
Status::Value::Value(const std::vector<std::string>& texts) : json(Dump(texts)) {}

std::string Status::Value::Format(double number) {
    return Dump(number);
}

void Status::Add(const Object* owner, std::string key, std::function<Value()> read) {
    std::erase_if(_members, [](const Member& member) { return !member.owner; });
    _members.push_back({owner, std::move(key), std::move(read)});
}

std::string Status::ToJson() const {
    Json json = Json::object();
    for (const Member& member : _members) {
        if (member.owner)
            json[member.key] = Json::parse(member.read().json);
    }
    return Dump(json);
}

bool Status::Is(const std::string& key, const std::string& value) const {
    const auto member = std::find_if(_members.rbegin(), _members.rend(), [&](const Member& candidate) {
        return candidate.key == key && candidate.owner;
    });
    if (member == _members.rend())
        return false;
    const Json json = Json::parse(member->read().json);
    const auto isWritten = [&](const Json& item) { return item == value || Dump(item) == value; };
    return isWritten(json) || (json.is_array() && std::any_of(json.begin(), json.end(), isWritten));
}

} // namespace engine
