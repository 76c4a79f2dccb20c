#pragma once
#include "engine/core/Object.h"

#include <concepts>
#include <functional>
#include <string>
#include <vector>

namespace engine {

// What the game tells a script about itself, by key. Whoever knows a value adds it once, and it is asked
// for only when a script wants it:
//
//   World::Current().status.Add(this, "credits", [this] { return _credits; });
class Status {
public:
    // JSON, made from a flag, a number, a text or a list of texts.
    class Value {
    public:
        template <class Number>
        requires std::integral<Number> || std::floating_point<Number> Value(Number number)
            : json(Format(number)) {}
        Value(const char* text) : Value(std::string(text)) {}
        Value(const std::string& text);
        Value(const std::vector<std::string>& texts);

        std::string json;

    private:
        static std::string Format(bool flag) { return flag ? "true" : "false"; }
        static std::string Format(double number);
        template <std::integral Integer>
        static std::string Format(Integer number) {
            return std::to_string(number);
        }
    };

    // The value is gone with its owner. Of several owners of a key the newest answers.
    void Add(const Object* owner, std::string key, std::function<Value()> read);

    std::string ToJson() const; // one line, members in the order in which they were first added
    // Whether the value, or one entry of a list, is written like this. False for an unknown key.
    bool Is(const std::string& key, const std::string& value) const;

private:
    struct Member {
        Ref<const Object> owner;
        std::string key;
        std::function<Value()> read;
    };
    std::vector<Member> _members;
};

} // namespace engine
