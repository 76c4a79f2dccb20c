#pragma once
#include "engine/core/Component.h"

namespace engine {
class Text;
}

// The badge on the way to the missions: how many rewards of the season wait, and whether a mission event is
// open.
class MissionTipView : public engine::Component {
    COMPONENT(MissionTipView, engine::Component)
public:
    void OnCreate() override;
    void OnEnable() override { Refresh(); }

private:
    template <class Event>
    void OnChange(const Event&) {
        Refresh();
    }
    void Refresh();

    engine::Ref<engine::Node> TipOjbect, TagObject;
    engine::Ref<engine::Text> CountText, TagText;
};
