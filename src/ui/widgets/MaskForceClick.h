#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Event.h"
#include "engine/view/TouchTarget.h"

namespace engine {
class Button;
}

ENUM(MaskClickLayerItemTag, LobbyBuyButton)

// Marks a button that a guide lets players press while its mask lies over everything.
class MaskClickLayerItem : public engine::Component {
    COMPONENT(MaskClickLayerItem, engine::Component)
public:
    static MaskClickLayerItem* GetFirstItemByTag(MaskClickLayerItemTag tag); // null if none is seen
    void Click();
    bool ClosesMask() const { return closeMaskAfterClick; }

private:
    engine::Ref<engine::Button> btn;
    bool closeMaskAfterClick = false;
    MaskClickLayerItemTag itemTag = MaskClickLayerItemTag::LobbyBuyButton;
};

// A mask that keeps all touches from what lies below, but for marked buttons.
class MaskForceClick : public engine::TouchTarget {
    COMPONENT(MaskForceClick, engine::TouchTarget)
public:
    void OnPress(engine::Vec2 point) override;

    engine::Event<> shouldCloseEvent; // a marked button asks for it, after all that the press has clicked
};
