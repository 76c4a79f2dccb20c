#pragma once
#include "activities/props/PropsPopWindow.h"

namespace engine {
class Animator;
class Image;
class Text;
} // namespace engine

class SummaryHold;
struct PropsReward;

// What the event has just given, or what has become of a prop: it is about a PropsReward. It lies above all
// windows and closes by itself. What follows is up to the controller, for the tip is gone by then.
class PropsRewardTips : public PropsPopWindow {
    COMPONENT(PropsRewardTips, PropsPopWindow)
public:
    void Show() override;
    void Hide() override;
    void Close() override; // by a clip that ends in DestroySelf
    void DestroySelf();

private:
    void SetReward(const PropsReward& reward);
    engine::Step CountToClose();

    std::vector<std::string> _titles, _pictures; // by PropsRewardType; props have pictures of their own
    std::vector<std::string> _changes;           // of props, by PropStateChangeType
    engine::Ref<engine::Text> _titleText, _noteText, _amountText, _creditsText, _cardText;
    engine::Ref<engine::Text> _buttonText, _timerText;
    engine::Ref<engine::Image> _picture;
    engine::Ref<engine::Node> _levelPrizeBg, _finalPrizeBg;
    engine::Ref<engine::Animator> _animator;

    // New cards wait until the last tip is over, however it ends.
    std::shared_ptr<SummaryHold> _hold;
};
