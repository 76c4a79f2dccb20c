#include "tools/content/TableRules.h"

#include "engine/core/Content.h"

#include <fnmatch.h>

namespace content {
namespace {

void SymbolsHavePictures(const Table& table) {
    for (std::size_t row = 0; row < table.sheet.RowCount(); ++row) {
        const std::string& name = table.sheet.Get<std::string>(row, "artAsset");
        const std::string path = "Images/Symbols/" + name + ".png"; // its blurred twin is made with it
        if (!name.empty() && !table.content.Read(path))
            table.Report(row, "artAsset", "there is no " + path);
    }
}

constexpr struct {
    const char* tables; // * stands for any characters
    void (*rule)(const Table& table);
} kRules[] = {
    {"Machine/*_Symbol", SymbolsHavePictures},
};

} // namespace

void ApplyRules(const Table& table) {
    for (const auto& [tables, rule] : kRules) {
        if (fnmatch(tables, table.name.c_str(), 0) == 0)
            rule(table);
    }
}

} // namespace content
