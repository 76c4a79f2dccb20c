#pragma once
#include "engine/core/Component.h"

namespace engine {
class Text;
} // namespace engine

struct FaceBookLoginPopEvent;

// Leads to the friends, or to the login, which it also offers.
class FriendButtonBehaviour : public engine::Component {
    COMPONENT(FriendButtonBehaviour, engine::Component)
public:
    void OnCreate() override;
    void OnFrame() override;
    void OnClick();

private:
    void OnOffer(const FaceBookLoginPopEvent&);

    engine::Ref<engine::Text> _label;
};

// On that button: how many gifts can be collected today.
class FriendUIState : public engine::Component {
    COMPONENT(FriendUIState, engine::Component)
public:
    void OnStart() override;
    void OnFrame() override;

private:
    template <class Event>
    void OnEvent(const Event&) {
        UpdateState();
    }
    void UpdateState();

    engine::Ref<engine::Node> _badge;
    engine::Ref<engine::Text> _count;
    int _left = 0; // to collect today, when it was worked out
};
