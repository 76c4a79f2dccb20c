/*
 * Finds the row for a number of days by a binary search over the lower ends in Days, which Check
 * keeps rising.
 */
#pragma once
#include "config/Bands.h"
#include "tables/BackFlowRewardLTLuckyData.h"

// How lucky players are who come back after some days.
class BackFlowRewardLTLuckyConfig
    : public ConfigTable<BackFlowRewardLTLuckyConfig, BackFlowRewardLTLuckyData> {
public:
    static constexpr const char* Name = "BackFlowRewardLTLucky";
    static void Check(const std::vector<BackFlowRewardLTLuckyData>& rows, const TellMistake& tell) {
        CheckRises(rows, &BackFlowRewardLTLuckyData::Days, tell);
    }

    // With rows for 1, 7 and 30 days, 10 days give the row for 7, and 0 days the first. An empty
    // table gives a default row, so the reference is always valid.
    const BackFlowRewardLTLuckyData& GetDataWithDays(int days) const {
        return OrEmpty(FindBand(&BackFlowRewardLTLuckyData::Days, days));
    }
    int GetLinerX(int days) const { return GetDataWithDays(days).LinearX; }
    int GetLinerY(int days) const { return GetDataWithDays(days).LinearY; }
};
