#include "activities/windows/ActivityPopViews.h"

#include "missions/MissionController.h"
#include "store/StoreController.h"
#include "store/piggy_banks/NewPiggyBankWindow.h"
#include "store/rules/DiscountManager.h"
#include "ui/windows/PopWindowManager.h"

COMPONENT_TYPE(ActivityPopView, OPERATION(OnGotoClick))
COMPONENT_TYPE(DiscountPopView)
COMPONENT_TYPE(SystemDiscountPopView)
COMPONENT_TYPE(PiggyBankPopView)
COMPONENT_TYPE(GotoMachinePopView)
COMPONENT_TYPE(CollectCardsPopView)
COMPONENT_TYPE(MissionPopView)
COMPONENT_TYPE(NoGotoPopView)
COMPONENT_TYPE(DoubleHourBonusUiController)

void ActivityPopView::OnGotoClick() {
    WindowManager::Instance().ClearAllWindows();
    Goto();
}

void DiscountPopView::Goto() {
    StoreController::Instance().TryShowBigStore();
}

void SystemDiscountPopView::Goto() {
    StoreController::Instance().TryShowBigStore(
        BigStorePanelType::Buy, DiscountManager::Instance().GetEventDiscountId());
}

void PiggyBankPopView::Goto() {
    NewPiggyBankUIController::TryShowNewPiggyBankWindow(/*forceToOpen=*/true);
}

void CollectCardsPopView::Goto() {
    PopWindowManager::Instance()->TryPopCollectCard();
}

void MissionPopView::Goto() {
    MissionController::Instance().PopMissionWindow(MissionFreshType::Daily);
}
