/*
 * Links the card season to its windows. Events of the open season are turned into gathered cards,
 * waiting windows and store extras; these are shown when a window closes, a spin ends or a caller
 * asks. Windows reach the screen through TryPopWindow, which finds the template, and OpenWindow,
 * which records the window and hands over season and info. Each closing window is expected to
 * report to AfterCardSysWindowClosed, which lets the next waiting one open. AfterOpenActivity and
 * AfterCloseActivity frame all this: without a season, _activity is null and no window opens.
 */
#include "cards/season/CardSysSeasonActivityController.h"

#include "activities/rules/ActivityManager.h"
#include "cards/rules/CardSeasonActivity.h"
#include "cards/rules/SummaryHold.h"
#include "cards/season/CardSysPopWindow.h"
#include "cards/season/CardSysRewardTips.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "events/ActivityEvents.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "machine/MachineController.h"
#include "progress/rules/UserLevelSystem.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/CommonTipsController.h"
#include "ui/windows/PopWindowManager.h"

#include <algorithm>
#include <ranges>

namespace {

constexpr const char* kResourcesFolder = "CardSys/";

// A season that the schedule has may wait for the player's level, and opens in the lobby.
std::string WhyClosed() {
    const std::optional<ActivityData> season =
        ActivityManager::Instance().GetDueActivity(ActivityType::CardSeason);
    // The level is checked before the scene, so a player who is too low is told about the level
    // even outside the lobby.
    if (season && UserLevelSystem::Instance().Level() < season->LevelLimit)
        return "You need to reach level " + std::to_string(season->LevelLimit) + " to unlock this event.";
    if (season && !ScenesController::Instance().IsInMainMapScene())
        return "Your album waits in the lobby.";
    return "Please wait for new season...";
}

} // namespace

void CardSysSeasonActivityController::Init() {
    TovrelEventManager::instance().AddListener(this, &CardSysSeasonActivityController::OnActivityEventChange);
    PopWindowManager::Instance()->OnStampPopWindowClosed.Add(
        this, [this] { PopSummaryView(/*force=*/true); });
    // What a round has brought comes when its win has been shown.
    MachineController& machine = MachineController::Instance();
    machine.EnterMachineEventHandle.Add(this, [this, &machine](const std::string&, CoreMachine&) {
        machine.PostSpinHandler.Add(
            this, [this](const CoreSpinResult&, const GameData&) { PopSummaryView(/*force=*/false); });
    });
    // Takes up a season that was opened before the listener above existed. If there is none, the
    // call returns early and the event brings it later.
    AfterOpenActivity();
}

void CardSysSeasonActivityController::OnActivityEventChange(const ActivityStateChangeEvent& event) {
    if (event.ActivityType != ActivityType::CardSeason)
        return;
    if (event.IsOpening)
        AfterOpenActivity();
    else
        AfterCloseActivity();
}

void CardSysSeasonActivityController::AfterOpenActivity() {
    _activity = ActivityManager::Opened<CardSeasonActivity>();
    if (!_activity)
        return;
    // The extras need the season for the path of their template, so they are registered only once
    // it is known to be there.
    _storeExtras.Register(*_activity);
    _activity->onGetStoreCards.Add(
        this, [this](ZvsCardRarity kind) { _storeExtras.RegisterTipExtraGrid(kind); });
    _activity->onAddCard.Add(this, &CardSysSeasonActivityController::OnAddCard);
    _activity->onGroupsComplete.Add(this, &CardSysSeasonActivityController::OnGroupsCompleted);
    _activity->onAllComplete.Add(this, &CardSysSeasonActivityController::OnAllCompleted);
    _activity->onFrenzyChallengeRefresh.Add(this, &CardSysSeasonActivityController::OnReachTargets);
    _activity->onPackageOpened.Add(this, [this] { PopSummaryView(/*force=*/false); });
    _activity->onFrenzyChallengesPaid.Add(this, [](const std::vector<RewardNode>& rewards) {
        PopWindowManager::Instance()->PopCommonRewardsTips(rewards, "", /*merge=*/true);
    });
}

// First it forgets all that waits: a window that closes asks for the next one. Those in the queue have come
// after the one that is open there, and would show themselves once it is closed. They save what the player
// has seen, but his record may be another one by now.
void CardSysSeasonActivityController::AfterCloseActivity() {
    _activity = nullptr;
    _currentDisplayGroup = 0; // the next season may have fewer of them
    _storeExtras.Unregister();
    _waitingWindowInfos.clear();
    _preShowAddCardResults.clear();
    _frenzyChallengeTarget = 0;
    // The list is moved out first, because AfterCardSysWindowClosed erases from _openWindows and
    // would otherwise change it in the middle of this loop.
    const auto windows = std::exchange(_openWindows, {});
    for (const auto& window : std::views::reverse(windows)) {
        if (window)
            window->CloseWithEvent();
    }
}

// --- windows

