/*
 * Sends the player to the page and gives the reward when the game resumes. A flag links the two
 * steps, so other pauses bring nothing.
 */
#include "social/FacebookLikes.h"

#include "engine/core/World.h"
#include "events/SocialEvents.h"
#include "framework/TovrelEventManager.h"
#include "net/ServerConfig.h"
#include "ui/scenes/GameCycleListener.h"
#include "userdata/UserBasicData.h"

FacebookLikes::FacebookLikes() {
    GameCycleListener::Instance().Event_GamePause.Add(this, &FacebookLikes::OnPause);
}

void FacebookLikes::JumpToFacebookPage() {
    // Set before the page opens, so that the flag is there whenever the resume comes.
    _isVisiting = true;
    engine::World::Current().application.onOpenPage.Raise(ServerConfig::FacebookUrl());
}

void FacebookLikes::OnPause(bool isAway) {
    // The exchange clears the flag, so one visit counts for one return only.
    if (!isAway && std::exchange(_isVisiting, false))
        GiveUserReward();
}

// Once an account. It is in the file after the next save.
void FacebookLikes::GiveUserReward() {
    UserBasicData& player = UserBasicData::Instance();
    if (player.LikeOurAppInFacebook)
        return;
    player.LikeOurAppInFacebook = true;
    TovrelEventManager::instance().Raise(LikeUsInFacebookEvent());
}
