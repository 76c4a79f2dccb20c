/*
 * Keeps the settings as one JSON object that is checked whenever it changes, so that the reading
 * methods needn't handle bad values. Change works on a copy and puts it in place only after Check
 * has passed. TakeFault also writes: it counts down and removes faults that are meant for a few
 * requests.
 */
#include "server/Settings.h"

#include "engine/core/BootClock.h"
#include "server/Example.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <initializer_list>
#include <limits>
#include <stdexcept>
#include <string_view>

namespace server {
namespace {

// A misspelt name is thus an error instead of a setting without effect.
void CheckNames(const Json& json, std::initializer_list<std::string_view> known) {
    for (const auto& [name, value] : json.items()) {
        if (std::find(known.begin(), known.end(), name) == known.end())
            throw std::runtime_error("there is no setting \"" + name + "\"");
    }
}

Fault ReadFault(const Json& json) {
    CheckNames(json, {"delay", "silent", "rate", "damaged", "status", "body", "times"});
    Fault fault;
    fault.delay = json.value("delay", 0.0);
    // Outranks a delay given beside it.
    if (json.value("silent", false))
        fault.delay = std::numeric_limits<double>::infinity();
    fault.rate = json.value("rate", 0.0);
    fault.isDamaged = json.value("damaged", false);
    fault.status = json.value("status", 0);
    // An empty body is still a body, which is why the field is optional.
    if (json.contains("body"))
        fault.body = json["body"];
    return fault;
}

PaymentAnswer ReadPayments(const Json& all) {
    const std::string answer = all.at("payments");
    for (const auto& [name, value] :
         {std::pair("accept", PaymentAnswer::Accept),
          {"refuse", PaymentAnswer::Refuse},
          {"wait", PaymentAnswer::Wait}}) {
        if (answer == name)
            return value;
    }
    throw std::runtime_error("payments can't be \"" + answer + '"');
}

void Check(const Json& all) {
    // All four must be there, since at() throws for one that is missing; Change therefore fills in
    // the defaults first.
    CheckNames(all, {"ads", "clock", "payments", "routes"});
    const std::string ads = all.at("ads");
    if (ads != "show" && ads != "none" && ads != "fail" && ads != "hang")
        throw std::runtime_error("ads can't be \"" + ads + '"');
    // In seconds. 1e10 are some 317 years, and as milliseconds, 1e13, they fit easily into 64
    // bits.
    if (std::abs(all.at("clock").get<double>()) > 1e10)
        throw std::runtime_error("the clock can't be centuries away");
    ReadPayments(all);
    for (const auto& [path, fault] : all.at("routes").items()) {
        if (!path.starts_with('/'))
            throw std::runtime_error("\"" + path + "\" is no path");
        // Called, like the line below, only for the exception that a wrong type throws.
        ReadFault(fault);
        fault.value("times", 0);
    }
}

// A path that ends in a slash stands for all below it.
bool Covers(const std::string& path, const std::string& requested) {
    // "/rank/" covers "/rank/get_info", but "/rank" covers nothing except itself.
    return path == requested || (path.ends_with('/') && requested.starts_with(path));
}

// When the computer was started, as its clock says now.
std::int64_t BootTime() {
    using std::chrono::duration_cast, std::chrono::milliseconds, std::chrono::system_clock;
    // Taken once, by the constructor. Now adds the time since the start back on and doesn't read
    // the system clock again.
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count() - engine::SinceBoot();
}

} // namespace

Settings::Settings() : _boot(BootTime()) {}

void Settings::Change(const std::string& json) {
    Json changed = _all;
    const Json changes = Parse(json);
    if (!changes.is_object())
        throw std::runtime_error("these are no settings");
    // A null for "routes" removes all faults; the loop below then puts the empty default back.
    changed.merge_patch(changes);
    const Json defaults = Settings()._all;
    for (const auto& [name, value] : defaults.items()) { // any may have been taken away
        if (!changed.contains(name))
            changed[name] = value;
    }
    Check(changed);
    _all = std::move(changed);
}

Fault Settings::TakeFault(const std::string& path) {
    Json& routes = _all["routes"];
    std::string closest;
    for (const auto& [covered, fault] : routes.items()) {
        // Of "/" and "/rank/", the second wins for "/rank/get_info".
        if (Covers(covered, path) && covered.size() > closest.size())
            closest = covered;
    }
    if (closest.empty())
        return {};
    Json& json = routes[closest];
    // Read before the erase below, which destroys what json refers to.
    Fault fault = ReadFault(json);
    // With times 2, the first request leaves 1 and the second removes the fault. Without times it
    // stays until the settings change.
    if (json.contains("times") && (json["times"] = json["times"].get<int>() - 1) <= 0)
        routes.erase(closest);
    return fault;
}

std::int64_t Settings::Now() const {
    return _boot + engine::SinceBoot() + std::llround(_all["clock"].get<double>() * 1000);
}

PaymentAnswer Settings::Payments() const {
    return ReadPayments(_all);
}

} // namespace server
