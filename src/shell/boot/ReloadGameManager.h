#pragma once
#include "framework/SimpleSingleton.h"
#include "utility/DateTime.h"

#include <optional>

// The rule by which a game that was left for long would begin anew, with the content of the day. Nothing
// applies it yet.
class ReloadGameManager : public SimpleSingleton<ReloadGameManager> {
public:
    void RecordTime(); // the player leaves
    bool ShouldReload() const;
    void PerformReload();

private:
    std::optional<DateTime> _pauseTime;
};
