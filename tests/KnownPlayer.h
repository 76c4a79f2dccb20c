#pragma once
#include "engine/core/Json.h"
#include "events/AccountEvents.h"
#include "tests/TestGame.h"
#include "tests/TestServer.h"
#include "userdata/UserDataHelper.h"

#include <gtest/gtest.h>

#include <fstream>

// A player whom the development server knows.
struct KnownPlayer {
    explicit KnownPlayer(const std::string& contentFolder = "") : server(serverFolder, contentFolder) {
        std::filesystem::remove_all(serverFolder);
        std::filesystem::create_directories(serverFolder);
        server.Connect(game.world);
        game.world.preferences.Open(game.dataFolder / "preferences.json"); // with the device's id
        Heard<UserDataServerEvent> heard;
        UserDataHelper::Instance().UserSocialLogin(UserSocialState::Device);
        WaitFor([&] {
            return !heard.events.empty() &&
                heard.events.back().ShowUi == UserDataServerEvent::ShowUI::Success;
        });
    }

    engine::Json ReadServerFile(const std::string& name) const {
        return engine::Json::parse(std::ifstream(serverFolder + "/" + name));
    }
    void WriteServerFile(const std::string& name, const engine::Json& json) const {
        std::ofstream(serverFolder + "/" + name) << json;
    }

    const std::string serverFolder = testing::TempDir() + "features";
    const TestServer server;
    TestGame game;
};
