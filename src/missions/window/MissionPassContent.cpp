/*
 * Draws the season's track of reward nodes, its score bar and the chest behind them, and plays the
 * moves that follow a higher score or a new pass level. Refresh copies the managers' state into
 * the view, unless the wait flag keeps the old picture for a coming animation. Animate stops and
 * cleans up the former animation before it starts the next, and each one finishes in EndAnimation,
 * which frees the window, drops the flag and refreshes. Until then _shownScore keeps the old
 * score, which tells the animation where to rise from.
 */
#include "missions/window/MissionPassContent.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Button.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "engine/widgets/ScrollView.h"
#include "framework/SimpleCountDown.h"
#include "framework/TemplateHelper.h"
#include "missions/MissionController.h"
#include "missions/pass/PassInfoItem.h"
#include "missions/rules/MissionManager.h"
#include "missions/rules/PassManager.h"
#include "missions/window/MissionTargetScoreNode.h"
#include "missions/window/MissionView.h"
#include "missions/window/PassScoreFlyItem.h"
#include "missions/window/PassTipBubbleItem.h"
#include "ui/windows/PopWindowManager.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/StringUtility.h"

#include <cmath>

COMPONENT_TYPE(FinalRewardBubble, OPERATION(CloseOnClick))
COMPONENT_TYPE(
    MissionPassContent,
    FIELD(scoreText),
    FIELD(scoreSlider),
    FIELD(bigScoreObject),
    FIELD(scoreFlyItem),
    FIELD(passLeftTimeText),
    FIELD(passInfoItem),
    FIELD(passTipBubbleItem),
    FIELD(passUnlockAnim),
    FIELD(passLevelAddAnim),
    FIELD(passLevelAddText),
    FIELD(collectAllButton),
    FIELD(collectAllButtonText),
    FIELD(collectAllEffectObj),
    FIELD(scoreNodeRoot),
    FIELD(recycle),
    FIELD(targetScrollRect),
    FIELD(chestRoom),
    FIELD(extraRewardObj),
    FIELD(extraRewardLockObj),
    FIELD(extraRewardEffectObj),
    FIELD(extraLevelText),
    FIELD(extraRewardText),
    FIELD(extraLevelExpText),
    FIELD(extraLevelExpSlider),
    FIELD(finalRewardBubble),
    FIELD(scoreNodeTemplate),
    OPERATION(CollectAllOnClick),
    OPERATION(FinalRewardOnClick),
    OPERATION(FinalRewardInfoOnClick))

using namespace engine;
using namespace SeasonTargets;

void FinalRewardBubble::Show() {
    GetNode().SetActive(true);
}

void FinalRewardBubble::CloseOnClick() {
    GetNode().SetActive(false);
}

void MissionPassContent::OnCreate() {
    targetScrollRect->scrolled.Add(this, [this] {
        if (MissionView* window = MissionController::Instance().GetMissionView())
            window->HideRewardBubble();
        ShowNodesInView();
    });
    MissionManager& missions = MissionManager::Instance();
    missions.Event_MissionsFresh.Add(this, &MissionPassContent::Refresh);
    missions.Event_PassScoreChanged.Add(this, &MissionPassContent::Refresh);
    missions.Event_AvailableRewardCountChanged.Add(this, [this](MissionFreshType) { Refresh(); });
    PassManager& pass = PassManager::Instance();
    pass.Event_PassLevelChanged.Add(this, &MissionPassContent::OnPassLevelChange);
    pass.Event_PassLevelsBought.Add(this, [this](std::uint64_t, std::uint64_t) { OnPassLevelsBought(); });
}

void MissionPassContent::OnEnable() {
    // Refresh goes first: the scroll needs the track's size, _way and _shownScore that it sets.
    Refresh();
    ScrollToRightTarget();
    // The guide is asked first, so the flag isn't used up before the guide was shown. Once taken
    // it stays false, even if no level can be bought at that moment.
    if (UserDeviceLocalData::Instance().PassGuideShowd && // which tells of it, too
        std::exchange(_firstClickPassTab, false) && PassManager::Instance().GetNextBuyablePassLevel() > 0)
        passTipBubbleItem->Play();
}

// The season is over, or the window is closed. What was moving has ended with it.
void MissionPassContent::OnDisable() {
    // This also drops the wait flag and gives the clicks back; a flag left standing would make the
    // Refresh of the next OnEnable return at once.
    CleanUp();
}

// Whoever touches the track wants to see something else.
void MissionPassContent::OnFrame() {
    // A scroll that belongs to a held animation goes on, so the track stays with the rising score.
    if (!_isAnimating && _targetScrollRectTween.IsRunning() && World::Current().input.HasTouchBegun())
        _targetScrollRectTween.Stop();
}

