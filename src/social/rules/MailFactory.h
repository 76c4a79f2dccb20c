#pragma once
#include "userdata/MailInfor.h"

#include <optional>

struct Discount;

// The mails that the game writes itself.
enum class LocalMailType {
    UpdateMail,               // thanks for playing this version
    NotificationRewardMail,   // for reminders that have been on for a while
    WinningBoostActivityMail, // what a boost of wins has earned, which its event fills in
    PassFinalReward,          // what the chest of a season has held, which the pass fills in
};

// Their texts and gifts stand in the table MailText.
namespace MailFactory {

const char* GetMailKey(LocalMailType type);                   // of its row there
std::optional<MailInfor> CreateLocalMail(LocalMailType type); // none without a row

inline constexpr const char* kRateUsType = "8";
MailInfor CreateRateUsMail(std::string message, std::uint64_t bonus); // needs no row

inline constexpr const char* kDiscountType = "10";
MailInfor CreateDiscountMail(const Discount& discount); // which has its text

} // namespace MailFactory