bool CardSysSeasonActivityController::TryPopWindow(CardSysWindowType type, bool force, std::any about) {
    if (!_activity || ScenesController::Instance().IsAsyncLoading()) // which has closed all windows
        return false;
    // The name of the enum value is also the name of the template: CardsAlbum leads to
    // "CardSys/CardsAlbum". Renaming a value therefore means renaming its template.
    const std::string path = kResourcesFolder + std::string(engine::NameOf(type));
    PopWindowManager& windows = *PopWindowManager::Instance();
    // The summary goes through the tip windows and not through the queue of the others.
    engine::Node* view = type == CardSysWindowType::CardSysSummary ? windows.TryPopTipWindow(path)
                                                                   : windows.TryPopWindow(path);
    if (!view)
        return false;
    OpenWindow(*view->Get<CardSysPopWindow>(), *_activity, {type, force, std::move(about)});
    return true;
}

// What opens from a window that stands above the queue stands above it, too.
void CardSysSeasonActivityController::OpenWindow(
    CardSysPopWindow& window, CardSeasonActivity& season, CardSysWindowInfo info) {
    // Empty references have to go first, since the check below follows each one without a test.
    // The new window is added only after that check, so it doesn't count itself. With a forced
    // album active, a summary asked for with force=false is forced as well.
    std::erase(_openWindows, nullptr);
    info.force |= std::ranges::any_of(
        _openWindows, [](const auto& open) { return open->GetNode().IsActive() && open->IsForced(); });
    _openWindows.push_back(&window);
    window.Open(season, std::move(info));
}

void CardSysSeasonActivityController::PopPrimaryView() {
    if (!_activity)
        CommonTipsController::Instance().ShowTips(WhyClosed());
    else
        TryPopWindow(CardSysWindowType::PrimaryView, /*force=*/true);
}

// Keeps the list sorted by the order of the enum values. upper_bound puts a new entry behind those
// of its own type, so completed groups 2 and 5 are shown in that order. Nothing opens here; the
// list is drained in AfterCardSysWindowClosed.
void CardSysSeasonActivityController::AddToWindowList(CardSysWindowInfo info) {
    const auto place = std::ranges::upper_bound(_waitingWindowInfos, info.type, {}, &CardSysWindowInfo::type);
    _waitingWindowInfos.insert(place, std::move(info));
}

// The summary asks again when it closes.
void CardSysSeasonActivityController::AfterCardSysWindowClosed(const CardSysPopWindow& window) {
    std::erase_if(_openWindows, [&](const auto& open) { return !open || open == &window; });
    // New cards go before waiting windows: as long as some are gathered, or a summary is still
    // open, nothing is taken from the list.
    const bool areCardsToCome = !_preShowAddCardResults.empty() ||
        std::ranges::count(_openWindows, CardSysWindowType::CardSysSummary, &CardSysPopWindow::WindowType) >
            0;
    if (_waitingWindowInfos.empty() || areCardsToCome)
        return;
    const CardSysWindowInfo next = std::move(_waitingWindowInfos.front());
    // The entry leaves the list before its window opens, so a call that comes back here takes the
    // one after it.
    _waitingWindowInfos.erase(_waitingWindowInfos.begin());
    TryPopWindow(next.type, next.force, next.about);
}

// The cards are cleared only if the summary did open; otherwise they stay for the next call. The
// window gets its own copy inside the std::any, so clearing the list doesn't empty it.
void CardSysSeasonActivityController::PopSummaryView(bool force) {
    if (!SummaryHold::IsHeld() && !_preShowAddCardResults.empty() &&
        TryPopWindow(CardSysWindowType::CardSysSummary, force, _preShowAddCardResults))
        _preShowAddCardResults.clear();
}

// Packages of one rarity count together, however much is in them.
bool CardSysSeasonActivityController::TryOpenRewardTips(
    const std::vector<RewardNode>& rewards,
    const std::string& desc,
    bool force,
    Callback<> onCollectClick,
    Callback<> onLaterClick) {
    CardSysRewards about{{}, desc, std::move(onCollectClick), std::move(onLaterClick)};
    for (const RewardNode& reward : rewards) {
        const bool isPackage = reward.RewardType == RewardType::CollectCardPackage ||
            reward.RewardType == RewardType::CollectCardPackageGolden;
        // Packages are matched by type, other rewards by Id. Two normal packages with Ids 3 and 7
        // make one line with count 2, which shows the first of them; a golden one gets its own
        // line. Other rewards with Ids 11, 11 and 12 make two lines, with counts 2 and 1.
        const auto same = std::ranges::find_if(about.lines, [&](const CardSysRewards::Line& line) {
            return isPackage ? line.reward.RewardType == reward.RewardType : line.reward.Id == reward.Id;
        });
        if (same == about.lines.end())
            about.lines.push_back({reward, 1});
        else
            ++same->count;
    }
    // An empty list opens nothing and returns false, and neither callback is run then.
    return !about.lines.empty() &&
        TryPopWindow(CardSysWindowType::CardSysRewardTips, force, std::move(about));
}

