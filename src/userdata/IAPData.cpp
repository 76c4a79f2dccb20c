#include "userdata/IAPData.h"

#include "userdata/SavedValues.h"

void to_json(engine::Json& json, const IAPData& data) {
    json = {
        {"PurchaseKey", data.PurchaseKey},
        {"LocalItemId", data.LocalItemId},
        {"State", data.State},
        {"UpdateTime", data.UpdateTime},
        {"tokens", data.tokens},
        {"StoreSpecificId", data.StoreSpecificId},
        {"TransactionId", data.TransactionId}};
}

void from_json(const engine::Json& json, IAPData& data) {
    json.at("PurchaseKey").get_to(data.PurchaseKey);
    json.at("LocalItemId").get_to(data.LocalItemId);
    json.at("State").get_to(data.State);
    json.at("UpdateTime").get_to(data.UpdateTime);
    json.at("tokens").get_to(data.tokens);
    json.at("StoreSpecificId").get_to(data.StoreSpecificId);
    json.at("TransactionId").get_to(data.TransactionId);
}
