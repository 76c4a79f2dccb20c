/*
 * Checks how a downloaded machine bundle takes precedence over the files built into
 * resources.bundle, and when a machine has to be downloaded again. No server takes part:
 * Download() writes the bundle and its version file straight into the data folder and then reports
 * them to the manager. Each test calls Start() itself, one of them twice, to see what a restarted
 * game makes of the files it finds.
 */
#include "assets/MachineAssetManager.h"

#include "assets/MachineViews.h"
#include "engine/core/Template.h"
#include "tests/assets/AssetGame.h"
#include "utility/EncryptUtility.h"

using engine::Bundle;

namespace {

struct Machines : AssetGame {
    // Window.json refers to M7/Panel.json, which is not built in. Whether the window gets its
    // reels therefore shows whether the machine's bundle is open.
    Machines() {
        const char* versions = "Machine\tVersion\nM7\t3\n";
        Write(
            "content/resources.bundle",
            Bundle::Pack(
                {{Schema::kPath, kSchema},
                 {"Excels/Game/GameSetting_RemoteMachineVersion.tsv", versions},
                 {"Rules.json", R"({ "name": "Rules" })"},
                 {"Window.json", R"({ "children": [ { "name": "Inside", "template": "M7/Panel.json" } ] })"},
                 {"M7/Story.txt", "built in"},
                 {"M7/Short.txt", "built in"}}));
    }

    // M7/Short.txt is left out on purpose, so that it has to come from the built-in files. Both
    // files must be written before SaveDownloadedMachine() is called.
    void Download(const std::string& machine, const std::string& version, const std::string& story) {
        const std::string file = "data/MachineAsset/" + machine + "/" + machine;
        const std::string bundle = Bundle::Pack(
            {{"M7/Story.txt", story}, {"M7/Panel.json", R"({ "children": [ { "name": "Reels" } ] })"}});
        Write(file, bundle);
        Write(file + "_version", version + "\n" + EncryptUtility::GetSha256Text(bundle) + "\n");
        MachineAssetManager::Instance().SaveDownloadedMachine(machine);
    }

    static std::string Load(const std::string& path) {
        return AssetManager::Instance().LoadMachineAsset<TextAsset>(path, "M7")->text;
    }
    static bool HasReels() {
        engine::Node* window = engine::Instantiate("Window.json");
        return window && window->Find("Inside/Reels");
    }
};

TEST_F(Machines, CountWhileTheyAreLoaded) {
    Start();
    MachineAssetManager& machines = MachineAssetManager::Instance();
    const auto rules = AssetManager::Instance().LoadAsset<engine::Template>("Rules");
    // Loading the story and the window before the download shows that copies already in use are
    // replaced afterwards.
    EXPECT_EQ(Load("M7/Story"), "built in");
    EXPECT_FALSE(HasReels());

    Download("M7", "3", "downloaded");
    EXPECT_EQ(Load("M7/Story"), "downloaded");
    EXPECT_EQ(Load("M7/Short"), "built in");
    EXPECT_TRUE(HasReels()) << "also what is made of several files";
    EXPECT_EQ(AssetManager::Instance().LoadAsset<engine::Template>("Rules"), rules)
        << "all else stays loaded";

    // The version is the same but the content isn't, so the new bundle must replace the open one
    // even without a higher number.
    Download("M7", "3", "corrected");
    EXPECT_EQ(Load("M7/Story"), "corrected");

    machines.UnloadMachineAssetBundle("M7");
    // LoadAsset() doesn't open the machine's bundle again, and neither does making the window, so
    // both see the built-in files alone.
    EXPECT_EQ(AssetManager::Instance().LoadAsset<TextAsset>("M7/Story")->text, "built in");
    EXPECT_FALSE(HasReels());
    // No such sound is packed here. The call matters for its side effect: the M7 in the name opens
    // the bundle.
    AssetManager::Instance().LoadMachineAudioAsset("Audio/Sound/M7_Win");
    EXPECT_TRUE(HasReels()) << "a sound of the machine needs its bundle too";

    machines.UnloadMachineAssetBundle("M7");
    EXPECT_NE(UIUtility::CreateMachineAsset("M7/Panel", "M7"), nullptr) << "it is loaded again";
    EXPECT_EQ(UIUtility::CreateMachineAsset("M7/None", "M7"), nullptr);
}

TEST_F(Machines, AreDownloadedInTheVersionOfTheTable) {
    Start();
    EXPECT_FALSE(MachineAssetManager::Instance().ShouldDownload("M56")) << "built in";
    EXPECT_TRUE(MachineAssetManager::Instance().ShouldDownload("M7"));
    Download("M7", "2", "");
    EXPECT_TRUE(MachineAssetManager::Instance().ShouldDownload("M7"));
    Download("M7", "3", "");
    Download("M8", "1", "");
    // This version is no number, so M9 stays due for download although it is listed among the
    // records.
    Download("M9", "one", "");
    Start();
    MachineAssetManager& machines = MachineAssetManager::Instance();
    EXPECT_TRUE(machines.ShouldDownload("M7")) << "before the records are read";
    machines.Init();
    EXPECT_EQ(Read("data/MachineAsset/DownloadedMachines"), "M7,M8,M9");
    EXPECT_FALSE(machines.ShouldDownload("M7"));
    EXPECT_FALSE(machines.ShouldDownload("M8")) << "1 if the table has no row";
    EXPECT_TRUE(machines.ShouldDownload("M9"));

    std::filesystem::remove(folder + "data/MachineAsset/M8/M8");
    std::string bundle = Read("data/MachineAsset/M7/M7"); // it still opens
    // One changed bit leaves the size as it was, so it takes the hash to notice the damage.
    bundle[40] ^= 1;
    Write("data/MachineAsset/M7/M7", bundle);
    machines.Init();
    EXPECT_TRUE(machines.ShouldDownload("M8"));
    warnings.clear();
    EXPECT_EQ(Load("M7/Story"), "built in");
    EXPECT_EQ(Load("M7/Short"), "built in");
    // Two loads fell back to the built-in files, but the damage is reported once.
    EXPECT_EQ(warnings.size(), 1u) << testing::PrintToString(warnings);
    EXPECT_TRUE(machines.ShouldDownload("M7")) << "it is damaged";
}

// The name must begin the last part of the path and have digits after its letter, so M8/Spin has
// none. No value and an empty name count as the same here.
TEST_F(Machines, AreKnownByTheNamesOfTheirSounds) {
    const struct {
        const char *path, *machine;
    } cases[] = {
        {"Audio/Sound/M87_MachineBGM", "M87"},
        {"V5", "V5"},
        {"M8/Spin", ""},
        {"Audio/Sound/SpinReel1", ""},
        {"Audio/Sound/M_Reel1", ""},
        {"Audio/Sound/M", ""},
        {"Audio/Sound/", ""},
    };
    for (const auto& c : cases)
        EXPECT_EQ(MachineAssetManager::IsStartWithMachineName(c.path).value_or(""), c.machine) << c.path;
}

} // namespace
