#pragma once
#include <string>

enum class ChannelType { None, iOS, GooglePlay, iOS_IW, Count };

// The store that this build belongs to, under the names that others know it by.
namespace PlatformManager {

inline ChannelType GetChannelType() {
    return ChannelType::GooglePlay;
}
inline std::string GetChannelString() { // for analytics
    return "GooglePlay";
}
inline std::string GetPlatformString() { // a folder of the downloads
    return "Android";
}
inline std::string GetServerChannelString() { // for the game server
    return "android";
}

} // namespace PlatformManager
