/*
 * Answers a request for an ad by going round a fixed list, with a count of its own for each unit.
 */
#include "server/AdRoutes.h"

namespace server {

Json LoadAd(GameRequest& request) {
    constexpr const char* kAds[] = {"Carousel", "CottonCandy", "GhostTrain", "Lemonade"};
    const std::string unit = request.body.at("Unit"), ads = request.state.settings.Ads();
    if (ads == "none")
        return {{"Ad", ""}};
    Json& shown = request.File("ads"); // how many, by unit
    const int count = shown.value(unit, 0);
    shown[unit] = count + 1;
    // Counts 0 to 3 give the four ads in turn, and 4 starts over.
    return {{"Ad", kAds[count % std::size(kAds)]}, {"Fault", ads == "show" ? "" : ads}};
}

} // namespace server
