/*
 * Passes the ends and events of a Skeleton on to the animation callbacks, and reads or changes
 * what its slots show. OnCreate subscribes, while InitComplete waits for OnStart. The slot methods
 * that read a position or change a region look the slot up first, so an unknown name does no harm.
 */
#include "framework/SkeletonBehaviour.h"

#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Mesh.h"

using namespace engine;

COMPONENT_TYPE(SkeletonBehaviour, FIELD(Skeleton))

void SkeletonBehaviour::OnCreate() {
    ReportStartAndLeave();
    Skeleton->onEnd.Add(this, [this](const std::string& animation) {
        InvokeAnimationCallback(AnimationEventType::Complete, animation);
    });
    Skeleton->onEvent.Add(this, [this](const ClipEvent& event) {
        InvokeAnimationCallback(AnimationEventType::Event, event.name);
    });
}

std::shared_ptr<const Sprite> SkeletonBehaviour::GetAtlasRegionByName(const std::string& name) const {
    return Skeleton->FindRegion(name);
}

float SkeletonBehaviour::GetSlotPositionXByName(const std::string& slotName) const {
    const Node* slot = GetSlotByName(slotName);
    // An unknown slot and one at the origin of its bone both give 0; GetSlotByName tells them
    // apart.
    return slot ? slot->GetPlace().position.x : 0;
}

float SkeletonBehaviour::GetSlotPositionYByName(const std::string& slotName) const {
    const Node* slot = GetSlotByName(slotName);
    return slot ? slot->GetPlace().position.y : 0;
}

void SkeletonBehaviour::ChangeSlotRegion(const std::string& slotName, const std::string& regionName) {
    const Node* slot = GetSlotByName(slotName);
    // The image decides here and the mesh in ChangeSlotMeshRegion; both end in the same SetRegion
    // call.
    if (slot && slot->Get<Image>())
        Skeleton->SetRegion(slotName, regionName);
}

void SkeletonBehaviour::ChangeSlotMeshRegion(const std::string& slotName, const std::string& regionName) {
    const Node* slot = GetSlotByName(slotName);
    if (slot && slot->Get<Mesh>())
        Skeleton->SetRegion(slotName, regionName);
}
