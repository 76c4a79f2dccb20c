/*
 * Shows the bonus in which TNT on the reels blows up the cars of an extra reel. Play takes the
 * finished result from the core game and walks through it: BlowUp burns the fuses and uncovers the
 * prize of each car, then CollectPrizes flies those prizes to the machine's win display and books
 * them. If the result holds free spins, the same two steps follow each of them, framed by
 * EnterFreeSpins and LeaveFreeSpins. Both steps share the prize nodes, which are indexed by reel
 * and used again for each spin. The tremble that can announce TNT runs beside the spin and has no
 * effect on the outcome.
 */
#include "machine/bonus_views/PuzzleMineCar.h"

#include "assets/MachineViews.h"
#include "core/features/CoreMineCar.h"
#include "core/spin/CoreUtility.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/MachineEvents.h"
#include "framework/TovrelEventManager.h"
#include "machine/GameData.h"
#include "machine/PuzzleMachine.h"
#include "machine/bonus_views/MineCarExtraPuzzleReel.h"
#include "machine/bonus_views/PrizeEffects.h"
#include "machine/presentation/MachineBarBase.h"
#include "machine/presentation/PuzzleEffect.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/skins/PuzzleMachineChangeSkin.h"
#include "machine/symbols/MineCarErtraReelPuzzleSymbol.h"
#include "machine/symbols/MineCarNormalReelPuzzleSymbol.h"
#include "machine/symbols/PuzzleReelFrame.h"
#include "ui/audio/AudioManager.h"
#include "ui/effects/ScreenShake.h"
#include "ui/widgets/NumberTickHandler.h"
#include "utility/RandomUtility.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(
    PuzzleMineCar,
    FIELD(_dynamicNodeAnim),
    FIELD(_prizes),
    FIELD(_prizeEffects),
    FIELD(_shake),
    FIELD(_freeSpinStart),
    FIELD(_freeSpinCount),
    FIELD(_freeSpinSpining),
    FIELD(_freeSpinSpiningLastTimes),
    FIELD(_freeSpinPost),
    FIELD(_freeSpinWin),
    OPERATION(QuitMineCarFreeSpin))

namespace {

constexpr int kDynamicPercent = 50; // of the spins that bring TNT to the middle row

// Seconds.
constexpr float kAfterDynamic = 0.7f;
constexpr float kFuse = 0.5f, kBetweenCars = 0.6f, kAfterCars = 0.9f;
constexpr float kPrizeFlight = 0.45f, kBetweenPrizes = 0.25f;
constexpr float kBeforeFreeSpin = 0.4f, kReadWin = 2.5f, kLoss = 0.8f;
constexpr float kCountSum = 2;

constexpr float kJackpotRatio = 50; // is celebrated at least like this
constexpr ShakeStrength kBoom{.delta = 0.003f, .time = 0.5f};

MachineController& Controller() {
    return MachineController::Instance();
}

} // namespace

void PuzzleMineCar::Init(PuzzleMachine& machine) {
    _machine = &machine;
    // The cast is unchecked: this view works only on a machine that is a PuzzleMachineChangeSkin,
    // and the config needs a small game prefab at index 1 that contains the extra reel.
    const Node* queue = UIUtility::CreateMachineAsset(
        Controller().BasicConfig().SmallGamePrefabs.at(1),
        Controller().Name(),
        static_cast<PuzzleMachineChangeSkin&>(machine).ExtraReelParent);
    _extraReel = queue->GetBelow<MineCarExtraPuzzleReel>();
    _extraReel->Init(machine, Controller().MachineConfig().ReelConfig.GetExtraReel());
    Controller().StartSpinEventHandler.Add(this, &PuzzleMineCar::TryPlayDynamic);
}

// Not from the machine's own generator: what only looks different must not change its next spins.
void PuzzleMineCar::TryPlayDynamic() {
    // Reads the current spin result, so that has to be set before this is called. The draw is made
    // only when there is TNT in the middle row.
    if (CoreMineCar::HasTNTOnMiddleRow(*Controller().GetCurSpinResult()) &&
        RandomUtility::RandomRangeWithoutRandomGenerator(1, 100) <= kDynamicPercent)
        Start(PlayDynamic());
}

