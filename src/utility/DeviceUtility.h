#pragma once
#include <string>

// What the game runs on: the proportions of its screen, and facts for servers and analytics.
namespace DeviceUtility {

inline constexpr int DesignWidth = 1920, DesignHeight = 1080;
inline constexpr int IphoneXWidth = 2436, IPhoneXHeight = 1125;
inline constexpr float DesignRatio = 1920.0f / 1080, IphoneXAspect = 2436.0f / 1125;

float GetScreenWidthHeightRatio(); // of the window as it is now
float GetDesignWidthHeightRatio();
bool IsIPadResolution();    // nearly square, as 4:3 is and 3:2 is not
bool IsIphoneXResolution(); // at least as long as 2436:1125

bool IsConnectLocalNet(); // through a cable or Wi-Fi, which is all that a desktop has

std::string GetDeviceId(); // made up on the first start and kept with the player's data
void SetDeviceId(const std::string& id);
std::string GetDeviceModel();
std::string GetOperatingSystem();    // with its version
std::string GetGraphicsDeviceName(); // empty without a window
std::string GetGraphicsDeviceType(); // "opengl"
int GetSystemMemorySize();           // megabytes
std::string GetNationName();         // in English, by the device's language settings

} // namespace DeviceUtility
