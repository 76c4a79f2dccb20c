#include "server/DevelopmentServer.h"

#include <gtest/gtest.h>
#include <httplib.h>
#include <sys/wait.h>

#include <chrono>
#include <csignal>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <future>

using server::DevelopmentServer;
using server::Json;

namespace {

struct DevelopmentServers : testing::Test {
    DevelopmentServers() {
        std::filesystem::create_directories(folder + "content/Android");
        std::ofstream(folder + "content/Android/M87") << "0123456789";
        std::ofstream(folder + "secret") << "secret";
    }

    std::string Get(const std::string& path, const httplib::Headers& headers = {}) {
        const httplib::Result reply = client.Get(path, headers);
        return reply ? std::to_string(reply->status) + ' ' + reply->body : to_string(reply.error());
    }

    std::string Change(const std::string& settings) {
        const httplib::Result reply = client.Post("/control", settings, "application/json");
        return std::to_string(reply->status) + ' ' + reply->body;
    }

    const std::string folder = testing::TempDir() + "developmentserver/";
    DevelopmentServer server{{.settings = {}, .dataFolder = folder, .contentFolder = folder + "content"}, 0};
    httplib::Client client{server.Address().substr(0, server.Address().size() - 1)};
};

TEST_F(DevelopmentServers, OfferTheContentFolderAndNothingElse) {
    EXPECT_EQ(Get("/content/Android/M87"), "200 0123456789");
    EXPECT_EQ(Get("/content/Android/M87", {httplib::make_range_header({{2, 4}})}), "206 234");
    const httplib::Result head = client.Head("/content/Android/M87");
    EXPECT_EQ(head->get_header_value("Content-Length"), "10");

    for (const std::string path :
         {"Android", "", "M87", "../secret", "%2e%2e/secret", "Android/..%2f../secret", "/etc/passwd"})
        EXPECT_EQ(Get("/content/" + path), "404 ") << path;

    const DevelopmentServer without({.settings = {}, .dataFolder = folder, .contentFolder = ""}, 0);
    httplib::Client other(without.Address().substr(0, without.Address().size() - 1));
    EXPECT_EQ(other.Get("/content/etc/passwd")->status, 404) << "no folder is not the whole disk";
}

TEST_F(DevelopmentServers, LetDownloadsWaitForWhatIsStillBeingMade) {
    const std::string machine = folder + "content/machines/M1";
    std::filesystem::remove_all(folder + "content/machines");
    std::ofstream(folder + "content/unfinished");
    auto reply = std::async(std::launch::async, [&] { return Get("/content/machines/M1"); });
    EXPECT_EQ(reply.wait_for(std::chrono::milliseconds(500)), std::future_status::timeout);
    httplib::Client other(server.Address().substr(0, server.Address().size() - 1));
    EXPECT_EQ(other.Get("/content/events/egghunt")->status, 404) << "these are made first";

    std::filesystem::create_directories(folder + "content/machines");
    std::ofstream(machine + ".new") << "0123456789";
    std::filesystem::rename(machine + ".new", machine);
    EXPECT_EQ(reply.get(), "200 0123456789");
    std::filesystem::remove(folder + "content/unfinished");
    EXPECT_EQ(Get("/content/machines/M2"), "404 ");
}

TEST_F(DevelopmentServers, HaveAClockThatCanBeMoved) {
    const auto timestamp = [&] {
        return Json::parse(client.Get("/time")->body).at("Timestamp").get<std::int64_t>();
    };
    const std::int64_t before = timestamp();
    Change(R"({"clock": 86400.5})");
    const std::int64_t after = timestamp();
    EXPECT_GE(after - before, 86'400'500);
    EXPECT_LT(after - before, 86'410'500);
}

TEST_F(DevelopmentServers, MisbehaveAsTold) {
    EXPECT_EQ(Get("/later"), "404 ");
    Change(R"({"routes": {"/later": {"body": "{\"error\": 0}"}}})");
    EXPECT_EQ(Get("/later"), R"(200 {"error": 0})") << "stands in for a missing route";

    Change(R"({"routes": {"/": {"status": 500}, "/time": {"body": "<html>", "times": 2}}})");
    EXPECT_EQ(Get("/time"), "200 <html>");
    EXPECT_EQ(Get("/content/Android/M87"), "500 ");
    EXPECT_EQ(Get("/time"), "200 <html>");
    EXPECT_EQ(Get("/time"), "500 ") << "the longer path has had its two times";

    const std::string wrong[] = {
        "{",
        "[]",
        R"({"clock": "noon"})",
        R"({"route": {}})",
        R"({"routes": {"time": {}}})",
        R"({"routes": {"/time": {"dely": 1}}})",
        R"({"routes": {"/time": {"times": "once"}}})",
    };
    for (const std::string& settings : wrong)
        EXPECT_EQ(Change(settings).substr(0, 4), "400 ") << settings;
    EXPECT_EQ(Get("/time"), "500 ");

    EXPECT_EQ(Change(R"({"routes": null})").substr(0, 4), "200 ");
    EXPECT_EQ(Get("/time").substr(0, 4), "200 ");
}

TEST_F(DevelopmentServers, WasteNothingOnClientsThatHaveGone) {
    Change(R"({"routes": {"/time": {"silent": true}}})");
    client.set_read_timeout(std::chrono::milliseconds(1));
    for (int i = 0; i < 100; ++i) // more than there are threads
        EXPECT_EQ(Get("/time"), "Read");
    client.set_read_timeout(std::chrono::seconds(5));
    EXPECT_EQ(Get("/content/Android/M87"), "200 0123456789");
}

TEST_F(DevelopmentServers, EndWithTheProgramThatStartedThem) {
    const std::string command = "echo $$; '" BUILD_FOLDER "/server' --data '" + folder + "data' & wait";
    FILE* const output = popen(command.c_str(), "r");
    int shell = 0;
    char address[100] = "";
    EXPECT_EQ(std::fscanf(output, "%d %99s", &shell, address), 2);
    httplib::Client other(std::string(address, std::strlen(address) - 1));
    EXPECT_TRUE(other.Get("/time"));

    kill(shell, SIGKILL);
    pclose(output);
    const auto giveUp = std::chrono::steady_clock::now() + std::chrono::seconds(5);
    while (other.Get("/time") && std::chrono::steady_clock::now() < giveUp) {
    }
    EXPECT_FALSE(other.Get("/time"));
}

} // namespace