void MissionPassContent::Refresh() {
    const MissionGroup* season = MissionManager::Instance().GetGroupByType(MissionFreshType::Pass);
    // While an animation is awaited nothing here may change. With 120 shown and 150 already
    // earned, _shownScore stays 120, and AddPassLevel later rises from there.
    if (_waitForPassAddLevel || !season)
        return;
    passInfoItem->Refresh();
    const auto targets = GetAll();
    TemplateHelper::AdjustTemplateItemCount(
        static_cast<int>(targets.size()),
        recycle,
        scoreNodeRoot,
        _usedScoreNodeList,
        _recycledScoreNodeList,
        scoreNodeTemplate);
    // Node i shows target i. The unlock animation relies on this when it uses an index into the
    // targets for the node list.
    for (std::size_t i = 0; i < targets.size(); ++i)
        _usedScoreNodeList[i]->ResetData(*targets[i], static_cast<int>(i));

    _shownScore = Score();
    // Set before ShowScore, which divides by the length.
    _way = {season->ProgressLength(), season->TotalScore()};
    Node& bar = scoreSlider->GetNode();
    bar.SetSize({static_cast<float>(_way.length), bar.Size().y});
    Node& track = targetScrollRect->Content();
    // The track is longer than the bar by the chest's room: with a length of 3000 and a chestRoom
    // of 400, the bar measures 3000 and the track 3400.
    track.SetSize({static_cast<float>(_way.length + chestRoom), track.Size().y});
    ShowScore(_shownScore, static_cast<float>(ToDistance(_shownScore)));
    ShowNodesInView();
    RefreshExtraReward();
    RefreshCollectAllButton();
    passLeftTimeText->Init(
        static_cast<std::uint64_t>(MissionManager::Instance().GetTargetStampByType(MissionFreshType::Pass)));
}

// The number and the bar's end come separately, because RaiseScore blends each between its own two
// values. A distance of 750 on a length of 3000 fills a quarter of the bar.
void MissionPassContent::ShowScore(std::uint64_t score, float distance) {
    scoreSlider->fill = distance / static_cast<float>(_way.length);
    scoreText->text = StringUtility::FormatNumberStringWithComma(score) + "/" +
        StringUtility::FormatNumberStringWithComma(static_cast<std::uint64_t>(_way.totalScore));
}

int MissionPassContent::ToDistance(std::uint64_t score) const {
    const MissionGroup* season = MissionManager::Instance().GetGroupByType(MissionFreshType::Pass);
    return season ? MissionManager::ScoreToDistance(static_cast<int>(score), *season) : 0;
}

void MissionPassContent::RefreshCollectAllButton() {
    const bool canCollect = PassManager::Instance().AvailableRewardCount() > 0;
    collectAllButton->interactable = canCollect;
    collectAllButtonText->color = canCollect ? Color{255, 255, 255} : Color{204, 204, 204};
    collectAllEffectObj->SetActive(canCollect);
}

// --- the track

// It begins at the first reward that waits, or else at the last one that the score has reached.
void MissionPassContent::ScrollToRightTarget() {
    // Both the tween and the view's own movement are stopped, or they could move the track away
    // from the place set below.
    _targetScrollRectTween.Stop();
    targetScrollRect->Stop();
    if (!UserDeviceLocalData::Instance().PassGuideShowd)
        return targetScrollRect->SetPosition({});
    // The first scroll is asked for only at score 0. It starts at the far end, so that the player
    // sees the whole track pass by on the way back to its beginning.
    if (_shownScore == 0 && MissionController::Instance().TakeFirstScroll()) {
        targetScrollRect->SetPosition({PlaceOf(_way.length + chestRoom), 0});
        return ScrollTo(0, 1.5f, 0.3f);
    }
    int distance = 0;
    // The targets must come in rising order, since the first unreached one ends the search. With
    // targets at 100, 200 and 300, the first two reached and the first fully collected, the result
    // is 200; with none reached it stays 0.
    for (const NewMissionTargetData* target : GetAll()) {
        if (!IsReached(*target))
            break;
        distance = target->Distance;
        if (CanCollect(*target, /*expansive=*/false) || CanCollect(*target, /*expansive=*/true))
            break;
    }
    targetScrollRect->SetPosition({PlaceOf(distance), 0});
}

