#pragma once

// The game's page on Facebook.
namespace FacebookLikes {

void JumpToFacebookPage(); // in the player's browser

} // namespace FacebookLikes
