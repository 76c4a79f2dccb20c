#pragma once
#include "server/Routes.h"

#include <functional>

namespace server {

// For routes that only devices of an account may use: carries out what one asks for, and keeps what has
// become of the account.
using AccountAction = std::function<void(const Json& body, Json& account)>;
void ForAccount(
    State& state, const httplib::Request& request, httplib::Response& response, const AccountAction& action);

} // namespace server
