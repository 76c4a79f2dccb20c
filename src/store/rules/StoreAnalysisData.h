#pragma once
#include "userdata/IAPData.h"

#include <string>

// What the reports of a visit to a store tell about it and about its latest purchase.
struct StoreAnalysisData {
    std::string StoreEntrance = "Buy", OpenPosition = "Lobby"; // which store, and where it was opened
    IAPData Purchase;                                          // without a product before the first one
    std::string BuyStatusInformation;                          // why it has failed

    static void NoteOrder(IAPData& purchase); // as it begins, so that later reports of it can tell, too
    void FillData(nlohmann::ordered_json& columns) const; // empty texts are left out
};
