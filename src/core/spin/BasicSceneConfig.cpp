#include "core/spin/BasicSceneConfig.h"

#include "utility/StringParsing.h"

std::string BasicSceneConfig::GetKeyTemplate(std::string_view key) const {
    const std::string name = ValueFromKey(key);
    return name.empty() ? "Game/PuzzleSymbol" : name;
}

std::vector<AudioType> BasicSceneConfig::GetKeySounds(std::string_view key) const {
    const std::string names = ValueFromKey(key);
    return names.empty() ? std::vector<AudioType>() : StringUtility::ParseToEnumArray<AudioType>(names);
}

std::vector<std::vector<std::string>> BasicSceneConfig::GetKeyGroups(std::string_view key) const {
    std::vector<std::vector<std::string>> groups;
    for (const std::string& names : GetKeyValues<std::string>(key)) {
        std::vector<std::string> group = StringUtility::Split(names, '~');
        std::erase(group, "");
        if (!group.empty())
            groups.push_back(std::move(group));
    }
    return groups;
}

std::map<int, std::string> BasicSceneConfig::GetKeyNames(std::string_view key) const {
    const std::string text = ValueFromKey(key);
    return text.empty() ? std::map<int, std::string>()
                        : StringUtility::ParseToDictionary<int, std::string>(text);
}
