/*
 * Lists the wild cards the player holds by kind and leads from a chosen kind to the table of
 * cards. UpdateView runs on Show and again on each change of the season's data, so counts,
 * countdowns and buttons follow the same lists.
 */
#include "cards/season/CardSysWildEntranceView.h"

#include "cards/rules/CardSeasonActivity.h"
#include "cards/season/CardSysSeasonActivityController.h"
#include "cards/season/WildCardTableView.h"
#include "engine/core/Node.h"
#include "engine/view/Button.h"
#include "engine/view/Text.h"
#include "framework/SimpleCountDown.h"

COMPONENT_TYPE(
    CardSysWildEntranceView,
    FIELD(wildCountTexts),
    FIELD(countDowns),
    FIELD(grayButtons),
    FIELD(buttons),
    OPERATION(OpenWildCardTableView))

void CardSysWildEntranceView::Show() {
    Base::Show();
    _context->onDataChanged.Add(this, &CardSysWildEntranceView::UpdateView); // also when one is over
    UpdateView();
}

void CardSysWildEntranceView::UpdateView() {
    // The buttons set the number of kinds; the other three lists need at least as many entries.
    for (std::size_t kind = 0; kind < buttons.size(); ++kind) {
        const auto& cards = _context->GetWildCardsByRarity(static_cast<ZvsCardRarity>(kind));
        wildCountTexts[kind]->text = std::to_string(cards.size());
        // The countdown follows the first card of the kind, or gets 0 if there is none.
        countDowns[kind]->Init(cards.empty() ? 0 : cards.front());
        grayButtons[kind]->SetActive(cards.empty());
        buttons[kind]->interactable = !cards.empty();
    }
}

void CardSysWildEntranceView::OpenWildCardTableView(int kind) {
    CardSysSeasonActivityController& season = CardSysSeasonActivityController::Instance();
    // The group on display goes along with the kind, so the table knows both.
    const int group = CardSysConfig::Instance().GetGroupIdByIndex(season.CurrentDisplayGroupIndex());
    Close();
    season.TryPopWindow(
        CardSysWindowType::WildCardTable,
        /*force=*/true,
        WildCardTableView::Choice{static_cast<ZvsCardRarity>(kind), group});
}
