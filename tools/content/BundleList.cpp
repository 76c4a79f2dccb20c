/*
 * Turns the JSON list of bundles into the sets of resources that they hold, and into a regular
 * expression for what can wait. ReadBundleList first counts all assets as built in, resolves the
 * patterns against them, and then takes the downloads out of the built-in set. The order matters,
 * since later steps erase from sets that earlier ones filled. ResourcesForLater sees no assets: it
 * translates the patterns themselves, and throws where a key that it needs is missing.
 */
#include "tools/content/BundleList.h"

#include "BuildSettings.h"
#include "engine/core/Files.h"
#include "engine/core/Json.h"

#include <fnmatch.h>

#include <cctype>
#include <cstdlib>
#include <set>

using engine::Json;

namespace content {
namespace {

const std::set<std::string> kKeys = {
    "machineResources",
    "machines",
    "firstMachines",
    "events",
    "files",
    "cards",
    "updates",
    "updateVersion",
    "builtIn"};

Json ReadJson(const std::string& file) {
    // A file that is missing reads as {}, which ReadBundleList takes for a list without bundles;
    // broken JSON throws.
    return Json::parse(engine::ReadFile(file).value_or("{}"), nullptr, true, /*ignore_comments=*/true);
}

std::string ReplaceAll(std::string text, const std::string& old, const std::string& by) {
    // Goes on behind the inserted text, or a replacement that contains the old text would be
    // replaced without end: the dot in "a.b" gives "a[.]b", and the search resumes at b.
    for (std::size_t at = 0; (at = text.find(old, at)) != text.npos; at += by.size())
        text.replace(at, old.size(), by);
    return text;
}

// They stand in addresses and in lists with commas.
bool IsName(const std::string& name) {
    return !name.empty() &&
        std::ranges::all_of(name, [](unsigned char c) { return std::isalnum(c) || c == '_' || c == '-'; });
}

// Players take an update only if it differs from their application in the last number, and is newer.
bool IsUpdate(const std::string& version) {
    const std::string built = BuildSettings::kVersion;
    // With 1.4.2 built in, last is 4 and the prefix "1.4.", so 1.4.10 is an update, since 10 > 2
    // as numbers, but 1.4.2 and 1.5.0 are not. The prefix is compared first, so that the text is
    // long enough to skip that many characters.
    const std::size_t last = built.rfind('.') + 1;
    return version.starts_with(built.substr(0, last)) &&
        std::atoi(version.c_str() + last) > std::atoi(built.c_str() + last);
}

} // namespace

BundleList ReadBundleList(const std::string& file, const Assets& assets, std::vector<std::string>& problems) {
    BundleList list;
    list.builtIn = assets;
    const auto report = [&](const std::string& problem) { problems.push_back(file + ": " + problem); };

    const auto select = [&](const std::string& name, const Json& patterns) {
        Assets selected;
        for (const std::string pattern : patterns) {
            const std::string named = ReplaceAll(pattern, "@", name);
            // A pattern must add something to those before it. One that finds nothing new is
            // reported, even if it fits resources already selected, unless it has an @.
            const std::size_t before = selected.size();
            for (const auto& asset : assets) {
                if (fnmatch(named.c_str(), asset.first.c_str(), 0) == 0)
                    selected.insert(asset);
            }
            // A machine need not have resources of every kind.
            if (selected.size() == before && named == pattern)
                report(name + ": no other resource fits " + pattern);
        }
        return selected;
    };
    const auto add =
        [&](std::map<std::string, Assets>& bundles, const std::string& name, const Json& patterns) {
            // An empty selection makes no entry, which is how the loop over the machines
            // recognises one without resources.
            if (!IsName(name))
                report("\"" + name + "\": names have only letters, digits, _ and -");
            else if (Assets selected = select(name, patterns); !selected.empty())
                bundles[name] = std::move(selected);
        };

    try {
        const Json json = ReadJson(file);
        for (const auto& [key, value] : json.items()) {
            if (!kKeys.contains(key))
                report("there is no such key: " + key);
        }
        const Json machines = json.value("machines", Json::array());
        for (const std::string machine : machines) {
            add(list.machines, machine, json.at("machineResources"));
            if (!list.machines.contains(machine))
                report(machine + ": there are no resources for this machine");
        }
        list.firstMachines = json.value("firstMachines", std::set<std::string>());
        for (const std::string& machine : list.firstMachines) {
            if (!list.machines.contains(machine))
                report("firstMachines: " + machine + " is not among the machines");
        }
        const Json events = json.value("events", Json::object());
        for (const auto& [name, patterns] : events.items())
            add(list.events, name, patterns);
        const Json updates = json.value("updates", Json::object());
        for (const auto& [name, patterns] : updates.items())
            add(list.updates, name, patterns);
        for (const auto& [name, downloaded] : list.events) { // which an older update would hide
            for (const auto& asset : downloaded) {
                for (auto& [updateName, update] : list.updates)
                    update.erase(asset.first);
            }
        }
        list.updateVersion = json.value("updateVersion", "");
        if (!list.updates.empty() && !IsUpdate(list.updateVersion))
            report(
                "updateVersion: \"" + list.updateVersion + "\" is no update of " + BuildSettings::kVersion);

        const Json files = json.value("files", Json::object());
        for (const auto& [folder, patterns] : files.items())
            list.files[folder] = select(folder, patterns);
        list.cards = select("cards", json.value("cards", Json::array()));
        for (const auto& asset : list.cards)
            list.builtIn.erase(asset.first);
        for (const auto* bundles : {&list.machines, &list.events, &list.files}) {
            for (const auto& [name, downloaded] : *bundles) {
                for (const auto& asset : downloaded)
                    list.builtIn.erase(asset.first);
            }
        }
        // Comes last, since these patterns bring back what was erased above: a resource can be in
        // a download and built in at once. Updates erase nothing, so what they replace stays built
        // in too.
        list.builtIn.merge(select("builtIn", json.value("builtIn", Json::array())));
    } catch (const std::exception& error) {
        // A missing key or a wrong type ends the reading here; the list keeps what was filled
        // until then and may lack the rest.
        report(error.what());
    }
    return list;
}

std::string ResourcesForLater(const std::string& file) {
    const Json json = ReadJson(file);
    const auto anyOf = [](const Json& patterns) { // with * for any characters
        std::string result;
        for (const std::string pattern : patterns)
            result += (result.empty() ? "" : "|") + ReplaceAll(ReplaceAll(pattern, ".", "[.]"), "*", ".*");
        return "(" + result + ")";
    };
    const std::set<std::string> firstMachines = json.at("firstMachines");
    Json others = Json::array();
    for (const std::string machine : json.at("machines")) {
        if (!firstMachines.contains(machine))
            others.push_back(machine);
    }
    Json alone = json.value("cards", Json::array());
    const Json files = json.value("files", Json::object());
    for (const Json& patterns : files)
        alone.insert(alone.end(), patterns.begin(), patterns.end());
    return "(?!" + anyOf(json.at("builtIn")) + "$)(" +
        ReplaceAll(anyOf(json.at("machineResources")), "@", anyOf(others)) + "|" + anyOf(alone) + ")";
}

} // namespace content
