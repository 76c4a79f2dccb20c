/*
 * Builds the scrolling list of machines and moves it to where it is wanted. Init fills it from
 * left to right, with an end cell on either side, while _prePosition adds up the widths; from this
 * come the positions that ForceToScrollMachine looks up by name. Forced scrolls leave a callback
 * behind, which OnScrollStateChange runs once the scroll is over. Cells pass the news that they
 * are shown on to the machines in their places.
 */
#include "lobby/machines/MapMachineScrollView.h"

#include "config/MachineUnlockSettingConfig.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "events/LobbyEvents.h"
#include "framework/ExtensionUtility.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "lobby/machines/MapMachineController.h"
#include "lobby/rules/MachineUnlockManager.h"
#include "ui/audio/AudioManager.h"
#include "ui/widgets/SubsectionScrollView.h"

#include <utility>

using namespace engine;

COMPONENT_TYPE(MapMachineCell, FIELD(_places))
COMPONENT_TYPE(
    MapMachineScrollView,
    FIELD(SubsectionScrollView),
    FIELD(ContainerRect),
    FIELD(BackToFront),
    FIELD(VipBg),
    FIELD(_machineTemplate),
    FIELD(_payMachineTemplate),
    FIELD(_comingSoonTemplate),
    FIELD(_bigCellTemplate),
    FIELD(_tinyCellTemplate),
    FIELD(_endTemplate),
    OPERATION(GoToFirst))

namespace {

constexpr int kFastScrollSpeed = 20000; // units a second
constexpr int kFarFromFront = 300;      // units, less than a machine
constexpr float kEnterDelay = 0.04f;    // seconds between cells

} // namespace

void MapMachineCell::OnShow() {
    for (const Ref<Node>& place : _places) {
        place->SetActive(true);
        place->alpha = 1; // whatever has become of its entrance
        place->SetScale({1, 1, 1});
        // A place may hold no controller: it can be empty or have the coming-soon picture.
        if (MapMachineController* machine = place->GetBelow<MapMachineController>())
            machine->ShowMachine();
    }
}

void MapMachineCell::OnHide() {
    for (const Ref<Node>& place : _places)
        place->SetActive(false);
}

Step MapMachineCell::Enter(float delay) {
    // Hides the places before the wait, not after it, or cells further on would stand there in
    // full until their turn.
    for (const Ref<Node>& place : _places) {
        place->alpha = 0;
        place->SetScale({0.8f, 0.8f, 1});
    }
    co_await Seconds(delay);
    for (const Ref<Node>& place : _places) {
        Start(FadeTo(place, 1, 0.15f));
        Start(ScaleTo(place, {1, 1, 1}, 0.28f, Ease::OutBack));
    }
}

void MapMachineScrollView::Init(
    Callback<const std::string&> clickAction,
    int startPosition,
    Callback<SubsectionScrollViewState> stateChangeCallBack,
    bool inVipRoom) {
    _stateChangeCallBack = std::move(stateChangeCallBack);
    SubsectionScrollView->OnStateChange = [this](SubsectionScrollViewState state) {
        OnScrollStateChange(state);
    };
    SubsectionScrollView->OnViewScroll = [this] { BackToFront->SetActive(GetCurPosition() > kFarFromFront); };
    VipBg->SetActive(inVipRoom);
    // Cells line up in the order they are added, and this one's width is already part of the first
    // machine's position.
    AddCell(_endTemplate);
    if (inVipRoom) {
        CreateMapMachineByType(MapMachineType::Vip, clickAction);
    } else {
        CreateMapMachineByType(MapMachineType::Normal, clickAction);
        CreateMapMachineByType(MapMachineType::Tiny, clickAction);
    }
    AddCell(_endTemplate);
    // A negative start position becomes 0, the beginning.
    SubsectionScrollView->InitWithStartPosition(std::max(startPosition, 0), true);
}

void MapMachineScrollView::SetContainerOffset(float left) {
    const Vec2 size = ContainerRect->GetPlace().size;
    // The width is stored as -left, so an equal value means that nothing has changed and the list
    // needn't be laid out again.
    if (left == -size.x)
        return;
    // The size is relative to the parent's. With left at 100 the window is 100 narrower and its
    // centre moves 50 to the right: the left edge comes in by 100 and the right one stays.
    ContainerRect->SetSize({-left, size.y});
    ContainerRect->SetPosition({left / 2, 0});
    // Before Init there are no machines to lay out. Afterwards the list is set up again for the
    // new width at the position it had.
    if (!_machineControllersByName.empty())
        SubsectionScrollView->InitWithStartPosition(GetCurPosition(), true);
}

SubsectionScrollCell& MapMachineScrollView::AddCell(const std::string& path) {
    auto& cell = *UIUtility::CreateObj(path, &GetNode())->Get<SubsectionScrollCell>();
    SubsectionScrollView->AddCell(cell);
    // From here on _prePosition is the far end of this cell, which CreateMapMachineByType counts
    // on.
    _prePosition += cell.GetCellSize();
    return cell;
}

