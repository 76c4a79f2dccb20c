/*
 * Holds checks that several subjects share, for a whole table, a column or one id. The column
 * checks walk all rows and report each mistake at its row and column, without stopping at the
 * first. Those that compare with another table get it through Find or RowsOf, and take one that
 * cannot be read as empty.
 */
#include "config/check/CommonRules.h"

#include "core/spin/CoreDefine.h"
#include "tables/MachineUnlockSettingData.h"
#include "utility/StringParsing.h"

#include <set>

namespace content {

void IdExists(
    const Table& table,
    std::size_t row,
    const char* column,
    const std::string& id,
    const char* target,
    const char* targetColumn) {
    const Sheet* sheet = table.Find(target);
    for (std::size_t other = 0; sheet && other < sheet->RowCount(); ++other) {
        // The whole cell must be this one id: a cell with the texts 5 and 6 does not match 5.
        if (sheet->Texts(other, targetColumn) == std::vector{id})
            return;
    }
    // Also reached when the target cannot be found, as the loop is then passed over.
    table.Report(row, column, "there is no \"" + id + "\" in " + target);
}

void HasRows(const Table& table) {
    // There is no row to point to, so this goes straight to the problems, with the path of the
    // table.
    if (table.sheet.RowCount() == 0)
        table.all.problems.push_back(Schema::PathOf(table.name) + ": has no rows");
}

// The game finds rows by these texts: the first of several would hide the others.
void KeysAreThereOnce(const Table& table, const char* column) {
    std::set<std::string> keys;
    for (std::size_t row = 0; row < table.sheet.RowCount(); ++row) {
        const auto key = table.sheet.Get<std::string>(row, column);
        // The first row with a key passes and each later one is told: a key in rows 2, 5 and 9
        // gives reports for 5 and 9.
        if (!keys.insert(key).second)
            table.Report(row, column, key + " is there twice");
    }
}

// Texts may hold numbers, and lists such as 3,100;7,250. What begins as one of these is one.
void NumbersRead(const Table& table, const char* column) {
    for (std::size_t row = 0; row < table.sheet.RowCount(); ++row) {
        const auto text = table.sheet.Get<std::string>(row, column);
        // Anything but 0 means a text that does not begin as a number, such as a1; for an empty
        // text it is npos.
        if (text.find_first_of("0123456789-") != 0)
            continue;
        for (const std::string& pair : StringUtility::Split(text, ';')) {
            for (const std::string& number : StringUtility::Split(pair)) {
                if (!NumberText::Read<double>(number))
                    table.Report(row, column, "\"" + number + "\" is not a number");
            }
        }
    }
}

// Some machines are still to come.
void MachinesExist(const Table& table, const char* column) {
    for (std::size_t row = 0; row < table.sheet.RowCount(); ++row) {
        for (const std::string& machine : table.sheet.Texts(row, column)) {
            if (std::ranges::find(CoreDefine::AllMachineNames, machine) ==
                std::end(CoreDefine::AllMachineNames))
                table.Report(row, column, "there is no machine " + machine);
        }
    }
}

void MachinesAreForVIPs(const Table& table, const char* column) {
    const auto machines = RowsOf<MachineUnlockSettingData>(table, "MachineUnlockSetting");
    for (std::size_t row = 0; row < table.sheet.RowCount(); ++row) {
        // Has comes first, so that Key is only asked for where the table has that column.
        if (table.sheet.Has("Key") && table.sheet.Get<std::string>(row, "Key") != "vip")
            continue; // bets of any other machines
        for (const std::string& name : table.sheet.Texts(row, column)) {
            const auto machine = std::ranges::find(machines, name, &MachineUnlockSettingData::Key);
            // The end test must come first, since end has no machine to look at.
            if (machine == machines.end() || machine->MapMachineType != MapMachineType::Vip)
                table.Report(row, column, "the lobby has no VIP machine " + name);
        }
    }
}

void ProductsLeadTo(const Table& table, const char* column, ProductFeature first, ProductFeature last) {
    const std::vector<IAPCatalogData> products = RowsOf<IAPCatalogData>(table, "Game/GameSetting_IAPCatalog");
    for (std::size_t row = 0; row < table.sheet.RowCount(); ++row) {
        for (const std::string& id : table.sheet.Texts(row, column)) {
            const auto product = std::ranges::find(products, id, &IAPCatalogData::ID);
            if (product == products.end())
                continue; // told as a reference
            const ProductFeature feature = IAPCatalogConfig::GetFeature(product->Title);
            // Both ends are allowed, and what lies between them follows the order of the enum.
            if (feature < first || feature > last)
                table.Report(
                    row,
                    column,
                    "the title of product " + id + ", \"" + product->Title + "\", leads to " +
                        std::string(engine::NameOf(feature)));
        }
    }
}

} // namespace content
