#include "userdata/MailInfor.h"

#include "engine/core/Json.h"

#include <algorithm>

bool MailInfor::IsKept() const {
    constexpr const char* kKept[] = {"0", "1", "2", "3", "4", "5", "6", "7", "10", "11", "12"};
    return std::ranges::find(kKept, Type) != std::end(kKept);
}

void to_json(engine::Json& json, const MailInfor& mail) {
    json = {
        {"Title", mail.Title},
        {"Message", mail.Message},
        {"Bonus", mail.Bonus},
        {"State", mail.State},
        {"Type", mail.Type},
        {"MailTextKey", mail.MailTextKey},
        {"MajorKey", mail.MajorKey}};
}

void from_json(const engine::Json& json, MailInfor& mail) {
    mail.Title = json.value("Title", "");
    mail.Message = json.value("Message", "");
    mail.Bonus = json.value("Bonus", std::uint64_t{0});
    mail.State = json.value("State", MailState::WaitingConfirm);
    mail.Type = json.value("Type", "");
    mail.MailTextKey = json.value("MailTextKey", "");
    mail.MajorKey = json.value("MajorKey", "");
}
