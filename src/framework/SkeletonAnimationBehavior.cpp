/*
 * Turns the events of an Animator's clips into animation callbacks and triggers. Init adds a
 * completion event to each clip and subscribes; OnClipEvent then tells completions from ordinary
 * events, which go on to EventCall.
 */
#include "framework/SkeletonAnimationBehavior.h"

#include "engine/core/Node.h"
#include "framework/AnimationTransmitor.h"

using namespace engine;

COMPONENT_TYPE(SkeletonAnimationBehavior, FIELD(_animator), OPERATION(EventCall))

namespace {

constexpr const char* kEventCallFuncName = "EventCall";
constexpr const char* kNoExchangeEventPrefix = "Const"; // such events are for the AnimationTransmitor alone
constexpr const char* kCompletion = "AnimationComplete";
constexpr float kCompletionShare = 0.98f; // of the length of a clip

} // namespace

void SkeletonAnimationBehavior::Init() {
    // A second pass would add the completion events and the handlers twice.
    if (std::exchange(_inited, true))
        return;
    for (const Clip& clip : _animator->Clips()) {
        std::vector<ClipEvent> events = _animator->EventsOf(clip.name);
        // A clip of 2 seconds reports at 1.96. Its name travels as the argument, where OnClipEvent
        // reads it.
        events.push_back({kCompletionShare * clip.length, kCompletion, {0, clip.name}});
        _animator->SetEvents(clip.name, std::move(events));
    }
    _animator->onEvent.Add(this, &SkeletonAnimationBehavior::OnClipEvent);
    ReportStartAndLeave();
    // Clips that got a completion event above are skipped here, or they would complete twice.
    _animator->onEnd.Add(this, [this](const std::string& clip) {
        if (_animator->EventsOf(clip).empty()) // a missing clip has only its end
            InvokeAnimationCallback(AnimationEventType::Complete, clip);
    });
    InitComplete();
}

void SkeletonAnimationBehavior::PlayAnimation(const std::string& name, bool /*loop*/) {
    _animator->Play(name);
}

void SkeletonAnimationBehavior::SetTrigger(const std::string& key) {
    _animator->SetTrigger(key);
    // Advancing by no time lets the animator act on the trigger without moving the clip on.
    _animator->Advance(0);
}

void SkeletonAnimationBehavior::EventCall(const std::string& event) {
    InvokeAnimationCallback(AnimationEventType::Event, event);
    if (AnimationTransmitor* transmitor = GetNode().Get<AnimationTransmitor>())
        transmitor->ConstTransmitTrigger(event);
}

void SkeletonAnimationBehavior::OnClipEvent(const ClipEvent& event) {
    // Completion is tested first, or it would be passed on as an ordinary event too.
    if (event.name == kCompletion)
        InvokeAnimationCallback(AnimationEventType::Complete, event.argument.text);
    else if (event.name != kEventCallFuncName && !event.name.starts_with(kNoExchangeEventPrefix))
        EventCall(event.name); // the clip has called the others itself
}
