#pragma once
#include "engine/core/Bundle.h"
#include "framework/NetworkTimeHelper.h"
#include "server/DevelopmentServer.h"
#include "tests/TestGame.h"

#include <gtest/gtest.h>

#include <functional>
#include <map>
#include <thread>

// A game with all the content that is built in, and with a server that tells the time: 1'800'000'000.
struct OnlineGame : TestGame {
    OnlineGame() {
        world.content.SetReader([this](const std::string& path) {
            const auto file = files.find(path);
            return file == files.end() ? _builtIn(path) : std::optional(file->second);
        });
    }

    void AskTheServerForTheTime() {
        world.application.serverUrl = _server.Address();
        world.application.isOnline = true;
        WaitFor([] { return NetworkTimeHelper::Instance().IsServerTimeGetted(); });
    }
    void WaitFor(const std::function<bool()>& isThere) { // the server answers in real time
        for (int i = 0; !isThere(); ++i) {
            ASSERT_LT(i, 5000) << "nothing happens";
            world.Frame(0);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }

    std::map<std::string, std::string> files; // instead of those that are built in

private:
    static server::State WithTime() {
        server::State state;
        state.settings.Change(R"({"routes": {"/time": {"body": "{\"Timestamp\": 1800000000000}"}}})");
        return state;
    }

    const engine::Content::Reader _builtIn =
        engine::Content::From(engine::Bundle::Open(BUILD_FOLDER "/content/resources.bundle"));
    const server::DevelopmentServer _server{WithTime(), 0};
};
