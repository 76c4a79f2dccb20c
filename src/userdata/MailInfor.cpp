/*
 * Converts a mail to JSON and back by one list of members, and works out its identity and how it
 * is kept from its keys and type.
 */
#include "userdata/MailInfor.h"

#include "userdata/SavedValues.h"

#include <algorithm>

namespace {

constexpr std::tuple kMembers{
    Member{"Title", &MailInfor::Title},
    Member{"Message", &MailInfor::Message},
    Member{"Bonus", &MailInfor::Bonus},
    Member{"State", &MailInfor::State},
    Member{"Type", &MailInfor::Type},
    Member{"MailTextKey", &MailInfor::MailTextKey},
    Member{"MajorKey", &MailInfor::MajorKey}};

} // namespace

std::string MailInfor::Id() const {
    // Type "5" and MajorKey "9" give "5/9" without a text key, and "sys_update/9" with that one.
    return (MailTextKey.empty() ? Type : MailTextKey) + "/" + MajorKey;
}

bool MailInfor::IsOfOneDevice() const {
    constexpr const char* kKeys[] = {"", "sys_update", "notification_reward", "deep_link_reward"};
    // MailTextKey is a std::string, so this compares characters, not pointers.
    return std::ranges::find(kKeys, MailTextKey) != std::end(kKeys);
}

bool MailInfor::IsKept() const {
    // Compared as text: "07" is not "7". Types 8 and 9 are not in the list.
    constexpr const char* kKept[] = {"0", "1", "2", "3", "4", "5", "6", "7", "10", "11", "12", "13"};
    return std::ranges::find(kKept, Type) != std::end(kKept);
}

void to_json(engine::Json& json, const MailInfor& mail) {
    WriteMembers(json, mail, kMembers);
}

void from_json(const engine::Json& json, MailInfor& mail) {
    ReadMembers(json, mail, kMembers);
}
