#pragma once
#include "engine/core/Component.h"

namespace engine {
class Image;
class Text;
} // namespace engine

struct AskEnterMapRoomEvent;
struct OnChangeRoomEvent;

// The button that leads from the lobby room to the VIP room and back. It is there once there are VIP
// machines.
class ChangCasinosRoom : public engine::Component {
    COMPONENT(ChangCasinosRoom, engine::Component)
public:
    void OnStart() override;
    void OnChangeRoomClick();

    static bool IsInVipRoom();

private:
    void ChangeRoom();
    void Refresh();
    void OnChangeRoom(const OnChangeRoomEvent&) { Refresh(); }
    void OnAskEnterMapRoom(const AskEnterMapRoomEvent& event);

    // The room that it leads to.
    engine::Ref<engine::Text> ShowText;
    engine::Ref<engine::Image> _icon;
};
