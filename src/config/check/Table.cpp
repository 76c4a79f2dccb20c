#include "config/check/Table.h"

#include "engine/core/Json.h"
#include "engine/core/TypeInfo.h"

namespace content {
namespace {

// Of the root of a template, by their classes.
engine::Json ComponentsOf(const std::optional<std::string>& view) {
    const engine::Json root = engine::Json::parse(view.value_or(""), nullptr, false);
    const auto components = root.find("components");
    return components == root.end() || !components->is_object() ? engine::Json::object() : *components;
}

} // namespace

const Sheet* Tables::Find(const std::string& name) {
    const auto [place, isNew] = _tables.try_emplace(name);
    if (const auto text = isNew && _schema ? _content.Read(Schema::PathOf(name)) : std::nullopt)
        place->second = Sheet::Read(Schema::PathOf(name), *text, *_schema, problems, unknown);
    return place->second ? &*place->second : nullptr;
}

bool Tables::Exists(const std::string& name) const {
    return _content.Read(Schema::PathOf(name)).has_value();
}

const std::vector<Column>& Tables::ColumnsOf(const std::string& name) const {
    return *_schema->Find(Schema::PathOf(name));
}

bool Tables::IsView(const std::string& path, std::string_view component) const {
    const engine::TypeInfo& wanted = *engine::TypeInfo::Find(component);
    const engine::Json components = ComponentsOf(_content.Read(path));
    for (const auto& [name, fields] : components.items()) {
        if (const engine::TypeInfo* type = engine::TypeInfo::Find(name); type && type->Is(wanted))
            return true;
    }
    return false;
}

std::vector<std::string> Tables::PartsOf(const std::string& path, std::string_view field) const {
    std::vector<std::string> parts;
    for (const engine::Json& fields : ComponentsOf(_content.Read(path))) {
        const auto list = fields.find(field);
        if (list == fields.end())
            continue;
        for (const engine::Json& part : *list) {
            const std::string place = part.is_string() ? part.get<std::string>() : "";
            parts.push_back(place.substr(place.rfind('/') + 1));
        }
    }
    return parts;
}

const Sheet* Table::Find(const std::string& other) const {
    return all.Find(Schema::NameOf(other, name));
}

void Table::Report(std::size_t row, const std::string& column, const std::string& problem) const {
    all.problems.push_back(Place(row, column) + problem);
}

std::string Table::Place(std::size_t row, const std::string& column) const {
    const std::size_t line = row + 2; // the first has the columns
    return Schema::PathOf(name) + ":" + std::to_string(line) + ": " + column + ": ";
}

} // namespace content
