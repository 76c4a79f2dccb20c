#include "activities/snakes/NewSnakeLadderActivityController.h"

#include "activities/rules/ActivityManager.h"
#include "activities/snakes/rules/NewSnakeLadderActivity.h"
#include "sdk/analytics/AnalysisManager.h"

void NewSnakeLadderActivityController::ReportCancelAutoPopSpinRuler() {
    AnalysisManager::Instance().TrackNewSnakeLadder("CancelAutoPopSpinRuler", /*data=*/nullptr, {});
}

void NewSnakeLadderActivityController::ReportPrimaryView() {
    AnalysisManager::Instance().TrackNewSnakeLadder(
        "ShowActivityView", &ActivityManager::Opened<NewSnakeLadderActivity>()->UserData());
}

PropsActivityController::Traits NewSnakeLadderActivityController::GetTraits() const {
    return {
        .type = ActivityType::NewSnakeLadder,
        .music = AudioType::DiceBGM,
        .board = "Active_ChessBoard",
        .isQueued = false,
        .dice = "DICE",
        .superDice = "SUPER DICE",
        .icons =
            {"img_tipsextra_dice",
             "img_tipsextra_booster",
             "img_tipsextra_superdice",
             "img_tipsextra_rmsnakes"},
        .dicePicture = "Images/Props/die",
        .propPictures = {"Images/Props/booster", "Images/Props/superdice", "Images/Props/rmsnakes"}};
}
