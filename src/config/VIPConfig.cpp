/*
 * Finds VIP rows by level or by points. The order of the rows carries meaning: levels rise without
 * gaps, and the last row is the super VIP, which points can't reach, so Top takes the one before
 * it.
 */
#include "config/VIPConfig.h"

void VIPConfig::Check(const std::vector<VIPData>& rows, const TellMistake& tell) {
    // Returns at once, since back() below needs a row.
    if (rows.size() < 3)
        return tell(rows.size(), "VIPLeveL", "there must be two levels and the super VIP");
    for (std::size_t row = 0; row + 1 < rows.size(); ++row) {
        const int need = rows[row].VIPLevelNeedPoint;
        if (row == 0 ? need != 0 : need <= rows[row - 1].VIPLevelNeedPoint)
            tell(row, "VIPLevelNeedPoint", "needs rise from 0");
        if (row > 0 && rows[row].VIPLeveL != rows[row - 1].VIPLeveL + 1)
            tell(row, "VIPLeveL", "no level may be left out");
    }
    if (rows.back().VIPLevelNeedPoint != 0)
        tell(rows.size() - 1, "VIPLevelNeedPoint", "must be 0: the last row is that of the super VIP");
}

int VIPConfig::GetSpecialOfferIDByLevel(int level) const {
    const VIPData* row = Find(&VIPData::VIPLeveL, level);
    return row ? row->SpecialOffer : 0;
}

int VIPConfig::GetPointAboutVIPLevel(int currPoint) const {
    const VIPData* top = Top();
    if (!top || currPoint >= top->VIPLevelNeedPoint)
        return top ? top->VIPLeveL : 0;
    // With needs of 0, 100 and 500 for levels 1 to 3, 250 points first meet 500, so the level is 3
    // - 1 = 2. The search can't fail, because the top level's need is above currPoint here.
    const auto isAbove = [&](const VIPData& row) { return row.VIPLevelNeedPoint > currPoint; };
    return std::ranges::find_if(Rows(), isAbove)->VIPLeveL - 1;
}

const VIPData* VIPConfig::FindVIPDataByLevel(int level) const {
    const VIPData* top = Top();
    return top && level >= top->VIPLeveL ? top : Find(&VIPData::VIPLeveL, level);
}

const VIPData* VIPConfig::FindSuperVIPData() const {
    return Rows().empty() ? nullptr : &Rows().back();
}

const VIPData* VIPConfig::Top() const {
    return Rows().empty() ? nullptr : &Rows()[Rows().size() - 2];
}
