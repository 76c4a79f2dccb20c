/*
 * Checks three ways for a picture to get into the atlas: downloaded and kept on disk by the sprite
 * store, found among the built-in content, or composed from a colour file and a mask file. The
 * first fixture writes pictures into a temporary folder, serves that folder from a local server
 * and collects the keys which the store's callbacks report. The card test serves the built content
 * instead and follows the tables' addresses to it. The last fixture builds small view templates in
 * memory and judges them by the pixels on screen and by what the atlas still holds.
 */
#include "config/Sheet.h"
#include "engine/core/Bundle.h"
#include "engine/core/Files.h"
#include "engine/core/Template.h"
#include "engine/view/Image.h"
#include "events/SceneEvents.h"
#include "net/ServerConfig.h"
#include "tests/TestContent.h"
#include "tests/TestGame.h"
#include "tests/TestServer.h"
#include "ui/pictures/SpriteStoreManager.h"
#include "ui/pictures/TextureLoader.h"

#include <gtest/gtest.h>

#include <set>

using namespace engine;

namespace {

constexpr Color kRed{255, 0, 0, 255};

// Goes through one temporary file, which each call overwrites, so the bytes are read back before
// the next picture is saved.
std::string PngOf(const Picture& picture) {
    const std::string file = testing::TempDir() + "picture.png";
    SavePicture(file, picture);
    return ReadFile(file).value();
}

// The order of the members counts: the server is built from the folder's name, so the folder is
// declared before it. The constructor's body runs after both and puts the pictures there.
struct SpriteStore : testing::Test, TestGame {
    SpriteStore() {
        world.content.SetReader(ReadFrom(files));
        std::filesystem::create_directories(folder);
        SavePicture(folder + "/friend.png", Picture(8, 6, kRed));
        // This one can be fetched but not decoded, while "none.png" is never written. The two
        // stand for a failure after the download and one during it.
        ReplaceFile(folder + "/damaged.png", "half a picture");
    }
    // Sees one download through to its end. The frames before the wait let the request start, and
    // those after it let the callback come, so arrived is up to date on return. An empty file name
    // gives an empty address instead of that of the content folder.
    void Download(const std::string& key, const std::string& file) {
        const std::string url = file.empty() ? "" : server.Address() + "content/" + file;
        Store().DownloadSprite(key, url, [this](const std::string& there) { arrived.push_back(there); });
        Play(0.05);
        WaitFor([this] { return !world.web.IsBusy(); });
        Play(0.05);
    }
    static SpriteStoreManager& Store() { return SpriteStoreManager::Instance(); }

    const std::map<std::string, std::string> files{
        {"Images/Reward/Credits.png", PngOf(Picture(4, 4, kRed))},
        {"Images/Tags/New.png", PngOf(Picture(5, 5, kRed))}};
    const std::string folder = testing::TempDir() + "pictures";
    const TestServer server{folder, folder};
    std::vector<std::string> arrived;
};

TEST_F(SpriteStore, DownloadsAPictureOnceAndKeepsItOnDisk) {
    // Apart from the plain first key, these would be trouble as file names: one climbs out of the
    // folder, one is full of slashes and a question mark, one is not ASCII and one names the
    // folder itself.
    for (const std::string key : {"fb_17", "../../outside", "https://a.b/c?d=1", "\xC3\xA9", "."}) {
        EXPECT_EQ(Store().GetSprite(key), "");
        Download(key, "");
        EXPECT_TRUE(arrived.empty());
        Download(key, "none.png");
        Download(key, "damaged.png");
        EXPECT_TRUE(arrived.empty()) << "a failed download tells nobody";
        Download(key, "friend.png");
        // The exchange also empties the list, so the next key starts afresh. One entry means that
        // the failed tries before it left no callback waiting.
        EXPECT_EQ(std::exchange(arrived, {}), std::vector{key});
        EXPECT_EQ(world.atlas.Find(Store().GetSprite(key))->size, Vec2(8, 6));

        // Normalising resolves any ".." in the path, so a key like "../../outside" would show here
        // if it led out of the store's folder.
        EXPECT_EQ(
            std::filesystem::path(Store().GetPath(key)).lexically_normal().parent_path(), Store().GetDir());
        EXPECT_TRUE(std::filesystem::exists(Store().GetPath(key)));
        // Purging makes the store forget the picture in memory. The server can't deliver
        // "none.png", so the key can be reported only if the file on disk was used.
        Store().Purge();
        Download(key, "none.png"); // it is on disk
        EXPECT_EQ(std::exchange(arrived, {}), std::vector{key});
    }
    // Five keys make five files: no two keys share one, and the failed downloads left nothing
    // behind.
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(Store().GetDir()), {}), 5);
}

