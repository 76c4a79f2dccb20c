#include "store/deals/DealTopBarCountDown.h"

#include "engine/core/Node.h"
#include "events/StoreEvents.h"
#include "framework/TovrelEventManager.h"
#include "store/deals/DealManager.h"

COMPONENT_TYPE(DealTopBarCountDown, FIELD(_countDownGob), FIELD(_title))
COMPONENT_TYPE(BuyButtonFrameChange, FIELD(DealButton))

void DealTopBarCountDown::OnStart() {
    DealManager::Instance().OnItemDataFresh.Add(this, &DealTopBarCountDown::RefreshDeal);
}

void DealTopBarCountDown::RefreshDeal() {
    const DealItemDataBase* deal = DealManager::Instance().GetFirstCountDownDeal();
    _countDownGob->SetActive(deal);
    _title->SetActive(!deal);
    if (deal) // its end makes the list anew, and the next one comes
        Init(deal->endTime, {}, [] { TovrelEventManager::instance().Raise(DealDataChangeEvent()); });
}

void BuyButtonFrameChange::OnStart() {
    DealManager::Instance().OnItemDataFresh.Add(this, &BuyButtonFrameChange::Refresh);
    Refresh();
}

void BuyButtonFrameChange::Refresh() {
    DealButton->SetActive(!DealManager::Instance().GetDealItemDatas().empty());
}
