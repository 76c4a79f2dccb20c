/*
 * Presents a bonus game whose outcome is already in the CoreCornucopia object. Play darkens the
 * scene, sends a coin from the horn symbol to the cornucopia, and then runs either the coppers or
 * the free spins, depending on whether the core holds free spin results. In free spins _tap
 * carries the player's choice from the sign to the list of rounds, and _winAmount gathers the wins
 * until Settle counts them up. Beside all this, OnFrame works out the gong light and the epic win
 * effect anew in each frame.
 */
#include "machine/bonus_views/PuzzleCornucopia.h"

#include "core/features/CoreCornucopia.h"
#include "core/spin/SmallGameConfigs.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Button.h"
#include "engine/view/Text.h"
#include "events/MachineEvents.h"
#include "framework/TovrelEventManager.h"
#include "machine/GameData.h"
#include "machine/PuzzleMachine.h"
#include "machine/bonus_views/CornucopiaTurnOverCopperController.h"
#include "machine/bonus_views/PuzzleTapBoxPlayBoard.h"
#include "machine/features/TriggerSymbols.h"
#include "machine/presentation/BackgroundEffects.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/symbols/PuzzleReelFrame.h"
#include "ui/audio/AudioManager.h"
#include "ui/effects/ObjectCurveMovement.h"
#include "ui/widgets/NumberTickHandler.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(
    PuzzleCornucopia,
    FIELD(_cornucopia),
    FIELD(_blessing),
    FIELD(_freeSpinCoinFly),
    FIELD(_freeSpinCoinFlyEnd),
    FIELD(_lights),
    FIELD(_circulationLights),
    FIELD(_gongLight),
    FIELD(_epicWinEffect),
    FIELD(_evening),
    FIELD(_freeSpinSelectWindow),
    FIELD(_freeSpinSelectSigns),
    FIELD(_extraRatios),
    FIELD(_playBoard),
    FIELD(_freeSpinMaxTimes),
    FIELD(_freeSpinAddStep),
    FIELD(_freeSpinExtraRadio),
    FIELD(_freeSpinPost),
    FIELD(_freeSpinExtraRadioText),
    FIELD(_freeSpinWin),
    FIELD(_turnOverCopper))

namespace {

constexpr SmallGameState kState = SmallGameState::Cornucopia;
constexpr int kGongReels = 3;

// Seconds.
constexpr float kBless = 0.8f, kCoin = 0.5f, kCaught = 0.5f;
constexpr float kDusk = 0.8f;
constexpr float kBeforeWin = 0.3f, kWin = 2, kReadSum = 1, kAfterBlanks = 0.5f;
constexpr float kCount = 2;

MachineController& Controller() {
    return MachineController::Instance();
}

// Switching it off first lets an effect that is still on from the last time start over.
void ShowAgain(Node& effect) {
    effect.SetActive(false);
    effect.SetActive(true);
}

} // namespace

void PuzzleCornucopia::Init(PuzzleMachine& machine) {
    _machine = &machine;
    _evening->SetParent(&machine.Background().GetNode());
    _lights->SetParent(&machine.ReelFrame().GetNode());
    _lights->SetSiblingIndex(0); // behind all that hangs over the border
    const auto& config = *Controller().MachineConfig().GetSmallGameConfig<CornucopiaConfig>(kState);
    for (int option = 0; option < std::ssize(_freeSpinSelectSigns); ++option) {
        Button& sign = *_freeSpinSelectSigns[option];
        const int times = config.FreeSpinDefaultStep[option];
        // The signs must stand in the order of FreeSpinDefaultStep, since the index alone links a
        // sign to its number of spins and its ratio text.
        assert(sign.GetNode().Name() == std::to_string(times) && "the signs are those of the Basic sheet");
        // 0 means that nothing has been chosen. The first tap sets the number and later ones leave
        // it alone, until ChooseSign clears it.
        sign.clicked.Add(this, [this, times] { _tap = _tap == 0 ? times : _tap; });
        // Each option covers three neighbouring entries from its own index on, and the text shows
        // the smallest. If the list began 5, 3, 2, 8, option 1 would look at 3, 2 and 8 and show
        // X2. The list therefore needs two entries more than there are signs.
        const auto ratio = config.LowWinRadio.begin() + option;
        _extraRatios[option]->text = "X" + std::to_string(*std::min_element(ratio, ratio + 3)) + " TO X" +
            std::to_string(config.MaxWinRadio);
    }
}

