#include "machine/presentation/ParticleAdaptors.h"

#include "engine/core/Node.h"
#include "engine/particles/ParticleSystem.h"
#include "machine/MachineController.h"
#include "machine/PuzzleConfig.h"
#include "utility/DeviceUtility.h"

using namespace engine;

COMPONENT_TYPE(UIParticleScale)
COMPONENT_TYPE(GamePariculeCustom)
COMPONENT_TYPE(GameAdjustParicule, FIELD(StartSize3d))
COMPONENT_TYPE(ModifyParticleSortLayerBehaviour, FIELD(_layerOrder))

namespace {

constexpr float kReelFrameScaleOnIpad = 1.16f; // outside of machines

std::vector<ParticleSystem*> FindParticles(const Node& node) {
    std::vector<ParticleSystem*> particles;
    node.GetAllBelow(particles);
    return particles;
}

float GetScreenScale() {
    return std::min(DeviceUtility::GetScreenWidthHeightRatio() / DeviceUtility::DesignRatio, 1.0f);
}

float GetReelScale() {
    const MachineController& machine = MachineController::Instance();
    if (!DeviceUtility::IsIPadResolution())
        return GetScreenScale();
    return GetScreenScale() *
        (machine.IsPlaying() ? machine.PuzzleConfig->GetReelFrameScaleOnIpad() : kReelFrameScaleOnIpad);
}

} // namespace

void UIParticleScale::OnCreate() {
    for (ParticleSystem* particles : FindParticles(GetNode()))
        _scaleDatas.push_back({&particles->GetNode(), particles->GetNode().GetPlace().scale});
}

void UIParticleScale::OnStart() {
    for (const auto& [node, scale] : _scaleDatas) {
        if (node)
            node->SetScale({scale.x * GetScale(), scale.y * GetScale(), scale.z});
    }
}

float UIParticleScale::GetScale() const {
    return GetScreenScale();
}

float GamePariculeCustom::GetScale() const {
    return GetReelScale();
}

void GameAdjustParicule::OnCreate() {
    if (!StartSize3d)
        return;
    for (ParticleSystem* particles : FindParticles(GetNode()))
        particles->size = particles->size * GetReelScale();
}

void ModifyParticleSortLayerBehaviour::OnStart() {
    for (ParticleSystem* particles : FindParticles(GetNode()))
        _particleSystemRenders.emplace_back(particles);
}

void ModifyParticleSortLayerBehaviour::OnFrame() {
    for (const auto& particles : _particleSystemRenders) {
        if (!particles)
            continue;
        particles->GetNode().hasLayer = true;
        particles->GetNode().layer = _layerOrder;
    }
}
