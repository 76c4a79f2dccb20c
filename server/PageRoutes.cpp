#include "server/PageRoutes.h"

#include <httplib.h>

#include <map>

namespace server {

void GetPage(State&, const httplib::Request& request, httplib::Response& response) {
    static const std::map<std::string, std::string> kTexts{
        {"/page", "Here players meet on Facebook, and learn what is new."},
        {"/store", "Here players find the newest version of the game."},
        {"/store/rate", "Here players rate the game."}};
    response.set_content(
        "<!DOCTYPE html><title>Zelvora Slots</title><h1>Zelvora Slots</h1><p>" + kTexts.at(request.path),
        "text/html");
}

} // namespace server
