#pragma once
#include "engine/core/Component.h"

// For buttons that open one of the game's pages in the player's browser.
class OpenURL : public engine::Component {
    COMPONENT(OpenURL, engine::Component)
public:
    void OpenPP(); // the privacy policy
    void OpenSuperVipDetails();
    void OpenSuperVipTerms();
};
