/*
 * Keeps the store buttons of the bars in step with DealManager's list. The countdown shows the
 * deal that GetFirstCountDownDeal picks, or the title if there is none. The other component shows
 * the deals button while the list has entries, and changes the buy button's face with the Discount
 * activity.
 */
#include "store/deals/DealTopBarCountDown.h"

#include "activities/rules/ActivityManager.h"
#include "engine/core/Node.h"
#include "events/ActivityEvents.h"
#include "events/StoreEvents.h"
#include "framework/TovrelEventManager.h"
#include "store/deals/DealManager.h"

COMPONENT_TYPE(DealTopBarCountDown, FIELD(_countDownGob), FIELD(_title))
COMPONENT_TYPE(BuyButtonFrameChange, FIELD(DealButton), FIELD(SmallBuyButton), FIELD(SmallSealButton))

void DealTopBarCountDown::OnStart() {
    DealManager::Instance().OnItemDataFresh.Add(this, &DealTopBarCountDown::RefreshDeal);
}

void DealTopBarCountDown::RefreshDeal() {
    // The pointer leads into the manager's list and is not kept, since the next list makes it
    // invalid.
    const DealItemDataBase* deal = DealManager::Instance().GetFirstCountDownDeal();
    _countDownGob->SetActive(deal);
    _title->SetActive(!deal);
    if (deal) // its end makes the list anew, and the next one comes
        Init(deal->endTime, {}, [] { TovrelEventManager::instance().Raise(DealDataChangeEvent()); });
}

void BuyButtonFrameChange::OnStart() {
    DealManager::Instance().OnItemDataFresh.Add(this, &BuyButtonFrameChange::Refresh);
    TovrelEventManager::instance().AddListener(this, &BuyButtonFrameChange::OnActivityStateChange);
    // The list may have been made before this listener was added, so the first state is fetched
    // here.
    Refresh();
}

void BuyButtonFrameChange::Refresh() {
    DealButton->SetActive(!DealManager::Instance().GetDealItemDatas().empty());
    const bool isSale = ActivityManager::Instance().GetOpenedActivity(ActivityType::Discount);
    SmallBuyButton->SetActive(!isSale);
    SmallSealButton->SetActive(isSale);
}
