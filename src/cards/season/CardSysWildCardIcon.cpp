/*
 * Chooses one picture and one countdown in a single pass over the rarities, with gobs giving how
 * many there are.
 */
#include "cards/season/CardSysWildCardIcon.h"

#include "cards/rules/CardSeasonActivity.h"
#include "engine/core/Node.h"
#include "framework/SimpleCountDown.h"

#include <algorithm>

COMPONENT_TYPE(CardSysWildCardIcon, FIELD(gobs), FIELD(countDown), FIELD(cardsRoot))

void CardSysWildCardIcon::UpdateView(const CardSeasonActivity& season) {
    // This index fits no picture, so without cards all are switched off and the countdown gets 0.
    std::size_t best = gobs.size();
    std::uint64_t end = 0;
    for (std::size_t kind = 0; kind < gobs.size(); ++kind) {
        const auto& cards = season.GetWildCardsByRarity(static_cast<ZvsCardRarity>(kind));
        if (cards.empty())
            continue;
        best = kind;
        // Zero means no end found yet; 500 and then 300 give 300.
        end = end == 0 ? cards.front() : std::min(end, cards.front());
    }
    cardsRoot->SetActive(season.HasWildCard(true, true, true));
    for (std::size_t kind = 0; kind < gobs.size(); ++kind)
        gobs[kind]->SetActive(kind == best);
    countDown->Init(end);
}
