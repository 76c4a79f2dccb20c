#include "tools/content/Check.h"

#include "config/Schema.h"
#include "engine/animation/AnimationFile.h"
#include "engine/core/Files.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "framework/Singletons.h"
#include "tables/ActivityData.h"
#include "tools/content/BundleList.h"
#include "tools/content/Files.h"
#include "tools/content/GameRules.h"
#include "tools/content/TableRules.h"

#include <set>

namespace content {
namespace {

using Problems = std::vector<std::string>;

void CheckReferences(const Table& table, const Column& column) {
    const std::string name = Schema::NameOf(column.targetSheet, table.name);
    const Sheet* target = table.Find(name);
    if (!target && table.content.Read("Excels/" + name + ".tsv"))
        return; // it has mistakes, which are told
    std::set<std::string> known;
    for (std::size_t row = 0; target && row < target->RowCount(); ++row) {
        for (const std::string& text : target->Texts(row, column.targetColumn))
            known.insert(text);
    }
    for (std::size_t row = 0; row < table.sheet.RowCount(); ++row) {
        for (const std::string& text : table.sheet.Texts(row, column.name)) {
            if (!target)
                return table.problems.push_back(
                    "Excels/" + table.name + ".tsv: refers to " + name + ", which is missing");
            if (!known.contains(text)) {
                const std::string what = column.targetSheet + "." + column.targetColumn;
                table.Report(row, column.name, "there is no \"" + text + "\" in " + what);
            }
        }
    }
}

void CheckTables(const Assets& assets, engine::Content& content, Problems& problems) {
    const auto schema = assets.contains(Schema::kPath) ? content.Load<Schema>(Schema::kPath) : nullptr;
    if (!schema || !content.Problems().empty())
        return; // it would accuse tables of its own mistakes
    std::map<std::string, Sheet> tables;
    for (const auto& [resource, file] : assets) {
        if (!resource.ends_with(".tsv"))
            continue;
        const std::string name = resource.substr(resource.find('/') + 1);
        const std::string text = engine::ReadFile(file).value_or("");
        if (auto sheet = Sheet::Read(resource, text, *schema, problems, /*unknown=*/problems))
            tables.emplace(name.substr(0, name.rfind('.')), std::move(*sheet));
    }
    for (const auto& [name, sheet] : tables) {
        const Table table{name, sheet, tables, content, problems};
        for (const Column& column : *schema->Find("Excels/" + name + ".tsv")) {
            if (!column.targetSheet.empty())
                CheckReferences(table, column);
        }
        ApplyRules(table);
        ApplyGameRules(table);
    }
}

void CheckViews(const Assets& assets, const std::string& folder, engine::Content& content) {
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
        const std::string& name = events->DataArray[row].BundleName;
        if (!name.empty() && !bundles.events.contains(name))
            content.Report(
                schedule + ":" + std::to_string(row + 2) + ": BundleName: bundles.json has no event " + name);
    }
}

} // namespace

std::vector<std::string> Check(const Folders& folders) {
    Problems problems;
    const Assets assets = FindAssets(folders, problems);
    const BundleList bundles = ReadBundleList(folders.content + "/bundles.json", assets, problems);

    engine::World world;
    world.content.SetReader(ReaderOf(assets));
    CheckTables(assets, world.content, problems);
    CheckEventBundles(assets, bundles, world.content);
    CheckViews(assets, folders.content + "/views/", world.content);
    problems.insert(problems.end(), world.content.Problems().begin(), world.content.Problems().end());
    Singletons::Reset();

    Problems told; // several checks can meet the same mistake
    for (const std::string& problem : problems) {
        const std::string text = Explain(problem, assets, folders);
        if (std::ranges::find(told, text) == told.end())
            told.push_back(text);
    }
    return told;
}

} // namespace content
