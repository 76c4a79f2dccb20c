/*
 * Stages the game of safes on top of PuzzleTapBoxController: music and entry before it, a closing
 * effect after it, and suspense for the last doors. For these, Answer starts HoldBreath beside the
 * base class's own handling; it darkens everything but the chosen safe until that one reports that
 * it is unlocked.
 */
#include "machine/bonus_views/PuzzleMoneyBagsView.h"

#include "core/features/CoreTapBox.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "machine/bonus_views/PuzzleMoneyBagsModel.h"
#include "ui/audio/AudioManager.h"

using namespace engine;

COMPONENT_TYPE(PuzzleMoneyBagsView, FIELD(_surroundings), FIELD(_allOpened))

namespace {

constexpr int kLastDoors = 4; // those that are opened in suspense
constexpr float kDark = 0.35f, kDarken = 0.3f;

} // namespace

Step PuzzleMoneyBagsView::BeginPlay() {
    _allOpened->GetNode().SetActive(false);
    AudioManager::PlaySound(AudioType::M73_TipSmallGame);
    co_await Enter();
    AudioManager::PlaySoundBGM(AudioType::M73_MoneyBagsBGM);
}

Step PuzzleMoneyBagsView::Answer(Ref<PuzzleTapBoxChar> chosen) {
    const auto closed = std::ranges::count_if(CharList(), [](const auto& safe) { return safe->CanClick(); });
    // Not awaited, because it lasts until the chosen door is unlocked, while the base class has to
    // go on with the answer.
    if (closed <= kLastDoors)
        Start(HoldBreath(Ref(dynamic_cast<PuzzleMoneyBagsModel*>(chosen.Get()))));
    co_await PuzzleTapBoxController::Answer(chosen);
}

// Only the chosen safe stays in the light until its door opens.
Step PuzzleMoneyBagsView::HoldBreath(Ref<PuzzleMoneyBagsModel> chosen) {
    // Has to come before the safe is opened, since TurnWheel chooses its clip by this flag when it
    // starts.
    chosen->TurnSlowly();
    AudioManager::PlaySound(AudioType::HypeSpin, /*loop=*/true);
    co_await DarkenOthers(chosen, 1, kDark);
    co_await Until([chosen] { return chosen->IsUnlocked(); });
    AudioManager::StopSound(AudioType::HypeSpin);
    co_await DarkenOthers(chosen, kDark, 1);
}

Step PuzzleMoneyBagsView::DarkenOthers(Ref<PuzzleMoneyBagsModel> chosen, float from, float to) {
    co_await Tween(kDarken, Ease::InOutSine, [this, chosen, from, to](float share) {
        // Halfway into the dark this gives 1 + (0.35 - 1) * 0.5 = 0.675. The way back uses the
        // same formula with the ends swapped.
        const float brightness = from + (to - from) * share;
        _surroundings->brightness = brightness;
        for (const auto& safe : CharList()) {
            if (safe.Get() != chosen.Get())
                safe->GetNode().brightness = brightness;
        }
    });
}

Step PuzzleMoneyBagsView::EndPlay() {
    // An empty safe ends the game, so a last ratio above 0 means that none was hit. At least one
    // safe must have been opened.
    if (Game().WinRatios().back() > 0) {
        _allOpened->GetNode().SetActive(true);
        AudioManager::PlaySound(AudioType::WinRingBig);
        co_await _allOpened->NextEvent("OnAnimationEnd");
    }
    AudioManager::PlaySound(AudioType::M73_Settle);
}
