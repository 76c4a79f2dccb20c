#include "activities/icons/OverLayView.h"

#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/widgets/Layout.h"
#include "events/SceneEvents.h"
#include "framework/TempParent.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "machine/MachineController.h"
#include "ui/scenes/ScenesController.h"

using namespace engine;

COMPONENT_TYPE(OverLayView, FIELD(ParentTransform), FIELD(TopLayerTransform))

namespace {

// Heights of the bottom bars, with what rises from them.
constexpr float kMainMapBottom = 180, kNewPuzzleMachineGameBottom = 200, kOldPuzzleMachineGameBottom = 230;

float FindBottom() {
    const ScenesController& scenes = ScenesController::Instance();
    if (scenes.IsInMainMapScene())
        return kMainMapBottom;
    if (!scenes.IsInGameScene())
        return 0;
    return MachineController::Instance().IsNewPuzzleMachineInit() ? kNewPuzzleMachineGameBottom
                                                                  : kOldPuzzleMachineGameBottom;
}

} // namespace

void OverLayView::OnCreate() {
    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &OverLayView::OnAfterFinishedScene);
    events.AddListener(this, &OverLayView::OnStartLoadScene);
}

void OverLayView::OnLateFrame() {
    TopLayerTransform->SetPosition({0, FindBottom() * TopLayerTransform->GetPlace().scale.x, 0});
}

void OverLayView::RegisteActivityEntranceObject(Node* icon, int level) {
    const auto isIt = [icon](const ActivityEntrance& entrance) { return entrance.icon == icon; };
    if (!icon || std::ranges::any_of(_activityEntranceObjs, isIt))
        return;
    _activityEntranceObjs.push_back({icon, level});
    TempParent::Instance().StorageObject(icon);
    if (ScenesController::GetCurrSceneName() == ScenesController::MainMapSceneName)
        ShowEntrances();
    OnRegistActivityEntrance.Raise();
}

void OverLayView::UnregisteActivityEntranceObject(Node* icon) {
    const auto isIt = [icon](const ActivityEntrance& entrance) { return entrance.icon == icon; };
    if (!icon || std::erase_if(_activityEntranceObjs, isIt) == 0)
        return;
    TempParent::Instance().StorageObject(icon);
    OnUnRegistActivityEntrance.Raise();
}

void OverLayView::RegisteStaticBottomObject(Node* object) {
    if (!object || std::count(_staticBottomObjs.begin(), _staticBottomObjs.end(), object) > 0)
        return;
    _staticBottomObjs.push_back(object);
    object->SetParent(ParentTransform);
    UIUtility::ResetUIObject(object);
}

void OverLayView::UnregisteStaticBottomObject(Node* object) {
    if (object && std::erase(_staticBottomObjs, object) > 0)
        object->SetParent(nullptr);
}

const std::vector<OverLayView::ActivityEntrance>& OverLayView::ActivityEntranceObjs() {
    std::erase_if(_activityEntranceObjs, [](const ActivityEntrance& entrance) { return !entrance.icon; });
    return _activityEntranceObjs;
}

void OverLayView::RecoveryAllEntrance() {
    for (const ActivityEntrance& entrance : ActivityEntranceObjs())
        TempParent::Instance().StorageObject(entrance.icon);
}

void OverLayView::OnAfterFinishedScene(const AfterFinishedSceneEvent& event) {
    if (event.SceneName == ScenesController::MainMapSceneName)
        ShowEntrances();
}

void OverLayView::OnStartLoadScene(const StartLoadSceneEvent& event) {
    if (event.PreviousSceneName != ScenesController::StartLoadingSceneName)
        RecoveryAllEntrance();
}

void OverLayView::ShowEntrances() {
    Node* bar = UIUtility::FindObj("ActivityEntrances");
    if (!bar || World::Current().scenes.IsLoading()) // with the scene they would go along
        return;
    std::vector<ActivityEntrance> entrances = ActivityEntranceObjs();
    std::ranges::stable_sort(entrances, {}, &ActivityEntrance::level);
    for (const ActivityEntrance& entrance : entrances) {
        entrance.icon->SetParent(bar); // as the last
        UIUtility::ResetUIObject(entrance.icon);
    }
    if (auto* layout = bar->Get<Layout>())
        layout->Update(); // also if the same icons are back
}
