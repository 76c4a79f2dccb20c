/*
 * Shows the cards of freshly opened packages and what they add to the player's stars and spins.
 * Show joins all results into one list, closes if it is empty, and then fills either the
 * single-package view or the counted list. For a package, the end of the opening animation starts
 * ShowCards, which deals the cells, turns them over and sends off their flights; the first arrival
 * reaches PlayTick through onArrived. The player's data already holds the gains by then, so the
 * old amounts are worked out backwards and the counters run from old to new.
 */
#include "cards/season/CardSysSummaryView.h"

#include "cards/rules/CardSeasonActivity.h"
#include "cards/season/CardSysOpenCardCellView.h"
#include "cards/season/CardSysSeasonActivityController.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Button.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "framework/AnimatorBehaviour.h"
#include "framework/UIUtility.h"
#include "ui/audio/AudioManager.h"
#include "ui/widgets/NumberTickHandler.h"

#include <algorithm>

using namespace engine;

COMPONENT_TYPE(
    CardSysSummaryView,
    FIELD(_singleObj),
    FIELD(_summaryObj),
    FIELD(_animationObj),
    FIELD(_settlementObj),
    FIELD(_animBehaviour),
    FIELD(_pkgImgs),
    FIELD(_normalPkgSprites),
    FIELD(_goldenPkgSprites),
    FIELD(_cellTemplate),
    FIELD(_popCardRoot),
    FIELD(_addStarText),
    FIELD(_addFranticSpinText),
    FIELD(_starTick),
    FIELD(_frantickTick),
    FIELD(_starRoot),
    FIELD(_franticSpinRoot),
    FIELD(_collectButton),
    FIELD(_autoCollect),
    FIELD(_wait),
    FIELD(_summaryTexts))

namespace {

constexpr int kOpenPackageEndKey = 1;
constexpr int kLevels = 5; // of the cards of each rarity
constexpr float kTick = 0.3f;
constexpr float kNone = 0.4f;                // the brightness of a kind of which none has come
constexpr float kCardSpace = 344;            // between the middles of two cards in their own size
constexpr float kLargest = 1.2f;             // if there is room
constexpr float kDeal = 0.45f, kNext = 0.1f; // seconds in which a card gets to its place, and until the next

} // namespace

void CardSysSummaryView::Show() {
    CardSysPopWindow::Show();
    const auto results = About<std::vector<AddCardResult>>();
    Cards cards;
    std::vector<int> newCards;
    for (const AddCardResult& result : results) {
        cards.insert(cards.end(), result.commingCards.begin(), result.commingCards.end());
        for (const ZvsCardData* card : result.newCards)
            newCards.push_back(card->Id);
    }
    // Stays false for an empty list, and Hide then does not offer the challenge.
    _valid = !cards.empty();
    if (!_valid)
        return Close();
    _singleObj->SetActive(results.size() == 1);
    _summaryObj->SetActive(results.size() > 1);
    if (results.size() == 1)
        OpenSinglePackageView(results.front());
    else
        OpenSummaryView(cards);
    _context->RefreshCardsNewState(newCards);
}

void CardSysSummaryView::Hide() {
    CardSysPopWindow::Hide();
    // The exchange clears the flag, so hiding twice offers the challenge once.
    if (std::exchange(_valid, false))
        CardSysSeasonActivityController::Instance().TryShowFrenzyChallenge();
}

// --- one package

