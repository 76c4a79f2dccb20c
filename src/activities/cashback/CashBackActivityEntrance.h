#pragma once
#include "engine/core/Component.h"

namespace engine {
class Image;
class Text;
} // namespace engine

class CashBackActivity;

// How far it is to the next level.
class CashBackActivityProgress : public engine::Component {
    COMPONENT(CashBackActivityProgress, engine::Component)
public:
    void UpdateProgress(float share);

private:
    engine::Ref<engine::Image> ProgressBarMask; // fills up
    engine::Ref<engine::Text> ProgressText;     // optional
};

// The event's icon in machines: the share of wins that comes back, and the way to the next level, or that
// there is something to collect.
class CashBackActivityEntrance : public engine::Component {
    COMPONENT(CashBackActivityEntrance, engine::Component)
public:
    void UpdateView(const CashBackActivity& event);
    void OnClick();

private:
    engine::Ref<CashBackActivityProgress> ProgressObject;
    engine::Ref<engine::Node> CollectObject, PayBonusIcon; // the latter for the ticket
    engine::Ref<engine::Text> FreeBonusText, LvText;
};
