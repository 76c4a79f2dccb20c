#pragma once
#include "ui/windows/SimpleTipView.h"

#include <string>
#include <vector>

namespace engine {
class Image;
class Text;
} // namespace engine

class WeeklyRewardDetailWindow;
struct NewMissionTargetData;

// What one of the week's gifts holds.
class WeeklyRewardBubble : public engine::Component {
    COMPONENT(WeeklyRewardBubble, engine::Component)
public:
    void ResetData(const NewMissionTargetData& target, bool isFinish, bool isLast);

private:
    engine::Ref<engine::Node> normalContent, collectedContent, rewardRoot;
    engine::Ref<engine::Image> rewardIconImage;
    std::string normalGiftSprite, specialGiftSprite; // the last one is special
};

// A station on the way of the week's score.
class WeeklyRewardNode : public engine::Component {
    COMPONENT(WeeklyRewardNode, engine::Component)
public:
    void ResetData(
        const NewMissionTargetData& target,
        std::uint64_t score,
        const WeeklyRewardDetailWindow& window,
        bool isLastReward);

private:
    int bubbleStyle = 0;
    std::string normalBgSprite, collectedBgSprite;
    engine::Ref<engine::Image> image;
    engine::Ref<engine::Text> scoreText;
};

// All rewards on the way of the week's score.
class WeeklyRewardDetailWindow : public SimpleTipView {
    COMPONENT(WeeklyRewardDetailWindow, SimpleTipView)
public:
    WeeklyRewardBubble& FetchBubble(int style, engine::Vec2 position) const; // the first one for lack of it

private:
    void OnVisible(bool visible) override;

    std::vector<engine::Ref<WeeklyRewardNode>> nodeList;
    std::vector<std::string> bubbleTemplates; // by style
    engine::Ref<engine::Node> bubbleRoot;
};