void CardSysSummaryView::OpenSinglePackageView(const AddCardResult& package) {
    const Cards& cards = package.commingCards;
    // One golden card is enough to give the package its golden look.
    const bool isGolden = std::ranges::any_of(cards, [](const ZvsCardData* card) {
        return CardSysConfig::GetCardRarity(*card) == ZvsCardRarity::Golden;
    });
    const auto& sprites = isGolden ? _goldenPkgSprites : _normalPkgSprites;
    for (std::size_t i = 0; i < std::min(sprites.size(), _pkgImgs.size()); ++i)
        _pkgImgs[i]->sprite = sprites[i];

    int stars = 0, turns = 0;
    // A copy, because each match below is struck off. If a card comes twice and is listed as new
    // once, the first cell is new and the second pays its StarValue. Pointers are compared, so
    // both lists must point to the same card records.
    Cards newCards = package.newCards;
    for (const ZvsCardData* card : cards) {
        // A second copy has been a duplicate when it came.
        const auto found = std::ranges::find(newCards, card);
        const bool isNew = found != newCards.end();
        if (isNew)
            newCards.erase(found);
        // Stars come from duplicates, spins from golden cards whether new or not, so a golden
        // duplicate brings both.
        const int star = isNew ? 0 : card->StarValue;
        const int frantic =
            CardSysConfig::GetCardRarity(*card) == ZvsCardRarity::Golden ? card->SpinValue : 0;
        stars += star;
        turns += frantic;
        auto* cell = UIUtility::CreateObj(_cellTemplate, _popCardRoot)->Get<CardSysOpenCardCellView>();
        cell->SetView(*card, isNew, star, frantic);
        cell->onArrived.Add(this, &CardSysSummaryView::PlayTick);
        _cells.push_back(cell);
    }

    _newStar = _context->SeasonUserData().starCount;
    _newFrantic = _context->SeasonUserData().franticSpin;
    // With 30 stars now and 12 from this package the counter starts at 18. With 5 left it starts
    // at 0 instead of -7, which PlayTick would turn into a huge number when it casts to unsigned.
    _oldStar = std::max(_newStar - stars, 0); // some may have been spent already
    _oldFrantic = std::max(_newFrantic - turns, 0);
    _addStarText->text = std::to_string(_oldStar);
    _addFranticSpinText->text = std::to_string(_oldFrantic);
    // Locked while there are gains to count, until PlayTick opens it. Without gains there is no
    // arrival to wait for.
    _collectButton->interactable = stars + turns == 0;

    // A lone card skips the package animation and goes straight to the settlement.
    const bool isPackage = cards.size() > 1;
    _animationObj->SetActive(isPackage);
    _settlementObj->SetActive(!isPackage);
    if (!isPackage) {
        Start(ShowCards());
        return;
    }
    // The cells exist already, but their settlement stays hidden until the animation reports its
    // end key.
    _animBehaviour->RegisteCallBack(kOpenPackageEndKey, {this, [this](int) {
                                                             _settlementObj->SetActive(true);
                                                             Start(ShowCards());
                                                         }});
}

// Out of the package to their places, then one after the other is turned over.
Step CardSysSummaryView::ShowCards() {
    const float count = static_cast<float>(_cells.size());
    // Shares the width among the cards: 5 cards in 1376 units get 1376 / 5 / 344 = 0.8, while 2
    // would get 2.0 and are held at 1.2. Callers must have made at least one cell.
    const float scale = std::min(kLargest, _popCardRoot->Size().x / count / kCardSpace);
    const float space = scale * kCardSpace;
    // Places are counted from the middle, so the row is centred on the root: 5 cards stand at -2
    // to 2, 4 cards at -1.5 to 1.5, each times the space.
    for (float place = (1 - count) / 2; const auto& cell : _cells) {
        cell->Start(ScaleTo(&cell->GetNode(), {scale, scale, 1}, kDeal, Ease::OutBack));
        cell->Start(MoveTo(&cell->GetNode(), {space * place++, 0}, kDeal, Ease::OutCubic));
        AudioManager::PlayEffectSound(AudioType::SlideSymbol);
        co_await Seconds(kNext);
    }
    // The moves above are not awaited, so the last card needs this time to settle before the first
    // is turned.
    co_await Seconds(kDeal);
    for (const auto& cell : _cells)
        co_await cell->TurnOver();
    co_await Seconds(_wait);
    // Not awaited either: the flights of all cells set off together.
    for (const auto& cell : _cells)
        cell->Play(*_starRoot, *_franticSpinRoot);
    _autoCollect->SetActive(true);
}

// As soon as the first star or turn arrives.
void CardSysSummaryView::PlayTick() {
    // Every cell reports here, and a second start would run the counters again from the old
    // amounts.
    if (std::exchange(_ticked, true))
        return;
    _collectButton->interactable = true;
    _starTick->StartTick(static_cast<std::uint64_t>(_oldStar), static_cast<std::uint64_t>(_newStar), kTick);
    _frantickTick->StartTick(
        static_cast<std::uint64_t>(_oldFrantic), static_cast<std::uint64_t>(_newFrantic), kTick);
}

// --- several

void CardSysSummaryView::OpenSummaryView(const Cards& cards) {
    std::vector<int> counts(_summaryTexts.size());
    for (const ZvsCardData* card : cards) {
        // Levels count from 1 within blocks of five: level 3 of rarity 0 is slot 2, level 1 of
        // rarity 1 is slot 5.
        const int slot = card->Level - 1 + kLevels * card->Rarity;
        // A card without a text of its own is left out of the counts, instead of writing outside
        // the list.
        if (slot >= 0 && std::cmp_less(slot, counts.size()))
            ++counts[static_cast<std::size_t>(slot)];
    }
    for (std::size_t i = 0; i < counts.size(); ++i) {
        _summaryTexts[i]->text = "X" + std::to_string(counts[i]);
        // The parent is dimmed, so what stands beside the number under it fades too.
        _summaryTexts[i]->GetNode().Parent()->brightness = counts[i] > 0 ? 1 : kNone;
    }
}
