// The content compiler with small content of its own, and the game with what comes out.
#include "config/Sheet.h"
#include "engine/core/Bundle.h"
#include "engine/core/Files.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "tools/content/Build.h"
#include "tools/content/BundleList.h"
#include "tools/content/Check.h"
#include "tools/content/Files.h"
#include "tools/content/MachineParts.h"
#include "utility/EncryptUtility.h"
#include "utility/RTPEncrypter.h"

#include <gtest/gtest.h>

#include <filesystem>

namespace fs = std::filesystem;
using engine::Bundle;

namespace {

// A small project of its own for each test, in a folder named after the test. The constructor
// deletes that folder first, so nothing from an earlier run is taken for fresh output; the folder
// stays after the test.
struct ContentTool : testing::Test {
    ContentTool() {
        fs::remove_all(folder);
        // The star stands for the same word in a sheet and in the sheet it refers to: Lost_Shop
        // looks for its prizes in Lost_Prize. An empty cell refers to nothing, so Ship may end
        // after its credits.
        Write("schema.txt", R"(
            [Game/*_Prize]
            name    string
            credits int
            next    string -> Prize.name
            [Game/*_Shop]
            prize   string -> Prize.name
            second  string -> Prize.name)");
        Write("workbooks/Game/Test_Prize.tsv", "name\tcredits\tnext\nCar\t5\tShip\nShip\t7\n");
        Write("views/Start.json", R"({ "name": "Start", "children": [ { "name": "Frame" } ] })");
    }

    void Write(const std::string& file, const std::string& text) {
        content::WriteFile(folders.content + "/" + file, text);
    }

    // Reports problems as a failed expectation but goes on, and lets exceptions of the build
    // through, which PacksWhatHasChanged relies on. The result is the main bundle, opened anew
    // from the disk.
    std::shared_ptr<const Bundle> Build() {
        std::vector<std::string> problems;
        content::Build(folders, out, problems);
        EXPECT_EQ(problems, std::vector<std::string>());
        return Open("resources.bundle");
    }

    std::shared_ptr<const Bundle> Open(const std::string& file) { return Bundle::Open(out + "/" + file); }
    std::string Read(const std::string& file) {
        return engine::ReadFile(out + "/" + file).value_or("missing");
    }

    // The project may lie anywhere, also below a folder named like one of its own.
    const std::string folder = BUILD_FOLDER "/test-content/" +
        std::string(testing::UnitTest::GetInstance()->current_test_info()->name()) + "/views";
    const std::string out = folder + "/out";
    // The second path is the program's own source tree and not the test's, since some checks
    // compare the content with the code, such as with AllMachineNames in CoreDefine.h.
    const content::Folders folders{folder + "/content", SOURCE_FOLDER, folder + "/made"};
};

TEST_F(ContentTool, NamesEveryMistakeAndTheGameStartsAllTheSame) {
    // The fixture's project has no mistakes, so whatever is reported below comes from the files
    // written after this line.
    EXPECT_EQ(content::Check(folders), std::vector<std::string>());

    Write("views/Start.json", R"({ "name": "Start", "components": {
        "Image": { "sprite": "Images/UI/coim" },
        "AudioSource": { "clip": "Audio/Sound/Clack" },
        "ScrollView": { "content": "Frmae" },
        "Buton": {} },
        "children": [ { "name": "Frame" } ] })");
    // Takes Start.json as its template. The list below has no line for Outer.json, so mistakes in
    // a template count once, at their source.
    Write("views/Outer.json", R"({ "children": [ { "name": "Start", "template": "Start.json" } ] })");
    Write("views/notes.md", "");
    Write("views/.Start.json.swp", "an open editor");
    Write("clips/Start.anim.json", "{");
    Write("clips/start.anim.json", R"({ "clips": {} })");
    Write("workbooks/Game/Test_Prize.tsv", "name\tcredits\tnext\nCar\t5\tShip\nPlane\t7\tBoat\n");
    Write("workbooks/Game/Bad_Prize.tsv", "credits\tnext\nx5\n");
    // Bad_Prize has no name column to look in; that is reported there and brings no further line
    // for this sheet. Lost_Shop has two columns that refer to the missing Lost_Prize, and gets one
    // line for both.
    Write("workbooks/Game/Bad_Shop.tsv", "prize\tsecond\nCar\tCar\n");
    Write("workbooks/Game/Lost_Shop.tsv", "prize\tsecond\nCar\tCar\n");
    Write("workbooks/Game/Test_Other.tsv", "name\n");
    Write("bundles.json", R"({ "builtin": [],
        "events": { "easter": ["Events/Easter/*"], "egg hunt": ["*"], "@2": ["@"], "": ["*"] },
        "updates": { "tables": ["Excels/*"] }, "updateVersion": "3.44.1" })");
    const char* expected[] = {
        "Audio/Sound/Clack.ogg: there is no such file",
        "bundles.json: \"\": names have only",
        "bundles.json: \"@2\": names have only",
        "bundles.json: \"egg hunt\": names have only",
        "bundles.json: easter: no other resource fits Events/Easter/*",
        "bundles.json: there is no such key: builtin",
        "bundles.json: updateVersion: \"3.44.1\" is no update",
        "clips/Start.anim.json: parse error at line 1",
        "clips/start.anim.json: ",
        "views/Start.json: Start: AudioSource: there is no sound \"Audio/Sound/Clack\"",
        "views/Start.json: Start: Buton: no such component class",
        "views/Start.json: Start: Image: there is no picture \"Images/UI/coim\"",
        "views/Start.json: Start: ScrollView.content: there is no node \"Frmae\"",
        "views/notes.md: this folder is for .json files",
        "workbooks/Game/Bad_Prize.tsv:1: name: this column is missing",
        "workbooks/Game/Bad_Prize.tsv:2: credits: \"x5\" is not a whole number",
        "workbooks/Game/Lost_Shop.tsv: refers to Game/Lost_Prize, which is missing",
        "workbooks/Game/Test_Other.tsv: the schema has no such sheet",
        "workbooks/Game/Test_Prize.tsv:2: next: there is no \"Ship\" in Prize.name",
        "workbooks/Game/Test_Prize.tsv:3: next: there is no \"Boat\" in Prize.name",
    };
    const std::vector<std::string> problems = content::Check(folders);
    for (const char* mistake : expected) {
        // The expected texts may be just a part of a message, so this shows that none is lacking;
        // the comparison of the sizes afterwards shows that there is no message beyond them.
        EXPECT_TRUE(std::any_of(problems.begin(), problems.end(), [&](const std::string& problem) {
            return problem.find(mistake) != problem.npos;
        })) << mistake;
    }
    EXPECT_EQ(problems.size(), std::size(expected)) << testing::PrintToString(problems);

    std::vector<std::string> told;
    content::Build(folders, out, told);
    EXPECT_FALSE(fs::exists(out)) << "players get no tables with mistakes";
    EXPECT_FALSE(told.empty());
    engine::World world;
    // No bundle was made, so the game reads the assets as FindAssets lists them, mistakes
    // included. The view must still come up with its child and be drawn.
    world.content.SetReader(content::ReaderOf(content::FindAssets(folders, told)));
    engine::Node* start = engine::Instantiate("Start.json");
    ASSERT_TRUE(start && start->Find("Frame"));
    world.Frame(1);
    world.screen.Capture();
    const std::size_t before = world.content.Problems().size();
    EXPECT_FALSE(world.content.Load<Sheet>("Excels/Game/Bad_Prize.tsv"));
    EXPECT_FALSE(world.content.Load<Sheet>("Excels/Game/Bad_Prize.tsv"));
    EXPECT_EQ(world.content.Problems().size(), before + 1) << "one line in the log, not one each time";
    // Its mistakes are in the references alone. Columns and numbers are right, so the sheet loads,
    // while Bad_Prize with its missing column and "x5" doesn't.
    EXPECT_TRUE(world.content.Load<Sheet>("Excels/Game/Test_Prize.tsv"));
}

TEST_F(ContentTool, MakesFirstWhatANewGameBeginsWith) {
    Write("art/Machines/M1.json", R"({ "Sign": "window" })");
    Write("art/Machines/M2.json", R"({ "Sign": "window", "Lamp": "window" })");
    Write("art/UI.json", R"({ "Frame": "window" })");
    Write("art/Large/Album.json", R"({ "Card": "window" })");
    Write("art/Faces.json", R"({ "Ann": "window" })");
    // @ stands for a machine's name, so M2's pictures Sign and Lamp go into its download. Lamp is
    // named in builtIn as well and belongs to both, which makes it the one picture of M2 that the
    // first build needs.
    Write("bundles.json", R"({ "machineResources": ["Images/*/@/*"], "machines": ["M1", "M2"],
        "cards": ["Images/Large/*"], "files": { "some/faces": ["Images/Faces/*"] },
        "firstMachines": ["M1"], "builtIn": ["Images/Machines/M2/Lamp.png"] })");
    const std::string first = "server/machines/Android/M1/1/M1", later = "server/machines/Android/M2/1/M2";

    content::BuildFirst(folders, out);
    EXPECT_TRUE(content::HasFirst(out));
    const std::string builtIn = Read("resources.bundle");
    EXPECT_TRUE(Open("resources.bundle")->Read("Images/Machines/M2/Lamp.png"));
    EXPECT_TRUE(Open(first));
    EXPECT_FALSE(fs::exists(out + "/" + later)) << "not even with the lamp alone";
    // Cards are laid out under lower-case names, Album/Card as album/card.png, while Ann.png keeps
    // its case below the folder that the key in files names.
    const std::string card = out + "/server/cards/album/card.png";
    const std::string face = out + "/server/some/faces/Ann.png";
    EXPECT_FALSE(fs::exists(card) || fs::exists(face));

    Build();
    EXPECT_FALSE(content::HasFirst(out));
    // The full build must give the same bytes as the first one: it adds the downloads but may not
    // change what the game has begun with.
    EXPECT_EQ(Read("resources.bundle"), builtIn);
    EXPECT_TRUE(fs::exists(card) && fs::exists(face));
    EXPECT_FALSE(Open("resources.bundle")->Read("Images/Faces/Ann.png"));
    ASSERT_TRUE(Open(later));
    EXPECT_TRUE(Open(later)->Read("Images/Machines/M2/Sign.png"));
}

TEST_F(ContentTool, NamesWhatAMachineShowsAndNobodyHasMade) {
    Write("schema.txt", "[Machine/*_Basic]\nkey string\nval string");
    Write("views/Scenes/Game.json", "{}");
    Write("views/Effect/Prefab/M1/FX_Wave.json", "{}");
    Write("sound/reels.sounds", "[levels]\neffect = -21\n[Clack]\nmake noise dur=0.1 f=700 q=2\n");
    // WheelPrefabNameDict holds pairs of a number and a view: Start.json is there, Wheel.json
    // isn't. The effect is found with M1/ before its name and without. SpinReelSoundNumber 1 asks
    // for M1_SpinReel1.ogg, and ReelCount names no resource.
    Write(
        "workbooks/Machine/M1_Basic.tsv",
        "key\tval\nStartEffect\tM1/FX_Wave\nMeshLightEffect\tFX_Wave\nWheelPrefabNameDict\t1,Wheel,2,Start\n"
        "ReelSkin\tM1/Reel\nHypeAudios\tHush\nRespinAudio\tClack\nSpinReelSoundNumber\t1\nChangeAnim\tChange\n"
        "ReelCount\t3\n");
    std::string missing;
    for (const std::string& problem : content::Check(folders)) {
        for (const std::string told : {"there is no ", "AudioType has no "}) {
            if (const std::size_t begin = problem.find(told); begin != problem.npos)
                missing += problem.substr(begin + told.size()) + " ";
        }
    }
    // Clack stands last and comes from the second phrase: its sound can be made from reels.sounds,
    // so no file is missing, but AudioType has no such entry.
    EXPECT_EQ(
        missing,
        "Wheel.json Images/Machines/M1/Reel.png Audio/Sound/Hush.ogg Audio/Sound/M1_SpinReel1.ogg "
        "Effect/Anim/Change.anim.json Clack ");
}

TEST_F(ContentTool, NamesViewsThatTheScheduleMixesUp) {
    const std::string schedule = "workbooks/Activities/ActivitiesSetting_Activity.tsv";
    Write("schema.txt", R"(
        enum ActivityType = Discount = 3, CollectCard = 7, Charge = 19
        [Activities/ActivitiesSetting_Activity]
        Type        ActivityType
        PopWindow   string
        Billboard   string
        CloseWindow string
        Prefab      string
        Param       string
        BundleName  string)");
    Write("views/Scenes/MainMapNew.json", "{}");
    Write("views/Activities/fair1/Window.json", R"({ "components": { "DiscountPopView": {} } })");
    Write("views/Activities/fair1/Game.json", R"({ "components": { "PropsPrimaryView": {} } })");
    Write("views/Activities/fair1/Board.json", R"({ "components": { "DiscountBillboard": {} } })");
    Write("views/Activities/fair1/Cards.json", R"({ "components": { "CollectCardStoreExtra": {} } })");
    const auto check = [&](const std::string& rows) { // what it says of views
        const std::string columns = "Type\tPopWindow\tBillboard\tCloseWindow\tPrefab\tParam\tBundleName\n";
        Write(schedule, columns + rows);
        std::vector<std::string> problems;
        const content::Assets assets = content::FindAssets(folders, problems);
        std::string told;
        // Keeps just the messages that name a view, and cuts off all up to and including ".tsv:",
        // which is five characters long. What remains starts with the row, where 1 is the header.
        for (const std::string& problem : content::CheckTables(folders, assets)) {
            if (problem.ends_with(".json") || problem.find(".json ") != problem.npos)
                told += problem.substr(problem.find(".tsv:") + 5) + '\n';
        }
        return told;
    };
    // What must pass: Charge may have Lost under Prefab and Param, as these name no view for that
    // type, and a row may be empty after its type. For Discount the Param is a view, and Cards
    // exists.
    EXPECT_EQ(
        check("Charge\tWindow\tBoard\tWindow\tLost\tLost\tfair1\nCharge\nDiscount\t\t\t\t\tCards\tfair1\n"
              "CollectCard\t\t\t\tCards\tBoard\tfair1\n"),
        "");
    // A popup and a billboard have changed places in row 2. Row 5 has no BundleName, which leaves
    // the path with two slashes. Board under CollectCard is wrong as Prefab but passes as Param.
    // Game.json exists, but its component, PropsPrimaryView, isn't one that opens on its own.
    EXPECT_EQ(
        check("Charge\tBoard\tWindow\tLost\t\t\tfair1\nDiscount\t\t\t\t\tLost\tfair1\n"
              "CollectCard\t\t\t\tBoard\tBoard\tfair1\nCharge\t\tBoard\nCharge\tGame\t\t\t\t\tfair1\n"),
        "2: PopWindow: Activities/fair1/Board.json is no PopUpControler\n"
        "2: Billboard: Activities/fair1/Window.json is no BillBoardBase\n"
        "2: CloseWindow: there is no Activities/fair1/Lost.json\n"
        "3: Param: there is no Activities/fair1/Lost.json\n"
        "4: Prefab: Activities/fair1/Board.json is no CollectCardStoreExtra\n"
        "5: Billboard: there is no Activities//Board.json\n"
        "6: PopWindow: Activities/fair1/Game.json shows nothing by itself\n");
}

TEST_F(ContentTool, NamesEachPartThatAMachineLacks) {
    const std::string lobby = "workbooks/Game/GameSetting_MachineUnlockSetting.tsv";
    const std::string texts = "workbooks/Localization/Localization_Content.tsv";
    Write("schema.txt", R"(
        enum MapMachineType = Normal, Tiny, Vip
        [Game/GameSetting_MachineUnlockSetting]
        Key            string
        MapMachineType MapMachineType
        [Localization/Localization_Content]
        Key string
        [Machine/*_Basic]
        key string
        val string)");
    Write(lobby, "Key\tMapMachineType\nM1\tNormal\nM2\tTiny\n");
    Write(texts, "Key\nstart_M1\n");
    // M1 is Normal and needs a big picture and a board; M2 is Tiny and needs a small one and a
    // board. Neither a row in the lobby's table nor M2_big makes M2 count as begun.
    Write("art/Lobby.json", R"({ "M1_big": "window", "M1_board": "window", "M2_big": "window" })");
    Write("art/Machines/M1.json", R"({ "Reel": "window" })");
    Write("bundles.json", R"({ "machineResources": ["Images/*/@/*"], "machines": ["M1"] })");
    Write("views/Scenes/Game.json", "{}");
    Write("workbooks/Machine/M1_Basic.tsv", "key\tval\nSmallGameTypes\tWheel\n");
    Write("workbooks/Machine/M1_Payout.tsv", "id\n");
    const auto missing = [&] {
        std::vector<std::string> problems;
        const content::Assets assets = content::FindAssets(folders, problems);
        const content::BundleList bundles =
            content::ReadBundleList(folders.content + "/bundles.json", assets, problems);
        return content::FindMissingParts(folders, assets, bundles);
    };
    EXPECT_EQ(missing(), std::vector<std::string>()) << "M1 is complete, and nobody has begun M2";

    // Two ways to begin a machine: pictures alone for M105, a workbook for M2. Without a row in
    // the lobby's table M105 is asked for the big picture, as a Normal one would be. TapBox among
    // M2's small games adds a text to the list, tapbox_M2, which Wheel didn't for M1.
    Write("art/Machines/M105.json", R"({ "Reel": "window" })");
    Write("workbooks/Machine/M2_Basic.tsv", "key\tval\nSmallGameTypes\tTapBox\nTapBoxWinRatios\t2,5\n");
    std::vector<std::string> expected = {
        "workbooks/Machine/M105_Basic.tsv: there is no such file",
        "workbooks/Machine/M105_Payout.tsv: there is no such file",
        lobby + ": there is no row for M105",
        "art/Lobby.json: there is no M105_big",
        "art/Lobby.json: there is no M105_board",
        "bundles.json: there is no download of M105 among the machines",
        "workbooks/Machine/M2_Payout.tsv: there is no such file",
        "art/Lobby.json: there is no M2_small",
        "art/Lobby.json: there is no M2_board",
        texts + ": there is no start_M2",
        texts + ": there is no tapbox_M2",
        "bundles.json: there is no download of M2 among the machines"};
    for (std::string& problem : expected)
        problem = folders.content + "/" + problem;
    // This path starts at the source tree, not at the content folder, so it joins the list after
    // the loop has put that folder before the others. It also has to come first, as the order is
    // compared.
    expected.insert(expected.begin(), "src/core/spin/CoreDefine.h: AllMachineNames has no M105");
    EXPECT_EQ(missing(), expected);
}

TEST_F(ContentTool, PacksWhatHasChanged) {
    Write("texts/versionCode.txt", "12");
    const auto first = Build();
    ASSERT_TRUE(first);
    EXPECT_EQ(first->Read("versionCode.txt"), "12");
    const std::string bytes = Read("resources.bundle"), workbook = out + "/packaged/test_excel";

    const auto time = fs::last_write_time(workbook);
    fs::remove(folders.content + "/texts/versionCode.txt");
    EXPECT_EQ(Build()->Read("versionCode.txt"), std::nullopt);
    EXPECT_EQ(fs::last_write_time(workbook), time) << "nothing in it has changed";

    Write("texts/versionCode.txt", "12");
    Build();
    EXPECT_EQ(Read("resources.bundle"), bytes);

    // A build that breaks off after its first bundle, and a designer who takes the change back.
    const std::string table = folders.content + "/workbooks/Game/Test_Prize.tsv";
    const std::string text = engine::ReadFile(table).value();
    const auto written = fs::last_write_time(table);
    Write("workbooks/Game/Test_Prize.tsv", "name\tcredits\tnext\n");
    // A folder in the place of the temporary file keeps test_excel from being written, so the
    // build throws when resources.bundle already holds the shortened table.
    fs::create_directory(workbook + ".new");
    EXPECT_THROW(Build(), std::runtime_error);
    fs::remove(workbook + ".new");
    Write("workbooks/Game/Test_Prize.tsv", text);
    // With its old text and its old time the table looks as if nothing had happened. The build
    // must still notice that resources.bundle is out of step and write it again.
    fs::last_write_time(table, written);
    Build();
    EXPECT_EQ(Read("resources.bundle"), bytes);

    Write("workbooks/Game/Test_Prize.tsv", "name\tcredits\tnext\n");
    Build();
    const auto tables = Bundle::Open("test", EncryptUtility::AES_Decrypt(Read("packaged/test_excel")));
    ASSERT_TRUE(tables);
    EXPECT_EQ(tables->Read("Excels/Game/Test_Prize.tsv"), "name\tcredits\tnext\n");

    fs::remove_all(folders.content + "/workbooks");
    Build();
    EXPECT_FALSE(fs::exists(out + "/packaged"));
}

TEST_F(ContentTool, ScramblesWhatPlayersShallNotRead) {
    // A type after val: and a key, as in val:Limit, holds for rows with that key alone. Name's 30
    // stays readable text, Limit's is scrambled.
    Write("schema.txt", R"(
        [Core/*_Pool]
        id   int
        rtp  float 0..2 scrambled
        bets long       scrambled
        [Core/*_Lucky]
        key        string
        val        string
        val:Limit  int scrambled)");
    fs::remove_all(folders.content + "/workbooks");
    // What a spreadsheet may leave behind: a byte order mark, carriage returns, columns in another
    // order than in the schema, a row that ends early, and two rows without any text. Two rows
    // must remain.
    Write(
        "workbooks/Core/Test_Pool.tsv", "\uFEFFrtp\tid\tbets\r\n0.95\t7\t5000000000\r\n1.5\r\n\t\t\r\n\r\n");
    Write("workbooks/Core/Test_Lucky.tsv", "key\tval\nName\t30\nLimit\t30\nLimit\n");
    EXPECT_EQ(content::Check(folders), std::vector<std::string>());
    engine::Content game;
    game.SetReader(engine::Content::From(Build()));
    const auto pool = game.Load<Sheet>("Excels/Core/Test_Pool.tsv");
    const auto lucky = game.Load<Sheet>("Excels/Core/Test_Lucky.tsv");
    ASSERT_TRUE(pool && lucky) << game.Problems().front();
    EXPECT_EQ(pool->RowCount(), 2u) << "as in the table of the designers";
    EXPECT_EQ(pool->Get<int>(0, "id"), 7);
    EXPECT_EQ(RTPEncrypter::DecryptConfigFloat(pool->Get<int>(0, "rtp")), 0.95f);
    // Five thousand million doesn't fit into 32 bits, so this shows that the value keeps all its
    // 64 bits on the way.
    EXPECT_EQ(RTPEncrypter::DecryptConfigLong(pool->Get<std::int64_t>(0, "bets")), 5'000'000'000);
    EXPECT_EQ(RTPEncrypter::DecryptConfigLong(pool->Get<std::int64_t>(1, "bets")), 0) << "an empty cell";
    EXPECT_EQ(lucky->Get<std::string>(0, "val"), "30");
    EXPECT_EQ(RTPEncrypter::DecryptConfigInt(std::stoi(lucky->Get<std::string>(1, "val"))), 30);
    // Unlike the empty cell of bets, which reads as a scrambled 0, an empty val stays empty, so
    // that the game can tell it from a zero.
    EXPECT_EQ(lucky->Get<std::string>(2, "val"), "") << "the game has a default";

    Write("workbooks/Core/Test_Pool.tsv", "id\trtp\tbets\n7x\t0.95\t1\n8\t2.5\t1x\n");
    const std::vector<std::string> problems = content::Check(folders);
    const std::string file = "workbooks/Core/Test_Pool.tsv";
    ASSERT_EQ(problems.size(), 3u) << testing::PrintToString(problems);
    EXPECT_NE(problems[0].find(file + ":3: rtp: \"2.5\" is outside"), std::string::npos) << problems[0];
    EXPECT_NE(problems[1].find(file + ":3: bets: \"1x\" is not"), std::string::npos) << problems[1];
    EXPECT_NE(problems[2].find(file + ":2: id: \"7x\" is not"), std::string::npos) << problems[2];
}

TEST_F(ContentTool, LaysDownloadsOutAsTheGameAsksForThem) {
    Write("schema.txt", "[Game/GameSetting_RemoteMachineVersion]\nMachine string\nVersion int\n");
    fs::remove_all(folders.content + "/workbooks");
    Write("workbooks/Game/GameSetting_RemoteMachineVersion.tsv", "Machine\tVersion\nM7\t3\n");
    for (const char* text : {"M7/Story", "M8/Story", "Easter/Egg", "Easter/Greeting"})
        Write("texts/" + std::string(text) + ".txt", text);
    // M7/Story.txt goes into M7's download and Easter/Egg.txt into that of easter. What a download
    // takes leaves the main bundle, unless builtIn names it too, as it does for M8's story and the
    // egg. Greeting fits both events.
    Write("bundles.json", R"({ // a comment
        "machineResources": ["@/*"], "machines": ["M7", "M8"],
        "events": { "easter": ["Easter/*"], "new_activitysetting": ["*/Greeting.txt"] },
        "updateVersion": "3.43.1", "updates": { "tables": ["Excels/Game/*"] }, "builtIn": ["M8/*", "*/Egg.txt"] })");
    const std::vector<std::string> builtIn = Build()->Names();
    // Binary search relies on Names giving the names in sorted order.
    const auto isBuiltIn = [&](const char* name) {
        return std::binary_search(builtIn.begin(), builtIn.end(), name);
    };
    EXPECT_FALSE(isBuiltIn("M7/Story.txt") || isBuiltIn("Easter/Greeting.txt"));
    EXPECT_TRUE(isBuiltIn("M8/Story.txt") && isBuiltIn("Easter/Egg.txt"));
    EXPECT_TRUE(isBuiltIn("Excels/Game/GameSetting_RemoteMachineVersion.tsv"));

    // The path holds the version, 3 from the table's row for M7. M8 has no row and gets 1.
    EXPECT_EQ(Open("server/machines/Android/M7/3/M7")->Names(), std::vector<std::string>{"M7/Story.txt"});
    EXPECT_TRUE(Read("server/machines/Android/M7/3/M7_version").starts_with("3\n"));
    EXPECT_TRUE(Open("server/machines/Android/M8/1/M8"));
    EXPECT_EQ(Open("server/events/Android/easter")->Read("Easter/Egg.txt"), "Easter/Egg");
    // This bundle lists another event's bundle together with the SHA-256 of its file, here one
    // line for easter.
    EXPECT_EQ(
        Open("server/events/Android/new_activitysetting")->Read("EventBundles.txt"),
        "easter " + EncryptUtility::GetSha256Text(Read("server/events/Android/easter")) + "\n");

    EXPECT_EQ(Read("server/updates/version"), "3.43.1\n");
    // The update 3.43.1 lies in a folder whose last number is 0, while the file version beside it
    // names the update itself.
    const auto info = Open("server/updates/3.43.0/Android/resourceinfo");
    ASSERT_TRUE(info && Open("server/updates/3.43.0/Android/tables"));
    // The map has names in lower case, with assets/resources/ in front and without .tsv, then a
    // comma and the bundle that holds the resource.
    EXPECT_EQ(
        info->Read("AssetMap.txt"), "assets/resources/excels/game/gamesetting_remotemachineversion,tables\n");
    EXPECT_TRUE(info->Read("BundleInfo.txt")->starts_with("3.43.1\ntables,"));
}

} // namespace
