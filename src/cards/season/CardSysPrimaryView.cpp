/*
 * Fills the season's main window from _context and leads from it to the other season windows. Show
 * subscribes to the controller's and the season's events, and Hide takes these subscriptions back.
 * A change of data runs OnDataChanged, which rewrites the texts and countdowns and refreshes the
 * wheel. A click on a wheel cell arrives through the controller, sets the flying animations going
 * and opens the album after a delay; onBackToPrimaryView triggers the way back. HideMachines and
 * OnOpenEnd are clip events, so their timing lies in the clips and not here.
 */
#include "cards/season/CardSysPrimaryView.h"

#include "cards/rules/CardSeasonActivity.h"
#include "cards/season/CardSysSeasonActivityController.h"
#include "cards/season/CardSysWildCardIcon.h"
#include "cards/season/CardsWheelView.h"
#include "cards/season/PageTurnObject.h"
#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "events/LobbyEvents.h"
#include "framework/AnimatorBehaviour.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/SimpleCountDown.h"
#include "framework/TesterMode.h"
#include "framework/TovrelEventManager.h"
#include "ui/audio/AudioManager.h"
#include "utility/StringUtility.h"
#include "utility/TimeUtility.h"

using namespace engine;

COMPONENT_TYPE(
    CardSysPrimaryView,
    FIELD(_wheelView),
    FIELD(_wildIcon),
    FIELD(_infoGob),
    FIELD(_firstOpenCycleGob),
    FIELD(_firstOpenAB),
    FIELD(_rewardText),
    FIELD(_cardProgressTexr),
    FIELD(_franticSpinTimesText),
    FIELD(_franticChallengeProgressText),
    FIELD(_seasonCloseCountDownText),
    FIELD(_franticChallengeProgressSlideImg),
    FIELD(_clawMahineCountDown),
    FIELD(_seasonCloseCountDown),
    FIELD(_bookAnim),
    FIELD(_anim),
    FIELD(_testButton),
    FIELD(waitSecond),
    FIELD(bookWaitSecond),
    OPERATION(OpenClawMachine),
    OPERATION(OpenFranticSpinView),
    OPERATION(OpenFrenzyChallengeView),
    OPERATION(OpenChooseWildCardView),
    OPERATION(OpenTestConsole),
    OPERATION(OnInfoButtonClick),
    OPERATION(HideFirstCycle),
    OPERATION(RollWheelToFirst),
    CLIP_EVENT(HideMachines),
    CLIP_EVENT(OnOpenEnd))

namespace {

constexpr const char* kFlyKey = "fly";
constexpr const char* kBackKey = "back";
constexpr int kHideFirstCycleKey = 1;

constexpr std::int64_t kDay = 24 * 3600; // seconds

std::string Progress(std::size_t count, std::size_t all) {
    return std::to_string(count) + "/" + std::to_string(all);
}

} // namespace

void CardSysPrimaryView::Show() {
    Base::Show();
    _wheelView->UpdateWheel();
    // The first fill is done by hand; later ones come through onDataChanged, which is subscribed
    // to below.
    UpdateUserDataDisplays();
    _testButton->SetActive(TesterMode::Instance().isOn);

    CardSysSeasonActivityController& season = CardSysSeasonActivityController::Instance();
    season.onPrimaryCellClick.Add(this, &CardSysPrimaryView::OnPrimaryCellClick);
    season.onBackToPrimaryView.Add(this, &CardSysPrimaryView::OnBackToPrimaryView);
    _context->onDataChanged.Add(this, &CardSysPrimaryView::OnDataChanged);
    _firstOpenAB->RegisteCallBack(kHideFirstCycleKey, {this, &CardSysPrimaryView::HideFirstCycle});
    AudioManager::PlaySound(AudioType::CardSys_OpenBook);
}

// Mirrors Show. A handler left behind would be added a second time by the next Show and then run
// twice for each event.
void CardSysPrimaryView::Hide() {
    CardSysSeasonActivityController& season = CardSysSeasonActivityController::Instance();
    season.onPrimaryCellClick.RemoveAll(this);
    season.onBackToPrimaryView.RemoveAll(this);
    if (_context)
        _context->onDataChanged.RemoveAll(this);
    // Undoes HideMachines. It is raised whether or not that clip event came, so a window that goes
    // early leaves the machines showing.
    TovrelEventManager::instance().Raise(MainMapMachineActiveEvent{.Show = true});
    Base::Hide();
}

// --- what the player has

void CardSysPrimaryView::OnDataChanged() {
    UpdateUserDataDisplays();
    _wheelView->Refresh();
}

