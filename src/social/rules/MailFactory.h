#pragma once
#include "userdata/MailInfor.h"

#include <nlohmann/json_fwd.hpp>

#include <optional>

struct Discount;

// The mails that the game writes itself.
enum class LocalMailType {
    UpdateMail,               // thanks for playing this version
    NotificationRewardMail,   // for reminders that have been on for a while
    WinningBoostActivityMail, // what a boost of wins has earned, which its event fills in
    PassFinalReward,          // what the chest of a season has held, which the pass fills in
    BindEmailMail,            // asks for an address
    FeedBackMail,             // asks how the player likes the game
    FBLoginMail,              // offers the login with Facebook
    RewardAdMail,             // offers a video; what that pays is filled in
};

// Texts and gifts of these stand in the table MailText.
namespace MailFactory {

// Kinds of mail that others look for.
inline constexpr const char *kRankReward = "1", *kSystem = "2", *kReward = "3", *kBillBoard = "4",
                            *kRewardAd = "5", *kBindEmail = "6", *kFeedBack = "7", *kRateUsType = "8",
                            *kFBLogin = "9", *kDiscountType = "10", *kDeepLink = "13";

const char* GetMailKey(LocalMailType type);                   // of its row there
std::optional<MailInfor> CreateLocalMail(LocalMailType type); // none without a row

MailInfor CreateRateUsMail(std::string message, std::uint64_t bonus); // needs no row
MailInfor CreateDiscountMail(const Discount& discount);               // which has its text
// For whoever comes by the link of a campaign, which is known by its value.
std::optional<MailInfor> CreateDeepLinkMail(const std::string& value, std::uint64_t credits);
std::string GetDeepLink(const MailInfor& mail); // the value

// As the server sends them, under an id of its own. None if nobody could read it.
std::optional<MailInfor> CreateMail(const std::string& id, const nlohmann::ordered_json& mail);
std::optional<MailInfor> CreateReward(const nlohmann::ordered_json& reward);
std::optional<MailInfor> CreateBillBoard(const nlohmann::ordered_json& notice);

} // namespace MailFactory
