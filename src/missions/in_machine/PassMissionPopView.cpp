/*
 * Shows the missions beside the reels in rows and unfolds one of three contents under a touch.
 * OnFrame watches the machine: when a spin begins the contents are told to fold, and when it ends
 * CheckMission looks for a row whose mission has left the manager's list. SwapMission then runs as
 * a chain of steps: unfold the details, fill the bars, fly the score to the body, close the row
 * and give it the next mission. The contents keep their own timers and fold by themselves. A fresh
 * list from MissionManager stops these steps and fills the rows anew.
 */
#include "missions/in_machine/PassMissionPopView.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "events/ActivityEvents.h"
#include "framework/SimpleCountDown.h"
#include "framework/TovrelEventManager.h"
#include "machine/MachineController.h"
#include "missions/MissionController.h"
#include "missions/rules/MissionManager.h"
#include "missions/rules/PassManager.h"
#include "missions/window/PassTipBubbleItem.h"
#include "tables/ActivityType.h"
#include "ui/audio/AudioManager.h"

#include <cmath>
#include <ranges>

COMPONENT_TYPE(
    MiniPassMissionItem,
    FIELD(progressText),
    FIELD(descriptionText),
    FIELD(slider),
    FIELD(scoreRoot),
    FIELD(itemAnimator))
COMPONENT_TYPE(PassMissionItem, FIELD(scoreText), FIELD(indexImage), FIELD(indexSpriteArray))
COMPONENT_TYPE(PassMissionPopContent, FIELD(clip), CLIP_EVENT(OnExpandFinish), CLIP_EVENT(OnClose))
COMPONENT_TYPE(
    PassMissionPopView,
    FIELD(missionType),
    FIELD(detailContent),
    FIELD(completeContent),
    FIELD(spinningContent),
    FIELD(commonContent),
    FIELD(missionItemArray),
    FIELD(tipBubbleItem),
    FIELD(timeText),
    FIELD(goToQuestMissionButton),
    FIELD(collectButton),
    FIELD(redPointObject),
    FIELD(redPointText),
    FIELD(flyScoreObject),
    FIELD(flySpeed),
    OPERATION(CommonOnClick),
    OPERATION(GoToMissionViewOnClick))

using namespace engine;

// --- a mission

void MiniPassMissionItem::ResetMission(Mission* mission) {
    // The row leaves the old mission before it takes the new one; otherwise progress of the old
    // one would go on redrawing this row.
    if (_mission)
        _mission->Event_ProgressChanged.RemoveAll(this);
    _mission = mission;
    GetNode().SetActive(mission);
    if (!mission)
        return;
    mission->Event_ProgressChanged.Add(this, &MiniPassMissionItem::RefreshProgress);
    descriptionText->text = mission->GetMissionData().TargetTip;
    RefreshProgress();
}

// Needs a mission: it runs from ResetMission after the null check, and from the event, to which
// the row is subscribed only while it holds one.
void MiniPassMissionItem::RefreshProgress() {
    slider->fill = _mission->GetProgressValue();
    progressText->text = _mission->GetProgressStr();
}

// Empties the bar but leaves the text, so that PlayProgressAnimation can fill it from nothing.
void MiniPassMissionItem::ResetSlider() {
    slider->fill = 0;
}

void MiniPassMissionItem::PlayHighlightAnim() {
    itemAnimator->Play("MinPassMissionItem_Highlight");
}

Step MiniPassMissionItem::PlayProgressAnimation(float delay) {
    if (!_mission)
        co_return;
    // The target is read before the delay, so progress made meanwhile does not bend the run. The
    // time grows with it: a mission half done fills in 0.3 seconds, a complete one in 0.6.
    const float target = _mission->GetProgressValue();
    co_await Seconds(delay);
    co_await Tween(
        0.6f * target, Ease::InQuad, [this, target](float share) { slider->fill = target * share; });
}

Step MiniPassMissionItem::ChangeToNewMission(Ref<PassMissionPopView> view, Ref<Mission> mission) {
    co_await view->PlayScoreFly(scoreRoot->WorldPosition());
    itemAnimator->Play("MinPassMissionItem_Close");
    co_await Until([this] { // or the list has folded meanwhile
        return !scoreRoot->IsActive() || itemAnimator->Playing() != "MinPassMissionItem_Close";
    });
    // The call is virtual, so a PassMissionItem writes its new score here too. It comes after the
    // closing clip, lest the old row change its text in plain sight.
    ResetMission(&*mission);
}

