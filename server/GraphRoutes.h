#pragma once
#include "server/GameRequest.h"

namespace server {

// Stands in for Facebook's social graph. Everybody in identities.json who has logged in with Facebook is a
// friend of all others, as far as both have granted it, and of forty regulars of the fair, who send gifts.
// The requests that friends send each other are there, too. Pictures that players post are in photos.json.
Json AnswerGraph(GameRequest& request);
Json SendAppRequest(GameRequest& request);
void GetPortrait(State& state, const httplib::Request& request, httplib::Response& response);
// Of players, by their social ids. Whoever asks for more hears no more.
Json GetLevels(GameRequest& request);

} // namespace server
