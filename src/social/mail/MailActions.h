#pragma once
#include "framework/Callback.h"
#include "userdata/MailInfor.h"

// What players do with a mail.
namespace MailActions {

void HandleClickMail(const MailInfor& mail, const Callback<>& close); // which closes the mailbox, if need be
void HandleDeleteMail(const MailInfor& mail);

} // namespace MailActions
