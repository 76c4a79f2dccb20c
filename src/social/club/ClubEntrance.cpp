/*
 * Two ways into the club, one in machines and one in the lobby, both opening it through
 * ClubViewController without force. The machine's entrance shows spin progress when it is created
 * and whenever its owner asks for it. The lobby's entrance listens to the club's stage, the daily
 * bonus, the server time and the club's refresh, and all of them lead to the same Refresh.
 */
#include "social/club/ClubEntrance.h"

#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "events/SocialEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "machine/MachineController.h"
#include "sdk/analytics/AnalysisManager.h"
#include "social/club/ClubViewController.h"
#include "social/rules/ClubManager.h"
#include "ui/windows/CommonTipsController.h"

COMPONENT_TYPE(
    ClubEntrance, FIELD(_progressBar), FIELD(_progressText), FIELD(_addPointsNumber), OPERATION(OnClick))
COMPONENT_TYPE(
    ClubEntranceLobby,
    FIELD(NormalEntrance),
    FIELD(DisableEntrance),
    FIELD(RedDot),
    OPERATION(OnNormalClick),
    OPERATION(OnDisableClick))

void ClubEntrance::UpdateSpinProgress() {
    int maximum = 0;
    const int spins = ClubManager::Instance().GetProgressByWay(GetPointsWay::Spin, maximum);
    // A maximum of 0 leaves the bar empty rather than dividing by it. With 30 of 120 spins it is
    // 0.25, and more spins than the maximum stop at 1.
    _progressBar->fill =
        maximum > 0 ? std::min(static_cast<float>(spins) / static_cast<float>(maximum), 1.0f) : 0;
    _progressText->text = std::to_string(spins) + "/" + std::to_string(maximum);
}

// The plus sign is fixed, so this is meant for positive amounts.
void ClubEntrance::ShowAddPoints(int points) {
    engine::Node& number = _addPointsNumber->GetNode();
    _addPointsNumber->text = "+" + std::to_string(points);
    number.SetActive(false); // its clip begins anew
    number.SetActive(true);
}

void ClubEntrance::OnClick() {
    // In any other state of the machine the click is dropped, and no entry is reported.
    const MachineState state = MachineController::Instance().State;
    if (state != MachineState::Idle && state != MachineState::Spinning)
        return;
    ClubViewController::Instance().OpenClubSystem(/*forceToOpen=*/false);
    AnalysisManager::Instance().EnterClub("Mahcine");
}

void ClubEntranceLobby::OnStart() {
    TovrelEventManager::instance().AddListener(this, &ClubEntranceLobby::OnStageChange);
    ClubViewController::Instance().OnClubDailyBonusStateChange.Add(this, &ClubEntranceLobby::Refresh);
    NetworkTimeHelper::Instance().ServerTimeStartGottenEvent.Add(this, &ClubEntranceLobby::Refresh);
    ClubManager::Instance().OnRefershClub.Add(this, &ClubEntranceLobby::Refresh);
    // The events tell only of changes, so the first state has to be read here.
    Refresh();
}

void ClubEntranceLobby::Refresh() {
    const bool isOpen = ClubManager::IsRightTime();
    NormalEntrance->SetActive(isOpen);
    DisableEntrance->SetActive(!isOpen);
    RedDot->SetActive(ClubManager::Instance().CanCheckInDaily());
}

void ClubEntranceLobby::OnNormalClick() {
    ClubViewController::Instance().OpenClubSystem(/*forceToOpen=*/false);
    AnalysisManager& analysis = AnalysisManager::Instance();
    analysis.OnMainMapItemClick(MainMapItemType::Type_Club);
    analysis.EnterClub("Lobby");
}

void ClubEntranceLobby::OnDisableClick() {
    // The flag is set only by a click during a request. The first such click reads "Synchronizing
    // time ..."; the next gets the network text, even if the request is still running. A click
    // while nothing is being asked gets that text too and leaves the flag alone.
    const bool isAsking = NetworkTimeHelper::Instance().IsGettingServerTime();
    CommonTipsController::Instance().ShowTips(
        isAsking && !std::exchange(_showSyncTime, true)
            ? "Synchronizing time ..."
            : "Can not get correct time!\n"
              "<color=#FF0000>The club will no longer be valid.</color>\n"
              "Please check your network.");
}
