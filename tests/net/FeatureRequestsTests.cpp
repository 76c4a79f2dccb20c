/*
 * Sends mail, reward, notice and feedback calls to a test server and checks both the replies and
 * the files the server keeps. Ask turns the two callbacks of NetCall into one returned value: it
 * starts the call on the fixture's step host and waits until either callback has stored a reply.
 * Server files are written beforehand to set up a state, or read afterwards to see what arrived.
 * The last test fetches the server's web pages with a plain HTTP client instead.
 */
#include "net/FeatureRequests.h"

#include "engine/net/WebRequest.h"
#include "net/SendMessageNetWork.h"
#include "net/ServerConfig.h"
#include "tests/KnownPlayer.h"
#include "userdata/UserBasicData.h"

#include <gtest/gtest.h>
#include <httplib.h>

using engine::Json;

namespace {

struct FeatureRequests : testing::Test, KnownPlayer {
    // The reply, whichever callback it came to; null for none.
    Json Ask(MailServerFunction function, const Json& body = Json::object()) {
        // The callbacks hold references to these two locals, so Ask must stay in WaitFor until one
        // callback has run.
        Json reply;
        bool isAnswered = false;
        const auto answer = [&](const Json& json) { reply = json, isAnswered = true; };
        const Callback<const Json&> onResult = answer;
        // An error may come without a body. It then counts as a null reply, so the wait ends in
        // that case too.
        const Callback<const Json*> onError = [&](const Json* json) { answer(json ? *json : Json()); };
        steps.Start(MailNetWorkHelper::NetCall(function, body, onResult, onError));
        WaitFor([&] { return isAnswered; });
        return reply;
    }

    engine::StepHost steps;
};

TEST_F(FeatureRequests, BringMailUntilItIsConfirmed) {
    using enum MailServerFunction;
    const Json mail{{"Title", "Hello"}, {"Type", 0}, {"Bonus", 2000}};
    Ask(AddMail, {{"Mail", mail}});
    const Json list = Ask(GetMail)["MailList"]; // after that with which the server welcomes new players
    ASSERT_EQ(list.size(), 2u);
    EXPECT_EQ(list.back(), mail);
    // The ids cover both mails, the welcome and the added one, so the list below must be empty.
    const Json ids{"mail_1", "mail_2"};
    EXPECT_EQ(Ask(DeletMail, {{"IdArray", ids}})["SuccessIdArray"], ids);
    // An empty mail list arrives as an empty object, not as an empty array.
    EXPECT_EQ(Ask(GetMail)["MailList"], Json::object());

    Json accounts = ReadServerFile("accounts.json");
    accounts.front()["Bonus"] = {{{"ID", "b1"}}, {{"ID", "b2"}}};
    WriteServerFile("accounts.json", accounts);
    EXPECT_EQ(Ask(GetReward)["BonusArray"].size(), 2u);
    Ask(DeleteReward, {{"RemoveIds", {"b1"}}});
    EXPECT_EQ(Ask(GetReward)["BonusArray"], (Json::array({{{"ID", "b2"}}})));
}

TEST_F(FeatureRequests, BringEachNoticeOnce) {
    WriteServerFile("notices.json", {{"NoticeArray", {{{"NoticeId", "4"}}, {{"NoticeId", "7"}}}}});
    const Json reply = Ask(MailServerFunction::GetBillBoard);
    EXPECT_EQ(reply["NoticeArray"].size(), 2u);
    // Both calls have the same empty body. What changes between them is this stored id: once it is
    // set from the first reply, notices 4 and 7 don't come again.
    UserBasicData::Instance().LastNoticeID = reply["LastNoticeID"].get<std::string>();
    EXPECT_EQ(Ask(MailServerFunction::GetBillBoard)["NoticeArray"], Json::array());
}

TEST_F(FeatureRequests, FailAtOnceWithoutANetwork) {
    game.world.application.isOnline = false;
    EXPECT_EQ(Ask(MailServerFunction::GetMail), (Json{{"error", "network NotReachable"}}));
}

TEST_F(FeatureRequests, CarryFeedback) {
    SendMessageNetWork::Form form;
    form.Title = "FeedBack";
    form.l3 = "I \"like\" it";
    bool isSent = false;
    steps.Start(SendMessageNetWork::crFeedback(form, [&] { isSent = true; }));
    EXPECT_FALSE(isSent) << "only when the server has it";
    WaitFor([&] { return isSent; });
    const Json feedback = ReadServerFile("feedback.json")["All"][0];
    EXPECT_EQ(feedback["udid"], UserBasicData::Instance().UDID.Get());
    // The content and misc fields are JSON text inside JSON strings, hence the second parse. The
    // quotes in l3 show that the nested escaping holds.
    EXPECT_EQ(Json::parse(feedback["content"].get<std::string>())["l3"], form.l3);
    EXPECT_EQ(Json::parse(feedback["misc"].get<std::string>())["CurrentMachineName"], "uknow");
}

TEST_F(FeatureRequests, HavePagesForTheBrowser) {
    using namespace ServerConfig;
    const std::string address = GameServerUrl();
    httplib::Client browser(address.substr(0, address.size() - 1));
    for (const std::string& url : {GoogleStoreUrl(), GoogleStoreScorePageUrl(), FacebookUrl()})
        EXPECT_EQ(browser.Get(url.substr(address.size() - 1))->status, 200) << url;
    // Of the image address only what follows the last slash is used, under the server's own image
    // folder. The markup characters in the description and the quote in the file name must come
    // back escaped.
    const std::string post = APPLINK() + "title=Fair&desc=" + engine::WebRequest::Escape("1 < 2 – & more") +
        "&image=" + engine::WebRequest::Escape("http://elsewhere/\"jackpot.jpg");
    EXPECT_TRUE(browser.Get(post.substr(address.size() - 1))
                    ->body.ends_with("<p>1 &lt; 2 – &amp; more<p><img width=600 alt=\"\" "
                                     "src=\"/slots-release/image/&quot;jackpot.jpg\">"));
}

} // namespace
