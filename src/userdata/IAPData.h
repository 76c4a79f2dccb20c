#pragma once
#include "utility/DateTime.h"

#include <nlohmann/json_fwd.hpp>

#include <map>
#include <string>

// A purchase in progress.
struct IAPData {
    enum class IAPState {
        BeginPurchase,
        FinishPurchase,
        Granted = 3,
        Failed,
        DelayPurchase = 8,
        CancelPurchase,
        End, // there is no such purchase
    };

    std::string PurchaseKey; // under which it is kept
    std::string LocalItemId; // the product in the game's own catalogue
    IAPState State = IAPState::BeginPurchase;
    DateTime UpdateTime; // when it came to be in that state
    std::map<std::string, std::string> tokens;
    std::string StoreSpecificId, TransactionId;

    friend bool operator==(const IAPData&, const IAPData&) = default;
    friend void to_json(nlohmann::ordered_json& json, const IAPData& data);
    friend void from_json(const nlohmann::ordered_json& json, IAPData& data);
};
