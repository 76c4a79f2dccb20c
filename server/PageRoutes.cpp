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
        if (letter == '<' || letter == '&')
            result += letter == '<' ? "&lt;" : "&amp;";
        else
            result += letter;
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

void GetPost(State&, const httplib::Request& request, httplib::Response& response) {
    ShowPage(response, Escape(request.get_param_value("title")), Escape(request.get_param_value("desc")));
}

} // namespace server