Step PuzzleCornucopia::Play(CoreSmallGameBase* core, std::uint64_t, Ref<PuzzleMachine> machine) {
    const auto* game = static_cast<const CoreCornucopia*>(core);
    machine->ReelFrame().ShowTitle(false);
    _cornucopia->GetNode().SetActive(true);
    AudioManager::PlayOwnSound(AudioType::M92_EnterSmallGame);
    BecomeEvening(true);
    LightTriggerSmallGameSymbols(*machine);
    co_await FlyCoin(Controller().GetCurSpinResult().get());
    machine->EndLastSpinEffect();
    // No free spin results means that this round is played with the coppers.
    if (game->FreeSpinResultsDic().empty())
        co_await PlayCoppers(game);
    else
        co_await PlayFreeSpins(game);
    AudioManager::PlaySoundBGM(AudioType::None);
    ShowLight(Light::None);
    BecomeEvening(false);
    _cornucopia->GetNode().SetActive(false);
    machine->ReelFrame().ShowTitle(true);
}

Step PuzzleCornucopia::FlyCoin(const CoreSpinResult* result) {
    const auto& column = result->ReelSymbolList[CoreCornucopia::kHornReel];
    // The column must hold a BonusWild symbol, because its place is used without a check. Callers
    // start the flight only for results that bring one.
    const auto horn = std::ranges::find_if(column, [](const CoreSymbol& symbol) {
        return IsMatchSymbolType(symbol.Data->symbolType, SymbolType::BonusWild);
    });
    // Index 0 lies one row below row 0, so a horn at index 2 is in row 1.
    const int row = static_cast<int>(horn - column.begin()) - 1; // the lowest comes first
    const PuzzleReel& reel = *_machine->ReelList()[CoreCornucopia::kHornReel];
    _blessing->SetLocalPosition(reel.GetRowPosition(row, GetNode()));
    ShowAgain(*_blessing);
    co_await Seconds(kBless);
    AudioManager::PlayOwnSound(AudioType::M92_FlyCoin);
    _freeSpinCoinFly->SetActive(true);
    // The way begins at the blessing, which therefore has to be in its place over the horn by now.
    const Path way = ObjectCurveMovement::GetPath(
        _blessing->WorldPosition(), _freeSpinCoinFlyEnd->WorldPosition(), ObjectCurveMovement::Bend());
    co_await MoveAlong(_freeSpinCoinFly, way, kCoin, Ease::InSine);
    _freeSpinCoinFly->SetActive(false);
    ShowAgain(*_freeSpinCoinFlyEnd);
    _cornucopia->SetTrigger("Catch");
    co_await Seconds(kCaught);
}

Step PuzzleCornucopia::PlayFreeSpins(const CoreCornucopia* game) {
    AudioManager::PlaySoundBGM(AudioType::M92_FreeSpinBGM);
    // Comes first because _tap is both the number shown as the maximum and the key of the rounds
    // below.
    co_await ChooseSign();
    _winAmount = 0;
    _playBoard->Begin(0);
    _freeSpinMaxTimes->text = std::to_string(_tap);
    _playBoard->GetNode().SetActive(true);
    ShowLight(Light::Idle);
    TovrelEventManager::instance().Raise(ReelBackGroupEffectEvent{{0, 1, 2}});
    // The core has rounds ready for each choice, and the number on the sign must be a key there.
    // Spin and ShowFreeSpin hold pointers to a round while they wait, so the game and its lists
    // must stay unchanged until the loop ends.
    for (const CornucopiaRoundResult& round : game->FreeSpinResultsDic().at(_tap)) {
        co_await Spin(&round);
        co_await ShowFreeSpin(&round);
        ShowLight(Light::Idle);
    }
    co_await Settle();
    TovrelEventManager::instance().Raise(ReelBackGroupEffectEvent{});
    _playBoard->GetNode().SetActive(false);
}

Step PuzzleCornucopia::ChooseSign() {
    _freeSpinSelectWindow->GetNode().SetActive(true);
    // Must happen before the wait: the number from an earlier game would otherwise count as a
    // choice at once.
    _tap = 0;
    co_await Until([this] { return _tap != 0; });
    AudioManager::PlayOwnSound(AudioType::M92_FreeSpinSelectSign);
    _freeSpinSelectWindow->SetTrigger("Select_" + std::to_string(_tap));
    co_await _freeSpinSelectWindow->NextEvent("OnAnimationEnd");
    _freeSpinSelectWindow->GetNode().SetActive(false);
}

Step PuzzleCornucopia::Spin(const CornucopiaRoundResult* round) {
    _machine->EndLastSpinEffect();
    _playBoard->SetBeside(static_cast<std::uint64_t>(round->SpinedTimes));
    co_await _machine->SpinFreely(round->SpinResult);
}

