/*
 * Plays a game of two dice that goes on until the core stops it, and pays the bet times the total
 * ratio. For each throw Play readies a pair, waits for the button, takes the result from the core,
 * acts it out in Roll and lays the dice on their place in Collect. The button operations run
 * beside that step and reach it through _isRollWanted and _isAutoRoll, while _isIdle tells them
 * whether it is waiting. Pairs are cloned in Prepare and used again, within a game and in later
 * ones.
 */
#include "machine/bonus_views/PuzzleDoubleDicesView.h"

#include "core/features/CoreDoubleDices.h"
#include "core/spin/SmallGameConfigs.h"
#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/view/Button.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "machine/AutoSpin.h"
#include "machine/MachineController.h"
#include "machine/bonus_views/PrizeEffects.h"
#include "machine/bonus_views/PuzzleDices.h"
#include "machine/bonus_views/PuzzleDoubleDicesBar.h"
#include "machine/bonus_views/PuzzleDoubleDicesLucky.h"
#include "machine/bonus_views/PuzzleDoubleDicesParticle.h"
#include "machine/bonus_views/PuzzleTapBoxPlayBoard.h"
#include "machine/bonus_views/PuzzleTapBoxResultBoard.h"
#include "sdk/analytics/AnalysisManager.h"
#include "ui/audio/AudioManager.h"
#include "utility/SystemUtility.h"

using namespace engine;

COMPONENT_TYPE(
    PuzzleDoubleDicesView,
    FIELD(_doubleDiceBar),
    FIELD(_doubleDiceLucky),
    FIELD(_doubleDicesParticle),
    FIELD(_playBoard),
    FIELD(_resultBoard),
    FIELD(_prizeEffects),
    FIELD(_scenery),
    FIELD(_yeti),
    FIELD(_sum),
    FIELD(_sumText),
    FIELD(_pair),
    FIELD(_diceParent),
    FIELD(_positionParent),
    FIELD(_diceXAddition),
    FIELD(_rollButton),
    FIELD(_buttonImage),
    FIELD(_buttonText),
    FIELD(_buttonHint),
    FIELD(_buttonGlow),
    FIELD(_normalButtonSprite),
    FIELD(_autoButtonSprite),
    OPERATION(OnRollButton),
    OPERATION(RollButtonLongPress))

namespace {

constexpr int kGreatRatio = 10; // of a roll that the host cheers
constexpr int kSeven = 7;

} // namespace

void PuzzleDoubleDicesView::Init(PuzzleMachine&) {
    const MachineConfig& machine = MachineController::Instance().MachineConfig();
    const auto* config = machine.GetSmallGameConfig<DoubleDicesConfig>(SmallGameState::DoubleDices);
    _doubleDiceBar->Init(config->DoubleDicesResultRatio);
}

Step PuzzleDoubleDicesView::Play(CoreSmallGameBase* core, std::uint64_t bet, Ref<PuzzleMachine>) {
    // The cast is to a reference, so a core of another kind throws std::bad_cast before anything
    // on the table has changed.
    auto& game = dynamic_cast<CoreDoubleDices&>(*core);
    Prepare(bet);
    AudioManager::PlaySound(AudioType::M56_Bonus);
    co_await Enter();
    AudioManager::StopSound(AudioType::M56_Bonus);
    AudioManager::PlaySound(AudioType::M67_StartDoubleDices);
    co_await _doubleDiceBar->Enter();
    AudioManager::PlaySoundBGM(AudioType::M67_DoubleDicesBgm);

    while (!game.Stop()) {
        const Ref<PuzzleDices>& next = GetPair(game.GetIndex());
        next->GetNode().SetActive(true);
        next->Wait();
        // The core counts throws from 0, the banner from 1.
        co_await _doubleDiceLucky->PlayPrepare(game.GetIndex() + 1);
        co_await WaitForRoll();
        // The result is settled here, before the dice fly, and Roll merely shows it. Taking the
        // value without a test relies on the loop's condition that the game hasn't stopped.
        const DoubleDicesResult roll = *game.TryRollDice();
        co_await Roll(roll);
        _playBoard->Add(_sumText->GetNode(), std::to_string(game.CurRatio()));
        co_await Collect(roll);
    }
    // A game can end while it rolls by itself. Switching that off resets the button and lets the
    // screen sleep again, unless the machine itself is on auto spin.
    SetAutoRoll(false);
    co_await End(bet, game.TotalRatio());
    AnalysisManager::Instance().SendLookupGame(
        "DoubleDices", bet * game.TotalRatio(), std::to_string(game.GetIndex()));
}

void PuzzleDoubleDicesView::Prepare(std::uint64_t bet) {
    const std::vector<Node*>& places = _positionParent->Children();
    // Clones are made until there is a pair for each place. Later games find them in the list and
    // add none as long as the places stay the same.
    while (_pairs.size() < places.size())
        _pairs.push_back(_pair->GetNode().Clone(_diceParent)->Get<PuzzleDices>());
    for (const auto& pair : _pairs)
        pair->GetNode().SetActive(false);
    _playBoard->Begin(bet);
    _resultBoard->Hide();
    _doubleDicesParticle->UpdateParticle(0);
    SetAutoRoll(false);
    SetIdle(false);
}

Step PuzzleDoubleDicesView::WaitForRoll() {
    SetIdle(true);
    // Rolling by itself, the throw is granted at once. Otherwise the flag is cleared, so a wish
    // from before this wait doesn't throw the dice.
    _isRollWanted = _isAutoRoll;
    co_await Until([this] { return _isRollWanted; });
    SetIdle(false);
}

