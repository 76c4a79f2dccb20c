/*
 * Ties every path that the server answers to its handler, in one table that is searched from the
 * top. Three kinds of entries stand in it. Plain ones name the HTTP method and get httplib's
 * request and response. Those made by ForAnybody have handlers such as BuyProduct, which take a
 * GameRequest and return the reply as Json. Those made by ForPlayers have handlers such as
 * GetTournament, which are also given the player's account. The examples sit beside the handlers,
 * so whoever changes what a handler reads from the body should change its example in the same
 * place.
 */
#include "server/Routes.h"

#include "server/AccountRoutes.h"
#include "server/AdRoutes.h"
#include "server/CampaignRoutes.h"
#include "server/ContentRoutes.h"
#include "server/ControlRoutes.h"
#include "server/GraphRoutes.h"
#include "server/IdentityRoutes.h"
#include "server/MailRoutes.h"
#include "server/MomentsRoutes.h"
#include "server/PageRoutes.h"
#include "server/PurchaseRoutes.h"
#include "server/ReportRoutes.h"
#include "server/TimeRoutes.h"
#include "server/TournamentRoutes.h"

#include <httplib.h>

namespace server {
namespace {

// Sets only the status and leaves the body empty. It ends the table for GET and POST, so a path
// that nothing above it fits gets this answer.
void AnswerNotFound(State&, const httplib::Request&, httplib::Response& response) {
    response.status = 404;
}

} // namespace

// New routes belong above the two ".*" entries, which fit every path of their method and would
// hide whatever follows them. Paths are regular expressions, and their groups in parentheses pick
// out the part that varies, such as the number in "/graph/([0-9]+)/picture". The group
// "(?:debug|release)" doesn't capture, so the card's picture is the first capture under either
// name. One path may stand twice if the methods differ, as kControlPath does for reading and for
// changing the settings.
std::span<const Route> Routes() {
    // Well above 4,294,967,295, the most that 32 bits hold, so the examples of a score and of a
    // gift number show that such amounts must be read as 64-bit numbers.
    constexpr std::int64_t kCredits = 1'000'000'000'000; // 64 bits
    // By path; the first that fits answers. With each stands an example of what the game asks.
    static const Route routes[] = {
        ForAnybody(
            "/add_feedback",
            AddFeedback,
            {{"title", "text"}, {"udid", ""}, {"content", ""}, {"channel", ""}, {"misc", ""}}),
        ForAnybody("/ads/load", LoadAd, {{"Unit", "reward"}}),
        ForAnybody("/attribution", TellCampaign, {{"Device", "phone"}, {"Link", ""}}),
        ForPlayers("/bonus/get", GetBonus),
        ForPlayers("/bonus/remove", RemoveBonus, {{"RemoveIds", {"code_SPRING"}}}),
        ForAnybody("/consent", TellConsent, {{"PlayerId", "phone"}}),
        {"GET", "/content/(.*)", GetContent},
        {"GET", kControlPath, GetSettings},
        {"POST", kControlPath, ChangeSettings},
        ForAnybody("/get_version", GetVersion, {{"MainVersion", "3.43"}}),
        ForPlayers("/gift/get", GetGift, {{"Code", "SPRING"}, {"Channel", "android"}}),
        ForAnybody(
            "/graph",
            AnswerGraph,
            {{"Token", "text"}, {"Method", "GET"}, {"Query", "me?fields=name"}, {"Form", {{"*", ""}}}}),
        ForAnybody("/graph/app_link", GetAppLink, {{"Device", "phone"}}),
        ForAnybody(
            "/graph/app_request",
            SendAppRequest,
            {{"Token", "text"},
             {"Message", ""},
             {"To", {"ann"}},
             {"Filters", {"app_users"}},
             {"ExcludeIds", {"bob"}},
             {"MaxRecipients", 0},
             {"Data", ""}}),
        {"GET", "/graph/([0-9]+)/picture", GetPortrait},
        ForAnybody(
            "/identity/login",
            LogInIdentity,
            {{"Service", "Facebook"}, {"Name", "Ann"}, {"Asked", {"email"}}, {"Granted", {"email"}}}),
        ForAnybody("/identity/refresh", RefreshIdentity, {{"Service", "Facebook"}, {"Proof", "text"}}),
        ForPlayers("/mail/get", GetMail),
        ForPlayers("/mail/remove", RemoveMail, {{"IdArray", {"mail_1"}}}),
        ForPlayers("/moments/add_coin", AddMomentsCoin, {{"order", "WELCOME"}}),
        ForPlayers(
            "/moments/exchange_item",
            ExchangeMomentsItem,
            {{"campaignId", "CARD"}, {"email", "ann@facebook.example"}, {"order", "phone/1"}}),
        ForPlayers("/moments/query_coin", QueryMomentsCoin),
        ForPlayers("/notice/get", GetNotices, {{"RecvID", 0}}),
        {"GET", "/details.html", GetPage},
        {"GET", "/facebook", GetPost},
        {"GET", "/page", GetPage},
        {"GET", "/pp.html", GetPage},
        ForAnybody(
            "/purchase/buy",
            BuyProduct,
            {{"Device", "phone"}, {"Key", "text"}, {"Product", "com.zelvora.slots.pouch_of_credits"}}),
        ForAnybody("/purchase/close", ClosePurchase, {{"Device", "phone"}, {"Key", "text"}}),
        ForAnybody("/purchase/deliver", DeliverPurchases, {{"Device", "phone"}, {"Keys", {"text"}}}),
        ForAnybody("/purchase/products", ListProducts, {{"Device", "phone"}}),
        ForPlayers("/rank/check_reward", CheckTournamentReward),
        ForPlayers("/rank/get_info", GetTournament, {{"bet", 10'000}}),
        ForPlayers("/rank/get_reward", GetTournamentReward, {{"id", "3100000/1"}}),
        ForPlayers(
            "/rank/report",
            ReportScore,
            {{"bet", 10'000}, {"score", kCredits}, {"Icon", ""}, {"VipPoint", "1"}}),
        ForAnybody(
            "/register_uid",
            RegisterUid,
            {{"SocialId", "DeviceID_phone"}, {"Proof?", ""}, {"OldUID?", ""}, {"Token?", ""}}),
        {"GET", "/reports", ShowReports},
        ForAnybody("/reports", AddReports, {{"Reports", Json::array({ExampleOfReport()})}}),
        ForAnybody("/rewards/GetRewardInfo", GetRewardInfo, {{"campaignId", "CARD"}}),
        {"GET", "/slots-(?:debug|release)/collectcard/(.*)", GetCardPicture}, // both albums
        {"GET", "/slots-release/image/(.*)", GetPostPicture},
        {"GET", "/store", GetPage},
        {"GET", "/store/rate", GetPage},
        {"GET", "/termsofuse.html", GetPage},
        ForPlayers("/test/mail/add", AddMail, {{"Mail", {{"Type", 1}, {"*", nullptr}}}}),
        {"GET", "/time", GetTime},
        ForPlayers("/user_data/bind_device_id", BindDeviceId, {{"DeviceId", "phone"}}),
        ForPlayers("/user_data/fetch", FetchUserData),
        ForPlayers("/user_data/fetchgmt", FetchOperatorData, {{"LastGiftNumber", kCredits}}),
        ForAnybody("/user_data/get_by_social_id", GetLevels, {{"SocialIdArray", {"FB_1"}}}),
        ForPlayers("/user_data/save", SaveUserData, ExampleOfSave()),
        // So that settings can stand in for a route that is still to be written.
        {"GET", ".*", AnswerNotFound},
        {"POST", ".*", AnswerNotFound},
    };
    // The table is static: it is built at the first call and lives until the program ends, so the
    // span stays valid and callers may keep it. Later calls return the same routes.
    return routes;
}

} // namespace server
