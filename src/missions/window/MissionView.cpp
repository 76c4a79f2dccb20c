/*
 * Runs the mission window, where tabs choose between the page of the day and that of the week
 * while the season's panel comes and goes with its mission group. The tabs keep themselves up to
 * date by listening to mission events; the window only tells them which type is selected. The
 * rules take the place of the task node, and whether that node is active decides if closing leaves
 * the window or just the rules. Touches are blocked by a count that several callers can share.
 */
#include "missions/window/MissionView.h"

#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/ActivityEvents.h"
#include "events/ProgressEvents.h"
#include "framework/SimpleCountDown.h"
#include "framework/TovrelEventManager.h"
#include "missions/MissionController.h"
#include "missions/pass/PassGuide.h"
#include "missions/rules/MissionManager.h"
#include "missions/window/MissionPassContent.h"
#include "userdata/UserDeviceLocalData.h"

COMPONENT_TYPE(
    MissionTabButton,
    FIELD(MissionFreshType),
    FIELD(title),
    FIELD(titleText),
    FIELD(CountDownObject),
    FIELD(redPointObject),
    FIELD(pressBgImage),
    FIELD(unpressBgImage))
COMPONENT_TYPE(
    MissionRuleView, FIELD(RuleNodes), FIELD(LeftButton), FIELD(RightButton), OPERATION(OnSwitchButtonClick))
COMPONENT_TYPE(MissionPopTip, FIELD(tipText), OPERATION(Close))
COMPONENT_TYPE(RewardBubbleItem, FIELD(captionText), FIELD(rewardText), FIELD(anim))
COMPONENT_TYPE(
    MissionView,
    FIELD(dailyContent),
    FIELD(weeklyContent),
    FIELD(passContent),
    FIELD(titleText),
    FIELD(Titles),
    FIELD(MissionTabButtons),
    FIELD(ruleView),
    FIELD(taskNode),
    FIELD(missionPopTip),
    FIELD(rewardBubbleItem),
    FIELD(blackAnimator),
    FIELD(passGuide),
    FIELD(TopestMask),
    OPERATION(OnTabClick),
    OPERATION(OnInfoClick),
    OPERATION(OnCloseClick))

void MissionTabButton::OnCreate() {
    titleText->text = title;
    // A new set of missions changes the end time, while a finished or collected one changes the
    // red point. All three lead to the same Refresh, which reads everything again.
    MissionManager::Instance().Event_MissionsFresh.Add(this, &MissionTabButton::Refresh);
    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &MissionTabButton::OnChange<MissionFinishEvent>);
    events.AddListener(this, &MissionTabButton::OnChange<MissionCollectEvent>);
}

void MissionTabButton::ShowSelected(::MissionFreshType type) {
    // Inside this class the plain name means the tab's own field, which hides the type; that is
    // why the parameter is written with a leading ::.
    const bool selected = type == MissionFreshType;
    pressBgImage->SetActive(selected);
    unpressBgImage->SetActive(!selected);
    CountDownObject->GetNode().SetActive(selected);
}

void MissionTabButton::Refresh() {
    const MissionManager& missions = MissionManager::Instance();
    const std::vector<Mission*> opened = missions.GetMissionListByType(MissionFreshType);
    // Only a mission that is finished but not yet collected lights the point.
    redPointObject->SetActive(
        std::ranges::find(opened, MissionState::Finish, &Mission::GetState) != opened.end());
    CountDownObject->Init(static_cast<std::uint64_t>(missions.GetTargetStampByType(MissionFreshType)));
}

void MissionRuleView::ShowRule() {
    GetNode().SetActive(true);
    _index = 0;
    UpdateView();
}

void MissionRuleView::OnSwitchButtonClick(int pageChange) {
    // Stops at the ends instead of going round: with three pages, a step of +1 from index 2 stays
    // at 2.
    _index = std::clamp(_index + pageChange, 0, static_cast<int>(RuleNodes.size()) - 1);
    UpdateView();
}

void MissionRuleView::UpdateView() {
    const int last = static_cast<int>(RuleNodes.size()) - 1;
    LeftButton->SetActive(_index > 0);
    RightButton->SetActive(_index < last);
    for (int page = 0; page <= last; ++page)
        RuleNodes[static_cast<std::size_t>(page)]->SetActive(page == _index);
}

void MissionPopTip::ShowTip(const std::string& tip) {
    tipText->text = tip;
    GetNode().SetActive(true);
}

void MissionPopTip::Close() {
    GetNode().SetActive(false);
}

