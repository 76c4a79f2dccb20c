/*
 * Runs the windows, icons and music around an event with props; two controllers share this code
 * and differ in their traits. Nearly everything depends on _activity, which is set while the event
 * is open and the player has its level. Opening and closing lead to UpdateWaysIn, which fits the
 * lobby entrance and the progress icon to the scene, and the event's own windows open through
 * TryPopWindow. Steps that wait for a scene or a tip check the situation again afterwards, since
 * it may have changed meanwhile.
 */
#include "activities/props/PropsActivityController.h"

#include "activities/bingo/NewBingoActivityController.h"
#include "activities/icons/UnifiedActivityIcon.h"
#include "activities/props/PropsProgressIcon.h"
#include "activities/rules/ActivityManager.h"
#include "activities/snakes/NewSnakeLadderActivityController.h"
#include "cards/rules/SummaryHold.h"
#include "events/ActivityEvents.h"
#include "events/CreditsEvents.h"
#include "events/ProgressEvents.h"
#include "events/SceneEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "machine/MachineController.h"
#include "store/BigStoreController.h"
#include "store/StoreController.h"
#include "store/StoreTipsExtraGrid.h"
#include "ui/audio/AudioManager.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/PopWindowManager.h"

namespace {

constexpr std::uint64_t kGuidanceTime = 3 * 86'400; // seconds from the beginning of a run
constexpr double kBatteryTime = 2;                  // seconds in which it fills

} // namespace

// Through this list one controller reaches the other, to hand over the lobby's place and the
// background music.
std::array<PropsActivityController*, 2> PropsActivityController::All() {
    return {&NewBingoActivityController::Instance(), &NewSnakeLadderActivityController::Instance()};
}

// An event whose level the player hasn't reached counts as not open, because its _activity stays
// null.
PropsActivityController* PropsActivityController::FindOpen(ActivityType type) {
    for (PropsActivityController* controller : All()) {
        if (controller->_activity && controller->_traits.type == type)
            return controller;
    }
    return nullptr;
}

void PropsActivityController::Init() {
    // Has to come first: TryRegisterActivity and the listener for the event's state compare with
    // _traits.type.
    _traits = GetTraits();
    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &PropsActivityController::OnActivityStateChange);
    events.AddListener(this, &PropsActivityController::OnUserLevelChange);
    events.AddListener(this, &PropsActivityController::OnLoadSceneFinished);
    BigStoreController::OnBigStoreClose().Add(
        this, [this] { TryPopPropStore(/*hasDice=*/true, {.wait = true}); });
    // What a round has brought is shown when its win has been.
    MachineController& machine = MachineController::Instance();
    machine.EnterMachineEventHandle.Add(this, [this, &machine](const std::string&, CoreMachine&) {
        machine.PostSpinHandler.Add(
            this, [this](const CoreSpinResult&, const GameData&) { ShowDiceProgress(); });
    });
    // The event may have been opened before the listeners were added.
    TryRegisterActivity();
}

// --- the event

void PropsActivityController::OnActivityStateChange(const ActivityStateChangeEvent& event) {
    if (event.ActivityType != _traits.type)
        return;
    if (event.IsOpening)
        TryRegisterActivity();
    else
        AfterCloseActivity();
}

void PropsActivityController::TryRegisterActivity() {
    // Keeps the callbacks of AfterOpenActivity from being added twice for the same activity.
    if (_activity)
        return;
    _activity = static_cast<PropsActivity*>(ActivityManager::Instance().GetOpenedActivity(_traits.type));
    if (_activity && !_activity->OverLeastUserLevel())
        _activity = nullptr; // until he has its level
    if (_activity)
        AfterOpenActivity();
}

void PropsActivityController::AfterOpenActivity() {
    UpdateWaysIn();
    _activity->onActivityUserDataChange.Add(this, &PropsActivityController::UpdateProgressIcon);
    // Only stored here. ShowDiceProgress takes it after the spin, and until then
    // UpdateProgressIcon leaves the icon as it is.
    _activity->onAddDiceRewardProgress.Add(
        this, [this](const DiceProgress& progress) { _diceProgress = progress; });
    _activity->onPropStateChange.Add(this, &PropsActivityController::OnPropStateChange);
    _activity->onPropBuySuccess.Add(this, &PropsActivityController::OnPropBuySuccess);
    _activity->onMissionPaid.Add(this, &PropsActivityController::OnMissionPaid);
}

