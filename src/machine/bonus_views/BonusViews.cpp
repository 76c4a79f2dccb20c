/*
 * Makes the screens of a machine's bonus games from the paths in its configuration, and later
 * finds the one for a game that starts. Create has to run before Find, which takes for granted
 * that each configured wheel path has an entry. Wheels are chosen by the payout that triggered
 * them, the other games by their state alone.
 */
#include "machine/bonus_views/BonusViews.h"

#include "assets/MachineViews.h"
#include "core/features/CorePlayModule.h"
#include "engine/core/Node.h"
#include "framework/LogUtility.h"
#include "machine/MachineController.h"
#include "machine/PuzzleMachine.h"
#include "machine/bonus_views/BonusView.h"
#include "machine/symbols/PuzzleReelFrame.h"

using namespace engine;

COMPONENT_TYPE(BonusView)

namespace {

Node& ScreenOf(PuzzleMachine& machine) {
    return machine.GetNode();
}
Node& Reels(PuzzleMachine& machine) {
    return machine.ReelFrame().GetNode();
}

struct ViewPlace {
    SmallGameState game;
    Node& (*parent)(PuzzleMachine&);
    bool isShown; // from the beginning: it has something to show beside the game
};

// All others lie over the whole screen, hidden.
constexpr ViewPlace kPlaces[] = {
    {SmallGameState::ReSpinRatio, ScreenOf, true},
    {SmallGameState::DeluxeVegas, Reels, false},
    {SmallGameState::Cornucopia, Reels, true},
    {SmallGameState::MineCar, Reels, true},
    {SmallGameState::NinelineReSpin, Reels, false},
    {SmallGameState::BonusFewTimesRespin, Reels, false},
};

// The first entry whose game the machine has decides, so the order of the table matters for a
// machine with several of them.
ViewPlace GetPlace(const BasicConfig& basic) {
    const auto place = std::ranges::find_if(
        kPlaces, [&](const ViewPlace& candidate) { return basic.HasSmallGame(candidate.game); });
    return place == std::end(kPlaces) ? ViewPlace{SmallGameState::None, ScreenOf, false} : *place;
}

BonusView* CreateView(PuzzleMachine& machine, const std::string& path, Node& parent, bool isShown) {
    // An empty path means that nothing is configured and passes silently, while a path that yields
    // no view is logged. Both give null.
    if (path.empty())
        return nullptr;
    Node* node =
        UIUtility::CreateMachineAsset(path, MachineController::Instance().Name(), &parent, true, true, true);
    BonusView* view = node ? node->Get<BonusView>() : nullptr;
    if (!view) {
        LogUtility::LogError("There is no bonus view ", path);
        return nullptr;
    }
    node->SetActive(isShown);
    view->Init(machine);
    return view;
}

std::string GetViewPath(const BasicConfig& basic) {
    if (!basic.SmallGamePrefabs.empty())
        return basic.SmallGamePrefabs.front();
    // The folder is put only before a path that isn't empty. Otherwise the folder alone would get
    // past the check for an empty path in CreateView and be logged as an error.
    const bool isEffect = basic.HasSmallGame(SmallGameState::DollarRoll) && !basic.SmallGamePrefab.empty();
    return (isEffect ? "Effect/Prefab/" : "") + basic.SmallGamePrefab;
}

} // namespace

void BonusViews::Create(PuzzleMachine& machine) {
    const BasicConfig& basic = MachineController::Instance().BasicConfig();
    const ViewPlace place = GetPlace(basic);
    _view = CreateView(machine, GetViewPath(basic), place.parent(machine), place.isShown);
    _luckyRatio = CreateView(machine, basic.LuckyRatioPrefab, ScreenOf(machine), false);
    for (const auto& [row, path] : basic.WheelPrefabNameDict) {
        // A view that couldn't be made is kept as null, so the path is not tried again for another
        // row and the lookup in Find still meets an entry.
        if (!_wheels.contains(path))
            _wheels[path] = CreateView(machine, path, ScreenOf(machine), false);
    }
}

BonusView* BonusViews::Find(SmallGameState game) const {
    if (game == SmallGameState::NinelineLuckyRatio)
        return _luckyRatio;
    // Any other game gets the one main view; whether the machine has that game is not checked
    // here.
    if (game != SmallGameState::Wheel)
        return _view;
    const MachineController& controller = MachineController::Instance();
    const PayoutData* won = controller.CoreMachine()->PlayModule().TriggerPayoutData();
    const auto& paths = controller.BasicConfig().WheelPrefabNameDict;
    // Without a triggering payout, or with one whose row names no wheel, the result is null.
    const auto path = won ? paths.find(won->id) : paths.end();
    return path == paths.end() ? nullptr : _wheels.at(path->second);
}
