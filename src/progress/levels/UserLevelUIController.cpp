/*
 * Keeps the level display up to date and announces new levels. In each frame OnFrame moves the
 * shown experience, _upupNum, toward the real amount and derives bar, particle and text from it.
 * Apart from that, a level-up event fills the texts of the effect and, if no window is going to
 * announce the level, starts ShowLevelUp as a step that runs over many frames.
 */
#include "progress/levels/UserLevelUIController.h"

#include "config/UserLevelConfig.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "events/ProgressEvents.h"
#include "framework/TovrelEventManager.h"
#include "progress/rules/UserLevelSystem.h"
#include "progress/vip/VipMachineUnlockNotifyUiController.h"
#include "ui/audio/AudioManager.h"
#include "ui/widgets/ImageBar.h"
#include "ui/windows/PopWindowManager.h"
#include "userdata/LevelData.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(
    UserLevelUIController,
    FIELD(Ibar),
    FIELD(BarParticle),
    FIELD(LevelText),
    FIELD(ExpText),
    FIELD(LevelUpEffect),
    FIELD(NewLevelText),
    FIELD(CoinsNum),
    FIELD(ShowTime),
    FIELD(StayTime),
    FIELD(XPBarAddSpeed))

namespace {

constexpr float kCountSeconds = 1;
constexpr std::int64_t kShortFrom = 10'000'000; // the bar has no room for more digits; ExpInfo has them all

} // namespace

void UserLevelUIController::OnStart() {
    // Begins at the present amount, so that the bar doesn't fill up from zero when the display
    // appears.
    _upupNum = UserLevelSystem::Instance().CurrUserLevelData().LevelPoint;
    LevelUpEffect->SetActive(false);
    TovrelEventManager::instance().AddListener(this, &UserLevelUIController::UserLevelUpMessageProcess);
    TovrelEventManager::instance().AddListener(this, &UserLevelUIController::OnVipLevelup);
}

void UserLevelUIController::UserLevelUpMessageProcess(const UserLevelUpEvent& event) {
    const auto credits = static_cast<std::uint64_t>(event.CurrLevelConfigData->LevelUpBonusCredits);
    NewLevelText->text = std::to_string(event.CurrLevelConfigData->Level);
    CoinsNum->text = "+" + StringUtility::ConvertDigitalULongToString(credits);
    if (const PopWindowManager* windows = PopWindowManager::Instance(); windows && windows->WillPopLevelUp())
        return;
    TovrelEventManager::instance().Raise(CoinTextTickEvent{kCountSeconds, -1});
    // An active node means that ShowLevelUp is still running. A second run would fight over scale
    // and alpha; the texts set above already show the newer level in the running one.
    if (LevelUpEffect->IsActive())
        return;
    AudioManager::PlaySound(AudioType::LevelUp);
    Start(ShowLevelUp());
}

void UserLevelUIController::OnVipLevelup(const VipLevelupEvent& event) {
    VipMachineUnlockNotifyUiController::HandleVipLvUp(event.CurLevel);
}

Step UserLevelUIController::ShowLevelUp() {
    LevelUpEffect->SetActive(true);
    LevelUpEffect->alpha = 0;
    LevelUpEffect->SetScale({0.6f, 0.6f, 1});
    // Started without waiting, so that it runs alongside the fade below, which takes equally long.
    // With the default times the whole effect lasts 0.25 + 2.2 + 0.25 = 2.7 seconds.
    Start(ScaleTo(LevelUpEffect, {1, 1, 1}, ShowTime, Ease::OutBack));
    co_await FadeTo(LevelUpEffect, 1, ShowTime);
    co_await Seconds(StayTime);
    co_await FadeTo(LevelUpEffect, 0, ShowTime);
    LevelUpEffect->SetActive(false);
}

// At the end of what the bar shows.
void UserLevelUIController::ShowBarParticle(float share) {
    const Node& bar = Ibar->GetNode();
    BarParticle->SetActive(share > 0);
    // The offset counts from the middle of the bar: at a width of 200, a share of 0.75 lies 50 to
    // the right and a share of 0.25 lies 50 to the left.
    BarParticle->SetPosition(bar.GetPlace().position + Vec3{(share - 0.5f) * bar.Size().x, 0, 0});
}

void UserLevelUIController::OnFrame() {
    const UserLevelSystem& levels = UserLevelSystem::Instance();
    const std::int64_t requiredXP = levels.NextUserLevelConfigData().RequiredXP;
    const auto needed = static_cast<float>(requiredXP);
    const float growth = XPBarAddSpeed * needed * static_cast<float>(World::Current().clock.Delta());
    // With 1000 points needed, a speed of 1 and a frame of 0.02 seconds, the bar gains at most 20
    // points. The minimum stops it at the real amount, and also takes it down at once when that
    // amount has dropped below what is shown.
    _upupNum = std::min(_upupNum + growth, levels.CurrUserLevelData().LevelPoint);
    Ibar->ChangeBarState(needed, _upupNum);
    ShowBarParticle(_upupNum / needed);
    LevelText->text = std::to_string(levels.Level());
    // The required amount decides for both numbers, so they share one style: 9,999,999 is still
    // written in full, 10,000,000 is shortened.
    const auto write = requiredXP < kShortFrom ? StringUtility::FormatNumberStringWithComma
                                               : StringUtility::FormatNumberToKMB;
    ExpText->text =
        write(static_cast<std::uint64_t>(_upupNum)) + " / " + write(static_cast<std::uint64_t>(requiredXP));
}
