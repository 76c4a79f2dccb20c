/*
 * Shows the week's missions with the way to the next score reward, and plays the collecting of a
 * mission. Each item follows its chain and the chain's current mission, and raises onCollect when
 * touched; the page answers by starting Collect. While that step runs, _collected holds the item,
 * the page refuses to refresh and the item is locked, so changes caused by the payment don't
 * replace what is being shown. EndCollect undoes this, whether the step ends, the payment fails or
 * the page is hidden.
 */
#include "missions/window/MissionWeeklyContent.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "missions/MissionController.h"
#include "missions/rules/MissionManager.h"
#include "missions/window/MissionPassContent.h"
#include "missions/window/MissionPictures.h"
#include "missions/window/MissionView.h"
#include "utility/StringUtility.h"

#include <cmath>

COMPONENT_TYPE(
    WeeklyMissionItem,
    FIELD(iconImage),
    FIELD(progressSlider),
    FIELD(targetText),
    FIELD(progressText),
    FIELD(creditText),
    FIELD(scoreText),
    FIELD(collectButton),
    FIELD(goSpinButton),
    FIELD(collectedObj),
    OPERATION(CollectOnClick),
    OPERATION(GoOnCilck))
COMPONENT_TYPE(
    MissionWeeklyContent,
    FIELD(slider),
    FIELD(progressText),
    FIELD(weeklyEffectAnimator),
    FIELD(effectGiftObj),
    FIELD(seeMoreButton),
    FIELD(collectButton),
    FIELD(missionItems),
    OPERATION(CollectOnClick),
    OPERATION(SeeMoreOnClick))

using namespace engine;

namespace {

constexpr const char* kEffect = "FX_MissionWindow_Content_Weekly";

using Targets = std::vector<const NewMissionTargetData*>;

std::uint64_t Score() {
    return MissionManager::Instance().GetScore(MissionFreshType::Weekly);
}

// Null if there is none.
const NewMissionTargetData* FindNextRewardNode(const Targets& targets) {
    // Takes the first in list order that brings a reward and is not yet collected. Targets without
    // a reward are passed over.
    const auto next = std::ranges::find_if(targets, [](const NewMissionTargetData* target) {
        return target->Reward != 0 &&
            !MissionManager::Instance().HasMissionTargetFinish(target->ID, /*expansive=*/false);
    });
    return next == targets.end() ? nullptr : *next;
}

const NewMissionTargetData* FindFirstAvailableRewardNode(const Targets& targets, std::uint64_t score) {
    // Looks only at the first uncollected reward, so a later one can't be claimed ahead of it.
    const NewMissionTargetData* next = FindNextRewardNode(targets);
    return next && static_cast<std::uint64_t>(next->Score) <= score ? next : nullptr;
}

struct Way { // from the reward before it, which the score has reached
    int length;
    float share;
};
// With rewards at 50 and 100, the latter next, a score of 65 gives base 50, length 50 and progress
// 15, so a share of 0.3. A score past the next reward is cut to the length, so the share ends at
// 1. The last fitting target sets the base, which needs targets in rising order of score.
Way FindWay(const Targets& targets, const NewMissionTargetData& next, std::uint64_t score) {
    int base = 0;
    for (const NewMissionTargetData* target : targets) {
        if (target->Score < next.Score && target->Reward != 0 &&
            static_cast<std::uint64_t>(target->Score) <= score)
            base = target->Score;
    }
    const int length = next.Score - base, progress = std::min(static_cast<int>(score) - base, length);
    return {length, static_cast<float>(progress) / static_cast<float>(length)};
}

} // namespace

// --- a mission

void WeeklyMissionItem::ResetMissionChain(MissionChain& chain) {
    // Lets go of the old chain and mission first, or they would go on refreshing an item that now
    // shows another. OnMissionChanged is then called by hand, as the event tells only of later
    // changes.
    Clear();
    _chain = &chain;
    chain.Event_MissionChanged.Add(this, &WeeklyMissionItem::OnMissionChanged);
    OnMissionChanged();
}

