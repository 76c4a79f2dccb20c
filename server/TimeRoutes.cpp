/*
 * Answers with the server's clock in milliseconds, including any shift from the settings.
 */
#include "server/TimeRoutes.h"

#include <httplib.h>

namespace server {

void GetTime(State& state, const httplib::Request&, httplib::Response& response) {
    const Json reply = {{"Timestamp", state.settings.Now()}};
    response.set_content(reply.dump(), "application/json");
}

} // namespace server
