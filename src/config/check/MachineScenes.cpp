#include "config/check/MachineScenes.h"

#include "config/check/MachineTables.h"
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

// The same for machines with certain bonus games, whose stages and views rely on more.
constexpr struct {
    SmallGameState game;
    std::string_view key, component;
    bool isNeeded = false; // by the game; without a view of its own it only pays
} kClassesOfGames[] = {
    {SmallGameState::BonusFewTimesRespin, "SmallGamePrefab", "PuzzleFixedBonusReSpinView"},
    {SmallGameState::BonusRespin, "SmallGamePrefab", "PuzzleFixedBonusReSpinView"},
    {SmallGameState::Cornucopia, "SmallGamePrefab", "PuzzleCornucopia"},
    {SmallGameState::DeluxeVegas, "CollectSlider", "SliderControllerBase", true},
    {SmallGameState::DeluxeVegas, "SmallGamePrefab", "PuzzleDeluxeVagas"},
    {SmallGameState::DemonHunter, "PuzzleSymbolName", "DemonHunterPuzzleSymbol", true},
    {SmallGameState::DemonHunter, "ReelFramePrefab", "PuzzleReelFrameTheme", true},
    {SmallGameState::DemonHunter, "SmallGamePrefab", "PuzzleDemonHunter"},
    {SmallGameState::DollarRoll, "SmallGamePrefab", "PuzzleDollarRollController"},
    {SmallGameState::DoubleDices, "SmallGamePrefab", "PuzzleDoubleDicesView"},
    {SmallGameState::LuckyBucks, "SmallGamePrefab", "PuzzleLuckyBucksView"},
    {SmallGameState::MineCar, "PuzzleSymbolName", "MineCarNormalReelPuzzleSymbol", true},
    {SmallGameState::MineCar, "SmallGamePrefabs", "PuzzleMineCar"},
    {SmallGameState::NinelineLuckyRatio, "LuckyRatioPrefab", "PuzzleLuckyRatioRollReelView"},
    {SmallGameState::NinelineReSpin, "PuzzleSymbolName", "NinelineReSpinPuzzleSymbol", true},
    {SmallGameState::NinelineReSpin, "SmallGamePrefab", "PuzzleNinelineReSpinView"},
    {SmallGameState::ReSpinRatio, "SmallGamePrefab", "PuzzleReSpinView"},
    {SmallGameState::TapBox, "SmallGamePrefab", "PuzzleTapBoxController"},
    {SmallGameState::TapScroll, "SmallGamePrefab", "PuzzleTapScrollController"},
};

