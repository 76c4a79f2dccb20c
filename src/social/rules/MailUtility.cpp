#include "social/rules/MailUtility.h"

#include "config/MailTextConfig.h"
#include "core/features/RTPCtrlManager.h"
#include "engine/core/Json.h"
#include "progress/rules/UserLevelSystem.h"
#include "progress/rules/VIPSystem.h"
#include "social/rules/MailFactory.h"
#include "userdata/CreditsManager.h"
#include "userdata/LevelData.h"
#include "userdata/MailInfor.h"
#include "userdata/UserBasicData.h"
#include "utility/NumberText.h"
#include "utility/StringParsing.h"
#include "utility/StringUtility.h"

#include <algorithm>

using engine::Json;

namespace {

constexpr float kVipCompensateFactor = 1.5f;

template <class Number>
void Read(const Json& json, const char* key, Number& value) {
    const auto found = json.find(key);
    if (found != json.end() && found->is_number() && (std::is_signed_v<Number> || *found > 0))
        value = found->get<Number>();
}

void Pay(std::uint64_t credits) {
    CreditsManager::Instance().AddCredits(credits, CreditsChangeSource::ReadMailBoxBonus);
}

std::uint64_t CreditsOf(const MailInforExtension& payload) {
    return payload.SystemType == SystemMailType::VipCompensateMail
        ? static_cast<std::uint64_t>(static_cast<float>(payload.Credits) * kVipCompensateFactor)
        : payload.Credits;
}

void GetMailExtensionReward(const MailInforExtension& payload) {
    UserBasicData& player = UserBasicData::Instance();
    UserLevelSystem& levels = UserLevelSystem::Instance();
    RTPCtrlManager& luck = RTPCtrlManager::Instance();
    VIPSystem& vip = VIPSystem::Instance();
    switch (payload.SystemType) {
    case SystemMailType::ProgressRecoveryMail:
        if (levels.Level() <= payload.Level)
            levels.SetLevel({static_cast<float>(payload.Level), static_cast<float>(payload.Exp)});
        player.LuckyCount = payload.LongLucky;
        vip.AddVIPPoint(payload.VipExp, /*save=*/false);
        Pay(CreditsOf(payload));
        break;
    case SystemMailType::VipCompensateMail:
        vip.AddVIPPoint(payload.VipExp, /*save=*/false);
        [[fallthrough]];
    case SystemMailType::CompensateMail:
        Pay(CreditsOf(payload));
        luck.AddLucky(payload.LongLucky, /*save=*/true);
        break;
    case SystemMailType::Reward:
    case SystemMailType::BillBoard: {
        Pay(CreditsOf(payload));
        luck.AddLucky(payload.LongLucky, /*save=*/false);
        vip.AddVIPPoint(payload.VipExp, /*save=*/true);
        const LevelData& level = levels.CurrUserLevelData();
        levels.SetLevel(
            {level.Level + static_cast<float>(payload.Level),
             level.LevelPoint + static_cast<float>(payload.Exp)});
        break;
    }
    case SystemMailType::None:
    case SystemMailType::SaleOffIAP:
        break;
    }
}

// A key of the table of texts, with the place in a tournament behind a comma.
std::string RankRewardMailParse(const MailInfor& mail) {
    std::string text =
        MailTextConfig::Instance().TryGetTextWithKey(StringUtility::Split(mail.Message, ',').front());
    if (const int rank = MailUtility::GetRank(mail); rank > 0) {
        for (std::size_t at = 0; (at = text.find('*', at)) != std::string::npos;)
            text.replace(at, 1, StringUtility::ToOrdinal(rank));
    }
    return text;
}

std::string SystemMailParse(const MailInfor& mail) {
    const MailInforExtension payload = MailUtility::String2MailInforExtension(mail.Message);
    const auto color = [](const std::string& value) { return "<color=#f5da24>" + value + "</color>"; };
    const std::string credits = color(StringUtility::FormatNumberStringWithComma(payload.Credits));
    const std::string vipExp = color(StringUtility::ConvertDigitalIntToString(payload.VipExp));
    switch (payload.SystemType) {
    case SystemMailType::ProgressRecoveryMail:
        return StringUtility::Fill(payload.Msg, {credits, color(std::to_string(payload.Level)), vipExp});
    case SystemMailType::CompensateMail:
        return StringUtility::Fill(payload.Msg, {credits});
    case SystemMailType::VipCompensateMail:
        return StringUtility::Fill(payload.Msg, {credits, vipExp});
    default:
        return payload.Msg;
    }
}

int NumberOf(const std::string& type) {
    return NumberText::Read<int>(type).value_or(-1);
}

std::string GetText(const MailInfor& mail) {
    switch (NumberOf(mail.Type)) {
    case 1:
        return RankRewardMailParse(mail);
    case 2:
        return SystemMailParse(mail);
    case 3:
    case 4:
        return mail.Title;
    case 10:
        return mail.Message;
    default:
        return MailTextConfig::Instance().TryGetTextWithKey(mail.Message);
    }
}

} // namespace

