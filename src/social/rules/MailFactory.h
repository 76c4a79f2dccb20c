#pragma once
#include "userdata/MailInfor.h"

#include <optional>

// Mails that the game writes itself. Their texts and gifts stand in the table MailText; none without a row.
namespace MailFactory {

std::optional<MailInfor> CreateUpdateMail(); // thanks for playing this version

} // namespace MailFactory
