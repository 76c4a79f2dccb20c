#pragma once
#include <nlohmann/json.hpp>

#include <cstdint>
#include <optional>
#include <string>

namespace server {

using Json = nlohmann::ordered_json;

// How a request is to be answered other than well.
struct Fault {
    double delay = 0; // seconds before the reply; infinite for one that never comes
    double rate = 0;  // bytes a second; 0: as fast as it goes
    bool isDamaged = false;
    // Either stands in for what the route would have done.
    int status = 0; // 0: none
    std::optional<std::string> body;
};

// What becomes of payments. Those that wait for a parent are decided when this changes.
enum class PaymentAnswer { Accept, Refuse, Wait };

// The server's clock, the faults of its routes and how payments end, as tests and scripts set them;
// docs/server.md has the format.
class Settings {
public:
    Settings();
    // Merges changes in; null removes a member. Throws std::exception, and changes nothing, if they make no
    // sense.
    void Change(const std::string& json);
    // The fault of the longest matching path. It counts as used once.
    Fault TakeFault(const std::string& path);

    // Milliseconds since 1970, UTC. Like a server elsewhere it doesn't notice when this computer's clock is
    // set.
    std::int64_t Now() const;
    PaymentAnswer Payments() const;
    std::string Ads() const { return _all["ads"]; } // show, none, fail or hang
    const Json& All() const { return _all; }

private:
    const std::int64_t _boot; // when the computer was started: milliseconds since 1970
    Json _all = {{"ads", "show"}, {"clock", 0}, {"payments", "accept"}, {"routes", Json::object()}};
};

} // namespace server
