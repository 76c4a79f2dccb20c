#pragma once
#include "utility/DateTime.h"

// What sorts players into groups.
struct GroupMember {
    float PayAmount = 0; // dollars
    int PayCount = 0;
    DateTime LastPaytime;
    float HistoryMaxPay = 0;
    int SpinAverage = 0, SessionAverage = 0; // a day on which the player spins, or comes

    static GroupMember OfPlayer();
};

// The same in a few classes, see GroupRepresentConfig.
struct GroupMemberRepresent {
    int PayAmount, PayCount, HasPayInValidPeriod, HistoryMaxPay, SpinAverage, SessionAverage;

    explicit GroupMemberRepresent(const GroupMember& member);
};

namespace UserGroup {

// Players who have not paid belong to a group of their own for their first days.
inline constexpr int NewBie = 1;
bool IsNewBie();

// Then the game asks for nothing, neither a login nor reminders.
bool IsFirstDay();

int GetUserGroupID(); // by what the player pays
int GetUserGroupIDWith(const GroupMember& member);

} // namespace UserGroup