void PropsActivityController::AfterCloseActivity() {
    // Cleared before the windows are closed: whatever their closing sets off, TryPopWindow and
    // TryEnter then return at once and open nothing new.
    _activity = nullptr;
    _diceProgress.reset();
    _rewardTips.StopAll();
    TryUnRegisterEntrance();
    _progressIcon.Remove();
    CloseAllWindows();
    for (PropsActivityController* other : All())
        other->UpdateWaysIn(); // there is room for one in the lobby's bar
}

// --- windows

engine::Node* PropsActivityController::TryPopWindow(const std::string& name, PropsWindowInfo info) {
    if (!_activity || ScenesController::Instance().IsAsyncLoading()) // which has closed all windows
        return nullptr;
    PopWindowManager& windows = *PopWindowManager::Instance();
    // Where the traits say isQueued, a window that waits gets the event's music unasked. The
    // guidance, for instance, is opened with wait but without hasMusic.
    info.hasMusic |= info.wait && _traits.isQueued;
    const std::string path = _activity->PathOf(name);
    engine::Node* view = name == kRewardTips ? windows.TryPopTipWindow(path) : windows.TryPopWindow(path);
    if (!view)
        return nullptr;
    // The former window is closed only now that the new view exists, so a failed attempt leaves it
    // untouched. On first use [] adds an empty entry, and there is nothing to close.
    if (PropsPopWindow* last = _windows[name]) {
        if (name == kRewardTips)
            last->Close(); // what follows it is still to come
        else
            last->CloseWithEvent();
    }
    auto* window = view->Get<PropsPopWindow>();
    _windows[name] = window;
    window->Open(*this, *_activity, std::move(info));
    return view;
}

void PropsActivityController::TryPopRewardTips(const PropsReward& reward) {
    _rewardTips.Start(PopRewardTips(reward));
}

// Needs an open event, as _activity is used without a test.
void PropsActivityController::TryPopLevelPrize(
    int level, std::uint64_t credits, int cycle, std::uint64_t finalPrize) {
    const PropsConfig& config = _activity->Config();
    // The progress runs from 1 to LevelCount: with 5 levels, level 4 gives 5 and level 5 gives 1
    // again. It is thus above 0, which makes FinishRewardTips play the battery.
    PropsReward prize{
        .type = PropsRewardType::LevelPrize,
        .credits = credits,
        .cards = config.GetLevelCardReward(level).cardCount,
        .levelProgress = level % config.LevelCount + 1};
    // A negative cycle means that there is no final prize. Otherwise its tip hangs on the callback
    // of this one, and FinishRewardTips starts it once the battery has filled.
    if (cycle >= 0) {
        const PropsReward last{
            .type = PropsRewardType::FinalPrize,
            .credits = finalPrize,
            .cards = config.GetUltimateCardReward().cardCount,
            .cycle = cycle};
        prize.finalPrizeCallBack = [this, last] { TryPopRewardTips(last); };
    }
    TryPopRewardTips(prize);
}

// Props may begin on the way into a machine, or with their purchase, whose own tip comes first.
engine::Step PropsActivityController::PopRewardTips(std::any reward) {
    if (std::any_cast<PropsReward&>(reward).seconds > 0) // of a prop; the purchase's tip opens in this frame
        co_await engine::NextFrame();
    // Both are asked again in each frame, as a store tip may open while a scene is loading and the
    // other way round.
    while (ScenesController::Instance().IsAsyncLoading() || StoreController::Instance().IsAtLeastOneTipShow())
        co_await engine::NextFrame();
    TryPopWindow(kRewardTips, {.about = std::move(reward)});
}

void PropsActivityController::AfterRewardTips(const PropsReward& reward, std::shared_ptr<SummaryHold> hold) {
    if (reward.credits > 0)
        TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
    // Collected over several tips, so that a single summary can cover the cards of all of them.
    _haveTipsCards |= reward.cards > 0;
    _rewardTips.Start(FinishRewardTips(reward.levelProgress, reward.finalPrizeCallBack, std::move(hold)));
}