// Of the whole track, so that the point lies near its left end.
float MissionPassContent::PlaceOf(int distance) const {
    constexpr float kBefore = 200; // units of the way that is behind
    // The part of the track that doesn't fit into the view. It is negative if everything fits, and
    // is then raised to 0 below, as std::clamp needs an upper bound that isn't under the lower
    // one.
    const float hidden = targetScrollRect->Content().Size().x - targetScrollRect->GetNode().Size().x;
    // Content moves left, hence the minus. With 2400 units hidden, a distance of 700 gives -500,
    // 100 gives 0 and 3000 gives -2400.
    return -std::clamp(static_cast<float>(distance) - kBefore, 0.0f, std::max(hidden, 0.0f));
}

void MissionPassContent::ScrollTo(int distance, float seconds, float delay) {
    _targetScrollRectTween.Stop();
    targetScrollRect->Stop();
    // The goal is worked out now, but the start is read only after the delay, in Scroll.
    _targetScrollRectTween = Start(Scroll(PlaceOf(distance), seconds, delay));
}

Step MissionPassContent::Scroll(float place, float seconds, float delay) {
    co_await Seconds(delay);
    // Read after the wait, so the move begins where the track then lies and doesn't jump.
    const float from = targetScrollRect->Position().x;
    co_await Tween(seconds, Ease::InOutSine, [this, from, place](float share) {
        targetScrollRect->SetPosition({std::lerp(from, place, share), 0});
    });
}

void MissionPassContent::ShowNodesInView() {
    constexpr float kMargin = 200;
    // The position is the negated left edge. At -500 with a view 1000 wide, the view covers 500 to
    // 1500, and nodes between 300 and 1700 are active. The others stay in the list, so the
    // animations still find them.
    const float left = -targetScrollRect->Position().x, right = left + targetScrollRect->GetNode().Size().x;
    for (const auto& node : _usedScoreNodeList) {
        const auto place = static_cast<float>(node->distance);
        node->GetNode().SetActive(place > left - kMargin && place < right + kMargin);
    }
}

void MissionPassContent::RefreshExtraReward() {
    const PassManager& pass = PassManager::Instance();
    const bool isFull = pass.GetNextExtraTargetLevel() < 0;
    const int level = pass.GetCurrentExtraTargetLevel();
    // The bar spans the step from the current level to the next. When there is no next level it
    // shows the last step instead: at level 3 it runs from 3 to 4, but at a final level 5 from 4
    // to 5.
    const PassExtraTargetData* from = pass.GetExtraTargetDataByLevel(isFull ? level - 1 : level);
    const PassExtraTargetData* to = pass.GetExtraTargetDataByLevel(isFull ? level : level + 1);
    // A step needs both its ends; without one of them the chest is hidden and nothing below may
    // read them.
    extraRewardObj->SetActive(from && to);
    if (!from || !to)
        return;
    const bool isOpen = pass.IsReachExtraReward() && pass.HasPass();
    extraRewardLockObj->SetActive(!isOpen);
    extraRewardEffectObj->SetActive(isOpen);
    extraLevelText->text = "MISSION CHEST\nLEVEL " + std::to_string(level);
    const std::uint64_t credits = pass.GetChestCredits();
    extraRewardText->text = credits > 0 ? StringUtility::FormatNumberStringWithComma(credits) : "STILL EMPTY";
    // Capped at the step's end, before the cast to int, so the bar can't run over. For a step from
    // 200 to 300, a score of 260 shows 60/100 and one of 350 shows 100/100.
    const int extra = static_cast<int>(std::min<std::uint64_t>(pass.GetExtraScore(), to->Score));
    const int score = extra - from->Score, whole = to->Score - from->Score;
    extraLevelExpSlider->fill = static_cast<float>(score) / static_cast<float>(whole);
    extraLevelExpText->text = std::to_string(score) + "/" + std::to_string(whole);
}

void MissionPassContent::CollectAllOnClick() {
    std::vector<MissionTargetRewardData> waiting;
    for (const NewMissionTargetData* target : GetAll()) {
        // A target can wait twice, with its ordinary reward and with its expansive one, and each
        // gets its own entry.
        for (const bool expansive : {false, true}) {
            if (CanCollect(*target, expansive))
                waiting.push_back({target, expansive});
        }
    }
    if (!waiting.empty())
        MissionController::Instance().ShowGainRewardWindow(waiting);
}

void MissionPassContent::FinalRewardOnClick() {
    MissionController::Instance().ShowPassFinalRewardWindow();
}

// --- what moves while the window takes no touches

void MissionPassContent::Animate(Step step) {
    // A stopped animation never reaches its EndAnimation, so CleanUp has to undo what it left:
    // held clicks, darkness, visible effects. That drops the wait flag too, which is why the score
    // animations raise it again at their start.
    _animation.Stop();
    CleanUp();
    _animation = Start(std::move(step));
}

