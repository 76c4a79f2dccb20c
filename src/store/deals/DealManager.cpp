/*
 * Turns the rows of the deal table into the list of tiles that are on offer now. TryShow picks a
 * handler by the row's DealType, and the handler checks its own feature and fills in product, end
 * and tap. What passes is sorted by Order and announced through OnItemDataFresh. Init ties this to
 * the events that can change the outcome, and a change of the settings also reloads the rows and
 * asks for their pictures.
 */
#include "store/deals/DealManager.h"

#include "activities/cashback/rules/CashBackActivity.h"
#include "activities/rules/ActivityManager.h"
#include "assets/ActivityAssetManager.h"
#include "config/IAPCatalogConfig.h"
#include "events/AccountEvents.h"
#include "events/StoreEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "store/StoreController.h"
#include "store/rules/DiscountManager.h"
#include "store/rules/OneTimeOfferManager.h"
#include "store/rules/PurchaseGrants.h"
#include "store/rules/StoreManager.h"
#include "store/rules/SuperOfferManager.h"
#include "utility/NumberText.h"

namespace {

// The tap keeps its own copy of the id, since the deal is moved into the list and is gone once the
// list is made anew.
void Sell(DealItemDataBase& deal, const std::string& id) {
    deal.productId = id;
    deal.onClick = [id] { StoreManager::Instance().InitiatePurchase(id); };
}

bool ShowOneTimeOffer(DealItemDataBase& deal) {
    OneTimeOfferManager& offer = OneTimeOfferManager::Instance();
    if (!offer.CheckShowConditions(OneTimeOfferManager::ShowPosition::Deal))
        return false;
    // Takes the place of the row's EndDate. TryShow compares the end after the handler has run, so
    // this is the one that counts.
    deal.endTime = offer.EndShowTime();
    Sell(deal, offer.GetId());
    return true;
}

bool ShowSuperOffer(DealItemDataBase& deal) {
    if (!SuperOfferManager::CheckBaseConditions())
        return false;
    Sell(deal, SuperOfferManager::GetProductID());
    return true;
}

bool ShowCashBack(DealItemDataBase& deal) {
    const auto* event = ActivityManager::Opened<CashBackActivity>();
    // The row has to name the very product that the open event sells, and a player who has paid no
    // longer sees it.
    if (!event || event->ProductId() != deal.Data.Parameter || CashBackActivity::IsPayed())
        return false;
    deal.endTime = static_cast<std::uint64_t>(event->ActivityData.EndDate);
    Sell(deal, event->ProductId());
    return true;
}

bool ShowProduct(DealItemDataBase& deal) {
    const std::string& id = deal.Data.Parameter;
    const IAPCatalogData* product = IAPCatalogConfig::Instance().FindIAPItemByID(id);
    // A product that the catalog lacks, or for which no grant is found, is not offered.
    if (!product || !FindPurchaseGrant(*product))
        return false;
    deal.productId = id;
    // Unlike the tap made by Sell, this one asks for the store's Buy panel before the purchase
    // begins.
    deal.onClick = [id] {
        StoreController::Instance().TrySwitchBigStore(BigStorePanelType::Buy);
        StoreManager::Instance().InitiatePurchase(id);
    };
    return true;
}

bool ShowDiscount(DealItemDataBase& deal) {
    // A Parameter that is no number is read as 0, and the deal then depends on whether a discount
    // with the id 0 exists. No productId is set, so the tile gets no price box.
    const int id = NumberText::Read<int>(deal.Data.Parameter).value_or(0);
    const Discount* discount = DiscountManager::Instance().GetDiscountById(id);
    if (!discount || !DiscountManager::IsOnOffer(*discount))
        return false;
    deal.endTime = discount->EndTime;
    deal.onClick = [id] { StoreController::Instance().TrySwitchBigStore(BigStorePanelType::Buy, id); };
    return true;
}

// Kinds of deals. Each says whether it is on offer now, what a tap does, and what its row can't know. A
// feature that has deals adds its line.
struct DealItemHandler {
    DealItemType type;
    bool (*tryShow)(DealItemDataBase& deal);
};
constexpr DealItemHandler kDealItems[] = {
    {DealItemType::Discount, ShowDiscount},
    {DealItemType::SpecialOffer, ShowOneTimeOffer},
    {DealItemType::SuperOffer, ShowSuperOffer},
    {DealItemType::Resident, ShowProduct},
    {DealItemType::CashBackOffer, ShowCashBack},
};

bool TryShow(DealItemDataBase& deal) {
    // A teaser needs nothing, not even its picture, and never ends.
    if (deal.Data.DealType == DealItemType::CommingSoon)
        return true;
    const auto* handler = std::ranges::find(kDealItems, deal.Data.DealType, &DealItemHandler::type);
    const std::string& bundle = deal.Data.BundleName; // empty if the application has the picture
    // The order matters: a kind without a line in kDealItems is dropped first, a handler is not
    // asked before the picture's bundle is there, and the end is checked last because the handler
    // may have replaced it. An end of 0 never runs out.
    return handler != std::end(kDealItems) &&
        (bundle.empty() || ActivityAssetManager::Instance().LoadActivityAssetBundle(bundle)) &&
        handler->tryShow(deal) &&
        (deal.endTime == 0 || NetworkTimeHelper::Instance().GetNowTimeStamp() < deal.endTime);
}

} // namespace

