#pragma once

// How this build keeps its workbooks.
namespace AssetConfig {

inline constexpr bool IsUseExcelAssetBundle = true;       // packaged, beside those that are built in
inline constexpr bool IsExcelAssetBundleEncrypted = true; // the packaged ones

} // namespace AssetConfig