// The tip is gone, and perhaps the scene, too.
engine::Step PropsActivityController::FinishRewardTips(
    int levelProgress, Callback<> popFinalPrize, std::shared_ptr<SummaryHold> hold) {
    if (levelProgress > 0) {
        PlayBatteryAnimation.Raise(levelProgress);
        co_await engine::Seconds(kBatteryTime);
        StopBatteryAnimation.Raise();
        // A scene may have begun to load in those two seconds. The final prize waits for that by
        // itself in PopRewardTips, but the card summary below doesn't.
        co_await engine::Until([] { return !ScenesController::Instance().IsAsyncLoading(); });
    }
    if (popFinalPrize)
        popFinalPrize();
    // Released before the question, or this step's own hold would keep the summary back. If
    // another hold remains, _haveTipsCards stays set and a later tip shows the summary.
    hold.reset();
    if (_haveTipsCards && !SummaryHold::IsHeld()) {
        _haveTipsCards = false;
        PopWindowManager::Instance()->TryPopCardSysSummary();
    }
}

void PropsActivityController::TryPopPropStore(bool hasDice, PropsWindowInfo info) {
    info.about = hasDice;
    TryPopWindow(kPropStore, std::move(info));
}

void PropsActivityController::TryEnter(bool directlyToBoard) {
    if (!_activity || IsOpen(_traits.board)) // the mission's window lies above it
        return;
    const auto enter = [this, directlyToBoard] {
        // OpenBoard sets the flag and OpenPrimaryView clears it, so a player who was last at the
        // board returns there even when directlyToBoard is false.
        NextTimeOpenBoardDirectly |= directlyToBoard;
        if (NextTimeOpenBoardDirectly)
            OpenBoard();
        else
            OpenPrimaryView();
    };
    // Without dice the store comes first, and the way in is handed to it as onTurnBack. The lambda
    // reads NextTimeOpenBoardDirectly only when it runs, not now. With a tutorial the player goes
    // straight in.
    if (_activity->UserData().DiceNum == 0 && !HasTutorial())
        TryPopPropStore(
            /*hasDice=*/false, {.onTurnBack = enter, .wait = !IsOpen(kPrimaryView), .hasMusic = true});
    else
        enter();
}

void PropsActivityController::OpenPrimaryView() {
    NextTimeOpenBoardDirectly = false;
    TryPopWindow(kPrimaryView, {.wait = _traits.isQueued, .hasMusic = true});
}

void PropsActivityController::OpenBoard() {
    NextTimeOpenBoardDirectly = true;
    TryPopWindow(
        _traits.board,
        {.onTurnBack = [this] { OpenPrimaryView(); }, .wait = _traits.isQueued, .hasMusic = true});
    if (IsOpen(kPrimaryView)) // makes way
        _windows[kPrimaryView]->CloseWithEvent();
}

// An entry in the map isn't enough: names stay there after their window has gone, so the reference
// and the node are checked as well.
bool PropsActivityController::IsOpen(const std::string& name) const {
    const auto found = _windows.find(name);
    return found != _windows.end() && found->second && found->second->GetNode().IsActive();
}

void PropsActivityController::CloseAllWindows() {
    // The map is emptied before the first window closes. Code that a closing window calls finds no
    // windows in it and can't change the container that this loop goes through.
    for (const auto& [name, window] : std::exchange(_windows, {})) {
        if (window)
            window->CloseWithEvent();
    }
}

void PropsActivityController::PlayBGM(const PropsPopWindow* window) {
    // Noted even if the music is already playing, because it must go on until the last of these
    // windows has gone.
    _windowsWithMusic.push_back(window);
    if (AudioManager::SoundBGMIsPlaying(_traits.music))
        return;
    for (PropsActivityController* other : All())
        other->TryRestoreBGM(); // if its last window makes way for this one
    // Read after the loop, which lets the other event put back what it replaced. If the lobby
    // plays A and the other event's last window has left B running, A is remembered here and not
    // B.
    _oldBGM = AudioManager::GetCurrentBGM();
    AudioManager::PlaySoundBGM(_traits.music, 0);
}

