#pragma once
#include "engine/core/Enum.h"

#include <any>

// The windows of the season, each with the template of its name in CardSys/. Those that wait for their turn
// come in this order.
ENUM(
    CardSysWindowType,
    None = -1,
    PrimaryView,
    ClawCutEntrance,
    ClawCut,
    CardsAlbum,
    ExploreLayer,
    WildCardTable,
    FranticSpin,
    CardSysRewardTips,
    WildCardSelect,
    CardSysSummary = 10,
    FrenzyChallengeView,
    CompleteGroup,
    CompleteAll,
    TestConsle)

struct CardSysWindowInfo {
    CardSysWindowType type = CardSysWindowType::None;
    bool force = true; // opens at once, above the queue of windows
    std::any about{};  // what its class says
};
