/*
 * Runs the bingo window: it draws the activity's record and plays a roll step by step.
 * OnPlayButtonClick gets the whole result from the activity at once, then ShowRoll acts it out
 * with machine, queue, book and map. _isRolling spans both; while it is set, further clicks do
 * nothing and changed user data isn't drawn. Show and Hide add and remove the same two listeners.
 */
#include "activities/bingo/NewBingoBingoView.h"

#include "activities/bingo/NewBingoBallMachine.h"
#include "activities/bingo/NewBingoBallQueue.h"
#include "activities/bingo/NewBingoBook.h"
#include "activities/bingo/NewBingoMap.h"
#include "activities/props/PropsMissionTag.h"
#include "activities/props/PropsPropTag.h"
#include "engine/view/Button.h"
#include "engine/view/Text.h"
#include "ui/audio/AudioManager.h"
#include "utility/StringUtility.h"

#include <algorithm>

using namespace engine;

COMPONENT_TYPE(
    NewBingoBingoView,
    FIELD(_propTag),
    FIELD(_missionTag),
    FIELD(_book),
    FIELD(_map),
    FIELD(_ballQueue),
    FIELD(_machine),
    FIELD(_finalPrizeText),
    FIELD(_levelText),
    FIELD(_levelTagText),
    FIELD(_smallLevelTipsText),
    FIELD(_smallLevelTipsGob),
    FIELD(_passSmallLevelGob),
    FIELD(_inactiveButtons),
    OPERATION(OnPlayButtonClick))

namespace {

constexpr double kPassSeconds = 3.5; // to look at the finished card
constexpr double kTipsSeconds = 3;   // to read which one is next

} // namespace

void NewBingoBingoView::Show() {
    PropsPopWindow::Show();
    _activity = dynamic_cast<NewBingoActivity*>(&*_context);
    // Closes before a listener is added; Hide checks the same pointer and then has nothing to
    // remove.
    if (!_activity) // testers may open any window at any time
        return Close();
    // Back closes the open tips first and takes a second press to leave. During a roll it can
    // still close the tips, but not the window.
    SetBackAction([this] {
        if (_book->IsShowingTips())
            _book->HideTips();
        else if (_canLeave)
            Close();
    });
    _activity->onActivityUserDataChange.Add(this, &NewBingoBingoView::UpdateUserDataViews);
    _activity->onPropStateChange.Add(this, &NewBingoBingoView::OnPropStateChange);
    _activity->SetAtBoard(true);
    _activity->TryUseBoardProp();
    // Has to precede UpdateSmallGameViews, which copies the text of the level tag that is written
    // here.
    UpdateUserDataViews();
    UpdateBingoViews();
    UpdateSmallGameViews();
}

void NewBingoBingoView::Hide() {
    if (_activity) {
        _activity->SetAtBoard(false);
        _activity->onActivityUserDataChange.Remove(this, &NewBingoBingoView::UpdateUserDataViews);
        _activity->onPropStateChange.Remove(this, &NewBingoBingoView::OnPropStateChange);
    }
    PropsPopWindow::Hide();
}

// --- what is on screen

void NewBingoBingoView::UpdateUserDataViews() {
    // The listener may call this in the middle of a roll. Nothing is lost, as ShowRoll calls it
    // again after clearing the flag.
    if (_isRolling)
        return;
    const NewBingoUserData& data = _activity->UserData();
    _propTag->UpdateView(*_controller);
    _missionTag->UpdateView(*_controller);
    _machine->UpdateView(data);
    _finalPrizeText->text = StringUtility::FormatNumberStringWithComma(_activity->GetLevelPrize(data.Level));
    _levelText->text = std::to_string(_activity->GetDisplayLevel());
    // SmallLevel counts from 0, so the first of 5 cards reads 1/5.
    _levelTagText->text =
        std::to_string(data.SmallLevel + 1) + "/" + std::to_string(_activity->GetSmallLevelCount());
}

void NewBingoBingoView::UpdateBingoViews() {
    const NewBingoUserData& data = _activity->UserData();
    _book->UpdateGrids(data.CollectedBingoes);
    _map->UpdateGrids(data);
    _machine->SetButtonState(true);
    _passSmallLevelGob->SetActive(false);
    AudioManager::PlaySound(AudioType::BingoSmallLevelEnter, /*loop=*/false, 1);
}

void NewBingoBingoView::UpdateSmallGameViews() {
    _ballQueue->InitBallQueue(_activity->UserData().CollectedBingoes);
    _book->UpdateCombinations(_activity->GetWinCombinations());
    _smallLevelTipsText->text = _levelTagText->text;
    _smallLevelTips = Start(ShowSmallLevelTips());
}

