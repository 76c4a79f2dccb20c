/*
 * Tries the player's mail program first and falls back on the game's own form. Nothing reports
 * whether a mail program has opened, so a pause of the game is taken as the sign: OnPause then
 * stops the waiting form.
 */
#include "lobby/feedback/FeedBackMail.h"

#include "config/MapSettingConfig.h"
#include "engine/core/World.h"
#include "machine/MachineController.h"
#include "net/SendMessageNetWork.h"
#include "ui/scenes/GameCycleListener.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/UIManager.h"
#include "utility/RegexUtility.h"

namespace {

constexpr double kPatience = 3; // seconds in which a mail program takes the game's place, if there is one

} // namespace

FeedBackMail::FeedBackMail() {
    GameCycleListener::Instance().Event_GamePause.Add(this, &FeedBackMail::OnPause);
}

void FeedBackMail::Write() {
    // A second call drops the wait of the first, so two quick taps don't open the form twice.
    _steps.StopAll();
    if (WakeUpMobileEmail())
        _steps.Start(OpenFormLater());
    else
        UIManager::Instance().OpenFeedBackUI();
}

bool FeedBackMail::WakeUpMobileEmail() {
    const std::string address = MapSettingConfig::Instance().Read("FeedBackAddress");
    if (!RegexUtility::MatchEmail(address))
        return false;
    // The link names the machine only in a game scene; elsewhere the name is empty.
    const bool isPlaying = ScenesController::Instance().IsInGameScene();
    engine::World::Current().application.onOpenPage.Raise(
        SendMessageNetWork::GetMailLink(address, isPlaying ? MachineController::Instance().Name() : ""));
    return true;
}

engine::Step FeedBackMail::OpenFormLater() {
    co_await engine::Seconds(kPatience);
    UIManager::Instance().OpenFeedBackUI();
}

void FeedBackMail::OnPause(bool isAway) {
    // Coming back needs no step: going away has already stopped the form.
    if (isAway)
        _steps.StopAll();
}
