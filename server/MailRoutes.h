#pragma once
#include "server/GameRequest.h"

namespace server {

// What players find in their mailboxes, and what they write to us. The development server hands out what a
// tester has written: "Mail" (an object by ids) and "Bonus" (a list) of an account in accounts.json, and for
// everybody the "NoticeArray" in notices.json. Feedback is collected in feedback.json.
Json GetMail(GameRequest& request, Json& account);
Json RemoveMail(GameRequest& request, Json& account);
Json AddMail(GameRequest& request, Json& account);
Json GetBonus(GameRequest& request, Json& account);
Json RemoveBonus(GameRequest& request, Json& account);
// Takes what a code of gifts.json brings, once an account.
Json GetGift(GameRequest& request, Json& account);
Json GetNotices(GameRequest& request, Json& account);
Json AddFeedback(GameRequest& request);

} // namespace server
