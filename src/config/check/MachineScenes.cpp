#include "config/check/MachineScenes.h"

#include "config/check/Table.h"
#include "tables/AudioType.h"
#include "utility/StringParsing.h"

#include <fnmatch.h>

#include <algorithm>

namespace content {
namespace {

// Where the game looks for what the keys name; @ stands for the machine, * for the name.
const struct {
    std::string_view place;
    std::vector<std::string_view> keys;
} kPlaces[] = {
    {"*.json",
     {"BackgroundDecoratePrefab",
      "BackgroundPrefab",
      "CollectSlider",
      "JackpotScore",
      "JackpotSelect",
      "JackpotTips",
      "LuckyRatioPrefab",
      "MachineBackgroundPrefab",
      "MultiFrameAsset",
      "MultiLineBackAsset",
      "PuzzleSymbolName",
      "ReelBackFrame",
      "ReelBackGroup",
      "ReelFramePrefab",
      "ReelFrameTopBoard",
      "RespinPreEffect",
      "SmallGamePrefab",
      "SmallGamePrefabs",
      "ThemeReelBackGroup",
      "WheelPrefabNameDict"}},
    {"Game/*.json", // of machines with a theme
     {"BackgroundPrefab",
      "MachineAdsPrefab",
      "MachineBackgroundPrefab",
      "ThemeMachineBottomBar",
      "ThemeMachineTopBar"}},
    {"Effect/Prefab/*.json",
     {"BackgroundEffectPrefab",
      "BackgroundFreespinEffect",
      "BackgroundIdleEffect",
      "BackgroundSpinEffect",
      "ButterFlyHitEffect",
      "ButterFlyHitTwinkleEffect",
      "CollectAlwaysEffect",
      "CollectCompleteEffect",
      "CollectEffect",
      "CollectHintEffect",
      "CollectSymbolEffect",
      "DragonMachineReelEffect",
      "FreeSpinSymbolFlyEffect",
      "FrozenFadeInEffect",
      "FrozenFadeOutEffect",
      "HypeEffectForRatio",
      "HypeEffectForSpecialWin",
      "IdleReelFreeSpinEffect",
      "MidReelWaitEndEffect",
      "RedHotSlideEffect",
      "ReelBgEffect",
      "ReelSymbolEffect",
      "SlowDownReelEffect",
      "SmallGameEffect",
      "SmallGamePrefab", // of a game that plays over the reels
      "SpecialReelBackEffect",
      "SpecialReelBackReelBg",
      "SpecialSymbolLightEffect",
      "StartEffect",
      "SuperSymbolLightEffect"}},
    {"Effect/Prefab/*1.json", {"SpecialSymbolLightEffect", "SuperSymbolLightEffect"}}, // one for each reel
    {"Effect/Prefab/@/*.json",
     {"HighBetIdleSideLightEffect",
      "HighWinSideLightEffect",
      "HypeSideLightEffect",
      "IdleSideLightEffect",
      "LowWinSideLightEffect",
      "MeshLightEffect"}},
    {"Effect/Anim/*.anim.json", {"BonusWildAnimation", "ChangeAnim", "RewindAnimations"}},
    {"Images/Machines/*.png",
     {"BackgroundDecorate",
      "BetWinFrameImage",
      "HighLight",
      "MachineAds",
      "MachineBottomLine",
      "MachineLight",
      "MachineRocker",
      "MachineTopLine",
      "MirrorReelShadowUpSimple",
      "PayLine",
      "ReelLightHighLightImage",
      "ReelLightMaskImage",
      "ReelShadowDown",
      "ReelShadowUp",
      "ReelShadowUpSimple",
      "ReelSkin",
      "ReelSkinFrame",
      "SingleReelShadowDown",
      "SingleReelShadowDownSimple",
      "SingleReelShadowUp",
      "SingleReelShadowUpSimple"}},
    {"Audio/Music/*.ogg", {"FreespinBGM", "FreespinHintAudio", "MachineBGM", "RespinAudio", "SpecialBGM"}},
    {"Audio/Sound/*.ogg",
     {"BonusBetAudio",
      "BonusBetPowerAudio",
      "BreakFrozenAudio",
      "ButterflyDownAudio",
      "ButterflyHitAudio",
      "ButterflyUpAudio",
      "CollectFlyAudio",
      "FreespinAdditionAudio",
      "FreespinCountDownAudio",
      "FreespinBGM",
      "FreespinEndAudio",
      "FreespinHintAudio",
      "FrozenAudio",
      "HypeAudios",
      "MachineBGMEffect",
      "NormalWinSideAudio",
      "RespinAudio",
      "SpecialAudio",
      "SpecialBGMEffect",
      "SpinReelSoundNames",
      "SpinReelSoundNumber",
      "SwitchSymbolSound1",
      "SwitchSymbolSound2",
      "SwitchSymbolSound3"}},
};

// What the scene expects of the views that these keys name.
constexpr std::pair<std::string_view, std::string_view> kClasses[] = {
    {"CollectSlider", "SliderControllerBase"},
    {"JackpotScore", "JackpotCheckBehaviour"},
    {"JackpotSelect", "JackpotSelectBehaviour"},
    {"JackpotTips", "JackpotTipBehaviour"},
    {"LuckyRatioPrefab", "BonusView"},
    {"MultiFrameAsset", "PuzzleMultiLineFrame"},
    {"MultiLineBackAsset", "PuzzleMultiLineBack"},
    {"PuzzleSymbolName", "PuzzleSymbolBase"},
    {"ReelBackGroup", "PuzzleReelBackGroup"},
    {"ReelFramePrefab", "PuzzleReelFrame"},
    {"ReelSymbolEffect", "ReelSymbolControllBase"},
    {"SmallGamePrefab", "BonusView"},
    {"SpecialReelBackEffect", "SpecialReelBackController"},
    {"SpecialReelBackReelBg", "ReelBgControllerBase"},
    {"ThemeReelBackGroup", "PuzzleReelBackGroup"},
    {"WheelPrefabNameDict", "BonusView"},
};

std::string PathOf(std::string path, const std::string& machine, const std::string& name) {
    if (const std::size_t place = path.find('@'); place != path.npos)
        path.replace(place, 1, machine);
    return path.replace(path.find('*'), 1, name);
}

// Lists are separated by commas, groups of them by waves; some tell with numbers when a name counts.
std::vector<std::string> NamesIn(const std::string& machine, const std::string& key, std::string value) {
    std::vector<std::string> names;
    if (key == "SpinReelSoundNumber") {
        for (int number = 1; number <= NumberText::Read<int>(value).value_or(0); ++number)
            names.push_back(machine + "_SpinReel" + std::to_string(number));
        return names;
    }
    std::ranges::replace(value, '~', ',');
    names = StringUtility::Split(value, ',');
    std::erase_if(
        names, [](const std::string& name) { return name.find_first_not_of("0123456789 ") == name.npos; });
    return names;
}

} // namespace

void CheckMachineScene(
    const std::function<bool(const std::string& path)>& exists, const std::string& name, Tables& tables) {
    if (!exists("Scenes/Game.json")) // tables that somebody tries by themselves
        return;
    const Sheet* sheet = fnmatch("Machine/*_Basic", name.c_str(), 0) == 0 ? tables.Find(name) : nullptr;
    const std::string machine = name.substr(name.find('/') + 1, name.find('_') - name.find('/') - 1);
    for (std::size_t row = 0; sheet && row < sheet->RowCount(); ++row) {
        const std::string& key = sheet->Get<std::string>(row, "key");
        for (const std::string& value : NamesIn(machine, key, sheet->Get<std::string>(row, "val"))) {
            std::vector<std::string> paths; // any of them will do
            for (const auto& [place, keys] : kPlaces) {
                if (std::ranges::find(keys, key) != keys.end())
                    paths.push_back(PathOf(std::string(place), machine, value));
            }
            if (paths.empty())
                continue;
            const Table table{name, *sheet, tables};
            const auto path = std::ranges::find_if(paths, exists);
            const auto expected =
                std::ranges::find(kClasses, key, &std::pair<std::string_view, std::string_view>::first);
            if (path == paths.end())
                table.Report(row, key, "there is no " + paths.front());
            else if (expected != std::end(kClasses) && !tables.IsView(*path, expected->second))
                table.Report(row, key, *path + " is no " + std::string(expected->second));
            else if (paths.front().starts_with("Audio/") && !engine::FromName<AudioType>(value))
                tables.unknown.push_back(table.Place(row, key) + "AudioType has no " + value);
        }
    }
}

} // namespace content
