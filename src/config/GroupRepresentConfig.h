#pragma once
#include "config/ConfigTable.h"
#include "tables/GroupRepresentData.h"
#include "utility/DateTime.h"

enum class GroupRepresent { PayAmount, PayCount, HistoryMaxPay, Spin, Session };

// Makes a few classes of what players pay and play. Each row has the classes of one measure: the first for
// values below the first limit, and so on.
class GroupRepresentConfig : public ConfigTable<GroupRepresentConfig, GroupRepresentData> {
public:
    static constexpr const char* Name = "GroupRepresent";
    static void Check(const std::vector<GroupRepresentData>& rows, const TellMistake& tell);

    int GetRepresent(int value, GroupRepresent type) const;
    int GetLen(GroupRepresent type) const; // the number of classes
    const GroupRepresentData* GetDataByModel(std::string_view model) const {
        return Find(&GroupRepresentData::Model, model);
    }
    static int GetHasPayInValidPeriodRepresent(DateTime date); // 1 for a payment in the last 7 days, else 0
};
