#pragma once
#include "ui/windows/PopUpControler.h"

#include <cstdint>
#include <vector>

namespace engine {
class Text;
} // namespace engine

class SimpleCountDown;
enum class ClubStage;

// What the club tells in a window of its own: inside the club's window while that is open, otherwise when its
// turn comes. Nobody sees it while the server is asked for the time; without an answer it closes.
class ClubPopView : public PopUpControler {
    COMPONENT(ClubPopView, PopUpControler)
public:
    void Open() override { OpenWindow(/*waits=*/true); }
    void Show() override;
    void Hide() override;

    virtual void CloseWindw() { Close(); } // by its buttons and the back key
    void OnShowMeButtonClick();            // on into the club

protected:
    void OpenWindow(bool waits); // false: above whatever is open; inside the club it never waits
    virtual bool IsOver() const; // what it tells no longer holds
    virtual void OnTimeKnown() {}

private:
    void OnServerTimeStart();
    void OnServerTimeEnd(bool);
};

// The player has reached a stage, and how long it lasts.
class ClubBarFullPopView : public ClubPopView {
    COMPONENT(ClubBarFullPopView, ClubPopView)
public:
    static void TryOpen(ClubStage stage, std::uint64_t seconds); // unless it is over, or one is there already

private:
    void CountDown(std::uint64_t seconds);
    bool IsOver() const override;
    void OnTimeKnown() override;

    engine::Ref<engine::Node> StageOneObj, StageTwoObj;
    engine::Ref<SimpleCountDown> StageOneCountDown, StageTwoCountDown;
    ClubStage _stage{};
    std::uint64_t _end = 0; // seconds since 1970
};

// Spare points have become credits, which are paid when the player closes the window. Then comes that of
// stage one. Otherwise they go on waiting.
class ClubCollectRewardPopView : public ClubPopView {
    COMPONENT(ClubCollectRewardPopView, ClubPopView)
public:
    static bool TryOpen(); // if there are any, and the window isn't there already

    void CloseWindw() override;

private:
    engine::Ref<engine::Text> RewardsText;
};

// The player's time in the club is over.
class ClubTimeoutPopView : public ClubPopView {
    COMPONENT(ClubTimeoutPopView, ClubPopView)
public:
    static void TryOpen(); // unless it is there already
};

// A card has opened the club for some days, or has become points because it was open.
class ClubGetCardView : public ClubPopView {
    COMPONENT(ClubGetCardView, ClubPopView)
public:
    // Without points the card has opened the club. What is next follows however the window ends.
    static void TryOpen(int days, int points, const Callback<>& next);

    void Hide() override;

private:
    std::vector<engine::Ref<engine::Text>> CardDays;
    engine::Ref<engine::Text> DesText, RewardsText;
    engine::Ref<engine::Node> AddDaysObject, AddCoinsObject;
    Callback<> _closeCallback;
};
