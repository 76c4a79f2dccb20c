#pragma once
#include "engine/core/Object.h"

#include <cstdint>
#include <string>

enum class ClubStage;
struct ClubUserData;

// What changes the club's record. It is saved a frame later, if nothing else has saved it by then; all that
// belongs together changes in one frame.
class ClubDataManager : public engine::Object {
public:
    ClubUserData& Data() const;
    ClubStage CheckCurrentStage() const; // that so many points bring

    void SetBarPoints(int points);
    void AddBarPoint(int change, const std::string& way);  // the way is for analytics
    void SetStateStamp(ClubStage before, ClubStage stage); // its end, as it begins

    void AddSpinBetId(int betId); // if it counts
    int TryAddSpinPoint();        // what the spins so far have brought; mostly 0

    bool CanCheckIn() const; // it is another day than the last time
    void CheckIn();
    void CollectLevel(int index);
    void ResetCheckIn();

    void SaveSoon();
    void TrySaveiImidately(); // if something has changed
    bool StopSave();          // for whoever saves by himself; false if there was nothing to be saved

private:
    int _saveDataPid = -1; // of the save to come
};
