/*
 * Fills one tile from a deal: picture, countdown, box with the price, and what a tap does. When
 * the countdown runs out it raises DealDataChangeEvent, which DealManager answers by making its
 * list anew.
 */
#include "store/deals/DealItemGrid.h"

#include "engine/core/Node.h"
#include "engine/view/Button.h"
#include "engine/view/Image.h"
#include "events/StoreEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/SimpleCountDown.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "store/deals/DealItemExtraInfo.h"
#include "store/deals/DealManager.h"

COMPONENT_TYPE(DealItemGrid, FIELD(_image), FIELD(_timer), FIELD(_extraInfoRoot), OPERATION(OnClick))

void DealItemGrid::SetGrid(const DealItemDataBase& data) {
    _onClick = data.onClick;
    _image->sprite = "Images/UI/Store/Deal/Icons/" + data.Data.AssetName;
    // A deal without an end has 0 here, which is never later than now, so its timer stays hidden.
    const bool hasTimer = NetworkTimeHelper::Instance().GetNowTimeStamp() < data.endTime;
    _timer->GetNode().SetActive(hasTimer);
    if (hasTimer)
        _timer->Init(data.endTime, "", [] { TovrelEventManager::instance().Raise(DealDataChangeEvent()); });
    SetExtraInfo(data);
}

void DealItemGrid::SetExtraInfo(const DealItemDataBase& data) {
    // A code of 3 loads "Store/Deal/extra_3"; a code below 1, or a deal without a product of its
    // own, gets no box.
    if (data.Data.ExtraInfoCode < 1 || data.productId.empty())
        return;
    const std::string path = "Store/Deal/extra_" + std::to_string(data.Data.ExtraInfoCode);
    if (const engine::Node* box = UIUtility::CreateObj(path, _extraInfoRoot))
        box->Get<DealItemExtraInfo>()->SetExtraInfo(data.productId);
}

void DealItemGrid::OnClick() {
    if (_onClick)
        _onClick();
}
