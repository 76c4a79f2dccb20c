#pragma once
#include "engine/view/TouchTarget.h"
#include "tables/SystemType.h"
#include "ui/windows/PopUpControler.h"

namespace engine {
class Mesh;
class Text;
} // namespace engine

class SystemEntranceBase;

// Hands touches on to a button below the window.
class ForceGuideClick : public engine::TouchTarget {
    COMPONENT(ForceGuideClick, engine::TouchTarget)
public:
    void OnEnter() override { HandOn(&TouchTarget::OnEnter); }
    void OnExit() override { HandOn(&TouchTarget::OnExit); }
    void OnPress(engine::Vec2 point) override { HandOn(&TouchTarget::OnPress, point); }
    void OnRelease(engine::Vec2 point) override { HandOn(&TouchTarget::OnRelease, point); }
    void OnClick() override { HandOn(&TouchTarget::OnClick); }

    engine::Ref<engine::TouchTarget> target; // null until there is one

private:
    template <class... Points>
    void HandOn(void (TouchTarget::*touch)(Points...), Points... points) {
        if (target)
            (*target.*touch)(points...);
    }
};

// Leads the player to the entrance of a feature that has just opened: the lobby goes dark, a spotlight closes
// in on the entrance, and its lock breaks. From then on a touch gets through, and only there.
class UnLockGuidView : public PopUpControler {
    COMPONENT(UnLockGuidView, PopUpControler)
public:
    void Init(SystemEntranceBase& entrance);

    void Show() override;
    void Hide() override; // however it comes to that, the guide is over
    void OnFrame() override;

private:
    void OnSystemOpen(SystemType);
    engine::Step Guide();
    engine::Rect PlaceOfEntrance() const; // on the reference screen
    void FollowEntrance();
    void ShowLight(float radius, float alpha);

    engine::Ref<engine::Node> Spot; // all that is to be seen, around the entrance
    engine::Ref<engine::Mesh> Light;
    engine::Ref<engine::Node> GuideHand; // and what else comes when the lock has broken
    engine::Ref<engine::Text> UnlockDescription;
    engine::Ref<ForceGuideClick> GuideClick;

    engine::Ref<SystemEntranceBase> _entrance;
};
