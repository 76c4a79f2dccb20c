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

void AnswerNotFound(State&, const httplib::Request&, httplib::Response& response) {
    response.status = 404;
}

// By path; the first that fits answers.
constexpr Route kRoutes[] = {
    {"POST", "/add_feedback", AddFeedback},
    {"POST", "/ads/load", LoadAd},
    {"POST", "/attribution", TellCampaign},
    {"POST", "/bonus/get", GetBonus},
    {"POST", "/bonus/remove", RemoveBonus},
    {"POST", "/consent", TellConsent},
    {"GET", "/content/(.*)", GetContent},
    {"GET", kControlPath, GetSettings},
    {"POST", kControlPath, ChangeSettings},
    {"POST", "/get_version", GetVersion},
    {"POST", "/gift/get", GetGift},
    {"POST", "/graph", AnswerGraph},
    {"POST", "/graph/app_link", GetAppLink},
    {"POST", "/graph/app_request", SendAppRequest},
    {"GET", "/graph/([^/]+)/picture", GetPortrait},
    {"POST", "/identity/login", LogInIdentity},
    {"POST", "/identity/refresh", RefreshIdentity},
    {"POST", "/mail/get", GetMail},
    {"POST", "/mail/remove", RemoveMail},
    {"POST", "/moments/add_coin", AddMomentsCoin},
    {"POST", "/moments/exchange_item", ExchangeMomentsItem},
    {"POST", "/moments/query_coin", QueryMomentsCoin},
    {"POST", "/notice/get", GetNotices},
    {"GET", "/details.html", GetPage},
    {"GET", "/facebook", GetPost},
    {"GET", "/page", GetPage},
    {"GET", "/pp.html", GetPage},
    {"POST", "/purchase/buy", BuyProduct},
    {"POST", "/purchase/close", ClosePurchase},
    {"POST", "/purchase/deliver", DeliverPurchases},
    {"POST", "/purchase/products", ListProducts},
    {"POST", "/rank/check_reward", CheckTournamentReward},
    {"POST", "/rank/get_info", GetTournament},
    {"POST", "/rank/get_reward", GetTournamentReward},
    {"POST", "/rank/report", ReportScore},
    {"POST", "/register_uid", RegisterUid},
    {"GET", "/reports", ShowReports},
    {"POST", "/reports", AddReports},
    {"POST", "/rewards/GetRewardInfo", GetRewardInfo},
    {"GET", "/slots-(?:debug|release)/collectcard/(.*)", GetCardPicture}, // both albums
    {"GET", "/slots-release/image/(.*)", GetPostPicture},
    {"GET", "/store", GetPage},
    {"GET", "/store/rate", GetPage},
    {"GET", "/termsofuse.html", GetPage},
    {"POST", "/test/mail/add", AddMail},
    {"GET", "/time", GetTime},
    {"POST", "/user_data/bind_device_id", BindDeviceId},
    {"POST", "/user_data/fetch", FetchUserData},
    {"POST", "/user_data/fetchgmt", FetchOperatorData},
    {"POST", "/user_data/get_by_social_id", GetLevels},
    {"POST", "/user_data/save", SaveUserData},
    // So that settings can stand in for a route that is still to be written.
    {"GET", ".*", AnswerNotFound},
    {"POST", ".*", AnswerNotFound},
};

} // namespace

std::span<const Route> Routes() {
    return kRoutes;
}

} // namespace server
