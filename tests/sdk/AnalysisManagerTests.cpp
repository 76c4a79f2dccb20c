#include "sdk/analytics/AnalysisManager.h"

#include "sdk/analytics/ReportQueue.h"
#include "tests/TestGame.h"

#include <gtest/gtest.h>

namespace {

struct AnalysisManagerTest : testing::Test {
    AnalysisManagerTest() { game.world.application.serverUrl = "http://localhost:1/"; }

    TestGame game;
};

TEST_F(AnalysisManagerTest, SendsColumnsOfTheirTypesOnceItHasStarted) {
    AnalysisManager& analysis = AnalysisManager::Instance();
    analysis.EnterLobby();
    EXPECT_TRUE(ReportQueue::Instance().Waiting().empty());

    analysis.Init();
    ReportQueue::Instance().Take();
    analysis.EnterLobby();
    const std::vector<Report> reports = ReportQueue::Instance().Take();
    ASSERT_EQ(reports.size(), 1u);
    EXPECT_EQ(reports[0].Name, "Qandor_EnterLobby");
    const auto& columns = reports[0].Columns;
    EXPECT_TRUE(columns.at("Credit").is_number_unsigned());
    EXPECT_EQ(columns.at("spincount"), "0");
    EXPECT_GT(columns.at("memory").get<int>(), 0);
    EXPECT_TRUE(columns.contains("integer1"));
}

} // namespace
