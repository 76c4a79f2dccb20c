/*
 * Keeps the ladder, the tags and the cycle's battery in step with the event's record. Show draws
 * everything once and then subscribes; each change of the record runs SetAllViews, where the cells
 * get their states before the ladder is centred on the one being played. The controller starts and
 * stops the filling of the battery through its two events, and the button disabler is active in
 * between. The close button starts an animation whose clip calls Close, and Hide undoes the
 * subscriptions and brings the machines back.
 */
#include "activities/props/PropsPrimaryView.h"

#include "activities/props/PropsActivityController.h"
#include "activities/props/PropsMissionTag.h"
#include "activities/props/PropsPropTag.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Button.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "engine/widgets/ScrollView.h"
#include "events/LobbyEvents.h"
#include "framework/SimpleCountDown.h"
#include "framework/TovrelEventManager.h"
#include "utility/StringUtility.h"

#include <algorithm>

using namespace engine;

COMPONENT_TYPE(
    PropsLevelCellView,
    FIELD(playBtn),
    FIELD(level),
    FIELD(_diceCountText),
    FIELD(_levelRewardText),
    FIELD(_passObj),
    FIELD(_doingObj),
    FIELD(_lockedObj),
    FIELD(_tutorialObj),
    FIELD(_backgroundImg),
    FIELD(_iconImg),
    FIELD(_icon),
    FIELD(_notDoingBg),
    FIELD(_doingBg))
COMPONENT_TYPE(
    PropsPrimaryView,
    FIELD(_cellViews),
    FIELD(_diceText),
    FIELD(_ultimatePrizeText),
    FIELD(_cycleText),
    FIELD(_activityCountDown),
    FIELD(_missionTag),
    FIELD(_propTag),
    FIELD(_animator),
    FIELD(_scroller),
    FIELD(_infoViewGob),
    FIELD(_batteryProgress),
    FIELD(_batteryBar),
    FIELD(_batteryLight),
    FIELD(_barForAnimation),
    FIELD(_lightForAnimation),
    FIELD(_buttonDisabler),
    CLIP_EVENT(Close),
    OPERATION(OnPlayButtonClick),
    OPERATION(OnCloseButtonClick),
    OPERATION(OnInfoButtonClick),
    OPERATION(OnInfoCloseButtonClick))

namespace {

constexpr float kComing = 0.3f, kCentring = 0.7f, kFilling = 2; // seconds
constexpr Color kGrey{128, 128, 128};

std::string PrizeText(std::uint64_t credits) { // cards come with it
    return StringUtility::FormatNumberStringWithComma(credits) + "+";
}

// The light rides on the end of the bar, whose parent it shares.
void FillBattery(Image& bar, Node& light, float share) {
    bar.fill = share;
    // x counts from the middle: a bar 400 wide at a share of 0.75 puts the light at 100. An empty
    // or full bar shows no light.
    light.SetPosition({bar.GetNode().Size().x * (share - 0.5f), 0, 0});
    light.SetActive(0 < share && share < 1);
}

} // namespace

void PropsLevelCellView::SetView(
    PropsLevelCellViewState newState,
    std::uint64_t levelReward,
    const std::string& diceText,
    bool needTutorial) {
    state = newState;
    const bool isDoing = state == PropsLevelCellViewState::Doing;
    _diceCountText->text = diceText;
    _levelRewardText->text = PrizeText(levelReward);
    _passObj->SetActive(state == PropsLevelCellViewState::Pass);
    _doingObj->SetActive(isDoing);
    _lockedObj->SetActive(state == PropsLevelCellViewState::Locked);
    _tutorialObj->SetActive(isDoing && needTutorial);
    _backgroundImg->sprite = isDoing ? _doingBg : _notDoingBg;
    _iconImg->sprite = _icon;
    // The default colour is set again for the others, since a cell that was locked is redrawn when
    // its level is reached.
    _iconImg->color = state == PropsLevelCellViewState::Locked ? kGrey : Color();
}

// --- the window

void PropsPrimaryView::Check(std::vector<std::string>& problems) {
    // Five cells need six steps, from index 0 for no level over up to 5 for all: SetOthers and
    // PlayBatteryAnimation both index this list by levels.
    if (_batteryProgress.size() != _cellViews.size() + 1)
        problems.emplace_back("the battery needs a step for each level, and one before the first");
}

void PropsPrimaryView::Show() {
    Base::Show();
    SetBackAction([this] { OnBack(); });
    for (PropsLevelCellView* cell : _cellViews)
        cell->playBtn->clicked.Add(this, &PropsPrimaryView::OnPlayButtonClick);
    SetAllViews();
    _context->onActivityUserDataChange.Add(this, &PropsPrimaryView::SetAllViews);
    _controller->PlayBatteryAnimation.Add(this, &PropsPrimaryView::PlayBatteryAnimation);
    _controller->StopBatteryAnimation.Add(this, &PropsPrimaryView::StopBatteryAnimation);
    _controller->ReportPrimaryView();
    Start(HideMachines());
}

