/*
 * Runs real downloads of machine bundles from a local server whose root lies in the test folder. A
 * test puts files there with Offer(), starts a download and waits until the manager no longer
 * reports it as under way. The callbacks write to one shared log, which shows who was told what,
 * and the asset manager is then asked what the download has left behind.
 */
#include "assets/MachineAssetDownloaderManager.h"

#include "assets/MachineAssetManager.h"
#include "tests/TestServer.h"
#include "tests/assets/AssetGame.h"
#include "utility/EncryptUtility.h"

using engine::Bundle;

namespace {

struct MachineDownloads : AssetGame {
    MachineDownloads() {
        Write(
            "content/resources.bundle",
            Bundle::Pack(
                {{Schema::kPath, kSchema},
                 {"Excels/Game/GameSetting_RemoteMachineVersion.tsv", "Machine\tVersion\nM7\t3\n"}}));
        Start();
        // Members are initialized before this body runs, so the server already has its address.
        game->world.application.serverUrl = server.Address();
    }

    // The hash is passed apart from the bundle, so that a test can offer one that doesn't match.
    // M7 in version 3 lies in machines/Android/M7/3/M7, with its version and hash in M7_version
    // beside it.
    void Offer(const std::string& machine, int version, const std::string& bundle, const std::string& hash) {
        const std::string file =
            "server/machines/Android/" + machine + "/" + std::to_string(version) + "/" + machine;
        Write(file, bundle);
        Write(file + "_version", std::to_string(version) + "\n" + hash + "\n");
    }

    MachineAssetDownloadCallback Note(const std::string& who) {
        return {
            .OnUpdate = {},
            .OnSuccess = [this, who] { log += who + " has it "; },
            .OnFail = [this, who](const std::string&) { log += who + " failed "; }};
    }
    void Download(const std::string& machine) {
        MachineAssetDownloaderManager::Instance().StartDownloadMachineAsset(machine, Note(machine));
        PlayUntilTheEndOf(machine);
    }
    static void PlayUntilTheEndOf(const std::string& machine) {
        WaitFor([&] { return !MachineAssetDownloaderManager::Instance().IsDownloading(machine); }, 0.001);
    }

    // The order counts: hash is computed from bundle, so bundle must be declared first.
    const std::string bundle = Bundle::Pack({{"M7/Story.txt", "downloaded"}});
    const std::string hash = EncryptUtility::GetSha256Text(bundle);
    const TestServer server{"", folder + "server"};
    std::string log;
};

TEST_F(MachineDownloads, BringMachinesInTheVersionOfTheTable) {
    auto& downloads = MachineAssetDownloaderManager::Instance();
    Offer("M7", 3, bundle, hash);
    downloads.StartDownloadMachineAsset("M7", Note("the first"));
    downloads.StartDownloadMachineAsset("M7", Note("the second")); // joins in
    PlayUntilTheEndOf("M7");
    // The later callbacks replace the earlier ones, so one message comes and not two.
    EXPECT_EQ(log, "the second has it ");
    EXPECT_FALSE(MachineAssetManager::Instance().ShouldDownload("M7"));
    EXPECT_EQ(AssetManager::Instance().LoadMachineAsset<TextAsset>("M7/Story", "M7")->text, "downloaded");
}

TEST_F(MachineDownloads, GoOnWhenNobodyListensAnyMore) {
    auto& downloads = MachineAssetDownloaderManager::Instance();
    Offer("M7", 3, bundle, hash);
    downloads.StartDownloadMachineAsset("M7", Note("the icon"));
    downloads.UnregisterDownloadCallbacks("M7");
    downloads.UnregisterDownloadCallbacks("M8"); // is not under way, and does not begin
    EXPECT_FALSE(downloads.IsDownloading("M8"));
    PlayUntilTheEndOf("M7");
    EXPECT_EQ(log, "");
    EXPECT_FALSE(MachineAssetManager::Instance().ShouldDownload("M7"));
}

TEST_F(MachineDownloads, LeaveNothingOfWhatIsMissingOrDamaged) {
    // Half a bundle fails by its hash. The text for M8 has the right hash but is no bundle, and M9
    // isn't offered at all.
    Offer("M7", 3, bundle.substr(0, bundle.size() / 2), hash);
    Offer("M8", 1, "no bundle", EncryptUtility::GetSha256Text("no bundle"));
    for (const char* machine : {"M7", "M8", "M9"}) {
        Download(machine);
        // Taking the text out of the log keeps each machine's result apart from the next.
        EXPECT_EQ(std::exchange(log, ""), std::string(machine) + " failed ");
        EXPECT_TRUE(MachineAssetManager::Instance().ShouldDownload(machine));
        EXPECT_FALSE(std::filesystem::exists(MachineAssetManager::Instance().GetMachineAssetDir(machine)))
            << machine;
    }
    // A failure doesn't last: the same machine can be fetched once a good bundle lies there.
    Offer("M7", 3, bundle, hash);
    Download("M7");
    EXPECT_EQ(log, "M7 has it ");
}

} // namespace
