#pragma once
#include "config/IAPCatalogConfig.h"
#include "config/TableSheet.h"
#include "config/check/Rules.h"

namespace content {

// The rows of the table itself or of another one of its workbook; none if that cannot be read.
template <class Row>
std::vector<Row> RowsOf(const Table& table, const char* name) {
    const Sheet* sheet = table.Find(name);
    return sheet ? TableSheet<Row>(*sheet).DataArray : std::vector<Row>();
}

// For ids that stand in a text among others, which the schema cannot follow.
void IdExists(
    const Table& table,
    std::size_t row,
    const char* column,
    const std::string& id,
    const char* target,
    const char* targetColumn = "Id");

// Conditions under which missions and cash back count, as lists of kinds and of parameters.
void CountConditionsRead(
    const Table& table,
    std::size_t row,
    const char* column,
    const std::string& kinds,
    const std::string& parameters);

void HasRows(const Table& table);

// --- rules for a column, which several subjects have

void KeysAreThereOnce(const Table& table, const char* column);
void NumbersRead(const Table& table, const char* column);
void MachinesExist(const Table& table, const char* column);
void MachinesAreForVIPs(const Table& table, const char* column);
// Their titles tell which feature sells them. It must be one of these.
void ProductsLeadTo(const Table& table, const char* column, ProductFeature first, ProductFeature last);

} // namespace content