void RewardBubbleItem::Reset(
    const NewMissionTargetData& target, bool expansive, bool isLimited, engine::Vec2 position) {
    const std::vector<RewardNode> rewards =
        MissionManager::Instance().GetRewardByTarget(target, expansive, isLimited);
    // Only the first reward is told. Credits are shown by their price with a dollar sign, others
    // by their description, and a target without rewards leaves the text blank.
    const bool isCredits = !rewards.empty() && rewards.front().RewardType == RewardType::Credits;
    captionText->text = isCredits ? "WORTH" : "YOU GET";
    if (rewards.empty())
        rewardText->text = "";
    else
        rewardText->text = isCredits ? "$" + rewards.front().ShowedPrice : rewards.front().RewardDesc;
    GetNode().SetWorldPosition(position);
    Play();
    anim->Play("In");
}

void MissionView::OnCreate() {
    TovrelEventManager::instance().AddListener(this, &MissionView::OnActivityChange);
    // The record is written only when the guide has finished, so after one that was left halfway,
    // Show will call for the next step again.
    passGuide->onFinished.Add(this, [] {
        UserDeviceLocalData& records = UserDeviceLocalData::Instance();
        records.PassGuideShowd = true;
        records.Save();
    });
    // The listener hears only of later changes, so the present state is read once here.
    ShowSeason();
}

// The guide begins with the season, and waits for one.
void MissionView::Show() {
    PopUpWithExitButton::Show();
    if (!UserDeviceLocalData::Instance().PassGuideShowd && ShowsSeason())
        passGuide->GoToNextStep();
}

void MissionView::SwitchToContent(MissionFreshType type) {
    MissionController::Instance().selectedType = type;
    for (const auto& tab : MissionTabButtons)
        tab->ShowSelected(type);
    // The type's number is the index, so Titles must keep the order of the enum.
    titleText->text = Titles[static_cast<std::size_t>(type)];
    // For the season both comparisons below would be false and leave no page shown, so the last
    // page is kept.
    if (type != MissionFreshType::Daily && type != MissionFreshType::Weekly)
        return;
    dailyContent->SetActive(type == MissionFreshType::Daily);
    weeklyContent->SetActive(type == MissionFreshType::Weekly);
}

void MissionView::OnTabClick(int tab) {
    // The number comes from the button and must be the value of a MissionFreshType.
    const auto type = static_cast<MissionFreshType>(tab);
    if (MissionManager::Instance().IsMissionGroupOpen(type))
        SwitchToContent(type);
    else
        missionPopTip->ShowTip("This Mission Type Not Opened");
}

void MissionView::OnCloseClick() {
    if (taskNode->IsActiveSelf())
        Close();
    else
        ShowRules(false);
}

bool MissionView::ShowsSeason() const {
    return passContent->IsActive();
}

MissionPassContent& MissionView::PassContent() const {
    return *passContent->Get<MissionPassContent>();
}

void MissionView::ShowRewardBubble(
    const NewMissionTargetData& target, bool expansive, bool isLimited, engine::Vec2 position) {
    rewardBubbleItem->Reset(target, expansive, isLimited, position);
}

void MissionView::HideRewardBubble() {
    rewardBubbleItem->GetNode().SetActive(false);
}

void MissionView::DisableClick() {
    // Blocks are counted, so each call needs one EnableClick. After two blocks and one release the
    // count is 1 and the mask stays up.
    TopestMask->SetActive(++_disabledClicks > 0);
}

void MissionView::EnableClick() {
    TopestMask->SetActive(--_disabledClicks > 0);
}

void MissionView::BlackIn() {
    blackAnimator->Play("BlackIn");
}

void MissionView::BlackOut() {
    blackAnimator->Play("BlackOut");
}

void MissionView::ShowSeason() {
    // Asks the manager afresh, whichever activity has changed; the event's content is not used.
    passContent->SetActive(MissionManager::Instance().IsMissionGroupOpen(MissionFreshType::Pass));
}

void MissionView::ManagerClose(const Callback<bool>& end) {
    // A request to close while the rules are open only takes the player back to the missions. The
    // window stays, hence the false for the caller.
    if (taskNode->IsActiveSelf())
        return PopUpWithExitButton::ManagerClose(end);
    ShowRules(false);
    end(false);
}

void MissionView::ShowRules(bool show) {
    taskNode->SetActive(!show);
    // Goes through ShowRule so that the rules begin at their first page each time.
    if (show)
        ruleView->ShowRule();
    else
        ruleView->GetNode().SetActive(false);
}
