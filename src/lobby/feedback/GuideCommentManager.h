#pragma once
#include "framework/SimpleSingleton.h"

#include <cstdint>
#include <string>

struct LoadSceneFinishedEvent;
struct RateUsEvent;

// Asks players now and then whether they like the game, and pays those who rate it in the store: once for
// each question, and once for each mail that invites them.
class GuideCommentManager : public SimpleSingleton<GuideCommentManager> {
public:
    GuideCommentManager();

    // The question after a great win, and the one to a new player who comes home from a machine. None comes
    // for the rest of a day on which the player has told us more.
    bool CanShowWhenBigWin() const;
    bool CanShowWhenLoadLoddy() const;
    bool IsHadShowFeedBackWindow() const; // today
    void SetHadShow(bool isLoadLobby);    // a question is on screen
    void SetLastShowFeedBackWindowTimeStamp();

    void RateUsHandler();
    void JumpToStoreScorePage(); // also for the mail, which its reader removes by itself
    void AddRateUsMail();
    void NeverShowHandler();
    void SetNeverShow();
    bool IfRateUsMailOnLoad() const; // a mail still invites the player

    std::string RateUsContent() const; // of that mail

private:
    void OnLoadSceneFinished(const LoadSceneFinishedEvent& event);
    void OnRateUs(const RateUsEvent&) { JumpToStoreScorePage(); }
    void GiveUserReward();

    bool _isHadShowWhenBigWin = false;    // in this scene
    bool _isHadShowWhenLoadLoddy = false; // in this run
    bool _isPaid = false;                 // for the last question
};
