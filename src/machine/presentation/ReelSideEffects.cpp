/*
 * Finds the node for each phase in the reel frame, hides it, and fills it with the effects that
 * the machine's config asks for. Showing a phase later only switches that node. Until Init has run
 * the places are null, and Show does nothing.
 */
#include "machine/presentation/ReelSideEffects.h"

#include "core/spin/BasicConfig.h"
#include "engine/core/Node.h"
#include "machine/MachineController.h"
#include "machine/presentation/PuzzleEffectConfig.h"

using namespace engine;

namespace {

constexpr const char* kMiddle = "Idle_ReelSideLigth_Center";

struct Place {
    const char* name;
    const char* effect = nullptr; // goes to each child of the place, if the machine has it
    const bool BasicSceneConfig::*hasEffect = nullptr;
};
// In the order of ReelSide.
constexpr Place kPlaces[] = {
    {"StartEffect"},
    {"IdleReelSideEffect", "Idle_ReelSideLight", &BasicSceneConfig::HasIdleReelSideEffect},
    {"SpinReelSideEffect", "Spin_ReelSideLight", &BasicSceneConfig::HasSpinReelSideEffect},
    {"SpinReelSideEndEffect", "Spin_ReelSideLightEnd", &BasicSceneConfig::HasSpinReelSideEffect},
    {"RespinReelSideEffect", "Respin_ReelSideLight", &BasicSceneConfig::HasRespinReelSideEffect},
    {"NormalWinReelSideEffect", "LowWin_ReelSideLight", &BasicSceneConfig::HasNormalWinReelSideEffect},
    {"BigWinReelSurroundingsEffect"},
};

void Add(Node* parent, const std::string& effect) {
    if (!parent)
        return;
    // The view itself can be on from the start, since the place around it decides whether it is
    // seen.
    if (Node* view = PuzzleEffectConfig::Create(parent, PuzzleEffectConfig::GetPath(effect)))
        view->SetActive(true);
}

} // namespace

void ReelSideEffects::Init(Node& reelFrame) {
    const BasicConfig& basic = MachineController::Instance().BasicConfig();
    // The index stands for a row of kPlaces, a ReelSide and an entry of _places at once, so a new
    // phase needs all three extended in the same order.
    for (std::size_t i = 0; i < std::size(kPlaces); ++i) {
        const Place& place = kPlaces[i];
        Node* node = _places[i] = reelFrame.FindDeep(place.name);
        if (!node)
            continue;
        node->SetActive(false);
        // Start and BigWin have no flag in the table; they are filled after the loop.
        if (!place.hasEffect || !(basic.*place.hasEffect))
            continue;
        const bool isOnlyMiddle =
            static_cast<ReelSide>(i) == ReelSide::Idle && basic.IsOnlyMiddleReelIdleReelSideEffect;
        for (Node* side : node->Children()) {
            // Either the children named kMiddle get the effect or the others do, never both.
            if ((side->Name() == kMiddle) == isOnlyMiddle)
                Add(side, place.effect);
        }
    }
    // The config's text only decides whether there is a start effect; the name looked up is fixed.
    if (!basic.StartEffect.empty())
        Add(_places[static_cast<int>(ReelSide::Start)], "Start");
    Node* surroundings = _places[static_cast<int>(ReelSide::BigWin)];
    if (basic.HasBigWinReelSurroundingsEffect)
        Add(surroundings, "HighWin_ReelSurroundings");
    Add(surroundings, "HighWin_SpotLight");
}

void ReelSideEffects::Show(ReelSide phase, bool isShown) {
    if (Node* place = _places[static_cast<int>(phase)])
        place->SetActive(isShown);
}
