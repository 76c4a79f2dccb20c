/*
 * Follows three kinds of singleton from their first use to their destruction: a plain object, a
 * component made on demand or placed by a scene, and a component that comes from a registered
 * template. Nodes are destroyed and a frame is run before the next look at the instance, so that
 * the tests see what is left and not what is about to go.
 */
#include "framework/Singleton.h"

#include "engine/core/Template.h"
#include "framework/SimpleSingleton.h"
#include "framework/TemplateSingleton.h"
#include "tests/TestContent.h"
#include "tests/TestGame.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct Purse : SimpleSingleton<Purse> {
    int coins = 0;
};

class Ticker : public Singleton<Ticker> {
    COMPONENT(Ticker, Singleton<Ticker>)
public:
    void OnFrame() override { ++frames; }
    int frames = 0;
};
COMPONENT_TYPE(Ticker)

class Jukebox : public TemplateSingleton<Jukebox> {
    COMPONENT(Jukebox, TemplateSingleton<Jukebox>)
};
COMPONENT_TYPE(Jukebox)

TEST(SimpleSingleton, LastsUntilItIsDestroyed) {
    const TestGame game;
    EXPECT_FALSE(Purse::HasInstance());
    Purse::Instance().coins = 5;
    EXPECT_EQ(Purse::Instance().coins, 5);
    Purse::Instance().Destroy();
    // A purse that was destroyed is replaced by a new one on the next use, so the five coins are
    // gone.
    EXPECT_EQ(Purse::Instance().coins, 0);
    Singletons::Reset();
    EXPECT_FALSE(Purse::HasInstance());
}

TEST(Singleton, IsTheNewestOneOutsideTemplates) {
    TestGame game;
    Ticker& made = Ticker::Instance();
    EXPECT_EQ(made.GetNode().Name(), "GameInstance");
    // Asking twice must not make a second component.
    EXPECT_EQ(&Ticker::Instance(), &made);

    const std::map<std::string, std::string> files{
        {"Scenes/Lobby.json", R"({"name": "Clock", "active": false, "components": {"Ticker": {}}})"}};
    game.world.content.SetReader(ReadFrom(files));
    // Loading alone makes the template but no node of a scene; Instantiate below does that.
    game.world.content.Load<Template>("Scenes/Lobby.json");
    EXPECT_EQ(&Ticker::Instance(), &made) << "a template has no living components";
    Node* placed = Instantiate("Scenes/Lobby.json");
    EXPECT_EQ(&Ticker::Instance(), placed->Get<Ticker>()) << "one that a scene places counts, even hidden";

    placed->Destroy();
    // With the placed one gone, the older one is the instance again. It has lived through this one
    // frame, hence the count of 1 below.
    game.world.Frame(1);
    EXPECT_EQ(&Ticker::Instance(), &made);
    EXPECT_EQ(made.frames, 1);
    made.Destroy();
    game.world.Frame(1);
    EXPECT_EQ(Ticker::Instance().frames, 0) << "a new one";
}

TEST(TemplateSingleton, ComesFromTheTemplateOfItsClass) {
    TestGame game;
    // Both templates hold a Jukebox, so the name of the resulting node tells which list was
    // searched first. The Android one is inactive, which shows that the instance is switched on
    // when it is made.
    const std::map<std::string, std::string> files{
        {"Common.json", R"({"name": "common", "components": {"Jukebox": {}}})"},
        {"Android.json", R"({"name": "android", "active": false, "components": {"Jukebox": {}}})"},
        {"Scenes/Start.json",
         R"({"name": "registry", "components": {"PopViewManager":
             {"TemplateList": ["Common.json"], "AndroidTemplateList": ["Android.json"]}}})"}};
    game.world.content.SetReader(ReadFrom(files));
    game.world.scenes.Open("Start");
    game.world.Frame(1);
    EXPECT_EQ(Jukebox::Instance(), nullptr) << "nothing is registered yet";

    // Init registers the templates of both lists; until then Instance finds nothing to make a
    // Jukebox from and returns null.
    PopViewManager::Instance().Init();
    Jukebox* jukebox = Jukebox::Instance();
    ASSERT_NE(jukebox, nullptr);
    EXPECT_EQ(Jukebox::Instance(), jukebox);
    EXPECT_EQ(jukebox->GetNode().Name(), "android") << "the platform's own template goes first";
    EXPECT_TRUE(jukebox->GetNode().IsActive());
    EXPECT_TRUE(jukebox->GetNode().SurvivesSceneChange());

    jukebox->GetNode().Destroy();
    game.world.Frame(1);
    EXPECT_EQ(Jukebox::Instance(), nullptr) << "a destroyed one never comes back";
}

} // namespace
