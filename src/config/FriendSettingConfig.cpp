/*
 * Reads friend settings, stored as rows of a key and a text, as numbers, and checks that each key
 * the getters ask for is there.
 */
#include "config/FriendSettingConfig.h"

#include "utility/NumberText.h"

void FriendSettingConfig::Check(const std::vector<FriendSettingData>& rows, const TellMistake& tell) {
    for (const char* key : {"CollectNumMax", "SendNumMax", "GiftCoins", "CreditsToLuckyFactor"}) {
        const auto row = std::ranges::find(rows, key, &FriendSettingData::Key);
        // Missing, unreadable and negative values all fail; -1 stands for the unreadable.
        if (row == rows.end() || NumberText::Read<double>(row->Val).value_or(-1) < 0)
            tell(row - rows.begin(), key, "must be there, with a number");
    }
}

double FriendSettingConfig::Number(std::string_view key) const {
    const FriendSettingData* row = Find(&FriendSettingData::Key, key);
    return row ? NumberText::Read<double>(row->Val).value_or(0) : 0;
}
