#pragma once
#include "engine/core/Component.h"
#include "engine/core/Event.h"

#include <map>
#include <string>
#include <vector>

namespace engine {
class Animator;
}

// Numbered moments in the clips of an Animator on the same node, for views that wait for them:
//
//   "events": [[0.4, "OnAnimatorCallBack", 1]]
//
//   _animator->RegisteCallBack(1, {this, &Panel::OnHidden});      // void OnHidden(int key)
//   _animator->SetTrigger("Hide", 1);
class AnimatorBehaviour : public engine::Component {
    COMPONENT(AnimatorBehaviour, engine::Component)
public:
    // Called in the order of registration; who registers twice is called twice. Callbacks may change all
    // this: it counts from the next call. They are never called once their object is gone.
    bool RegisteCallBack(int key, engine::Delegate<int> callBack);
    bool UnregisteCallBack(int key, const engine::Delegate<int>& callBack); // the first registration of it

    // Whoever waits for a key names it: if no clip has it, its callbacks are called at once.
    void SetTrigger(const std::string& triggerName, int wantedKey = -1);
    void SetBool(const std::string& name, bool value);

    void OnAnimatorCallBack(int key);

private:
    bool HasKey(int key);
    void ReadKeys();

    engine::Ref<engine::Animator> _animator;
    std::map<int, std::vector<engine::Delegate<int>>> _animatorCallBack;
    std::vector<int> _indexList; // the keys in the clips; read when first needed
};
