#include "engine/core/Node.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "tests/TestContent.h"

#include <gtest/gtest.h>

#include <map>

using namespace engine;

namespace {

std::string story, asksFor;

// Tells which scene is the current one when it comes and when it goes, and may then ask for another.
class Guest : public Component {
    COMPONENT(Guest, Component)
public:
    void OnEnable() override { story += "+" + World::Current().scenes.Name(); }
    void OnDestroy() override {
        story += "-" + World::Current().scenes.Name();
        if (!asksFor.empty())
            World::Current().scenes.Open(std::exchange(asksFor, ""));
    }
};
COMPONENT_TYPE(Guest)

struct ScenesTest : testing::Test {
    ScenesTest() {
        world.content.SetReader([this](const std::string& path) -> std::optional<std::string> {
            read.push_back(path);
            return ReadFrom(files)(path);
        });
        story.clear();
    }
    World world;
    std::vector<std::string> read;
    std::map<std::string, std::string> files{
        {"Scenes/Lobby.json", R"({"name": "Lobby", "components": {"Guest": {}}})"}};
};

TEST_F(ScenesTest, ChangeWithinOneFrame) {
    files["Scenes/Game.json"] = R"({"name": "Game", "components": {"Guest": {}}})";
    world.scenes.Open("Lobby");
    world.Frame(0.1);
    Node::Create("overlay")->SetSurvivesSceneChange(true);
    Node::Create("effect");

    world.scenes.Open("Game");
    EXPECT_EQ(world.scenes.Name(), "Lobby");
    world.Frame(0.1);
    EXPECT_EQ(story, "+Lobby-Lobby+Game") << "the old scene is gone before the new one comes";
    ASSERT_EQ(world.Roots().size(), 2u);
    EXPECT_EQ(world.Roots()[0]->Name(), "overlay");
    EXPECT_EQ(world.Roots()[1]->Name(), "Game");

    world.scenes.Load("Nowhere");
    while (world.scenes.IsLoading())
        world.Frame(0.1);
    EXPECT_EQ(world.scenes.Name(), "Game") << "a scene that cannot be read leaves the old one";
    EXPECT_EQ(world.Roots().size(), 2u);
}

TEST_F(ScenesTest, FollowTheLastRequest) {
    files["Scenes/Game.json"] = files["Scenes/Bonus.json"] = files["Scenes/Lobby.json"];
    const auto load = [&](const char* name) {
        world.scenes.Load(name);
        while (world.scenes.IsLoading())
            world.Frame(0.1);
    };
    load("Lobby");
    world.scenes.Load("Game");
    world.Frame(0.1);
    load("Bonus");
    EXPECT_EQ(std::exchange(story, ""), "+Lobby-Lobby+Bonus");
    asksFor = "Lobby";
    load("Game");
    EXPECT_EQ(story, "-Bonus+Game-Game+Lobby");
}

TEST_F(ScenesTest, DropWhatOnlyTheOldOneUsed) {
    files["Lamp.json"] = files["Shared.json"] = "{}";
    files["Scenes/Lobby.json"] =
        R"({"children": [{"name": "a", "template": "Lamp.json"}, {"name": "b", "template": "Shared.json"}]})";
    files["Scenes/Game.json"] = R"({"children": [{"name": "a", "template": "Shared.json"}]})";
    for (const char* scene : {"Lobby", "Game"}) {
        world.scenes.Load(scene);
        while (world.scenes.IsLoading())
            world.Frame(0.1);
    }
    read.clear();
    Instantiate("Shared.json");
    Instantiate("Lamp.json");
    EXPECT_EQ(read, std::vector<std::string>{"Lamp.json"});
}

TEST_F(ScenesTest, LoadOverSeveralFrames) {
    const std::string filling(20'000, ' ');
    std::string children;
    for (int i = 0; i < 20; ++i) {
        const std::string name = "Part" + std::to_string(i);
        files[name + ".json"] = R"({"children": [{"name": "a", "template": "Shared.json"}]})" + filling;
        children += (i ? "," : "") + (R"({"name": ")" + name) + R"(", "template": ")" + name + R"(.json"})";
    }
    files["Shared.json"] = R"({"components": {"Guest": {}}})";
    files["Scenes/Game.json"] = R"({"name": "Game", "children": [)" + children + "]}";

    world.scenes.Open("Lobby");
    world.Frame(0.1);
    world.scenes.Load("Game");
    int frames = 0;
    for (float last = -1; world.scenes.IsLoading(); ++frames) {
        EXPECT_GT(world.scenes.Progress(), last);
        last = world.scenes.Progress();
        EXPECT_EQ(story, "+Lobby");
        world.Frame(0.1);
    }
    EXPECT_GT(frames, 10);
    EXPECT_EQ(world.Roots()[0]->Find("Part19/a")->Components().size(), 1u);
    EXPECT_TRUE(world.content.Problems().empty());
}

} // namespace
