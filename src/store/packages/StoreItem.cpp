#include "store/packages/StoreItem.h"

#include "config/IAPCatalogConfig.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "progress/rules/VIPSystem.h"
#include "store/packages/StoreExtraManager.h"
#include "store/rules/DiscountManager.h"
#include "store/rules/StoreManager.h"
#include "ui/audio/AudioManager.h"
#include "ui/widgets/NumberTickHandler.h"
#include "utility/StringUtility.h"

#include <cmath>

using namespace engine;

COMPONENT_TYPE(
    StoreItem,
    FIELD(_localProductID),
    FIELD(_picture),
    FIELD(_priceTxtNumberTick),
    FIELD(_priceText),
    OPTIONAL(_oldDescriptionText),
    OPTIONAL(_vipPoint),
    OPTIONAL(_preferentialText),
    OPTIONAL(_disCountText),
    OPTIONAL(_transTag),
    OPTIONAL(ExtraRewardParent),
    OPTIONAL(ExtraTagParent),
    OPTIONAL(ExtraBuffParent),
    FIELD(_txtTickDuration),
    FIELD(_txtTickDelay),
    OPERATION(PurchaseProduct))

namespace {

constexpr float kLongerTick = 0.5f; // seconds that a count takes beside its own time
constexpr float kPop = 0.1f;        // seconds of each of the three moves of a tag

} // namespace

void StoreItem::OnStart() {
    VIPSystem::Instance().VIPLevelDataChangeEvent.Add(this, &StoreItem::UpdateVal);
    _priceTxtNumberTick->updateHandler.Add(this, [this](NumberTickHandler&) { PopTag(); });
}

void StoreItem::InitStoreItem(const std::vector<int>& products) {
    if (static_cast<std::size_t>(_localProductID) < products.size())
        _productID = std::to_string(products[static_cast<std::size_t>(_localProductID)]);
    UpdateVal();
    ShowExtras();
}

void StoreItem::OnEnable() {
    UpdateVal();
}

void StoreItem::OnDisable() {
    _priceTxtNumberTick->StopTick();
}

void StoreItem::OnDestroy() {
    for (Node* parent : {ExtraRewardParent, ExtraTagParent, ExtraBuffParent})
        StoreExtraManager::TakeBack(parent);
}

void StoreItem::UpdateVal() {
    const IAPCatalogConfig& catalogue = IAPCatalogConfig::Instance();
    const IAPCatalogData* row = catalogue.FindIAPItemByID(_productID);
    if (!row)
        return;
    _picture->sprite = IAPCatalogConfig::_imageDirPath + _productID;
    _priceText->text = StringUtility::GetPriceTextByProductIap(row);
    const float discount = DiscountManager::Instance().GetDiscountFactor();
    const std::uint64_t credits = catalogue.GetCreditsWithPromotion(*row, discount);
    const std::uint64_t before = catalogue.GetCreditsUIStartChange(*row);
    _priceTxtNumberTick->StopTick(); // or it would go on to the credits of a discount that has ended
    _priceTxtNumberTick->text->text = StringUtility::FormatNumberStringWithComma(credits);
    if (_transTag)
        _transTag->SetActive(false);
    if (IsLive() && credits > before)
        _priceTxtNumberTick->StartTick(before, credits, _txtTickDuration + kLongerTick, _txtTickDelay);
    if (_oldDescriptionText) {
        _oldDescriptionText->text = StringUtility::FormatNumberStringWithComma(before);
        _oldDescriptionText->GetNode().SetActive(credits > before);
    }
    if (_vipPoint)
        _vipPoint->text = "+" +
            StringUtility::FormatNumberStringWithComma(
                              static_cast<std::uint64_t>(IAPCatalogConfig::GetVIPPoint(*row))) +
            " VIP";
    if (_preferentialText)
        _preferentialText->text = row->Preferential;
    if (_disCountText)
        _disCountText->text =
            std::to_string(std::lround(IAPCatalogConfig::GetDisCountItem(*row, discount))) + "%";
}

void StoreItem::ShowExtras() {
    StoreExtraManager& extras = StoreExtraManager::Instance();
    StoreExtraManager::Show(extras.GetActivityExtraRewardNodes(_productID), ExtraRewardParent);
    StoreExtraManager::Show(extras.GetActivityButtonBuffNodes(_productID), ExtraTagParent);
    StoreExtraManager::Show(extras.GetActivityBuffNodes(_productID), ExtraBuffParent);
}

// Once for each count.
void StoreItem::PopTag() {
    if (_transTag && !_transTag->IsActive() && !_preferentialText->text.empty()) {
        _transTag->SetActive(true);
        Start(Pop());
    }
}

Step StoreItem::Pop() {
    for (const float scale : {1.04f, 0.98f, 1.0f})
        co_await ScaleTo(_transTag, {scale, scale, 1}, kPop);
}

void StoreItem::PurchaseProduct() {
    AudioManager::PlaySound(AudioType::Click);
    StoreManager::Instance().InitiatePurchase(_productID);
}
