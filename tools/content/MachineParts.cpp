/*
 * Finds what a machine still lacks before players can have it. FindMissingParts gathers the names
 * of machines from the paths of assets and asks for each one's entry in the code's list, its
 * sheets, its row and pictures in the lobby, its texts and its download. Which pictures and texts
 * are needed depends on the machine's own settings, which the helpers read. A problem names the
 * file in which the part belongs, not the resource that was looked for.
 */
#include "tools/content/MachineParts.h"

#include "assets/MachineAssetManager.h"
#include "core/spin/CoreDefine.h"
#include "engine/core/Content.h"
#include "tables/BasicData.h"
#include "tables/ContentData.h"
#include "tables/MachineUnlockSettingData.h"
#include "tools/content/BundleList.h"

#include <set>

namespace content {
namespace {

// All that somebody has begun, with tables or with pictures.
std::set<std::string> FindMachines(const Assets& assets) {
    std::set<std::string> machines;
    for (const auto& [resource, file] : assets) {
        for (const auto& [folder, end] : {std::pair("Excels/Machine/", '_'), {"Images/Machines/", '/'}}) {
            // Here length is the position of the end mark: in "Excels/Machine/Foo_Basic.tsv" begin
            // is 15 and the underscore at 18, which gives Foo. A machine's name therefore must
            // have no underscore of its own. A file directly in Images/Machines/ has no further
            // slash and is passed over.
            const std::size_t begin = std::string_view(folder).size(), length = resource.find(end, begin);
            if (resource.starts_with(folder) && length != resource.npos)
                machines.insert(resource.substr(begin, length - begin));
        }
    }
    return machines;
}

// Null without a row of that key.
template <class Row>
const Row* Find(const std::vector<Row>& rows, std::string Row::*column, const std::string& key) {
    // The result points into rows, so the sheet must outlive it.
    const auto row = std::ranges::find(rows, key, column);
    return row == rows.end() ? nullptr : &*row;
}

// What players are told of its bonus game, by the settings that bring these texts on screen.
std::vector<std::string> TextsOf(const std::string& machine, engine::Content& content) {
    const auto basic = content.Find<BasicSheet>("Excels/Machine/" + machine + "_Basic.tsv");
    std::vector<std::string> texts;
    for (const auto& [setting, text] :
         {std::pair("SmallGameTypes", "start_"), {"TapBoxWinRatios", "tapbox_"}}) {
        // Without a Basic sheet no text is asked for; FindMissingParts reports the sheet itself.
        // For a machine Foo with a value in SmallGameTypes the key is start_Foo.
        const BasicData* row = basic ? Find(basic->DataArray, &BasicData::key, setting) : nullptr;
        if (row && !row->val.empty())
            texts.push_back(text + machine);
    }
    return texts;
}

// A tile, and a panel of the carousel for those that open with a level.
std::vector<std::string> LobbyPicturesOf(const std::string& machine, const MachineUnlockSettingData* place) {
    const bool isTiny = place && place->MapMachineType == MapMachineType::Tiny;
    // A machine without a row counts as an ordinary one: Foo then needs Foo_big and Foo_board. A
    // tiny one needs Foo_small instead of Foo_big, and the board falls away for Vip or for another
    // handler type than Default.
    const bool opensWithLevel = !place ||
        (place->MapMachineType != MapMachineType::Vip &&
         place->ShouldShowHandlerType == MachineShouldShowHandlerType::Default);
    std::vector<std::string> pictures{machine + (isTiny ? "_small" : "_big")};
    if (opensWithLevel)
        pictures.push_back(machine + "_board");
    return pictures;
}

} // namespace

std::vector<std::string>
FindMissingParts(const Folders& folders, const Assets& assets, const BundleList& bundles) {
    engine::Content content;
    content.SetReader(ReaderOf(assets));
    const auto lobby =
        content.Find<MachineUnlockSettingSheet>("Excels/Game/GameSetting_MachineUnlockSetting.tsv");
    const auto texts = content.Find<ContentSheet>("Excels/Localization/Localization_Content.tsv");
    std::vector<std::string> problems;
    if (!lobby || !texts || !assets.contains("Scenes/Game.json"))
        return problems; // somebody tries tables by themselves
    const auto need = [&](bool isThere, const std::string& file, const std::string& part) {
        if (!isThere)
            problems.push_back(folders.content + "/" + file + ": there is no " + part);
    };
    for (const std::string& machine : FindMachines(assets)) {
        // This list is in the source, so the problem does not go through need, which puts the
        // content folder in front.
        if (std::ranges::count(CoreDefine::AllMachineNames, machine) == 0)
            problems.push_back("src/core/spin/CoreDefine.h: AllMachineNames has no " + machine);
        for (const char* sheet : {"Basic", "Payout"}) { // without them no other check sees a machine
            const std::string file = "Machine/" + machine + "_" + sheet + ".tsv";
            need(assets.contains("Excels/" + file), "workbooks/" + file, "such file");
        }
        const auto* place = Find(lobby->DataArray, &MachineUnlockSettingData::Key, machine);
        // A missing row does not end the checks: place may be null from here on, and
        // LobbyPicturesOf accepts that.
        need(place, "workbooks/Game/GameSetting_MachineUnlockSetting.tsv", "row for " + machine);
        for (const std::string& picture : LobbyPicturesOf(machine, place))
            need(assets.contains("Images/Lobby/" + picture + ".png"), "art/Lobby.json", picture);
        for (const std::string& text : TextsOf(machine, content))
            need(
                Find(texts->DataArray, &ContentData::Key, text),
                "workbooks/Localization/Localization_Content.tsv",
                text);
        // Only a machine whose assets are remote needs a bundle; another one passes whatever the
        // list says.
        need(
            !MachineAssetManager::IsRemoteAssetMachine(machine) || bundles.machines.contains(machine),
            "bundles.json",
            "download of " + machine + " among the machines");
    }
    return problems;
}

} // namespace content
