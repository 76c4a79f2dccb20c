#pragma once
#include "engine/core/Component.h"

#include <string>

struct OnChangeRoomEvent;

// A lobby with two rooms that are both there all the time, so that each keeps its place while the player is
// in the other one. It begins at the machine that has opened last. Its entries play their idle animation.
class MapScene : public engine::Component {
    COMPONENT(MapScene, engine::Component)
public:
    void OnStart() override;

private:
    void Fill(engine::Node& room, bool isForVips);
    void EnterRoom(bool isForVips);
    void MapButtonDown(const std::string& machine);
    void OnChangeRoom(const OnChangeRoomEvent& event);

    engine::Ref<engine::Node> _customRoom, _vipRoom;
    bool _buttonHasBeenDown = false; // a machine is being entered
};
