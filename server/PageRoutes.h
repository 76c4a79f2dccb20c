#pragma once
#include "server/Routes.h"

namespace server {

std::string Escape(const std::string& text); // for a page

// The pages that the game opens in the player's browser.
void GetPage(State& state, const httplib::Request& request, httplib::Response& response);
// What a player tells friends: the title and the text that the address brings.
void GetPost(State& state, const httplib::Request& request, httplib::Response& response);

} // namespace server
