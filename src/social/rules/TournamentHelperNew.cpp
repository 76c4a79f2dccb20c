/*
 * Turns the JSON replies of the tournament server into typed values, and answers what a bet's
 * section is called and what the player has won in it. Both public readers work inside Read, so an
 * exception thrown anywhere below them, for a missing key or an impossible number, ends as one
 * logged warning and an empty optional. A ranking is read first and only then completed with the
 * player's own line. For that line LocalScore supplies what this device has stored, since the
 * server gave none.
 */
#include "social/rules/TournamentHelperNew.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "framework/NetworkTimeHelper.h"
#include "sdk/FacebookHelper.h"
#include "userdata/TournamentLastRewardInfor.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserSocial.h"
#include "utility/StringUtility.h"

#include <cmath>
#include <limits>

using engine::Json;

namespace {

// Numbers arrive as doubles, and lose their fraction.
template <class Number>
Number ReadNumber(const Json& json) {
    const double number = json;
    // The bound is 2^31 for int and 2^64 for std::uint64_t. Both are exact as doubles, which the
    // largest 64-bit integer is not, and casting a number beyond the type's range would be
    // undefined.
    if (number < 0 || number >= std::ldexp(1.0, std::numeric_limits<Number>::digits))
        throw std::runtime_error("a number that cannot be: " + json.dump());
    return static_cast<Number>(number);
}

// Kept in 64 bits but read as an int: a prize of 2,147,483,648 throws and voids the whole reply.
std::uint64_t ReadPrize(const Json& json) {
    return ReadNumber<int>(json);
}

TournamentUserInfor JsToTournamentUserInfor(const Json& json) {
    TournamentUserInfor user{
        json.at("Icon"),
        json.at("UDID"),
        ReadNumber<int>(json.at("rank")),
        ReadNumber<std::uint64_t>(json.at("score")),
        ReadNumber<int>(json.at("VipPoint"))};
    // Only the prize may be absent; the fields above throw without their key.
    if (const auto reward = json.find("reward"); reward != json.end())
        user.Reward = ReadPrize(reward->at("val"));
    return user;
}

// None if the reply makes no sense.
template <class Reader>
auto Read(const Reader& reader) -> std::optional<decltype(reader())> {
    try {
        return reader();
    } catch (const std::exception& problem) {
        engine::LogWarning("what the server says about tournaments makes no sense: ", problem.what());
        return std::nullopt;
    }
}

// The pointer leads into the list itself, so it must not be used after the list has grown.
const TournamentUserInfor* Find(const std::vector<TournamentUserInfor>& users, const std::string& id) {
    const auto user = std::ranges::find(users, id, &TournamentUserInfor::UDID);
    return user == users.end() ? nullptr : &*user;
}

std::vector<TournamentUserInfor> ReadUsers(const Json& json) {
    std::vector<TournamentUserInfor> users;
    for (const Json& entry : json) {
        TournamentUserInfor user = JsToTournamentUserInfor(entry);
        // A UDID stands for one line, so a second one voids the reply instead of being skipped.
        if (Find(users, user.UDID))
            throw std::runtime_error(user.UDID + " is there twice");
        users.push_back(std::move(user));
    }
    return users;
}

// Whoever is in no list has not won anything of which the server knows.
void FillSelfInfo(TournamentInformation& info) {
    const std::string id = UserBasicData::Instance().UDID;
    // The player's line in the ranking takes precedence over a separate selfRankInfo. The latter
    // stays as it came, and is not added to the ranking.
    if (const TournamentUserInfor* self = Find(info.RankInfor, id))
        info.SelfRankInfor = *self;
    if (info.SelfRankInfor)
        return;
    info.SelfRankInfor = {
        FacebookHelper::GetProfilePictureURLWithID(UserIDWithPrefix::GetFBIDNoPrefix()),
        id,
        TournamentHelperNew::TournamentMaxRank,
        TournamentHelperNew::LocalScore(info.Bet)};
    info.RankInfor.push_back(*info.SelfRankInfor);
}

} // namespace

std::string TournamentHelperNew::BetToSectionString(std::uint64_t bet) {
    using StringUtility::FormatNumberWithKM;
    // 60,000 finds 1,000,000 above it and 50,000 below, which gives the span. Under 2,000 the span
    // starts at 0, and from 1,000,000 on there is no upper end.
    const auto* above = std::ranges::upper_bound(TournamentRewardGrade, bet);
    const std::uint64_t lowest = above == std::begin(TournamentRewardGrade) ? 0 : above[-1];
    return above == std::end(TournamentRewardGrade)
        ? "At least " + FormatNumberWithKM(lowest)
        : FormatNumberWithKM(lowest) + "-" + FormatNumberWithKM(*above);
}

std::uint64_t TournamentHelperNew::LocalScore(std::uint64_t bet) {
    const auto& scores = UserDeviceLocalData::Instance().TournamentScoreInforDic.Get();
    const auto score = scores.find(static_cast<TournamentMatchSection>(BetToSection(bet)));
    if (score == scores.end())
        return 0;
    // LastTime is what was left of the round when the score was written. With 100 seconds left
    // then, the score holds after 99 seconds and is 0 after 100, as it is when the clock stands
    // before WriteTime.
    const std::chrono::duration<double> elapsed =
        NetworkTimeHelper::Instance().GetNowTime() - score->second.WriteTime;
    return elapsed.count() > 0 && elapsed.count() < score->second.LastTime ? score->second.AllScore : 0;
}

std::optional<std::vector<RewardInfor>> TournamentHelperNew::JSONToRewards(const Json& reply) {
    return Read([&reply] {
        std::vector<RewardInfor> rewards;
        for (const Json& reward : reply.at("reward"))
            rewards.push_back(
                {ReadNumber<int>(reward.at("bet")),
                 ReadNumber<int>(reward.at("rank")),
                 ReadPrize(reward.at("coins")),
                 reward.at("id")});
        return rewards;
    });
}

std::optional<TournamentInformation> TournamentHelperNew::JSONToTInfor(const Json& reply) {
    auto info = Read([&reply] {
        TournamentInformation info;
        info.Bet = ReadNumber<std::uint64_t>(reply.at("bet"));
        info.State = ReadNumber<int>(reply.at("state"));
        info.TimeRemain = reply.at("timeRemain");
        info.Pool = ReadNumber<std::uint64_t>(reply.at("pool"));
        info.RankInfor = ReadUsers(reply.at("rankInfo"));
        info.TopInfor = ReadUsers(reply.value("topInfo", Json::array()));
        if (const auto self = reply.find("selfRankInfo"); self != reply.end())
            info.SelfRankInfor = JsToTournamentUserInfor(*self);
        return info;
    });
    if (!info)
        return std::nullopt;
    if (info->RankInfor.empty()) {
        // Has to come before FillSelfInfo, which may add the player on rank 200 and so leave the
        // list no longer empty.
        for (const int rank : {197, 198, 199})
            info->RankInfor.push_back({"", std::to_string(rank), rank});
    }
    FillSelfInfo(*info);
    return info;
}
