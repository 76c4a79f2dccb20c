#pragma once
// For source files of records only: how their values are written, as JSON. Types of our own bring a to_json
// and a from_json.
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "userdata/UserDataBase.h"
#include "utility/NumberText.h"

#include <cmath>
#include <limits>
#include <stdexcept>
#include <tuple>
#include <utility>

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

template <class T>
inline constexpr bool kIsList = false;
template <class Item>
inline constexpr bool kIsList<std::vector<Item>> = true;

// Throws for a number that T can't hold, instead of making another one of it. Decimals are cut off.
template <class T>
T ReadChecked(const engine::Json& json) {
    if constexpr (kIsList<T>) {
        T list;
        for (const engine::Json& item : json.get_ref<const engine::Json::array_t&>())
            list.push_back(ReadChecked<typename T::value_type>(item));
        return list;
    }
    bool fits = true;
    if constexpr (std::is_integral_v<T> && !std::is_same_v<T, bool>) {
        if (json.is_number_unsigned()) {
            fits = std::in_range<T>(json.get<std::uint64_t>());
        } else if (json.is_number_integer()) {
            fits = std::in_range<T>(json.get<std::int64_t>());
        } else {
            const double whole = std::trunc(json.get<double>()),
                         end = std::ldexp(1, std::numeric_limits<T>::digits);
            fits = (std::is_signed_v<T> ? -end : 0) <= whole && whole < end;
        }
    } else if constexpr (std::is_same_v<T, float>) {
        fits = std::abs(json.get<double>()) <= std::numeric_limits<float>::max();
    }
    return fits ? json.get<T>() : throw std::runtime_error("does not fit: " + json.dump());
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
            owner.*member.place = ReadChecked<std::decay_t<decltype(owner.*member.place)>>(*found);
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
