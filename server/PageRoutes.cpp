#include "server/PageRoutes.h"

#include <httplib.h>

#include <map>

namespace server {
namespace {

void ShowPage(httplib::Response& response, const std::string& title, const std::string& text) {
    response.set_content(
        "<!DOCTYPE html><meta charset=utf-8><title>" + title + "</title><h1>" + title + "</h1><p>" + text,
        "text/html");
}

} // namespace

std::string Escape(const std::string& text) {
    std::string result;
    for (const char letter : text) {
        switch (letter) {
        case '<':
            result += "&lt;";
            break;
        case '&':
            result += "&amp;";
            break;
        case '"':
            result += "&quot;";
            break;
        default:
            result += letter;
        }
    }
    return result;
}

void GetPage(State&, const httplib::Request& request, httplib::Response& response) {
    struct Page {
        std::string title, text;
    };
    static const std::map<std::string, Page> kPages{
        {"/details.html",
         {"Super VIP",
          "A Super VIP gets more of every free bonus, each day and each hour, for as long as the subscription "
          "runs. It renews itself until the player ends it."}},
        {"/page", {"Zelvora Slots", "Here players meet on Facebook, and learn what is new."}},
        {"/pp.html",
         {"Privacy policy",
          "The game keeps a player's progress on the device, and a copy on the game server so that it isn't "
          "lost with the device. Whoever deletes the account in the game's settings deletes both."}},
        {"/store", {"Zelvora Slots", "Here players find the newest version of the game."}},
        {"/store/rate", {"Zelvora Slots", "Here players rate the game."}},
        {"/termsofuse.html",
         {"Terms of use",
          "The game is for adults. Its credits are for play only: nobody can buy anything with them, or turn "
          "them into money."}}};
    const Page& page = kPages.at(request.path);
    ShowPage(response, page.title, page.text);
}

// Whoever writes the link chooses only among our own pictures.
void GetPost(State&, const httplib::Request& request, httplib::Response& response) {
    const std::string image = request.get_param_value("image");
    ShowPage(
        response,
        Escape(request.get_param_value("title")),
        Escape(request.get_param_value("desc")) + "<p><img width=600 alt=\"\" src=\"/slots-release/image/" +
            Escape(image.substr(image.rfind('/') + 1)) + "\">");
}

} // namespace server