void MissionPassContent::HoldWindow(bool isDark) {
    // Noted even without a window, since OnFrame reads it and ReleaseWindow acts on it.
    _isAnimating = true;
    _isDark = isDark;
    if (MissionView* window = MissionController::Instance().GetMissionView()) {
        window->DisableClick();
        if (isDark)
            window->BlackIn();
    }
}

void MissionPassContent::ReleaseWindow() {
    // Taking the flag makes a second release do nothing, so CleanUp may be called at any time and
    // EnableClick answers an earlier hold.
    if (!std::exchange(_isAnimating, false))
        return;
    if (MissionView* window = MissionController::Instance().GetMissionView()) {
        window->EnableClick();
        if (std::exchange(_isDark, false))
            window->BlackOut();
    }
}

void MissionPassContent::EndAnimation() {
    // CleanUp must come first: it drops the wait flag, with which Refresh would return at once.
    CleanUp();
    Refresh();
}

// Leaves _animation alone, because EndAnimation calls this from inside it. The track's scroll may
// run on as well.
void MissionPassContent::CleanUp() {
    ReleaseWindow();
    _scoreRise.Stop();
    scoreFlyItem->GetNode().SetActive(false);
    passUnlockAnim->GetNode().SetActive(false);
    passLevelAddAnim->GetNode().SetActive(false);
    for (const auto& node : _usedScoreNodeList)
        node->passItem->WaitForUnlock(false);
    _waitForPassAddLevel = false;
}

void MissionPassContent::WaitForPassAddLevelAnimation() {
    // On a hidden page the flag stays down, so that Refresh isn't held back for an animation that
    // PlayScoreFly wouldn't start there.
    _waitForPassAddLevel = GetNode().IsActive();
}

void MissionPassContent::ClearWaitForPassAddLevelAnimation() {
    // A running animation drops the flag itself when it ends; doing it here would break it off
    // halfway.
    if (!_animation.IsRunning())
        EndAnimation();
}

void MissionPassContent::PlayScoreFly(Vec2 star) {
    if (GetNode().IsActive() && _shownScore < Score())
        Animate(FlyScore(star));
    else
        ClearWaitForPassAddLevelAnimation(); // it brought nothing
}

Step MissionPassContent::FlyScore(Vec2 star) {
    // Raised before the first wait, so that a Refresh in the meantime doesn't show the new score
    // too early.
    WaitForPassAddLevelAnimation();
    // What the day's score has reached covers the window.
    co_await Until([] { return !PopWindowManager::Instance()->IsTipShown(); });
    HoldWindow(/*isDark=*/false);
    co_await scoreFlyItem->Fly(star, bigScoreObject->GetNode().WorldPosition());
    bigScoreObject->Play("Land");
    co_await AddPassLevel(/*showResultTitle=*/false);
}

// The score changes next.
void MissionPassContent::OnPassLevelsBought() {
    Animate(PlayPassLevelAddAnimation());
}

Step MissionPassContent::PlayPassLevelAddAnimation() {
    WaitForPassAddLevelAnimation();
    HoldWindow(/*isDark=*/true);
    co_await AddPassLevel(/*showResultTitle=*/true);
}

