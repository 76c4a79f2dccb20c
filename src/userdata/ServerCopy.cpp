#include "userdata/ServerCopy.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "social/rules/MailInfoManager.h"
#include "userdata/SaveOnce.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserBasicDataJSON.h"
#include "userdata/UserMachineDataJSON.h"

#include <algorithm>
#include <cmath>

using engine::Json;

namespace {

constexpr std::ptrdiff_t kMostMarks = 30; // a server may be out of reach for many uploads

UserBasicData& Player() {
    return UserBasicData::Instance();
}

LevelData Whole(const LevelData& level) {
    return {std::trunc(level.Level), std::trunc(level.LevelPoint)};
}

// Copies of older versions don't count gifts.
std::uint64_t GiftCountOf(const Json& copy, std::uint64_t otherwise) {
    const Json count = ServerCopy::MiscOf(copy, "GiftCount");
    return count.is_number_unsigned() ? count.get<std::uint64_t>() : otherwise;
}

std::vector<MailInfor> MailsOf(const Json& copy) {
    const Json mails = ServerCopy::MiscOf(copy, "MailInforList");
    try {
        return mails.is_null() ? std::vector<MailInfor>() : mails.get<std::vector<MailInfor>>();
    } catch (const std::exception& error) {
        engine::LogWarning("the mailbox in the server's copy is damaged: ", error.what());
        return {};
    }
}

ArchiveMark MarkOf(const Json& copy) {
    ArchiveMark mark{
        copy.value("Md5", ""), copy.value("Credits", std::uint64_t()), GiftCountOf(copy, Player().GiftCount)};
    for (const MailInfor& mail : MailsOf(copy))
        mark.Mails.insert(mail.Id());
    return mark;
}

// The last copy that both had. The server's tells which ones it has come from: so an upload counts whose
// reply was lost, and one doesn't that a faulty server only claims to have saved. Null if none is known.
const ArchiveMark* OriginOf(const Json& copy) {
    const std::vector<ArchiveMark>& marks = Player().LastArchives;
    const Json former = copy.value("FormerMd5s", Json::array());
    auto mark = std::find_if(marks.rbegin(), marks.rend(), [&](const ArchiveMark& mark) {
        return mark.Md5 == copy.value("Md5", "") ||
            std::find(former.begin(), former.end(), mark.Md5) != former.end();
    });
    if (mark == marks.rend())
        mark = std::find_if(marks.rbegin(), marks.rend(), [](const ArchiveMark& mark) {
            return mark.Md5 == Player().LastArchiveMD5.Get();
        });
    return mark == marks.rend() ? nullptr : &*mark;
}

// As the newest. The last one that the server has for sure stays longest.
void AddMark(const Json& copy) {
    std::vector<ArchiveMark>& marks = *Player().LastArchives;
    std::erase_if(marks, [&](const ArchiveMark& mark) { return mark.Md5 == copy.value("Md5", ""); });
    if (std::ssize(marks) == kMostMarks)
        marks.erase(marks.begin() + (marks.front().Md5 == Player().LastArchiveMD5.Get()));
    marks.push_back(MarkOf(copy));
}

struct Side {
    LevelData level;
    std::uint64_t credits = 0, giftCount = 0;
    std::set<std::string> purchases{};

    bool HasChangedSince(const ArchiveMark& mark) const {
        return credits != mark.Credits || giftCount != mark.GiftCount;
    }
    bool HasWonSince(const ArchiveMark& mark) const {
        return credits > mark.Credits || giftCount > mark.GiftCount;
    }
    // How much there is to lose. Rounds that have only cost credits are less than anything won.
    std::pair<bool, bool> NewsSince(const ArchiveMark& mark) const {
        return {HasWonSince(mark), HasChangedSince(mark)};
    }
};

Side Here() {
    const UserBasicData& player = Player();
    return {Whole(player.UserLevel()), player.Credits(), player.GiftCount, player.GrantedTransactions};
}

Side There(const Json& copy) {
    const ArchiveMark* origin = OriginOf(copy);
    Side side{
        ServerCopy::LevelOf(copy),
        copy.value("Credits", std::uint64_t()),
        GiftCountOf(copy, origin ? origin->GiftCount : 0)};
    for (const Json& transaction : ServerCopy::MiscOf(copy, "GrantedTransactions"))
        side.purchases.insert(transaction.is_string() ? transaction.get<std::string>() : "");
    return side;
}

// In the mailbox of the data that stay: those that the other side alone has received.
void KeepMails(const std::vector<MailInfor>& mails, const ArchiveMark* origin) {
    for (const MailInfor& mail : mails) {
        const bool wasCommon = origin && origin->Mails.contains(mail.Id());
        if (mail.IsOfOneDevice() && !wasCommon && std::ranges::count(*Player().TakenMails, mail.Id()) == 0)
            MailInfoManager::Instance().AddMailInfo(mail);
    }
}

} // namespace

Json ServerCopy::MiscOf(const Json& copy, const char* member) {
    const Json misc = Json::parse(copy.value("Misc", ""), nullptr, /*allow_exceptions=*/false);
    return misc.is_object() ? misc.value(member, Json()) : Json();
}

LevelData ServerCopy::LevelOf(const Json& copy) {
    return Whole({copy.value("UserLevel", 0.0f), copy.value("UserLevelPoint", 0.0f)});
}

// Older versions have noted no origin. Whoever has more then is the one who has won something.
bool ServerCopy::IsLocalDataNewer(const Json& copy) {
    const Side here = Here(), there = There(copy);
    if (here.level != there.level)
        return here.level > there.level;
    const ArchiveMark* origin = OriginOf(copy);
    return origin ? here.NewsSince(*origin) >= there.NewsSince(*origin) : here.credits >= there.credits;
}

bool ServerCopy::HasOlderDataWon(const Json& copy) {
    Side newer = Here(), older = There(copy);
    if (!IsLocalDataNewer(copy))
        std::swap(newer, older);
    const ArchiveMark* origin = OriginOf(copy);
    return (origin && older.HasWonSince(*origin)) || !std::ranges::includes(newer.purchases, older.purchases);
}

void ServerCopy::NoteUpload(const Json& copy) {
    AddMark(copy);
    Player().Save();
}

void ServerCopy::NoteShared(const Json& copy) {
    *Player().LastArchiveMD5 = copy.value("Md5", "");
    AddMark(copy);
    Player().Save();
}

// In one save: alone, the data or the mark would pass for what it isn't.
void ServerCopy::TakeOver(const Json& copy) {
    const SaveOnce once;
    const std::vector<MailInfor> mails = Player().MailInforList;
    const auto useMachines = copy.contains("MachineDataV2")
        ? UserMachineDataJSON::ReadJSONV2(copy["MachineDataV2"])
        : UserMachineDataJSON::ReadJSONV1(copy.value("MachineData", ""));
    UserBasicDataJSON::UseJSONToData(copy);
    useMachines();
    KeepMails(mails, OriginOf(copy));
    NoteShared(copy);
}

// Devices that still have it see by the number that these data have gifts which it lacks.
void ServerCopy::Overrule(const Json& copy) {
    const SaveOnce once;
    const ArchiveMark* origin = OriginOf(copy);
    KeepMails(MailsOf(copy), origin);
    const std::uint64_t count = Player().GiftCount;
    const bool hasGifts = !origin || count > origin->GiftCount;
    NoteShared(copy);
    Player().GiftCount = std::max(count, GiftCountOf(copy, 0)) + (hasGifts ? 1 : 0);
}
