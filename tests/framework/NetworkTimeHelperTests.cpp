#include "framework/NetworkTimeHelper.h"

#include "tests/TestGame.h"
#include "tests/TestServer.h"

#include <gtest/gtest.h>

#include <optional>
#include <thread>

using namespace std::chrono;

namespace {

// The device's clock shows 09:00 in the zone UTC+1; the server says what the test wants.
struct NetworkTimes : testing::Test {
    NetworkTimes() {
        engine::Clock::SetZone("CET-1");
        clock.TryGetServerTimeEnd.Add(&listener, [this](bool success) { results.push_back(success); });
    }
    ~NetworkTimes() override { engine::Clock::SetZone("UTC"); }

    void AnswerWith(const std::string& treatment) {
        const std::string settings = R"({"routes": {"/time": )" + treatment + "}}";
        game.world.application.serverUrl = server.emplace("", "", settings).Address();
    }

    void PlayUntilAnswered(std::size_t count, double frame = 0) {
        WaitFor([&] { return results.size() >= count; }, frame);
    }

    TestGame game;
    std::optional<TestServer> server;
    NetworkTimeHelper& clock = NetworkTimeHelper::Instance();
    engine::Scenes& listener = game.world.scenes;
    std::vector<bool> results; // of all requests
    const DateTime deviceTime = MakeDateTime(2027, 1, 15, 9);
    const std::string hourBehind = R"({"body": "{\"Timestamp\": 1799996400000}"})";
};

TEST_F(NetworkTimes, FollowTheServerOnceItIsReached) {
    AnswerWith(hourBehind);
    game.world.Frame(0);
    EXPECT_FALSE(clock.IsGettingServerTime()) << "there is no network";
    clock.GetNowTime([&](bool isKnown, DateTime time) {
        EXPECT_FALSE(isKnown);
        EXPECT_EQ(time, deviceTime);
    });

    game.world.application.isOnline = true;
    PlayUntilAnswered(1);
    EXPECT_TRUE(game.world.status.Is("serverTime", "true"));
    EXPECT_EQ(clock.GetNowTime(), deviceTime - hours(1));
    EXPECT_EQ(clock.GetNowTimeStamp(), 1'799'996'400u);
    clock.GetNowTime([](bool isKnown, DateTime) { EXPECT_TRUE(isKnown); });
    game.world.Frame(1.5);
    EXPECT_EQ(clock.GetNowTime(), deviceTime - hours(1) + milliseconds(1500));
    EXPECT_FALSE(clock.IsGettingServerTime()) << "it knows already";
}

TEST_F(NetworkTimes, AskOneAtATime) {
    AnswerWith(R"({"body": "{\"Timestamp\": 0}"})");
    int begun = 0, first = 0, second = 0;
    clock.ServerTimeStartGottenEvent.Add(&listener, [&] { ++begun; });
    clock.UpdateServerTime([&](bool success) { first += success; });
    clock.UpdateServerTime([&](bool) { ++second; });
    PlayUntilAnswered(1);
    EXPECT_EQ(begun, 1);
    EXPECT_EQ(first, 1);
    EXPECT_EQ(second, 0);
    EXPECT_EQ(clock.GetNowTime(), MakeDateTime(1970, 1, 1, 1));
}

TEST_F(NetworkTimes, AskAgainWhenThePlayerIsBack) {
    AnswerWith(hourBehind);
    clock.UpdateServerTime();
    game.world.input.Pause();
    game.world.Rest(1);
    for (int i = 0; i < 5000 && game.world.web.IsBusy(); ++i) { // the reply comes while nobody looks
        game.world.Rest(0);
        std::this_thread::sleep_for(milliseconds(1));
    }
    game.world.Rest(7200);
    game.world.input.Resume();
    PlayUntilAnswered(1);
    EXPECT_EQ(clock.GetNowTimeStamp(), 1'799'996'400u) << "what the server says now, not two hours ago";

    server.reset();
    game.world.input.Pause();
    game.world.input.Resume();
    PlayUntilAnswered(2);
    EXPECT_FALSE(results.back());
    EXPECT_FALSE(clock.IsServerTimeGetted()) << "the device's clock may have been changed meanwhile";
}

// Seasons that still run would end for a moment, and take along what the player has in them.
TEST_F(NetworkTimes, LeapOnlyWhenTheServerSaysSo) {
    engine::Clock& device = game.world.clock;
    const auto setDevice = [&](milliseconds ahead) {
        device.SetUtc(device.Utc() + ahead.count());
        clock.OnClockSet(ahead.count());
    };
    game.world.application.isOnline = true;
    AnswerWith(hourBehind);
    setDevice(days(60));
    EXPECT_EQ(clock.GetNowTimeStamp(), 1'800'000'000u) << "nobody knows yet which was right";
    PlayUntilAnswered(1);
    EXPECT_EQ(clock.GetNowTimeStamp(), 1'799'996'400u);

    AnswerWith(R"({"body": "{\"Timestamp\": 1800000000000}"})");
    setDevice(-days(90));
    EXPECT_EQ(clock.GetNowTimeStamp(), 1'799'996'400u);
    PlayUntilAnswered(2);
    EXPECT_EQ(clock.GetNowTimeStamp(), 1'800'000'000u);

    game.world.application.isOnline = false;
    setDevice(days(60));
    EXPECT_TRUE(clock.IsServerTimeGetted()) << "what the server said still holds";
    game.world.input.Pause();
    game.world.input.Resume();
    server.reset();
    PlayUntilAnswered(3);
    EXPECT_FALSE(clock.IsServerTimeGetted());
    EXPECT_EQ(clock.GetNowTimeStamp(), 1'800'000'000u);
}

TEST_F(NetworkTimes, TryAgainAfterWhateverIsNoTime) {
    game.world.application.isOnline = true;
    const char* const faults[] = {
        R"({"status": 500})",
        R"({"body": "<html>"})",
        R"({"body": "[]"})",
        R"({"body": "{\"Timestamp\": \"soon\"}"})",
        R"({"body": "{\"Timestamp\": 1e300}"})",
        R"({"silent": true})",
    };
    for (const char* fault : faults) {
        AnswerWith(fault);
        results.clear();
        PlayUntilAnswered(1, 0.02);
        game.world.Frame(0.5);
        EXPECT_FALSE(clock.IsGettingServerTime()) << "whoever waits for the end of a request sees it";
        PlayUntilAnswered(2, 0.02);
        EXPECT_FALSE(results[0] || results[1]) << fault;
        EXPECT_FALSE(clock.IsServerTimeGetted());
    }
    AnswerWith(hourBehind);
    results.clear();
    for (std::size_t request = 1; request < 20 && !clock.IsServerTimeGetted(); ++request)
        PlayUntilAnswered(request, 0.02); // on a busy computer the first ones may come to their time limit
    EXPECT_TRUE(clock.IsServerTimeGetted());
}

} // namespace
