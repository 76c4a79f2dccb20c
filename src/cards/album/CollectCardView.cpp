/*
 * Shows a card as collected or as still missing, and gives a freshly revealed card its credits or
 * its new tag. UpdateView asks the manager whether the player has the card, while SetCard is told
 * by its caller; both end in the same drawing code. A revealed cell needs UpdateView before
 * PlayCollectAnima.
 */
#include "cards/album/CollectCardView.h"

#include "cards/rules/CollectCardConfig.h"
#include "cards/rules/CollectCardManager.h"
#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(
    CollectCardView,
    FIELD(picture),
    FIELD(frame),
    FIELD(girdle),
    FIELD(stars),
    FIELD(nameText),
    OPERATION(OnCardClick))
COMPONENT_TYPE(
    CollectCardPopCell, FIELD(creditsText), FIELD(credits), FIELD(newTag), CLIP_EVENT(OnCollectEnd))

void CollectCardView::UpdateView(const CollectCardData* card, ClickAction clickAction) {
    // Keeps the pointer, not a copy, so the card must outlive its use by this cell.
    _card = card;
    _clickAction = std::move(clickAction);
    GetNode().SetActive(card != nullptr);
    if (card)
        SetCard(*card, CollectCardManager::Instance().IsCardCollect(*card));
}

void CollectCardView::SetCard(const CollectCardData& card, bool isCollected) {
    const std::string theme = std::to_string(card.ColorTheme);
    // The group is read only for a card not collected; for such a card it has to exist in the
    // config.
    const CollectCardGroupData* group = CollectCardGroupConfig::Instance().Find(card.Group);
    picture->sprite =
        isCollected ? PictureOf(card) : "Images/" + group->ImageName + "/" + group->NoCollectSprite;
    frame->sprite = "Images/Album/frame_" + theme;
    girdle->sprite = "Images/Album/girdle_" + theme;
    frame->GetNode().brightness = girdle->GetNode().brightness = isCollected ? 1 : 0.6f;
    stars->sprite =
        (isCollected ? "Images/CardSys/stars_" : "Images/CardSys/stars_off_") + std::to_string(card.Star);
    nameText->text = card.Name;
}

std::string CollectCardView::PictureOf(const CollectCardData& card) {
    return "Images/" + card.ImageName + "/" + card.SpriteName;
}

void CollectCardView::SetPicture(const std::string& sprite) {
    picture->sprite = sprite;
}

void CollectCardView::OnCardClick() {
    // SetCard leaves _card alone, so a cell filled only through it ignores clicks.
    if (_card && _clickAction)
        _clickAction(*_card);
}

void CollectCardPopCell::UpdateView(const RevealedCard& revealed) {
    SetCard(*revealed.card, /*isCollected=*/true);
    _hasCollected = revealed.hasCollected;
    credits->SetActive(_hasCollected);
    newTag->SetActive(!_hasCollected);
    creditsText->text =
        StringUtility::FormatNumberStringWithComma(static_cast<std::uint64_t>(revealed.card->Reward));
}

void CollectCardPopCell::PlayCollectAnima() {
    constexpr int kAgain = 1, kNew = 2;
    // The state comes from the last UpdateView; without one the card would play as new.
    GetNode().Get<engine::Animator>()->SetInt("State", _hasCollected ? kAgain : kNew);
}

std::vector<RevealedCard> SampleCards() {
    std::vector<RevealedCard> cards;
    for (const CollectCardGroupData& group : CollectCardGroupConfig::Instance().Rows()) {
        for (const CollectCardData* card : CollectCardConfig::Instance().GetCardsOfGroup(group.Group)) {
            // Picks one star level for each group: group 7 gives 1 + 7 % 5 = 3 stars.
            if (card->Star == 1 + group.Group % 5)
                cards.push_back({card, !cards.empty() && !cards.back().hasCollected});
        }
    }
    return cards;
}
