#include "server/PageRoutes.h"

#include <httplib.h>

#include <map>

namespace server {
namespace {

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

void ShowPage(httplib::Response& response, const std::string& title, const std::string& text) {
    response.set_content(
        "<!DOCTYPE html><meta charset=utf-8><title>" + title + "</title><h1>" + title + "</h1><p>" + text,
        "text/html");
}

} // namespace

void GetPage(State&, const httplib::Request& request, httplib::Response& response) {
    static const std::map<std::string, std::string> kTexts{
        {"/page", "Here players meet on Facebook, and learn what is new."},
        {"/store", "Here players find the newest version of the game."},
        {"/store/rate", "Here players rate the game."}};
    ShowPage(response, "Zelvora Slots", kTexts.at(request.path));
}

void GetPost(State&, const httplib::Request& request, httplib::Response& response) {
    ShowPage(
        response, Escape(request.get_param_value("title")), Escape(request.get_param_value("desc")));
}

} // namespace server
