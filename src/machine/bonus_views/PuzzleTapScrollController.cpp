/*
 * Runs a picking game in which each touch costs a pick and a scroll may bring more. The loop keeps
 * its own counts of picks, bets and doubling for the display, while the win that is paid comes
 * from CoreTapScroll, worked out from all the scrolls found. After the result, the game stays
 * until the collect button is clicked.
 */
#include "machine/bonus_views/PuzzleTapScrollController.h"

#include "core/features/CoreTapScroll.h"
#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/view/Button.h"
#include "machine/bonus_views/PuzzleTapBoxPlayBoard.h"
#include "machine/bonus_views/PuzzleTapBoxResultBoard.h"
#include "machine/bonus_views/PuzzleTapChipChip.h"
#include "sdk/analytics/AnalysisManager.h"
#include "ui/audio/AudioManager.h"
#include "utility/NumberText.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(PuzzleTapScrollController, FIELD(_doubleLogo), FIELD(_collectButton))

namespace {

constexpr float kJoyOfDouble = 10; // celebrated like a prize of so many bets

} // namespace

void PuzzleTapScrollController::OnCreate() {
    PickGameView::OnCreate();
    _collectButton->clicked.Add(this, [this] { _isCollected = true; });
}

Step PuzzleTapScrollController::Play(CoreSmallGameBase* core, std::uint64_t bet, Ref<PuzzleMachine>) {
    CoreTapScroll* game = dynamic_cast<CoreTapScroll*>(core);
    int picks = CoreTapScroll::ScrollStep;
    // The number beside the total is the picks that are left here, not the bet.
    PrepareBoard(static_cast<std::uint64_t>(picks));
    _doubleLogo->GetNode().SetActive(false);
    _collectButton->GetNode().SetActive(false);
    co_await Enter();
    BeginChoices();
    AudioManager::PlaySound(AudioType::M53_MapBG, /*loop=*/true);

    std::vector<TapScrollResult> found;
    std::uint64_t ratio = 0; // only whole bets count
    bool isDoubled = false;
    // Ends when the picks run out or each button has had its turn. With 3 picks left, a touch
    // makes it 2, and a scroll with a step of 2 then makes it 4.
    for (int opened = 0; picks > 0 && opened < CoreTapScroll::TotalButton; ++opened) {
        co_await Choose();
        Board().SetBeside(static_cast<std::uint64_t>(--picks)); // now, so that further picks are seen to come
        const std::optional<TapScrollResult> scroll = game->StartTapGame(opened, isDoubled);
        if (!scroll)
            continue;
        found.push_back(*scroll);
        picks += scroll->step;
        // The cast drops a fraction: a scroll of 2.5 bets adds 2.
        ratio += static_cast<std::uint64_t>(scroll->bet);
        const bool doubles = scroll->bonus == TapScrollBonus::Double;
        // Stays true once a double is found. Later calls of StartTapGame are told so, and the
        // result gets its " x 2".
        isDoubled |= doubles;

        AudioManager::PlaySound(AudioType::M53_TapScrollButton);
        dynamic_cast<PuzzleTapChipChip&>(*Chosen()).Turn(GetFace(*scroll), /*hasWon=*/true);
        co_await Until([this] { return Chosen()->IsPrizeShown(); });
        Board().SetBeside(static_cast<std::uint64_t>(picks));
        // A double changes no number on the board, which goes on showing bet * ratio without it.
        // The logo tells of it now, and the factor at the end.
        if (doubles) {
            Celebrate(kJoyOfDouble);
            _doubleLogo->GetNode().SetActive(true);
            co_await _doubleLogo->NextEvent("OnAnimationEnd");
        } else {
            // With a bet of 1000, scrolls of 2 and then 5 bets show 2,000 and 7,000.
            Board().Add(Chosen()->GetNode(), StringUtility::FormatNumberStringWithComma(bet * ratio));
            Celebrate(scroll->bet);
        }
        co_await Until([this] { return Chosen()->IsAnswered(); });
    }
    co_await Until([this] { return !Board().IsAdding(); }); // the last prize, too, is seen to arrive
    EndChoices();

    const std::uint64_t win = CoreTapScroll::GetWinAmount(found, bet);
    const std::string factor = NumberText::Write(ratio) + (isDoubled ? " x 2" : "");
    co_await Result().Show(bet, factor, win);
    // Cleared just before the button appears, so that a click from an earlier game can't end this
    // wait.
    _isCollected = false;
    _collectButton->GetNode().SetActive(true);
    co_await Until([this] { return _isCollected; });
    AudioManager::StopSound(AudioType::M53_MapBG);
    AnalysisManager::Instance().SendTapBox(win, "");
    co_await Leave(win, core->PrizeMoment());
}

// A step of 2 with 5 bets gives "Step2Bet5", 5 bets alone "Bet5". A double has one picture,
// whatever else the scroll holds.
std::string PuzzleTapScrollController::GetFace(const TapScrollResult& found) {
    if (found.bonus == TapScrollBonus::Double)
        return "Double";
    const std::string prize = "Bet" + NumberText::Write(found.bet);
    return found.step > 0 ? "Step" + NumberText::Write(found.step) + prize : prize;
}
