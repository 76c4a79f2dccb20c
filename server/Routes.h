#pragma once
#include "server/Settings.h"

#include <functional>
#include <span>
#include <string>

namespace httplib {
struct Request;
struct Response;
} // namespace httplib

namespace server {

// What all routes share. They are called one at a time and so need no locks.
struct State {
    Settings settings; // has the clock
    std::string dataFolder;
    std::string contentFolder;
    std::string address{}; // of the server; ends with a slash
};

// The status of a reply that will be there later: whoever asks hears nothing until then.
constexpr int kNotYet = 503;

struct Route {
    using Handler =
        std::function<void(State& state, const httplib::Request& request, httplib::Response& response)>;

    const char* method;
    std::string path; // a regular expression
    Handler handler;
    Json example{}; // of what the game asks there; see GameRequest
};

std::span<const Route> Routes();

} // namespace server
