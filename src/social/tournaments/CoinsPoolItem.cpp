/*
 * Shows one section's range of bets, from a fixed table, above the credits that its players share.
 */
#include "social/tournaments/CoinsPoolItem.h"

#include "engine/view/Text.h"
#include "userdata/TournamentScoreInfor.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(CoinsPoolItem, FIELD(SectionText), FIELD(AllCoins))

namespace {

const std::map<TournamentMatchSection, const char*> kSectionTextDic = {
    {TournamentMatchSection::Small, "0 - 500 BET"},
    {TournamentMatchSection::Normal, "1,000-5,000 BET"},
    {TournamentMatchSection::Big, "10,000+ BET"},
};

} // namespace

void CoinsPoolItem::SetValue(std::uint64_t credits, TournamentMatchSection section) {
    // The table has to hold each section that is passed in: at() throws std::out_of_range for one
    // it lacks.
    SectionText->text = kSectionTextDic.at(section);
    AllCoins->text = StringUtility::FormatNumberString(credits, /*addComma=*/true, /*useMillion=*/true);
}