void PassMissionItem::ResetMission(Mission* mission) {
    MiniPassMissionItem::ResetMission(mission);
    if (mission)
        scoreText->text = "+" + std::to_string(mission->GetMissionData().MissionScore);
}

// Places past the last sprite share it: with three sprites, index 5 shows sprite 2, and a negative
// index shows sprite 0.
void PassMissionItem::ShowPlace(int index) {
    const int last = static_cast<int>(indexSpriteArray.size()) - 1;
    indexImage->sprite = indexSpriteArray[static_cast<std::size_t>(std::clamp(index, 0, last))];
}

// --- what unfolds

void PassMissionPopContent::OnFrame() {
    // The time runs only while the content is shown. It is already below zero when Toggle is
    // called, so even a forced content lets itself be folded here.
    if (_isShown && (_time -= World::Current().clock.Delta()) < 0)
        Toggle(false);
}

// Asking for the present state changes nothing, not even the timer; ShowLonger is there for that.
// A forced content ignores requests to fold until its 7 seconds are over.
void PassMissionPopContent::Toggle(bool show, bool isForced) {
    if (show == _isShown || (!show && _isForced && _time > 0))
        return;
    _isShown = show;
    _isForced = isForced;
    _isExpanded = false;
    _time = isForced ? 7 : 8;
    // The node must be active before its opening clip plays. On closing it stays active, since the
    // clip has to play to its end and call OnClose.
    if (show)
        GetNode().SetActive(true);
    GetNode().Get<Animator>()->Play(clip + (show ? "_Open" : "_Close"));
}

// Sets the time back to 8 seconds rather than adding to it. On a forced content this also prolongs
// the time in which it refuses to fold.
void PassMissionPopContent::ShowLonger() {
    _time = 8;
}

void PassMissionPopContent::OnClose() {
    GetNode().SetActive(false);
}

// --- the panel

void PassMissionPopView::OnInit() {
    MissionManager& missions = MissionManager::Instance();
    missions.Event_MissionsFresh.Add(this, &PassMissionPopView::RefreshMissions);
    missions.Event_AvailableRewardCountChanged.Add(this, [this](MissionFreshType) { RefreshRewards(); });
    TovrelEventManager::instance().AddListener(this, &PassMissionPopView::OnActivityChange);
    RefreshMissions();
    RefreshRewards();
    if (PassManager::Instance().AvailableRewardCount() > 0)
        tipBubbleItem->Play();
}

void PassMissionPopView::OnActivityChange(const ActivityStateChangeEvent& event) {
    if (event.ActivityType == ActivityType::Pass && !event.IsOpening)
        Close();
}

void PassMissionPopView::OnFrame() {
    // The state is polled each frame, and only a change is passed on, so CheckMission runs once as
    // the machine comes to rest.
    const bool isLocked = MachineController::Instance().IsPlaying() &&
        MachineController::Instance().State != MachineState::Idle;
    if (isLocked != _isLock)
        OnSpinStateChanged(isLocked);
}

void PassMissionPopView::OnSpinStateChanged(bool isLocked) {
    _isLock = isLocked;
    goToQuestMissionButton->SetActive(!isLocked);
    if (isLocked)
        ShowOnly(nullptr, false);
    else
        CheckMission();
}

// Waiting rewards go before everything else and open the mission window. Otherwise the touch picks
// one content: complete, then spinning, then details. Touching again folds the same one.
void PassMissionPopView::CommonOnClick() {
    if (PassManager::Instance().AvailableRewardCount() > 0) {
        MissionController::Instance().PopMissionWindow(MissionFreshType::Pass);
        return;
    }
    PassMissionPopContent& content = PassManager::Instance().IsReachExtraReward() ? *completeContent
        : _isLock                                                                 ? *spinningContent
                                                                                  : *detailContent;
    ShowOnly(&content, !content.IsShown());
}

void PassMissionPopView::GoToMissionViewOnClick() {
    MissionController::Instance().PopMissionWindow(MissionFreshType::Pass);
}

