#pragma once
#include "config/ConfigTable.h"
#include "tables/MailTextData.h"

// The texts of mails that the game writes itself.
class MailTextConfig : public ConfigTable<MailTextConfig, MailTextData> {
public:
    static constexpr const char* Name = "MailText";

    const MailTextData* TryGetDataWithKey(std::string_view key) const {
        return Find(&MailTextData::Key, key);
    }
    // A text that is no key is the text of the mail.
    std::string TryGetTextWithKey(std::string_view key) const {
        const MailTextData* row = TryGetDataWithKey(key);
        return row ? row->Val : std::string(key);
    }
    bool TryGetNeedXMarkWithKey(std::string_view key) const {
        const MailTextData* row = TryGetDataWithKey(key);
        return row && row->NeedXMark;
    }
};
