#pragma once

// Names of files that downloads bring, the same on the content server and on the device.
namespace LiveUpdateConfig {

inline constexpr char kBundleInfoFileName[] = "BundleInfo.txt";
inline constexpr char kAssetMapFileName[] = "AssetMap.txt";
inline constexpr char kResourceInfoFileName[] = "resourceinfo"; // the bundle that holds these two
inline constexpr char kMachineVersionFileSuffix[] = "_version";

} // namespace LiveUpdateConfig
