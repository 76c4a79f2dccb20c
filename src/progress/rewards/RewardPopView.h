#pragma once
#include "engine/core/Component.h"
#include "framework/Callback.h"

#include <string>
#include <vector>

namespace engine {
class Animator;
class Image;
class Text;
} // namespace engine

class AnimatorBehaviour;

class RewardPopItem : public engine::Component {
    COMPONENT(RewardPopItem, engine::Component)
public:
    void UpdateItem(const std::string& icon, const std::string& countStr, float width);

private:
    engine::Ref<engine::Image> IconImage; // in its own size
    engine::Ref<engine::Text> CountText;
};

// Rewards side by side, outside the queue of windows. The credits count up once it has gone.
class RewardPopView : public engine::Component {
    COMPONENT(RewardPopView, engine::Component)
public:
    void OnStart() override;

    // As many as there are both icons and texts. Width is that of each. The callback is called at the end.
    void InitRewardView(
        const std::vector<std::string>& icons,
        const std::vector<std::string>& descs,
        float width,
        Callback<> action = {});
    void OnConfirmClick();

private:
    void OnHideAnimatorEnd(int key);

    std::string _rewardPrefab;
    engine::Ref<engine::Node> RewardParent;
    engine::Ref<::AnimatorBehaviour> AnimatorBehaviour;
    engine::Ref<engine::Animator> FadeAnimator; // of the dark behind
    int HideAnimatorKey = 2;                    // the moment at which it is hidden
    Callback<> _checkOutClickAction;
};
