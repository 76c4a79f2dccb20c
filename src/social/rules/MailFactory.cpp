#include "social/rules/MailFactory.h"

#include "config/MailTextConfig.h"
#include "utility/BuildUtility.h"

std::optional<MailInfor> MailFactory::CreateUpdateMail() {
    constexpr const char* kKey = "sys_update";
    const MailTextData* text = MailTextConfig::Instance().TryGetDataWithKey(kKey);
    if (!text)
        return std::nullopt;
    return MailInfor{
        .Title = "",
        .Message = text->Val,
        .Bonus = static_cast<std::uint64_t>(text->Bonus),
        .Type = "0",
        .State = MailState::DoneConfirm,
        .MailTextKey = kKey,
        .MajorKey = kKey + BuildUtility::GetBundleVersion()};
}
