#pragma once
#include "config/ConfigTable.h"
#include "tables/IAPCatalogData.h"

// What players can buy.
class IAPCatalogConfig : public ConfigTable<IAPCatalogConfig, IAPCatalogData> {
public:
    static constexpr const char* Name = "IAPCatalog";

    const IAPCatalogData* FindIAPItemByID(std::string_view id) const { return Find(&IAPCatalogData::ID, id); }
    float GetNewCredits(const IAPCatalogData& item) const; // as they are at the player's level
};
