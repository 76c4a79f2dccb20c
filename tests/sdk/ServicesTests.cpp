/*
 * Runs the services of analytics against a test server that keeps its files in a temporary folder.
 * Reports go into the ReportQueue, ServiceConnection carries them to the server, and the tests
 * look for them in the reports.jsonl that it writes. Sending takes an unknown number of frames, so
 * a test waits for a text to be stored instead of counting frames. Other tests make the server
 * answer with faults or with campaign data and check what the game makes of it.
 */
#include "engine/core/Files.h"
#include "engine/core/Json.h"
#include "sdk/FireBaseAdapter.h"
#include "sdk/PSSDKManager.h"
#include "sdk/analytics/AnalysisDeepLink.h"
#include "sdk/analytics/AnalysisManager.h"
#include "sdk/analytics/AppsFlyerAdapter.h"
#include "sdk/analytics/ReportQueue.h"
#include "sdk/analytics/ServiceConnection.h"
#include "tests/OnlineGame.h"
#include "tests/TestServer.h"
#include "userdata/UserBasicData.h"

#include <gtest/gtest.h>

#include <fstream>

namespace {

using engine::Json;

// A game, and the server that stands in for all services of analytics.
struct Services : testing::Test, OnlineGame {
    Services() {
        // Members are built before this body, so the server exists already when its folder is
        // emptied. What an earlier test stored would otherwise be found by HasStored.
        std::filesystem::remove_all(folder);
        std::filesystem::create_directories(folder);
        AskTheServerForTheTime();
        world.application.serverUrl = services.Address();
        ServiceConnection::Instance().Init();
    }

    void Report(const std::string& name, const std::string& text = "") {
        ReportQueue::Instance().Add(ReportChannel::Events, name, {{"str0", text}});
    }
    // A missing file counts as empty, as nothing may have arrived yet.
    std::string Stored() const { return engine::ReadFile(folder + "/reports.jsonl").value_or(""); }
    bool HasStored(const std::string& text) const { return Stored().find(text) != std::string::npos; }