Step NewBingoBingoView::ShowSmallLevelTips() {
    _smallLevelTipsGob->SetActive(true);
    co_await Seconds(kTipsSeconds);
    _smallLevelTipsGob->SetActive(false);
}

void NewBingoBingoView::OnPropStateChange(PropType type, PropStateChangeType change, int seconds) {
    if (type != PropType::BoardProp)
        return;
    const PropsReward tip{.type = PropsRewardType::BoardProp, .change = change, .seconds = seconds};
    // Keeps the tip from covering the finished card.
    if (_passSmallLevelGob->IsActive())
        _tips.push_back(tip);
    else
        _controller->TryPopRewardTips(tip);
}

void NewBingoBingoView::SetButtonsInteracable(bool interactable) {
    _canLeave = interactable;
    for (Button* button : _inactiveButtons)
        button->interactable = interactable;
}

// --- a roll

void NewBingoBingoView::OnPlayButtonClick() {
    if (_isRolling)
        return;
    // Set before the activity rolls, so that a change of user data raised inside RollBalls can't
    // give the outcome away. Without a result the flag drops again and the store is offered.
    _isRolling = true;
    std::optional<NewBingoRollBallsResult> result = _activity->RollBalls();
    _isRolling = result.has_value();
    if (!result)
        return _controller->TryPopPropStore(/*hasDice=*/false);
    _roll = std::move(*result);
    Start(ShowRoll());
}

Step NewBingoBingoView::ShowRoll() {
    // The state with the new balls but still on the old card; the activity's own record may
    // already be on the next one.
    const NewBingoUserData& data = _roll.userDataBeforePass;
    const bool isLevelOver = _roll.passLevel >= 0;
    SetButtonsInteracable(false);
    _smallLevelTips.Complete();
    co_await _machine->PlayAnimation(_roll.newBingoes);
    _machine->UpdateView(data);
    for (const int bingo : _roll.newBingoes)
        co_await _ballQueue->PushBall(bingo);

    SetButtonsInteracable(!isLevelOver); // then the window is about to close by itself
    if (_roll.passSmallLevel)
        ShowFinishedPattern();
    if (_roll.addBall > 0)
        _controller->TryPopRewardTips({.type = PropsRewardType::Dice, .dice = _roll.addBall});
    if (_roll.addCredits > 0)
        _controller->TryPopRewardTips({.type = PropsRewardType::Credits, .credits = _roll.addCredits});
    // The list is emptied as it is read, so the next roll doesn't show these tips again.
    for (const PropsReward& tip : std::exchange(_tips, {}))
        _controller->TryPopRewardTips(tip);
    if (_roll.passSmallLevel)
        co_await Seconds(kPassSeconds);
    // Returns with _isRolling still set and the buttons off, so this window takes no further roll
    // while it goes away.
    if (isLevelOver) {
        _controller->TryPopLevelPrize(
            _roll.passLevel, _roll.passLevelPrize, _roll.passCycle, _roll.passCyclePrize);
        TurnBack();
        co_return;
    }
    if (_roll.passSmallLevel)
        co_await _map->Leave();
    // Must be cleared before UpdateUserDataViews, which would otherwise return at once and leave
    // the old level and counts on screen.
    _isRolling = false;
    UpdateBingoViews();
    UpdateUserDataViews();
    if (_roll.passSmallLevel) {
        // Fills queue and patterns for the new card, after the level tag has its new text and
        // before the card comes in.
        UpdateSmallGameViews();
        co_await _map->Come();
    }
}

void NewBingoBingoView::ShowFinishedPattern() {
    const NewBingoUserData& data = _roll.userDataBeforePass;
    _book->UpdateGrids(data.CollectedBingoes);
    _map->UpdateGrids(data);
    // Finds the first pattern whose cells all hold collected numbers; if one roll finishes
    // several, the others aren't shown. The book still has the old card's patterns here, because
    // UpdateCombinations runs later in ShowRoll.
    const auto finished = std::ranges::find_if(_book->Combinations(), [&](const std::vector<int>& cells) {
        return std::ranges::all_of(cells, [&](int cell) {
            return std::ranges::count(
                       data.CollectedBingoes, data.MapBingoes[static_cast<std::size_t>(cell)]) > 0;
        });
    });
    if (finished != _book->Combinations().end())
        _map->Start(_map->ShowWin(*finished));
    // Also makes OnPropStateChange hold its tips back, until UpdateBingoViews hides this node.
    _passSmallLevelGob->SetActive(true);
    AudioManager::PlaySound(AudioType::BingoSmallLevelPass, /*loop=*/false, 1);
}
