/*
 * Checks how live updates are packed, downloaded, stored and chosen. Build packs a small source
 * folder in the way that players get it, once as built-in content and once as an update on a
 * server. The update then reaches LiveUpdateManager through Save, through a download or as files
 * written straight into data/LiveUpdate. Start opens the sources anew and reads what is stored
 * there. The later tests look at updates that must not count, in whole or in part, and at names
 * that would lead out of the folder.
 */
#include "assets/LiveUpdateManager.h"

#include "config/RemoteMachineVersionConfig.h"
#include "tables/ReelData.h"
#include "tests/TestServer.h"
#include "tests/assets/AssetGame.h"
#include "tools/content/Build.h"
#include "utility/EncryptUtility.h"

using engine::Bundle;

namespace {

struct LiveUpdates : AssetGame {
    // All content, packed as for players and downloads.
    void Build(const std::string& out) {
        std::vector<std::string> problems;
        content::Build({folder + "source", SOURCE_FOLDER, folder + "made"}, folder + out, problems);
        ASSERT_EQ(problems, std::vector<std::string>());
    }
    void WriteContent(const std::string& origin, int height) {
        Write("source/schema.txt", kSchema);
        Write("source/workbooks/Test/Places_Lucky.tsv", Table(origin));
        // The same number goes into a table and a picture, so a test can tell whether both come
        // from the same state.
        Write(
            "source/workbooks/Game/GameSetting_RemoteMachineVersion.tsv",
            "Machine\tVersion\nM7\t" + std::to_string(height) + "\n");
        Write(
            "source/art/UI.json",
            R"({ "go": { "button": "go", "height": )" + std::to_string(height) + " } }");
    }
    float HeightOfButton() {
        const auto button = AssetManager::Instance().LoadAsset<engine::Sprite>("Images/UI/go");
        // A missing picture gives 0, which the tests have to rule out before they compare heights.
        return button ? button->InnerSize().y : 0;
    }
};

TEST_F(LiveUpdates, BringTablesAndPictures) {
    WriteContent("old", 64);
    Build("content");
    Start();
    EXPECT_EQ(OriginOf("Lucky"), "old");
    EXPECT_EQ(RemoteMachineVersionConfig::Instance().GetVersion("M7"), 64);
    const float height = HeightOfButton();
    // With a height of 0 the comparison below would hold without any picture, since 0 times 1.5 is
    // 0 too.
    ASSERT_GT(height, 0);

    WriteContent("new", 96);
    Write("source/bundles.json", R"({ "updateVersion": "3.43.5",
        "updates": { "tables": ["Excels/*"], "pictures": ["Images/*"] } })");
    Build("update");
    const std::string served = "update/server/updates/3.43.0/Android/";
    // The server keeps both lists of an update, AssetMap.txt and BundleInfo.txt, in a bundle of
    // their own next to the others.
    const auto lists = Bundle::Open(folder + served + "resourceinfo");
    ASSERT_EQ(
        LiveUpdateManager::Instance().Save(
            *lists->Read("AssetMap.txt"),
            *lists->Read("BundleInfo.txt"),
            {{"tables", Read(served + "tables")}, {"pictures", Read(served + "pictures")}}),
        LiveUpdateSave::Done);
    // The first pass checks the running game right after Save, the second one after Start has read
    // the update from the store.
    for (const char* when : {"at once", "after the next start"}) {
        EXPECT_EQ(LiveUpdateManager::Instance().GetUsingResourceVersion(), "3.43.5") << when;
        EXPECT_EQ(OriginOf("Lucky"), "new") << when;
        EXPECT_EQ(RemoteMachineVersionConfig::Instance().GetVersion("M7"), 96) << when;
        EXPECT_EQ(
            AssetManager::Instance().GetSource("Excels/Test/Places_Lucky.tsv"),
            folder + "data/LiveUpdate/3.43.5/tables");
        // The source height went from 64 to 96, and 96 / 64 is 1.5.
        EXPECT_EQ(HeightOfButton(), height * 1.5f) << when;
        Start();
    }
}

