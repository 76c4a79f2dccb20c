/*
 * Plays a picking game whose jackpot is fixed beforehand: coppers pour in, the player turns them
 * over until three show that jackpot, and a window counts the prize. Play runs these stages in
 * order, while each tap draws a symbol, records it in _found and starts a turn of its own beside
 * it. The turn of the third winning copper sets _isCertain, for which Play waits. Taps change only
 * the order in which symbols appear, not the result.
 */
#include "machine/bonus_views/CornucopiaTurnOverCopperController.h"

#include "core/features/CoreCornucopia.h"
#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/view/Button.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "machine/bonus_views/CornucopiaSignalCopper.h"
#include "machine/bonus_views/PrizeEffects.h"
#include "ui/audio/AudioManager.h"
#include "ui/widgets/NumberTickHandler.h"
#include "utility/RandomUtility.h"

using namespace engine;

COMPONENT_TYPE(
    CornucopiaTurnOverCopperController,
    FIELD(_coppers),
    FIELD(_postWindow),
    FIELD(_postPlates),
    FIELD(_winAmountText),
    FIELD(_quitButton),
    FIELD(_prizeEffects))

namespace {

constexpr std::size_t kWinning = 3; // equal coppers

constexpr float kBetweenCoppers = 0.07f, kBeforeWindow = 1.2f, kCount = 2; // seconds
constexpr float kQuietMusic = 0.35f, kFade = 0.4f;
constexpr float kPour = 0.35f; // volume
constexpr float kDark = 0.45f;

constexpr std::pair<CornucopiaJackpotWin, Color> kRingColors[] = {
    {CornucopiaJackpotWin::Mini, {41, 250, 67}},
    {CornucopiaJackpotWin::Minor, {57, 146, 255}},
    {CornucopiaJackpotWin::Major, {255, 57, 209}},
    {CornucopiaJackpotWin::Grand, {255, 220, 57}},
};

// The jackpot's value less one is the index, so the table must keep the order of the enum, counted
// from 1. A value of 0 would read before its beginning.
Color GetRingColor(CornucopiaJackpotWin jackpot) {
    return kRingColors[static_cast<int>(jackpot) - 1].second;
}

} // namespace

void CornucopiaTurnOverCopperController::OnCreate() {
    for (const auto& copper : _coppers)
        copper->tapped.Add(this, &CornucopiaTurnOverCopperController::OnTapped);
    _quitButton->clicked.Add(this, [this] { _isQuit = true; });
}

Step CornucopiaTurnOverCopperController::Play(CornucopiaJackpotWin jackpot, std::uint64_t amount, Vec2 horn) {
    _jackpot = jackpot;
    _winAmount = amount;
    _found.clear();
    _isCertain = false;
    _postWindow->GetNode().SetActive(false);
    GetNode().SetActive(true);
    // All coppers are reset before the first one flies, or the later ones would still show the
    // last game while they wait their turn.
    for (const auto& copper : _coppers) {
        copper->Reset();
        copper->GetNode().brightness = 1;
    }
    for (const auto& copper : _coppers) {
        // Each flight runs on its own and the loop waits only for the short gap, so several
        // coppers are in the air at once.
        copper->Start(copper->Pour(horn));
        AudioManager::PlayEffectSound(AudioType::M92_SmallGameTurnOverCoin, kPour);
        co_await Seconds(kBetweenCoppers);
    }
    co_await Until([this] { return _isCertain; });
    co_await ShowWinners();
    co_await ShowResultWindow();
    GetNode().SetActive(false);
}

void CornucopiaTurnOverCopperController::OnTapped(PuzzleTapBoxChar& tapped) {
    // Coppers count from the tap, not from the end of their turn. Once the third winning one is
    // tapped, further taps do nothing, even while it is still turning.
    const bool isDecided = _found[_jackpot].size() == kWinning;
    if (isDecided || !tapped.CanClick())
        return;
    auto& copper = static_cast<CornucopiaSignalCopper&>(tapped);
    const CornucopiaJackpotWin jackpot = CheckSymbol();
    _found[jackpot].push_back(&copper);
    Start(TurnOver(&copper, jackpot));
}

