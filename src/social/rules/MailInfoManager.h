#pragma once

struct MailInfor;

// The player's mailbox, which is part of the records.
namespace MailInfoManager {

bool AddMailInfoAndSave(const MailInfor& mail); // false if it is there already
void SendLocalNotificationRewardMail();

} // namespace MailInfoManager
