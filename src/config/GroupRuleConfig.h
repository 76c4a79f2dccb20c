#pragma once
#include "config/ConfigTable.h"
#include "config/UserGroup.h"
#include "tables/GroupRule2Data.h"
#include "tables/GroupRuleData.h"

// The first row that accepts a player gives the player's group. The last accepts everyone; if it doesn't, the
// answer is that of the question before.

// By what players pay.
class GroupRuleConfig : public ConfigTable<GroupRuleConfig, GroupRuleData> {
public:
    static constexpr const char* Name = "GroupRule";
    int GetIDWith(const GroupMemberRepresent& member);
    const GroupRuleData* GetDataByID(int id) const { return Find(&GroupRuleData::ID, id); }

private:
    int _lastQueryID = 0;
};

// By how much they play.
class ActiveGroupRuleConfig : public ConfigTable<ActiveGroupRuleConfig, GroupRule2Data> {
public:
    static constexpr const char* Name = "GroupRule2";
    int GetIDWith(const GroupMemberRepresent& member);
    const GroupRule2Data* GetDataById(int id) const { return Find(&GroupRule2Data::ID, id); }

private:
    int _lastQueryID = 0;
};
