#pragma once
#include "engine/core/Component.h"
#include "framework/SimpleSingleton.h"
#include "ui/windows/ActivityIcon.h"

namespace engine {
class Text;
} // namespace engine

class ClubEntrance;
class StoreTipsExtraGrid;
struct ClubStageChangeEvent;
struct LoadSceneFinishedEvent;

// How many points come with a package of the store.
class ClubStoreExtra : public engine::Component {
    COMPONENT(ClubStoreExtra, engine::Component)
public:
    void InitItemView(int points);

private:
    engine::Ref<engine::Text> PointsText;
};

// The club outside its windows: its icon in machines, with a tip about the bet, the points on packages of the
// store, and in the tip that thanks for a purchase.
class ClubMarks : public SimpleSingleton<ClubMarks> {
public:
    void Init();

private:
    void OnLoadSceneFinished(const LoadSceneFinishedEvent&);
    void OnStageChange(const ClubStageChangeEvent& event);
    void OnServerTimeStart();
    void OnRefreshClub();
    void OnAddSpinChange(int points);
    void RegisterGameEntrance(); // in machines, while the time is sure

    void RegisterStoreExtra();
    void TryRegisterTipExtraGrid(int points);

    ActivityIcon<ClubEntrance> _clubEntrance;
    engine::Ref<StoreTipsExtraGrid> _tipExtraGrid; // of the last purchase
};