void CardSysPrimaryView::UpdateUserDataDisplays() {
    const CardSysConfig& config = CardSysConfig::Instance();
    _rewardText->text = StringUtility::FormatNumberStringWithComma(_context->GetFinalReward(-1));
    _cardProgressTexr->text = Progress(_context->GetCollectedCardIds(true, true).size(), config.CardCount());
    _franticSpinTimesText->text = std::to_string(_context->SeasonUserData().franticSpin);

    const std::size_t golden = _context->GetCollectedCardIds(false, true).size();
    const std::size_t allGolden = config.GetCardDatas(false, true).size();
    _franticChallengeProgressText->text = Progress(golden, allGolden);
    // The fill is a share from 0 to 1: 3 golden cards of 12 give 0.25. Without golden cards in the
    // config it is 0, which avoids a division by zero.
    _franticChallengeProgressSlideImg->fill =
        allGolden == 0 ? 0 : static_cast<float>(golden) / static_cast<float>(allGolden);

    // The callback goes through OnDataChanged, so this countdown is set up anew with the timestamp
    // that the season then gives.
    _clawMahineCountDown->Init(
        _context->GetCanUseClawMachineTimeStamp(), "AVAILABLE", [this] { OnDataChanged(); });
    UpdateSeasonEnd();
    _wildIcon->UpdateView(*_context);
}

// Its days, and on the last of them the time that is left. A season that never ends has a date long past.
void CardSysPrimaryView::UpdateSeasonEnd() {
    const std::uint64_t end = _context->ActivityData.EndDate;
    // The end date is unsigned. Casting it before the subtraction lets left fall below zero once
    // the date has passed: an end of 1000 and a present of 1600 give -600, not a huge number.
    const std::int64_t left =
        static_cast<std::int64_t>(end) - NetworkTimeHelper::Instance().GetNowTimeStampLong();
    // The limit is one whole day after the end: -86400 gives END, -86399 still CLOSE.
    const bool isLongOver = left <= -kDay;
    _seasonCloseCountDown->Init(end, isLongOver ? "END" : "CLOSE", [this] { Close(); });
    // With 200000 seconds left the countdown is hidden and the text counts 2 days, as the division
    // drops the rest. With 3600 left the countdown shows and the count is 0. When the season is
    // long over, the countdown shows and the day text keeps what it had.
    _seasonCloseCountDown->GetNode().SetActive(left < kDay);
    if (!isLongOver)
        _seasonCloseCountDownText->text = StringUtility::CountOf(left / kDay, "DAY");
}

// --- where it leads

void CardSysPrimaryView::OpenWindow(CardSysWindowType type) {
    CardSysSeasonActivityController::Instance().TryPopWindow(type, /*force=*/true);
}

// Does nothing until the timestamp has passed, the same one that the countdown runs to.
void CardSysPrimaryView::OpenClawMachine() {
    if (TimeUtility::IsDatePast(_context->GetCanUseClawMachineTimeStamp()))
        OpenWindow(CardSysWindowType::ClawCutEntrance);
}

void CardSysPrimaryView::OnInfoButtonClick() {
    _infoGob->Open(0);
}

// Both delays run side by side from the moment of the click. Only the step that opens the album is
// kept in _opening, so further clicks are ignored until the album has been asked for.
void CardSysPrimaryView::OnPrimaryCellClick(int groupId) {
    if (_opening.IsRunning())
        return;
    Start(FlyBook());
    _anim->SetTrigger(kFlyKey);
    _opening = Start(OpenAlbum(groupId));
}

Step CardSysPrimaryView::FlyBook() {
    co_await Seconds(bookWaitSecond);
    _bookAnim->SetTrigger(kFlyKey);
}

// The group travels as an int inside the std::any, so the album has to read it back as exactly
// that type.
Step CardSysPrimaryView::OpenAlbum(int groupId) {
    co_await Seconds(waitSecond);
    CardSysSeasonActivityController::Instance().TryPopWindow(
        CardSysWindowType::CardsAlbum, /*force=*/true, groupId);
}

void CardSysPrimaryView::OnBackToPrimaryView() {
    _bookAnim->SetTrigger(kBackKey);
    _anim->SetTrigger(kBackKey);
}

// --- for its clips

void CardSysPrimaryView::RollWheelToFirst() {
    _wheelView->RollToFirst();
}

void CardSysPrimaryView::HideMachines() {
    TovrelEventManager::instance().Raise(MainMapMachineActiveEvent{.Show = false});
}

// The flag is read before CloseFirstOpen is called, and later calls return early once the season
// has cleared it.
void CardSysPrimaryView::OnOpenEnd() {
    if (!_context->SeasonUserData().firstOpenAtThisCycle)
        return;
    _firstOpenCycleGob->SetActive(true);
    _context->CloseFirstOpen();
}

// The key is ignored. The parameter is there so that the method fits the callback registered in
// Show.
void CardSysPrimaryView::HideFirstCycle(int) {
    _firstOpenCycleGob->SetActive(false);
}
