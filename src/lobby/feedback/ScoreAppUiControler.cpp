/*
 * Rewards the player for a visit to the store's page. JumpToStoreScorePage opens the page and
 * notes the trip; the reward waits for OnPause to report the return.
 */
#include "lobby/feedback/ScoreAppUiControler.h"

#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Text.h"
#include "lobby/rules/ScoreAppSystem.h"
#include "net/ServerConfig.h"
#include "ui/effects/GetCredits.h"
#include "ui/scenes/GameCycleListener.h"
#include "ui/widgets/PanelCloser.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(
    ScoreAppUiControler,
    FIELD(FreeCreditsCount),
    FIELD(_panelCloser),
    FIELD(_panel),
    OPERATION(JumpToStoreScorePage))

void ScoreAppUiControler::OnCreate() {
    GameCycleListener::Instance().Event_GamePause.Add(this, &ScoreAppUiControler::OnPause);
}

void ScoreAppUiControler::Show() {
    FreeCreditsCount->text =
        StringUtility::FormatNumberString(ScoreAppSystem::Reward(), /*addComma=*/true, /*useMillion=*/true);
    // Forgets a trip from an earlier showing, so an unrelated pause doesn't pay.
    _pauseByMe = false;
    _panel->SetActive(true);
    PopUpWithExitButton::Show();
}

void ScoreAppUiControler::JumpToStoreScorePage() {
    engine::World::Current().application.onOpenPage.Raise(ServerConfig::GoogleStoreScorePageUrl());
    _pauseByMe = true;
}

void ScoreAppUiControler::OnPause(bool isAway) {
    // The order matters: leaving ends the test early and keeps the flag, and the first return
    // clears it, so a later one pays nothing.
    if (isAway || !std::exchange(_pauseByMe, false))
        return;
    ScoreAppSystem::Instance().UserScoredApp();
    GetCredits::Instance().PlayGetCreditEffect();
    Close();
}

void ScoreAppUiControler::SelfClose(const Callback<>& closed) {
    // The panel closes first, and the window itself follows in the callback. The lambda keeps its
    // own copy of closed, since the reference may not last that long.
    _panelCloser->Close(_panel, [this, closed] { PopUpWithExitButton::SelfClose(closed); });
    ScoreAppSystem::Instance().SetClosePageTime();
}
