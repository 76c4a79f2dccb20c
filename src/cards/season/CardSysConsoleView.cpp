/*
 * Reads numbers from text fields and passes them to the season's activity, which does the actual
 * work. Show fills the fields, and each button then acts on what they hold at that moment. Text
 * that isn't a number either stops the action or counts as 0.
 */
#include "cards/season/CardSysConsoleView.h"

#include "cards/rules/CardSeasonActivity.h"
#include "cards/season/CardSysSeasonActivityController.h"
#include "engine/widgets/TextInput.h"
#include "utility/NumberText.h"

COMPONENT_TYPE(
    CardSysConsoleView,
    FIELD(starCount),
    FIELD(franticSpin),
    FIELD(cycle),
    FIELD(normalCards),
    FIELD(goldenCards),
    FIELD(superCards),
    FIELD(addCardsMin),
    FIELD(addCardsMax),
    OPERATION(Save),
    OPERATION(AddCards),
    OPERATION(RefreshClawCD),
    OPERATION(ResetUserData))

namespace {

constexpr int kWildCardSeconds = 24 * 3600;

// Empty optional if the text doesn't read as an int, which lets callers tell that from a real 0.
std::optional<int> Read(const engine::TextInput& input) {
    return NumberText::Read<int>(input.Value());
}

} // namespace

void CardSysConsoleView::Show() {
    Base::Show();
    const CardSysSeasonUserData& data = _context->SeasonUserData();
    // The counters start with the present values, because Save writes all three even if just one
    // was changed. The other fields start at 0, so that Save adds no wild cards by itself.
    starCount->SetValue(std::to_string(data.starCount));
    franticSpin->SetValue(std::to_string(data.franticSpin));
    cycle->SetValue(std::to_string(data.cycle));
    for (engine::TextInput* input :
         {&*normalCards, &*goldenCards, &*superCards, &*addCardsMin, &*addCardsMax})
        input->SetValue("0");
}

void CardSysConsoleView::Save() {
    const auto stars = Read(*starCount), spins = Read(*franticSpin), albums = Read(*cycle);
    // One counter that doesn't read stops everything, the wild cards too, so nothing is saved by
    // halves.
    if (!stars || !spins || !albums)
        return;
    _context->TestSetCounters(*stars, *spins, *albums);
    const std::pair<const engine::TextInput&, ZvsCardRarity> wildCards[] = {
        {*normalCards, ZvsCardRarity::Normal},
        {*goldenCards, ZvsCardRarity::Golden},
        {*superCards, ZvsCardRarity::Both}};
    for (const auto& [input, rarity] : wildCards) {
        // A 2 adds two cards of a day each, and another Save adds two more. Negative numbers and
        // unreadable text add none.
        for (int count = Read(input).value_or(0); count > 0; --count)
            _context->AddWildCard(rarity, kWildCardSeconds);
    }
}

// Each comes by itself, and completes groups and the album as in a game.
void CardSysConsoleView::AddCards() {
    const auto first = Read(*addCardsMin), last = Read(*addCardsMax);
    if (!first || !last)
        return;
    for (const ZvsCardData* card : CardSysConfig::Instance().GetCardDatas(true, true)) {
        // Both ends belong to the range: 5 to 7 adds the cards 5, 6 and 7 if they exist, and 7 to
        // 5 adds none.
        if (*first <= card->Id && card->Id <= *last)
            _context->AddCards({card}, /*add=*/true);
    }
    // After the loop, so that one summary is asked for and not one for each card.
    CardSysSeasonActivityController::Instance().PopSummaryView(/*force=*/false);
}

void CardSysConsoleView::RefreshClawCD() {
    _context->TestRefreshClawMachine();
}

void CardSysConsoleView::ResetUserData() {
    _context->ResetData();
}
