#include "ViewScene.h"

#include <SDL.h>

#include <cstdlib>

using namespace engine;

namespace {

using ScreenTest = ViewScene;

TEST_F(ScreenTest, FitsTheWorldToItsProportions) {
    struct Case {
        const char* what;
        Vec2 pixels;
        std::optional<float> heightWeight;
        Rect viewport;
        Vec2 world;
    };
    constexpr Rect kAll{{0, 0}, {1, 1}};
    const Case cases[] = {
        {"smaller", {1280, 720}, {}, kAll, {1920, 1080}},
        {"wide shows more at the sides", {2400, 1080}, {}, kAll, {2400, 1080}},
        {"high shows more above and below", {1440, 1080}, {}, kAll, {1920, 1440}},
        {"keeps the width", {2400, 1080}, 0, kAll, {1920, 864}},
        {"keeps the height", {1440, 1080}, 1, kAll, {1440, 1080}},
        {"between both", {1440, 1080}, 0.5f, kAll, {1662.77f, 1247.08f}},
        {"no wider than backdrops are", {3840, 1080}, {}, kAll, {2600, 1080}},
        {"no higher", {960, 1080}, {}, kAll, {1920, 1560}},
        {"bars at the sides", {2400, 1080}, {}, {{0.1f, 0}, {0.9f, 1}}, {1920, 1080}},
    };
    Node* corner = Node::Create("corner");
    Node::Place place;
    place.anchorMin = place.anchorMax = {1, 1};
    corner->SetPlace(place);
    for (const Case& c : cases) {
        world.screen.SetSize(c.pixels);
        world.screen.SetHeightWeight(c.heightWeight);
        world.screen.SetViewport(c.viewport);
        EXPECT_NEAR(world.Size().x, c.world.x, 0.01) << c.what;
        EXPECT_NEAR(world.Size().y, c.world.y, 0.01) << c.what;
        EXPECT_EQ(corner->WorldPosition(), world.Size() * 0.5f) << "roots follow";
    }

    world.screen.SetHeightWeight({});
    world.screen.SetSize({960, 540});
    for (float shake = -0.01f; shake < 0.01f; shake += 0.0003f) {
        world.screen.SetViewport({{shake, -shake}, {1 + shake, 1 - shake}});
        ASSERT_EQ(world.Size(), (Vec2{1920, 1080})) << "a shake moves it and no more";
    }
}

struct Photographer : Component {
    COMPONENT(Photographer, Component)
public:
    Step Photograph() {
        co_await EndOfFrame();
        picture = World::Current().screen.Capture();
    }
    void OnLateFrame() override { GetNode().Get<Image>()->color = {0, 255, 0, 255}; }
    Picture picture;
};
COMPONENT_TYPE(Photographer)

TEST_F(ScreenTest, ShowsTheFinishedFrameWithAndWithoutAWindow) {
    Image* image = AddImage(nullptr, {}, {1920, 1080}, kRed);
    Photographer* photographer = image->GetNode().Add<Photographer>();
    world.screen.SetViewport({{0.1f, 0.2f}, {1.1f, 1.2f}});
    Picture pictures[2];
    for (Picture& picture : pictures) {
        photographer->Start(photographer->Photograph());
        image->color = kRed;
        world.Frame(0.02);
        picture = photographer->picture;
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        world.screen.Open("test");
    }
    EXPECT_EQ(pictures[0].pixels, pictures[1].pixels);
    EXPECT_EQ(pictures[0].width, 960);
    EXPECT_EQ(pictures[0].At(96, 431), kGreen) << "to the right and up";
    EXPECT_EQ(pictures[0].At(95, 431), kBlack);
    EXPECT_EQ(pictures[0].At(96, 432), kBlack);
}

TEST_F(ScreenTest, HandsOnWhatThePlayerDoes) {
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    world.screen.Open("test");
    ASSERT_TRUE(world.screen.ReadInput());
    SDL_Event event{};
    event.type = SDL_MOUSEBUTTONDOWN;
    event.button.button = SDL_BUTTON_LEFT;
    event.button.x = 480 + 100;
    event.button.y = 270 - 50;
    SDL_PushEvent(&event);
    EXPECT_TRUE(world.screen.ReadInput());
    world.Frame(0.02);
    ASSERT_EQ(world.input.Touches().size(), 1u);
    EXPECT_EQ(world.input.Touches()[0].point, (Vec2{200, 100}));

    event = {};
    event.type = SDL_QUIT;
    SDL_PushEvent(&event);
    EXPECT_FALSE(world.screen.ReadInput());
}

TEST_F(ScreenTest, TakesTheLossOfTheFocusForAPauseOnlyAfterAPageWasOpened) {
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    world.screen.Open("test");
    ASSERT_TRUE(world.screen.ReadInput());
    struct : Object {
        std::string heard;
    } player;
    world.input.onPause.Add(&player, [&player](bool isAway) { player.heard += isAway ? "gone " : "back "; });
    const auto heardAfter = [&](std::initializer_list<SDL_WindowEventID> window) {
        for (const SDL_WindowEventID happened : window) {
            SDL_Event event{};
            event.type = SDL_WINDOWEVENT;
            event.window.event = static_cast<Uint8>(happened);
            SDL_PushEvent(&event);
        }
        world.screen.ReadInput();
        world.Frame(0.02);
        return std::exchange(player.heard, "");
    };
    constexpr auto kLost = SDL_WINDOWEVENT_FOCUS_LOST, kGained = SDL_WINDOWEVENT_FOCUS_GAINED;
    constexpr auto kMinimized = SDL_WINDOWEVENT_MINIMIZED, kRestored = SDL_WINDOWEVENT_RESTORED;

    EXPECT_EQ(heardAfter({kLost, kGained}), "");
    EXPECT_EQ(heardAfter({kLost, kMinimized, kRestored, kGained}), "gone back ");
    world.application.onOpenPage.Raise("http://127.0.0.1/");
    EXPECT_EQ(heardAfter({kLost}), "gone ");
    EXPECT_EQ(heardAfter({kMinimized, kRestored}), "") << "the player is still there";
    EXPECT_EQ(heardAfter({kGained}), "back ");
    EXPECT_EQ(heardAfter({kLost, kGained}), "");
}

} // namespace
