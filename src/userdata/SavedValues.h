#pragma once
// For source files of records only: how their values are written, as JSON. Types of our own bring a to_json
// and a from_json.
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "userdata/UserDataBase.h"
#include "utility/NumberText.h"

#include <tuple>

template <>
struct nlohmann::adl_serializer<DateTime> {
    static void to_json(engine::Json& json, DateTime date) { json = date.time_since_epoch().count(); }
    static void from_json(const engine::Json& json, DateTime& date) {
        date = DateTime(TimeSpan(json.get<std::int64_t>()));
    }
};

// Without the further digits that it has in double precision.
inline engine::Json ShortNumber(float value) {
    return engine::Json::parse(NumberText::Write(value));
}

// What a type of ours is in JSON: the names of its members, in their order there. One list serves both ways:
//   constexpr std::tuple kMembers{Member{"name", &FriendData::Name}, Member{"udid", &FriendData::ID}};
template <class Owner, class T>
struct Member {
    const char* name;
    T Owner::*place;
};

template <class Owner, class Members>
void WriteMembers(engine::Json& json, const Owner& owner, const Members& members) {
    json = engine::Json::object();
    std::apply([&](const auto&... member) { ((json[member.name] = owner.*member.place), ...); }, members);
}

// Those that are missing stay as they are.
template <class Owner, class Members>
void ReadMembers(const engine::Json& json, Owner& owner, const Members& members) {
    json.get_ref<const engine::Json::object_t&>(); // or it throws
    const auto read = [&](const auto& member) {
        if (const auto found = json.find(member.name); found != json.end())
            found->get_to(owner.*member.place);
    };
    std::apply([&](const auto&... member) { (read(member), ...); }, members);
}

// Texts from elsewhere may not be the UTF-8 that they should be.
inline std::string ToText(const engine::Json& json) {
    return json.dump(-1, ' ', /*ensure_ascii=*/false, engine::Json::error_handler_t::replace);
}

template <class T>
template <class Initial>
Saved<T>::Saved(UserDataBase& record, const char* tag, Initial initial) : SavedBase(record, tag) {
    if constexpr (std::is_invocable_v<Initial>)
        _initial = std::move(initial);
    else
        _initial = [value = T(std::move(initial))] { return value; };
}

template <class T>
void Saved<T>::Read(const std::string* text) {
    try {
        _value = text ? engine::Json::parse(*text).get<T>() : _initial();
    } catch (const std::exception& error) { // of another version
        engine::LogWarning("a saved value is not what it should be: ", error.what());
        _value = _initial();
    }
    Saved::RefreshText();
}

template <class T>
void Saved<T>::RefreshText() {
    if (_text.empty() || !(_written == _value)) {
        _written = _value;
        _text = ToText(_value);
    }
}

template <class T>
std::optional<T> UserDataBase::TakeObsolete(const char* tag) {
    const auto line = _unknown.extract(tag);
    return line ? std::optional(engine::Json::parse(line.mapped()).get<T>()) : std::nullopt;
}
