/*
 * Supplies the shared props controller with bingo's names, sounds and pictures, and reports an
 * opened view to analytics.
 */
#include "activities/bingo/NewBingoActivityController.h"

#include "sdk/analytics/AnalysisManager.h"

void NewBingoActivityController::ReportOpenView(const std::string& scene) {
    AnalysisManager::Instance().TrackNewBingo("OpenView", /*data=*/nullptr, scene);
}

// The icons begin with the ball, then come booster, superball and doubleballs; propPictures keeps
// that order without the ball, which dicePicture covers.
PropsActivityController::Traits NewBingoActivityController::GetTraits() const {
    return {
        .type = ActivityType::NewBingo,
        .music = AudioType::ParkBGM,
        .board = "Active_Bingo",
        .isQueued = true,
        .dice = "BALLS",
        .superDice = "SUPER BALLS",
        .icons =
            {"img_tipsextra_ball",
             "img_tipsextra_booster",
             "img_tipsextra_superball",
             "img_tipsextra_doubleballs"},
        .dicePicture = "Images/Props/ball",
        .propPictures = {"Images/Props/booster", "Images/Props/superball", "Images/Props/doubleballs"}};
}