void MapMachineScrollView::CreateMapMachineByType(
    MapMachineType type, const Callback<const std::string&>& clickAction) {
    const MachineUnlockManager& unlocks = MachineUnlockManager::Instance();
    MapMachineCell* cell = nullptr;
    std::size_t used = 0; // places of the cell
    for (const std::string& name : MachineUnlockManager::Instance().GetMachineNameListByType(type)) {
        // Skipped before a place is taken, so hidden machines leave neither gaps nor empty cells.
        if (!unlocks.CheckMachineShouldShow(name))
            continue;
        // Seven machines in cells of three places make cells of 3, 3 and 1. As cell starts out
        // null on each call, two types don't share a cell.
        if (!cell || used == cell->Places().size()) {
            const std::string& path = type == MapMachineType::Tiny ? _tinyCellTemplate : _bigCellTemplate;
            cell = &static_cast<MapMachineCell&>(AddCell(path));
            used = 0;
        }
        Node* place = cell->Places()[used++];
        if (name == MachineUnlockManager::kComingSoon) {
            UIUtility::CreateObj(_comingSoonTemplate, place);
            // Takes up a place but enters neither map, so it can't be scrolled to or tapped by
            // name.
            continue;
        }
        const bool isForPayers = MachineUnlockSettingConfig::Instance().IsPayMachine(name);
        auto* machine = UIUtility::CreateObj(isForPayers ? _payMachineTemplate : _machineTemplate, place)
                            ->Get<MapMachineController>();
        machine->Init(name, type, clickAction);
        _machineControllersByName[name] = machine;
        // _prePosition is already past the cell: an end of 900 and a width of 400 give the middle,
        // 700. Machines in one cell share this value.
        _machinePositionByName[name] = _prePosition - cell->GetCellSize() / 2;
    }
}

void MapMachineScrollView::Enter() {
    const Vec2 window = SubsectionScrollView->GetContentPositionInViewPort();
    float delay = 0;
    for (int i = 0; SubsectionScrollCell* cell = SubsectionScrollView->GetCellByIndex(i); ++i) {
        auto* machines = dynamic_cast<MapMachineCell*>(cell);
        // Cells of another kind or out of view are passed over without adding to the delay. The
        // first visible one starts at 0, the next at 0.04 and the third at 0.08 seconds, however
        // far the list has been scrolled.
        if (!machines || !ExtensionUtility::IsVectorCross(cell->GetSizeInViewPort(), window))
            continue;
        machines->Start(machines->Enter(delay));
        delay += kEnterDelay;
    }
}

int MapMachineScrollView::GetCurPosition() const {
    return static_cast<int>(SubsectionScrollView->GetContentPositionInViewPort().x);
}

void MapMachineScrollView::ForceToScrollMachine(const std::string& machine, Callback<> callback) {
    const auto found = _machinePositionByName.find(machine);
    if (found != _machinePositionByName.end()) {
        const int centred = SubsectionScrollView->GetPositionByCenter(found->second, false);
        // The callback is kept only if the scroll begins. An unknown machine or a refused scroll
        // falls through to the call below, so the caller isn't left waiting.
        if (SubsectionScrollView->ForceToScroll(SubsectionScrollView->AdjustPostion(centred, true), false)) {
            _forceScrollEndCallBack = std::move(callback);
            return;
        }
    }
    if (callback)
        callback();
}

void MapMachineScrollView::ForceToScrollFirst() {
    // The fast speed is meant for this one scroll. The old value comes back when the scroll ends,
    // or at once if it is refused; otherwise later scrolls would keep the fast one.
    const int speed = std::exchange(SubsectionScrollView->ForceScrollSpeed, kFastScrollSpeed);
    if (SubsectionScrollView->ForceToScroll(0, false))
        _forceScrollEndCallBack = [this, speed] { SubsectionScrollView->ForceScrollSpeed = speed; };
    else
        SubsectionScrollView->ForceScrollSpeed = speed;
}

void MapMachineScrollView::GoToFirst() {
    AudioManager::PlaySound(AudioType::Click);
    // The button doesn't scroll by itself; it leaves that to whoever listens for the event.
    TovrelEventManager::instance().Raise(ScrollToEvent{});
}

bool MapMachineScrollView::TryClickMapMachine(const std::string& machine) {
    const auto found = _machineControllersByName.find(machine);
    return found != _machineControllersByName.end() && found->second->TryClickMapMachine();
}

void MapMachineScrollView::OnScrollStateChange(SubsectionScrollViewState state) {
    if (state != SubsectionScrollViewState::ForceScrolling) {
        // Any state but ForceScrolling counts as the end. The member is emptied before the call,
        // so the callback runs once and may itself start a forced scroll and leave a new callback.
        if (const auto callback = std::exchange(_forceScrollEndCallBack, {}))
            callback();
    }
    _stateChangeCallBack(state);
}
