#include "tools/content/BundleList.h"

#include "engine/core/Files.h"
#include "engine/core/Json.h"
#include "tools/content/Files.h"

#include <fnmatch.h>

using engine::Json;

namespace content {
namespace {

// The resources that fit one of the patterns, in which @ stands for the name.
Assets Select(const Assets& assets, const Json& patterns, const std::string& name = "") {
    Assets selected;
    for (std::string pattern : patterns) {
        for (std::size_t at = 0; (at = pattern.find('@')) != pattern.npos;)
            pattern.replace(at, 1, name);
        for (const auto& asset : assets) {
            if (fnmatch(pattern.c_str(), asset.first.c_str(), 0) == 0)
                selected.insert(asset);
        }
    }
    return selected;
}

} // namespace

BundleList ReadBundleList(const std::string& file, const Assets& assets, std::vector<std::string>& problems) {
    BundleList list;
    list.builtIn = assets;
    const auto add =
        [&](std::map<std::string, Assets>& bundles, const std::string& name, const Json& patterns) {
            Assets selected = Select(assets, patterns, name);
            if (selected.empty())
                problems.push_back(file + ": " + name + ": no resource is called so");
            else
                bundles[name] = std::move(selected);
        };
    try {
        const Json json =
            Json::parse(engine::ReadFile(file).value_or("{}"), nullptr, true, /*ignore_comments=*/true);
        const Json machines = json.value("machines", Json::array());
        for (const std::string machine : machines)
            add(list.machines, machine, json.at("machineResources"));
        const Json events = json.value("events", Json::object());
        for (const auto& [name, patterns] : events.items())
            add(list.events, name, patterns);
        const Json updates = json.value("updates", Json::object());
        for (const auto& [name, patterns] : updates.items())
            add(list.updates, name, patterns);
        if (!list.updates.empty())
            list.updateVersion = json.at("updateVersion");

        for (const auto* bundles : {&list.machines, &list.events}) {
            for (const auto& [name, downloaded] : *bundles) {
                for (const auto& asset : downloaded)
                    list.builtIn.erase(asset.first);
            }
        }
        list.builtIn.merge(Select(assets, json.value("builtIn", Json::array())));
    } catch (const std::exception& error) {
        problems.push_back(file + ": " + error.what());
    }
    return list;
}

} // namespace content
