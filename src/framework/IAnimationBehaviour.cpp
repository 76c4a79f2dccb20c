#include "framework/IAnimationBehaviour.h"

#include "engine/animation/ClipPlayer.h"

using namespace engine;

COMPONENT_TYPE(IAnimationBehaviour, FIELD(OnInitComplete))

std::vector<std::string> IAnimationBehaviour::GetAllAnimationNames() const {
    std::vector<std::string> names;
    for (const Clip& clip : Player().Clips())
        names.push_back(clip.name);
    return names;
}

std::string IAnimationBehaviour::GetCurAnimationName() const {
    return Player().Playing();
}

float IAnimationBehaviour::GetDurationByName(const std::string& name) const {
    return Player().LengthOf(name);
}

void IAnimationBehaviour::RegisteCallBack(
    AnimationEventType type, const std::string& name, Delegate<> callBack) {
    auto& callBacks = _animationCallBacks[{type, name}];
    std::erase_if(callBacks, [](const Delegate<>& entry) { return !entry.Owner(); });
    callBacks.push_back(std::move(callBack));
}

void IAnimationBehaviour::UnregisteCallBack(
    AnimationEventType type, const std::string& name, const Delegate<>& callBack) {
    std::erase(_animationCallBacks[{type, name}], callBack);
}

void IAnimationBehaviour::InvokeAnimationCallback(AnimationEventType type, const std::string& name) const {
    const auto found = _animationCallBacks.find({type, name});
    if (found == _animationCallBacks.end())
        return;
    const std::vector<Delegate<>> callBacks = found->second; // one of them may change the list
    for (const Delegate<>& callBack : callBacks)
        callBack();
}

void IAnimationBehaviour::ReportStartAndLeave() {
    Player().onBegin.Add(
        this, [this](const std::string& clip) { InvokeAnimationCallback(AnimationEventType::Start, clip); });
    Player().onLeave.Add(
        this, [this](const std::string& clip) { InvokeAnimationCallback(AnimationEventType::Leave, clip); });
}

void IAnimationBehaviour::InitComplete() {
    _isInitComplete = true;
    Invoke(OnInitComplete);
}
