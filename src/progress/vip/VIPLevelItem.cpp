/*
 * Fills one line from the VIPConfig row of VipLevelID each time it is enabled, and compares that
 * ID with the player's level to choose between the highlighted and the plain look. It subscribes
 * to no event, so a level gained while the line is enabled shows at the next OnEnable.
 */
#include "progress/vip/VIPLevelItem.h"

#include "config/VIPConfig.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "progress/rules/VIPSystem.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(
    VIPLevelItem,
    FIELD(VipLevelID),
    FIELD(LevelText),
    FIELD(VIPPointNeededText),
    FIELD(BuyCreditsText),
    FIELD(DailyBonusText),
    FIELD(HourlyBonusText),
    FIELD(IconImage),
    FIELD(Selection))

namespace {

constexpr float kOfPlayer = 1.1f; // the scale of the texts
constexpr Color kPlain{0xE4, 0xD8, 0xFF, 0xFF}, kHighlight{0xFF, 0xFF, 0xFF, 0xFF};

} // namespace

void VIPLevelItem::OnEnable() {
    const VIPData* level = VIPConfig::Instance().FindVIPDataByLevel(VipLevelID);
    if (!level)
        return;
    // The level's name is also the last part of the sprite's path, so the name and the image have
    // to change together.
    IconImage->sprite = VIPConfig::_imageDirPath + level->VIPLevelName;
    LevelText->text = level->VIPLevelName;
    VIPPointNeededText->text = StringUtility::FormatNumberStringWithComma(level->VIPLevelNeedPoint);
    BuyCreditsText->text = VIPSystem::AdditionText(level->StoreAddition);
    DailyBonusText->text = VIPSystem::AdditionText(level->DailyBonusAddition);
    HourlyBonusText->text = VIPSystem::AdditionText(level->HourBonusAddition);

    const bool isOfPlayer = VIPSystem::Instance().Level() == VipLevelID;
    Selection->SetActive(isOfPlayer);
    // Colour and scale are set in both cases, so that a line which was the player's returns to the
    // plain look after a level-up.
    for (Text* text :
         {&*LevelText, &*VIPPointNeededText, &*BuyCreditsText, &*DailyBonusText, &*HourlyBonusText}) {
        const float scale = isOfPlayer ? kOfPlayer : 1;
        text->color = isOfPlayer ? kHighlight : kPlain;
        text->GetNode().SetScale({scale, scale, 1});
    }
}
