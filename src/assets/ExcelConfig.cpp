/*
 * Joins workbook, sheet and folder kind into names, so workbook "CoreSetting" of kind IOS lies in
 * bundle "coresetting_excelios", its name in lower case.
 */
#include "assets/ExcelConfig.h"

#include "engine/core/Files.h"

std::string ExcelConfig::GetTopDir(ExcelDirType type) {
    return type == ExcelDirType::IOS ? "ExcelsIOS/" : "Excels/";
}

std::string ExcelConfig::GetExportFileName(const std::string& workbook, const std::string& sheet) {
    return workbook + "_" + sheet;
}

std::string ExcelConfig::GetBundleName(ExcelDirType type, const std::string& workbook) {
    return engine::ToLower(workbook) + (type == ExcelDirType::IOS ? "_excelios" : "_excel");
}
