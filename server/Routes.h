#pragma once
#include "server/Settings.h"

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
};

// The status of a reply that will be there later: whoever asks hears nothing until then.
constexpr int kNotYet = 503;

struct Route {
    const char* method;
    const char* path; // a regular expression
    void (*handler)(State& state, const httplib::Request& request, httplib::Response& response);
};

std::span<const Route> Routes();

} // namespace server
