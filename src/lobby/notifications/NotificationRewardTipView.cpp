#include "lobby/notifications/NotificationRewardTipView.h"

#include "config/MailTextConfig.h"
#include "engine/view/Text.h"
#include "social/rules/MailFactory.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(NotificationRewardTipView, FIELD(bonusText))

std::string NotificationRewardTipView::BonusText() {
    const char* key = MailFactory::GetMailKey(LocalMailType::NotificationRewardMail);
    const MailTextData* mail = MailTextConfig::Instance().TryGetDataWithKey(key);
    return StringUtility::FormatNumberStringWithComma(mail ? static_cast<std::uint64_t>(mail->Bonus) : 0);
}

void NotificationRewardTipView::OnInit() {
    bonusText->text = BonusText();
}
