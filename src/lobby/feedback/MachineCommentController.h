#pragma once
#include "ui/windows/PopUpWithExitButton.h"

#include <vector>

namespace engine {
class Button;
class Text;
} // namespace engine

class CommentStarUI : public engine::Component {
    COMPONENT(CommentStarUI, engine::Component)
public:
    void EffectStart(); // also for its own button
    void LightStar(bool isGolden);

private:
    engine::Ref<engine::Node> grayStar, goldenStar, ratingMachineHitEffect;
};

// Pays players for giving a machine one to five stars.
class MachineCommentController : public PopUpWithExitButton {
    COMPONENT(MachineCommentController, PopUpWithExitButton)
public:
    void Show() override;
    void OnClick(int stars);
    void Submit();
    void Refuse();

private:
    void LightStarsByVal(int stars);

    std::vector<engine::Ref<CommentStarUI>> commentStarUI;
    engine::Ref<engine::Button> submitButton;
    engine::Ref<engine::Text> priceTxt;
    int _commentStarVal = 0;
};
