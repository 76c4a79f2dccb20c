/*
 * Lets views wait for numbered moments in an animator's clips. Callbacks are kept in lists by key,
 * and OnAnimatorCallBack, which the clips call, runs the list of its key. HasKey tells whether the
 * clips hold a key at all; SetTrigger relies on it to avoid a wait that would never end.
 */
#include "framework/AnimatorBehaviour.h"

#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "framework/LogUtility.h"

#include <algorithm>

using namespace engine;

COMPONENT_TYPE(AnimatorBehaviour, FIELD(_animator), OPERATION(OnAnimatorCallBack))

bool AnimatorBehaviour::RegisteCallBack(int key, Delegate<int> callBack) {
    // A missing key is only logged. The callback is registered all the same, because SetTrigger
    // can still call it for such a key.
    if (!HasKey(key))
        LogUtility::LogError("Animator ", _animator->GetNode().Name(), " has no callback contain key ", key);
    auto& callBacks = _animatorCallBack[key];
    // Entries whose owner is gone are dropped here, so that repeated registration does not pile
    // them up.
    std::erase_if(callBacks, [](const Delegate<int>& entry) { return !entry.Owner(); });
    callBacks.push_back(std::move(callBack));
    return true;
}

bool AnimatorBehaviour::UnregisteCallBack(int key, const Delegate<int>& callBack) {
    auto& callBacks = _animatorCallBack[key];
    if (const auto found = std::ranges::find(callBacks, callBack); found != callBacks.end())
        callBacks.erase(found);
    return true;
}

void AnimatorBehaviour::SetTrigger(const std::string& triggerName, int wantedKey) {
    _animator->SetTrigger(triggerName);
    // The default -1 means that nobody waits.
    if (wantedKey != -1 && !HasKey(wantedKey))
        OnAnimatorCallBack(wantedKey);
}

void AnimatorBehaviour::SetBool(const std::string& name, bool value) {
    _animator->SetBool(name, value);
}

void AnimatorBehaviour::OnAnimatorCallBack(int key) {
    const auto callBacks = _animatorCallBack[key]; // one of them may change the list
    for (const Delegate<int>& callBack : callBacks)
        callBack(key);
}

bool AnimatorBehaviour::HasKey(int key) {
    // If the clips hold no keys, the list stays empty and they are read again at the next
    // question.
    if (_indexList.empty())
        ReadKeys();
    return std::ranges::find(_indexList, key) != _indexList.end();
}

void AnimatorBehaviour::ReadKeys() {
    for (const Clip& clip : _animator->Clips()) {
        for (const ClipEvent& event : _animator->EventsOf(clip.name)) {
            if (event.name != "OnAnimatorCallBack")
                continue;
            const int key = static_cast<int>(event.argument.number);
            if (std::ranges::find(_indexList, key) == _indexList.end())
                _indexList.push_back(key);
            else
                LogUtility::Log("Animator ", _animator->GetNode().Name(), " already contain function ", key);
        }
    }
}
