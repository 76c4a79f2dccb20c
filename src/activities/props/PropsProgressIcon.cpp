#include "activities/props/PropsProgressIcon.h"

#include "activities/props/PropsActivityController.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"

COMPONENT_TYPE(
    PropsProgressIcon,
    FIELD(_progressBarImgs),
    FIELD(_progressBarTexts),
    FIELD(_diceTexts),
    OPERATION(OpenPrimaryView))

void PropsProgressIcon::UpdateView(const PropsActivity& activity) {
    const int permill = activity.UserData().DiceProgressPermill;
    for (engine::Image* bar : _progressBarImgs)
        bar->fill = static_cast<float>(permill) / PropsActivity::kFullBar;
    for (engine::Text* text : _progressBarTexts)
        text->text = std::to_string(permill / 10) + "%";
    for (engine::Text* text : _diceTexts)
        text->text = std::to_string(activity.UserData().DiceNum);
}

void PropsProgressIcon::OpenPrimaryView() {
    if (PropsActivityController* controller = PropsActivityController::Current()) {
        controller->ReportOpenView("Game");
        controller->TryEnter(/*directlyToBoard=*/true);
    }
}
