/*
 * Runs the game against a local server and checks which content of events it uses: what is newly
 * downloaded, what is stored or what is built in. The tests write files under server/ for what can
 * be downloaded and under data/ for what earlier runs have stored. Restart begins a new run on the
 * same folders, so a test can change either side in between. Messages of ActivityAssetManager
 * collect in log, on which Download and some tests wait.
 */
#include "assets/ActivityAssetManager.h"

#include "config/ActivityConfig.h"
#include "config/MachineUnlockSettingConfig.h"
#include "tests/TestServer.h"
#include "tests/assets/AssetGame.h"
#include "utility/EncryptUtility.h"

using engine::Bundle;

namespace {

struct EventContent : AssetGame {
    EventContent() {
        const std::string schema = engine::ReadFile(SOURCE_FOLDER "/content/schema.txt").value();
        // The built-in schedule has ID 1, so any other ID in a test shows that the schedule came
        // from a download, be it of this run or of an earlier one.
        Write("content/resources.bundle", Bundle::Pack({{Schema::kPath, schema}, {kSheet, Schedule(1)}}));
        Restart();
    }

    // A new run of the game.
    void Restart() {
        // Start replaces the game and its world, so the server has to be connected and the
        // handlers have to be added after it, in each run.
        Start();
        server.Connect(game->world);
        ActivityAssetManager& events = ActivityAssetManager::Instance();
        events.DownloadAssetComplete.Add(
            &owner, [this](const std::string& name) { log += name + " is here "; });
        events.DownloadAssetFailed.Add(&owner, [this](const std::string& name) { log += name + " failed "; });
    }

    // A table with every column that ActivityData visits and a single row. Schedule(2) has 2 under
    // ID, Pass under Type and empty cells elsewhere, which also shows that empty cells can be
    // read.
    static std::string Schedule(int id) {
        ActivityData columns;
        std::string names, cells;
        ActivityData::Visit(columns, [&](const std::string& column, const auto&) {
            names += column + "\t";
            cells += (column == "ID" ? std::to_string(id) : column == "Type" ? "Pass" : "") + "\t";
        });
        return names + "\n" + cells + "\n";
    }
    int DownloadSchedule() {
        ActivityConfig& schedule = ActivityConfig::Instance();
        schedule.Init();
        PlayUntil([&] { return !schedule.ActivityDatas().empty(); });
        return schedule.ActivityDatas().at(0).ID;
    }
    // Waits for the first message and takes it out of the log, so that the next call waits for its
    // own. The log has to be empty before: a message that is left over would end the wait at once.
    std::string Download(const std::string& name, bool force = false) {
        ActivityAssetManager::Instance().StartDownloadAssetsBundle(name, force);
        PlayUntil([&] { return !log.empty(); });
        return std::exchange(log, "");
    }
    static void PlayUntil(const std::function<bool()>& isOver) { WaitFor(isOver, 0.001); }

