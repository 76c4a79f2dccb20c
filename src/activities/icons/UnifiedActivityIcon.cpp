#include "activities/icons/UnifiedActivityIcon.h"

#include "activities/icons/OverLayView.h"
#include "activities/icons/ScrollerController.h"
#include "core/spin/BasicConfig.h"
#include "engine/core/World.h"
#include "events/SceneEvents.h"
#include "framework/TovrelEventManager.h"
#include "machine/MachineController.h"
#include "ui/effects/CollectFlyMovement.h"
#include "ui/windows/PopWindowManager.h"

COMPONENT_TYPE(UnifiedActivityIcon, FIELD(_pageController), FIELD(_pager), FIELD(_defaultCollectTarget))

using namespace engine;

void UnifiedActivityIcon::OnStart() {
    _pager->SetParent(GetNode().Find(NameOf(MachineController::Instance().BasicConfig().ActivityIconPlace)));
    const PopWindowManager* windows = PopWindowManager::Instance();
    if (!windows)
        return; // the machine stands alone, as for measurements
    _overLay = windows->GetNode().GetBelow<OverLayView>();
    _me = this;
    _overLay->OnRegistActivityEntrance.Add(this, &UnifiedActivityIcon::UpdateActivityIcon);
    _overLay->OnUnRegistActivityEntrance.Add(this, &UnifiedActivityIcon::UpdateActivityIcon);
    TovrelEventManager::instance().AddListener(this, &UnifiedActivityIcon::OnSceneLoadFinished);
    UpdateActivityIcon();
}

void UnifiedActivityIcon::OnSceneLoadFinished(const AfterFinishedSceneEvent&) {
    UpdateActivityIcon();
}

void UnifiedActivityIcon::UpdateActivityIcon() {
    if (World::Current().scenes.IsLoading())
        return; // with the scene they would go along
    auto entrances = _overLay->ActivityEntranceObjs();
    std::ranges::stable_sort(entrances, {}, &OverLayView::ActivityEntrance::level);
    std::vector<Ref<Node>> icons;
    for (const OverLayView::ActivityEntrance& entrance : entrances)
        icons.push_back(entrance.icon);
    _overLay->RecoveryAllEntrance();
    _pager->Parent()->SetActive(!icons.empty());
    _pageController->UpdateIconsData(std::move(icons));
}

void UnifiedActivityIcon::TryActivityCollect(
    const Node* icon, const std::string& sprite, Callback<> endCallback, float share) {
    if (_me)
        CollectFlyMovement::TryStartMove(sprite, std::move(endCallback), _me->GetTarget(icon), share);
    else if (endCallback)
        endCallback();
}

// The icons of other pages wait outside the pager, active as well.
const Node& UnifiedActivityIcon::GetTarget(const Node* icon) const {
    const Node* node = icon && icon->IsActive() ? icon : nullptr;
    while (node && node != _pager.Get())
        node = node->Parent();
    return node ? *icon : *_defaultCollectTarget;
}
