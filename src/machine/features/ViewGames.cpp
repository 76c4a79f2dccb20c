#include "machine/features/ViewGames.h"

#include "core/features/CoreSmallGameController.h"
#include "core/spin/CoreUtility.h"
#include "events/CreditsEvents.h"
#include "framework/TovrelEventManager.h"
#include "machine/GameData.h"
#include "machine/PuzzleMachine.h"
#include "machine/bonus_views/BonusView.h"
#include "machine/collecting/SliderControllerBase.h"
#include "machine/features/TriggerSymbols.h"
#include "machine/presentation/BackgroundEffects.h"
#include "machine/presentation/PuzzleEffect.h"
#include "machine/symbols/PuzzleReelFrame.h"
#include "sdk/analytics/AnalysisManager.h"
#include "ui/audio/AudioManager.h"

using namespace engine;

namespace {

constexpr float kPause = 0.5f, kFadeOfMusic = 0.2f, kTickOfCredits = 1;

// How its symbols lead into the game.
enum class LeadIn { None, Pause, Symbols, SymbolsStayLit };

// When the play module is asked whether the game's state ends. Each question moves it on.
enum class Question { None, InStage, AfterStage };

struct ViewGame {
    SmallGameState game;
    TapBoxPuzzleType board = TapBoxPuzzleType::None; // of TapBox
    AudioType sound = AudioType::None;
    LeadIn leadIn = LeadIn::None;
    AudioType music = AudioType::None; // until the end; views may also bring their own
    PrizeRule prize = {};
    Question question = Question::AfterStage;
};

using enum PrizeRule::Moment;

constexpr ViewGame kGames[] = {
    {.game = SmallGameState::Wheel,
     .sound = AudioType::FreeSpinSwitch,
     .leadIn = LeadIn::Symbols,
     .music = AudioType::DiceBGM,
     .question = Question::None}, // the next spin ends it
    {.game = SmallGameState::TapBox,
     .board = TapBoxPuzzleType::PuzzleTapBox,
     .leadIn = LeadIn::Pause,
     .music = AudioType::M40_TapBoxBGM,
     .question = Question::InStage},
    {.game = SmallGameState::TapBox,
     .board = TapBoxPuzzleType::PuzzleTapChip,
     .sound = AudioType::FreeSpinSwitch,
     .leadIn = LeadIn::Symbols,
     .music = AudioType::M20_TapChipBGM},
    {.game = SmallGameState::TapBox,
     .board = TapBoxPuzzleType::PuzzleLuckyDucky,
     .prize = {AfterView, "LuckyDucky"},
     .question = Question::InStage},
    {.game = SmallGameState::TapBox,
     .board = TapBoxPuzzleType::PuzzleMoneyBags,
     .prize = {AfterView, "MoneyBags"},
     .question = Question::InStage},
    {.game = SmallGameState::TapScroll, .sound = AudioType::FreeSpinSwitch, .leadIn = LeadIn::Symbols},
    {.game = SmallGameState::DollarRoll, .sound = AudioType::M56_Bonus, .leadIn = LeadIn::SymbolsStayLit},
    {.game = SmallGameState::DoubleDices, .sound = AudioType::M67_TrigDoubleDices, .leadIn = LeadIn::Symbols},
    {.game = SmallGameState::LuckyBucks},
    {.game = SmallGameState::NinelineLuckyRatio,
     .prize = {BeforeView, "ChiliReelRatio"},
     .question = Question::InStage},
};

MachineController& Controller() {
    return MachineController::Instance();
}

const ViewGame& FindGame(SmallGameState state) {
    const TapBoxPuzzleType board = Controller().BasicConfig().TapBoxPuzzleType;
    return *std::ranges::find_if(kGames, [&](const ViewGame& game) {
        return game.game == state && (game.board == TapBoxPuzzleType::None || game.board == board);
    });
}

Step PlayLeadIn(Ref<PuzzleMachine> machine, LeadIn leadIn) {
    if (leadIn == LeadIn::None)
        co_return;
    if (leadIn == LeadIn::SymbolsStayLit)
        LightTriggerSmallGameSymbols(*machine);
    if (leadIn == LeadIn::Symbols)
        co_await ShowTriggerSmallGameSymbolEffects(machine);
    else
        co_await Seconds(kPause);
    Controller().SpinData.IsUserTriggeredNextSpin = false; // a wish from before the game is forgotten
}

// The views of games that are paid before them count by themselves.
void PayPrize(CoreSmallGameBase& core, PrizeRule rule) {
    CoreMachine& machine = *Controller().CoreMachine();
    const std::shared_ptr<CoreSpinResult> shown = machine.SpinResult();
    const MachineTestIndieGameResult prize = core.TakePrize(machine, shown->NormalizedBetAmount());
    machine.SetSpinResult(shown); // respins that were drawn for it are still to be seen
    Controller().AddWinAmountForIndieGame(prize.WinAmount, core.PrizeMoment(), rule.when == AfterView);
    if (*rule.report)
        AnalysisManager::Instance().SendLookupGame(rule.report, prize.WinAmount, prize.CustomData);
}

// Whatever they have counted, the bar ends with what was won.
void ShowWhatWasWon() {
    GameData& data = Controller().GameData();
    data.SetWinAmount(data.WinAmount());
    TovrelEventManager::instance().Raise(CoinTextTickEvent{kTickOfCredits, -1});
}

} // namespace

Step PlayBonusView(Ref<PuzzleMachine> machine, PrizeRule prize) {
    CoreSmallGameBase* core = CoreSmallGameController::Instance().PlayedSmallGame();
    const std::uint64_t bet = CoreUtility::GetNormalizedBetAmount(
        Controller().MachineConfig(), Controller().GameData().BetAmount()); // by which prizes go
    if (prize.when == BeforeView)
        PayPrize(*core, prize);
    if (BonusView* view = machine->Views().Find(core->SmallGameState)) // else it was reported at the entrance
        co_await view->Play(core, bet, machine);
    if (prize.when == AfterView)
        PayPrize(*core, prize);
    else if (prize.when == BeforeView)
        ShowWhatWasWon();
    else
        Controller().GameData().RefreshWinType(); // from that of a single win to that of all
    AudioManager::ResumeMachineBGM();
}

Step PerformViewGame(Ref<PuzzleMachine> machine) {
    CoreSmallGameController& games = CoreSmallGameController::Instance();
    const CoreSmallGameBase& core = *games.PlayedSmallGame();
    const ViewGame& game = FindGame(core.SmallGameState);
    AudioManager::PlaySoundBGM(AudioType::None, kFadeOfMusic); // the machine holds its breath
    AudioManager::PlaySound(game.sound);
    if (core.SmallGameState == SmallGameState::Wheel)
        machine->Background().ShowBackgroundEffect(true);
    co_await PlayLeadIn(machine, game.leadIn);
    if (game.leadIn == LeadIn::Pause)
        machine->Effect().EndWinEffect(); // it comes after the win
    AudioManager::PlaySound(game.music, /*loop=*/true);
    co_await PlayBonusView(machine, game.prize);
    AudioManager::StopSound(game.music);
    if (game.question == Question::AfterStage)
        machine->AskAfterStage();
    else if (game.question == Question::InStage)
        games.CheckSwitchSmallGameState(*Controller().CoreMachine(), core.PrizeMoment());
    if (SliderControllerBase* slider = machine->ReelFrame().GetCollectSlider())
        slider->UpdateCollectNum(); // full, it had started the game
}