Step PuzzleMineCar::PlayDynamic() {
    AudioManager::PlayOwnSound(AudioType::M91_Dynamic);
    // The reel frame gets false here and true only after the clip and the pause behind it. The two
    // calls belong together: a way out between them would leave the frame at false.
    _machine->ReelFrame().GetDynamicEffectEnd(false);
    _dynamicNodeAnim->GetNode().SetActive(true);
    _shake->StartShake({.delta = 0.0008f, .time = _dynamicNodeAnim->Length()});
    co_await _dynamicNodeAnim->NextEvent("OnAnimationEnd");
    _dynamicNodeAnim->GetNode().SetActive(false);
    co_await Seconds(kAfterDynamic);
    _machine->ReelFrame().GetDynamicEffectEnd(true);
}

Step PuzzleMineCar::Play(CoreSmallGameBase* core, std::uint64_t, Ref<PuzzleMachine>) {
    const auto& game = static_cast<const CoreMineCar&>(*core);
    // The steps get pointers into the result instead of copies, so core has to stay alive until
    // Play has ended.
    co_await BlowUp(&game.Cars());
    co_await CollectPrizes(&game.Cars());
    if (game.FreeSpins().empty())
        co_return;
    // LastCount still includes the spin it belongs to. If the first round has 8, the sign shows 8
    // on entry and 7 as soon as that round spins.
    co_await EnterFreeSpins(game.FreeSpins().front().LastCount);
    for (const MineCarRoundResult& round : game.FreeSpins())
        co_await PlayFreeSpin(&round);
    co_await LeaveFreeSpins();
}

Step PuzzleMineCar::BlowUp(const std::vector<MineCar>* cars) {
    if (cars->empty())
        co_return; // TNT that nothing has set off
    // One list of rows for each reel, looked up below by the reel of the car. It comes from the
    // current spin result, which must therefore still be the one these cars belong to.
    const auto rows =
        CoreUtility::GetMatchRows(Controller().GetCurSpinResult()->ReelSymbolList, SymbolType::Bonus);
    _machine->Effect().StartWinEffect(rows);
    co_await Seconds(kFuse);
    for (const MineCar& car : *cars) {
        co_await BlowUpCar(&car, rows[car.Reel]);
        // This pause also follows the last car, so 0.6 + 0.9 = 1.5 seconds pass before the prizes
        // start to fly.
        co_await Seconds(kBetweenCars);
    }
    co_await Seconds(kAfterCars);
}

// The rows are taken by value, so the coroutine owns them while it is suspended.
Step PuzzleMineCar::BlowUpCar(const MineCar* car, std::vector<int> rows) {
    AudioManager::PlayOwnSound(AudioType::M91_TNTBoom);
    StepHandle fuse;
    for (const int row : rows) {
        auto& tnt = static_cast<MineCarNormalReelPuzzleSymbol&>(
            _machine->ReelList()[car->Reel]->GetOffsetMidAreaSymbol(row));
        tnt.PlayBonusEnterAnim();
        // The fuses of a reel are started without a wait between them. Only the handle of the last
        // one is kept, and the explosion follows that one.
        fuse = tnt.Start(tnt.PlayBonusAnim());
    }
    co_await Until([fuse] { return !fuse.IsRunning(); });
    MineCarErtraReelPuzzleSymbol& blown = _extraReel->GetCar(car->Reel);
    blown.BlowUp();
    _shake->StartShake(kBoom);
    const bool isJackpot = car->Symbol->symbolType == SymbolType::Jackpot;
    const float ratio =
        static_cast<float>(car->WinAmount) / static_cast<float>(Controller().GetCurSpinResult()->BetAmount);
    // A jackpot is raised to a ratio of at least 50 for the celebration only: one of 20 times the
    // bet is celebrated like 50, one of 80 like 80. The amount shown and paid stays the same.
    _prizeEffects->Celebrate(isJackpot ? std::max(ratio, kJackpotRatio) : ratio, blown.GetNode());
    const std::string amount = StringUtility::FormatNumberToKMB(car->WinAmount);
    Node& prize = *_prizes[car->Reel];
    // A car without credits is the one with the free spins. This is tested before the jackpot, so
    // an amount of 0 is never printed.
    prize.GetBelow<Text>()->text = car->WinAmount == 0 ? "FREE\nSPINS"
        : isJackpot                                    ? "JACKPOT\n" + amount
                                                       : amount;
    prize.SetActive(true);
}