bool MailInforExtension::IsEmpty() const {
    return TotalSpinCount <= 0 && PiggyBankCredits == 0 && LongLucky <= 0 && VipLevel <= 0 && VipExp <= 0 &&
        Level <= 0 && Exp <= 0 && Credits == 0;
}

MailInforExtension MailUtility::String2MailInforExtension(const std::string& message) {
    MailInforExtension payload;
    const Json json = Json::parse(message, /*callback=*/nullptr, /*allow_exceptions=*/false);
    if (!json.is_object())
        return payload;
    if (const auto text = json.find("sys_msg"); text != json.end() && text->is_string())
        payload.Msg = *text;
    int type = 0;
    Read(json, "sys_type", type);
    payload.SystemType = TypeUtility::GetEnumFromInt(type, SystemMailType::None);
    Read(json, "credits", payload.Credits);
    Read(json, "lv", payload.Level);
    Read(json, "viplv", payload.VipLevel);
    Read(json, "exp", payload.Exp);
    Read(json, "vipexp", payload.VipExp);
    Read(json, "ltlucky", payload.LongLucky);
    Read(json, "pb_credits", payload.PiggyBankCredits);
    Read(json, "totalspin", payload.TotalSpinCount);
    Read(json, "priority", payload.Priority);
    return payload;
}

bool MailUtility::HasBonus(const MailInfor& mail) {
    return mail.Bonus != 0 || !String2MailInforExtension(mail.Message).IsEmpty();
}

bool MailUtility::ShouldShowReward(const MailInfor& mail) {
    constexpr const char* kOffers[] = {"5", MailFactory::kBindEmail, MailFactory::kDiscountType};
    return HasBonus(mail) && std::ranges::find(kOffers, mail.Type) == std::end(kOffers);
}

void MailUtility::GetMailReward(const MailInfor& mail) {
    if (mail.Bonus != 0)
        Pay(mail.Bonus);
    else
        GetMailExtensionReward(String2MailInforExtension(mail.Message));
}

std::string MailUtility::MailInfor2Message(const MailInfor& mail) {
    return StringUtility::Fill(
        GetText(mail),
        {ShouldShowReward(mail) ? GetMailBonusText(mail)
                                : StringUtility::FormatNumberStringWithComma(mail.Bonus)});
}

std::string MailUtility::GetMailBonusText(const MailInfor& mail) {
    if (mail.Bonus != 0)
        return StringUtility::FormatNumberStringWithComma(mail.Bonus);
    const MailInforExtension payload = String2MailInforExtension(mail.Message);
    switch (payload.SystemType) {
    case SystemMailType::Reward:
    case SystemMailType::BillBoard:
        if (payload.Credits == 0)
            return " ";
        [[fallthrough]];
    case SystemMailType::ProgressRecoveryMail:
    case SystemMailType::CompensateMail:
    case SystemMailType::VipCompensateMail:
        return " " + StringUtility::FormatNumberStringWithComma(CreditsOf(payload));
    case SystemMailType::None:
    case SystemMailType::SaleOffIAP:
        break;
    }
    return "";
}

int MailUtility::GetRank(const MailInfor& mail) {
    const std::vector<std::string> parts = StringUtility::Split(mail.Message, ',');
    return parts.size() < 2 ? 0 : NumberText::Read<int>(parts[1]).value_or(0);
}

std::string MailUtility::GetMailTypeString(const std::string& type) {
    constexpr const char* kNames[] = {
        "NormalMail", "RankRewardMail", "SystemMail", "RewardMail", "BillBoardMail"};
    const int number = NumberOf(type);
    return number >= 0 && number < std::ssize(kNames) ? kNames[number] : "None";
}

std::string MailUtility::GetSystemMailTypeString(SystemMailType type) {
    return std::string(engine::NameOf(type));
}
