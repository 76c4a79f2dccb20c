/*
 * Chooses the number from which a machine's generator starts: one element of a text asset that
 * lists seeds, or a freshly drawn integer.
 */
#include "core/spin/MachineSeedManager.h"

#include "assets/TextAsset.h"
#include "engine/core/World.h"
#include "framework/LogUtility.h"
#include "utility/NumberText.h"
#include "utility/RandomUtility.h"
#include "utility/StringParsing.h"

std::vector<std::uint32_t> MachineSeedManager::GetRandomSeeds(const std::string& machine) {
    const std::string path = "MachineSeeds/" + machine + "_seeds";
    const auto file = engine::World::Current().content.Find<TextAsset>(path + TextAsset::kExtension);
    if (!file) {
        LogUtility::Log("No seed file to load: ", path);
        return {};
    }
    std::vector<std::uint32_t> seeds;
    for (const std::string& line : StringUtility::Split(file->text, '\n')) {
        // A line that is no number is logged and skipped, so the rows after it still count. An
        // empty line, such as the one behind a final newline, is dropped without a log entry.
        const auto seed = NumberText::Read<std::uint32_t>(line);
        if (seed)
            seeds.push_back(*seed);
        else if (!line.empty())
            LogUtility::LogError("Random seed parse error: ", line);
    }
    return seeds;
}

std::uint32_t MachineSeedManager::GetRandomSeed(const std::string& machine) {
    const auto generator = RandomUtility::CreateRandomGenerator();
    const std::vector<std::uint32_t> seeds = GetRandomSeeds(machine);
    if (!seeds.empty())
        return RandomUtility::RollSingleElement(*generator, seeds);
    // Reached without a seed file, but also with one in which no line could be read.
    LogUtility::Log("No machine seeds to load");
    return static_cast<std::uint32_t>(generator->NextInt());
}
