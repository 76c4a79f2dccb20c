#include "social/rules/MailFactory.h"

#include "config/MailTextConfig.h"
#include "userdata/Discount.h"
#include "utility/BuildUtility.h"

namespace {

// In the order of LocalMailType. A mailbox has one mail of a kind, but one for each version of the game, and
// all those of boosts.
constexpr struct {
    const char *key, *type;
    MailState state = MailState::DoneConfirm;
} kMails[] = {
    {"sys_update", "0"},
    {"notification_reward", "11"},
    {"winning_boost_activity", "0", MailState::WaitingConfirm},
    {"pass_final_reward", "12"},
};

} // namespace

const char* MailFactory::GetMailKey(LocalMailType type) {
    return kMails[static_cast<int>(type)].key;
}

std::optional<MailInfor> MailFactory::CreateLocalMail(LocalMailType type) {
    const auto& [key, kind, state] = kMails[static_cast<int>(type)];
    const MailTextData* text = MailTextConfig::Instance().TryGetDataWithKey(key);
    if (!text)
        return std::nullopt;
    return MailInfor{
        .Title = "",
        .Message = text->Val,
        .Bonus = static_cast<std::uint64_t>(text->Bonus),
        .Type = kind,
        .State = state,
        .MailTextKey = key,
        .MajorKey = type == LocalMailType::UpdateMail ? key + BuildUtility::GetBundleVersion() : kind};
}

MailInfor MailFactory::CreateRateUsMail(std::string message, std::uint64_t bonus) {
    return MailInfor{
        .Title = "",
        .Message = std::move(message),
        .Bonus = bonus,
        .Type = kRateUsType,
        .State = MailState::DoneConfirm,
        .MailTextKey = "rate_us",
        .MajorKey = kRateUsType};
}

MailInfor MailFactory::CreateDiscountMail(const Discount& discount) {
    return MailInfor{
        .Title = "",
        .Message = discount.GiftInfo,
        .Bonus = static_cast<std::uint64_t>(discount.Id),
        .Type = kDiscountType,
        .State = MailState::DoneConfirm,
        .MailTextKey = "discount",
        .MajorKey = "9_" + std::to_string(discount.Id)};
}