void CardSysSeasonActivityController::CreateCardSysRewardTipsGrid(
    const RewardNode& reward, int count, engine::Node& parent) {
    UIUtility::CreateObj(kResourcesFolder + std::string("CardSysRewardTipsCellView"), &parent)
        ->Get<CardSysRewardTipsGrid>()
        ->SetGrid(reward, count);
}

std::string CardSysSeasonActivityController::GetValueText(const RewardNode& reward) {
    if (reward.RewardType == RewardType::Credits)
        return StringUtility::FormatNumberStringWithComma(reward.RewardValue);
    return reward.RewardType == RewardType::VipExp ? std::to_string(reward.RewardValue) : "";
}

// Returns early when the record already covers the target. Otherwise the window is queued with the
// old target, and only then does the field take the present number of golden cards.
void CardSysSeasonActivityController::TryShowFrenzyChallenge() {
    if (!_activity || _activity->SeasonUserData().gotFrenzyChallenge >= _frenzyChallengeTarget)
        return;
    AddToWindowList({CardSysWindowType::FrenzyChallengeView, /*force=*/true, _frenzyChallengeTarget});
    _frenzyChallengeTarget = static_cast<int>(_activity->GetCollectedCardIds(false, true).size());
}

// --- the season tells

void CardSysSeasonActivityController::OnAddCard(const AddCardResult& result, bool add) {
    // Results that come with add=false are not gathered and so never reach the summary.
    if (add)
        _preShowAddCardResults.push_back(result);
}

void CardSysSeasonActivityController::OnGroupsCompleted(const std::vector<int>& groups) {
    for (const int group : groups)
        AddToWindowList({CardSysWindowType::CompleteGroup, /*force=*/true, group});
}

void CardSysSeasonActivityController::OnAllCompleted(int cycle) {
    // With the target at 0, TryShowFrenzyChallenge finds nothing left to show for the finished
    // cycle.
    _frenzyChallengeTarget = 0;
    AddToWindowList({CardSysWindowType::CompleteAll, /*force=*/true, cycle});
}

void CardSysSeasonActivityController::OnReachTargets(int count) {
    // Keeps the highest target: 10 followed by 5 stays 10.
    _frenzyChallengeTarget = std::max(_frenzyChallengeTarget, count);
}

// --- what the windows do and ask

void CardSysSeasonActivityController::UseWildCard(ZvsCardRarity rarity) {
    if (!_activity)
        return;
    _activity->UseWildCard(rarity, _selectingWildCardId);
    // Asked for after the card is used, so that results which OnAddCard gathers during that call
    // are included.
    PopSummaryView(/*force=*/false);
}

void CardSysSeasonActivityController::PopConsumeStarFailTips(const ConsumeStarResult& result) {
    CommonTipsController::Instance().ShowTips(result.Description);
}

std::vector<const ZvsCardData*> CardSysSeasonActivityController::GetCollectedGroupCards(int groupId) const {
    std::vector<const ZvsCardData*> cards =
        CardSysConfig::Instance().GetCardDatasByGroupId(groupId, ZvsCardRarity::Both);
    // Without an open season every card counts as not collected, and the result is empty.
    std::erase_if(cards, [this](const ZvsCardData* card) {
        return !_activity || !_activity->IsCardCollected(card->Id);
    });
    return cards;
}

std::string CardSysSeasonActivityController::GetGroupCollectDetailById(int groupId) const {
    const auto all = CardSysConfig::Instance().GetCardDatasByGroupId(groupId, ZvsCardRarity::Both);
    return std::to_string(GetCollectedGroupCards(groupId).size()) + "/" + std::to_string(all.size());
}

float CardSysSeasonActivityController::GetGroupCollectPercentById(int groupId) const {
    const auto all = CardSysConfig::Instance().GetCardDatasByGroupId(groupId, ZvsCardRarity::Both);
    // A group without cards counts as complete, which also avoids dividing by zero;
    // IsCardGroupAllCollected is then true. 3 cards of 9 give about 0.33.
    return all.empty()
        ? 1
        : static_cast<float>(GetCollectedGroupCards(groupId).size()) / static_cast<float>(all.size());
}

void CardSysSeasonActivityController::SetCurrentDisplayGroupIndex(int index) {
    const int count = CardSysConfig::Instance().CardGroupCount();
    // Wraps in both directions. The second modulo is needed because % keeps the sign in C++: with
    // 12 groups, -1 becomes 11 and 12 becomes 0. A count of 0 is handled apart, as % 0 is
    // undefined.
    _currentDisplayGroup = count == 0 ? 0 : (index % count + count) % count;
}

void CardSysSeasonActivityController::SetSelectingWildCardId(int cardId) {
    // Stored before the event is raised, so listeners that ask the controller get the new id. The
    // event is raised even if the id is the same.
    _selectingWildCardId = cardId;
    onSelectingWildCardIdChanged.Raise(cardId);
}

void CardSysSeasonActivityController::SetShowNotOwedCards(bool show) {
    _showNotOwedCards = show;
    onShowNotOwedCardsChanged.Raise(show);
}
