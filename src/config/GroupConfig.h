#pragma once
#include "config/ConfigTable.h"
#include "tables/GroupData.h"

// Kinds of products in the store.
enum class StoreType {
    Start,
    Buy = Start,
    Deal,
    SmallBuy,
    RemoveAd,
    PiggyBank,
    Deal_TL,
    CrazyDice,
    WheelOfLuck,
    SpecialOffer,
    OneTimeOffer,
    Break2,
    SuperVIP,
    End
};

// What the game offers to each group of players: products, windows, ads and notifications.
//
//   const int strategy = GroupConfig::Instance().GetDataWith().AdStrategy; // for this player
//
// Players belong to a group by what they pay (UserGroup) and to another one by how much they play.
class GroupConfig : public ConfigTable<GroupConfig, GroupData> {
public:
    static constexpr const char* Name = "Group";
    static constexpr int kOwn = -1; // the player's own group

    // A row that offers nothing if none is for these groups.
    const GroupData& GetDataWith(int ID = kOwn, int activeID = kOwn) const;
    static int GetActiveID();

    const std::vector<int>& GetProductIDArray(StoreType type, int ID = kOwn) const; // Buy, Deal and SmallBuy
    int GetProductID(StoreType type, int ID = kOwn) const; // the single one of other kinds; 0 for none
    bool IsProductExist(StoreType type, int ID = kOwn) const;
};
