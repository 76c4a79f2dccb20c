#pragma once
#include "engine/core/Component.h"
#include "framework/Callback.h"

#include <string>

class OverLayView;
class ScrollerController;
struct AfterFinishedSceneEvent;

// The icons of running events in a machine: all that PopWindowManager::RegisteActivityEntranceObject has got,
// in the order of their levels. They stand where the machine has room for them.
class UnifiedActivityIcon : public engine::Component {
    COMPONENT(UnifiedActivityIcon, engine::Component)
public:
    void OnStart() override;

    // Flies pictures to an event's icon, or to the others if it can't be seen. The callback is called in any
    // case: when that share of the way is done, or at once outside machines.
    static void TryActivityCollect(
        const engine::Node* icon, const std::string& sprite, Callback<> endCallback, float share);

private:
    void OnSceneLoadFinished(const AfterFinishedSceneEvent&);
    void UpdateActivityIcon();
    const engine::Node& GetTarget(const engine::Node* icon) const;

    engine::Ref<ScrollerController> _pageController;
    engine::Ref<engine::Node> _pager; // with the controller and its button
    engine::Ref<engine::Node> _defaultCollectTarget;
    engine::Ref<OverLayView> _overLay;
    inline static engine::Ref<UnifiedActivityIcon> _me;
};
