#pragma once
#include <string>

// Where the game's services and pages are: all of them below the address of the game server.
namespace ServerConfig {

std::string GameServerUrl(const std::string& path = ""); // ends with a slash

inline std::string FeedbackServerUrl() {
    return GameServerUrl("add_feedback");
}

inline std::string FacebookGraphUrl() {
    return GameServerUrl("graph/");
}

// For the player's browser.
inline std::string GoogleStoreUrl() { // to update the game
    return GameServerUrl("store");
}
inline std::string GoogleStoreScorePageUrl() { // to rate it
    return GameServerUrl("store/rate");
}
inline std::string FacebookUrl() {
    return GameServerUrl("page");
}
inline std::string APPLINK() { // followed by "title=", "&desc=" and "&image="
    return GameServerUrl("facebook?");
}

// Pictures.
inline std::string SharePhotoBaseURL() {
    return GameServerUrl("slots-release/image/");
}
inline std::string SharePhotoURL() {
    return SharePhotoBaseURL() + "share001.jpg";
}
inline std::string CollectCardURL() { // of the older album
    return GameServerUrl("slots-debug/collectcard/");
}
inline std::string ZvsCardURL() {
    return GameServerUrl("slots-release/collectcard/");
}

} // namespace ServerConfig
