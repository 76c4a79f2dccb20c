/*
 * Shows one card group at a time and lets the player turn the pages. The page index lives in the
 * season controller, not here: Show and PageTurn write it there and read it back before
 * SkipToIndex fills cells, texts, progress and arrows. This is why the album reopens at the last
 * group shown when it isn't told another one.
 */
#include "cards/season/CardsAlbumView.h"

#include "cards/rules/CardSeasonActivity.h"
#include "cards/season/CardSysCardView.h"
#include "cards/season/CardSysSeasonActivityController.h"
#include "cards/season/ZvsGroupProgressBar.h"
#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "ui/audio/AudioManager.h"
#include "utility/StringUtility.h"

#include <algorithm>

COMPONENT_TYPE(AlbumCardCellView, FIELD(face), OPERATION(ShowSprite))
COMPONENT_TYPE(
    CardsAlbumView,
    FIELD(_animator),
    FIELD(_groupIcon),
    FIELD(_groupNameText),
    FIELD(_groupRewardText),
    FIELD(_progressBar),
    FIELD(_cellViews),
    FIELD(_collectingGob),
    FIELD(_collectedGob),
    FIELD(_prevBtn),
    FIELD(_nextBtn),
    FIELD(_loop),
    OPERATION(PageTurn))

namespace {

constexpr const char* kTurnPageTriggerKey = "skip";

} // namespace

// --- a card

void AlbumCardCellView::SetView(const ZvsCardData& card, bool isCollected, bool isNew) {
    // The address is kept for a later touch, so the card record must outlive the cell, and SetView
    // must come before ShowSprite.
    _card = &card;
    face->SetCard(card, isCollected, isNew);
}

void AlbumCardCellView::ShowSprite() {
    CardSysSeasonActivityController::Instance().TryPopWindow(
        CardSysWindowType::ExploreLayer, /*force=*/true, _card->Id);
}

// --- the album

void CardsAlbumView::Show() {
    Base::Show();
    CardSysSeasonActivityController& season = CardSysSeasonActivityController::Instance();
    // A negative index means the wanted group is not in the list, and the page last shown stays
    // current.
    if (const int place = CardSysConfig::Instance().GetIndexOfGroup(About<int>()); place >= 0)
        season.SetCurrentDisplayGroupIndex(place);
    AudioManager::PlaySound(AudioType::CardSys_OpenAlbum);
    SkipToIndex(season.CurrentDisplayGroupIndex());
}

void CardsAlbumView::Hide() {
    Base::Hide();
    // Tells the listeners that the album is being left.
    CardSysSeasonActivityController::Instance().onBackToPrimaryView.Raise();
}

void CardsAlbumView::PageTurn(int direction) {
    CardSysSeasonActivityController& season = CardSysSeasonActivityController::Instance();
    const int last = CardSysConfig::Instance().CardGroupCount() - 1;
    // Everything but -1 turns forward, including 0.
    const int place = season.CurrentDisplayGroupIndex() + (direction == -1 ? -1 : 1);
    // Without the loop the ends hold: among 20 groups, a step on from 19 gives 20 and is cut back
    // to 19. With it, the step goes to the controller uncut, and the next line takes whatever
    // index the controller then reports.
    season.SetCurrentDisplayGroupIndex(_loop ? place : std::clamp(place, 0, last));
    SkipToIndex(season.CurrentDisplayGroupIndex());
}

void CardsAlbumView::SkipToIndex(int index) {
    const CardSysConfig& config = CardSysConfig::Instance();
    // The index becomes an id and the id a group. If there is none, the old page stays as it is
    // and no turn is played.
    const ZvsCardGroupData* group = config.GetCardGroupDataById(config.GetGroupIdByIndex(index));
    if (!group)
        return;
    UpdateCellViews(config.GetCardDatasByGroupId(group->Id, ZvsCardRarity::Both));
    UpdateViews(*group);
    RefreshButton();
    _animator->SetTrigger(kTurnPageTriggerKey);
}

void CardsAlbumView::UpdateCellViews(const std::vector<const ZvsCardData*>& cards) {
    for (std::size_t i = 0; i < _cellViews.size(); ++i) {
        // Cells are reused from page to page, so the spare ones must be hidden: 9 cards in 12
        // cells switch off the last 3. Cards beyond the last cell are not shown.
        _cellViews[i]->GetNode().SetActive(i < cards.size());
        if (i < cards.size())
            _cellViews[i]->SetView(
                *cards[i], _context->IsCardCollected(cards[i]->Id), _context->CanCardShowNew(cards[i]->Id));
    }
}

void CardsAlbumView::UpdateViews(const ZvsCardGroupData& group) {
    const CardSysConfig& config = CardSysConfig::Instance();
    _groupIcon->sprite = config.GetGroupSpriteByGroupId(group.Id);
    _groupNameText->text = group.Name;
    _groupRewardText->text =
        StringUtility::FormatNumberStringWithComma(config.GetCardGroupRewardsById(group.Id));
    _progressBar->UpdateView(group.Id);
    // One answer drives both nodes, so exactly one of them is visible.
    const bool isComplete = CardSysSeasonActivityController::Instance().IsCardGroupAllCollected(group.Id);
    _collectingGob->SetActive(!isComplete);
    _collectedGob->SetActive(isComplete);
}

void CardsAlbumView::RefreshButton() {
    const int place = CardSysSeasonActivityController::Instance().CurrentDisplayGroupIndex();
    // Without the loop the first page has no way back and the last none forward; a single group
    // shows neither arrow.
    _prevBtn->SetActive(_loop || place > 0);
    _nextBtn->SetActive(_loop || place < CardSysConfig::Instance().CardGroupCount() - 1);
}