    static constexpr const char* kSheet = "Excels/Activities/ActivitiesSetting_Activity.tsv";
    static constexpr const char* kEvents = "server/events/Android/";
    const TestServer server{"", folder + "server"};
    std::string log;
    engine::Object owner;
};

TEST_F(EventContent, BringsTheNewestScheduleThereIs) {
    EXPECT_EQ(DownloadSchedule(), 1); // the server has none, so the one that is built in counts
    const std::string setting = std::string(kEvents) + "new_activitysetting";
    Write(setting, Bundle::Pack({{kSheet, Schedule(2)}}));
    Restart();
    EXPECT_EQ(DownloadSchedule(), 2);
    Write(setting, "damaged");
    Restart();
    EXPECT_EQ(DownloadSchedule(), 2); // from the run before
    // Both are whole bundles with a table that can't be used: the first has a header line but no
    // row, the second has an ID that is no number. The schedule of an earlier run stays, and the
    // new file is marked as refused.
    for (const char* fault : {"ID\t2\n", "ID\n7x\n"}) {
        Write(setting, Bundle::Pack({{kSheet, fault}}));
        Restart();
        EXPECT_EQ(DownloadSchedule(), 2) << fault;
        EXPECT_TRUE(ActivityAssetManager::Instance().IsRefused("new_activitysetting"));
    }
}

TEST_F(EventContent, ComesOnceOrUntilItArrivesWhole) {
    ActivityAssetManager& events = ActivityAssetManager::Instance();
    const std::string charge = std::string(kEvents) + "charge1";
    const auto read = [] { return AssetManager::Instance().LoadAsset<TextAsset>("Charge/Story")->text; };
    EXPECT_EQ(Download("charge1"), "charge1 failed ");
    Write(charge, "damaged");
    EXPECT_EQ(Download("charge1"), "charge1 failed ");
    // A damaged download leaves nothing behind that counts as downloaded or can be loaded.
    EXPECT_FALSE(events.IsAssetsBundleDownloaded("charge1") || events.LoadActivityAssetBundle("charge1"));

    Write(charge, Bundle::Pack({{"Charge/Story.txt", "old"}}));
    EXPECT_EQ(Download("charge1"), "charge1 is here ");
    ASSERT_TRUE(events.LoadActivityAssetBundle("charge1"));
    EXPECT_EQ(read(), "old");

    Restart();
    Write(charge, Bundle::Pack({{"Charge/Story.txt", "new"}}));
    ActivityAssetManager::Instance().StartDownloadAssetsBundle("charge1"); // is here already
    // With force the bundle is fetched although one is stored, which is how the text gets from old
    // to new.
    EXPECT_EQ(Download("charge1", /*force=*/true), "charge1 is here ");
    ASSERT_TRUE(ActivityAssetManager::Instance().LoadActivityAssetBundle("charge1"));
    EXPECT_EQ(read(), "new");

    Restart();
    // This damages the stored copy and not the one on the server, so a download without force has
    // to bring it again.
    Write("data/ActivityAsset/charge1", "damaged");
    EXPECT_EQ(Download("charge1"), "charge1 is here ") << "it counts as missing";

    Restart();
    // The bundle itself opens here, but its table has an ID that is no number. That is enough to
    // fetch it again.
    Write("data/ActivityAsset/charge1", Bundle::Pack({{kSheet, "ID\n7x\n"}}));
    EXPECT_EQ(Download("charge1"), "charge1 is here ") << "as one that a newer game can't use any more";
}

// Two states of an event on the server, and a player who has the older one.
struct ChangedEvents : EventContent {
    // The order matters: the old state is downloaded before the new one is published, so each test
    // starts with old in the store and new on the server.
    ChangedEvents() {
        Publish("old");
        DownloadSchedule();
        Download("charge1");
        Publish("new");
    }
    // With the schedule that names them.
    void Publish(const std::string& story) {
        const std::string charge = Bundle::Pack({{"Charge/Story.txt", story}});
        Write(std::string(kEvents) + "charge1", charge);
        // The list gives the SHA-256 of each bundle, by which the game can tell that a stored one
        // is outdated. The schedule has ID 2 in both states, so only the story and its checksum
        // differ. The second line names a bundle that the server doesn't have.
        Write(
            std::string(kEvents) + ActivityAssetManager::SettingFileName,
            Bundle::Pack(
                {{kSheet, Schedule(2)},
                 {ActivityAssetManager::kListFileName,
                  "charge1 " + EncryptUtility::GetSha256Text(charge) + "\nother 0\n"}}));
    }
    // As the game finds it; empty if it waits for another.
    static std::string Story() {
        return ActivityAssetManager::Instance().LoadActivityAssetBundle("charge1")
            ? AssetManager::Instance().LoadAsset<TextAsset>("Charge/Story")->text
            : "";
    }
};

TEST_F(ChangedEvents, ComeAnewBeforeTheyCount) {
    EXPECT_EQ(Story(), "old");
    Restart();
    DownloadSchedule();
    // The new list is here and the stored bundle no longer matches it, so the old story is held
    // back until the download is done.
    EXPECT_EQ(Story(), "");
    EXPECT_EQ(Download("charge1"), "charge1 is here ");
    EXPECT_EQ(Story(), "new");
    Restart();
    DownloadSchedule();
    EXPECT_EQ(Story(), "new") << "once";
}

TEST_F(ChangedEvents, StayAsTheyWereIfTheNewestCannotBeHad) {
    Restart();
    // Without a connection the new list can't arrive, so nothing marks the stored bundle as
    // outdated.
    game->world.application.isOnline = false;
    DownloadSchedule();
    EXPECT_EQ(Story(), "old");

    std::filesystem::remove(folder + kEvents + "charge1");
    Restart();
    DownloadSchedule();
    // The list still asks for the new bundle, but the server has lost it. Once the download has
    // failed, the old one counts again instead of leaving the player without the event.
    EXPECT_EQ(Download("charge1"), "charge1 failed ");
    EXPECT_EQ(Story(), "old");

    Publish("new");
    Restart();
    DownloadSchedule();
    ActivityAssetManager::Instance().StartDownloadAssetsBundle("charge1");
    // The download has begun but nobody has waited for it. From this call on the stored bundle
    // counts for the rest of the run, even after the new one has arrived; the next run takes the
    // new one.
    ActivityAssetManager::Instance().UseWhatIsStored();
    EXPECT_EQ(Story(), "old") << "the player doesn't wait for it";
    PlayUntil([&] { return !log.empty(); });
    EXPECT_EQ(Story(), "old") << "the event may be open";
    Restart();
    EXPECT_EQ(Story(), "new");
}

TEST_F(ChangedEvents, ChangePicturesThatAreInUse) {
    Restart();
    EXPECT_EQ(Story(), "old"); // offers don't wait for the schedule
    // Cleared so that the wait below is for the bundle. No test code asks for it: the old one is
    // in use, and the arrival of the new schedule is enough to bring the new one.
    log.clear();
    DownloadSchedule();
    PlayUntil([&] { return !log.empty(); });
    EXPECT_EQ(AssetManager::Instance().LoadAsset<TextAsset>("Charge/Story")->text, "new");
}

// Both bundles hold a table under the same path, so the name of the bundle has to decide which is
// read. Assets are asked for without folder or ending, and in any case of letters; an unknown
// sheet or bundle gives null.
TEST_F(EventContent, KeepsTheTablesOfEventsApart) {
    for (const int season : {1, 2}) {
        const std::string bundle = std::to_string(season);
        Write("data/ActivityAsset/season" + bundle, Bundle::Pack({{kSheet, Schedule(season)}}));
    }
    const auto read = [](const std::string& bundle, const std::string& asset) {
        return RemoteAssetManager::Instance().LoadAssetFromAssetBundle<ActivitySheet>(bundle, asset);
    };
    EXPECT_EQ(read("season1", "ActivitiesSetting_Activity")->DataArray[0].ID, 1);
    EXPECT_EQ(read("season2", "activitiessetting_activity")->DataArray[0].ID, 2);
    EXPECT_FALSE(read("season2", "ActivitiesSetting_Other") || read("season3", "ActivitiesSetting_Activity"));
}

TEST_F(EventContent, BringsTheMachinesOfTheLobby) {
    // One row for M7, with the level under both Val and NewUserUnlockLevel, so that the result
    // doesn't depend on which of them applies to the player.
    const auto list = [](const std::string& level) {
        const std::string columns =
            "Key\tId\tVal\tUnlockVipLv\tStarDelay\tPlayAgainDelay\tMapMachineType\t"
            "NewUserUnlockLevel\tShouldShowHandlerType\tShouldShowHandlerParam\tLabel\t"
            "AlwaysFront\n";
        return Bundle::Pack(
            {{"Excels/Game/GameSetting_MachineUnlockSetting.tsv",
              columns + "M7\t7\t" + level + "\t0\t1\t15\tNormal\t" + level + "\tDefault\t\t\t0\n"}});
    };
    const auto level = [] { return MachineUnlockSettingConfig::Instance().GetUnlockLevel("M7", "3.43.0"); };
    const std::string bundle = std::string(kEvents) + MachineUnlockSettingConfig::BUNDLE_NAME;
    MachineUnlockSettingConfig::Instance().Init();
    PlayUntil([&] { return !log.empty(); }); // the server has no list yet, so the game asks again
    Write(bundle, list("5"));
    game->Play(1);
    PlayUntil([&] { return level() == 5; });

    Write(bundle, list("9"));
    Restart();
    MachineUnlockSettingConfig::Instance().Init();
    EXPECT_EQ(level(), 5); // from the run before, until the new one is here
    PlayUntil([&] { return level() == 9; });

    std::filesystem::remove(folder + bundle);
    Restart();
    MachineUnlockSettingConfig::Instance().Init();
    // The count reaches 1 although the server has no list, so a failed download ends the wait as
    // well. The level stays at 9, from the store.
    PlayUntil([] { return MachineUnlockSettingConfig::Instance().Assets().DownloadedAssetCount() == 1; });
    EXPECT_EQ(level(), 9); // nobody waits for a server that has none

    Write(bundle, list("12"));
    Restart();
    // Init runs once, without a connection. The list has to arrive later without another call, as
    // soon as the game is online again.
    game->world.application.isOnline = false;
    MachineUnlockSettingConfig::Instance().Init();
    game->Play(1);
    game->world.application.isOnline = true;
    PlayUntil([&] { return level() == 12; });

    Write(bundle, list("-1"));
    // Without stored data there is no older list to fall back on. The level of -1 is refused, and
    // unlike a list that is missing at first, a refused one is reported a single time.
    std::filesystem::remove_all(folder + "data");
    log.clear();
    Restart();
    MachineUnlockSettingConfig::Instance().Init();
    PlayUntil([] { return MachineUnlockSettingConfig::Instance().Assets().DownloadedAssetCount() == 1; });
    EXPECT_EQ(log, std::string(MachineUnlockSettingConfig::BUNDLE_NAME) + " failed ") << "once";
}

} // namespace
