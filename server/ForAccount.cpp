#include "server/ForAccount.h"

#include "server/GameRequest.h"

namespace server {

void ForAccount(
    State& state, const httplib::Request& request, httplib::Response& response, const AccountAction& action) {
    try {
        const Json body = ReadBody(request);
        Record accounts(state, "accounts");
        const auto account = accounts.all.find(body.at("UDID").get<std::string>());
        if (account == accounts.all.end() || body.value("Token", "") != (*account)["Token"]) {
            Answer(response, kInvalidUser);
            return;
        }
        action(body, *account);
        accounts.Save();
    } catch (const std::exception&) {
        Answer(response, kInvalidParam);
    }
}

} // namespace server
