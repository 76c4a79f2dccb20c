#pragma once
#include "cards/rules/CardSysConfig.h"
#include "cards/season/CardSysPopWindow.h"

namespace engine {
class Animator;
class Text;
} // namespace engine

// A place for a golden card on the way to the challenges.
class FrenzyChallengeProgressGrid : public engine::Component {
    COMPONENT(FrenzyChallengeProgressGrid, engine::Component)
public:
    engine::Ref<engine::Node> progressGob; // the card
    engine::Ref<engine::Animator> progressAnim;
};

// How many golden cards a challenge takes, and what it brings.
class FrenzyChallengeRewardCell : public engine::Component {
    COMPONENT(FrenzyChallengeRewardCell, engine::Component)
public:
    void UpdateView(const CardSysConfig::CollectReward& reward, bool isReached);

private:
    engine::Ref<engine::Text> CollectCountText, FreeSpinTimesText;
    engine::Ref<engine::Node> reachedGob;
};

// The golden cards of this cycle, and the turns of the wheel that so many of them win. About the number (int)
// that the player has not seen yet: these come one after the other. Without one it shows what he has.
class FrenzyChallengeView : public CardSysPopWindow {
    COMPONENT(FrenzyChallengeView, CardSysPopWindow)
public:
    void Show() override;
    void OnButtonClick();
    void OnInfoButtonClick();
    void OnInfoCloseButtonClick();

private:
    void InitProgress(int count);
    engine::Step PopCards(int begin, int end);

    engine::Ref<engine::Node> progressRoot; // one slot for each golden card of the season
    engine::Ref<engine::Node> AnchorRoot;   // of the rewards
    engine::Ref<engine::Text> buttonText, progressText;
    engine::Ref<engine::Node> _infoGob;
    engine::Ref<engine::Node> _autoCollect; // in auto spin, unless the player has opened it himself
    std::vector<engine::Ref<FrenzyChallengeProgressGrid>> _slots;
};
