/*
 * Creates the club's small windows, fills them and has them shown. A static TryOpen builds its
 * view through CreatePopUp, sets the texts and calls OpenWindow last, so an unfilled window
 * doesn't come up. ClubPopView's Show and Hide tie a window to the server time: it is hidden while
 * the time is asked for, and once the answer is there it either closes or goes on in OnTimeKnown.
 * Derived windows add their own end in IsOver, or what has to follow in CloseWindw or Hide.
 */
#include "social/club/ClubPopViews.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/SimpleCountDown.h"
#include "social/club/ClubSystemView.h"
#include "social/club/ClubViewController.h"
#include "social/rules/ClubManager.h"
#include "ui/windows/PopWindowManager.h"
#include "utility/StringUtility.h"
#include "utility/TimeUtility.h"

using engine::Node;

COMPONENT_TYPE(ClubPopView, OPERATION(CloseWindw), OPERATION(OnShowMeButtonClick))
COMPONENT_TYPE(
    ClubBarFullPopView,
    FIELD(StageOneObj),
    FIELD(StageTwoObj),
    FIELD(StageOneCountDown),
    FIELD(StageTwoCountDown))
COMPONENT_TYPE(ClubCollectRewardPopView, FIELD(RewardsText))
COMPONENT_TYPE(ClubTimeoutPopView)
COMPONENT_TYPE(
    ClubGetCardView,
    FIELD(CardDays),
    FIELD(DesText),
    FIELD(RewardsText),
    FIELD(AddDaysObject),
    FIELD(AddCoinsObject))

namespace {

// While the club is open it becomes the parent, otherwise the window manager does. The result is
// used without a check, so the path has to name a template that can be created and carries a View.
template <class View>
View* CreatePopUp(const std::string& path) {
    ClubSystemView* club = ClubViewController::Instance().OpenedClub();
    Node* view = club ? club->PopWindowInClub(path) : PopWindowManager::Instance()->TryPopWindow(path);
    return view->Get<View>();
}

// Open or waiting, in the club as well.
template <class View>
bool IsThere() {
    // A window whose node lingers counts as gone, so the next of its kind needn't wait for it to
    // disappear.
    const View* view = PopWindowManager::Instance()->GetNode().GetBelow<View>();
    return view && !view->GetNode().lingers;
}

} // namespace

void ClubPopView::OpenWindow(bool waits) {
    SetBackAction([this] { CloseWindw(); });
    if (waits && !ClubViewController::Instance().OpenedClub())
        Apply(/*overLap=*/false);
    else
        ApplyAbove();
}

// Listens before it looks at the state. If the time is being asked for already, the start event
// has gone by, so its handler is called by hand.
void ClubPopView::Show() {
    PopUpControler::Show();
    NetworkTimeHelper& time = NetworkTimeHelper::Instance();
    time.ServerTimeStartGottenEvent.Add(this, &ClubPopView::OnServerTimeStart);
    time.TryGetServerTimeEnd.Add(this, &ClubPopView::OnServerTimeEnd);
    if (time.IsGettingServerTime())
        OnServerTimeStart();
    else if (IsOver()) // since it began to wait for its turn
        Close();
}

void ClubPopView::Hide() {
    NetworkTimeHelper& time = NetworkTimeHelper::Instance();
    time.ServerTimeStartGottenEvent.RemoveAll(this);
    time.TryGetServerTimeEnd.RemoveAll(this);
    Leave(/*isForGood=*/true);
}

bool ClubPopView::IsOver() const {
    return !ClubManager::IsRightTime();
}

void ClubPopView::OnServerTimeStart() {
    GetNode().SetActive(false);
}

// The flag isn't needed: ClubManager tells whether the time can be relied on. The node is shown
// before OnTimeKnown, because that may still close the window, as a stage without seconds left
// does.
void ClubPopView::OnServerTimeEnd(bool) {
    if (!ClubManager::IsRightTime())
        return Close();
    GetNode().SetActive(true);
    OnTimeKnown();
}

// From the queue the club takes this window's place: closed before, the next one would be forced shut.
void ClubPopView::OnShowMeButtonClick() {
    if (!WindowManager::Instance().IsOpeningOrWaiting(_info))
        CloseWindw();
    // While the club is open this returns at once, so there the button does no more than the lines
    // above.
    ClubViewController::Instance().OpenClubSystem(/*forceToOpen=*/true);
}

