/*
 * Shows the settings as JSON and changes them; a successful change is answered with the settings
 * as they are afterwards.
 */
#include "server/ControlRoutes.h"

#include <httplib.h>

#include <exception>

namespace server {

void GetSettings(State& state, const httplib::Request&, httplib::Response& response) {
    response.set_content(state.settings.All().dump(2) + '\n', "application/json");
}

void ChangeSettings(State& state, const httplib::Request& request, httplib::Response& response) {
    try {
        state.settings.Change(request.body);
        GetSettings(state, request, response);
    } catch (const std::exception& error) {
        // The message of the exception goes back as text, so a script sees why its change was
        // refused.
        response.status = 400;
        response.set_content(std::string(error.what()) + '\n', "text/plain");
    }
}

} // namespace server
