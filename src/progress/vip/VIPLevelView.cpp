/*
 * Shows the player's VIP level and progress from VIPSystem, and refreshes them on enabling, after
 * added points and after user data has loaded.
 */
#include "progress/vip/VIPLevelView.h"

#include "config/VIPConfig.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "events/AccountEvents.h"
#include "framework/TovrelEventManager.h"
#include "progress/rules/VIPSystem.h"
#include "ui/widgets/ImageBar.h"

COMPONENT_TYPE(VIPLevelView, FIELD(Icon), FIELD(LevelText), FIELD(Bar))

void VIPLevelView::OnEnable() {
    Refresh();
}

void VIPLevelView::OnStart() {
    // Refresh is virtual, and a pointer to it still calls the override, so this subscription
    // serves VIPStoreBarUI as well.
    VIPSystem::Instance().VIPLevelDataChangeEvent.Add(this, &VIPLevelView::Refresh);
    TovrelEventManager::instance().AddListener(this, &VIPLevelView::OnUserDataLoad);
}

void VIPLevelView::Refresh() {
    const VIPSystem& vip = VIPSystem::Instance();
    const VIPData *current = vip.GetCurrVIPInforData(), *next = vip.GetNextLevelVIPInforData();
    if (!current || !next)
        return;
    Icon->sprite = VIPConfig::_imageDirPath + current->VIPLevelName;
    LevelText->text = "VIP " + std::to_string(current->VIPLeveL);
    // The bar gets the thresholds of both levels, so progress counts from the current one: between
    // 100 and 300, 150 points are a quarter of the way.
    Bar->ChangeBarState(current->VIPLevelNeedPoint, next->VIPLevelNeedPoint, vip.Points());
}
