/*
 * Turns a pair of group ids into user data that the two rules accept. For each figure it takes the
 * first class that the rule lists, translates it into a value and writes that over the player's
 * payments, spins or logins. Both rules are looked up before the first write, so refused input
 * changes nothing.
 */
#include "shell/tester/PlayerGroupTest.h"

#include "config/GroupRepresentConfig.h"
#include "config/GroupRuleConfig.h"
#include "framework/LogUtility.h"
#include "framework/NetworkTimeHelper.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserMachineData.h"
#include "utility/StringParsing.h"

namespace {

// The smallest value of the first class that a rule accepts.
int LeastOf(const char* model, const std::vector<int>& accepted) {
    // Class 0 stands for the value 0 and class n is found at index n - 1, so a first class of 3
    // reads RealValue[2]. A model without a row gives 0. The list needs at least one entry, since
    // front() of an empty vector is undefined.
    const GroupRepresentData* row = GroupRepresentConfig::Instance().GetDataByModel(model);
    return accepted.front() == 0 || !row ? 0 : row->RealValue[accepted.front() - 1];
}

void SetPayments(int count, int total, int highest, DateTime last) {
    UserBasicData& user = UserBasicData::Instance();
    user.BuyNumber = count;
    user.TotalPayAmount = static_cast<float>(total);
    user.HistoryMaxPaid = static_cast<float>(highest);
    user.LastPayTime = last;
}

// Averages are those of a day.
int DaysOf(Saved<int>& days, const char* name) {
    // With 0 days the product of average and days would be 0 for every group. The 1 is written to
    // the saved field, so it stays after this call.
    if (days == 0) {
        LogUtility::Log(name, " = 0");
        days = 1;
    }
    return days;
}

} // namespace

void PlayerGroupTest::SetGroupID(const std::string& groups) {
    UserBasicData& user = UserBasicData::Instance();
    UserMachineData& machines = UserMachineData::Instance();
    if (groups == "1,1") {
        SetPayments(0, 0, 0, DateTime());
        machines.TotalSpinCount = 0;
        user.LoginTimes = 0;
        return;
    }
    if (groups.empty())
        return LogUtility::Log("Input is null");
    const std::vector<std::string> ids = StringUtility::Split(groups);
    // Keeps the reads of ids[0] and ids[1] within the list. Input with three parts, such as
    // "5,3,1", passes here and is refused by the size test below.
    if (ids.size() < 2)
        return LogUtility::Log("Input does not contain , ");
    const auto id = [&](std::size_t index) { return NumberText::Read<int>(ids[index]).value_or(0); };
    const GroupRuleData* rule = GroupRuleConfig::Instance().GetDataByID(id(0));
    const GroupRule2Data* activeRule = ActiveGroupRuleConfig::Instance().GetDataById(id(1));
    if (ids.size() != 2 || !rule || !activeRule)
        return LogUtility::Log("Input is wrong");

    // The last payment is set to now, or to 8 days ago, which is just outside a week.
    const bool hasPaidLately = rule->HasPayInWeek.front() != 0;
    SetPayments(
        LeastOf("PayCount", rule->PayCount),
        LeastOf("PayAmout", rule->PayAmout),
        LeastOf("HistoryMaxPay", rule->HistoryMaxPaid),
        NetworkTimeHelper::Instance().GetNowTime() - std::chrono::days(hasPaidLately ? 0 : 8));
    // The data holds totals, while the rule speaks of a day: an average of 50 over 4 days of spins
    // is stored as 200.
    machines.TotalSpinCount = LeastOf("Spin", activeRule->Spin) * DaysOf(user.SpinDays, "SpinDays");
    user.LoginTimes = LeastOf("Session", activeRule->Session) * DaysOf(user.LoginDays, "LoginDays");
}
