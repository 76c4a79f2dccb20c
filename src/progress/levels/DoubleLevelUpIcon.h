#pragma once
#include "engine/core/Component.h"

// Shows in lobby and machines that spins give twice the experience, for as long as they do.
class DoubleLevelUpIcon : public engine::Component {
    COMPONENT(DoubleLevelUpIcon, engine::Component)
public:
    static void TryShow();

    void OnFrame() override;
};