void DealManager::Init() {
    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &DealManager::OnChange<DealDataChangeEvent>);
    events.AddListener(this, &DealManager::OnChange<AfterPaySuccessEvent>);
    events.AddListener(this, &DealManager::OnChange<UserDataLoadEvent>);
    StoreManager::Instance().SaleChangeEvent.Add(this, &DealManager::FreshItemDatas);
    FreshItemDatas();
    // Added before Init, so that a change reported while it runs also reaches OnSettingChange.
    _assets.onChange.Add(this, &DealManager::OnSettingChange);
    _assets.Init();
}

void DealManager::OnSettingChange() {
    // The rows are reloaded first, because both the pictures to ask for and the new list are taken
    // from them. The set names a bundle once even if several rows share it.
    Reload();
    std::set<std::string> pictures;
    for (const DealData& row : Rows())
        pictures.insert(row.BundleName);
    _assets.Need(pictures);
    FreshItemDatas();
}

void DealManager::FreshItemDatas() {
    // From here on, pointers and references to the old deals are invalid; listeners of
    // OnItemDataFresh have to fetch theirs again.
    _itemDatas.clear();
    for (const DealData& row : Rows()) {
        // The row's own end is the default, which a handler may overwrite.
        DealItemDataBase deal{row, static_cast<std::uint64_t>(row.EndDate), {}, {}};
        if (TryShow(deal))
            _itemDatas.push_back(std::move(deal));
    }
    // The highest Order comes first, and equal ones keep the order of the table: 1, 3, 3 becomes
    // 3, 3, 1 with the two threes as they were.
    std::ranges::stable_sort(
        _itemDatas, std::greater(), [](const DealItemDataBase& deal) { return deal.Data.Order; });
    OnItemDataFresh.Raise();
}

const DealItemDataBase* DealManager::GetFirstCountDownDeal() const {
    const std::uint64_t now = NetworkTimeHelper::Instance().GetNowTimeStamp();
    const DealItemDataBase* first = nullptr;
    for (const DealItemDataBase& deal : _itemDatas) {
        const int priority = deal.Data.CountDownDisplayPriority;
        // A deal without an end fails the first test, and a negative priority keeps a deal out of
        // the bars. Only a higher priority replaces the one found, so of 2, 5, 5 the first 5 wins,
        // which is the one further up the list.
        if (now < deal.endTime && priority >= 0 &&
            (!first || priority > first->Data.CountDownDisplayPriority))
            first = &deal;
    }
    return first;
}
