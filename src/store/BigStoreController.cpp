#include "store/BigStoreController.h"

#include "ads/rules/ADSShowManager.h"
#include "config/GroupConfig.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Button.h"
#include "sdk/analytics/AnalysisManager.h"
#include "store/deals/DealManager.h"
#include "store/offers/SpecialOfferController.h"
#include "store/rules/DiscountManager.h"
#include "store/rules/StoreManager.h"

COMPONENT_TYPE(
    BigStoreController,
    FIELD(BuyPanel),
    FIELD(DealItemPanel),
    FIELD(_buyToggle),
    FIELD(_dealToggle),
    OPERATION(SwitchToBuy),
    OPERATION(SwitchToDeal))

void BigStoreController::OnStart() {
    DealManager::Instance().OnItemDataFresh.Add(this, &BigStoreController::RefershDealToggle);
    StoreManager& store = StoreManager::Instance();
    store.StartPrePurchaseEvent.Add(this, [this](const std::string&, bool) { _purchaseTry = true; });
    store.NoNetworkEvent.Add(this, [this] { _purchaseTry = true; });
}

void BigStoreController::OnEnable() {
    Start(ReportStay());
}

void BigStoreController::Show() {
    _showTime = engine::World::Current().clock.Utc();
    _purchaseTry = false;
    PopUpWithExitButton::Show();
    RefershDealToggle();
}

void BigStoreController::Hide() {
    PopUpWithExitButton::Hide();
    const bool isWithoutTry = !_purchaseTry;
    if (isWithoutTry) { // told before the action can begin another visit
        StoreController::Instance().EndVisitWithoutHandle(
            (engine::World::Current().clock.Utc() - _showTime) / 1000);
    }
    if (const Callback<> action = std::exchange(_closeAction, {}))
        action();
    ADSShowManager::Instance().TryShowADS(AdMoment::InterstitialCloseStore);
    if (isWithoutTry)
        SpecialOfferController::Instance().OnCloseStore();
}

void BigStoreController::SelfClose(const Callback<>& closed) {
    PopUpWithExitButton::SelfClose(closed);
    OnBigStoreClose().Raise();
}

void BigStoreController::HideBigStoreAndDoSome(Callback<> closeAction) {
    _closeAction = std::move(closeAction);
    Close();
}

void BigStoreController::BeginVisit(OpenPos position) {
    const bool isFirst = !_openPosition;
    if (isFirst)
        _openPosition = position;
    StoreController::Instance().BeginVisit(StoreType::Start, *_openPosition, /*isReported=*/isFirst);
}

void BigStoreController::SwitchPanel(BigStorePanelType panel, int discountId) {
    const bool isDeal =
        panel == BigStorePanelType::Deal && !DealManager::Instance().GetDealItemDatas().empty();
    BuyPanel->SetActive(false); // which ends a visit for the sake of another discount
    DiscountManager::Instance().EnterBigStore(isDeal ? 0 : discountId);
    BuyPanel->SetActive(!isDeal);
    DealItemPanel->SetActive(isDeal);
    _buyToggle->interactable = isDeal;
    _dealToggle->interactable = !isDeal;
}

void BigStoreController::RefershDealToggle() {
    const bool hasDeals = !DealManager::Instance().GetDealItemDatas().empty();
    _dealToggle->GetNode().SetActive(hasDeals);
    if (!hasDeals && DealItemPanel->IsActive())
        SwitchToBuy();
}

engine::Step BigStoreController::ReportStay() {
    for (const char* key : {"T0C3", "T0C4", "T0C5"}) {
        co_await engine::Seconds(15);
        AnalysisManager::Instance().ShopStaySeconds(key);
    }
}
