/*
 * Adds the next level's icon, the missing points and the light on the bar to what the base view
 * shows. The base's Refresh runs first, so that the bar is brought up to date before the fill is
 * read to place the light.
 */
#include "progress/vip/VIPStoreBarUI.h"

#include "config/VIPConfig.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "progress/rules/VIPSystem.h"
#include "progress/vip/VIPUIController.h"
#include "ui/audio/AudioManager.h"
#include "ui/windows/UIManager.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(
    VIPStoreBarUI,
    FIELD(NextLevelIcon),
    FIELD(DescribeText),
    FIELD(VipImagebar),
    FIELD(BarHead),
    OPERATION(LearnMoreButtonDown))

void VIPStoreBarUI::Refresh() {
    VIPLevelView::Refresh();
    const VIPSystem& vip = VIPSystem::Instance();
    const VIPData* next = vip.GetNextLevelVIPInforData();
    if (!next)
        return;
    // At the top, the row given as the next one is the player's own, and that is how the top is
    // recognised.
    const bool isTop = next->VIPLeveL == vip.Level();
    NextLevelIcon->GetNode().SetActive(!isTop);
    NextLevelIcon->sprite = VIPConfig::_imageDirPath + next->VIPLevelName;
    DescribeText->text = isTop
        ? "You have reached the highest VIP level!"
        : "ONLY " + StringUtility::FormatNumberStringWithComma(next->VIPLevelNeedPoint - vip.Points()) +
            " Points left to become next VIP!";

    const float share = VipImagebar->fill;
    BarHead->SetActive(share > 0.07f && share < 0.93f);
    // Counted from the middle of the bar: a share of 0.75 on a width of 400 puts the light 100 to
    // the right.
    BarHead->SetPosition({(share - 0.5f) * VipImagebar->GetNode().Size().x, 0});
}

void VIPStoreBarUI::LearnMoreButtonDown() {
    AudioManager::PlaySound(AudioType::Click);
    if (engine::Node* window = UIManager::Instance().LoadPopupAtPath("Map/VIP/VIPUI"))
        window->Get<VIPUIController>()->OpenNow();
}