TEST_F(SpriteStore, ForgetsPicturesInANewSceneButThoseOnScreen) {
    Store().SetSprite("shown", Picture(8, 6, kRed));
    Store().SetSprite("hidden", Picture(8, 6, kRed));
    Image* image = Node::Create("image")->Add<Image>();
    image->GetNode().SetSize({100, 100});
    image->sprite = Store().GetSprite("shown");
    // The image has to be drawn before the scene event comes, since being on screen is what spares
    // its picture.
    world.Frame(0.1);
    world.screen.Capture();

    // With both files spoiled, a picture that was forgotten can't be loaded again. A name that is
    // still returned therefore comes from memory.
    for (const char* key : {"shown", "hidden"})
        ReplaceFile(Store().GetPath(key), "damaged");
    EXPECT_NE(Store().GetSprite("hidden"), "");
    TovrelEventManager::instance().Raise(EnterGameSceneEvent());
    EXPECT_EQ(Store().GetSprite("hidden"), "") << "a damaged file is none";
    EXPECT_NE(Store().GetSprite("shown"), "");
    // Once its image is gone, nothing holds the picture, and the next scene event drops it like
    // the other. The frame lets the removal take effect first.
    image->GetNode().Destroy();
    world.Frame(0.1);
    TovrelEventManager::instance().Raise(EnterMainMapSceneEvent());
    EXPECT_EQ(Store().GetSprite("shown"), "");
}

// Names are asked for without ".png" and come back unchanged if the content has the file. The
// second method joins folder and name, so "Images/Tags" and "New" give "Images/Tags/New". An empty
// folder or a missing file gives an empty string.
TEST_F(SpriteStore, KnowsWhatIsBuiltIn) {
    EXPECT_EQ(Store().GetSpriteInResources("Images/Reward/Credits"), "Images/Reward/Credits");
    EXPECT_EQ(Store().GetSpriteInResources("Images/Reward/None"), "");
    EXPECT_EQ(Store().GetSpriteInResources(""), "");
    EXPECT_EQ(Store().GetMultiSpriteInResources("Images/Tags", "New"), "Images/Tags/New");
    EXPECT_EQ(Store().GetMultiSpriteInResources("", "New"), "");
    EXPECT_EQ(Store().GetMultiSpriteInResources("Images/Tags", "Old"), "");
    EXPECT_EQ(world.content.Problems(), std::vector<std::string>()) << "a missing picture is no fault";
}

// The build puts them on the server, and tells the tables where.
TEST(LargeCards, LieWhereTheAlbumsLookForThem) {
    TestGame game;
    const TestServer server("", BUILD_FOLDER "/content/server");
    server.Connect(game.world);
    const auto builtIn = Content::From(Bundle::Open(BUILD_FOLDER "/content/resources.bundle"));
    const auto event = Content::From(Bundle::Open(BUILD_FOLDER "/content/server/events/Android/cardseason1"));
    // The event's bundle is asked first and the built-in one only where it has no such file, so a
    // table in the event's bundle wins over one of the same path.
    game.world.content.SetReader([&](const std::string& path) {
        const auto file = event(path);
        return file ? file : builtIn(path);
    });
    const auto season = game.world.content.Load<Sheet>("Excels/Activities/ActivitiesSetting_ZvsCard.tsv");
    const auto older = game.world.content.Load<Sheet>("Excels/Game/GameSetting_CollectCard.tsv");
    ASSERT_TRUE(season && older);

    std::set<std::string> keys;
    const std::string base = server.Address();
    for (std::size_t row = 0; row < season->RowCount(); ++row) {
        // This stands before the skip below, so that the keys of all rows are compared although
        // only rows 0, 9, 18 and so on are fetched.
        keys.insert(season->Get<std::string>(row, "Md5"));
        if (row % 9 != 0)
            continue;
        const std::string url = ServerConfig::ZvsCardURL() + season->Get<std::string>(row, "Url");
        // Cutting one character less than the base leaves its final slash in place, so the server
        // is asked for a path that starts with "/". A PNG file begins with byte 0x89 and the
        // letters PNG, which an error page would not.
        EXPECT_TRUE(server.Get(url.substr(base.size() - 1)).starts_with("\x89PNG")) << url;
    }
    // A set drops duplicates, so two cards with the same key would make it smaller than the table.
    EXPECT_EQ(keys.size(), season->RowCount()) << "each card has a picture of its own";

    SpriteStoreManager& store = SpriteStoreManager::Instance();
    for (std::size_t row = 0; row < older->RowCount(); row += 9) {
        const std::string key = "CC_" + older->Get<std::string>(row, "SpriteName");
        store.DownloadSprite(
            key, ServerConfig::CollectCardURL() + older->Get<std::string>(row, "RemoteImage"));
        // No callback is passed here, so the test polls until the store has a name for the key.
        WaitFor([&] { return !store.GetSprite(key).empty(); }, 0.05);
        EXPECT_EQ(game.world.atlas.Find(store.GetSprite(key))->size, Vec2(720, 960));
    }
}

