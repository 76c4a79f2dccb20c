#pragma once
#include <string>

// Makes the player one of a group, for testers.
namespace PlayerGroupTest {

// "5,3": the groups of the tables GroupRule and GroupRule2. The player gets the smallest payments, spins and
// logins that these accept. "1,1": as one who has just begun.
void SetGroupID(const std::string& groups);

} // namespace PlayerGroupTest
