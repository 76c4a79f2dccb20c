/*
 * Lets the player spend frantic spins on the wheel or collect them all at once. The state decides
 * what can be pressed: it begins as None, becomes Idle when the wheel reports onIdleStart, and
 * Spining from a press until the next idle. RefreshButtons derives all buttons from that state and
 * the season's data, so it runs after a change of either.
 */
#include "cards/season/FranticSpinView.h"

#include "cards/season/CardSysSeasonActivityController.h"
#include "cards/season/FranticSpinWheel.h"
#include "engine/view/Button.h"
#include "engine/view/Text.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(
    FranticSpinView,
    FIELD(_wheel),
    FIELD(_spinLeftText),
    FIELD(_buttons),
    FIELD(_spinButton),
    FIELD(_allButton),
    FIELD(_checkButton),
    OPERATION(OnSpinButtonClick),
    OPERATION(OnCollectAllClick),
    OPERATION(OnCheckPrizeButtonClick))

namespace {

constexpr const char* kTitle = "YOUR FRANTIC SPIN REWARDS";

CardSysSeasonActivityController& Controller() {
    return CardSysSeasonActivityController::Instance();
}

} // namespace

void FranticSpinView::Show() {
    CardSysPopWindow::Show();
    SetBackAction([this] {
        // Going back is ignored during a turn, so the result is still shown by this window.
        if (_state != State::Spining)
            Close();
    });
    _wheel->InitWheel(CardSysConfig::Instance().GetFranticSpinDatas());
    _context->onDataChanged.Add(this, &FranticSpinView::RefreshButtons);
    _wheel->onRotationEnd.Add(this, [this](const FranticSpinResult& result) {
        // The tips are requested before the hold is dropped, so it still covers that request.
        Controller().TryOpenRewardTips(result.nodes, kTitle, /*force=*/true);
        _hold.reset();
    });
    _wheel->onIdleStart.Add(this, [this] { SetState(State::Idle); });
    RefreshButtons();
}

void FranticSpinView::Hide() {
    CardSysPopWindow::Hide();
    // The hold goes first, so that this window's own no longer stands when the summary is asked
    // for.
    _hold.reset();
    Controller().PopSummaryView(/*force=*/false);
}

void FranticSpinView::SetState(State state) {
    _state = state;
    RefreshButtons();
}

// While the wheel turns, the turns that it brings are a secret.
void FranticSpinView::RefreshButtons() {
    if (!_context)
        return; // the season is over, and the window on its way out
    const int turns = _context->SeasonUserData().franticSpin;
    const bool isIdle = _state == State::Idle;
    for (const auto& button : _buttons)
        button->interactable = isIdle;
    _spinButton->interactable = _allButton->interactable = isIdle && turns > 0;
    _checkButton->interactable = isIdle && !_allNodes.empty();
    // The text written at the start of a turn stays until the wheel is idle again, even if the
    // data changes meanwhile.
    if (_state != State::Spining)
        _spinLeftText->text = StringUtility::CountOf(turns, "SPIN") + " LEFT";
}

void FranticSpinView::OnSpinButtonClick() {
    const int turns = _context->SeasonUserData().franticSpin;
    if (_state != State::Idle || turns == 0)
        return;
    // The state must change before the result is fetched: a data change during that call would
    // otherwise write the new count into the text.
    SetState(State::Spining);
    _hold.emplace();
    // Counts the turn just being spent: 5 turns show 4 at once. What the prize may add appears at
    // the next idle.
    _spinLeftText->text = StringUtility::CountOf(turns - 1, "SPIN") + " LEFT";
    _wheel->StartRotating(_context->GetFranticSpinResult());
}

void FranticSpinView::OnCollectAllClick() {
    if (_context->SeasonUserData().franticSpin == 0)
        return;
    // Replaces the earlier collection, so the check button shows the latest one alone.
    _allNodes.clear();
    for (const FranticSpinResult& result : _context->GetAllFranticSpinResults())
        _allNodes.insert(_allNodes.end(), result.nodes.begin(), result.nodes.end());
    // The check button depends on _allNodes, which has just changed.
    RefreshButtons();
    Controller().TryOpenRewardTips(_allNodes, kTitle, /*force=*/true);
}

void FranticSpinView::OnCheckPrizeButtonClick() {
    Controller().TryOpenRewardTips(_allNodes, "", /*force=*/false);
}
