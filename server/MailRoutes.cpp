#include "server/MailRoutes.h"

#include "server/GameRequest.h"

#include <algorithm>

namespace server {

void GetMail(State& state, const httplib::Request& request, httplib::Response& response) {
    ForAccount(state, request, response, [&](const Json&, Json& account) {
        Answer(response, kOk, {{"MailList", account.value("Mail", Json::object())}});
    });
}

// Mail that is gone already counts too: the reply that said so may have been lost.
void RemoveMail(State& state, const httplib::Request& request, httplib::Response& response) {
    ForAccount(state, request, response, [&](const Json& body, Json& account) {
        for (const Json& id : body.at("IdArray"))
            account["Mail"].erase(id.get<std::string>());
        Answer(response, kOk, {{"SuccessIdArray", body["IdArray"]}});
    });
}

void AddMail(State& state, const httplib::Request& request, httplib::Response& response) {
    ForAccount(state, request, response, [&](const Json& body, Json& account) {
        const int id = account.value("LastMailId", 0) + 1;
        account["LastMailId"] = id;
        account["Mail"]["mail_" + std::to_string(id)] = body.at("Mail");
        Answer(response, kOk);
    });
}

void GetBonus(State& state, const httplib::Request& request, httplib::Response& response) {
    ForAccount(state, request, response, [&](const Json&, Json& account) {
        Answer(response, kOk, {{"BonusArray", account.value("Bonus", Json::array())}});
    });
}

void RemoveBonus(State& state, const httplib::Request& request, httplib::Response& response) {
    ForAccount(state, request, response, [&](const Json& body, Json& account) {
        const Json& ids = body.at("RemoveIds");
        Json left = Json::array();
        for (const Json& bonus : account["Bonus"]) {
            if (std::find(ids.begin(), ids.end(), bonus.value("ID", "")) == ids.end())
                left.push_back(bonus);
        }
        account["Bonus"] = left;
        Answer(response, kOk);
    });
}

void GetGift(State& state, const httplib::Request& request, httplib::Response& response) {
    ForAccount(state, request, response, [&](const Json& body, Json& account) {
        const std::string code = body.at("Code");
        Record gifts(state, "gifts");
        if (!gifts.all.contains(code))
            return Answer(response, kGiftNotExist);
        Json& gift = gifts.all[code];
        const std::string channel = body.value("Channel", "");
        if (gift.value("Channel", channel) != channel)
            return Answer(response, kGiftChannel);
        if (account["Codes"].contains(code))
            return Answer(response, kGiftAlreadyGot);
        if (gift.value("Left", 1) <= 0)
            return Answer(response, kGiftRunOut);
        if (gift.contains("Left"))
            gift["Left"] = gift["Left"].get<int>() - 1;
        account["Codes"][code] = true;
        account["Bonus"].push_back(
            {{"ID", "code_" + code}, {"Desc", gift.at("Desc")}, {"Items", gift.at("Items")}});
        gifts.Save();
        Answer(response, kOk);
    });
}

// Only those that none of the player's devices has received yet. Their ids are numbers that rise.
void GetNotices(State& state, const httplib::Request& request, httplib::Response& response) {
    ForAccount(state, request, response, [&](const Json& body, Json& account) {
        const Record notices(state, "notices");
        const Json all = notices.all.value("NoticeArray", Json::array());
        int last = std::max(body.value("RecvID", 0), account.value("LastNoticeID", 0));
        account["LastNoticeID"] = last;
        Json news = Json::array();
        for (const Json& notice : all) {
            const int id = std::stoi(notice.at("NoticeId").get<std::string>());
            if (id > last) {
                news.push_back(notice);
                last = id;
            }
        }
        Answer(response, kOk, {{"NoticeArray", news}, {"LastNoticeID", std::to_string(last)}});
    });
}

void AddFeedback(State& state, const httplib::Request& request, httplib::Response& response) {
    WithBody(request, response, [&](const Json& body) {
        Record feedback(state, "feedback");
        feedback.all["All"].push_back(body);
        feedback.Save();
        Answer(response, kOk);
    });
}

} // namespace server
