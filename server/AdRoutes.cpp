#include "server/AdRoutes.h"

#include "server/GameRequest.h"

namespace server {

void LoadAd(State& state, const httplib::Request& request, httplib::Response& response) {
    constexpr const char* kAds[] = {"Carousel", "CottonCandy", "GhostTrain", "Lemonade"};
    WithBody(request, response, [&](const Json& body) {
        const std::string unit = body.at("Unit"), ads = state.settings.Ads();
        if (ads == "none") {
            Answer(response, kOk, {{"Ad", ""}});
            return;
        }
        Record shown(state, "ads"); // how many, by unit
        const int count = shown.all.value(unit, 0);
        shown.all[unit] = count + 1;
        shown.Save();
        Answer(response, kOk, {{"Ad", kAds[count % std::size(kAds)]}, {"Fault", ads == "show" ? "" : ads}});
    });
}

} // namespace server