// From the fourth roll on the dice burn, the room grows dark, and they take their time.
Step PuzzleDoubleDicesView::Roll(DoubleDicesResult roll) {
    const int rolls = roll.Times + 1;
    // Asked once and kept, so that the dark scenery and the looped sound below are ended by the
    // same answer that began them.
    const bool isHot = _doubleDicesParticle->ShowShowDiceFire(rolls);
    _doubleDiceBar->Search();
    _doubleDiceLucky->PlayStartRoll();
    _doubleDicesParticle->UpdateParticle(rolls);
    _yeti->SetTrigger("Roll");
    AudioManager::PlaySound(AudioType::M67_RollDoubleDices);
    AudioManager::PlaySound(AudioType::M67_RollingDoubleDices);
    if (isHot) {
        _scenery->SetTrigger("Dark");
        AudioManager::PlaySound(AudioType::HypeSpin, /*loop=*/true);
    }
    co_await GetPair(roll.Times)->Roll(roll.Dice1Value, roll.Dice2Value, isHot);
    if (isHot) {
        _scenery->SetTrigger("Light");
        AudioManager::StopSound(AudioType::HypeSpin);
    }
    AudioManager::PlaySound(AudioType::DailyBonus);
    _sumText->text = std::to_string(roll.DiceResult());
    _sum->SetTrigger(roll.DiceResult() == kSeven ? "Seven" : "Show");
    co_await _doubleDiceBar->BeforeWin();
}

Step PuzzleDoubleDicesView::Collect(DoubleDicesResult roll) {
    AudioManager::PlaySound(AudioType::M67_CollectDoubleDices);
    _doubleDiceBar->Win(roll.DiceResult());
    if (roll.DiceResult() != kSeven) {
        _prizeEffects->Celebrate(static_cast<float>(roll.Ratio), _sumText->GetNode());
        _yeti->SetTrigger(roll.Ratio >= kGreatRatio ? "Joy" : "Nod");
    }
    const std::vector<Node*>& places = _positionParent->Children();
    // With 8 places, the throw with index 9 goes to place 1. GetPair takes the same remainder,
    // since there are as many pairs as places, so the pair that moves there is the one that lay
    // there before.
    const Vec2 place = places[roll.Times % places.size()]->WorldPosition();
    co_await GetPair(roll.Times)->Collect(place, place + Vec2{_diceXAddition, 0});
}

// A longer game than the table has places takes away the oldest pair.
const Ref<PuzzleDices>& PuzzleDoubleDicesView::GetPair(int roll) const {
    // Prepare has to fill the list first, as the remainder needs a size above zero.
    return _pairs[roll % _pairs.size()];
}

Step PuzzleDoubleDicesView::End(std::uint64_t bet, std::uint64_t ratio) {
    _yeti->SetTrigger("Laugh");
    AudioManager::PlaySound(AudioType::M67_PostDoubleDices); // to the sum
    co_await _doubleDiceLucky->PlaySevenOut();
    _doubleDicesParticle->UpdateParticle(0);
    _scenery->SetTrigger("End");
    co_await _resultBoard->Show(bet, std::to_string(ratio), bet * ratio);
    AudioManager::PlaySoundBGM(AudioType::None);
    co_await Leave(bet * ratio, SmallGameMomentType::Front);
}

void PuzzleDoubleDicesView::OnRollButton() {
    // While the dice roll by themselves, a tap just ends that, and a throw already granted is
    // still made. Otherwise it asks for one throw, and counts for nothing unless Play is waiting.
    if (_isAutoRoll)
        SetAutoRoll(false);
    else
        _isRollWanted = _isIdle;
}

// No tap follows a long press, so one that is meant to stop the dice has to do so, too.
void PuzzleDoubleDicesView::RollButtonLongPress() {
    if (_isAutoRoll)
        return SetAutoRoll(false);
    SetAutoRoll(true);
    // If Play is waiting, the first throw starts right away. If dice are still flying, the next
    // WaitForRoll sees _isAutoRoll and needs no wish.
    _isRollWanted = _isIdle;
}

void PuzzleDoubleDicesView::SetAutoRoll(bool isAuto) {
    // Screen sleep is touched on a change alone, since Prepare and Play also call this when
    // nothing was on. It stays off while the machine is on auto spin, which would otherwise lose
    // it here.
    if (std::exchange(_isAutoRoll, isAuto) != isAuto) {
        if (isAuto)
            SystemUtility::DisableScreenSleep();
        else if (MachineController::Instance().Mode != SpinMode::Auto)
            SystemUtility::EnableScreenSleep();
    }
    _buttonImage->sprite = isAuto ? _autoButtonSprite : _normalButtonSprite;
    _buttonText->text = isAuto ? "STOP" : "ROLL";
    _buttonHint->text = isAuto ? "rolls by itself" : "hold for auto";
    // While the dice roll by themselves the button stays open even in flight, or the player
    // couldn't stop them. SetIdle keeps the same rule.
    _rollButton->interactable = _isAutoRoll || _isIdle;
}

void PuzzleDoubleDicesView::SetIdle(bool isIdle) {
    _isIdle = isIdle;
    _rollButton->interactable = _isAutoRoll || _isIdle;
    _buttonGlow->SetActive(_isIdle);
}