void WeeklyMissionItem::OnMissionChanged() {
    // The listeners must leave the old mission before the pointer moves on. This happens under a
    // lock too: _mission then already names the new mission while the item still shows the old
    // one.
    if (_mission) {
        _mission->Event_ProgressChanged.RemoveAll(this);
        _mission->Event_StateChanged.RemoveAll(this);
    }
    _mission = &_chain->GetCurrentMission();
    _mission->Event_ProgressChanged.Add(this, &WeeklyMissionItem::Refresh);
    _mission->Event_StateChanged.Add(this, &WeeklyMissionItem::Refresh);
    Refresh();
}

void WeeklyMissionItem::SetLock(bool isLocked) {
    _lock = isLocked;
    // Refresh does nothing under the lock, so the button is hidden here. Unlocking refreshes and
    // catches up with all that changed meanwhile.
    collectButton->SetActive(false);
    if (_mission)
        Refresh();
}

void WeeklyMissionItem::Refresh() {
    if (_lock)
        return;
    const MissionColumns& data = _mission->GetMissionData();
    const MissionState state = _mission->GetState();
    ShowMissionPicture(*iconImage, data);
    targetText->text = data.TargetTip;
    creditText->text = StringUtility::FormatNumberStringWithComma(static_cast<std::uint64_t>(data.Credits));
    scoreText->text = "+" + std::to_string(data.PassScore);
    progressSlider->fill = _mission->GetProgressValue();
    progressText->text = _mission->GetProgressStr();
    collectButton->SetActive(state == MissionState::Finish);
    // Offered only while the mission is in progress and is counted on an appointed machine, since
    // otherwise there is nowhere to go.
    goSpinButton->SetActive(
        state == MissionState::Doing && _mission->FindCountHandler<AppointMachineCountHandler>());
    collectedObj->SetActive(state == MissionState::Collected);
}

Vec2 WeeklyMissionItem::StarPosition() const {
    return scoreText->GetNode().WorldPosition();
}

void WeeklyMissionItem::CollectOnClick() {
    // The state is checked again at the touch, and the controller may still refuse.
    if (_mission && _mission->GetState() == MissionState::Finish &&
        MissionController::Instance().MayCollect())
        onCollect.Raise(*this);
}

void WeeklyMissionItem::GoOnCilck() {
    if (const auto* machine = _mission->FindCountHandler<AppointMachineCountHandler>())
        MissionController::Instance().GoToMachine(machine->AppointMachineId());
}

void WeeklyMissionItem::Clear() {
    if (_chain)
        _chain->Event_MissionChanged.RemoveAll(this);
    if (_mission) {
        _mission->Event_ProgressChanged.RemoveAll(this);
        _mission->Event_StateChanged.RemoveAll(this);
    }
    _chain = nullptr;
    _mission = nullptr;
}

// --- the page

void MissionWeeklyContent::OnCreate() {
    MissionManager& missions = MissionManager::Instance();
    missions.Event_MissionsFresh.Add(this, &MissionWeeklyContent::Refresh);
    // The lambda only drops the argument, which Refresh has no use for.
    missions.Event_AvailableRewardCountChanged.Add(this, [this](MissionFreshType) { Refresh(); });
    for (const auto& item : missionItems)
        item->onCollect.Add(this, &MissionWeeklyContent::CollectMission);
}

void MissionWeeklyContent::OnDisable() {
    // Gives the touches back if the page is hidden in the middle of Collect. Should the step still
    // come to its own EndCollect, it finds _collected empty and nothing is released twice.
    EndCollect();
}

