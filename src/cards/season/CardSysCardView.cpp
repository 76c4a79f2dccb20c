/*
 * Turns a card and two flags into sprites, text and visible marks. Each call sets all the parts,
 * so nothing of an earlier card stays when a view is used again.
 */
#include "cards/season/CardSysCardView.h"

#include "cards/rules/CardSysConfig.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"

COMPONENT_TYPE(
    CardSysCardView,
    FIELD(picture),
    FIELD(frame),
    FIELD(ribbon),
    FIELD(stars),
    FIELD(nameText),
    FIELD(goldenEffect),
    FIELD(newMark))

void CardSysCardView::SetCard(const ZvsCardData& card, bool isCollected, bool isNew) {
    const CardSysConfig& config = CardSysConfig::Instance();
    const bool isGolden = CardSysConfig::GetCardRarity(card) == ZvsCardRarity::Golden;
    // Ends the names of both the frame and the missing picture, so a golden card shows its rarity
    // before the player has it.
    const std::string kind = isGolden ? "golden" : "normal";
    picture->sprite = isCollected ? config.GetCardSpriteByCardId(card.Id) : "Images/CardSys/missing_" + kind;
    frame->sprite = "Images/CardSys/frame_" + kind;
    ribbon->sprite = config.GetRibbonSpriteByCardId(card.Id);
    // Level 3 gives stars_3, or stars_off_3 while it is missing.
    stars->sprite =
        (isCollected ? "Images/CardSys/stars_" : "Images/CardSys/stars_off_") + std::to_string(card.Level);
    nameText->text = card.Name;
    goldenEffect->SetActive(isGolden && isCollected);
    newMark->SetActive(isNew);
}
