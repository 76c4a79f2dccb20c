#pragma once
#include "engine/animation/Animator.h"
#include "framework/IAnimationBehaviour.h"

// The animation of an Animator on the same node. A clip counts as complete shortly before its end, so that
// what follows begins without a gap. Every event of a clip reaches the callbacks of its name and, as a
// trigger, the animators of an AnimationTransmitor on this node. One that only these hear is written as
//
//   "events": [[0.5, "EventCall", "Shake"]]
class SkeletonAnimationBehavior : public IAnimationBehaviour {
    COMPONENT(SkeletonAnimationBehavior, IAnimationBehaviour)
public:
    void OnCreate() override { Init(); }
    void Init(); // also by whoever needs callbacks before the node is first shown

    void PlayAnimation(const std::string& name, bool loop) override; // the clip itself says whether it loops
    bool IsInState(const std::string& name) const { return _animator->Playing() == name; }
    std::size_t GetCurStateHash() const { return std::hash<std::string>()(_animator->Playing()); }

    void SetTrigger(const std::string& key); // in effect when the call returns
    void ResetTrigger(const std::string& key) { _animator->ResetTrigger(key); }
    void SetBool(const std::string& key, bool value) { _animator->SetBool(key, value); }
    bool GetBool(const std::string& key) const { return _animator->GetBool(key); }
    void SetInt(const std::string& key, int value) { _animator->SetInt(key, value); }
    int GetInt(const std::string& key) const { return _animator->GetInt(key); }
    void SetFloat(const std::string& key, float value) { _animator->SetFloat(key, value); }
    float GetFloat(const std::string& key) const { return _animator->GetFloat(key); }
    void UpdateAnimation(float seconds) { _animator->Advance(seconds); }

    void EventCall(const std::string& event);

private:
    engine::ClipPlayer& Player() const override { return *_animator; }
    void OnClipEvent(const engine::ClipEvent& event);

    engine::Ref<engine::Animator> _animator;
    bool _inited = false;
};
