/*
 * Builds mails of several kinds from local texts, discounts, links and the server's JSON, all in
 * the same MailInfor form. Type tells what kind of mail it is, and MajorKey which one, so the
 * factory puts an id, a version or a link's value there where a kind can have several mails. JSON
 * is read through TextOf and NumberOf, which turn missing or unfit members into empty text or 0.
 * Where a mail can't be built, the answer is nullopt, and callers have to check for it.
 */
#include "social/rules/MailFactory.h"

#include "config/MailTextConfig.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "social/rules/MailUtility.h"
#include "userdata/Discount.h"
#include "utility/BuildUtility.h"

using engine::Json;
using engine::LogWarning;

namespace {

constexpr std::string_view kDeepLinkKey = "13_"; // before the value of a link

// In the order of LocalMailType. A mailbox has one mail of a kind, but one for each version of the game, and
// all those of boosts.
constexpr struct {
    // The key finds the text in the configuration, and the type goes into the mail. Rows are
    // reached by the number of the enum, so a new kind needs its row at the same place.
    const char *key, *type;
    MailState state = MailState::DoneConfirm;
} kMails[] = {
    {"sys_update", "0"},
    {"notification_reward", "11"},
    {"winning_boost_activity", "0", MailState::WaitingConfirm},
    {"pass_final_reward", "12"},
    {"registerMail", MailFactory::kBindEmail},
    {"feedback", MailFactory::kFeedBack},
    {"fb_login", MailFactory::kFBLogin},
    {"rewardAd", MailFactory::kRewardAd},
};

std::string TextOf(const Json& json, const char* member) {
    // On anything but an object, find gives end(), so callers needn't check first.
    const auto text = json.find(member);
    return text != json.end() && text->is_string() ? text->get<std::string>() : "";
}

std::uint64_t NumberOf(const Json& json, const char* member) { // 0 if it is below, or beyond all credits
    const auto number = json.find(member);
    // Checked as a double, so that the conversion below stays in range: -5 and 1e30 give 0, and
    // 2.5 gives 2.
    const double value = number != json.end() && number->is_number() ? number->get<double>() : 0;
    return value > 0 && value < 0x1p63 ? number->get<std::uint64_t>() : 0;
}

// Of a bundle of gifts, each of which may come several times.
std::optional<MailInfor> ReadBundle(
    const Json& json,
    const char* id,
    const char* title,
    const char* items,
    const char* type,
    SystemMailType kind) {
    // The server's name of an item, and the member of the payload that it adds to. Types that
    // aren't here are passed over.
    constexpr std::pair<const char*, const char*> kItems[] = {
        {"Credits", "credits"},
        {"Lucky", "ltlucky"},
        {"Vippoint", "vipexp"},
        {"UserLevel", "lv"},
        {"UserLevelPoint", "exp"}};
    const std::string key = TextOf(json, id);
    if (key.empty()) { // it would be paid again with each visit
        LogWarning("a gift of the server has no ", id, ": ", json.dump());
        return std::nullopt;
    }
    Json payload{{"sys_type", static_cast<int>(kind)}};
    // By now json is surely an object, since an id was found in it; value() would throw on
    // anything else.
    for (const Json& item : json.value(items, Json::array())) {
        for (const auto& [name, member] : kItems) {
            if (TextOf(item, "Type") == name)
                payload[member] = payload.value(member, std::uint64_t{0}) + NumberOf(item, "Number");
        }
        // The first item that has a priority decides for the whole bundle.
        if (item.contains("Priority") && !payload.contains("priority"))
            payload["priority"] = NumberOf(item, "Priority");
    }
    return MailInfor{
        .Title = TextOf(json, title),
        .Message = payload.dump(),
        .Type = type,
        .State = MailState::DoneConfirm,
        .MailTextKey = "",
        .MajorKey = key};
}

} // namespace

const char* MailFactory::GetMailKey(LocalMailType type) {
    return kMails[static_cast<int>(type)].key;
}

std::optional<MailInfor> MailFactory::CreateLocalMail(LocalMailType type) {
    const auto& [key, kind, state] = kMails[static_cast<int>(type)];
    const MailTextData* text = MailTextConfig::Instance().TryGetDataWithKey(key);
    if (!text)
        return std::nullopt;
    // MajorKey is the type alone, such as "12" for the final reward of the pass. Mails about
    // updates use key and version instead, so that a new version brings a new mail.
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

// Bonus carries the id of the discount here, not credits. The id is in MajorKey too, as "9_7" for
// 7, which keeps the mails of several discounts apart.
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

std::optional<MailInfor> MailFactory::CreateDeepLinkMail(const std::string& value, std::uint64_t credits) {
    const MailTextData* text = MailTextConfig::Instance().TryGetDataWithKey("deep_link_reward");
    if (!text)
        return std::nullopt;
    return MailInfor{
        .Title = "",
        .Message = text->Val,
        .Bonus = credits,
        .Type = kDeepLink,
        .State = MailState::DoneConfirm,
        .MailTextKey = text->Key,
        .MajorKey = std::string(kDeepLinkKey) + value};
}

std::string MailFactory::GetDeepLink(const MailInfor& mail) {
    // Undoes what CreateDeepLinkMail has put together: "13_spring" gives "spring". It is meant for
    // those mails alone, as substr throws on a key shorter than the prefix and would cut others
    // wrongly.
    return mail.MajorKey.substr(kDeepLinkKey.size());
}

std::optional<MailInfor> MailFactory::CreateMail(const std::string& id, const Json& mail) {
    // Can be read before the check for an object, as NumberOf gives 0 for anything else. A mail
    // without a type therefore counts as type 0.
    const std::uint64_t type = NumberOf(mail, "Type"), rank = NumberOf(mail, "Rank");
    if (!mail.is_object() || type > 2)
        return std::nullopt;
    return MailInfor{
        .Title = TextOf(mail, "Title"),
        .Message = TextOf(mail, "Msg") + (rank > 0 ? "," + std::to_string(rank) : ""),
        .Bonus = NumberOf(mail, "Bonus"),
        .Type = std::to_string(type),
        .MailTextKey = "",
        .MajorKey = id};
}

std::optional<MailInfor> MailFactory::CreateReward(const Json& reward) {
    // Rewards and notices differ just in the names of their members, so both go through
    // ReadBundle, and one without an id gives no mail.
    return ReadBundle(reward, "ID", "Desc", "Items", kReward, SystemMailType::Reward);
}

std::optional<MailInfor> MailFactory::CreateBillBoard(const Json& notice) {
    return ReadBundle(notice, "NoticeId", "Content", "BonusItems", kBillBoard, SystemMailType::BillBoard);
}