void ClubBarFullPopView::TryOpen(ClubStage stage, std::uint64_t seconds) {
    if (seconds == 0 || IsThere<ClubBarFullPopView>())
        return;
    auto* view = CreatePopUp<ClubBarFullPopView>("Map/ClubSystem/ClubBarFull");
    // Has to be set before CountDown, which picks one of the two timers by it.
    view->_stage = stage;
    view->StageOneObj->SetActive(stage == ClubStage::ClubStageOne);
    view->StageTwoObj->SetActive(stage == ClubStage::ClubStageTwo);
    view->CountDown(seconds);
    view->OpenWindow(/*waits=*/true);
}

bool ClubBarFullPopView::IsOver() const {
    // Zero means that no end has been worked out yet. With 600 seconds left at time 1000 the end
    // is 1600; if the window's turn comes only at 1700, Show closes it at once.
    return ClubPopView::IsOver() || (_end != 0 && TimeUtility::IsDatePast(_end));
}

void ClubBarFullPopView::OnTimeKnown() {
    // Asks for the seconds anew, since the old end was reckoned from the time known before the
    // server's answer.
    CountDown(ClubManager::Instance().GetStageCountDown(_stage));
}

void ClubBarFullPopView::CountDown(std::uint64_t seconds) {
    // Nothing left closes the window and keeps the old end, so no timer starts for a stage that
    // has run out.
    if (seconds == 0)
        return Close();
    _end = NetworkTimeHelper::Instance().GetNowTimeStamp() + seconds;
    SimpleCountDown& countDown = _stage == ClubStage::ClubStageOne ? *StageOneCountDown : *StageTwoCountDown;
    countDown.Init(_end, "", [this] { Close(); });
}

bool ClubCollectRewardPopView::TryOpen() {
    const std::uint64_t credits = ClubManager::Instance().GetDepositCredits();
    if (credits == 0 || IsThere<ClubCollectRewardPopView>())
        return false;
    auto* view = CreatePopUp<ClubCollectRewardPopView>("Map/ClubSystem/ClubCollectReward");
    view->RewardsText->text = StringUtility::FormatNumberWithKM(credits);
    view->OpenWindow(/*waits=*/true);
    view->SetAsFirstWindow();
    return true;
}

// The credits are paid here and not in Hide: when the server time fails, Close is called directly
// and they go on waiting. The seconds of stage one are read after the payment; if there are none,
// TryOpen does nothing.
void ClubCollectRewardPopView::CloseWindw() {
    Close();
    ClubManager& club = ClubManager::Instance();
    club.GetClubRewards();
    ClubBarFullPopView::TryOpen(ClubStage::ClubStageOne, club.GetStageCountDown(ClubStage::ClubStageOne));
}

void ClubTimeoutPopView::TryOpen() {
    if (!IsThere<ClubTimeoutPopView>())
        CreatePopUp<ClubTimeoutPopView>("Map/ClubSystem/ClubTimeOut")->OpenWindow(/*waits=*/true);
}

// Doesn't look for a window that is there already, because each call brings its own next, which
// has to run. With 3 days and 0 points the days are shown and the window waits; with 3 days and
// 500 points the coins are shown and it opens above the rest.
void ClubGetCardView::TryOpen(int days, int points, const Callback<>& next) {
    auto* view = CreatePopUp<ClubGetCardView>("Map/ClubSystem/ClubGetExperienceCard");
    view->_closeCallback = next;
    for (engine::Text* text : view->CardDays)
        text->text = std::to_string(days);
    view->DesText->text = "GREAT! YOU JUST GOT YOUR CLUB PASS IN " + StringUtility::CountOf(days, "DAY") +
        "!\nCHECK YOUR AMAZING BENEFITS IN CLUB!";
    // Points must not be negative: the cast would turn -1 into a huge number.
    view->RewardsText->text = StringUtility::FormatNumberStringWithComma(static_cast<std::uint64_t>(points));
    view->AddDaysObject->SetActive(points == 0);
    view->AddCoinsObject->SetActive(points > 0);
    view->OpenWindow(/*waits=*/points == 0);
    view->SetAsFirstWindow();
}

// Before the queue goes on, so that nobody takes the moment in between for the end.
void ClubGetCardView::Hide() {
    ClubPopView::Hide();
    // The callback is taken out before it runs, so a second Hide, or one caused by the callback
    // itself, can't run it again.
    if (const Callback<> next = std::exchange(_closeCallback, {}))
        next();
}
