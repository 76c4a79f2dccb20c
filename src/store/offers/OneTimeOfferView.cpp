/*
 * Opens the one-time offer where the manager's conditions allow it, and fills the window with the
 * figures of its product. The base class notes the product in _shown, from which the catalogue row
 * for the texts is found. The countdown closes the window when the offer's time runs out.
 */
#include "store/offers/OneTimeOfferView.h"

#include "config/IAPCatalogConfig.h"
#include "config/LocalizationConfig.h"
#include "engine/view/Text.h"
#include "framework/LogUtility.h"
#include "framework/SimpleCountDown.h"
#include "ui/windows/UIManager.h"
#include "userdata/UserBasicData.h"
#include "utility/StringUtility.h"
#include "utility/TimeUtility.h"

COMPONENT_TYPE(OneTimeOfferView, FIELD(VipText), FIELD(OldCredits), FIELD(AdTipText), FIELD(_countDown))

void OneTimeOfferView::TryShowSpecialOffer(OneTimeOfferManager::ShowPosition position) {
    if (!OneTimeOfferManager::Instance().CheckShowConditions(position))
        return;
    LogUtility::Log("[Offer] one-time offer ", OneTimeOfferManager::Instance().GetId());
    UIManager::Instance().ShowPopup<OneTimeOfferView>("Map/SpecialOfferWithNoEnough");
}

void OneTimeOfferView::Show() {
    OneTimeOfferManager& offer = OneTimeOfferManager::Instance();
    // Comes before the base class asks for the product and before the end time is read below.
    offer.RefreshTime();
    OfferWindow::Show();
    const IAPCatalogConfig& catalogue = IAPCatalogConfig::Instance();
    const IAPCatalogData& product = *catalogue.FindIAPItemByID(_shown);
    // Takes numbers of differing types, so that VIP points and credits go through the same
    // formatting.
    const auto withCommas = [](auto number) {
        return StringUtility::FormatNumberStringWithComma(static_cast<std::uint64_t>(number));
    };
    VipText->text = "+" + withCommas(IAPCatalogConfig::GetVIPPoint(product)) + " VIP";
    OldCredits->text = "WAS " + withCommas(catalogue.GetCreditsUIStartChange(product)) + " COINS";
    AdTipText->text = UserBasicData::Instance().TotalPayAmount > 0
        ? "SPECIAL OFFER FOR YOU!"
        : LocalizationConfig::Instance().GetValue("payAD_content");
    _countDown->Init(offer.EndShowTime(), "", [this] { Close(); });
    // Checked after all texts are set, since the window may have been queued past the end of the
    // offer.
    if (TimeUtility::IsDatePast(offer.EndShowTime())) // while it waited for its turn
        Close();
}