// They fly to the machine's display, one after the other.
Step PuzzleMineCar::CollectPrizes(const std::vector<MineCar>* cars) {
    for (const MineCar& car : *cars) {
        const Ref<Node> prize = _prizes[car.Reel];
        // The local position is kept because the flight moves the node itself, and the next spin
        // needs it back over its car.
        const Vec3 place = prize->GetPlace().position;
        if (car.WinAmount > 0) {
            const Path way = Path::Through({prize->WorldPosition(), _machine->MachineBar().GetWinPosition()});
            co_await MoveAlong(prize, way, kPrizeFlight, Ease::InQuad);
            // Booked only after the flight, so that the display changes when the prize reaches it.
            // A car with free spins skips this and is just hidden.
            GameData& data = Controller().GameData();
            data.AddSingleWin(
                car.WinAmount, static_cast<float>(car.WinAmount) / static_cast<float>(data.BetAmount()));
            AudioManager::PlaySound(AudioType::CreditsRollUp);
        }
        // Hidden before it is put back, or the prize would be seen jumping to its car.
        prize->SetActive(false);
        prize->SetPosition(place);
        co_await Seconds(kBetweenPrizes);
    }
}

Step PuzzleMineCar::EnterFreeSpins(int count) {
    _machine->EndLastSpinEffect();
    _machine->ReelFrame().ShowTitle(false);
    _freeSpinCount->text = _freeSpinSpiningLastTimes->text = std::to_string(count);
    AudioManager::PlayOwnSound(AudioType::M91_EnterFreeSpin);
    _freeSpinStart->GetNode().SetActive(true);
    TovrelEventManager::instance().Raise(BackgroundShowEffectEvent{true});
    TovrelEventManager::instance().Raise(ReelBackGroupEffectEvent{{0, 1, 2}});
    // The train moves while the announcement plays. The wait at the end makes the method last as
    // long as the slower of the two, so no free spin starts with the train still moving.
    const StepHandle train = _extraReel->Start(_extraReel->MoveWhenSmallEnterOrExitFreeSpin(true));
    co_await _freeSpinStart->NextEvent("OnAnimationEnd");
    _freeSpinStart->GetNode().SetActive(false);
    _freeSpinSpining->SetActive(true);
    co_await Until([train] { return !train.IsRunning(); });
}

Step PuzzleMineCar::PlayFreeSpin(const MineCarRoundResult* round) {
    _machine->EndLastSpinEffect();
    AudioManager::PlaySoundBGM(AudioType::M91_FreeSpinBGM); // the banner of a great win has ended it
    co_await Seconds(kBeforeFreeSpin);
    // Started, not awaited: the queue, the tremble and the counter have to run while the reels
    // turn. The handle is awaited further down, before anything is blown up.
    const StepHandle spin = Start(_machine->SpinFreely(round->SpinResult));
    _extraReel->MoveSlowAround();
    TryPlayDynamic();
    _freeSpinSpiningLastTimes->text = std::to_string(round->LastCount - 1);
    co_await Until([spin] { return !spin.IsRunning(); });
    co_await BlowUp(&round->Cars);
    co_await CollectPrizes(&round->Cars);
    // This is the win of the reels alone; the cars have been booked by CollectPrizes. Either of
    // them earns the long pause of 2.5 seconds, a spin with neither gets 0.8.
    const bool hasWon = round->SpinResult->WinAmount > 0;
    if (hasWon)
        co_await ShowWin();
    co_await Seconds(hasWon || !round->Cars.empty() ? kReadWin : kLoss);
}

Step PuzzleMineCar::ShowWin() {
    const std::shared_ptr<CoreSpinResult> result = Controller().GetCurSpinResult();
    _machine->SmallGameSettle(result);
    Controller().GameData().AddWinOfSpin(*result);
    co_await Seconds(Controller().SpinData.GetPostSpinWaitTime());
}

// The sum is that of the machine's display, and waits until the player has seen it.
Step PuzzleMineCar::LeaveFreeSpins() {
    _machine->EndLastSpinEffect();
    AudioManager::StopSoundBGM();
    AudioManager::PlaySound(AudioType::CreditsRollUp);
    // Cleared before the panel appears. Otherwise the flag from an earlier bonus would end the
    // wait at once, and clearing it later could lose an early tap.
    _isClosed = false;
    _freeSpinPost->GetNode().SetActive(true);
    _freeSpinWin->StartTick(0, Controller().GameData().WinAmount(), kCountSum);
    // The flag doesn't depend on the count, so closing the panel during the two seconds of ticking
    // works too.
    co_await Until([this] { return _isClosed; });
    _freeSpinPost->GetNode().SetActive(false);
    _freeSpinSpining->SetActive(false);
    _machine->ReelFrame().ShowTitle(true);
    TovrelEventManager::instance().Raise(BackgroundShowEffectEvent{false});
    TovrelEventManager::instance().Raise(ReelBackGroupEffectEvent{});
    co_await _extraReel->MoveWhenSmallEnterOrExitFreeSpin(false);
}
