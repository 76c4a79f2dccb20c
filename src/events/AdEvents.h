#pragma once
#include "engine/core/Enum.h"

// When an ad is shown. Up to 1000 players ask for it, and get a reward.
ENUM(
    AdMoment,
    None,
    RewardDoubleWinning,
    RewardMaxBet,
    RewardGrowing,
    RewardLogin,
    RewardBigWin,
    RewardFaild,
    RewardExitMachine,
    RewardExitGame,
    RewardOutOfCredits,
    RewardLevelUp,
    RewardDownloadMachine,
    RewardInbox,
    RewardLobby,
    RewardInTheme,
    RewardAdMail,
    InterstitialType = 1000,
    InterstitialEnterMachine,
    InterstitialHomeIn,
    InterstitialExitMachine,
    InterstitialDownloadMachine,
    InterstitialLogin,
    InterstitialSpecialBonus,
    InterstitialInboxBonus,
    InterstitialCloseLuckySale,
    InterstitialOutOfCredits,
    InterstitialCloseStore,
    InterstitialWheel,
    InterstitialBigWin,
    InterstitialFreeSpin,
    InterstitialClosePopWindows,
    End)

struct ADSShowEvent {
    ::AdMoment AdMoment;
    bool IsPlaying; // false when it ends
};
