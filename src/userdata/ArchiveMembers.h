#pragma once
// For the source files of the server's copy only. One list of members both writes a record and reads it back:
//
//   template <class Members>
//   void VisitStatus(Members& member, UserBasicData& data) {
//       member("FirstSpin", data.IsFirstSpin, asText);
//   }
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "userdata/SavedValues.h"
#include "utility/TimeUtility.h"
#include "utility/TypeUtility.h"

#include <strings.h>

#include <set>
#include <sstream>

namespace archive {

using engine::Json;

// Only ASCII, in the order in which members were added: equal data gives equal text, and so the same digest.
inline std::string Write(const Json& json) {
    return json.dump(-1, ' ', /*ensure_ascii=*/true, Json::error_handler_t::replace);
}

// --- the forms of values. What reads throws Json::exception or std::runtime_error for what is none.

struct AsText {
    static std::string Write(bool value) { return value ? "True" : "False"; }
    static std::string Write(DateTime value) { return TimeUtility::ConvertDateTime2String(value); }
    static std::string Write(const std::string& value) { return value; }
    template <class Number>
    static std::string Write(Number value) {
        return NumberText::Write(value);
    }

    template <class T>
    static T Read(const Json& json) {
        const std::string text = json.get<std::string>();
        std::optional<T> value;
        if constexpr (std::is_same_v<T, bool>)
            value = strcasecmp(text.c_str(), "true") == 0;
        else if constexpr (std::is_same_v<T, DateTime>)
            value = TimeUtility::ConvertString2DateTime(text);
        else if constexpr (std::is_same_v<T, std::string>)
            value = text;
        else
            value = NumberText::Read<T>(text);
        return value ? *value : throw std::runtime_error("not readable: " + text);
    }
};

struct AsLowerText : AsText {
    static std::string Write(bool value) { return value ? "true" : "false"; }
};

// Numbers, texts and lists as they are; dates as texts, sets as texts with commas, flags packed into ints.
struct AsValue {
    template <class T>
    static Json Write(const T& value) {
        return value;
    }
    static Json Write(DateTime value) { return AsText::Write(value); }
    static Json Write(float value) { return ShortNumber(value); }
    static Json Write(const std::vector<bool>& flags) {
        return TypeUtility::ConvertBitArrayToIntArray(flags);
    }
    static Json Write(const std::set<int>& items) {
        std::string text;
        for (const int item : items)
            text += (text.empty() ? "" : ",") + std::to_string(item);
        return text;
    }

    template <class T>
    static T Read(const Json& json) {
        if constexpr (std::is_same_v<T, DateTime>) {
            return AsText::Read<DateTime>(json);
        } else if constexpr (std::is_same_v<T, std::vector<bool>>) {
            return TypeUtility::ConvertIntArrayToBitArray(json.get<std::vector<std::int32_t>>());
        } else if constexpr (std::is_same_v<T, std::set<int>>) {
            std::set<int> items;
            std::istringstream texts(json.get<std::string>());
            for (std::string text; std::getline(texts, text, ',');)
                items.insert(AsText::Read<int>(text));
            return items;
        } else {
            return ReadChecked<T>(json);
        }
    }
};

// Maps, as objects whose values have another form.
template <class Form>
struct AsObject {
    template <class Map>
    static Json Write(const Map& map) {
        Json object = Json::object();
        for (const auto& [key, value] : map)
            object[AsText::Write(key)] = Form::Write(value);
        return object;
    }
    template <class Map>
    static Map Read(const Json& object) {
        using Key = std::remove_const_t<typename Map::value_type::first_type>;
        Map map;
        for (const auto& [key, value] : object.items())
            map.insert(
                map.end(),
                {AsText::Read<Key>(key), Form::template Read<typename Map::value_type::second_type>(value)});
        return map;
    }
};

// Whatever has a form of its own, written into a text.
template <class Form>
struct Packed {
    template <class T>
    static std::string Write(const T& value) {
        return archive::Write(Form::Write(value));
    }
    template <class T>
    static T Read(const Json& json) {
        return Form::template Read<T>(Json::parse(json.get<std::string>()));
    }
};

// Copies have whole numbers also as texts, since some are too long for other readers of JSON.
inline std::optional<std::uint64_t> ReadNumber(const Json& json) {
    const std::string text = json.is_string() ? json.get<std::string>() : json.dump();
    const auto number = NumberText::Read<std::uint64_t>(text);
    if (!number)
        engine::LogWarning("no number: ", text);
    return number;
}

// Each as a text. Items that are no numbers are left out.
struct AsTexts {
    static Json Write(const std::vector<std::uint64_t>& numbers) {
        Json texts = Json::array();
        for (const std::uint64_t number : numbers)
            texts.push_back(AsText::Write(number));
        return texts;
    }
    template <class T>
    static T Read(const Json& json) {
        T numbers;
        for (const Json& item : json) {
            if (const auto number = ReadNumber(item))
                numbers.push_back(*number);
        }
        return numbers;
    }
};

// Maps of whole numbers. Pairs that are none are left out.
struct AsCounts : AsObject<AsValue> {
    template <class Map>
    static Map Read(const Json& object) {
        Map counts;
        for (const auto& [text, value] : object.items()) {
            const auto key = NumberText::Read<typename Map::key_type>(text);
            const auto count = ReadNumber(value);
            if (key && count)
                counts[*key] = *count;
        }
        return counts;
    }
};

inline constexpr AsText asText;
inline constexpr AsTexts asTexts;
inline constexpr AsCounts asCounts;
inline constexpr AsObject<AsValue> asObject;
inline constexpr Packed<AsObject<AsValue>> asPackedObject;
inline constexpr Packed<AsObject<AsText>> asPackedTexts;

// --- what the lists of members are given

struct Cipher {
    std::string (*encrypt)(std::string_view text) = nullptr;
    std::string (*decrypt)(std::string_view text) = nullptr;
};

class Writer {
public:
    Json json = Json::object();

