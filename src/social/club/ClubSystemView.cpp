/*
 * Shows the club's main window and keeps it in step with the server time. Show reports the window
 * to ClubViewController, subscribes to what can change and hands over to FollowServerTime, which
 * hides, closes or refreshes it; Hide undoes this in the end. RefreshClubLobby draws the whole
 * state, while UpdateProgress and UpdateDailyState redraw their parts when only points or the
 * daily bonus change. Other club windows are created below _popParent, where OnBack and Hide find
 * them.
 */
#include "social/club/ClubSystemView.h"

#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "events/LobbyEvents.h"
#include "events/SocialEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/SimpleCountDown.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "social/club/ClubDailyBonusInfo.h"
#include "social/club/ClubGetPointsRulesView.h"
#include "social/club/ClubViewController.h"
#include "social/rules/ClubManager.h"
#include "store/StoreController.h"
#include "utility/Decimal.h"
#include "utility/StringUtility.h"

#include <algorithm>
#include <cmath>

using namespace engine;

COMPONENT_TYPE(
    ClubSystemView,
    FIELD(_bar),
    FIELD(_barText),
    FIELD(_description),
    FIELD(_stageOne),
    FIELD(_stageTwo),
    FIELD(_stageOneCountDown),
    FIELD(_stageTwoCountDown),
    FIELD(_locks),
    FIELD(_levelUpRatio),
    FIELD(_hourlyRatio),
    FIELD(_levelUpTipAnchor),
    FIELD(_hourlyTipAnchor),
    FIELD(_tip),
    FIELD(_tipText),
    FIELD(_dailyBonus),
    FIELD(_rulesView),
    FIELD(_info),
    FIELD(_popParent),
    OPERATION(OnLevelUpBuffClick),
    OPERATION(OnHourlyBuffClick),
    OPERATION(OnGetPointsClick),
    OPERATION(OnStoreClick),
    OPERATION(OnInfoClick),
    OPERATION(OnInfoCloseClick))

namespace {

constexpr float kComing = 0.3f, kFilling = 0.8f, kTip = 2; // seconds

void ShowMachines(bool show) {
    TovrelEventManager::instance().Raise(MainMapMachineActiveEvent{.Show = show});
}

} // namespace

void ClubSystemView::OpenWindow(bool forceToOpen) {
    SetBackAction([this] { OnBack(); });
    Apply(forceToOpen);
}

// The controller learns of the window first, so that club windows opened from now on are created
// inside it. FollowServerTime comes last because it may close the window at once.
void ClubSystemView::Show() {
    PopUpControler::Show();
    ClubViewController& controller = ClubViewController::Instance();
    controller.SetOpenedClub(this);
    controller.OnClubDailyBonusStateChange.Add(this, &ClubSystemView::UpdateDailyState);
    ClubManager::Instance().OnClubPointsChange.Add(this, &ClubSystemView::UpdateProgress);
    TovrelEventManager::instance().AddListener(this, &ClubSystemView::OnStageChange);
    NetworkTimeHelper& time = NetworkTimeHelper::Instance();
    time.ServerTimeStartGottenEvent.Add(this, &ClubSystemView::FollowServerTime);
    // The flag is dropped because FollowServerTime reads the state itself, and so can serve the
    // start, the end and the first look alike.
    time.TryGetServerTimeEnd.Add(this, [this](bool) { FollowServerTime(); });
    FollowServerTime();
}

void ClubSystemView::Hide() {
    NetworkTimeHelper& time = NetworkTimeHelper::Instance();
    time.ServerTimeStartGottenEvent.RemoveAll(this);
    time.TryGetServerTimeEnd.RemoveAll(this);
    // The windows inside are closed one by one instead of just going with their parent, so that
    // what they do on leaving still happens, such as the callback of a card.
    for (const Node* view : _popParent->Children()) {
        if (auto* window = view->Get<PopUpControler>(); window && view->IsActiveSelf())
            window->Close();
    }
    ClubViewController::Instance().SetOpenedClub(nullptr);
    // The machines belong to the map and not to this window, so they have to be brought back
    // whichever way it ends.
    ShowMachines(true);
    Leave(/*isForGood=*/true);
}

// There are three cases. While the time is asked for, the window is hidden and the machines are
// back; with an answer that can't be used it closes; otherwise it is shown and drawn anew, since
// stages and seconds may have changed meanwhile.
void ClubSystemView::FollowServerTime() {
    const bool isAsking = NetworkTimeHelper::Instance().IsGettingServerTime();
    if (!isAsking && !ClubManager::IsRightTime())
        return Close();
    GetNode().SetActive(!isAsking);
    _tip->SetActive(false); // nobody would take it away
    if (isAsking)
        return ShowMachines(true);
    RefreshClubLobby();
    Start(HideMachines());
}

// Not before they are in the dark.
Step ClubSystemView::HideMachines() {
    co_await Seconds(kComing);
    ShowMachines(false);
}

// The caller gets the window switched off and has to fill and open it. A null result is passed on
// as it is.
Node* ClubSystemView::PopWindowInClub(const std::string& path) {
    Node* window = UIUtility::CreateObj(
        path, _popParent, /*resetPosition=*/true, /*resetRotation=*/true, /*resetScale=*/true);
    if (window)
        window->SetActive(false); // until it has been filled
    return window;
}