Step PuzzleCornucopia::ShowFreeSpin(const CornucopiaRoundResult* round) {
    // One coin flies even if the round brings both a ratio and more spins.
    if (round->FreeSpinRadio > 0 || round->IsAddSpendTimes)
        co_await FlyCoin(round->SpinResult.get());
    if (round->IsAddSpendTimes) {
        _freeSpinAddStep->GetNode().SetActive(true);
        co_await _freeSpinAddStep->NextEvent("OnAnimationEnd");
        _freeSpinAddStep->GetNode().SetActive(false);
        // The TotalCount of this round does not include the spins it has just won, so they are
        // added for the display.
        _freeSpinMaxTimes->text = std::to_string(round->TotalCount + CoreCornucopia::kMoreFreeSpins);
    }
    if (round->FreeSpinRadio > 0) {
        AudioManager::PlayOwnSound(AudioType::M92_FreeSpinExtraRadio);
        _freeSpinExtraRadioText->text = std::to_string(round->FreeSpinRadio) + "x";
        // Unlike the notice of added spins, the ratio stays on after its animation while the win
        // is shown, and goes out at the end of this step.
        _freeSpinExtraRadio->GetNode().SetActive(true);
        co_await _freeSpinExtraRadio->NextEvent("OnAnimationEnd");
    }
    // A round without a win adds nothing to the sum or the board and gets only a short pause.
    if (round->SpinResult->WinAmount > 0)
        co_await ShowWin(round);
    else
        co_await Seconds(kAfterBlanks);
    _freeSpinExtraRadio->GetNode().SetActive(false);
}

Step PuzzleCornucopia::ShowWin(const CornucopiaRoundResult* round) {
    co_await Seconds(kBeforeWin);
    // This copy shares ownership of the result for as long as the step runs, across its waits.
    const std::shared_ptr<CoreSpinResult> result = round->SpinResult;
    _winAmount += result->WinAmount;
    Controller().GameData().AddWinOfSpin(*result);
    _machine->SmallGameSettle(result);
    ShowLight(result->NormalWinType == NormalWinType::Low ? Light::LowWin : Light::BigWin);
    // The board gets the sum of all rounds so far, not the win of this one: wins of 500 and 700
    // show 500 and then 1,200.
    _playBoard->Add(GetNode(), StringUtility::FormatNumberStringWithComma(_winAmount));
    // At least 2 seconds. A post-spin wait of 1.5 makes it 2.5, while one of 0.4 gives only 1.4
    // and so leaves it at 2.
    co_await Seconds(std::max(kWin, Controller().SpinData.GetPostSpinWaitTime() + kReadSum));
}

Step PuzzleCornucopia::Settle() {
    _machine->EndLastSpinEffect();
    _freeSpinPost->GetNode().SetActive(true);
    AudioManager::PlaySound(AudioType::CreditsRollUp);
    _freeSpinWin->StartTick(0, _winAmount, kCount);
    // The number counts for 2 seconds, but it is the end of the animation that closes the window.
    co_await _freeSpinPost->NextEvent("OnAnimationEnd");
    _freeSpinPost->GetNode().SetActive(false);
}

Step PuzzleCornucopia::PlayCoppers(const CoreCornucopia* game) {
    AudioManager::PlaySoundBGM(AudioType::M92_SmallGameBGM);
    ShowLight(Light::BonusGame);
    co_await _turnOverCopper->Play(
        game->JackpotWinType(), game->JackpotWinAmount(), _freeSpinCoinFlyEnd->WorldPosition());
    // Added only after Play has returned, so the win is not credited while the player is still
    // turning coppers.
    Controller().AddWinAmountForIndieGame(
        game->JackpotPrize(), SmallGameMomentType::Front, /*numberChange=*/true);
}

void PuzzleCornucopia::BecomeEvening(bool isEvening) {
    // Nobody waits for the fade, so the game goes on while the light changes. It runs on the
    // machine, not on this component.
    _machine->Start(FadeTo(_evening, isEvening ? 1.0f : 0.0f, kDusk));
}

void PuzzleCornucopia::ShowLight(Light light) {
    // The value of a light is its index in the list, so at most one is on. A value that matches no
    // index turns them all off.
    for (int other = 0; other < std::ssize(_circulationLights); ++other)
        _circulationLights[other]->SetActive(other == static_cast<int>(light));
}

void PuzzleCornucopia::OnFrame() {
    _gongLight->SetActive(IsGongLit());
    const bool isIncredible = Controller().GameData().WinType() == WinType::Incredible;
    // The effect waits until the reels stand, and it is hidden while the coppers are on view.
    _epicWinEffect->SetActive(
        isIncredible && _machine->AreReelsStopped() && !_turnOverCopper->GetNode().IsActive());
}

// As long as each reel that stands has brought an acorn, from the first one on.
bool PuzzleCornucopia::IsGongLit() const {
    const std::shared_ptr<CoreSpinResult>& result = Controller().GetCurSpinResult();
    const auto& reels = _machine->ReelList();
    // The gong can be lit only between the halt of the first reel and that of the last.
    if (!reels.front()->IsReelStop() || _machine->AreReelsStopped())
        return false;
    for (int reel = 0; reel < kGongReels; ++reel) {
        // A reel that still turns is passed over, so its result is not given away early. One that
        // stands must show exactly one Bonus symbol. If reel 0 has one and the others turn, the
        // gong is lit; if reel 1 then stops without one, it goes out.
        if (reels[reel]->IsReelStop() && CoreCornucopia::CountOnReel(*result, reel, SymbolType::Bonus) != 1)
            return false;
    }
    return true;
}
