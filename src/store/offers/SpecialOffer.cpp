/*
 * Shows the package that belongs to the player's VIP level and starts its purchase. TryShow stores
 * the place it is opened from before Open, because Show passes it on to the store visit. The base
 * class then takes the product from ProductId, and the rest of Show reads its row for price,
 * credits and points. Buy closes the window without waiting for the payment to end.
 */
#include "store/offers/SpecialOffer.h"

#include "config/GroupConfig.h"
#include "config/IAPCatalogConfig.h"
#include "config/VIPConfig.h"
#include "config/VIPPackageConfig.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "framework/NetworkTimeHelper.h"
#include "progress/rules/VIPSystem.h"
#include "store/StoreController.h"
#include "store/offers/SpecialOfferHelper.h"
#include "store/rules/StoreManager.h"
#include "ui/windows/UIManager.h"
#include "userdata/UserBasicData.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(
    SpecialOffer,
    FIELD(Panel1),
    FIELD(Panel2),
    FIELD(NowPriceText),
    FIELD(CreditsText),
    FIELD(AdTipText),
    FIELD(DisCount),
    FIELD(LevelImage),
    FIELD(LevelText),
    FIELD(VIPPoint))

void SpecialOffer::TryShow(OpenPos position) {
    auto* window = UIManager::Instance().LoadPopupAtPath("Game/SpecialOffer")->Get<SpecialOffer>();
    window->_openPosition = position;
    window->Open();
}

void SpecialOffer::Show() {
    OfferWindow::Show();
    // The base class has already closed the window, and there may be no row to read below.
    if (_shown.empty())
        return;
    StoreController::Instance().BeginVisit(StoreType::SpecialOffer, _openPosition);
    UserBasicData& player = UserBasicData::Instance();
    // SpecialOfferHelper compares this with the current day, so a showing by way of the icon also
    // uses up the automatic one of that day.
    player.LastShowSpecialOffer = NetworkTimeHelper::Instance().GetNowTime();
    const IAPCatalogData& row = *SpecialOfferHelper::Product();
    const bool isFirst =
        VIPPackageConfig::Instance().GetCanvasByID(SpecialOfferHelper::Package()) == "BecomeAVIP";
    Panel1->SetActive(isFirst);
    Panel2->SetActive(!isFirst);
    NowPriceText->text = StringUtility::GetPriceTextByProductIap(&row);
    CreditsText->text = StringUtility::FormatNumberStringWithComma(
        IAPCatalogConfig::Instance().GetCreditsWithoutPromotion(row));
    DisCount->text = std::to_string(static_cast<int>(IAPCatalogConfig::GetDisCountItem(row, 1))) + "%";
    AdTipText->text = StoreManager::GetAdTip();
    const int points = IAPCatalogConfig::GetVIPPoint(row);
    // Looks up the level for the points he would have after the purchase, not the level he has
    // now.
    const int level = VIPConfig::Instance().GetPointAboutVIPLevel(player.VIPPoint() + points);
    LevelImage->sprite =
        VIPConfig::_imageDirPath + VIPConfig::Instance().FindVIPDataByLevel(level)->VIPLevelName;
    LevelText->text = VIPSystem::LevelTitle(level);
    // Written for whole thousands: 25000 / 1000 gives 25, and the text +25,000.
    VIPPoint->text = "+" + std::to_string(points / 1000) + ",000";
}

void SpecialOffer::Buy() {
    OfferWindow::Buy();
    Close();
}

// An empty ID makes the base class close the window, so a bought package can't be offered again.
std::string SpecialOffer::ProductId() const {
    const IAPCatalogData* product = SpecialOfferHelper::Product();
    return product && !UserBasicData::Instance().HasBoughtSpecialOffer ? product->ID : "";
}
