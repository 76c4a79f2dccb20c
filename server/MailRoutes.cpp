#include "server/MailRoutes.h"

#include <algorithm>
#include <cstdlib>

namespace server {

Json GetMail(GameRequest&, Json& account) {
    return {{"MailList", account.value("Mail", Json::object())}};
}

// Mail that is gone already counts too: the reply that said so may have been lost.
Json RemoveMail(GameRequest& request, Json& account) {
    const Json& ids = request.body.at("IdArray");
    Json& mails = *account.emplace("Mail", Json::object()).first;
    for (const std::string id : ids)
        mails.erase(id);
    return {{"SuccessIdArray", ids}};
}

Json AddMail(GameRequest& request, Json& account) {
    const int id = account.value("LastMailId", 0) + 1;
    account["LastMailId"] = id;
    account["Mail"]["mail_" + std::to_string(id)] = request.body.at("Mail");
    return {};
}

Json GetBonus(GameRequest&, Json& account) {
    return {{"BonusArray", account.value("Bonus", Json::array())}};
}

Json RemoveBonus(GameRequest& request, Json& account) {
    const Json& ids = request.body.at("RemoveIds");
    Json left = Json::array();
    for (const Json& bonus : account["Bonus"]) {
        if (std::ranges::count(ids, bonus["ID"]) == 0)
            left.push_back(bonus);
    }
    account["Bonus"] = left;
    return {};
}

Json GetGift(GameRequest& request, Json& account) {
    const std::string code = request.body.at("Code"), channel = request.body.at("Channel");
    Json& gifts = request.File("gifts");
    if (!gifts.contains(code))
        return {{"error", kGiftNotExist}};
    Json& gift = gifts[code];
    if (gift.value("Channel", channel) != channel)
        return {{"error", kGiftChannel}};
    if (account["Codes"].contains(code))
        return {{"error", kGiftAlreadyGot}};
    const int left = gift.value("Left", 1);
    if (left == 0)
        return {{"error", kGiftRunOut}};
    if (gift.contains("Left"))
        gift["Left"] = left - 1;
    account["Codes"][code] = true;
    account["Bonus"].push_back({{"ID", "code_" + code}, {"Desc", gift["Desc"]}, {"Items", gift["Items"]}});
    return {};
}

// Only those that none of the player's devices has received yet. Their ids are numbers that rise.
Json GetNotices(GameRequest& request, Json& account) {
    int last = std::max(request.body.at("RecvID").get<int>(), account.value("LastNoticeID", 0));
    account["LastNoticeID"] = last;
    Json news = Json::array();
    for (const Json& notice : request.File("notices").value("NoticeArray", Json::array())) {
        const int id = std::atoi(notice["NoticeId"].get<std::string>().c_str());
        if (id > last) {
            news.push_back(notice);
            last = id;
        }
    }
    return {{"NoticeArray", news}, {"LastNoticeID", std::to_string(last)}};
}

Json AddFeedback(GameRequest& request) {
    request.File("feedback")["All"].push_back(request.body);
    return {};
}

} // namespace server