// Where the game looks for a name; any of these will do.
std::vector<std::string> PathsOf(const std::string& machine, std::string_view key, const std::string& name) {
    std::vector<std::string> paths;
    for (const auto& [place, keys] : kPlaces) {
        if (std::ranges::find(keys, key) == keys.end())
            continue;
        std::string& path = paths.emplace_back(place);
        if (const std::size_t own = path.find('@'); own != path.npos)
            path.replace(own, 1, machine);
        path.replace(path.find('*'), 1, name);
    }
    return paths;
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

bool HasGame(const BasicConfig& basic, SmallGameState game) {
    const bool isScroll = basic.TapBoxPuzzleType == TapBoxPuzzleType::PuzzleTapScroll;
    if (game == SmallGameState::TapBox || game == SmallGameState::TapScroll) // settings call both TapBox
        return basic.HasSmallGame(SmallGameState::TapBox) && isScroll == (game == SmallGameState::TapScroll);
    return basic.HasSmallGame(game);
}

// Boxes that stay open, and signs with numbers: the game would wait for a touch on one that isn't there.
void CheckBoard(const Table& table, const BasicConfig& basic, const std::string& view) {
    const bool staysOpen = basic.TapBoxPuzzleType == TapBoxPuzzleType::PuzzleTapChip ||
        basic.TapBoxPuzzleType == TapBoxPuzzleType::PuzzleMoneyBags;
    if (basic.HasSmallGame(SmallGameState::TapBox) && staysOpen) {
        const int boxes = static_cast<int>(table.all.PartsOf(view, "charList").size());
        if (!basic.GetBoolValueFromKey("IsEndWhenAllBoxOpen") ||
            basic.GetIntValueFromKey("TapBoxTotalBoxNum") > boxes)
            ReportSetting(
                table,
                "TapBoxTotalBoxNum",
                "the game must end with the last of " + std::to_string(boxes) +
                    " boxes, see IsEndWhenAllBoxOpen");
    }
    if (basic.HasSmallGame(SmallGameState::Cornucopia) &&
        basic.GetKeyValues<std::string>("FreeSpinDefaultStep") !=
            table.all.PartsOf(view, "freeSpinSelectSigns"))
        ReportSetting(table, "FreeSpinDefaultStep", "must be the numbers on the signs of " + view);
}

void CheckRings(const Table& table, const std::string& wheel, std::size_t rings) {
    const std::string name = Schema::NameOf(wheel, table.name);
    const Sheet* cells = table.Find(wheel);
    for (std::size_t row = 0; cells && row < cells->RowCount(); ++row) {
        for (const char* column : {"ratio", "angle"}) {
            if (!cells->Has(column) || cells->Texts(row, column).size() < rings)
                Table{name, *cells, table.all}.Report(
                    row, column, "the wheel has " + std::to_string(rings) + " rings, each needs its own");
        }
    }
}

// Each wheel of the view has its button, or one button turns several rings.
void CheckWheels(
    const std::function<bool(const std::string& path)>& exists,
    const Table& table,
    const std::string& machine,
    const BasicConfig& basic) {
    for (const std::string sheet : {"Payout", "LuckyPayout", "UnluckyPayout"}) {
        const std::string name = Schema::NameOf(sheet, table.name);
        const Sheet* payouts = table.Find(sheet);
        for (std::size_t row = 0; payouts && payouts->Has("wheelNames") && row < payouts->RowCount(); ++row) {
            const std::vector<std::string> wheels = payouts->Texts(row, "wheelNames");
            const auto view = basic.WheelPrefabNameDict.find(payouts->Get<int>(row, "id"));
            if (wheels.empty() || view == basic.WheelPrefabNameDict.end())
                continue;
            const std::vector<std::string> paths = PathsOf(machine, "WheelPrefabNameDict", view->second);
            const auto path = std::ranges::find_if(paths, exists);
            const std::size_t buttons =
                path == paths.end() ? 0 : table.all.PartsOf(*path, "clickButtons").size();
            if (buttons == 0)
                continue; // no wheels, which is told
            if (wheels.size() != buttons) {
                Table{name, *payouts, table.all}.Report(
                    row, "wheelNames", *path + " has " + std::to_string(buttons) + " to turn");
                continue;
            }
            const std::size_t rings = table.all.PartsOf(*path, "rotaryControllers").size() / buttons;
            for (const std::string& wheel : wheels) {
                for (const std::string& cells : {wheel, "Lucky" + wheel})
                    CheckRings(table, cells, rings);
            }
        }
    }
}

void CheckBonusViews(
    const std::function<bool(const std::string& path)>& exists,
    const Table& table,
    const std::string& machine) {
    const BasicConfig basic = BasicOf(table);
    CheckWheels(exists, table, machine, basic);
    for (const auto& [game, key, component, isNeeded] : kClassesOfGames) {
        if (!HasGame(basic, game))
            continue;
        const std::string setting(key);
        const std::vector<std::string> names = NamesIn(machine, setting, basic.ValueFromKey(key));
        if (names.empty()) {
            if (isNeeded)
                ReportSetting(table, setting, std::string(engine::NameOf(game)) + " needs one");
            continue;
        }
        const std::vector<std::string> paths = PathsOf(machine, key, names.front());
        const auto path = std::ranges::find_if(paths, exists);
        if (path == paths.end())
            continue; // which is told
        if (!table.all.IsView(*path, component))
            ReportSetting(table, setting, *path + " is no " + std::string(component));
        else if (key.starts_with("SmallGamePrefab"))
            CheckBoard(table, basic, *path);
        if (key == "SmallGamePrefabs" && names.size() < 2)
            ReportSetting(table, setting, "needs the view and its extra reel");
    }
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
            const std::vector<std::string> paths = PathsOf(machine, key, value);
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
    if (!sheet)
        return;
    try {
        CheckBonusViews(exists, Table{name, *sheet, tables}, machine);
    } catch (const std::runtime_error&) {
        // a setting that cannot be read, which is told
    }
}

} // namespace content
