#pragma once
#include "framework/SimpleSingleton.h"

// Whether players who have never rated the game may be led to its rating page, and what they get for that.
class ScoreAppSystem : public SimpleSingleton<ScoreAppSystem> {
public:
    bool CheckUserScoredRecord() const; // the page is due
    bool UserInNoDisturbState() const;  // they have closed it not long ago
    bool IsFirstScore() const;

    void SetClosePageTime();
    void UserScoredApp(); // pays for it

    static std::uint64_t Reward(); // credits
};
