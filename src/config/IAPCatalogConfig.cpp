#include "config/IAPCatalogConfig.h"

#include "lobby/rules/NumericalInflationController.h"
#include "userdata/UserBasicData.h"

float IAPCatalogConfig::GetNewCredits(const IAPCatalogData& item) const {
    const int level = static_cast<int>(UserBasicData::Instance().UserLevel().Level);
    return NumericalInflationController::Instance()
        .InflateCredits(InflatioType::IAP, Decimal::FromSingle(item.NewCREDITS), level)
        .ToSingle();
}
