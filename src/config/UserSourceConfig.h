#pragma once
#include "config/ConfigTable.h"
#include "tables/UserSourceData.h"

// Where players have heard of the game, and the ads that they see for it.
class UserSourceConfig : public ConfigTable<UserSourceConfig, UserSourceData> {
public:
    static constexpr const char* Name = "UserSource";

    std::string GetSourceStr(int id) const {
        const UserSourceData* row = Find(&UserSourceData::ID, id);
        return row ? row->Key : "unknow";
    }
    int GetAdStrategyId(int id) const { return OrEmpty(Find(&UserSourceData::ID, id)).AdStrategy; }
    // By the text that came with the installation. The row "other" of a source is for all its other
    // campaigns.
    int GetAdStrategyId(std::string_view usersource) const {
        const UserSourceData* row = FindSource(usersource, usersource);
        if (!row)
            row = FindSource(usersource, "other");
        return row ? row->AdStrategy : 1;
    }
    int GetDataID(std::string_view usersource, std::string_view campaign) const {
        return OrEmpty(FindSource(usersource, campaign)).ID;
    }

private:
    const UserSourceData* FindSource(std::string_view source, std::string_view campaign) const {
        const auto row = std::ranges::find_if(Rows(), [&](const UserSourceData& data) {
            return source.find(data.Key) != source.npos && campaign.find(data.Campaign) != campaign.npos;
        });
        return row == Rows().end() ? nullptr : &*row;
    }
};
