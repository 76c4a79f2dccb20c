/*
 * Draws the day's mission from the event's record: the stored state picks the value, and the bar,
 * its number and the light follow from that. Nothing refreshes it by itself, so the window around
 * it calls UpdateView again when the record changes. The first such call also stores the
 * controller that OpenMissionView needs.
 */
#include "activities/props/PropsMissionTag.h"

#include "activities/props/PropsActivityController.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "framework/SimpleCountDown.h"
#include "utility/StringUtility.h"

#include <algorithm>

COMPONENT_TYPE(
    PropsMissionTag,
    FIELD(_missionCountDown),
    FIELD(_missionProgressBarImg),
    FIELD(_missionProgressText),
    FIELD(_missionIndexText),
    FIELD(_missionDescriptionText),
    FIELD(_barLight),
    FIELD(_greyBar),
    FIELD(_glowing),
    OPERATION(OpenMissionView))

void PropsMissionTag::UpdateView(PropsActivityController& controller) {
    _controller = &controller;
    const PropsActivity& activity = *controller.Activity();
    GetNode().Get<engine::Image>()->sprite = controller.GetPicture("panel");
    const PropsConfig::Mission& mission = activity.GetTodayMission();
    const auto state = static_cast<SprintState>(activity.UserData().MissionState);
    // In any state but Running the target itself is shown: with 30 stored and a target of 50 a
    // complete mission still reads 50/50. A running one is cut to the target, so 70 shows as 50/50
    // too.
    int value = mission.target;
    if (state == SprintState::Running) // else it may be complete from a day that asked for less
        value = static_cast<int>(
            std::min(activity.UserData().MissionValue, static_cast<std::uint32_t>(mission.target)));
    const float share =
        mission.target > 0 ? static_cast<float>(value) / static_cast<float>(mission.target) : 0;
    _missionProgressBarImg->fill = share;
    _missionProgressText->text = state == SprintState::Collected
        ? "COMPLETED"
        : std::to_string(value) + "/" + std::to_string(mission.target);
    _missionIndexText->text = StringUtility::ConvertNumberToOrder(mission.id + 1);
    _missionDescriptionText->text = mission.desc;
    _missionCountDown->Init(activity.GetCurrentMissionEndTimeStamp());

    const float width = _barLight->Parent()->Size().x;
    // x counts from the middle of the bar: at a share of 0.25 and a width of 200 the light stands
    // at -50.
    _barLight->SetPosition({width * (share - 0.5f), 0, 0});
    _barLight->SetActive(value > 0 && state == SprintState::Running);
    _greyBar->SetActive(state == SprintState::Collected);
    _glowing->SetActive(state == SprintState::Complete);
}

void PropsMissionTag::OpenMissionView() {
    _controller->TryPopWindow(PropsActivityController::kMission);
}
