#pragma once
#include "framework/SimpleSingleton.h"

// The game's page on Facebook. Whoever comes back from it is marked as one who likes it.
class FacebookLikes : public SimpleSingleton<FacebookLikes> {
public:
    FacebookLikes();
    void JumpToFacebookPage(); // in the player's browser

private:
    void OnPause(bool isAway);
    void GiveUserReward();

    bool _isVisiting = false;
};
