#include "engine/net/WebRequest.h"

#include "engine/core/World.h"
#include "tests/TestServer.h"

#include <gtest/gtest.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <optional>

using namespace engine;

namespace {

struct WebRequests : testing::Test {
    World world;
    std::optional<TestServer> server;

    // Settings as docs/server.md has them. The server offers the file "large" for download.
    std::string StartServer(const std::string& settings) {
        const std::string folder = testing::TempDir() + "webrequests";
        std::filesystem::create_directories(folder);
        std::ofstream(folder + "/large") << large;
        return server.emplace("", folder, settings).Address();
    }

    static void PlayUntil(const std::function<bool()>& isOver) { WaitFor(isOver, 0.001); }

    const std::string large = [] {
        std::string text;
        for (int i = 0; text.size() < 3'000'000; ++i)
            text += std::to_string(i);
        return text;
    }();
};

Step Ask(std::string url, std::string body, std::vector<std::string>* log) {
    WebRequest request(url, body);
    const bool success = co_await request.Send();
    log->push_back(success ? "success" : request.Error());
    log->push_back(std::to_string(request.Status()));
    log->push_back(request.Header("content-type"));
    log->push_back(request.Body());
}

TEST_F(WebRequests, AreAwaitedInASequence) {
    const std::string url = StartServer("{}");
    // More than 8 kB, since servers tend to have a limit for bodies without a type of their own.
    const std::string settings = R"({"routes": {"/": {"body": ")" + std::string(20'000, 'x') + "\"}}}";
    std::vector<std::string> log;
    StepHost host;
    const StepHandle step = host.Start(Ask(url + "control", settings, &log));
    PlayUntil([&] { return !step.IsRunning(); });
    ASSERT_EQ(log.size(), 4);
    EXPECT_EQ(log[0], "success");
    EXPECT_EQ(log[1], "200");
    EXPECT_EQ(log[2], "application/json");
    EXPECT_NE(log[3].find(std::string(20'000, 'x')), std::string::npos);
}

TEST_F(WebRequests, TakeAStatusOf400OrMoreAsAFailure) {
    const std::string url = StartServer(R"({"routes": {"/time": {"status": 400, "body": "come later"}}})");
    WebRequest request(url + "time");
    const Pending<bool> success = request.Send();
    PlayUntil([&] { return request.IsDone(); });
    EXPECT_FALSE(success.Value());
    EXPECT_EQ(request.Error(), "HTTP status 400");
    EXPECT_EQ(request.Status(), 400);
    EXPECT_EQ(request.Body(), "come later");
}

TEST_F(WebRequests, FailWithTheReasonWhenNobodyIsReached) {
    struct Case {
        const char* url;
        const char* reason;
    };
    const Case cases[] = {
        {"http://127.0.0.1:1/", "Failed to connect"},
        {"file:///etc/hostname", "\"file\" not supported"},
        {"", "URL"},
    };
    for (const Case& c : cases) {
        WebRequest request(c.url);
        request.Send();
        EXPECT_TRUE(world.web.IsBusy());
        PlayUntil([&] { return request.IsDone(); });
        EXPECT_NE(request.Error().find(c.reason), std::string::npos) << c.url << ": " << request.Error();
        EXPECT_EQ(request.Status(), 0);
        EXPECT_FALSE(world.web.IsBusy());
    }
}

TEST_F(WebRequests, EndWhenDiscardedOrOutOfTime) {
    const std::string url = StartServer(R"({"routes": {"/time": {"silent": true}}})");
    WebRequest limited(url + "time");
    limited.SetTimeLimit(0.05);
    limited.Send();
    std::optional<WebRequest> discarded(url + "time");
    const Pending<bool> success = discarded->Send();
    PlayUntil([&] { return limited.IsDone(); });
    EXPECT_NE(limited.Error(), "");
    EXPECT_FALSE(success.IsComplete());
    EXPECT_TRUE(world.web.IsBusy());

    discarded.reset();
    EXPECT_FALSE(world.web.IsBusy());
    EXPECT_TRUE(success.IsComplete()) << "who awaits it would hang";
}

TEST_F(WebRequests, ShowTheirProgress) {
    const std::string url = StartServer(R"({"routes": {"/content/": {"rate": 10000000}}})");
    WebRequest request(url + "content/large");
    request.Send();
    std::set<float> progress;
    PlayUntil([&] {
        progress.insert(request.Progress());
        return request.IsDone();
    });
    EXPECT_EQ(request.Error(), "");
    EXPECT_TRUE(request.Body() == large);
    EXPECT_EQ(request.ExpectedBytes(), large.size());
    EXPECT_EQ(*progress.begin(), 0);
    EXPECT_EQ(*progress.rbegin(), 1);
    EXPECT_GE(progress.size(), 3);
}

TEST_F(WebRequests, RefuseMoreBytesThanAllowed) {
    const std::string url = StartServer("{}");
    WebRequest tooLong(url + "content/large"), fits(url + "content/large");
    tooLong.SetMaxBytes(large.size() - 1);
    fits.SetMaxBytes(large.size());
    tooLong.Send();
    fits.Send();
    PlayUntil([&] { return tooLong.IsDone() && fits.IsDone(); });
    EXPECT_EQ(tooLong.Error(), "the reply is longer than " + std::to_string(large.size() - 1) + " bytes");
    EXPECT_EQ(fits.Error(), "");
}

TEST_F(WebRequests, RunSideBySide) {
    const std::string url = StartServer(R"({"routes": {"/time": {"delay": 0.2}}})");
    std::vector<WebRequest> requests;
    for (int i = 0; i < 40; ++i) {
        requests.emplace_back(url + "time");
        requests.back().Send();
    }
    const auto start = std::chrono::steady_clock::now();
    PlayUntil([&] { return !world.web.IsBusy(); });
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(1));
    for (const WebRequest& request : requests)
        EXPECT_EQ(request.Error(), "");
}

TEST_F(WebRequests, FailWhenTheServerOrTheWorldEnds) {
    const std::string url =
        StartServer(R"({"routes": {"/content/": {"rate": 1000000}, "/time": {"silent": true}}})");
    WebRequest halfDone(url + "content/large"), waiting(url + "time");
    halfDone.Send();
    waiting.Send();
    PlayUntil([&] { return halfDone.Progress() > 0; });
    server.reset();
    PlayUntil([&] { return halfDone.IsDone() && waiting.IsDone(); });
    EXPECT_NE(halfDone.Error(), "");
    EXPECT_NE(waiting.Error(), "");

    std::optional<WebRequest> outlivesTheWorld;
    {
        World other;
        outlivesTheWorld.emplace(StartServer(R"({"routes": {"/": {"silent": true}}})"));
        outlivesTheWorld->Send();
        other.Frame(0.001);
    }
    EXPECT_NE(outlivesTheWorld->Error(), "");
}

} // namespace
