/*
 * Gives the billboards their countdowns and their answers to a tap. A tap goes through OnClick,
 * which plays the sound and then calls OnBoardClick, where the kinds of board differ: they open a
 * store, a window or a tip, or raise an event for others to handle. The board of the event
 * discount also listens for the use of that discount and then removes itself.
 */
#include "activities/windows/ActivityBillboards.h"

#include "activities/rules/ActivityManager.h"
#include "events/LobbyEvents.h"
#include "framework/TovrelEventManager.h"
#include "missions/MissionController.h"
#include "missions/rules/MissionManager.h"
#include "progress/rules/UnLockSystemConfig.h"
#include "progress/rules/UnLockSystemController.h"
#include "sdk/analytics/AnalysisManager.h"
#include "store/StoreController.h"
#include "store/piggy_banks/NewPiggyBankWindow.h"
#include "store/rules/DiscountManager.h"
#include "ui/audio/AudioManager.h"
#include "ui/billboards/BillBoardManager.h"
#include "ui/widgets/MultiTextCountdown.h"
#include "ui/windows/CommonTipsController.h"

COMPONENT_TYPE(ActivityBillboard, FIELD(ActivityType), OPTIONAL(Countdown))
COMPONENT_TYPE(DiscountBillboard)
COMPONENT_TYPE(SystemDiscountBillboard)
COMPONENT_TYPE(PiggyBankBillboard)
COMPONENT_TYPE(OpenMachineBillboard)
COMPONENT_TYPE(PassBillborad, OPERATION(OnClick))
COMPONENT_TYPE(DoubleHourBonusBillboard)

void ActivityBillboard::OnStart() {
    // Boards without a countdown are allowed. The time left is asked for once, at the start.
    if (Countdown)
        Countdown->StartTimer(ActivityManager::Instance().GetActivityLastTime(ActivityType));
}

void ActivityBillboard::OnClick() {
    AudioManager::PlaySound(AudioType::Click);
    OnBoardClick();
}

void DiscountBillboard::OnBoardClick() {
    AnalysisManager::Instance().OnMainMapItemClick(MainMapItemType::Type_Store);
    StoreController::Instance().TryShowBigStore();
}

void SystemDiscountBillboard::OnStart() {
    // This OnStart stands in for the general one, so it has to call it, or the countdown wouldn't
    // start.
    ActivityBillboard::OnStart();
    DiscountManager::Instance().UseDiscountSuccess.Add(this, &SystemDiscountBillboard::OnDiscountUsed);
}

void SystemDiscountBillboard::OnDiscountUsed(const Discount& discount) {
    // Other discounts are used too and leave the board alone. Delete comes last, as the board may
    // be gone after it.
    if (discount.Id == DiscountManager::Instance().GetEventDiscountId())
        BillBoardManager::Instance().Delete(*this);
}

void SystemDiscountBillboard::OnBoardClick() {
    // The same discount that OnDiscountUsed waits for, so using the offer opened here takes the
    // board away.
    StoreController::Instance().TryShowBigStore(
        BigStorePanelType::Buy, DiscountManager::Instance().GetEventDiscountId());
}

void PiggyBankBillboard::OnBoardClick() {
    NewPiggyBankUIController::TryShowNewPiggyBankWindow(/*forceToOpen=*/true);
}

void OpenMachineBillboard::OnBoardClick() {
    // The leading :: picks the enum, since ActivityBillboard has a field of that name. If no such
    // activity is open, the tap has no effect beyond its sound.
    const ActivityBase* activity = ActivityManager::Instance().GetOpenedActivity(::ActivityType::OpenMachine);
    if (activity)
        TovrelEventManager::instance().Raise(ScrollAndClickEvent{activity->ActivityData.ActivityValue});
}

void PassBillborad::OnBoardClick() {
    const SystemUnlockHandleData* row = UnLockSystemConfig::Instance().GetData(SystemType::UnlockQuest);
    // The tip needs the row for its level: UnlockParams of 20 gives "reach level 20". Without a
    // row the tap goes on to the missions, and those open only once their manager is ready; until
    // then nothing is shown.
    if (!UnLockSystemController::Instance().IsGuidedSystem(SystemType::UnlockQuest) && row)
        CommonTipsController::Instance().ShowTips(
            "You need to reach level " + row->UnlockParams + " to unlock this event.");
    else if (MissionManager::Instance().Inited())
        MissionController::Instance().PopMissionWindow(MissionFreshType::Daily);
}
