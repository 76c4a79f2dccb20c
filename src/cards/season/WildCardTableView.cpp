/*
 * Lets the player choose the card that a wild card becomes, with one group of cards on each page.
 * The selected id, the group on display and the dimming switch live in the season controller,
 * which the cells and the table both read. A click on a cell writes the id there, and the change
 * event makes the table redraw its cells. Every page change runs through SkipToIndex, which loads
 * the cards first and then updates title, arrows and cells.
 */
#include "cards/season/WildCardTableView.h"

#include "cards/rules/CardSeasonActivity.h"
#include "cards/season/CardSysCardView.h"
#include "cards/season/CardSysSeasonActivityController.h"
#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/view/Button.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "framework/SimpleCountDown.h"

#include <algorithm>

COMPONENT_TYPE(WildCardTableCellView, FIELD(face), FIELD(anim), OPERATION(OnClick))
COMPONENT_TYPE(
    WildCardTableView,
    FIELD(_groupIconImg),
    FIELD(_groupNameText),
    FIELD(_titleText),
    FIELD(_titleTexts),
    FIELD(_tagObjs),
    FIELD(_cardsRoot),
    FIELD(_cellViews),
    FIELD(_prevBtn),
    FIELD(_nextBtn),
    FIELD(_checkMark),
    FIELD(_queryDialog),
    FIELD(_queryCard),
    FIELD(_queryOwned),
    FIELD(_countDown),
    FIELD(_wantItBtn),
    FIELD(_loop),
    OPERATION(PageTurn),
    OPERATION(OnCheckMarkClick),
    OPERATION(SetQueryDialog),
    OPERATION(OnWantItClick))

namespace {

constexpr const char* kSelectKey = "select";
constexpr std::size_t kLargeCards = 3; // for which there is room

CardSysSeasonActivityController& Season() {
    return CardSysSeasonActivityController::Instance();
}

} // namespace

// --- a card

void WildCardTableCellView::SetView(const ZvsCardData& card, bool isCollected) {
    _card = card.Id;
    face->SetCard(card, /*isCollected=*/true); // he is to see what he chooses
    // Half brightness needs both: the card is owned and the check mark is on.
    face->GetNode().brightness = isCollected && Season().ShowNotOwedCards() ? 0.5f : 1;
    anim->SetBool(kSelectKey, _card == Season().SelectingWildCardId());
}

void WildCardTableCellView::OnClick() {
    Season().SetSelectingWildCardId(_card);
}

// --- the table

void WildCardTableView::Show() {
    Base::Show();
    const Choice choice = About<Choice>();
    _rarity = choice.rarity;
    // Clears a choice left from an earlier opening. It is done before subscribing, so this change
    // doesn't redraw cells while _cards is not yet loaded.
    Season().SetSelectingWildCardId(-1);
    // A negative place means that no group was asked for or found, and the one on display stays.
    if (const int place = CardSysConfig::Instance().GetIndexOfGroup(choice.groupId); place >= 0)
        Season().SetCurrentDisplayGroupIndex(place);
    Season().onSelectingWildCardIdChanged.Add(this, [this](int) { RefreshCellViews(); });
    SkipToIndex(Season().CurrentDisplayGroupIndex());
}

void WildCardTableView::Hide() {
    // Undoes the subscription made in Show; the controller is shared, and opening again would
    // otherwise add a second one.
    Season().onSelectingWildCardIdChanged.RemoveAll(this);
    Base::Hide();
}

void WildCardTableView::PageTurn(int direction) {
    const int last = CardSysConfig::Instance().CardGroupCount() - 1;
    const int place = Season().CurrentDisplayGroupIndex() + (direction == -1 ? -1 : 1);
    // Without _loop the place stops at the ends. With it, -1 or last + 1 goes to the controller as
    // it is, and the next line reads back the index that it settled on.
    Season().SetCurrentDisplayGroupIndex(_loop ? place : std::clamp(place, 0, last));
    SkipToIndex(Season().CurrentDisplayGroupIndex());
}

void WildCardTableView::SkipToIndex(int index) {
    const CardSysConfig& config = CardSysConfig::Instance();
    // An index without a group leaves the page as it was.
    const ZvsCardGroupData* group = config.GetCardGroupDataById(config.GetGroupIdByIndex(index));
    if (!group)
        return;
    _cards = config.GetCardDatasByGroupId(group->Id, _rarity);
    // Three cards are drawn at 1.5 times their size, four at normal size.
    const float scale = _cards.size() <= kLargeCards ? 1.5f : 1;
    _cardsRoot->SetScale({scale, scale, 1});
    _checkMark->SetActive(Season().ShowNotOwedCards());
    UpdateViews(*group);
    _prevBtn->SetActive(_loop || index > 0);
    _nextBtn->SetActive(_loop || index < config.CardGroupCount() - 1);
    RefreshCellViews();
}

void WildCardTableView::UpdateViews(const ZvsCardGroupData& group) {
    // The rarity's number is the index into both lists, so their order in the scene must follow
    // the enum. A missing title makes at() throw.
    const auto kind = static_cast<std::size_t>(_rarity);
    _groupIconImg->sprite = CardSysConfig::Instance().GetGroupSpriteByGroupId(group.Id);
    _groupNameText->text = group.Name;
    _titleText->text = _titleTexts.at(kind);
    for (std::size_t i = 0; i < _tagObjs.size(); ++i)
        _tagObjs[i]->SetActive(i == kind);
    const std::vector<std::uint64_t>& ends = _context->GetWildCardsByRarity(_rarity);
    _countDown->Init(ends.empty() ? 0 : ends.front(), "00:00:00", [this] { Close(); });
}

void WildCardTableView::RefreshCellViews() {
    // Any chosen id enables the button, even one from another page; OnWantItClick does the
    // stricter test.
    _wantItBtn->interactable = Season().SelectingWildCardId() >= 0;
    for (std::size_t i = 0; i < _cellViews.size(); ++i) {
        // The cells are a fixed set that is reused: with 8 cells and 5 cards, cells 5 to 7 are
        // switched off.
        _cellViews[i]->GetNode().SetActive(i < _cards.size());
        if (i < _cards.size())
            _cellViews[i]->SetView(*_cards[i], _context->IsCardCollected(_cards[i]->Id));
    }
}

void WildCardTableView::OnCheckMarkClick() {
    Season().SetShowNotOwedCards(!Season().ShowNotOwedCards());
    _checkMark->SetActive(Season().ShowNotOwedCards());
    RefreshCellViews();
}

bool WildCardTableView::IsSelectingHere() const {
    // Compares ids within the current page only, so the -1 set by Show matches no card unless one
    // had that id.
    return std::ranges::count(_cards, Season().SelectingWildCardId(), &ZvsCardData::Id) > 0;
}

void WildCardTableView::SetQueryDialog(bool show) {
    // Asking to show it does nothing for a card that isn't on this page, while false closes it in
    // any case.
    _queryDialog->SetActive(show && IsSelectingHere());
    const int id = Season().SelectingWildCardId();
    if (const auto* card = CardSysConfig::Instance().GetCardDataById(id))
        _queryCard->SetCard(*card, /*isCollected=*/true);
    _queryOwned->SetActive(_context->IsCardCollected(id));
}

void WildCardTableView::OnWantItClick() {
    if (!IsSelectingHere())
        return;
    Close();
    Season().UseWildCard(_rarity);
}
