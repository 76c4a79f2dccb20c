/*
 * Runs the request and download steps of NetWorkManager against a local server that hands out
 * files from a temporary folder. Play starts one step and keeps the game going until it has ended,
 * so each test can check what its callback noted straight afterwards. Callbacks collect replies or
 * sprite names in lists, whose order is that of the calls.
 */
#include "net/NetWorkManager.h"

#include "engine/core/Files.h"
#include "engine/net/WebRequest.h"
#include "engine/view/Picture.h"
#include "tests/TestGame.h"
#include "tests/TestServer.h"

#include <gtest/gtest.h>

namespace {

struct NetWorkManagers : testing::Test {
    NetWorkManagers() {
        std::filesystem::create_directories(folder);
        engine::SavePicture(folder + "/friend.png", engine::Picture(8, 6, {1, 2, 3, 255}));
        engine::ReplaceFile(folder + "/settings.json", R"({"a": 1, "b": {"c": "d"}})");
    }
    void Play(engine::Step step) {
        const engine::StepHandle handle = steps.Start(std::move(step));
        WaitFor([&] { return !handle.IsRunning(); }, 0.001);
    }

    // The order of these members matters: the server is built from the folder, and the content
    // address from the server.
    const std::string folder = testing::TempDir() + "web";
    const TestServer server{folder, folder};
    const std::string content = server.Address() + "content/";
    TestGame game;
    engine::StepHost steps;
};

TEST_F(NetWorkManagers, TellHowARequestHasEnded) {
    std::vector<std::pair<int, std::string>> replies;
    const auto note = [&](bool isSound, const engine::WebRequest& request) {
        EXPECT_EQ(isSound, request.Status() < 400);
        replies.emplace_back(request.Status(), request.Body());
    };
    Play(NetWorkManager::GetRequest(content + "settings.json", note, {}, {{"x", "1"}, {"y", "2"}}, 20));
    Play(NetWorkManager::GetRequest(content + "none.json", note, {}, {}, 20));
    Play(NetWorkManager::PostRequest(
        server.Address() + "control", note, {{"Content-Type", "text/plain"}}, {{"nonsense", "1"}}, 20));
    ASSERT_EQ(replies.size(), 3u);
    // Values that aren't strings become compact JSON text: 1 gives "1", and the object under b
    // loses its space.
    const auto members = NetWorkManager::ParseResponse(replies[0].second);
    EXPECT_EQ(members, (std::map<std::string, std::string>{{"a", "1"}, {"b", R"({"c":"d"})"}}));
    EXPECT_EQ(replies[1].first, 404);
    // Text that isn't JSON gives an empty map instead of an exception.
    EXPECT_TRUE(NetWorkManager::ParseResponse("<html>").empty());
    EXPECT_EQ(NetWorkManager::SpilceGetUrl("a/b", {{"x", "1"}, {"y", "2"}}), "a/b?x=1&y=2");
    EXPECT_EQ(NetWorkManager::SpilceGetUrl("a/b", {}), "a/b");
}

TEST_F(NetWorkManagers, DownloadAPictureOnce) {
    std::vector<std::string> sprites;
    const auto show = [&](const std::string& sprite) { sprites.push_back(sprite); };
    Play(NetWorkManager::RequestWebSprite(content + "friend.png", show, 20));
    ASSERT_EQ(sprites.size(), 1u);
    EXPECT_EQ(game.world.atlas.Find(sprites[0])->size, (engine::Vec2{8, 6}));
    // With the file gone from the server, the next request for the same address can succeed only
    // from what the first one kept.
    std::filesystem::remove(folder + "/friend.png");
    Play(NetWorkManager::RequestWebSprite(content + "friend.png", show, 20));
    Play(NetWorkManager::RequestWebSprite(content + "friend2.png", show, 20));
    Play(NetWorkManager::RequestWebSprite(content + "settings.json", show, 20));
    // The repeated address gives the same sprite name. A file that doesn't exist and one that is
    // no picture both still call back, with an empty name.
    EXPECT_EQ(sprites, (std::vector<std::string>{sprites[0], sprites[0], "", ""}));
}

} // namespace
