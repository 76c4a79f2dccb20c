#pragma once
#include "engine/core/Event.h"
#include "framework/SimpleSingleton.h"
#include "tables/SystemType.h"

#include <vector>

struct UserDataLoadEvent;

// Features that open once the player has come far enough. Each opens with a guide, which leads to its
// entrance in the lobby; there is one guide at a time. A feature counts as open from the beginning of its
// guide, and this device remembers it at once: nobody sees a guide twice, even if the game is killed in the
// middle of it.
//
//   if (UnLockSystemController::Instance().IsGuidedSystem(SystemType::UnlockQuest)) ...
class UnLockSystemController : public SimpleSingleton<UnLockSystemController> {
public:
    UnLockSystemController();

    // Entrances are in the queue for as long as they are to be seen. One that goes ends its guide.
    void AddGuideQueue(SystemType type) { _regiestedSystem.push_back(type); }
    void RemoveGuideQueue(SystemType type);

    // Begins the guide of that feature, if it is its turn.
    bool TryGuideSystem(SystemType type);
    void OnOpenGuideSystem(SystemType type); // ends it, if it is running

    bool ShouldUnlockSystem(SystemType type) const; // the player has come far enough
    bool IsGuidedSystem(SystemType type) const;     // open
    bool IsGuiding(SystemType type) const { return _guidingSystem == type; }
    bool IsGuideDue() const { return NextSystem() != SystemType::None; }

    engine::Event<SystemType> OnSystemOpen; // its guide has ended, however that came

private:
    SystemType NextSystem() const; // None if no guide is due
    void OnUserDataLoad(const UserDataLoadEvent&);

    std::vector<SystemType> _regiestedSystem;
    SystemType _guidingSystem = SystemType::None;
};
