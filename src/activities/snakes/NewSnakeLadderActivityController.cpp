#include "activities/snakes/NewSnakeLadderActivityController.h"

PropsActivityController::Traits NewSnakeLadderActivityController::GetTraits() const {
    return {
        .type = ActivityType::NewSnakeLadder,
        .music = AudioType::DiceBGM,
        .board = "Active_ChessBoard",
        .isQueued = false,
        .dice = "DICES",
        .superDice = "SUPER DICES",
        .icons =
            {"img_tipsextra_dice",
             "img_tipsextra_booster",
             "img_tipsextra_superdice",
             "img_tipsextra_rmsnakes"},
        .props = {"Images/Icons/experience", "Images/Icons/star", "Images/Icons/like"}};
}
