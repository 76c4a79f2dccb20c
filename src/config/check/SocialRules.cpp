#include "config/check/CommonRules.h"
#include "social/rules/ClubConfig.h"
#include "tables/BetOptionData.h"
#include "utility/StringParsing.h"

namespace content {
namespace {

// Lists in the club's numbers, such as 1,100;2,250, name products, bets and ways to get points.
void ClubListsNameWhatExists(const Table& table, const char* column) {
    const auto bets = RowsOf<BetOptionData>(table, "Game/GameSetting_BetOption");
    const auto ordinary = std::ranges::find(bets, "type1", &BetOptionData::Key);
    for (std::size_t row = 0; row < table.sheet.RowCount(); ++row) {
        const auto key = table.sheet.Get<std::string>(row, "ConfigKey");
        const bool hasProducts = key == "PointByIPAIdstr", hasWays = key == "RulesDatas",
                   hasBets = key == "MinBetLevel" || key == "MaxBetLevel";
        if (!hasProducts && !hasWays && !hasBets)
            continue;
        for (const std::string& entry :
             StringUtility::Split(table.sheet.Get<std::string>(row, column), ';')) {
            const std::vector<std::string> fields = StringUtility::Split(entry);
            if (fields.size() != (hasWays ? 4 : 2))
                table.Report(row, column, "\"" + entry + "\" has too few or too many parts");
            else if (hasProducts)
                IdExists(table, row, column, fields[0], "Game/GameSetting_IAPCatalog", "ID");
            else if (hasWays && !engine::FromName<GetPointsWay>(fields[0]))
                table.Report(row, column, "there is no way " + fields[0]);
            else if (
                hasBets && ordinary != bets.end() &&
                NumberText::Read<std::size_t>(fields[1]).value_or(-1) >= ordinary->Options.size())
                table.Report(row, column, "there is no bet " + fields[1]);
        }
    }
}

const Rules kRules = {
    {"Game/GameSetting_FriendSetting", KeysAreThereOnce, "Key"},
    {"Game/GameSetting_MailText", KeysAreThereOnce, "Key"},
    {"System/SystemSetting_ClubConfig", KeysAreThereOnce, "ConfigKey"},
    {"System/SystemSetting_ClubConfig", NumbersRead, "ConfigVal"},
    {"System/SystemSetting_ClubConfig", ClubListsNameWhatExists, "ConfigVal"},
};

} // namespace
} // namespace content