void PropsActivityController::StopBGM(const PropsPopWindow* window) {
    // Windows without music aren't in the list and change nothing. One waiting step is enough for
    // several windows that close in the same frame.
    if (std::erase(_windowsWithMusic, window) > 0 && !_restoring.IsRunning())
        _restoring = _steps.Start(RestoreBGM());
}

// One window often follows another.
engine::Step PropsActivityController::RestoreBGM() {
    // A window that opens in this frame can still enter itself in _windowsWithMusic, and then the
    // music goes on without a break.
    co_await engine::NextFrame();
    TryRestoreBGM();
}

void PropsActivityController::TryRestoreBGM() {
    // Windows that vanished without StopBGM leave empty references, which would keep the music on
    // for good. If something else has changed the music by now, it is left alone.
    std::erase(_windowsWithMusic, nullptr);
    if (_windowsWithMusic.empty() && AudioManager::SoundBGMIsPlaying(_traits.music))
        AudioManager::PlaySoundBGM(_oldBGM, 0);
}

// --- ways in

void PropsActivityController::UpdateWaysIn() {
    // Can be called repeatedly: the entrance and the icon are made only if they don't exist, and
    // the guidance is shown only once.
    if (!_activity)
        return;
    const std::string scene = ScenesController::GetCurrSceneName();
    if (scene == ScenesController::MainMapSceneName) {
        TryRegisterEntrance();
        _steps.Start(PopGuidance());
    } else {
        TryUnRegisterEntrance();
    }
    if (scene == ScenesController::GameSceneName)
        TryRegisterProgressIcon();
    else
        _progressIcon.Remove();
}

void PropsActivityController::TryRegisterEntrance() {
    if (_entranceLobby)
        return;
    _entranceLobby = UIUtility::CreateObj(_activity->PathOf(kEntranceLobby));
    // If the place is taken, _entranceLobby is empty again, so the next UpdateWaysIn makes a new
    // attempt, for example when the other event closes.
    if (_entranceLobby && !PopWindowManager::Instance()->TryRegisterLobbyActivityEntrance(_entranceLobby))
        RemoveEntrance(); // another event has the place
}

void PropsActivityController::TryUnRegisterEntrance() {
    if (!_entranceLobby)
        return;
    PopWindowManager::Instance()->UnRegisterLobbyActivityEntrance(_entranceLobby);
    RemoveEntrance();
}

// The next one may come in this very frame: whenever the player's data are loaded, events open anew.
void PropsActivityController::RemoveEntrance() {
    // Both callers have made sure that there is an entrance; without one this would dereference
    // null.
    std::exchange(_entranceLobby, nullptr)->Destroy();
}

void PropsActivityController::TryRegisterProgressIcon() {
    if (_progressIcon)
        return;
    _progressIcon.Show("Props/ProgressIcon", _activity->ActivityData.PriorityLevel);
    // Progress left from an earlier machine would make UpdateProgressIcon below do nothing, and
    // the new icon would stay without its values.
    _diceProgress.reset();
    _activity->TryUseBooster(); // which has waited for a machine
    UpdateProgressIcon();
}

// What a round has brought waits until its win has been shown.
void PropsActivityController::UpdateProgressIcon() {
    if (_progressIcon && _activity && !_diceProgress)
        _progressIcon->UpdateView(*this);
}

// As soon as the lobby can be seen, if the player is still there.
engine::Step PropsActivityController::PopGuidance() {
    while (ScenesController::Instance().IsAsyncLoading())
        co_await engine::NextFrame();
    // Asked after the wait, not before it: several of these steps may be waiting together, and the
    // first to get here sets the flag for the others.
    if (_popedGuidance || !_activity || !ScenesController::Instance().IsInMainMapScene())
        co_return;
    _popedGuidance = true;
    const std::uint64_t now = NetworkTimeHelper::Instance().GetNowTimeStamp();
    // The limit is 259,200 seconds. A run that began 100,000 seconds ago brings the guidance, one
    // that began 300,000 seconds ago the mission.
    if (now - _activity->StartTimeStamp() < kGuidanceTime)
        TryPopWindow(
            kGuidance, {.onMainClick = [this] { TryEnter(/*directlyToBoard=*/false); }, .wait = true});
    else
        TryPopWindow(kMission, {.wait = true, .hasMusic = true});
}

