#include "machine/presentation/PuzzleEffectConfig.h"

#include "assets/MachineViews.h"
#include "engine/core/Node.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "machine/MachineController.h"

using namespace engine;

std::string PuzzleEffectConfig::GetPath(const std::string& effect) {
    const std::string& machine = MachineController::Instance().Name();
    return "Effect/Prefab/" + machine + "/FX_" + machine + "_" + effect;
}

Node* PuzzleEffectConfig::Create(Node* parent, const std::string& path) {
    if (!World::Current().content.Find<Template>(path + Template::kExtension))
        return nullptr;
    Node* effect =
        UIUtility::CreateMachineAsset(path, MachineController::Instance().Name(), parent, true, false, true);
    effect->SetActive(false);
    return effect;
}
