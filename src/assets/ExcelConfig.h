#pragma once
#include <string>

enum class ExcelDirType { Default, IOS };

// How sheets of workbooks are named.
namespace ExcelConfig {

// Kinds of folders, in the order in which a sheet is looked for.
inline constexpr ExcelDirType kDirTypes[] = {ExcelDirType::Default, ExcelDirType::IOS};

std::string GetTopDir(ExcelDirType type);                                             // "Excels/"
std::string GetExportFileName(const std::string& workbook, const std::string& sheet); // "CoreSetting_Lucky"
std::string GetBundleName(ExcelDirType type, const std::string& workbook);            // "coresetting_excel"

} // namespace ExcelConfig
