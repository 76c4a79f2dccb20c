#pragma once
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

#include <string>
#include <vector>

namespace engine {
class Animator;
class Button;
class Image;
class ScrollView;
class Text;
} // namespace engine

class MissionTargetScoreNode;
class PassInfoItem;
class PassScoreFlyItem;
class PassTipBubbleItem;
class SimpleCountDown;

// Tells how the chest behind the last target is filled, and when it opens.
class FinalRewardBubble : public engine::Component {
    COMPONENT(FinalRewardBubble, engine::Component)
public:
    void Show();
    void CloseOnClick();
};

// The season: the track of its rewards, and the way to the pass.
//
// Collected missions and bought levels raise the score at once. The track rises later, before the player's
// eyes: whoever changes the score has it wait first.
class MissionPassContent : public engine::Component {
    COMPONENT(MissionPassContent, engine::Component)
public:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

    void WaitForPassAddLevelAnimation(); // keeps what the track shows until the next one ends
    void ClearWaitForPassAddLevelAnimation();
    bool IsWaitingForAnimation() const { return _waitForPassAddLevel; }
    void PlayScoreFly(engine::Vec2 star); // from there to the score, which then rises

    void CollectAllOnClick();
    void FinalRewardOnClick();
    void FinalRewardInfoOnClick() { finalRewardBubble->Show(); }

private:
    void Refresh();
    void RefreshExtraReward();
    void RefreshCollectAllButton();
    void ShowScore(std::uint64_t score, float distance);
    int ToDistance(std::uint64_t score) const;

    void ScrollToRightTarget();
    void ScrollTo(int distance, float seconds, float delay);
    engine::Step Scroll(float place, float seconds, float delay);
    float PlaceOf(int distance) const;
    void ShowNodesInView();

    void OnPassLevelChange();
    void OnPassLevelsBought();
    void Animate(engine::Step step); // one at a time
    void HoldWindow(bool isDark);
    void ReleaseWindow();
    void EndAnimation();
    void CleanUp();
    engine::Step FlyScore(engine::Vec2 star);
    engine::Step PlayPassLevelAddAnimation();
    engine::Step AddPassLevel(bool showResultTitle);
    engine::Step RaiseScore(std::uint64_t before, std::uint64_t after, float seconds);
    engine::Step PlayPassUnlockAnimation(int passLevel);

    engine::Ref<engine::Text> scoreText;
    engine::Ref<engine::Image> scoreSlider;       // along the track
    engine::Ref<engine::Animator> bigScoreObject; // where stars land
    engine::Ref<PassScoreFlyItem> scoreFlyItem;
    engine::Ref<SimpleCountDown> passLeftTimeText;
    engine::Ref<PassInfoItem> passInfoItem;
    engine::Ref<PassTipBubbleItem> passTipBubbleItem;
    engine::Ref<engine::Animator> passUnlockAnim, passLevelAddAnim;
    engine::Ref<engine::Text> passLevelAddText;
    engine::Ref<engine::Button> collectAllButton;
    engine::Ref<engine::Text> collectAllButtonText;
    engine::Ref<engine::Node> collectAllEffectObj;
    engine::Ref<engine::Node> scoreNodeRoot, recycle;
    engine::Ref<engine::ScrollView> targetScrollRect;
    int chestRoom = 0; // units of the track behind the last target
    // The chest that lies there.
    engine::Ref<engine::Node> extraRewardObj, extraRewardLockObj, extraRewardEffectObj;
    engine::Ref<engine::Text> extraLevelText, extraRewardText, extraLevelExpText;
    engine::Ref<engine::Image> extraLevelExpSlider;
    engine::Ref<FinalRewardBubble> finalRewardBubble;
    std::string scoreNodeTemplate;
    std::vector<engine::Ref<MissionTargetScoreNode>> _usedScoreNodeList, _recycledScoreNodeList;

    struct Way {
        int length = 1; // units
        int totalScore = 0;
    };
    Way _way; // from the beginning of the track to the last target
    std::uint64_t _shownScore = 0;
    bool _waitForPassAddLevel = false;
    bool _firstClickPassTab = true;
    bool _isAnimating = false, _isDark = false; // the window
    engine::StepHandle _animation, _scoreRise, _targetScrollRectTween;
};
