#include "activities/double_special_win/DoubleSpecialWinViews.h"

#include "activities/double_special_win/rules/DoubleSpecialWinActivity.h"
#include "engine/core/Node.h"
#include "framework/SimpleCountDown.h"
#include "store/StoreController.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/WindowManager.h"

COMPONENT_TYPE(
    DoubleSpecialWinTag, FIELD(activeGob), FIELD(inActiveGob), FIELD(countDowns), OPERATION(GoToBigStore))
COMPONENT_TYPE(DoubleSpecialWinStoreBackGround, FIELD(countDown), FIELD(obj))

void DoubleSpecialWinTag::RefreshActiveState(DoubleSpecialWinBuff state, std::uint64_t endTime) {
    const bool isBought = state == DoubleSpecialWinBuff::Valid;
    GetNode().SetActive(
        (isBought || state == DoubleSpecialWinBuff::CanAdd) && ScenesController::Instance().IsInGameScene());
    activeGob->SetActive(isBought);
    inActiveGob->SetActive(!isBought);
    for (const auto& countDown : countDowns)
        countDown->Init(endTime);
}

void DoubleSpecialWinTag::GoToBigStore() {
    WindowManager::Instance().ClearAllWindows();
    StoreController::Instance().TryShowBigStore();
}

void DoubleSpecialWinStoreBackGround::Refresh(bool isForSale, std::uint64_t endTime) {
    countDown->Init(endTime);
    obj->SetActive(isForSale);
}
