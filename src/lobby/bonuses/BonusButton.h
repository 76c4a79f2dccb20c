#pragma once
#include "engine/core/Component.h"
#include "engine/core/Event.h"

// The button of a bonus: it collects, says that there is nothing to collect yet, or that only a server could
// tell.
class BonusButton : public engine::Component {
    COMPONENT(BonusButton, engine::Component)
public:
    void ChangeButtonState(bool canCollect);
    void OnPointerClick() { OnClickEvent.Raise(); }

    engine::Event<> OnClickEvent;

private:
    engine::Ref<engine::Node> _canCollectionButton, _nextTimeButton, _officeLineButton;
};
