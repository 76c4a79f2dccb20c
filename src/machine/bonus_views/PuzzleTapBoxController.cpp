/*
 * Runs a picking game from its board to its payment. Each touch fetches the next ratio from the
 * core game, so the touched box decides where a prize is shown but not which it is. The loop in
 * Play ends when the core game does; then come the result board and the payment. The steps around
 * and inside the loop are virtual, so that a variant can replace one and keep the rest.
 */
#include "machine/bonus_views/PuzzleTapBoxController.h"

#include "config/LocalizationConfig.h"
#include "core/features/CoreTapBox.h"
#include "core/spin/SmallGameConfigs.h"
#include "engine/view/Text.h"
#include "machine/MachineController.h"
#include "machine/bonus_views/PuzzleTapBoxChar.h"
#include "machine/bonus_views/PuzzleTapBoxPlayBoard.h"
#include "machine/bonus_views/PuzzleTapBoxResultBoard.h"
#include "sdk/analytics/AnalysisManager.h"
#include "ui/audio/AudioManager.h"
#include "utility/NumberText.h"

using namespace engine;

COMPONENT_TYPE(PuzzleTapBoxController, FIELD(_desText), FIELD(_success), FIELD(_fail))

void PuzzleTapBoxController::Init(PuzzleMachine&) {
    const MachineController& controller = MachineController::Instance();
    const auto* config = controller.MachineConfig().GetSmallGameConfig<TapBoxConfig>(SmallGameState::TapBox);
    // The text names one ratio, the last in the list, so the config has to end with the highest.
    _desText->text = LocalizationConfig::Instance().GetValue(
        "tapbox_" + controller.Name(), NumberText::Write(config->TapBoxWinRatios.back()));
}

Step PuzzleTapBoxController::Play(CoreSmallGameBase* core, std::uint64_t bet, Ref<PuzzleMachine>) {
    // Set before the first step, since Answer, Pay and Game() all read it.
    _game = dynamic_cast<CoreTapBox*>(core);
    PrepareBoard(bet);
    co_await BeginPlay();
    BeginChoices();
    while (!_game->IsEnd()) {
        co_await Choose();
        co_await Answer(Chosen());
    }
    EndChoices();
    co_await EndPlay();
    const std::uint64_t win = _game->GetWinAmout(bet);
    co_await Result().Show(bet, NumberText::Write(_game->TotalWinRatio()), win);
    AudioManager::PlaySoundBGM(AudioType::None); // some boards have their own
    co_await Pay(win);
}

Step PuzzleTapBoxController::BeginPlay() {
    co_await Enter();
    AudioManager::PlaySound(AudioType::M40_TapBoxPrologue);
}

Step PuzzleTapBoxController::Answer(Ref<PuzzleTapBoxChar> chosen) {
    const float ratio = _game->FetchWinRatio();
    AudioManager::PlaySound(ratio > 0 ? _success : _fail);
    chosen->Open(ratio);
    // One clip, two waits: the prize leaves for the board when the clip shows it, and the loop
    // goes on to the next touch only when the clip reports its end. A ratio of 0 skips what lies
    // between them.
    co_await Until([chosen] { return chosen->IsPrizeShown(); });
    if (ratio > 0) {
        Board().Add(chosen->GetNode(), NumberText::Write(_game->CurWinRatio()));
        Celebrate(ratio);
    }
    co_await Until([chosen] { return chosen->IsAnswered(); });
}

Step PuzzleTapBoxController::EndPlay() {
    co_return;
}

Step PuzzleTapBoxController::Pay(std::uint64_t win) {
    AnalysisManager::Instance().SendTapBox(win, _game->GetRatioCustomData(","));
    co_await Leave(win, _game->PrizeMoment());
}