// Any jackpot but the winning one drops out of the draw once it has two coppers, so it can't reach
// three. At worst the three others take two each and the winning one three: the ninth tap decides
// at the latest, which needs nine coppers.
CornucopiaJackpotWin CornucopiaTurnOverCopperController::CheckSymbol() const {
    std::vector<CornucopiaJackpotWin> possible;
    for (const auto& [jackpot, color] : kRingColors) {
        const auto found = _found.find(jackpot);
        if (jackpot == _jackpot || found == _found.end() || found->second.size() < kWinning - 1)
            possible.push_back(jackpot);
    }
    return RandomUtility::RandomIndexWithoutRandomGenerator(possible);
}

// From the first pair on each copper may be the last one: the music steps back.
Step CornucopiaTurnOverCopperController::TurnOver(
    Ref<CornucopiaSignalCopper> copper, CornucopiaJackpotWin jackpot) {
    AudioManager::PlayOwnSound(AudioType::M92_SmallGameTurnOverCoin);
    // This is a reference, so after the wait below it also holds coppers tapped in the meantime.
    // The test for the third is made before the wait, so that only one turn can end the game.
    const auto& equal = _found[jackpot];
    const bool isThird = equal.size() == kWinning;
    copper->Turn(std::string(NameOf(jackpot)), isThird);
    co_await Until([copper] { return copper->IsPrizeShown(); });
    if (equal.size() > 1) {
        AudioManager::FadeBackGroundMusicVolumeToTarget(kQuietMusic, kFade);
        for (const auto& other : equal) {
            // A ring on a copper that is still turning would give its jackpot away; its own turn
            // adds the ring later.
            if (other->IsPrizeShown())
                other->ShowJackpotRing(GetRingColor(jackpot));
        }
    }
    if (isThird) {
        // After quick taps the earlier coppers may still be turning when this one is done.
        co_await Until(
            [this] { return std::ranges::all_of(_found[_jackpot], &CornucopiaSignalCopper::IsPrizeShown); });
        _isCertain = true;
    }
}

Step CornucopiaTurnOverCopperController::ShowWinners() {
    AudioManager::PlayOwnSound(AudioType::M92_JackpotIsCertain);
    const auto& winners = _found[_jackpot];
    for (const auto& copper : _coppers) {
        // Pairs of other jackpots may still wear their rings, which would compete with the
        // winners.
        if (std::ranges::count(winners, copper) == 0) {
            copper->HideJackpotRing();
            copper->GetNode().brightness = kDark;
            continue;
        }
        copper->ShowJackpotRing(GetRingColor(_jackpot));
        copper->Flash();
    }
    co_await Seconds(kBeforeWindow);
}

// It waits for the player, also in auto spin.
Step CornucopiaTurnOverCopperController::ShowResultWindow() {
    // The plates follow the jackpots' values from 1: for value 2 the plate at index 1 is shown,
    // and all others are hidden.
    for (int plate = 0; plate < std::ssize(_postPlates); ++plate)
        _postPlates[plate]->SetActive(plate + 1 == static_cast<int>(_jackpot));
    // Cleared just before the window opens, so that an earlier click can't close it at once.
    _isQuit = false;
    _postWindow->GetNode().SetActive(true);
    AudioManager::PlayOwnSound(AudioType::M92_SmallGamePostResult);
    _winAmountText->StartTick(0, _winAmount, kCount);
    const GameData& data = MachineController::Instance().GameData();
    _prizeEffects->Celebrate(
        static_cast<float>(_winAmount) / static_cast<float>(data.BetAmount()), _winAmountText->GetNode());
    co_await Until([this] { return _isQuit; });
    AudioManager::StopSound(AudioType::M92_SmallGamePostResult);
    // Undoes the quieter music that began with the first pair.
    AudioManager::FadeBackGroundMusicVolumeToTarget(1, kFade);
    _postWindow->SetTrigger("Quit");
    co_await _postWindow->NextEvent("OnAnimationEnd");
}
