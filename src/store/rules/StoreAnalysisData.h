#pragma once
#include <nlohmann/json_fwd.hpp>

#include <string>

// What the reports of a visit to a store tell about it and about its latest purchase.
struct StoreAnalysisData {
    std::string StoreEntrance = "Buy", OpenPosition = "Lobby"; // which store, and where it was opened
    std::string LocalItemId, StoreSpecificId, OrderID;         // of the purchase
    double RealMoney = 0;                                      // its price
    std::string BuyStatusInformation, TransactionId;           // why it failed

    void FillData(nlohmann::ordered_json& columns) const; // empty texts are left out
};
