/*
 * Gathers mistakes in the content as texts that begin, where possible, with a file in the project.
 * Check finds the assets, reads the list of bundles, and joins what the checks of tables, machine
 * parts, event bundles and views report. CheckTables can also run alone; it loads the schema first
 * and stops at mistakes there, then goes through the tables by name. Both send texts through
 * Explain, which turns resource names into paths of files that people edit. Each of the two has a
 * world of its own, whose content reads from the same assets.
 */
#include "tools/content/Check.h"

#include "config/check/CheckTables.h"
#include "config/check/MachineScenes.h"
#include "engine/animation/AnimationFile.h"
#include "engine/core/Files.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "framework/Singletons.h"
#include "tables/ActivityData.h"
#include "tools/content/BonusBoards.h"
#include "tools/content/BundleList.h"
#include "tools/content/Files.h"
#include "tools/content/MachineParts.h"

#include <fnmatch.h>

namespace content {
namespace {

using Problems = std::vector<std::string>;

// Many lie in the bundles of their machines, which no other check of tables needs.
void CheckSymbolPictures(const Assets& assets, const std::string& name, Tables& tables) {
    // Other tables leave symbols null, which ends the loop below before its first row. A symbol
    // without a picture is allowed.
    const Sheet* symbols = fnmatch("Machine/*_Symbol", name.c_str(), 0) == 0 ? tables.Find(name) : nullptr;
    for (std::size_t row = 0; symbols && row < symbols->RowCount(); ++row) {
        const std::string& picture = symbols->Get<std::string>(row, "artAsset");
        const std::string path = "Images/Symbols/" + picture + ".png"; // its blurred twin is made with it
        if (!picture.empty() && !assets.contains(path))
            Table{name, *symbols, tables}.Report(row, "artAsset", "there is no " + path);
    }
}

// They come with the event's bundle, so a game that gets the schedule can't look for them yet.
void CheckEventViews(const Assets& assets, Tables& tables) {
    constexpr const char* kWindow = "PopUpControler";
    const std::string schedule = "Activities/ActivitiesSetting_Activity";
    // Skipped when the main map is not among the assets, as when tables are tried by themselves.
    const Sheet* events = assets.contains("Scenes/MainMapNew.json") ? tables.Find(schedule) : nullptr;
    for (std::size_t row = 0; events && row < events->RowCount(); ++row) {
        const auto type = events->Get<ActivityType>(row, "Type");
        // The file is looked for first, since only a view that is there can be asked for its
        // component; one cell gets at most one report. Without a component, as for Param, the file
        // alone counts. BundleName "cards" and PopWindow "Start" lead to
        // Activities/cards/Start.json.
        const auto check = [&](const char* column, const std::string& component = "") {
            const std::string& name = events->Get<std::string>(row, column);
            const std::string path =
                "Activities/" + events->Get<std::string>(row, "BundleName") + "/" + name + ".json";
            const Table table{schedule, *events, tables};
            if (!name.empty() && !assets.contains(path))
                table.Report(row, column, "there is no " + path);
            else if (!name.empty() && !component.empty() && !tables.IsView(path, component))
                table.Report(row, column, path + " is no " + component);
            else if (component == kWindow && tables.IsView(path, "PropsPopWindow"))
                table.Report(row, column, path + " shows nothing by itself");
        };
        check("PopWindow", kWindow);
        check("Billboard", "BillBoardBase");
        check("CloseWindow", kWindow);
        if (type == ActivityType::CollectCard)
            check("Prefab", "CollectCardStoreExtra");
        if (type == ActivityType::CollectCard || type == ActivityType::Discount)
            check("Param"); // the store's ground
    }
}

void CheckViews(const Assets& assets, const std::string& folder, engine::Content& content) {
    // Loading is the whole check of an animation; Check reads the problems of content afterwards.
    // Templates are the other files that lie below the given folder, so views from elsewhere are
    // left out, and they are handed over together.
    std::vector<std::string> templates;
    for (const auto& [resource, file] : assets) {
        if (resource.ends_with(".anim.json"))
            content.Load<engine::AnimationFile>(resource);
        else if (file.starts_with(folder))
            templates.push_back(resource);
    }
    engine::CheckTemplates(templates);
}

// Names the file that a resource comes from, for people who work in the project's folder.
std::string Explain(std::string problem, const Assets& assets, const Folders& folders) {
    // The JSON library begins with "[json.exception.parse_error.101] ".
    if (const std::size_t begin = problem.find("[json.exception."); begin != problem.npos)
        problem.erase(begin, problem.find(' ', begin) + 1 - begin);
    // A problem begins with its resource, up to the first colon. If project is /p, content
    // /p/content and made /p/made, "Excels/Game/X.tsv:3: bad" can become
    // "/p/made/Excels/Game/X.tsv:3: bad", then "/p/content/workbooks/Game/X.tsv:3: bad", and at
    // last "content/workbooks/Game/X.tsv:3: bad". A text that begins with no known resource skips
    // the first step.
    const std::size_t colon = problem.find(':');
    const auto asset = assets.find(problem.substr(0, colon));
    std::string text = asset == assets.end() ? problem : asset->second + problem.substr(colon);
    if (const std::string copies = folders.made + "/Excels/"; text.starts_with(copies))
        text.replace(0, copies.size(), folders.content + "/workbooks/");
    return text.starts_with(folders.project + "/") ? text.substr(folders.project.size() + 1) : text;
}

// What an event needs is downloaded under this name.
void CheckEventBundles(const Assets& assets, const BundleList& bundles, engine::Content& content) {
    const std::string schedule = "Excels/Activities/ActivitiesSetting_Activity.tsv";
    const auto events = assets.contains(schedule) ? content.Load<ActivitySheet>(schedule) : nullptr;
    for (std::size_t row = 0; events && row < events->DataArray.size(); ++row) {
        const ActivityData& event = events->DataArray[row];
        const std::string& name = event.BundleName;
        const std::string place = schedule + ":" + std::to_string(row + 2) + ": BundleName: ";
        if (!name.empty() && !bundles.events.contains(name))
            content.Report(place + "bundles.json has no event " + name);
        const bool hasProps =
            event.Type == ActivityType::NewBingo || event.Type == ActivityType::NewSnakeLadder;
        if (hasProps && !assets.contains("Activities/" + name + "/BasicConfig.txt"))
            content.Report(place + name + " has no BasicConfig.txt");
    }
}

} // namespace

std::vector<std::string> CheckTables(const Folders& folders, const Assets& assets) {
    engine::World world;
    world.content.SetReader(ReaderOf(assets));
    // Without a schema there is nothing to hold tables against, and that is no problem here.
    if (!assets.contains(Schema::kPath))
        return {};
    world.content.Load<Schema>(Schema::kPath);
    // Copied before tables are loaded, so these are the schema's own mistakes. They leave
    // unexplained, and Check explains them.
    Problems problems = world.content.Problems();
    if (!problems.empty())
        return problems; // it would accuse tables of its own mistakes
    std::vector<std::string> names;
    for (const auto& [resource, file] : assets) {
        if (resource.ends_with(".tsv"))
            names.push_back(Schema::SheetAt(resource));
    }
    Tables tables(world.content);
    // An overload that takes names and sheets, not this function again.
    CheckTables(names, tables);
    for (const std::string& name : names)
        CheckSymbolPictures(assets, name, tables);
    const auto exists = [&](const std::string& path) { return assets.contains(path); };
    for (const std::string& name : names)
        CheckMachineScene(exists, name, tables);
    CheckEventViews(assets, tables);
    if (tables.problems.empty()) { // else settings may not read
        for (const std::string& name : names)
            CheckBonusBoard(assets, name, tables);
    }
    problems = std::move(tables.problems);
    // Kept apart until here, so that they do not keep the boards from being checked.
    std::ranges::move(tables.unknown, std::back_inserter(problems));
    for (std::string& problem : problems)
        problem = Explain(problem, assets, folders);
    return problems;
}

std::vector<std::string> Check(const Folders& folders) {
    Problems problems;
    const Assets assets = FindAssets(folders, problems);
    const BundleList bundles = ReadBundleList(folders.content + "/bundles.json", assets, problems);
    std::ranges::move(CheckTables(folders, assets), std::back_inserter(problems));
    std::ranges::move(FindMissingParts(folders, assets, bundles), std::back_inserter(problems));

    engine::World world;
    world.content.SetReader(ReaderOf(assets));
    CheckEventBundles(assets, bundles, world.content);
    CheckViews(assets, folders.content + "/views/", world.content);
    problems.insert(problems.end(), world.content.Problems().begin(), world.content.Problems().end());
    Singletons::Reset();

    Problems told; // several checks can meet the same mistake
    for (const std::string& problem : problems) {
        // Compared only after Explain, since one mistake can arrive once under its resource and
        // once under its file. What CheckTables returns may have been explained already; a second
        // pass leaves a text alone that begins with neither a resource nor one of the folders.
        const std::string text = Explain(problem, assets, folders);
        if (std::ranges::find(told, text) == told.end())
            told.push_back(text);
    }
    return told;
}

} // namespace content
