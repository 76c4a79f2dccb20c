/*
 * Finds the row of offers for a pair of groups, one by payment and one by activity, and reads
 * products from it. GetDataWith puts the player's own groups in place of kOwn; the product lookups
 * build on it and always use the player's own activity group.
 */
#include "config/GroupConfig.h"

#include "config/GroupRuleConfig.h"

const GroupData& GroupConfig::GetDataWith(int ID, int activeID) const {
    const int group = ID == kOwn ? UserGroup::GetUserGroupID() : ID;
    const std::string active = std::to_string(activeID == kOwn ? GetActiveID() : activeID);
    const auto row = std::ranges::find_if(Rows(), [&](const GroupData& data) {
        return std::ranges::find(data.GroupID, group) != data.GroupID.end() &&
            data.ActiveID.find(active) != data.ActiveID.npos;
    });
    // OrEmpty turns a failed search into a row without offers, so callers needn't test for null.
    return OrEmpty(row == Rows().end() ? nullptr : &*row);
}

int GroupConfig::GetActiveID() {
    // New players skip the rules, which leaves the id remembered by ActiveGroupRuleConfig as it
    // was.
    return UserGroup::IsNewBie()
        ? UserGroup::NewBie
        : ActiveGroupRuleConfig::Instance().GetIDWith(GroupMemberRepresent(GroupMember::OfPlayer()));
}

const std::vector<int>& GroupConfig::GetProductIDArray(StoreType type, int ID) const {
    // Static, as a reference to it outlives the call.
    static const std::vector<int> kNone;
    const GroupData& group = GetDataWith(ID);
    switch (type) {
    case StoreType::Buy:
        return group.Buy;
    case StoreType::Deal:
        return group.Deal;
    case StoreType::SmallBuy:
        return group.SmallBuy;
    default:
        return kNone;
    }
}

int GroupConfig::GetProductID(StoreType type, int ID) const {
    const GroupData& group = GetDataWith(ID);
    switch (type) {
    case StoreType::CrazyDice:
        return group.Dice;
    case StoreType::WheelOfLuck:
        return group.WheelOfLuck;
    case StoreType::SpecialOffer:
        return group.SpecialOffer;
    default:
        return 0;
    }
}

bool GroupConfig::IsProductExist(StoreType type, int ID) const {
    if (!IsArray(type))
        return GetProductID(type, ID) > 0;
    const std::vector<int>& products = GetProductIDArray(type, ID);
    // A 0 among the ids means that there is no product: {3, 5} exists, {0} doesn't.
    return std::ranges::find(products, 0) == products.end();
}
