#include "social/club/ClubViewController.h"

#include "engine/core/Node.h"
#include "framework/StartOfDayCountDown.h"
#include "social/club/ClubSystemView.h"
#include "social/rules/ClubManager.h"
#include "ui/windows/PopWindowManager.h"

void ClubViewController::Init() {
    StartOfDayCountDown::Instance().onStartOfDay.Add(this, [this] { OnClubDailyBonusStateChange.Raise(); });
}

void ClubViewController::OpenClubSystem(bool forceToOpen) {
    if (_openedClub || !ClubManager::IsRightTime())
        return;
    if (engine::Node* window = PopWindowManager::Instance()->TryPopWindow("Map/ClubSystem/ClubSystemView"))
        window->Get<ClubSystemView>()->OpenWindow(forceToOpen);
}

bool ClubViewController::CloseClubView() {
    if (!_openedClub)
        return false;
    _openedClub->Close();
    return true;
}

ClubSystemView* ClubViewController::OpenedClub() const {
    return _openedClub;
}

void ClubViewController::SetOpenedClub(ClubSystemView* view) {
    _openedClub = view;
}

bool ClubViewController::TryCheckIn() {
    return Tell(ClubManager::Instance().TryCheckIn());
}

bool ClubViewController::TryCollectDailyBonus() {
    return Tell(ClubManager::Instance().TryCollectDailyBonus());
}

bool ClubViewController::TryCollectDailyBonusById(int index) {
    return Tell(ClubManager::Instance().TryCollectDailyBonus(index));
}

bool ClubViewController::Tell(bool hasChanged) {
    if (hasChanged)
        OnClubDailyBonusStateChange.Raise();
    return hasChanged;
}
