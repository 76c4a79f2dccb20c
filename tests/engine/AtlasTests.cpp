#include "ViewScene.h"
#include "engine/view/AtlasPages.h"
#include "engine/view/PictureLoad.h"
#include "engine/view/Text.h"

#include <atomic>
#include <cstdlib>
#include <random>

using namespace engine;

namespace {

using AtlasTest = ViewScene;

TEST_F(AtlasTest, LoadsPicturesWhenShownAndAnewAfterAnUpdate) {
    files["Images/box.png"] = Png(Picture(4, 4, kRed));
    files["Images/broken.png"] = "not a picture";
    Image* box = AddImage(nullptr, {0, 0}, {100, 100});
    box->sprite = "Images/box";
    AddImage(nullptr, {200, 0}, {100, 100})->sprite = "Images/broken";
    files["Images/endless.png"] = Png(Picture(20'000, 1, kRed));
    AddImage(nullptr, {300, 0}, {100, 100})->sprite = "Images/endless";
    AddImage(nullptr, {400, 0}, {100, 100})->sprite = "Images/missing";
    EXPECT_TRUE(world.content.Problems().empty());
    EXPECT_EQ(At(world.screen.Capture(), 0, 0), kRed);
    world.screen.Capture();
    EXPECT_EQ(world.content.Problems().size(), 3u) << "each fault is reported once";

    const SpriteHandle old = world.atlas.Find("Images/box");
    world.atlas.Add("made", Picture(4, 4, kBlue));
    files["Images/box.png"] = Png(Picture(8, 8, kGreen));
    LoadAnew();
    EXPECT_EQ(At(world.screen.Capture(), 0, 0), kGreen);
    EXPECT_EQ(old->size, (Vec2{4, 4})) << "who holds the old picture still has it";
    box->sprite = "made";
    EXPECT_EQ(At(world.screen.Capture(), 0, 0), kBlue) << "what the game made is not content";
    world.atlas.Remove("made");
    EXPECT_EQ(At(world.screen.Capture(), 0, 0), kBlack);
}

TEST_F(AtlasTest, KeepsPicturesThatADownloadDoesNotTouch) {
    files["Images/old.png"] = Png(Picture(4, 4, kRed));
    files["Images/UI/box.png"] = Png(Picture(4, 4, kRed));
    LoadAnew();
    const SpriteHandle old = world.atlas.Find("Images/old"), box = world.atlas.Find("Images/UI/box");
    EXPECT_FALSE(world.atlas.Find("Images/new"));

    files["Images/new.png"] = Png(Picture(4, 4, kRed));
    files["Images/UI/slices.json"] = R"({ "box": { "pad": [1, 1, 1, 1] } })";
    world.content.Forget({"Images/new.png", "Images/UI/slices.json"});
    EXPECT_TRUE(world.atlas.Find("Images/new"));
    EXPECT_EQ(world.atlas.Find("Images/old"), old);
    EXPECT_EQ(world.atlas.Find("Images/UI/box")->pad, (Edges{1, 1, 1, 1}));
}

TEST_F(AtlasTest, TakesOnlyKindsOfFilesThatCannotBeEmpty) {
    std::string strip(200, '\0'); // a PCX file of no width, which its decoder accepts
    strip.replace(0, 4, "\x0A\x05\x01\x08");
    strip[4] = strip[65] = 1;
    strip[66] = 2;
    EXPECT_THROW(world.atlas.Add("friend", ReadPicture(strip)), std::runtime_error);
}

TEST_F(AtlasTest, UsesFreedSpaceAgain) {
    std::mt19937 dice(1);
    const auto roll = [&](int from, int to) { return from + static_cast<int>(dice() % (to - from)); };
    struct Kept {
        SpriteHandle sprite;
        Color color;
    };
    std::vector<Kept> kept(60); // together less than a page
    for (int i = 0; i < 5000; ++i) {
        Kept& place = kept[roll(0, 60)];
        place.sprite = nullptr;
        place.color = {std::uint8_t(roll(0, 256)), std::uint8_t(roll(0, 256)), std::uint8_t(i), 255};
        const bool isLarge = roll(0, 10) == 0;
        place.sprite = world.atlas.AddUnnamed(
            Picture(roll(1, isLarge ? 600 : 120), roll(1, isLarge ? 500 : 120), place.color));
    }
    const AtlasPages& pages = world.atlas.Pages();
    EXPECT_LE(pages.All().size(), 2u);
    for (const auto& [sprite, color] : kept) {
        if (!sprite)
            continue;
        const int width = static_cast<int>(sprite->size.x), height = static_cast<int>(sprite->size.y);
        const Picture found = pages.Copy({sprite->page, sprite->x, sprite->y}, width, height);
        EXPECT_EQ(found.pixels, Picture(width, height, color).pixels) << "overwritten by another";
    }
}

TEST_F(AtlasTest, OpensNoPageInPlayOnceThereIsRoom) {
    AtlasPages& pages = world.atlas.Pages();
    const auto countOpen = [&pages] {
        return std::ranges::count_if(
            pages.All(), [](const AtlasPages::Page& page) { return page.pixels != nullptr; });
    };
    const SpriteHandle background = world.atlas.AddUnnamed(Picture(1920, 1500));
    pages.MakeRoom();
    EXPECT_EQ(countOpen(), 2);
    for (int i = 0; i < 3; ++i) {
        world.atlas.AddUnnamed(Picture(1000, 1000)); // and gone again
        EXPECT_EQ(countOpen(), 2);
    }
}

TEST_F(AtlasTest, LoadsAheadOnOtherThreads) {
    std::vector<std::string> names{"broken"};
    files["broken.png"] = "\xFF\xD8\xFF\xD9"; // beginning and end of a JPEG file
    for (int i = 0; i < 40; ++i) {
        names.push_back("picture" + std::to_string(i));
        files[names.back() + ".png"] = Png(Picture(400, 200 + i, kRed)); // more than two steps take
    }
    std::atomic<int> reads = 0;
    world.content.SetReader([&](const std::string& path) -> std::optional<std::string> {
        reads += path.ends_with(".png");
        return files.contains(path) ? std::optional(files.at(path)) : std::nullopt;
    });
    PictureLoad load(names);
    float before = 0;
    int steps = 0;
    while (!load.IsDone()) {
        const float now = load.Progress();
        EXPECT_GE(now, before);
        steps += now > before && now < 1;
        before = now;
        std::this_thread::yield();
    }
    EXPECT_GT(steps, 0) << "bit by bit";
    for (std::size_t i = 1; i < names.size(); ++i)
        EXPECT_EQ(world.atlas.Find(names[i])->size.y, 199.0f + static_cast<float>(i));
    EXPECT_EQ(reads, 41) << "none is read again";
    world.atlas.RemoveUnused();
    EXPECT_TRUE(world.atlas.Find(names[1]));
    EXPECT_EQ(reads, 41) << "the load keeps them";
}

TEST_F(AtlasTest, HasThePicturesOfASceneBeforeItComes) {
    files["Images/box.png"] = Png(Picture(4, 4, kRed));
    files["Scenes/Game.json"] =
        R"({"size": [1920, 1080], "components": {"Image": {"sprite": "Images/box"}}})";
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    world.screen.Open("test");
    world.scenes.Load("Game");
    while (world.scenes.IsLoading())
        world.Frame(0.02);
    EXPECT_EQ(world.scenes.Progress(), 1);
    files.clear();
    EXPECT_EQ(At(world.screen.Capture(), 0, 0), kRed);
}

TEST_F(AtlasTest, HasAllThatAWindowShowsBeforeItComes) {
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    world.screen.Open("test");
    files["Images/box.png"] = Png(Picture(400, 400, kRed));
    Node* window = Node::Create("Window");
    AddImage(window, {0, 0}, {100, 100})->sprite =
        "Images/box"; // so small that it needs one of half the size
    Text* text = Node::Create("Text", window)->Add<Text>();
    text->text = "It grows";
    text->outline = kBlue;
    window->SetNudge({.alpha = 0});
    for (ViewLoad view(*window); !view.IsDone();)
        world.Frame(0.02);
    const std::size_t work = world.atlas.Pages().Work();
    for (const float scale : {0.8f, 0.9f, 1.0f, 1.0f}) {
        window->SetNudge({.scale = scale});
        world.Frame(0.02);
        world.screen.Draw();
        EXPECT_EQ(world.atlas.Pages().Work(), work) << scale;
    }
}

} // namespace