// --- what it shows

void ClubSystemView::RefreshClubLobby() {
    const ClubConfig& config = ClubManager::Instance().Config();
    const ClubLobbyData data = ClubManager::Instance().GetLobbyData();
    const std::uint64_t now = NetworkTimeHelper::Instance().GetNowTimeStamp();
    const bool isOut = data.CurrentStage == ClubStage::OutClub;
    // The data holds seconds that are left, the countdown wants the moment of the end: 600 seconds
    // left at time 1000 give 1600.
    _stageOneCountDown->Init(now + data.StageOneCountDown);
    _stageTwoCountDown->Init(now + data.StageTwoCountDown);
    // Stage one stays visible in stage two as well, since only being out of the club hides it.
    _stageOne->SetActive(!isOut);
    _stageTwo->SetActive(data.CurrentStage == ClubStage::ClubStageTwo);
    for (Node* lock : _locks)
        lock->SetActive(isOut);
    _levelUpRatio->text = "x" + Decimal::FromSingle(config.LevelUpRatio()).ToString();
    // A ratio of 0.8 gives 100 * (1 - 0.8), so "-20%". The float result can lie just below 20, and
    // a plain cast would cut it to 19.
    _hourlyRatio->text = "-" + std::to_string(std::lround(100 * (1 - config.HourlyRatio()))) + "%";
    _description->text = data.ClubDescription;
    UpdateProgress();
    UpdateDailyState();
}

void ClubSystemView::UpdateProgress() {
    const ClubManager& club = ClubManager::Instance();
    const ClubConfig& config = club.Config();
    bool isOverflow = false;
    const int points = club.GetShowPointsVal(isOverflow), length = config.ClubBarLength();
    // With 300 points and a length of 1000 the share is 0.3. Without the casts the integers would
    // divide to 0. Beyond the bar's length it is simply full.
    const float share = isOverflow ? 1 : static_cast<float>(points) / static_cast<float>(length);
    // From 0.2 to a share of 0.3 the bar grows by the missing 0.1. From 0.9 to 0.3 it would have
    // to run backwards, so it starts at 0 instead.
    const float from = _bar->fill > share ? 0 : _bar->fill; // a bar that was full begins anew
    // Points may change again within the filling time, and two tweens would then write to the same
    // bar. The new one goes on from where the old one stood.
    _filling.Stop();
    _filling = Start(Tween(kFilling, Ease::OutCubic, [bar = &*_bar, from, way = share - from](float done) {
        bar->fill = from + way * done;
    }));
    // Up to the end of the bar the text reads like "300/1000". Past it, the configured format
    // takes the points and the credits, which are worked out from the club's current value and not
    // from the points shown.
    _barText->text = isOverflow
        ? StringUtility::Fill(
              config.PointsDesFormat(),
              {StringUtility::ConvertDigitalIntToString(points),
               StringUtility::FormatNumberWithKM(config.GetCreditsByPoints(club.GetCurrentValue()))})
        : std::to_string(points) + "/" + std::to_string(length);
}

void ClubSystemView::UpdateDailyState() {
    _dailyBonus->UpdateShowInfo(ClubManager::Instance().GetDailyBonusLobbyData());
}

void ClubSystemView::SetBuffTips(Node* anchor, const std::string& text) {
    _tip->SetWorldPosition(anchor->WorldPosition());
    _tipText->text = text;
    _tip->SetActive(false); // it comes anew
    _tip->SetActive(true);
    // Without this, a second tip 1.5 seconds after the first would be gone after half a second,
    // because the first one's timer would switch it off.
    _tipTime.Stop();
    _tipTime = Start(HideBuffTips());
}

Step ClubSystemView::HideBuffTips() {
    co_await Seconds(kTip);
    _tip->SetActive(false);
}

// --- where it leads

void ClubSystemView::OnLevelUpBuffClick() {
    SetBuffTips(_levelUpTipAnchor, ClubManager::Instance().Config().GetBuffTips(BuffType::LevelUp));
}

void ClubSystemView::OnHourlyBuffClick() {
    SetBuffTips(_hourlyTipAnchor, ClubManager::Instance().Config().GetBuffTips(BuffType::HourAccelerate));
}

void ClubSystemView::OnGetPointsClick() {
    _rulesView->GetNode().SetActive(true);
}

void ClubSystemView::OnStoreClick() {
    StoreController::Instance().TryShowBigStore(BigStorePanelType::Buy, /*discountId=*/0, OpenPos::Club);
}

void ClubSystemView::OnInfoClick() {
    _info->SetActive(true);
}

void ClubSystemView::OnInfoCloseClick() {
    _info->SetActive(false);
}

void ClubSystemView::OnBack() {
    // The last child lies on top, so the search runs from the back. Each press takes away one
    // visible window, and only when none is left does the club itself close.
    const auto& views = _popParent->Children();
    const auto top = std::find_if(views.rbegin(), views.rend(), [](Node* view) { return view->IsActive(); });
    if (top == views.rend())
        Close();
    else
        (*top)->SetActive(false);
}
