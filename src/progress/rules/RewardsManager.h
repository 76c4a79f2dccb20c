#pragma once
#include "config/ConfigTable.h"
#include "engine/core/Event.h"
#include "progress/rules/RewardNode.h"
#include "tables/RewardsData.h"

#include <deque>

// Pays all that players win outside of machines: what the table of rewards says, or what a feature puts
// together. A feature that marks a claim does both in one SaveOnce. A new kind of reward is a line in the
// source file.
//
// Credits in the table grow with the player's level at the moment when they are asked for. So ask once, and
// show and pay that list: after a new level it would be another one.
class RewardsManager : public ConfigTable<RewardsManager, RewardsData> {
public:
    static constexpr const char* Name = "Rewards";

    void AddReward(const std::vector<RewardNode>& rewards, bool merge);
    void AddRewardById(int id, bool storeHistory, bool merge);
    engine::Event<const RewardNode&> ActivitySpecialReward; // each one, once it is paid

    std::vector<RewardNode> GetRewardsById(int id) const; // empty if there is none
    // Adds up rewards of one kind, which then have the parameter of the first; but never cards.
    static std::vector<RewardNode> Merge(const std::vector<RewardNode>& rewards);
    static bool IsCard(RewardType type); // or what brings some; its value is an id or a time
    static std::int64_t GetRewardValueByType(const std::vector<RewardNode>& rewards, RewardType type);

    // What the player had after each reward that was paid with its history: displays count up to one after
    // the other. -1 if there is none left.
    std::int64_t GetNextCreditsHistory();

private:
    std::vector<RewardNode> Unpack(const std::vector<RewardNode>& rewards) const;

    std::deque<std::int64_t> _historyCreditsList;
};
