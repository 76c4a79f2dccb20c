#pragma once
#include "config/ConfigTable.h"
#include "engine/core/Enum.h"
#include "tables/GroupData.h"

// Kinds of products in the store. Reports name them as the windows that sell them.
ENUM(
    StoreType,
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
    End)

// What the game offers to each group of players: products, windows, ads and notifications.
//
//   const int strategy = GroupConfig::Instance().GetAdStrategyId(); // for this player
//
// Players belong to a group by what they pay (UserGroup) and to another one by how much they play.
class GroupConfig : public ConfigTable<GroupConfig, GroupData> {
public:
    static constexpr const char* Name = "Group";
    static constexpr int kOwn = -1; // the player's own group

    // A row that offers nothing if none is for these groups.
    const GroupData& GetDataWith(int ID = kOwn, int activeID = kOwn) const;
    static int GetActiveID();

    int GetAdStrategyId(int ID = kOwn, int activeID = kOwn) const {
        return GetDataWith(ID, activeID).AdStrategy;
    }
    int GetPayUserGroupId(int ID = kOwn, int activeID = kOwn) const {
        return GetDataWith(ID, activeID).PayUserGroupId;
    }
    int GetSuperVIPCard(int ID = kOwn, int activeID = kOwn) const {
        return GetDataWith(ID, activeID).SuperVIPCard;
    }
    int GetUnLuckCount(int ID = kOwn, int activeID = kOwn) const {
        return GetDataWith(ID, activeID).UnLuckyTriggerCount;
    }
    const std::vector<int>& GetDailyBounsLuckyInterval(int ID = kOwn, int activeID = kOwn) const {
        return GetDataWith(ID, activeID).DailyBonusLuckyInterval;
    }
    const std::vector<int>& GetNotificationID(int ID = kOwn, int activeID = kOwn) const {
        return GetDataWith(ID, activeID).Notification;
    }
    const std::vector<UiWindow>& GetAvailabelWindows(int ID = kOwn, int activeID = kOwn) const {
        return GetDataWith(ID, activeID).AvailableWindows;
    }
    bool IsWindowAvailabe(UiWindow window, int ID = kOwn, int activeID = kOwn) const {
        const std::vector<UiWindow>& windows = GetAvailabelWindows(ID, activeID);
        return std::ranges::find(windows, window) != windows.end();
    }

    static bool IsArray(StoreType type) { return type <= StoreType::SmallBuy; } // groups have several of it
    const std::vector<int>& GetProductIDArray(StoreType type, int ID = kOwn) const; // empty for other kinds
    int GetProductID(StoreType type, int ID = kOwn) const; // the single one of other kinds; 0 for none
    bool IsProductExist(StoreType type, int ID = kOwn) const;
};