// Not before they are in the dark.
Step PropsPrimaryView::HideMachines() {
    co_await Seconds(kComing);
    TovrelEventManager::instance().Raise(MainMapMachineActiveEvent{.Show = false});
}

void PropsPrimaryView::Hide() {
    _controller->PlayBatteryAnimation.RemoveAll(this);
    _controller->StopBatteryAnimation.RemoveAll(this);
    // The reference to the event may be empty by now; the machines must come back all the same.
    if (_context)
        _context->onActivityUserDataChange.RemoveAll(this);
    TovrelEventManager::instance().Raise(MainMapMachineActiveEvent{.Show = true});
    Base::Hide();
}

void PropsPrimaryView::SetAllViews() {
    SetCellViews();
    SetOthers();
    AdjustChessToCenter();
}

void PropsPrimaryView::SetCellViews() {
    const std::string diceText = _diceText + std::to_string(_context->UserData().DiceNum);
    const bool needTutorial = _controller->HasTutorial();
    for (PropsLevelCellView* cell : _cellViews) {
        // The distance is cut to the values of PropsLevelCellViewState: with level 3 being played,
        // cell 1 gives -2 and so -1, Pass, cell 3 gives 0, Doing, and cell 6 gives 1, Locked.
        const int ahead = std::clamp(cell->level - _context->GetLevelInCycle(), -1, 1);
        cell->SetView(
            static_cast<PropsLevelCellViewState>(ahead),
            _context->GetLevelPrize(cell->level),
            diceText,
            needTutorial);
    }
    _scroller->SetEnabled(!needTutorial);
}

void PropsPrimaryView::SetOthers() {
    _ultimatePrizeText->text = PrizeText(_context->UserData().FinalPrize);
    _cycleText->text = std::to_string(_context->GetCurrentCycle() + 1);
    _activityCountDown->Init(static_cast<std::uint64_t>(_context->ActivityData.EndDate));
    _missionTag->UpdateView(*_controller);
    _propTag->UpdateView(*_controller);
    FillBattery(
        *_batteryBar,
        *_batteryLight,
        _batteryProgress[static_cast<std::size_t>(_context->GetLevelInCycle())]);
}

// The level that is played comes to the middle of the ladder.
void PropsPrimaryView::AdjustChessToCenter() {
    const auto cell = std::ranges::find(
        _cellViews, PropsLevelCellViewState::Doing, [](const auto& view) { return view->state; });
    if (cell == _cellViews.end())
        return;
    Node& content = _scroller->Content();
    const float window = content.Parent()->Size().y;
    // Moves the cell to the middle as far as the ends allow: in a window of 600 a cell at -900
    // asks for 600, but content 1000 high stops at 400, and a cell at -100 asks for -200 and gets
    // 0. The inner max keeps the upper bound from falling below 0 when the content is shorter than
    // the window, which std::clamp doesn't allow.
    const float target = std::clamp(
        -window / 2 - (*cell)->GetNode().LocalPosition().y, 0.0f, std::max(0.0f, content.Size().y - window));
    // A record that changes twice in a row would otherwise have two moves pulling at the content.
    _centring.Stop();
    _centring = Start(MoveTo(&content, {0, target, 0}, kCentring, Ease::OutCubic));
}

// --- where it leads

void PropsPrimaryView::OnPlayButtonClick() {
    _controller->OpenBoard();
}

void PropsPrimaryView::OnCloseButtonClick() {
    _animator->SetTrigger("close");
}

void PropsPrimaryView::OnInfoButtonClick() {
    _infoViewGob->SetActive(true);
}

void PropsPrimaryView::OnInfoCloseButtonClick() {
    _infoViewGob->SetActive(false);
}

void PropsPrimaryView::OnBack() {
    // Back closes the info panel first. With the panel shut it does nothing as long as the battery
    // fills.
    if (_infoViewGob->IsActive())
        OnInfoCloseButtonClick();
    else if (!_buttonDisabler->IsActive())
        OnCloseButtonClick();
}

// --- the battery that fills

void PropsPrimaryView::PlayBatteryAnimation(int levelProgress) {
    const std::size_t last = _batteryProgress.size() - 1;
    // levelProgress counts from 1, so to - 1 is the step before the level that has just ended;
    // more than the last step is cut to it. With steps 0, 0.2 and 0.5 a progress of 2 fills from
    // 0.2 over a way of 0.3, and half of that stands at 0.35.
    const std::size_t to = std::min(static_cast<std::size_t>(levelProgress), last);
    const float from = _batteryProgress[to - 1], way = _batteryProgress[to] - from;
    _buttonDisabler->SetActive(true);
    _animator->SetTrigger("light");
    _filling.Stop();
    _filling = Start(Tween(kFilling, Ease::InOutQuad, [this, from, way](float share) {
        FillBattery(*_barForAnimation, *_lightForAnimation, from + way * share);
    }));
}

void PropsPrimaryView::StopBatteryAnimation() {
    // The disabler goes off here and not at the end of the tween, so each filling needs a stop
    // after it before Back can leave the window.
    _filling.Stop();
    _buttonDisabler->SetActive(false);
}