TEST_F(LiveUpdates, ComeWholeFromTheServerOrNotAtAll) {
    using enum LiveUpdateState;
    WriteContent("old", 64);
    Build("content");
    Start();
    const std::string served = "update/server/updates/3.43.0/Android/";
    // The cases share one game and one data folder, so their order counts: nothing may be stored
    // until the first one that brings 3.43.1, and 3.43.2 then replaces it. A reply that can't be
    // read is a failure. One that can be read but offers nothing for this game, such as an update
    // for 3.44, is a success that changes nothing.
    const struct {
        const char *version, *damagedFile, *reply; // of the server, if it is not its own
        LiveUpdateState state;
        const char* origin;
    } cases[] = {
        {"", "", "", Success, "old"}, // there is none
        {"3.43.1", "tables", "", Fail, "old"},
        {"3.43.1", "resourceinfo", "", Fail, "old"},
        {"3.43.1", "", "nonsense", Fail, "old"},
        {"3.43.1",
         "",
         R"({"error": 0, "MainVersion": 3, "SubVersion": [], "BaseUrl": null})",
         Success,
         "old"},
        {"3.43.1",
         "",
         R"({"error": 0, "MainVersion": "3.44", "SubVersion": "1", "BaseUrl": "x"})",
         Success,
         "old"},
        {"3.43.1", "", "", Success, "3.43.1"},
        {"3.43.2", "", "", Success, "3.43.2"},
    };
    for (const auto& c : cases) {
        const std::string version = c.version;
        // Without a version nothing is packed, so the server has no update to offer.
        if (!version.empty()) {
            WriteContent(version, 64);
            Write(
                "source/bundles.json",
                R"({ "updates": { "tables": ["Excels/*"] }, "updateVersion": ")" + version + "\" }");
            Build("update");
        }
        // The damage comes after Build, so the lists still describe the whole file.
        if (*c.damagedFile)
            Write(served + c.damagedFile, "damaged");
        const TestServer server("", folder + "update/server");
        // Replaces the answer of the server about versions, while its files stay as they are.
        if (*c.reply)
            server.Control(server::Json{{"routes", {{"/get_version", {{"body", c.reply}}}}}}.dump());
        server.Connect(game->world);
        LiveUpdateManager& update = LiveUpdateManager::Instance();
        update.StartLiveUpdate();
        WaitFor([&] { return update.State() != Updating; }, 0.001);
        EXPECT_EQ(update.State(), c.state)
            << version << c.damagedFile << c.reply << (warnings.empty() ? "" : warnings.back());
        EXPECT_EQ(OriginOf("Lucky"), c.origin) << version << c.damagedFile << c.reply;
        if (*c.damagedFile)
            std::filesystem::remove_all(folder + "update"); // so that it is packed anew
    }
}

TEST_F(LiveUpdates, CountOnlyIfTheyFitTheApplication) {
    Write("content/resources.bundle", Bundle::Pack({{"Greeting.txt", "built in"}}));
    // The info starts with a line break because the loop puts the version in front of it, as its
    // first line.
    const std::string map = "assets/resources/greeting,texts\n", info = "\ntexts,\n";
    // The version that is reported and the content that is used are separate: 3.44.1 is reported
    // but belongs to another main version, so the built-in text is used. A version of a test group
    // goes before the one for everybody. Versions with a path in them count as none, although the
    // loop has written files where they lead.
    const struct {
        const char *liveUpdate, *abTest;
        const char *resourceVersion, *used;
    } cases[] = {
        {"", "", "3.43.0", "built in"},
        {"3.43.5", "", "3.43.5", "3.43.5"},
        {"3.43.5", "3.43.6.1", "3.43.6.1", "3.43.6.1"},
        {"3.44.1", "", "3.44.1", "built in"},
        {"3.43.0", "", "3.43.0", "built in"},
        {"3.43.5/../3.43.7", "", "3.43.0", "built in"},
        {"../../3.43.5", "", "3.43.0", "built in"},
    };
    for (const auto& c : cases) {
        for (const std::string version : {c.liveUpdate, c.abTest}) {
            Write("data/LiveUpdate/" + version + "/AssetMap.txt", map);
            Write("data/LiveUpdate/" + version + "/BundleInfo.txt", version + info);
            Write("data/LiveUpdate/" + version + "/texts", Bundle::Pack({{"Greeting.txt", version}}));
        }
        Write("data/LiveUpdate/LiveUpdateVersion", c.liveUpdate);
        Write("data/LiveUpdate/ABTestVersion", c.abTest);
        Start();
        EXPECT_EQ(LiveUpdateManager::Instance().GetResourceVersion(), c.resourceVersion);
        EXPECT_EQ(AssetManager::Instance().LoadAsset<TextAsset>("Greeting")->text, c.used)
            << c.resourceVersion;
    }
}

// An application that is newer than the update may not be able to read everything.
TEST_F(LiveUpdates, LeaveWhatDoesNotReadToOlderSources) {
    std::filesystem::create_directories(folder);
    // A link spares a copy of the content. Nothing may be written below content/ here, as it would
    // change the build itself. When the next test clears the folder, remove_all deletes the link
    // and not what it leads to.
    std::filesystem::create_directory_symlink(BUILD_FOLDER "/content", folder + "content");
    const auto builtIn = Bundle::Open(folder + "content/resources.bundle");
    // The first place with the text gets the change: RootRTPPoolId is followed by an x, which
    // spoils its value. Empty texts change nothing, yet CoreSetting_Misc and M1_Payout are left
    // out along with the spoiled table of the same workbook. The sheets of GameSetting are judged
    // one by one, so VIP counts although LevelConfig has lost its rows.
    const struct {
        const char *sheet, *text, *change; // no text: no row is left
        bool isUsed;
    } cases[] = {
        {"Core/CoreSetting_Lucky", "RootRTPPoolId\t", "RootRTPPoolId\tx", false},
        {"Core/CoreSetting_Misc", "", "", false}, // as a whole
        {"Game/GameSetting_LevelConfig", nullptr, "", false},
        {"Game/GameSetting_VIP", "", "", true},
        {"Machine/M1_Basic", "ReelCount\t", "ReelCount\tx", false},
        {"Machine/M1_Payout", "", "", false},
        {"Machine/M3_Payout", "", "", true},
        {"Machine/M7_Reel", "Pretzel\tBread\tPretzel\n", "", false},
    };
    std::map<std::string, std::string> files;
    std::string assetMap;
    for (const auto& c : cases) {
        const std::string path = "Excels/" + std::string(c.sheet) + ".tsv";
        std::string table = builtIn->Read(path).value();
        if (c.text)
            table.replace(table.find(c.text), std::string_view(c.text).size(), c.change);
        else
            table.resize(table.find('\n') + 1);
        files[path] = table;
        assetMap += AssetSources::GetPathInAssetBundle(path) + ",tables\n";
    }
    const std::string bundle = Bundle::Pack(files), update = "data/LiveUpdate/3.43.5/";
    Write(update + "AssetMap.txt", assetMap);
    Write(update + "BundleInfo.txt", "3.43.5\ntables," + EncryptUtility::GetSha256Text(bundle) + "\n");
    Write(update + "tables", bundle);
    Write("data/LiveUpdate/LiveUpdateVersion", "3.43.5");
    Start();
    for (const auto& c : cases) {
        const std::string source =
            AssetManager::Instance().GetSource("Excels/" + std::string(c.sheet) + ".tsv");
        EXPECT_EQ(source == folder + update + "tables", c.isUsed) << c.sheet << " comes from " << source;
    }
    // Six tables are left out but four warnings are expected, as many as there are tables with a
    // change; the two that only go along with another add none.
    EXPECT_EQ(warnings.size(), 4u) << testing::PrintToString(warnings);

    std::string damaged = bundle;
    // The checksum in BundleInfo.txt no longer fits, so the whole update is dropped and not only
    // one table. The version goes back to that of the application even though LiveUpdateVersion
    // still names 3.43.5.
    damaged[damaged.size() / 2] ^= 1;
    Write(update + "tables", damaged);
    Start();
    EXPECT_EQ(LiveUpdateManager::Instance().GetResourceVersion(), "3.43.0") << "so that it comes anew";
}

// Prepared stops would lie behind the end of a strip, or pay what nobody sees.
TEST_F(LiveUpdates, BringNoStripsWithoutTheirPreparedStops) {
    std::filesystem::create_directories(folder);
    std::filesystem::create_directory_symlink(BUILD_FOLDER "/content", folder + "content");
    Start();
    using Strip = std::vector<std::string>;
    // Only the last change, which is none, may be saved. It shows that the others are refused for
    // their strips and not for the way in which the table is written here.
    const std::pair<const char*, void (*)(Strip&)> changes[] = {
        {"shorter", [](Strip& strip) { strip.pop_back(); }},
        {"longer", [](Strip& strip) { strip.push_back(strip[1]); }},
        {"in another order", [](Strip& strip) { std::swap(strip[0], strip[1]); }},
        {"the same", [](Strip&) {}}};
    for (const std::string machine : {"M3", "M7", "M55", "M56"}) {
        const auto sheet = AssetManager::Instance().LoadExcelAsset<ReelSheet>("Machine/", machine, "Reel");
        const std::string path = "Excels/Machine/" + machine + "_Reel.tsv";
        for (const auto& [name, change] : changes) {
            Strip strips[3];
            for (const ReelData& row : sheet->DataArray) {
                for (int reel = 0; const auto symbol : {&ReelData::reel1, &ReelData::reel2, &ReelData::reel3})
                    strips[reel++].push_back(row.*symbol);
            }
            // Strips can differ in length, and shorter ones are filled up with empty cells.
            // Without this step, pop_back might remove such a cell instead of a symbol.
            for (Strip& strip : strips)
                std::erase(strip, "");
            change(strips[1]);
            std::string table = "id\treel1\treel2\treel3\n";
            // One row more than the sheet has, to make room if the longest strip gets another
            // symbol. Strips that have ended get empty cells again.
            for (std::size_t row = 0; row <= sheet->DataArray.size(); ++row) {
                table += std::to_string(row + 1);
                for (const Strip& strip : strips)
                    table += "\t" + (row < strip.size() ? strip[row] : "");
                table += "\n";
            }
            EXPECT_EQ(
                LiveUpdateManager::Instance().Save(
                    AssetSources::GetPathInAssetBundle(path) + ",tables\n",
                    "3.43.5\ntables,\n",
                    {{"tables", Bundle::Pack({{path, table}})}}),
                std::string(name) == "the same" ? LiveUpdateSave::Done : LiveUpdateSave::Refused)
                << machine << ": " << name << (warnings.empty() ? "" : warnings.back());
        }
    }
}

TEST_F(LiveUpdates, StayInTheirFolder) {
    Write("content/resources.bundle", Bundle::Pack({{"Greeting.txt", "built in"}}));
    // From data/LiveUpdate/3.43.5, the path ../../outside leads exactly to this file, so it could
    // be found if such names were followed.
    Write("data/outside", Bundle::Pack({{"Greeting.txt", "outside"}}));
    Start();
    LiveUpdateManager& update = LiveUpdateManager::Instance();
    const std::string bundle = Bundle::Pack({{"Greeting.txt", "new"}});
    using enum LiveUpdateSave;
    EXPECT_EQ(update.Save("", "../3.43.5\ntexts,", {{"texts", bundle}}), Refused);
    EXPECT_EQ(update.Save("", "3.43.5\ntexts,", {}), Refused) << "a bundle is missing";
    // A bundle of this name would take the place of the update's own list.
    EXPECT_EQ(update.Save("", "3.43.5\nAssetMap.txt,", {{"AssetMap.txt", bundle}}), Refused);
    // None of the refused updates may have left a folder behind.
    EXPECT_FALSE(update.HasResourceVersionFolder("3.43.*"));

    // Of these four lines only the one for farewell names a bundle of the update: the first leads
    // out of the folder, the third has no comma and the last names an unlisted bundle. One entry
    // is expected, and the line ends with a carriage return must not get into the names.
    const std::string map =
        "assets/resources/greeting,../../outside\r\nassets/resources/farewell,texts\r\nend\r\nx,y";
    ASSERT_EQ(
        update.Save(
            map, "3.43.5\r\n../../outside,0\r\ntexts,,1", {{"texts", bundle}, {"../../outside", "x"}}),
        Done);
    EXPECT_EQ(update.AssetMapDict().size(), 1u);
    EXPECT_EQ(update.GetBundleInfo().AssetBundleNames(), std::vector<std::string>{"texts"});
    // Save was given an x for this path; if it had been written, the file would no longer open as
    // a bundle.
    EXPECT_TRUE(Bundle::Open(folder + "data/outside"));
    // The line for greeting was dropped, so neither the file outside nor the new bundle provides
    // the text.
    EXPECT_EQ(AssetManager::Instance().LoadAsset<TextAsset>("Greeting")->text, "built in");
    EXPECT_TRUE(update.HasResourceVersionFolder("3.43.*"));
}

TEST_F(LiveUpdates, ForEverybodyEndThoseOfATestGroup) {
    Start();
    LiveUpdateManager& update = LiveUpdateManager::Instance();
    for (const char* version : {"3.43.5.1", "3.43.6", "3.43.6.2"}) {
        ASSERT_EQ(update.Save("", version, {}), LiveUpdateSave::Done);
        EXPECT_EQ(update.GetResourceVersion(), version);
    }
}

} // namespace