    template <class T, class Form = AsValue>
    void operator()(const char* key, const Saved<T>& field, Form = {}) {
        json[key] = Form::Write(field.Get());
    }
    template <class T, class Set, class Form = AsValue>
    void Value(const char* key, const T& value, Set, Form = {}) {
        json[key] = Form::Write(value);
    }
    template <class Visit>
    void Section(const char* key, Visit visit, Cipher cipher = {}) {
        Writer inner;
        visit(inner);
        const std::string text = Write(inner.json);
        json[key] = cipher.encrypt ? cipher.encrypt(text) : text;
    }
    template <class... Fields>
    void Clear(Fields&...) {}
    template <class Visit>
    void Try(Visit visit) {
        visit();
    }
};

// Reads everything before it changes anything: a copy with one damaged value changes nothing at all. Members
// that are missing leave their fields as they are.
class Reader {
public:
    using Changes = std::vector<std::function<void()>>;
    Reader(const Json& json, Changes& changes) : _json(json), _changes(changes) {}

    template <class T, class Form = AsValue>
    void operator()(const char* key, Saved<T>& field, Form form = {}) {
        Value(
            key, field.Get(), [&field](const T& value) { *field = value; }, form);
    }
    // For what is no field, or has a rule of its own.
    template <class T, class Set, class Form = AsValue>
    void Value(const char* key, const T&, Set set, Form = {}) {
        if (const auto member = _json.find(key); member != _json.end())
            _changes.push_back([set, value = Form::template Read<T>(*member)] { set(value); });
    }
    // An object within a text.
    template <class Visit>
    void Section(const char* key, Visit visit, Cipher cipher = {}) {
        const auto member = _json.find(key);
        if (member == _json.end())
            return;
        const std::string text = member->template get<std::string>();
        const Json inner = Json::parse(cipher.decrypt ? cipher.decrypt(text) : text);
        Reader reader(inner, _changes);
        visit(reader);
    }
    // Of these the copy has everything, also if it lacks the member.
    template <class... Fields>
    void Clear(Fields&... fields) {
        _changes.push_back([&fields...] { ((*fields = {}), ...); });
    }
    // What can't be read here is left out alone.
    template <class Visit>
    void Try(Visit visit) {
        const std::size_t before = _changes.size();
        try {
            visit();
        } catch (const std::exception& error) {
            engine::LogWarning("left out of the server's copy: ", error.what());
            _changes.resize(before);
        }
    }

private:
    const Json& _json;
    Changes& _changes;
};

} // namespace archive
