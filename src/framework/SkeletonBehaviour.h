#pragma once
#include "engine/animation/Skeleton.h"
#include "framework/IAnimationBehaviour.h"

#include <memory>

// The animation of a Skeleton, and the pictures in its slots.
class SkeletonBehaviour : public IAnimationBehaviour {
    COMPONENT(SkeletonBehaviour, IAnimationBehaviour)
public:
    void OnCreate() override;
    void OnStart() override { InitComplete(); }

    void PlayAnimation(const std::string& name, bool loop) override { Skeleton->Play(name, loop); }
    void UpdateSkeleton(float seconds) { Skeleton->Advance(seconds); }

    // Null if there is none. Positions are those on the parent bone, 0 for an unknown slot.
    engine::Node* GetSlotByName(const std::string& name) const { return Skeleton->FindSlot(name); }
    std::shared_ptr<const engine::Sprite> GetAtlasRegionByName(const std::string& name) const;
    float GetSlotPositionXByName(const std::string& slotName) const;
    float GetSlotPositionYByName(const std::string& slotName) const;

    // Shows another picture in a slot that has an image, or a mesh. Nothing happens if it has the other one,
    // or slot or region are missing.
    void ChangeSlotRegion(const std::string& slotName, const std::string& regionName);
    void ChangeSlotMeshRegion(const std::string& slotName, const std::string& regionName);

private:
    engine::ClipPlayer& Player() const override { return *Skeleton; }

    engine::Ref<engine::Skeleton> Skeleton;
};
