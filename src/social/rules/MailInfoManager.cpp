#include "social/rules/MailInfoManager.h"

#include "social/rules/MailFactory.h"
#include "userdata/UserBasicData.h"

#include <algorithm>

bool MailInfoManager::AddMailInfoAndSave(const MailInfor& mail) {
    UserBasicData& player = UserBasicData::Instance();
    if (std::ranges::count(*player.MailInforList, mail.MajorKey, &MailInfor::MajorKey) > 0)
        return false;
    player.MailInforList->push_back(mail);
    player.Save();
    return true;
}

void MailInfoManager::AddMailInfoIgnoreDuplicate(const MailInfor& mail) {
    UserBasicData::Instance().MailInforList->push_back(mail);
}

void MailInfoManager::SendLocalNotificationRewardMail() {
    if (const auto mail = MailFactory::CreateLocalMail(LocalMailType::NotificationRewardMail))
        AddMailInfoAndSave(*mail);
}

void MailInfoManager::SendPassFinalRewardMail(std::uint64_t credits) {
    auto mail = MailFactory::CreateLocalMail(LocalMailType::PassFinalReward);
    if (!mail)
        return;
    std::vector<MailInfor>& mails = *UserBasicData::Instance().MailInforList;
    const auto waiting = std::ranges::find(mails, mail->MajorKey, &MailInfor::MajorKey);
    if (waiting == mails.end()) {
        mail->Bonus = credits;
        mails.push_back(std::move(*mail));
    } else {
        waiting->Bonus += credits;
    }
    UserBasicData::Instance().Save();
}

void MailInfoManager::RemoveMailByType(std::string_view type) {
    UserBasicData& player = UserBasicData::Instance();
    std::erase_if(*player.MailInforList, [type](const MailInfor& mail) { return mail.Type == type; });
    player.Save();
}
