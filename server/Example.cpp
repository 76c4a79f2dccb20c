/*
 * Compares JSON with an example and keeps what is alike. Read goes down both together: IsLike
 * judges a value, ExampleOf finds the example for each member, and HasAll makes sure that nothing
 * required has been lost. Texts that hold JSON lead back into ReadLike through IsLikeText.
 */
#include "server/Example.h"

#include <cmath>
#include <limits>
#include <optional>
#include <stdexcept>

namespace server {
namespace {

bool IsLikeNumber(const Json& example, const Json& json) {
    if (!json.is_number() || example.is_number_float())
        return json.is_number();
    // An example of 1 allows numbers below 2^31, one of 1000000000000 those below 2^63. 5.0 counts
    // as whole.
    const bool isShort = example <= std::numeric_limits<std::int32_t>::max();
    const double number = json;
    return number >= 0 && number < std::ldexp(1.0, isShort ? 31 : 63) && number == std::floor(number);
}

bool IsLikeText(const std::string& example, const std::string& text) {
    // The example's own text decides: "text" and "" aren't JSON, so only emptiness matters, while
    // "1" asks for a text with a number in it.
    const Json inside = Json::parse(example, nullptr, /*allow_exceptions=*/false);
    if (inside.is_discarded())
        return example.empty() || !text.empty();
    std::vector<std::string> faults;
    try {
        ReadLike(inside, Parse(text), faults);
    } catch (const std::exception&) {
        return false;
    }
    // One fault refuses the whole text, as it is kept or dropped unchanged.
    return faults.empty();
}

bool IsLike(const Json& example, const Json& json) {
    if (example.is_number())
        return IsLikeNumber(example, json);
    if (example.is_string() && json.is_string())
        return IsLikeText(example, json);
    return example.is_null() || example.type() == json.type();
}

// Null if the example says nothing of it. A member that is null is none.
const Json* ExampleOf(const Json& example, const std::string& name, const Json& value) {
    if (example.is_array())
        return &example.front();
    // The exact name goes before the optional one, and "*" takes what is left.
    for (const std::string& each : {name, name + '?', std::string("*")}) {
        // A null where the example wants something is skipped without a fault; if the member was
        // required, HasAll notices.
        if (const auto member = example.find(each); member != example.end())
            return value.is_null() && !member->is_null() ? nullptr : &*member;
    }
    return nullptr;
}

bool HasAll(const Json& example, const Json& object) {
    for (const auto& [name, value] : example.items()) {
        if (name != "*" && !name.ends_with('?') && !object.contains(name))
            return false;
    }
    return true;
}

std::optional<Json>
Read(const Json& example, const Json& json, const std::string& place, std::vector<std::string>& faults) {
    const bool isLike = IsLike(example, json);
    if (isLike && !example.is_structured())
        return json;
    // Has the kind of the source, so an empty list stays a list and doesn't turn into null.
    Json result(json.type());
    if (isLike) {
        for (const auto& [name, value] : json.items()) { // those of a list are called 0, 1 and so on
            const Json* part = ExampleOf(example, name, value);
            std::optional<Json> read = part ? Read(*part, value, place + '/' + name, faults) : std::nullopt;
            if (read && example.is_array())
                result.push_back(std::move(*read));
            else if (read)
                result[name] = std::move(*read);
        }
        // Checks the result and not the source, so a required member that was refused takes its
        // object with it: {"a": -1} read by {"a": 1} gives the faults "/a" and "", and nothing is
        // left. A list only loses the elements that don't fit.
        if (example.is_array() || HasAll(example, result))
            return result;
    }
    faults.push_back(place);
    return std::nullopt;
}

} // namespace

Json ReadLike(const Json& example, const Json& json, std::vector<std::string>& faults) {
    return Read(example, json, "", faults).value_or(Json());
}

Json Parse(const std::string& text) {
    constexpr int kDeepest = 30, kMost = 40'000; // names and values
    int count = 0;
    // Called while the text is being parsed, so the exception stops the work early instead of
    // after everything has been built.
    return Json::parse(text, [&count](int depth, Json::parse_event_t, const Json&) {
        if (depth > kDeepest || ++count > kMost)
            throw std::runtime_error("too much to read");
        return true;
    });
}

} // namespace server
