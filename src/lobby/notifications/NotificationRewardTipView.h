#pragma once
#include "ui/windows/SimpleTipView.h"

namespace engine {
class Text;
}

// Thanks the player for switching reminders on, and tells which gift will follow.
class NotificationRewardTipView : public SimpleTipView {
    COMPONENT(NotificationRewardTipView, SimpleTipView)
public:
    static std::string BonusText(); // the credits of the gift

protected:
    void OnInit() override;

private:
    engine::Ref<engine::Text> bonusText;
};
