#pragma once
#include "engine/core/Component.h"
#include "engine/core/Event.h"

#include <map>
#include <string>
#include <utility>
#include <vector>

namespace engine {
class ClipPlayer;
}

ENUM(AnimationEventType, Start, Complete, Leave, Event)

// An animation as its view knows it, whatever plays it. The view is called back when a clip starts, is
// complete or gives way to another one, and at the events within clips.
//
//   _chest->RegisteCallBack(AnimationEventType::Complete, "open", {this, &Prize::OnOpened});
class IAnimationBehaviour : public engine::Component {
    COMPONENT(IAnimationBehaviour, engine::Component)
public:
    virtual void PlayAnimation(const std::string& name, bool loop) = 0;
    std::vector<std::string> GetAllAnimationNames() const;
    std::string GetCurAnimationName() const;
    float GetDurationByName(const std::string& name) const; // seconds; 0 if there is none

    // Called in the order of registration; who registers twice is called twice. Callbacks may change all
    // this: it counts from the next call. They are never called once their object is gone.
    void RegisteCallBack(AnimationEventType type, const std::string& name, engine::Delegate<> callBack);
    // Every registration of it. Closures cannot be told apart and stay.
    void
    UnregisteCallBack(AnimationEventType type, const std::string& name, const engine::Delegate<>& callBack);

    bool IsInitComplete() const { return _isInitComplete; }

protected:
    virtual engine::ClipPlayer& Player() const = 0;
    void InvokeAnimationCallback(AnimationEventType type, const std::string& name) const;
    void ReportStartAndLeave();
    void InitComplete();

private:
    engine::Calls OnInitComplete;
    bool _isInitComplete = false;
    std::map<std::pair<AnimationEventType, std::string>, std::vector<engine::Delegate<>>> _animationCallBacks;
};