// A null content matches none of the three, so all are told to fold.
void PassMissionPopView::ShowOnly(PassMissionPopContent* content, bool show) {
    for (const auto& each : {detailContent, completeContent, spinningContent})
        each->Toggle(&*each == content && show);
}

void PassMissionPopView::RefreshMissions() {
    StopSteps();
    // A flight that is stopped midway does not reach the line in PlayScoreFly that hides the
    // flyer.
    flyScoreObject->SetActive(false);
    const std::vector<Mission*> missions = MissionManager::Instance().GetMissionListByType(missionType);
    for (std::size_t i = 0; i < missionItemArray.size(); ++i)
        missionItemArray[i]->ResetMission(i < missions.size() ? missions[i] : nullptr);
    // The time is held at zero or above before the cast, as a negative one would wrap to a huge
    // unsigned number.
    timeText->Init(static_cast<std::uint64_t>(
        std::max<std::int64_t>(0, MissionManager::Instance().GetTargetStampByType(MissionFreshType::Pass))));
}

void PassMissionPopView::RefreshRewards() {
    const int count = PassManager::Instance().AvailableRewardCount();
    redPointObject->SetActive(count > 0);
    redPointText->text = std::to_string(count);
    collectButton->SetActive(count > 0);
}

// The first row whose mission has been replaced takes the first one that no row shows.
void PassMissionPopView::CheckMission() {
    // One swap at a time. If two missions were replaced at once, the second waits for a later
    // call, after another spin.
    if (PassManager::Instance().IsReachExtraReward() || _swap.IsRunning())
        return;
    const std::vector<Mission*> missions = MissionManager::Instance().GetMissionListByType(missionType);
    // With rows showing A, B, C and a list of B, C, D, this finds the row of A, and the search
    // below finds D. Empty rows are passed over.
    const auto row = std::ranges::find_if(missionItemArray, [&](const auto& item) {
        return item->GetMission() && std::ranges::find(missions, item->GetMission()) == missions.end();
    });
    const auto next = std::ranges::find_if(missions, [this](const Mission* mission) {
        return std::ranges::none_of(
            missionItemArray, [mission](const auto& item) { return item->GetMission() == mission; });
    });
    if (row != missionItemArray.end() && next != missions.end())
        _swap = Start(SwapMission(*row, *next));
}

Step PassMissionPopView::SwapMission(Ref<MiniPassMissionItem> row, Ref<Mission> next) {
    if (detailContent->IsShown()) {
        detailContent->ShowLonger();
    } else {
        // The bars are emptied before the content unfolds, so that it does not appear with full
        // ones.
        for (const auto& item : missionItemArray)
            item->ResetSlider();
        detailContent->Toggle(true, /*isForced=*/true);
        co_await Until([this] { return detailContent->IsExpanded(); });
        row->PlayHighlightAnim();
        float ownDelay = 0, delay = 0;
        // The bars start from the last row upwards, 0.2 seconds apart. With three rows and the
        // middle one to be swapped, the last starts at 0, the middle at 0.2 and the first at 0.4.
        // The middle one is not started here but awaited below, so its score flies only once its
        // own bar is full.
        for (const auto& item : std::views::reverse(missionItemArray)) {
            if (item == row)
                ownDelay = delay;
            else
                Start(item->PlayProgressAnimation(delay));
            delay += 0.2f;
        }
        co_await row->PlayProgressAnimation(ownDelay);
    }
    co_await row->ChangeToNewMission(this, next);
}

Step PassMissionPopView::PlayScoreFly(Vec2 from) {
    flyScoreObject->SetWorldPosition(from);
    flyScoreObject->SetActive(true);
    // Read after the flyer has been put at the row, so that start is where it sets out. The
    // duration follows from the distance: 30 across and 40 up make 50 units, which take half a
    // second at a speed of 100.
    const Vec3 target = commonContent->GetNode().GetPlace().position,
               start = flyScoreObject->GetPlace().position;
    co_await Seconds(0.1);
    AudioManager::PlayEffectSound(AudioType::M37_down);
    co_await MoveTo(
        &*flyScoreObject,
        target,
        std::hypot(target.x - start.x, target.y - start.y) / flySpeed,
        Ease::InQuad);
    flyScoreObject->SetActive(false);
    commonContent->Play("Hit");
    AudioManager::PlayEffectSound(AudioType::M77_HitWild);
    RefreshRewards();
}
