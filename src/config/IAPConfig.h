#pragma once

// The workbook of what the store offers beside its packages, which the server may change at any time.
struct IAPConfig {
    static constexpr const char *SubDir = "IAP/", *ExcelName = "IAPSetting";
};
