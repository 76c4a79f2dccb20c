#pragma once
#include "config/ConfigTable.h"
#include "tables/NewPiggyBankData.h"
#include "utility/NumberText.h"

// The piggy banks that spins fill, by level from 1 on.
class NewPiggyBankConfig : public ConfigTable<NewPiggyBankConfig, NewPiggyBankData> {
public:
    static constexpr const char* Name = "NewPiggyBank";

    const std::vector<NewPiggyBankData>& Datas() const { return Rows(); }
    const NewPiggyBankData* GetDataByLevel(int level) const { return Find(&NewPiggyBankData::Level, level); }
    const NewPiggyBankData* GetDataByProductId(std::string_view id) const { // of a row of the catalogue
        return Find(&NewPiggyBankData::ProductId, NumberText::Read<int>(id).value_or(0));
    }
};
