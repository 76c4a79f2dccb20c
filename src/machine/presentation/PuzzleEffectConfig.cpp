/*
 * Turns the name of an effect into a template path, and builds hidden nodes from such paths.
 * GetPath may name a template that doesn't exist, so Create looks again, and its callers have to
 * expect null.
 */
#include "machine/presentation/PuzzleEffectConfig.h"

#include "assets/MachineViews.h"
#include "engine/core/Node.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "machine/MachineController.h"

using namespace engine;

namespace {

bool HasTemplate(const std::string& path) {
    return World::Current().content.Find<Template>(path + Template::kExtension) != nullptr;
}

} // namespace

std::string PuzzleEffectConfig::GetPath(const std::string& effect, const std::string& variant) {
    const std::string& machine = MachineController::Instance().Name();
    const std::string own = "Effect/Prefab/" + machine + "/FX_" + machine + "_" + effect + variant;
    // On M1, "Idle_ReelLight" with variant "2" gives Effect/Prefab/M1/FX_M1_Idle_ReelLight2, or
    // else Effect/Prefab/FX_Idle_ReelLight, where the variant is dropped.
    return HasTemplate(own) ? own : "Effect/Prefab/FX_" + effect;
}

Node* PuzzleEffectConfig::Create(Node* parent, const std::string& path) {
    if (!HasTemplate(path))
        return nullptr;
    Node* effect =
        UIUtility::CreateMachineAsset(path, MachineController::Instance().Name(), parent, true, false, true);
    effect->SetActive(false);
    return effect;
}
