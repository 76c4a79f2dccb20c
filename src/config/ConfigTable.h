#pragma once
#include "assets/AssetManager.h"
#include "config/TableSheet.h"
#include "engine/core/Log.h"

#include <algorithm>
#include <functional>
#include <memory>
#include <string>
#include <vector>

// Names a mistake: the row, counted from 0, its column, and what is wrong.
using TellMistake =
    std::function<void(std::size_t row, const std::string& column, const std::string& problem)>;

// Workbooks.
struct GameConfig {
    static constexpr const char *SubDir = "Game/", *ExcelName = "GameSetting";
};
struct SystemConfig {
    static constexpr const char *SubDir = "System/", *ExcelName = "SystemSetting";
};

// Base of the tables that the whole game asks: the rows of one sheet and the questions to them.
//
//   class VIPConfig : public ConfigTable<VIPConfig, VIPData> {
//   public:
//       static constexpr const char* Name = "VIP"; // of the sheet
//       static void Check(const std::vector<VIPData>& rows, const TellMistake& tell);
//
// New rows count all together or not at all: if the sheet is missing, has a mistake or doesn't pass Check,
// the old ones stay and the log says why. The content check applies Check too. A table needs it only for what
// its questions rely on and the schema cannot say. ConfigManager.cpp lists all tables.
//
// Rows that are handed out by pointer live until the next live update.
template <class Config, class Row, class Workbook = GameConfig>
class ConfigTable : public SimpleSingleton<Config> {
public:
    using RowType = Row;
    using WorkbookType = Workbook;

    ConfigTable() { LoadData(); }

    static void Reload() {
        ConfigTable& table = SimpleSingleton<Config>::Instance();
        table.LoadData();
    }
    static void Check(const std::vector<Row>&, const TellMistake&) {}

protected:
    const std::vector<Row>& Rows() const { return _sheet->DataArray; }

    // The first row with this value in the column; null if there is none.
    template <class Value, class Wanted>
    const Row* Find(Value Row::*column, const Wanted& value) const {
        const auto row = std::ranges::find(Rows(), value, column);
        return row == Rows().end() ? nullptr : &*row;
    }

    // The row of the band with the value; each row has the lower end of its own. Values below all of them
    // belong to the first. Null without rows.
    template <class Value, class Wanted>
    const Row* FindBand(Value Row::*from, const Wanted& value) const {
        const auto above = std::ranges::upper_bound(Rows(), value, {}, from);
        return Rows().empty() ? nullptr : &*(above == Rows().begin() ? above : above - 1);
    }

    // For questions that always have an answer.
    static const Row& OrEmpty(const Row* row) {
        static const Row kEmpty;
        return row ? *row : kEmpty;
    }

private:
    void LoadData() {
        const std::string file = ExcelConfig::GetExportFileName(Workbook::ExcelName, Config::Name);
        auto sheet = AssetManager::Instance().LoadExcelAsset<TableSheet<Row>>(
            Workbook::SubDir, Workbook::ExcelName, Config::Name);
        bool isWhole = sheet != nullptr;
        if (sheet) {
            Config::Check(sheet->DataArray, [&](std::size_t row, const auto& column, const auto& problem) {
                engine::LogWarning(file, ".tsv:", row + 2, ": ", column, ": ", problem);
                isWhole = false;
            });
        }
        if (isWhole)
            _sheet = std::move(sheet);
        else
            engine::LogWarning(
                file, " is missing or faulty; the game goes on with ", Rows().size(), " old rows");
    }

    std::shared_ptr<const TableSheet<Row>> _sheet = std::make_shared<TableSheet<Row>>();
};