    const std::string folder = testing::TempDir() + "services";
    const TestServer services{folder};
};

TEST_F(Services, ShowReportsOnAPage) {
    *UserBasicData::Instance().UDID = "100007";
    Report("Older");
    // The byte \xFF is no valid UTF-8, and the report has to reach the server all the same.
    Report("Newer", "<b>me & you\xFF"); // players type what they like
    WaitFor([&] {
        EXPECT_FALSE(world.web.IsBusy()) << "a fast game would wait";
        return HasStored("Newer");
    });
    // A line that breaks off in the middle must not keep the page from showing the others.
    std::ofstream(folder + "/reports.jsonl", std::ios::app) << R"({"Time": 18)" << '\n';
    const std::string page = services.Get("/reports");
    // The page shows the newest report first.
    EXPECT_LT(page.find("Newer"), page.find("Older"));
    // Escaping the opening bracket and the ampersand is enough, since a lone closing bracket
    // begins no tag.
    EXPECT_NE(page.find("&lt;b>me &amp; you"), std::string::npos);
    EXPECT_NE(page.find("2027-01-15 08:00:00<td>100007<td>Events<td>Older"), std::string::npos);
}

TEST_F(Services, DropWhatTheServerDoesNotTake) {
    services.Control(R"({"routes": {"/reports": {"status": 500, "times": 1}}})");
    Report("First");
    // A frame between the two lets the first report leave in a request of its own, which gets the
    // only 500. The second one then shows that sending goes on, without another try for the first.
    world.Frame(0.01);
    Report("Second");
    WaitFor([&] { return HasStored("Second"); });
    EXPECT_FALSE(HasStored("First"));
}

TEST_F(Services, GetTheLastReportsAfterTheLastFrame) {
    for (int i = 0; i < 250; ++i)
        Report("Report" + std::to_string(i));
    // No frames are played here, so SendRest is called until it says that it is done, and the
    // thread gives way in between.
    while (!ServiceConnection::Instance().SendRest())
        std::this_thread::yield();
    EXPECT_TRUE(HasStored("Report249"));
    // Only the first report contains this text, as no other number begins with 0. A missing one
    // would be found at npos, the largest position, and fail the comparison.
    EXPECT_LT(Stored().find("Report0"), Stored().find("Report249"));
}

TEST_F(Services, KnowTheCampaignOfALinkAndWhatItBrings) {
    engine::ReplaceFile(
        folder + "/campaigns.json",
        R"({"Links": {"SPRING/US": {"deep_link_value": "spring", "deep_link_sub1": "250000"}}})");
    // The link comes before both services are set up, so its campaign has to be kept until they
    // can report it.
    AnalysisDeepLink::Instance().DeepLink("zelvoraslots://link/SPRING/US");
    AnalysisManager::Instance().Init();
    AppsFlyerAdapter& attribution = AppsFlyerAdapter::Instance();
    attribution.Init();
    WaitFor([&] { return !attribution.ConversionData().empty(); });
    EXPECT_EQ(attribution.GetMediaSource(), "link");
    EXPECT_EQ(attribution.GetCampaign(), "SPRING");
    EXPECT_EQ(attribution.GetDeepLinkValueWithKey("deep_link_sub1"), "250000");
    attribution.ResetDeepLinkValueWithKey("deep_link_sub1");
    EXPECT_EQ(attribution.GetDeepLinkValueWithKey("deep_link_sub1"), "");
    WaitFor([&] { return HasStored(R"("AdCampaign":"SPRING","AdSet":"US")"); });
}

TEST_F(Services, LetTheGameStartWhateverTheConsentIs) {
    // The first is a proper answer under CCPA. The others have values of wrong types, no JSON, or
    // no answer at all, and each must still lead to a result.
    const char* const faults[] = {
        R"({"body": "{\"error\": 0, \"privacyPolicy\": \"CCPA\", \"authCollectionStatus\": 1}"})",
        R"({"body": "{\"error\": 0, \"privacyPolicy\": [1], \"authCollectionStatus\": {}}"})",
        R"({"body": "<html>"})",
        R"({"silent": true})",
    };
    for (const char* fault : faults) {
        services.Control(R"({"routes": {"/consent": )" + std::string(fault) + "}}");
        // A new manager for each answer, so that no result is left over from the one before.
        PSSDKManager consent;
        consent.Init();
        EXPECT_FALSE(consent.HaveGotResult());
        WaitFor([&] { return consent.HaveGotResult(); }, 0.01);
    }
    WaitFor([&] { return HasStored(R"("options":["LDU"],"country":0,"state":0)"); });
    // Finding the same place from both ends means that the text occurs once, for the one proper
    // answer.
    EXPECT_EQ(Stored().find("LDU"), Stored().rfind("LDU")) << "nonsense is no consent";
}

TEST_F(Services, ClearObsoletePropertiesTwiceInARun) {
    FireBaseAdapter& properties = FireBaseAdapter::Instance();
    *UserBasicData::Instance().UDID = "100007";
    properties.TryToSetAllUserProperties();
    EXPECT_TRUE(ReportQueue::Instance().Waiting().empty()) << "it has not started";
    properties.InitFirebase();
    // Throws away what the start has reported, so that the count below is that of the three calls.
    ReportQueue::Instance().Take();
    *UserBasicData::Instance().UDID = "100008"; // the player has logged out
    for (int i = 0; i < 3; ++i)
        properties.TryToSetAllUserProperties();
    const auto reports = ReportQueue::Instance().Take();
    ASSERT_EQ(reports.size(), 4u);
    EXPECT_EQ(reports[2].Columns.at("id"), "100008");
    // Null in a column is what clears a property, and it goes out under the id of the new player.
    EXPECT_TRUE(reports[3].Columns.at("AdStrategy").is_null());
    EXPECT_EQ(reports[3].Columns.at("udID"), "100008");
}

} // namespace
