#include "server/AccountRoutes.h"

#include "server/IdentityRoutes.h"

#include <algorithm>
#include <random>

namespace server {
namespace {

bool Contains(const Json& list, const std::string& text) {
    return std::find(list.begin(), list.end(), text) != list.end();
}

// Nobody but this one device has used it.
bool IsOfAGuest(const Json& account) {
    const Json& ids = account["SocialIds"];
    return std::none_of(ids.begin(), ids.end(), [](const std::string& id) { return IsIdentity(id); });
}

void AddDevice(Json& account, const std::string& device) {
    if (!Contains(account["Devices"], device))
        account["Devices"].push_back(device);
}

// The player's data, for a device that looks there for itself: whoever has decided on it which data to keep
// isn't asked again. The device that has sent the copy may not know of the others.
Json CopyOf(const Json& account) {
    Json copy = account["Copy"];
    Json misc = Json::parse(copy["Misc"].get<std::string>());
    std::string history = misc["DeviceIdHistory"];
    for (const std::string device : account["Devices"]) {
        if (history.find(device) == std::string::npos)
            history += ',' + device;
    }
    misc["DeviceIdHistory"] = history;
    copy["Misc"] = misc.dump();
    return copy;
}

// The game's own, and only kept here, but for the level and the devices in "Misc".
const Json kPlayersData = Json::parse(R"({
    "UserLevel": 1, "UserLevelPoint": 0.5, "UserLevelProgress": 0.5, "Status": "", "VipPoint": 0.5,
    "Credits": 0.5, "LastBonusDay": "", "LastDayBounsDate": "", "LastCloseScorePageData": "",
    "DayBonusDaysType": 0.5, "HistoryMaxPaid": 0.5, "Misc": "{\"DeviceIdHistory\": \"\", \"*\": null}",
    "LastLoginDate": "", "LoginDays": 0.5, "LoginTimes": 0.5, "LastSpinDate": "", "SpinDays": 0.5,
    "HasBoughtSpecialOffer": "", "LastShowSpecialOffer": "", "FirstEnterGameTime": "", "Email": "",
    "LastPurchaseItemID": 0.5, "CreditsWhenLastPurchase": 0.5, "LuckyWhenLastPurchase": 0.5,
    "LuckyAddPeriodProgress": 0.5, "IsSuperVIP": "", "WasSuperVIP": "", "Activities": "",
    "EncryptedRTP": "", "Mission": "", "MachineData": "", "MachineDataV2": ""
})");

// What a new one has come from. By these a device whose last reply was lost knows that its own had arrived.
Json FormerCopies(const Json& account) {
    constexpr std::size_t kMost = 100;
    if (!account.contains("Copy"))
        return Json::array();
    Json md5s = account["Copy"].value("FormerMd5s", Json::array());
    md5s.push_back(account["Copy"]["Md5"]);
    if (md5s.size() > kMost)
        md5s.erase(md5s.begin());
    return md5s;
}

const Json kWelcomeMail{
    {"Type", 0},
    {"Title", "Welcome"},
    {"Msg", "Welcome to the fair! Here are {0} credits for your first stroll."},
    {"Bonus", 200'000}};

} // namespace

// The first identity that a guest logs in with takes over the guest's account.
Json RegisterUid(GameRequest& request) {
    const std::string socialId = request.body.at("SocialId");
    if (IsIdentity(socialId) &&
        !IsProven(request.File("identities"), socialId, request.body.value("Proof", "")))
        return {{"error", kInvalidUser}};
    Json& accounts = request.File("accounts");
    for (const auto& [uid, account] : accounts.items()) {
        if (Contains(account["SocialIds"], socialId))
            return {{"UDID", uid}, {"Token", account["Token"]}, {"BindUserData", false}};
    }
    std::string uid = request.body.value("OldUID", "");
    if (!accounts.contains(uid) || accounts[uid]["Token"] != request.body.value("Token", "") ||
        !IsOfAGuest(accounts[uid])) {
        uid = MakeId(accounts, /*prefix=*/"", 100'001);
        accounts[uid] = {
            {"SocialIds", Json::array()},
            {"Token", MakeToken()},
            {"Devices", Json::array()},
            {"Mail", {{"mail_1", kWelcomeMail}}},
            {"LastMailId", 1}};
    }
    accounts[uid]["SocialIds"].push_back(socialId);
    return {{"UDID", uid}, {"Token", accounts[uid]["Token"]}, {"BindUserData", true}};
}

Json ExampleOfSave() {
    Json example{{"DeviceId", "phone"}, {"IsForce", 1}, {"Md5", "text"}, {"LastMd5?", ""}, {"*", nullptr}};
    for (const auto& [name, member] : kPlayersData.items())
        example[name + '?'] = member;
    return example;
}

// Without the player's data it only binds the device.
Json SaveUserData(GameRequest& request, Json& account) {
    const Json& body = request.body;
    const auto members = kPlayersData.items();
    const auto isThere = [&body](const auto& member) { return body.contains(member.key()); };
    if (std::any_of(members.begin(), members.end(), isThere)) {
        if (!std::all_of(members.begin(), members.end(), isThere))
            return {{"error", kInvalidParam}};
        if (account.contains("Copy") && body.at("IsForce") == 0 &&
            body.value("LastMd5", "") != account["Copy"]["Md5"])
            return {{"error", kUserDataConflict}, {"data", CopyOf(account)}};
        Json former = FormerCopies(account);
        account["Copy"] = body;
        account["Copy"].erase("Token");
        account["Copy"]["FormerMd5s"] = std::move(former);
    }
    AddDevice(account, body.at("DeviceId"));
    return {};
}

Json FetchUserData(GameRequest&, Json& account) {
    return account.contains("Copy") ? Json{{"data", CopyOf(account)}} : Json();
}

// The device has a new id, under which its guest logs in from now on.
Json BindDeviceId(GameRequest& request, Json& account) {
    const std::string device = request.body.at("DeviceId");
    Json ids{"DeviceID_" + device};
    for (const Json& id : account["SocialIds"]) {
        if (IsIdentity(id))
            ids.push_back(id);
    }
    account["SocialIds"] = ids;
    account["Devices"] = {device};
    return {{"data", Json::object()}};
}

// Each gets a number that no other gift has, and stays until the device sends that number back.
Json FetchOperatorData(GameRequest& request, Json& account) {
    if (!account.contains("Operator"))
        return {};
    Json& gift = account["Operator"];
    if (!gift.contains("GiftNumber"))
        gift["GiftNumber"] = std::random_device()() | 1; // 0 stands for none
    if (gift["GiftNumber"] != request.body.at("LastGiftNumber"))
        return {{"data", gift}};
    account.erase("Operator");
    return {};
}

} // namespace server
