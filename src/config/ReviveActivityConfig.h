#pragma once
#include "config/ConfigTable.h"
#include "config/NumericalInflationController.h"
#include "tables/ReviveData.h"
#include "tables/ReviveFactorData.h"

#include <string>

// The products that give back a loss, by its size.
class ReviveActivityConfig : public ConfigTable<ReviveActivityConfig, ReviveData> {
public:
    static constexpr const char* Name = "Revive";
    static void Check(const std::vector<ReviveData>& rows, const TellMistake& tell) {
        for (std::size_t row = 1; row < rows.size(); ++row) {
            if (rows[row].MaxLost <= rows[row - 1].MaxLost)
                tell(row, "MaxLost", "must be above that of the row before");
        }
    }

    // Of the last row whose MaxLost the loss exceeds; empty for small losses. What counts as much grows with
    // the player's level, as the store's packages do: no offer may be worse than they are.
    std::string GetTargetIAPByCredits(std::uint64_t lost) const {
        const auto above = std::ranges::find_if(Rows(), [lost](const ReviveData& row) {
            return NumericalInflationController::Instance().InflateCredits(InflatioType::IAP, row.MaxLost) >=
                Decimal(lost);
        });
        return above == Rows().begin() ? "" : (above - 1)->IAPID;
    }
};

// Who has paid for such offers before gets back more of a great loss.
class ReviveFactorConfig : public ConfigTable<ReviveFactorConfig, ReviveFactorData> {
public:
    static constexpr const char* Name = "ReviveFactor";
    static void Check(const std::vector<ReviveFactorData>& rows, const TellMistake& tell) {
        for (std::size_t row = 1; row < rows.size(); ++row) {
            if (rows[row].PayAmount <= rows[row - 1].PayAmount)
                tell(row, "PayAmount", "must be above that of the row before");
        }
    }

    float GetFactor(float paid) const { // dollars
        const auto row =
            std::ranges::find_if(Rows(), [paid](const ReviveFactorData& r) { return r.PayAmount >= paid; });
        return row == Rows().end() ? 1 : row->Factor;
    }
};
