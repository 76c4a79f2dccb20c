#pragma once
#include "events/SceneEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/UIUtility.h"
#include "social/rules/ClubManager.h"
#include "tests/TestServer.h"
#include "tests/WindowGame.h"

constexpr int kBar = 1400; // points

// A player in the lobby who has no points yet.
struct ClubGame : WindowGame {
    void OpenClub() { // once those listen who show it
        club.Init();
        server.Connect(world);
        WaitFor([] { return NetworkTimeHelper::Instance().IsServerTimeGetted(); }, 1 / 60.0);
        TovrelEventManager::instance().Raise(AfterFinishedSceneEvent{"StartLoading", "MainMapNew"});
    }
    static bool IsSeen(const char* path) {
        const engine::Node* node = UIUtility::FindObj(path);
        return node && node->IsActive();
    }

    ClubManager& club = ClubManager::Instance();
    const TestServer server{"", "", R"({"routes": {"/time": {"body": "{\"Timestamp\": 1800000000000}"}}})"};
};
