#pragma once
#include "engine/core/Bundle.h"
#include "framework/NetworkTimeHelper.h"
#include "tests/TestGame.h"
#include "tests/TestServer.h"

#include <gtest/gtest.h>

#include <functional>
#include <map>

// A game with all the content that is built in, and with a server that tells the time: 1'800'000'000.
struct OnlineGame : TestGame {
    OnlineGame() {
        world.content.SetReader([this](const std::string& path) {
            const auto file = files.find(path);
            return file == files.end() ? _builtIn(path) : std::optional(file->second);
        });
    }

    void AskTheServerForTheTime() {
        _server.Connect(world);
        WaitFor([] { return NetworkTimeHelper::Instance().IsServerTimeGetted(); });
    }

    std::map<std::string, std::string> files; // instead of those that are built in

private:
    const engine::Content::Reader _builtIn =
        engine::Content::From(engine::Bundle::Open(BUILD_FOLDER "/content/resources.bundle"));
    const TestServer _server{"", "", R"({"routes": {"/time": {"body": "{\"Timestamp\": 1800000000000}"}}})"};
};
