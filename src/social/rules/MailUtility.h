#pragma once
#include "engine/core/Enum.h"

#include <cstdint>
#include <string>

struct MailInfor;

ENUM(
    SystemMailType,
    None,
    ProgressRecoveryMail,
    CompensateMail,
    VipCompensateMail,
    SaleOffIAP,
    Reward,
    BillBoard)

// What a mail of the server brings: its message is this as JSON. One that is no JSON brings nothing.
struct MailInforExtension {
    bool IsEmpty() const; // there is nothing to be paid

    std::string Msg;
    SystemMailType SystemType = SystemMailType::None;
    std::uint64_t Credits = 0, PiggyBankCredits = 0;
    int Exp = 0, Level = 0, VipExp = 0, VipLevel = 0;
    int LongLucky = 0, TotalSpinCount = 0, Priority = 0;
};

namespace MailUtility {

MailInforExtension String2MailInforExtension(const std::string& message);
bool HasBonus(const MailInfor& mail);
bool ShouldShowReward(const MailInfor& mail); // it brings one by itself
void GetMailReward(const MailInfor& mail);    // pays it. Whoever marks the mail holds a SaveOnce around both

// As players read it. A gift stands in place of "{0}".
std::string MailInfor2Message(const MailInfor& mail);
std::string GetMailBonusText(const MailInfor& mail);

int GetRank(const MailInfor& mail); // in a tournament that it rewards; 0 without one

// For analytics.
std::string GetMailTypeString(const std::string& type);
std::string GetSystemMailTypeString(SystemMailType type);

} // namespace MailUtility
