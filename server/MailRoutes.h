#pragma once
#include "server/Routes.h"

namespace server {

// What players find in their mailboxes, and what they write to us. The development server hands out what a
// tester has written: "Mail" (an object by ids) and "Bonus" (a list) of an account in accounts.json, and for
// everybody the "NoticeArray" in notices.json. Feedback is collected in feedback.json.
void GetMail(State& state, const httplib::Request& request, httplib::Response& response);
void RemoveMail(State& state, const httplib::Request& request, httplib::Response& response);
void AddMail(State& state, const httplib::Request& request, httplib::Response& response);
void GetBonus(State& state, const httplib::Request& request, httplib::Response& response);
void RemoveBonus(State& state, const httplib::Request& request, httplib::Response& response);
// Takes what a code of gifts.json brings, once an account.
void GetGift(State& state, const httplib::Request& request, httplib::Response& response);
void GetNotices(State& state, const httplib::Request& request, httplib::Response& response);
void AddFeedback(State& state, const httplib::Request& request, httplib::Response& response);

} // namespace server