struct TextureLoaders : testing::Test, TestGame {
    TextureLoaders() { world.content.SetReader(ReadFrom(files)); }
    Image* Show(const std::string& view) {
        Image* image = Instantiate(view)->Get<Image>();
        image->GetNode().SetSize({1920, 1080});
        return image;
    }
    // The argument is put between the braces of the loader's settings, and the three closing
    // braces end the loader, the components and the view. An empty argument gives a loader without
    // files.
    static std::string View(const std::string& loader) {
        return R"({"components": {"Image": {}, "TextureLoader": {)" + loader + "}}}";
    }

    // The masks show that opacity is read from red: "white" has 255 in red and 0 in green and
    // blue, "black" the reverse, and both are opaque themselves. Reading another channel would
    // swap the results or make them equal.
    const std::map<std::string, std::string> files{
        {"rgb", PngOf(Picture(4, 4, kRed))},
        {"white", PngOf(Picture(4, 4, {255, 0, 0, 255}))},
        {"black", PngOf(Picture(4, 4, {0, 255, 255, 255}))},
        {"wide", PngOf(Picture(8, 4))},
        {"Plain.json", View(R"("m_RGBBytesFile": "rgb")")},
        {"Solid.json", View(R"("m_RGBBytesFile": "rgb", "m_AlphaBytesFile": "white")")},
        {"Clear.json", View(R"("m_RGBBytesFile": "rgb", "m_AlphaBytesFile": "black")")},
        {"Wide.json", View(R"("m_RGBBytesFile": "rgb", "m_AlphaBytesFile": "wide")")},
        {"Empty.json", View("")}};
};

TEST_F(TextureLoaders, TakeTransparencyFromTheMask) {
    // The view is destroyed and a frame played before the colour is returned, so that it can't
    // cover the next one.
    const auto colorOf = [&](const std::string& view) {
        Image* image = Show(view);
        world.Frame(0.1);
        const Picture screen = world.screen.Capture();
        image->GetNode().Destroy();
        world.Frame(0.1);
        return screen.At(screen.width / 2, screen.height / 2);
    };
    EXPECT_EQ(colorOf("Plain.json"), kRed);
    EXPECT_EQ(colorOf("Solid.json"), kRed);
    // A mask of 0 hides the red picture, and the black background is left.
    EXPECT_EQ(colorOf("Clear.json"), (Color{0, 0, 0, 255}));
}

TEST_F(TextureLoaders, ShareAPictureThatGoesWithTheLastOfThem) {
    Image* first = Show("Plain.json");
    Image* second = Show("Plain.json");
    Image* masked = Show("Solid.json");
    EXPECT_EQ(first->sprite, second->sprite);
    EXPECT_NE(first->sprite, masked->sprite);
    const std::string shared = first->sprite;
    // The first has a mask of 8 by 4 for a picture of 4 by 4, the second names no file. Both leave
    // the image without a sprite.
    for (const char* faulty : {"Wide.json", "Empty.json"}) {
        Image* image = Show(faulty);
        EXPECT_EQ(image->sprite, "");
        image->GetNode().Destroy();
    }
    first->GetNode().Destroy();
    world.Frame(0.1);
    // The second image still uses the shared picture, so it outlives the first. The masked one has
    // an entry of its own and stays when the shared one goes.
    EXPECT_TRUE(world.atlas.Exists(shared));
    second->GetNode().Destroy();
    world.Frame(0.1);
    EXPECT_FALSE(world.atlas.Exists(shared));
    EXPECT_TRUE(world.atlas.Exists(masked->sprite));
}

} // namespace
