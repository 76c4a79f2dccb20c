/*
 * Finds the group of the player. New players get a fixed group; for others OfPlayer gathers the
 * figures, GroupMemberRepresent turns each into its class, and the group rules choose the ID from
 * these classes.
 */
#include "config/UserGroup.h"

#include "config/GroupRepresentConfig.h"
#include "config/GroupRuleConfig.h"
#include "framework/NetworkTimeHelper.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserMachineData.h"
#include "utility/TimeUtility.h"

namespace {

constexpr int kNewBieDays = 3;

int Average(int sum, int days) {
    // Whole division drops the rest: 7 in 2 days gives 3. Without days the average is 0 instead of
    // a division by zero.
    return days == 0 ? 0 : sum / days;
}

} // namespace

GroupMember GroupMember::OfPlayer() {
    const UserBasicData& user = UserBasicData::Instance();
    // The values are matched by position, so their order must follow that of GroupMember.
    return {
        user.TotalPayAmount,
        user.BuyNumber,
        user.LastPayTime,
        user.HistoryMaxPaid,
        Average(UserMachineData::Instance().TotalSpinCount, user.SpinDays),
        Average(user.LoginTimes, user.LoginDays)};
}

GroupMemberRepresent::GroupMemberRepresent(const GroupMember& member) {
    const auto classOf = [](auto value, GroupRepresent type) {
        // The cast drops any fraction before the class is looked up.
        return GroupRepresentConfig::Instance().GetRepresent(static_cast<int>(value), type);
    };
    PayAmount = classOf(member.PayAmount, GroupRepresent::PayAmount);
    PayCount = classOf(member.PayCount, GroupRepresent::PayCount);
    HasPayInValidPeriod = GroupRepresentConfig::GetHasPayInValidPeriodRepresent(member.LastPaytime);
    HistoryMaxPay = classOf(member.HistoryMaxPay, GroupRepresent::HistoryMaxPay);
    SpinAverage = classOf(member.SpinAverage, GroupRepresent::Spin);
    SessionAverage = classOf(member.SessionAverage, GroupRepresent::Session);
}

bool UserGroup::IsNewBie() {
    const UserBasicData& user = UserBasicData::Instance();
    const DateTime now = NetworkTimeHelper::Instance().GetNowTime();
    // A difference of exactly 3 still counts as new, but a paying player doesn't, however recent
    // the start.
    return TimeUtility::DaysLeft(user.FirstEnterGameTime, now) <= kNewBieDays && !user.IsPayUser();
}

bool UserGroup::IsFirstDay() {
    return TimeUtility::IsSameDay(
        UserBasicData::Instance().FirstEnterGameTime, NetworkTimeHelper::Instance().GetNowTime());
}

int UserGroup::GetUserGroupID() {
    // NewBie goes first, so the rules aren't asked about new players.
    return IsNewBie() ? NewBie : GetUserGroupIDWith(GroupMember::OfPlayer());
}

int UserGroup::GetUserGroupIDWith(const GroupMember& member) {
    return GroupRuleConfig::Instance().GetIDWith(GroupMemberRepresent(member));
}
