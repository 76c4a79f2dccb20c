/*
 * Converts a purchase to JSON and back by one list of members.
 */
#include "userdata/IAPData.h"

#include "userdata/SavedValues.h"

namespace {

// Renaming a key here hides what was saved under the old one. State is stored as its number, so
// the enumerators must keep their values.
constexpr std::tuple kMembers{
    Member{"PurchaseKey", &IAPData::PurchaseKey},
    Member{"LocalItemId", &IAPData::LocalItemId},
    Member{"State", &IAPData::State},
    Member{"UpdateTime", &IAPData::UpdateTime},
    Member{"tokens", &IAPData::tokens},
    Member{"StoreSpecificId", &IAPData::StoreSpecificId},
    Member{"TransactionId", &IAPData::TransactionId}};

} // namespace

void to_json(engine::Json& json, const IAPData& data) {
    WriteMembers(json, data, kMembers);
}

void from_json(const engine::Json& json, IAPData& data) {
    ReadMembers(json, data, kMembers);
}
