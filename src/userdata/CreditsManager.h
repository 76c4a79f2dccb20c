#pragma once
#include "engine/core/Enum.h"
#include "framework/SimpleSingleton.h"

#include <cstdint>

// Where credits come from and go to.
ENUM(
    CreditsChangeSource,
    Pay = 0,
    Win = 1,
    Free = 10000,
    DailyBonus,
    HourlyBonus,
    ConnectFacebookBonus,
    FBReceiveGiftBonus,
    BackFlowBonus,
    WatchBonusAdBonus,
    LevelUpBonus,
    TournamentBonus,
    ReadMailBoxBonus,
    RateMachineBonus,
    RateGameBonus,
    PayUserBackruptCompesation,
    LoginAdsBonus,
    DailyChallengeBonus,
    ChallengeDay,
    RegisterMail,
    BigWinAdsBonus,
    MinilingActivity,
    CollectCard,
    Mission,
    BingoReward,
    FeedBackMailBonus,
    NotificationBonus,
    TreasureActivity,
    SnakeLadderActivity,
    EasterDayActivity,
    CashBackActivity,
    WinningBoostActivity,
    StoreStamp,
    NewSnakeLadderActivity,
    NewBingoActivity,
    NewSnakeLadderActivity_MissionPass,
    NewSnakeLadderActivity_PassLevel,
    NewSnakeLadderActivity_Box,
    NewSnakeLadderActivity_PassCycle,
    NewSnakeLadderActivity_Store,
    NewBingoActivity_PassMission,
    NewBingoActivity_PassLevel,
    NewBingoActivity_Box,
    NewBingoActivity_PassCycle,
    NewBingoActivity_Store,
    Card_Album,
    Card_ClawMachine,
    Card_FranticSpin,
    Cost = 20000,
    Spin,
    DailyMission,
    WeeklyMission,
    Pass,
    ClubPoints,
    ClubDailyBonus,
    None,
    CardSys)

// Which of several rewards of that source, for analytics.
ENUM(
    SubCreditsChangeSource,
    BingoRewardBingo,
    BingoRewardLine,
    BingoRewardTotal,
    EasterDaySliverCard,
    EasterDayGlodeCard,
    EasterDayPlatinumrCard,
    None)

// The one way in which credits change. Everyone hears of it in events/CreditsEvents.h.
class CreditsManager : public SimpleSingleton<CreditsManager> {
public:
    std::uint64_t Credits() const;
    void AddCredits(
        std::uint64_t amount,
        CreditsChangeSource source,
        bool save = true,
        SubCreditsChangeSource subSource = SubCreditsChangeSource::None);
    // If there are so many.
    void SubtractCredits(std::uint64_t amount, CreditsChangeSource source, bool save = true);
    void SetCredits(std::uint64_t amount, bool save = true);
    void CleanCredits() { SetCredits(0); }

    void OutOfCredits(); // the player can't pay for a spin
    int GetOutOfCreditsTimes() const;

    // What the player has when a purchase begins.
    void RestoreCredits();
    std::uint64_t PreCredits() const { return _preCredits; }
    int PreVipPoint() const { return _preVipPoint; }

private:
    std::uint64_t _preCredits = 0;
    int _preVipPoint = 0;
};
