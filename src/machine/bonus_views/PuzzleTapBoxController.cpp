#include "machine/bonus_views/PuzzleTapBoxController.h"

#include "config/LocalizationConfig.h"
#include "core/features/CoreTapBox.h"
#include "core/spin/SmallGameConfigs.h"
#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "machine/MachineController.h"
#include "machine/bonus_views/PuzzleTapBoxChar.h"
#include "machine/bonus_views/PuzzleTapBoxPlayBoard.h"
#include "machine/bonus_views/PuzzleTapBoxResultBoard.h"
#include "sdk/analytics/AnalysisManager.h"
#include "shell/audio/AudioManager.h"
#include "utility/NumberText.h"
#include "utility/RandomUtility.h"

using namespace engine;

COMPONENT_TYPE(
    PuzzleTapBoxController,
    FIELD(_playBoard),
    FIELD(_resultBoard),
    FIELD(_charList),
    FIELD(_desText),
    FIELD(_scenery),
    FIELD(_prizeEffects),
    FIELD(_success),
    FIELD(_fail))

namespace {

// Seconds between two that take their places, and the longest time in which none of them stirs.
constexpr float kEnter = 0.05f, kRest = 1.2f;

// What a prize adds to its own sound. The lowest has the first effect, and so on.
struct PrizeTier {
    float ratio;
    AudioType sound;
};
constexpr PrizeTier kPrizeTiers[] = {
    {0, AudioType::None},
    {10, AudioType::NormalHighWin},
    {50, AudioType::WinRingBig},
};

} // namespace

void PuzzleTapBoxController::Init(PuzzleMachine&) {
    const MachineController& controller = MachineController::Instance();
    const auto* config = controller.MachineConfig().GetSmallGameConfig<TapBoxConfig>(SmallGameState::TapBox);
    _desText->text = LocalizationConfig::Instance().GetValue(
        "tapbox_" + controller.Name(), NumberText::Write(config->TapBoxWinRatios.back()));
}

void PuzzleTapBoxController::OnCreate() {
    for (const auto& box : _charList)
        box->tapped.Add(this, &PuzzleTapBoxController::OnTapped);
}

Step PuzzleTapBoxController::Play(CoreSmallGameBase* core, std::uint64_t bet, Ref<PuzzleMachine>) {
    _game = dynamic_cast<CoreTapBox*>(core);
    _playBoard->Begin(bet);
    _resultBoard->Hide();
    for (const auto& box : _charList)
        box->Reset();
    co_await BeginPlay();

    StepHandle life = Start(Enliven());
    while (!_game->IsEnd()) {
        _isChoosing = true;
        co_await Until([this] { return !_isChoosing; });
        co_await Answer(_chosen);
    }
    life.Stop();

    const std::uint64_t win = _game->GetWinAmout(bet);
    _scenery->SetTrigger("End");
    co_await EndPlay();
    co_await _resultBoard->Show(bet, _game->TotalWinRatio(), win);
    co_await Pay(win);
}

Step PuzzleTapBoxController::BeginPlay() {
    co_await Enter();
    AudioManager::PlaySound(AudioType::M40_TapBoxPrologue);
}

Step PuzzleTapBoxController::Pay(std::uint64_t win) {
    AnalysisManager::Instance().SendTapBox(win, _game->GetRatioCustomData(","));
    co_await Leave(win, _game->PrizeMoment());
}

Step PuzzleTapBoxController::EndPlay() {
    co_return;
}

// One that comes during an answer is not kept for later.
void PuzzleTapBoxController::OnTapped(PuzzleTapBoxChar& tapped) {
    if (!_isChoosing || !tapped.CanClick())
        return;
    _isChoosing = false;
    _chosen = &tapped;
}

Step PuzzleTapBoxController::Answer(Ref<PuzzleTapBoxChar> chosen) {
    const float ratio = _game->FetchWinRatio();
    AudioManager::PlaySound(ratio > 0 ? _success : _fail);
    chosen->Open(ratio);
    co_await Until([chosen] { return chosen->IsPrizeShown(); });
    if (ratio > 0) {
        _playBoard->Add(chosen->GetNode(), _game->CurWinRatio());
        Celebrate(chosen->GetNode(), ratio);
    }
    co_await Until([chosen] { return chosen->IsAnswered(); });
}

void PuzzleTapBoxController::Celebrate(Node& place, float ratio) {
    for (std::size_t tier = 0; tier < std::size(kPrizeTiers) && ratio >= kPrizeTiers[tier].ratio; ++tier) {
        AudioManager::PlaySound(kPrizeTiers[tier].sound);
        Node& effect = *_prizeEffects[tier];
        effect.SetActive(false);
        effect.SetWorldPosition(place.WorldPosition());
        effect.SetActive(true);
    }
}

// They come one after the other. As long as the player thinks, now one of them stirs, now another.
Step PuzzleTapBoxController::Enliven() {
    for (const auto& box : _charList) {
        box->Enter();
        co_await Seconds(kEnter);
    }
    for (;;) {
        co_await Seconds(kRest * RandomUtility::UnseededFloat());
        const auto chosen =
            static_cast<std::size_t>(RandomUtility::UnseededFloat() * static_cast<float>(_charList.size()));
        _charList[std::min(chosen, _charList.size() - 1)]->Beckon();
    }
}
