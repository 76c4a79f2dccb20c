/*
 * Gives the product and the window of a VIP offer by its id. An unknown id still gets an answer,
 * product 1 and the window VIPBoom, so callers can't tell it from a real row.
 */
#pragma once
#include "config/ConfigTable.h"
#include "tables/VIPPackageData.h"

// The special offers of VIP levels; VIPConfig::GetSpecialOfferIDByLevel tells which.
class VIPPackageConfig : public ConfigTable<VIPPackageConfig, VIPPackageData> {
public:
    static constexpr const char* Name = "VIPPackage";
    static void Check(const std::vector<VIPPackageData>& rows, const TellMistake& tell) {
        // Names must match exactly, including case. The fallback of GetCanvasByID is one of the
        // two.
        for (std::size_t row = 0; row < rows.size(); ++row) {
            if (rows[row].Canvas != "BecomeAVIP" && rows[row].Canvas != "VIPBoom")
                tell(row, "Canvas", "must be BecomeAVIP or VIPBoom");
        }
    }

    int GetIAPIDByID(int id) const {
        const VIPPackageData* row = Find(&VIPPackageData::ID, id);
        return row ? row->IAPID : 1;
    }
    std::string GetCanvasByID(int id) const {
        const VIPPackageData* row = Find(&VIPPackageData::ID, id);
        return row ? row->Canvas : "VIPBoom";
    }
};
