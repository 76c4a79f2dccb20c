/*
 * Tries content by reading its files and running the config checks on its sheets in a World of its
 * own. Both FindFault overloads look for a damaged file first and stop if there is one, else they
 * return the first problem of the table checks, or an empty text. A live update is read through
 * temporary AssetSources that lay it over what is built in, an event's bundle through its own
 * files and then the current world's reader. LeaveOutFaults repeats the table checks and erases
 * map entries until a pass removes nothing.
 */
#include "assets/ContentTrial.h"

#include "config/check/CheckTables.h"
#include "config/check/MachineScenes.h"
#include "engine/core/Bundle.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/view/Picture.h"

#include <set>

using engine::Bundle;
using engine::World;

namespace {

using LiveUpdate = AssetSources::LiveUpdate;
using Problems = std::vector<std::string>;
using Sheets = std::set<std::string>; // by path, such as "Excels/Machine/M1_Basic.tsv"

// Whether a file that is no table makes sense.
bool Reads(const std::string& path, const std::string& data) {
    if (path.ends_with(".json"))
        return engine::Json::accept(data);
    // ReadPicture throws a runtime_error for a picture it cannot decode, which becomes false here.
    // Tables pass at this point, as Check loads them later.
    try {
        if (path.ends_with(".png"))
            engine::ReadPicture(data);
        return true;
    } catch (const std::runtime_error&) {
        return false;
    }
}

std::string FindFaultyFile(const Bundle& bundle, bool hasPassed = false) {
    for (const std::string& path : bundle.Names()) {
        const auto data = bundle.Read(path);
        // With hasPassed the file is still read from the bundle, and only the look at its content
        // is skipped.
        if (!data || !(hasPassed || Reads(path, *data)))
            return path + " is damaged";
    }
    return "";
}

Sheets SheetsOf(const Bundle& bundle) {
    const std::vector<std::string> paths = bundle.Names();
    Sheets sheets(paths.begin(), paths.end());
    std::erase_if(sheets, [](const std::string& path) { return !path.ends_with(".tsv"); });
    return sheets;
}

// In a world of its own, since machines read their tables from the current one.
template <class Checks>
Problems Check(const Sheets& sheets, engine::Content::Reader reader, const Checks& checkTables) {
    std::vector<std::string> tables;
    for (const std::string& sheet : sheets)
        tables.push_back(Schema::SheetAt(sheet));
    World world;
    world.content.SetReader(std::move(reader));
    content::Tables all(world.content);
    // All tables are loaded before checkTables runs, so problems that come up while loading end
    // the trial first.
    for (const std::string& table : tables)
        all.Find(table);
    if (all.problems.empty()) // else a machine that opens would log them too
        checkTables(tables, all);
    return all.problems;
}

// By which all sheets of the same workbook begin: "Excels/Machine/M1_". Empty where each counts by itself.
std::string WorkbookOf(const std::string& sheet) {
    const bool isWhole = sheet.starts_with("Excels/Core/") || sheet.starts_with("Excels/Machine/");
    // Without an underscore find gives npos, and npos + 1 wraps around to 0, so the result is
    // empty as well.
    return isWhole ? sheet.substr(0, sheet.find('_') + 1) : "";
}

Problems CheckLiveUpdate(const LiveUpdate& update) {
    const auto sources = std::make_shared<AssetSources>(World::Current().application.contentFolder);
    sources->SetLiveUpdate(update);
    Sheets sheets;
    for (const auto& [name, bundle] : update.bundles)
        sheets.merge(SheetsOf(*bundle));
    // Sheets that the map doesn't name are not taken from the update, so they are not tried. Thus
    // a sheet that LeaveOutFaults has erased from the map is gone in its next pass.
    std::erase_if(sheets, [&](const std::string& sheet) {
        return !update.assetMap.contains(AssetSources::GetPathInAssetBundle(sheet));
    });
    // The loop runs over a copy, since merge changes the set. If an update brings just
    // "Excels/Machine/M1_Basic.tsv", the built-in sheets that begin with "Excels/Machine/M1_" are
    // checked along with it.
    for (const std::string& sheet : Sheets(sheets)) {
        if (const std::string workbook = WorkbookOf(sheet); !workbook.empty())
            sheets.merge(sources->FindBuiltIn(workbook));
    }
    // Pictures and sounds come with each machine, and it can be played without them.
    const auto exists = [&](const std::string& path) {
        return !path.ends_with(".json") || sources->Find(path).has_value();
    };
    return Check(
        sheets,
        [sources](const std::string& path) { return sources->Read(path); },
        [&](const std::vector<std::string>& tables, content::Tables& all) {
            content::CheckTables(tables, all);
            for (const std::string& table : tables)
                content::CheckMachineScene(exists, table, all);
        });
}

} // namespace

std::string ContentTrial::FindFault(const LiveUpdate& update) {
    for (const auto& [name, bundle] : update.bundles) {
        if (const std::string fault = FindFaultyFile(*bundle); !fault.empty())
            return fault;
    }
    const Problems problems = CheckLiveUpdate(update);
    return problems.empty() ? "" : problems.front();
}

std::string ContentTrial::FindFault(const Bundle& event, bool hasPassed) {
    if (const std::string fault = FindFaultyFile(event, hasPassed); !fault.empty())
        return fault;
    // The current reader is copied here, before Check makes its own World.
    const auto read = [&event, others = World::Current().content.GetReader()](const std::string& path) {
        const auto data = event.Read(path);
        return data ? data : others(path);
    };
    const Problems problems = Check(SheetsOf(event), read, content::CheckTablesAlone);
    return problems.empty() ? "" : problems.front();
}

void ContentTrial::LeaveOutFaults(LiveUpdate& update) {
    // Once a sheet is left out, an older one takes its place, which may not fit others that passed
    // before. Hence the passes go on until the map keeps its size.
    for (std::size_t before = 0; before != update.assetMap.size();) {
        before = update.assetMap.size();
        for (const std::string& problem : CheckLiveUpdate(update)) {
            const std::string sheet = problem.substr(0, problem.find(':'));
            const std::string workbook = WorkbookOf(sheet);
            const std::string path = AssetSources::GetPathInAssetBundle(workbook.empty() ? sheet : workbook);
            const auto isFaulty = [&](const auto& asset) {
                return workbook.empty() ? asset.first == path : asset.first.starts_with(path);
            };
            // Several problems of one workbook give one warning, since the first has already
            // erased its entries.
            if (std::erase_if(update.assetMap, isFaulty) > 0)
                engine::LogWarning(problem, "; what is older counts");
        }
    }
}
