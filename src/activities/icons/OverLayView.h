#pragma once
#include "engine/core/Component.h"
#include "engine/core/Event.h"

#include <vector>

struct AfterFinishedSceneEvent;
struct StartLoadSceneEvent;

// Knows the entrance icons of running events. In the lobby they lie in its bottom bar, in machines
// UnifiedActivityIcon has them; in between they wait below TempParent, so that their counts go on. Fixed
// objects lie in a row of its own above the bottom bar, between the scenes and all windows. Features come
// here by way of PopWindowManager.
class OverLayView : public engine::Component {
    COMPONENT(OverLayView, engine::Component)
public:
    struct ActivityEntrance {
        engine::Ref<engine::Node> icon;
        int level; // by which the lobby orders them
    };

    void OnCreate() override;
    void OnLateFrame() override;

    // Null, and what is there already or not there, is ignored.
    void RegisteActivityEntranceObject(engine::Node* icon, int level);
    void UnregisteActivityEntranceObject(engine::Node* icon);
    void RegisteStaticBottomObject(engine::Node* object);
    void UnregisteStaticBottomObject(engine::Node* object);

    const std::vector<ActivityEntrance>& ActivityEntranceObjs(); // those that still exist
    void RecoveryAllEntrance();                                  // back to where they wait

    engine::Event<> OnRegistActivityEntrance, OnUnRegistActivityEntrance; // an icon has come or gone

private:
    void OnAfterFinishedScene(const AfterFinishedSceneEvent& event);
    void OnStartLoadScene(const StartLoadSceneEvent& event);
    void ShowEntrances();

    engine::Ref<engine::Node> ParentTransform;   // the row of fixed objects
    engine::Ref<engine::Node> TopLayerTransform; // stands on the bottom bar of the scene
    std::vector<ActivityEntrance> _activityEntranceObjs;
    std::vector<engine::Ref<engine::Node>> _staticBottomObjs;
};