// --- the event tells

void PropsActivityController::ShowDiceProgress() {
    // Taken out at once, since UpdateProgressIcon does nothing while a progress is stored. Without
    // an icon it is dropped.
    const std::optional<DiceProgress> progress = std::exchange(_diceProgress, std::nullopt);
    if (!progress || !_progressIcon)
        return;
    const bool isFull = progress->curDiceNum >= PropsActivity::kMaxDice;
    if (progress->addDice)
        AudioManager::PlaySound(AudioType::M68_Bonus, /*loop=*/false, 1);
    // New dice open the window only if the dice are full or AutoPopSpinRuler is set. Otherwise
    // they make a sound, and a changed percentage sends a picture flying to the icon.
    if (progress->addDice && (isFull || AutoPopSpinRuler)) {
        UpdateProgressIcon(); // nothing flies over the window
        TryPopWindow(kSpinRuler, {.about = isFull, .onMainClick = [this] { OpenBoard(); }, .wait = true});
    } else if (progress->hasPercentChanged) {
        // With a share of 1 the icon shows its new values when the flight is over. It may have
        // been removed by then, so the callback tests it again.
        UnifiedActivityIcon::TryActivityCollect(
            &_progressIcon->GetNode(),
            GetDicePicture(),
            [self = engine::Ref(this), icon = _progressIcon] {
                if (!self)
                    return; // the game ends while something flies
                self->UpdateProgressIcon();
                if (icon)
                    icon->PlayCollectEffect();
            },
            1);
    } else {
        UpdateProgressIcon();
    }
}

void PropsActivityController::OnPropStateChange(PropType type, PropStateChangeType change, int seconds) {
    // Other props, and changes outside a machine, bring no tip. Seconds above 0 make PopRewardTips
    // wait a frame first.
    if (type == PropType::Booster && MachineController::Instance().IsPlaying())
        TryPopRewardTips({.type = PropsRewardType::Booster, .change = change, .seconds = seconds});
}

// The list forces the window shut from which the player has come, if that is one of the queue. It comes again
// after the list.
void PropsActivityController::OnMissionPaid(const std::vector<RewardNode>& rewards) {
    // Asked before the list opens: it can shut these windows, and IsOpen would then no longer tell
    // where the player was.
    const bool isAtBoard = IsOpen(_traits.board), isInside = isAtBoard || IsOpen(kPrimaryView);
    PopWindowManager::Instance()->PopCommonRewardsTips(rewards, "SPRINT REWARDS", /*merge=*/true);
    if (!isInside || !_traits.isQueued)
        return;
    if (isAtBoard)
        OpenBoard();
    else
        OpenPrimaryView();
}

// Lines of the tip after the purchase.
void PropsActivityController::OnPropBuySuccess(PropType type, int propReward, int dice) {
    const auto add = [this](int count, const char* explanation, const char* icon) {
        // A count of 0 or less gives no line.
        engine::Node* line = count > 0 ? UIUtility::CreateObj(_activity->PathOf(kTipsGrid)) : nullptr;
        if (!line)
            return;
        auto* grid = line->Get<StoreTipsExtraGrid>();
        grid->SetGrid("+" + std::to_string(count), explanation, "Images/" + _activity->PathOf(icon));
        StoreTipsExtraGridContainer::Instance().AddGrid(grid);
    };
    add(dice, _traits.dice, _traits.icons[0]);
    const bool isSuper = type == PropType::SuperDice;
    // Super dice are counted as they are, other props are turned from seconds into whole minutes:
    // 1800 gives "+30", and less than 60 gives 0 and so no line. The first icon is that of the
    // dice, hence the 1 before the type.
    add(isSuper ? propReward : propReward / 60,
        isSuper ? _traits.superDice : "MINUTES",
        _traits.icons[1 + static_cast<int>(type)]);
}
