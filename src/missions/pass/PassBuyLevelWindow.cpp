/*
 * Fills a window with offers of levels, one item for each product that PassManager lists. An item
 * keeps its window and its count of levels, so that a touch can start the purchase and close the
 * window.
 */
#include "missions/pass/PassBuyLevelWindow.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "missions/rules/PassManager.h"
#include "store/rules/StoreManager.h"
#include "tables/IAPCatalogData.h"

COMPONENT_TYPE(PassBuyLevelItem, FIELD(levelText), FIELD(priceText), OPERATION(OnClickBuy))
COMPONENT_TYPE(PassBuyLevelWindow, FIELD(levelItemArray))

void PassBuyLevelItem::Init(PassBuyLevelWindow& window, const IAPCatalogData& row) {
    _window = &window;
    _count = PassManager::GetLevelCount(row);
    levelText->text = std::to_string(PassManager::Instance().GetTargetAfterBuying(_count));
    priceText->text = StringUtility::GetPriceTextByProductIap(&row);
}

void PassBuyLevelItem::OnClickBuy() {
    // If the purchase does not start, the window stays open for another try.
    if (PassManager::Instance().StartBuyRewardLevel(_count))
        _window->Close();
}

void PassBuyLevelWindow::OnInit() {
    const std::vector<const IAPCatalogData*> rows = PassManager::Instance().GetAllPassLevelIAPCateGoryDatas();
    for (std::size_t i = 0; i < levelItemArray.size(); ++i) {
        // With four items and three products the fourth item is hidden; products beyond the items
        // are not shown.
        levelItemArray[i]->GetNode().SetActive(i < rows.size());
        if (i < rows.size())
            levelItemArray[i]->Init(*this, *rows[i]);
    }
}
