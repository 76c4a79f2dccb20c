/*
 * Packs the content into what goes with the game and what the server offers. Build finds the
 * assets, reads the list of bundles and checks the tables, and packs only if no problem turned up.
 * BuildFirst goes ahead despite problems, with fewer machines and without the resources that can
 * wait, and leaves a mark that HasFirst looks for. Both send their work through PackAll and one
 * Packer, whose hashes go into the files that tell the game what to fetch.
 */
#include "tools/content/Build.h"

#include "BuildSettings.h"
#include "assets/ActivityAssetManager.h"
#include "assets/AssetConfig.h"
#include "assets/AssetSources.h"
#include "assets/LiveUpdateConfig.h"
#include "config/Sheet.h"
#include "engine/core/Bundle.h"
#include "engine/core/Content.h"
#include "engine/core/Files.h"
#include "engine/core/Json.h"
#include "tools/content/BundleList.h"
#include "tools/content/CardPictures.h"
#include "tools/content/Check.h"
#include "tools/content/Files.h"
#include "tools/content/Packer.h"
#include "utility/NumberText.h"

#include <filesystem>

namespace content {
namespace {

constexpr int kSubscription = 2; // among the types of products
// An empty file that BuildFirst writes and Build does not; only its presence counts.
constexpr const char* kUnfinished = "server/unfinished";

// The version that the game asks for; 1 for a machine that the table does not list.
int VersionOf(const std::string& machine, const Sheet* versions) {
    // Without the table the loop does not run, and each machine gets version 1.
    for (std::size_t row = 0; versions && row < versions->RowCount(); ++row) {
        if (versions->Get<std::string>(row, "Machine") == machine)
            return versions->Get<int>(row, "Version");
    }
    return 1;
}

void PackMachines(const BundleList& list, const Assets& assets, Packer& packer) {
    engine::Content content;
    content.SetReader(ReaderOf(assets));
    const auto versions = content.Load<Sheet>("Excels/Game/GameSetting_RemoteMachineVersion.tsv");
    for (const auto& [machine, resources] : list.machines) {
        const std::string version = std::to_string(VersionOf(machine, versions.get()));
        const std::string bundle = "server/machines/Android/" + machine + "/" + version + "/" + machine;
        const std::string hash = packer.Pack(bundle, resources);
        // Lies beside the bundle, with the version on the first line and the hash on the second.
        packer.Write(bundle + LiveUpdateConfig::kMachineVersionFileSuffix, version + "\n" + hash + "\n");
    }
}

// The schedule comes last, since it tells players which of the others have changed.
void PackEvents(const BundleList& list, Packer& packer) {
    const std::string folder = "server/events/Android/", schedule = ActivityAssetManager::SettingFileName;
    std::string hashes;
    for (const auto& [name, resources] : list.events) {
        // The schedule cannot list its own hash, since the list becomes part of its bundle.
        if (name != schedule)
            hashes += name + " " + packer.Pack(folder + name, resources) + "\n";
    }
    const auto found = list.events.find(schedule);
    if (found == list.events.end())
        return;
    // A copy, as the list of bundles must stay as it is. Write gives back the file it wrote, which
    // then serves as the source of one more resource.
    Assets resources = found->second;
    resources[ActivityAssetManager::kListFileName] =
        packer.Write(ActivityAssetManager::kListFileName, hashes);
    packer.Pack(folder + schedule, resources);
}

void PackUpdate(const BundleList& list, Packer& packer) {
    if (list.updates.empty())
        return;
    const std::string version = BuildSettings::kVersion;
    // The last number becomes 0, so 3.43.7 looks in server/updates/3.43.0: all versions that
    // differ only there share a folder.
    const std::string folder = "server/updates/" + version.substr(0, version.rfind('.')) + ".0/Android/";
    // The first line is the version of the update; then comes a line with name and hash for each
    // bundle. The other text tells in which bundle each resource lies.
    std::string bundleInfo = list.updateVersion + "\n", assetMap;
    for (const auto& [name, resources] : list.updates) {
        bundleInfo += name + "," + packer.Pack(folder + name, resources) + "\n";
        for (const auto& [resource, file] : resources) {
            assetMap += AssetSources::GetPathInAssetBundle(resource) + "," + name + "\n";
        }
    }
    packer.Write(
        folder + LiveUpdateConfig::kResourceInfoFileName,
        engine::Bundle::Pack(
            {{LiveUpdateConfig::kAssetMapFileName, assetMap},
             {LiveUpdateConfig::kBundleInfoFileName, bundleInfo}}));
    packer.Write("server/updates/version", list.updateVersion + "\n"); // what the server offers
}

// The workbook is what stands before the sheet: "Excels/Game/GameSetting_Dice.tsv" belongs to GameSetting.
void PackWorkbooks(const Assets& builtIn, Packer& packer) {
    std::map<std::string, Assets> bundles;
    for (const auto& asset : builtIn) {
        const std::string& resource = asset.first;
        if (!resource.ends_with(".tsv"))
            continue;
        const std::string file = resource.substr(resource.rfind('/') + 1);
        const std::string workbook = file.substr(0, file.find('_'));
        bundles[ExcelConfig::GetBundleName(ExcelDirType::Default, workbook)].insert(asset);
    }
    // The tables are in resources.bundle too, since PackAll packs the whole built-in list there.
    for (const auto& [name, tables] : bundles)
        packer.Pack("packaged/" + name, tables, AssetConfig::IsExcelAssetBundleEncrypted);
}

// What the phones' store has of the catalogue: the products that have an id there.
void WriteProducts(const Assets& assets, Packer& packer) {
    engine::Content content;
    content.SetReader(ReaderOf(assets));
    const auto catalogue = content.Load<Sheet>("Excels/Game/GameSetting_IAPCatalog.tsv");
    engine::Json products = engine::Json::object();
    // Without a catalogue the file is still written, as an empty object. If two rows have the same
    // id, the later one replaces the earlier.
    for (std::size_t row = 0; catalogue && row < catalogue->RowCount(); ++row) {
        const auto id = catalogue->Get<std::string>(row, "GPStoreID");
        if (!id.empty())
            products[id] = {
                {"Price", "$" + NumberText::Write(catalogue->Get<float>(row, "Price"))},
                {"IsSubscription", catalogue->Get<int>(row, "ProductType") == kSubscription}};
    }
    packer.Write("server/products.json", products.dump(1));
}

// The format is a fingerprint of the settings and of the code that shapes bundles. It changes with
// any of them, even if every resource has stayed the same.
Packer MakePacker(const Folders& folders, const std::string& out) {
    std::string format;
    for (const char* code :
         {"settings", "src/engine/core/Bundle.cpp", "src/utility/EncryptUtility.cpp", "tools/content"})
        format += Fingerprint(folders.project + "/" + code);
    return {out, format};
}

void PackAll(const BundleList& list, const Assets& assets, Packer& packer) {
    packer.Pack("resources.bundle", list.builtIn);
    PackWorkbooks(list.builtIn, packer);
    PackMachines(list, assets, packer);
    PackEvents(list, packer);
    for (const auto& [folder, resources] : list.files) {
        // The name is cut from the last slash on and keeps it, so the folder needs none at its
        // end. A resource without a slash would make substr throw, and a file that cannot be read
        // makes value throw.
        for (const auto& [resource, file] : resources)
            packer.Write(
                "server/" + folder + resource.substr(resource.rfind('/')), engine::ReadFile(file).value());
    }
    for (const auto& [resource, file] : list.cards)
        packer.Write("server/cards/" + AddressOfCard(resource), engine::ReadFile(file).value());
    PackUpdate(list, packer);
    WriteProducts(assets, packer);
}

} // namespace

void Build(const Folders& folders, const std::string& out, std::vector<std::string>& problems) {
    const Assets assets = FindAssets(folders, problems);
    const BundleList list = ReadBundleList(folders.content + "/bundles.json", assets, problems);
    // The tables are checked even after earlier problems, so that one run tells them all. Nothing
    // is packed before the list is known to be empty.
    std::ranges::move(CheckTables(folders, assets), std::back_inserter(problems));
    if (!problems.empty())
        return;
    Packer packer = MakePacker(folders, out);
    PackAll(list, assets, packer);
    packer.Finish();
}

bool HasFirst(const std::string& out) {
    return std::filesystem::exists(out + "/" + kUnfinished);
}

void BuildFirst(const Folders& folders, const std::string& out) {
    const std::string bundles = folders.content + "/bundles.json";
    std::vector<std::string> problems; // Build tells them
    // What fits the expression is not made now. Make then leaves no mark, so the next Build runs
    // the programs again and gets the rest.
    const Assets assets = FindAssets(folders, problems, ResourcesForLater(bundles));
    BundleList list = ReadBundleList(bundles, assets, problems);
    // Only machines needed at first are packed; the others wait for Build.
    std::erase_if(
        list.machines, [&](const auto& machine) { return !list.firstMachines.contains(machine.first); });
    Packer packer = MakePacker(folders, out);
    PackAll(list, assets, packer);
    // Comes after PackAll, so a run that breaks off earlier does not leave this mark. Finish is
    // left to Build.
    packer.Write(kUnfinished, "");
}

} // namespace content
