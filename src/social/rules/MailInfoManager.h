#pragma once
#include <cstdint>
#include <string_view>

struct MailInfor;

// The player's mailbox, which is part of the records.
namespace MailInfoManager {

bool AddMailInfoAndSave(const MailInfor& mail);         // false if it is there already
void AddMailInfoIgnoreDuplicate(const MailInfor& mail); // beside others of the same key; not saved at once
void SendLocalNotificationRewardMail();
void SendPassFinalRewardMail(std::uint64_t credits); // beside those of an earlier season that still wait
void RemoveMailByType(std::string_view type);        // and saves

} // namespace MailInfoManager
