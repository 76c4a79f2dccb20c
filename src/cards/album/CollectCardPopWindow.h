#pragma once
#include "ui/windows/PopUpWithExitButton.h"

#include <string>

// Shows cards that the older album has just got. Nothing but spins gives it any, so testers see samples here.
class CollectCardPopWindow : public PopUpWithExitButton {
    COMPONENT(CollectCardPopWindow, PopUpWithExitButton)
public:
    void Show() override;
    void Hide() override { Leave(/*isForGood=*/true); }

private:
    engine::Ref<engine::Node> cards;
    std::string cellTemplate;
};
