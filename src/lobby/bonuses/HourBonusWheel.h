#pragma once
#include "config/MapWheelConfig.h"
#include "engine/core/Enum.h"
#include "framework/Callback.h"
#include "ui/windows/PopUpControler.h"

#include <string>

namespace engine {
class Image;
class Text;
} // namespace engine

class PrizeWheel;
struct VIPData;

// What a VIP level makes of the bonus.
class HourBonusVipLevel : public engine::Component {
    COMPONENT(HourBonusVipLevel, engine::Component)
public:
    void Show(const VIPData& vip, bool isCurrent);

private:
    engine::Ref<engine::Image> _icon;
    engine::Ref<engine::Text> _name, _factorText;
    engine::Ref<engine::Node> _current; // marks the player's own
};

// The wheel of the hourly bonus. HourBonusManager has already drawn and paid the prize; this shows it.
class HourBonusWheel : public PopUpControler {
    COMPONENT(HourBonusWheel, PopUpControler)
public:
    void OnStart() override;
    void Hide() override;
    void OnSpinClick();

    Callback<> OnCloseEvent; // the window has gone

private:
    void ShowVipLevels();
    engine::Step Roll();

    engine::Ref<PrizeWheel> _rotary;
    engine::Ref<engine::Node> _spin, _collect;   // buttons, one of which shows
    engine::Ref<engine::Node> VipNode, PostNode; // before the spin all VIP levels, after it the result
    engine::Ref<engine::Text> WheelCredits, VipFactorText, TotalCredits;
    engine::Ref<engine::Image> VipIcon;
    engine::Ref<engine::Text> HourBonusActiveTag; // while an event multiplies the bonus
    std::string _vipLevelTemplate;

    MapWheel _wheel;
    bool _isRolling = false;
};
