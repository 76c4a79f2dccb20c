#pragma once
#include "engine/core/Component.h"
#include "framework/Callback.h"
#include "ui/widgets/SubsectionScrollCell.h"

#include <map>
#include <string>
#include <vector>

class MapMachineController;
class SubsectionScrollView;
enum class MapMachineType;
enum class SubsectionScrollViewState;

// A column of the machine list: it has places for one large machine or several small ones.
class MapMachineCell : public SubsectionScrollCell {
    COMPONENT(MapMachineCell, SubsectionScrollCell)
public:
    void OnShow() override;
    void OnHide() override;
    engine::Step Enter(float delay); // seconds

    const std::vector<engine::Ref<engine::Node>>& Places() const { return _places; }

private:
    std::vector<engine::Ref<engine::Node>> _places;
};

// The machines of a room: in the lobby room large ones and after them small ones, in the VIP room those for
// VIPs.
class MapMachineScrollView : public engine::Component {
    COMPONENT(MapMachineScrollView, engine::Component)
public:
    // The start position is one that GetCurPosition has told, or negative for the beginning.
    void Init(
        Callback<const std::string&> clickAction,
        int startPosition,
        Callback<SubsectionScrollViewState> stateChangeCallBack,
        bool inVipRoom);

    void SetContainerOffset(float left); // leaves so much room at the left edge

    int GetCurPosition() const;
    // Calls back when the machine is in the middle, or at once if it isn't here or the list is on its way
    // elsewhere.
    void ForceToScrollMachine(const std::string& machine, Callback<> callback);
    void ForceToScrollFirst();
    void GoToFirst();                                    // the player's wish
    bool TryClickMapMachine(const std::string& machine); // false if it isn't here
    void Enter(); // the machines that are in view come in one after the other

private:
    void CreateMapMachineByType(MapMachineType type, const Callback<const std::string&>& clickAction);
    SubsectionScrollCell& AddCell(const std::string& path);
    void OnScrollStateChange(SubsectionScrollViewState state);

    engine::Ref<::SubsectionScrollView> SubsectionScrollView;
    engine::Ref<engine::Node> ContainerRect; // the window that the machines pass
    engine::Ref<engine::Node> BackToFront;   // a button, while the beginning is out of view
    engine::Ref<engine::Node> VipBg;         // behind the machines of the VIP room
    std::string _machineTemplate, _payMachineTemplate, _comingSoonTemplate;
    std::string _bigCellTemplate, _tinyCellTemplate;
    std::string _endTemplate; // keeps the machines off the edges of the screen

    std::map<std::string, int> _machinePositionByName; // of the middle of their cells
    std::map<std::string, engine::Ref<MapMachineController>> _machineControllersByName;
    int _prePosition = 0; // of the next cell
    Callback<> _forceScrollEndCallBack;
    Callback<SubsectionScrollViewState> _stateChangeCallBack;
};
