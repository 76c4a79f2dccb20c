#include "machine/bonus_views/PuzzleLuckyRatioRollReelView.h"

#include "core/features/CoreNinelineLuckyRatio.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Text.h"
#include "ui/audio/AudioManager.h"
#include "utility/RandomUtility.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(
    PuzzleLuckyRatioRollReelView,
    FIELD(_animator),
    FIELD(_chiliReels),
    FIELD(_ratioTexts),
    FIELD(_amountTexts))

namespace {

constexpr float kMaxSpeed = 3200, kMinSpeed = 260, kAcceleration = 1700; // units a second
constexpr float kReelRollTime = 4;                                       // seconds until it may stop
constexpr float kRebound = 0.35f;

} // namespace

Step PuzzleLuckyRatioRollReelView::Play(CoreSmallGameBase* core, std::uint64_t bet, Ref<PuzzleMachine>) {
    _game = static_cast<const CoreNinelineLuckyRatio*>(core);
    _amount = bet * static_cast<std::uint64_t>(_game->BonusBetSymbolsRatio());
    RefreshText(0, 1);
    RefreshText(1, 1 + RandomUtility::RandomIndexWithoutRandomGenerator(_game->LuckyRatio()));
    PlaceCells(0);
    GetNode().SetActive(true);
    AudioManager::PlaySound(AudioType::M75_ChiliTip);
    co_await _animator->NextEvent("OnAnimationEnd");

    AudioManager::PlaySoundBGM(AudioType::M75_ChiliBgm);
    AudioManager::PlaySound(AudioType::M75_ChiliReel, /*loop=*/true);
    co_await Roll();
    AudioManager::StopSound(AudioType::M75_ChiliReel);
    AudioManager::PlaySound(AudioType::M75_DoubleBonus);
    _animator->SetTrigger("Stop");
    co_await _animator->NextEvent("OnAnimationEnd");
    AudioManager::PlaySoundBGM(AudioType::None);
    GetNode().SetActive(false);
}

// Quicker and quicker, then slower and slower. The first row that comes in after its time is the one to stop
// at.
Step PuzzleLuckyRatioRollReelView::Roll() {
    const float height = _chiliReels[0]->Size().y;
    float rolled = 0, speed = 0, time = 0;
    int top = 1, stop = 0;
    while (stop == 0 || rolled < static_cast<float>(stop) * height) {
        co_await NextFrame();
        const auto delta = static_cast<float>(World::Current().clock.Delta());
        time += delta;
        const float change = kAcceleration * delta;
        speed = time < kReelRollTime / 2 ? std::min(speed + change, kMaxSpeed)
                                         : std::max(speed - change, kMinSpeed);
        rolled += speed * delta;
        while (stop == 0 && static_cast<float>(top) * height <= rolled) {
            ++top;
            if (time >= kReelRollTime)
                stop = top;
            RefreshText(
                top,
                stop > 0 ? _game->LuckyRatioResult()
                         : 1 + RandomUtility::RandomIndexWithoutRandomGenerator(_game->LuckyRatio()));
        }
        PlaceCells(rolled);
    }
    const float rest = static_cast<float>(stop) * height;
    co_await Tween(kRebound, Ease::OutBack, [this, rolled, rest](float share) {
        PlaceCells(rolled + (rest - rolled) * share);
    });
}

void PuzzleLuckyRatioRollReelView::RefreshText(int row, int ratio) {
    const std::size_t cell = row % _chiliReels.size();
    _ratioTexts[cell]->text = "X" + std::to_string(ratio);
    _amountTexts[cell]->text = StringUtility::FormatNumberStringWithComma(_amount * ratio);
}

void PuzzleLuckyRatioRollReelView::PlaceCells(float rolled) {
    const float height = _chiliReels[0]->Size().y;
    const int lowest = static_cast<int>(rolled / height);
    for (int row = lowest; row < lowest + std::ssize(_chiliReels); ++row)
        _chiliReels[row % _chiliReels.size()]->SetLocalPosition(
            {0, static_cast<float>(row) * height - rolled});
}
