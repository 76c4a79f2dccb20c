#pragma once
#include "engine/core/Enum.h"
#include "sdk/FacebookSDK.h"

#include <string>

ENUM(SharePlace, BigWin, EpicWin, Tournament, JACKPOT, MegaWin, IncredibleWin, None)

// What players tell their friends on Facebook.
namespace ShareManager {

// A tournament names its rank, None gives the text back.
std::string GetShareText(SharePlace place, const std::string& text = "", int tournamentRank = 1);
std::string GetSharePhotoURL(SharePlace place, int tournamentRank = 1);

void PublishEasyShare(
    const std::string& description, const std::string& photoURL, const FacebookCallback& callback);

void ShareToFaceBookWithScreeSort(); // the screen as it is, among the player's photos

} // namespace ShareManager
