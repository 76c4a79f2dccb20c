#pragma once
#include "engine/core/Component.h"
#include "framework/Callback.h"

#include <string>
#include <vector>

namespace engine {
class TouchGroup;
}

class BillBoard;
class ChangeCasinosCurtain;
class MapMachineScrollView;
struct EndFinishedSceneEvent;
struct MainMapMachineActiveEvent;
struct OnChangeRoomEvent;
struct RefreshMapMachinesEvent;
struct ScrollAndClickEvent;
struct ScrollToEvent;
struct UserDataLoadEvent;

// The lobby. Its machine list is made anew whenever the machines or their order may have changed.
class MapSceneNew : public engine::Component {
    COMPONENT(MapSceneNew, engine::Component)
public:
    void OnStart() override;
    void OnFrame() override;

    void RefreshScrollView();
    void ScrollToMaahcine(const std::string& machine); // and enters it
    void MapButtonDown(const std::string& machine);    // enters it, unless something is in the way
    bool CantEnterMachine() const;

private:
    void OnEndFinishedScene(const EndFinishedSceneEvent& event);
    void OnScrollTo(const ScrollToEvent& event);
    void OnScrollAndClick(const ScrollAndClickEvent& event);
    void OnChangeRoom(const OnChangeRoomEvent& event);
    engine::Step ChangeRoom();
    void OnMachineActive(const MainMapMachineActiveEvent& event);
    void OnRefreshMachines(const RefreshMapMachinesEvent&) { RefreshScrollView(); }
    void OnUserDataLoad(const UserDataLoadEvent&) { RefreshScrollView(); }

    engine::Ref<engine::Node> _listParent;
    engine::Ref<BillBoard> _billBoard;      // the list begins where it ends
    engine::Ref<engine::TouchGroup> _input; // off during forced scrolls
    std::string _listTemplate;

    engine::Ref<ChangeCasinosCurtain> _curtain;

    engine::Ref<MapMachineScrollView> _mapMachineScrollView;
    bool _buttonHasBeenDown = false; // a machine is being entered
    engine::StepHandle _changeOfRoom;
    std::vector<Callback<>> _changeRoomEndCallbacks; // each called once
};
