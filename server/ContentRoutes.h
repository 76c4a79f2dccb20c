#pragma once
#include "server/GameRequest.h"

namespace server {

// Files that the content build made for download; cpp-httplib adds lengths and ranges.
void GetContent(State& state, const httplib::Request& request, httplib::Response& response);

// A large picture of a card.
void GetCardPicture(State& state, const httplib::Request& request, httplib::Response& response);

// What a post shows.
void GetPostPicture(State& state, const httplib::Request& request, httplib::Response& response);

// Which live update there is, and where.
Json GetVersion(GameRequest& request);

} // namespace server
