#include "machine/presentation/ReelSideEffects.h"

#include "core/spin/BasicConfig.h"
#include "engine/core/Node.h"
#include "machine/MachineController.h"
#include "machine/presentation/PuzzleEffectConfig.h"

using namespace engine;

namespace {

constexpr const char* kMiddle = "Idle_ReelSideLigth_Center";

struct Place {
    const char *name, *effect;
    bool isOnEachSide; // the effect goes to each child of the place
    bool (*isUsed)(const BasicConfig& basic);
};
// In the order of ReelSide.
constexpr Place kPlaces[] = {
    {"StartEffect", "Start", false, [](const BasicConfig& basic) { return !basic.StartEffect.empty(); }},
    {"IdleReelSideEffect",
     "Idle_ReelSideLight",
     true,
     [](const BasicConfig& basic) { return basic.HasIdleReelSideEffect; }},
    {"SpinReelSideEffect",
     "Spin_ReelSideLight",
     true,
     [](const BasicConfig& basic) { return basic.HasSpinReelSideEffect; }},
    {"SpinReelSideEndEffect",
     "Spin_ReelSideLightEnd",
     true,
     [](const BasicConfig& basic) { return basic.HasSpinReelSideEffect; }},
    {"RespinReelSideEffect",
     "Respin_ReelSideLight",
     true,
     [](const BasicConfig& basic) { return basic.HasRespinReelSideEffect; }},
    {"NormalWinReelSideEffect",
     "LowWin_ReelSideLight",
     true,
     [](const BasicConfig& basic) { return basic.HasNormalWinReelSideEffect; }},
    {"BigWinReelSurroundingsEffect",
     "HighWin_ReelSurroundings",
     false,
     [](const BasicConfig& basic) { return basic.HasBigWinReelSurroundingsEffect; }},
};

void Add(Node& parent, const std::string& effect) {
    if (Node* view = PuzzleEffectConfig::Create(&parent, PuzzleEffectConfig::GetPath(effect)))
        view->SetActive(true);
}

} // namespace

void ReelSideEffects::Init(Node& reelFrame) {
    const BasicConfig& basic = MachineController::Instance().BasicConfig();
    for (std::size_t i = 0; i < std::size(kPlaces); ++i) {
        const Place& place = kPlaces[i];
        Node* node = _places[i] = reelFrame.FindDeep(place.name);
        if (!node)
            continue;
        node->SetActive(false);
        if (!place.isUsed(basic))
            continue;
        if (!place.isOnEachSide) {
            Add(*node, place.effect);
            continue;
        }
        const bool isOnlyMiddle =
            static_cast<ReelSide>(i) == ReelSide::Idle && basic.IsOnlyMiddleReelIdleReelSideEffect;
        for (Node* side : node->Children()) {
            if ((side->Name() == kMiddle) == isOnlyMiddle)
                Add(*side, place.effect);
        }
    }
    if (Node* surroundings = _places[static_cast<int>(ReelSide::BigWin)])
        Add(*surroundings, "HighWin_SpotLight");
}

void ReelSideEffects::Show(ReelSide phase, bool isShown) {
    if (Node* place = _places[static_cast<int>(phase)])
        place->SetActive(isShown);
}