void MissionWeeklyContent::Refresh() {
    const MissionGroup* group = MissionManager::Instance().GetGroupByType(MissionFreshType::Weekly);
    if (!group || _collected)
        return;
    const auto& chains = group->GetActiveMissionChains();
    // Items without a chain are hidden: with five items and three chains, the last two go. Chains
    // beyond the number of items are not shown.
    for (std::size_t i = 0; i < missionItems.size(); ++i) {
        missionItems[i]->GetNode().SetActive(i < chains.size());
        if (i < chains.size())
            missionItems[i]->ResetMissionChain(*chains[i]);
    }
    const Targets& targets = group->MissionTargets();
    const bool isClaimable = FindFirstAvailableRewardNode(targets, Score());
    effectGiftObj->SetActive(isClaimable);
    collectButton->SetActive(isClaimable);
    seeMoreButton->SetActive(!isClaimable);
    // MAX means that every reward has been collected; one that is reached but still waiting shows
    // as a full bar.
    if (const NewMissionTargetData* next = FindNextRewardNode(targets)) {
        const Way way = FindWay(targets, *next, Score());
        ShowProgress(way.share, way.length);
    } else {
        slider->fill = 1;
        progressText->text = "MAX";
    }
}

void MissionWeeklyContent::ShowProgress(float share, int length) {
    slider->fill = share;
    // Rounding brings back the whole points that FindWay divided: a share of 0.3 of 50 reads
    // 15/50. In between, 0.25 of 50 is 12.5 and reads 12/50.
    progressText->text = std::to_string(std::lrint(share * static_cast<float>(length))) + "/" +
        std::to_string(length); // halves to even
}

// The reward is paid at once; what it shows takes its time, and meanwhile the window takes no touches.
Step MissionWeeklyContent::Collect(Ref<WeeklyMissionItem> item) {
    // The hold and the lock must be in place before the payment, whose events would otherwise
    // redraw the page and the item at once.
    _collected = item;
    item->SetLock(true);
    const Ref<MissionView> window = MissionController::Instance().GetMissionView();
    if (window)
        window->DisableClick();
    // Kept from before the payment, to tell later whether a reward was already waiting then.
    const std::uint64_t before = Score();
    if (!MissionController::Instance().CollectMission(*item->GetMission())) {
        EndCollect();
        co_return;
    }
    weeklyEffectAnimator->Play(kEffect);
    co_await Until([this] { return weeklyEffectAnimator->Playing() != kEffect; });

    // Asked for again, since the week's group may have changed or gone during the wait.
    const MissionGroup* group = MissionManager::Instance().GetGroupByType(MissionFreshType::Weekly);
    const NewMissionTargetData* next = group ? FindNextRewardNode(group->MissionTargets()) : nullptr;
    // If a reward was already waiting, the bar was full and does not move. Otherwise it runs on:
    // with rewards at 50 and 100, going from 60 to 80 moves the share from 0.2 to 0.6 in a time of
    // 2 * (1 - 0.6) = 0.8.
    if (next && !FindFirstAvailableRewardNode(group->MissionTargets(), before)) {
        const Way way = FindWay(group->MissionTargets(), *next, Score());
        const float from = slider->fill;
        co_await Tween(2 * (1 - way.share), Ease::InSine, [this, from, way](float share) {
            ShowProgress(std::lerp(from, way.share, share), way.length);
        });
    }
    // Starts before the unlocking, while the item still shows the mission that was paid.
    if (window)
        window->PassContent().PlayScoreFly(item->StarPosition());
    // Must come before Refresh, which returns early as long as _collected is set.
    EndCollect();
    Refresh();
}

void MissionWeeklyContent::EndCollect() {
    if (!_collected)
        return;
    // Emptying _collected in the same step makes a second call return above, so one DisableClick
    // is met by one EnableClick.
    std::exchange(_collected, nullptr)->SetLock(false);
    if (MissionView* window = MissionController::Instance().GetMissionView())
        window->EnableClick();
}

void MissionWeeklyContent::CollectOnClick() {
    const MissionGroup* group = MissionManager::Instance().GetGroupByType(MissionFreshType::Weekly);
    if (!group)
        return;
    // Checked again at the touch, with the score of that moment. One touch claims one reward;
    // others that are reached wait for the next.
    if (const NewMissionTargetData* target = FindFirstAvailableRewardNode(group->MissionTargets(), Score()))
        MissionController::Instance().ShowGainRewardWindow({{target, /*expansive=*/false}});
}

void MissionWeeklyContent::SeeMoreOnClick() {
    MissionController::Instance().ShowWeeklyRewardDetailWindow();
}