// Scrolls to the old score, then lets the number, the bar and the track rise together while each
// newly reached node plays its animation. The caller must have raised the wait flag, or a Refresh
// could already have moved _shownScore to the new score.
Step MissionPassContent::AddPassLevel(bool showResultTitle) {
    // Bought levels are announced before their score is added, so the new score is read after this
    // pause.
    co_await Seconds(0.3);
    const std::uint64_t before = _shownScore, after = Score();
    // This also keeps the unsigned difference in RaiseScore from wrapping around.
    if (after <= before) { // another player's
        EndAnimation();
        co_return;
    }
    const int from = ToDistance(before), to = ToDistance(after);
    if (showResultTitle) {
        passLevelAddAnim->GetNode().SetActive(true);
        passLevelAddAnim->Play("FX_PassScoreSlider");
    }
    // The share of the way that the track has to move. A share of 0.2 would give 0.4 seconds and
    // is raised to 0.8; a share of 0.6 takes 1.2.
    const float way =
        std::abs(PlaceOf(from) - targetScrollRect->Position().x) / static_cast<float>(_way.length);
    ScrollTo(from, std::max(0.8f, 2 * way), 0.3f);
    co_await Until([this] { return !_targetScrollRectTween.IsRunning(); });

    // A rise of 1000 units takes 0.9 seconds. The scroll starts 0.1 later and takes slightly
    // longer, so it follows the bar.
    const float rise = 0.0009f * static_cast<float>(to - from); // seconds
    ScrollTo(to, rise + 0.05f, 0.1f);
    // Runs beside the loop below, which watches the bar that it fills. Its own handle lets CleanUp
    // stop it.
    _scoreRise = Start(RaiseScore(before, after, rise));
    int level = 0;
    // Counts the nodes up to the new score, but animates only those past the old one. With nodes
    // at each 100, a rise from 200 to 400 animates 300 and 400 and gives level 4.
    for (const auto& node : _usedScoreNodeList) {
        if (node->distance > to)
            break;
        ++level;
        if (node->distance <= from)
            continue;
        const auto distance = static_cast<float>(node->distance);
        co_await Until([this, distance] {
            // Fill times length may come out a hair below the node's distance; rounding up keeps
            // the wait from hanging at the last node.
            return std::ceil(scoreSlider->fill * static_cast<float>(_way.length)) >= distance;
        });
        node->PlayReachedAnimation();
    }
    co_await Seconds(0.5);
    if (showResultTitle) {
        passLevelAddText->text = "LEVEL " + std::to_string(level);
        passLevelAddAnim->Play("FX_PassScoreSliderTitle");
    }
    co_await Seconds(showResultTitle ? 2.3 : 0.3);
    EndAnimation();
}

Step MissionPassContent::RaiseScore(std::uint64_t before, std::uint64_t after, float seconds) {
    const auto from = static_cast<float>(ToDistance(before)), to = static_cast<float>(ToDistance(after));
    // Halfway from 100 to 150 the number is 125. _shownScore isn't touched here; the Refresh at
    // the end brings it up to date.
    co_await Tween(seconds, Ease::OutSine, [this, before, after, from, to](float share) {
        const auto gain = static_cast<float>(after - before);
        ShowScore(before + static_cast<std::uint64_t>(std::lrint(share * gain)), std::lerp(from, to, share));
    });
}

void MissionPassContent::OnPassLevelChange() {
    const int level = PassManager::Instance().PassLevel();
    // Without a pass level, an open page or nodes there is nothing to play. The animation picks a
    // node by index, so the list must not be empty.
    if (level < 1 || !GetNode().IsActive() || _usedScoreNodeList.empty())
        return Refresh();
    passTipBubbleItem->GetNode().SetActive(false);
    Animate(PlayPassUnlockAnimation(level));
}

Step MissionPassContent::PlayPassUnlockAnimation(int passLevel) {
    constexpr std::ptrdiff_t kItems = 9; // that are unlocked before the player's eyes
    HoldWindow(/*isDark=*/true);
    // Marked before Refresh, so that it already finds the nodes waiting. CleanUp takes the marks
    // off again.
    for (const auto& node : _usedScoreNodeList)
        node->passItem->WaitForUnlock(true);
    Refresh();
    co_await Seconds(0.3);
    passUnlockAnim->GetNode().SetActive(true);
    passUnlockAnim->Play("FX_PassUnlock_unlock" + std::to_string(passLevel));
    co_await Seconds(0.1);
    const auto targets = GetAll();
    // The track goes to the first target that belongs to this pass level, or to its beginning if
    // there is none.
    auto first = std::ranges::find(targets, passLevel, &NewMissionTargetData::ExpansiveLevel);
    if (first == targets.end())
        first = targets.begin();
    const std::ptrdiff_t start = first - targets.begin();
    ScrollTo(_usedScoreNodeList[static_cast<std::size_t>(start)]->distance, 0.5f, 0.3f);
    co_await Seconds(2);
    if (MissionView* window = MissionController::Instance().GetMissionView())
        window->BlackOut();
    // The window is already light again, so ReleaseWindow must not call BlackOut a second time.
    // Clicks stay off until the end.
    _isDark = false;
    co_await Seconds(0.8);
    for (std::ptrdiff_t i = start; i < std::min(start + kItems, std::ssize(_usedScoreNodeList)); ++i) {
        // The pauses grow: 0, 0.08, 0.16 and so on up to 0.64 seconds, about 2.9 in all for nine
        // items.
        co_await Seconds(0.08 * static_cast<double>(i - start));
        _usedScoreNodeList[static_cast<std::size_t>(i)]->passItem->PlayUnlockAnimation();
    }
    // The last items are still moving when the loop ends, and EndAnimation would cut them short.
    co_await Until([this] {
        return std::ranges::none_of(
            _usedScoreNodeList, [](const auto& node) { return node->passItem->IsUnlocking(); });
    });
    EndAnimation();
}
