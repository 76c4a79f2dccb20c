#pragma once
#include "ads/rules/ADSShowManager.h"
#include "sdk/ads/AdMediation.h"
#include "tests/TestServer.h"
#include "tests/WindowGame.h"

// The same player, for whom there is always an ad. It opens at once, and ends when the test says so.
struct AdGame : WindowGame {
    AdGame() {
        server.Connect(world);
        Service().onShow.Add(&reader, [](const AdMediation::Ad&) { Service().TellDisplayed(); });
        Ads().Init();
        WaitForVideo();
    }

    static AdMediation& Service() { return AdMediation::Instance(); }
    static ADSShowManager& Ads() { return ADSShowManager::Instance(); }
    static void WaitForVideo() {
        WaitFor([] { return Ads().HaveVideoAD(AdMoment::None); });
    }
    void Watch(bool toItsEnd) {
        Play(0.1);
        ASSERT_TRUE(Service().CurrentAd());
        Service().TellClosed(toItsEnd);
        WaitForVideo();
    }

    const TestServer server{"", "", R"({"routes": {"/time": {"body": "{\"Timestamp\": 1800000000000}"}}})"};
};
