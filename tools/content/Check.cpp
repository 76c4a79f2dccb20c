#include "tools/content/Check.h"

#include "config/Schema.h"
#include "engine/animation/AnimationFile.h"
#include "engine/core/Files.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "tools/content/BundleList.h"
#include "tools/content/Files.h"
#include "tools/content/TableRules.h"

#include <set>

namespace content {
namespace {

using Problems = std::vector<std::string>;

void CheckReferences(const Table& table, const Column& column) {
    const std::string what = column.targetSheet + "." + column.targetColumn;
    const Sheet* target = table.Find(column.targetSheet);
    if (!target || !target->HasColumn(column.targetColumn))
        return table.Report(0, column.name, "refers to " + what + ", which is missing or has mistakes");
    std::set<std::string> known;
    for (std::size_t row = 0; row < target->RowCount(); ++row) {
        for (const std::string& text : target->Texts(row, column.targetColumn))
            known.insert(text);
    }
    for (std::size_t row = 0; row < table.sheet.RowCount(); ++row) {
        for (const std::string& text : table.sheet.Texts(row, column.name)) {
            if (!known.contains(text))
                table.Report(row, column.name, "there is no \"" + text + "\" in " + what);
        }
    }
}

void CheckTables(const Assets& assets, engine::Content& content, Problems& problems) {
    const auto schema = content.Load<Schema>(Schema::kPath);
    std::map<std::string, Sheet> tables;
    for (const auto& [resource, file] : assets) {
        if (!schema || !resource.ends_with(".tsv"))
            continue;
        const std::string name = resource.substr(resource.find('/') + 1);
        if (auto sheet = Sheet::Read(resource, engine::ReadFile(file).value_or(""), *schema, problems))
            tables.emplace(name.substr(0, name.rfind('.')), std::move(*sheet));
    }
    for (const auto& [name, sheet] : tables) {
        const Table table{name, sheet, tables, content, problems};
        for (const Column& column : *schema->Find("Excels/" + name + ".tsv")) {
            if (!column.targetSheet.empty())
                CheckReferences(table, column);
        }
        ApplyRules(table);
    }
}

void CheckViews(const Assets& assets, engine::Content& content) {
    std::vector<std::string> templates;
    for (const auto& [resource, file] : assets) {
        if (resource.ends_with(".anim.json"))
            content.Load<engine::AnimationFile>(resource);
        else if (file.find("/views/") != file.npos)
            templates.push_back(resource);
    }
    engine::CheckTemplates(templates);
}

// The file that a resource comes from, for people who work in the project's folder.
std::string NameFile(const std::string& problem, const Assets& assets, const std::string& project) {
    const std::size_t colon = problem.find(':');
    const auto asset = assets.find(problem.substr(0, colon));
    const std::string text = asset == assets.end() ? problem : asset->second + problem.substr(colon);
    return text.starts_with(project + "/") ? text.substr(project.size() + 1) : text;
}

} // namespace

std::vector<std::string> Check(const Folders& folders) {
    Problems problems;
    const Assets assets = FindAssets(folders, problems);
    ReadBundleList(folders.content + "/bundles.json", assets, problems);

    engine::World world;
    world.content.SetReader(ReaderOf(assets));
    CheckTables(assets, world.content, problems);
    CheckViews(assets, world.content);
    problems.insert(problems.end(), world.content.Problems().begin(), world.content.Problems().end());
    for (std::string& problem : problems)
        problem = NameFile(problem, assets, folders.project);
    return problems;
}

} // namespace content
