/*
 * Answers what a strategy allows and pays, by its ID. Each question starts at GetStrategyDataById,
 * which has a row even for an unknown ID, so callers need no null test. Check makes sure that
 * lists which are read side by side or by fixed places have the right lengths, and the questions
 * rely on that. Some amounts then pass through NumericalInflationController before they are
 * returned.
 */
#include "config/AdStrategyConfig.h"

#include "config/NumericalInflationController.h"
#include "userdata/UserMachineData.h"
#include "utility/RandomUtility.h"

void AdStrategyConfig::Check(const std::vector<AdStrategyData>& rows, const TellMistake& tell) {
    for (std::size_t row = 0; row < rows.size(); ++row) {
        const AdStrategyData& data = rows[row];
        // Find stops at the first match, so a second row with the same ID would never be used.
        if (std::ranges::count(rows, data.ID, &AdStrategyData::ID) > 1)
            tell(row, "ID", "each strategy has a number of its own");
        // GetRewardADSTimeInterval reads places 0 to 2 once it knows that the list isn't empty; a
        // shorter list would be read beyond its end.
        if (data.RewardADSTimeInterval.size() != 3)
            tell(row, "RewardADSTimeInterval", "must be seconds for a dollar, seconds for all and the most");
        if (data.PlaqueADSTimeInterval.size() != 3)
            tell(row, "PlaqueADSTimeInterval", "must be three numbers");
        // The search for the section is binary and needs rising values. Equal neighbours pass;
        // then the last of them counts.
        if (data.InterstitialSpinSection.empty() || !std::ranges::is_sorted(data.InterstitialSpinSection))
            tell(row, "InterstitialSpinSection", "must rise");
        if (data.InterstitialProbability.size() != data.InterstitialSpinSection.size())
            tell(row, "InterstitialProbability", "there must be one for each InterstitialSpinSection");
        if (data.MailAdRewardProb.size() != data.MailAdRewardBaseRatio.size())
            tell(row, "MailAdRewardProb", "there must be one for each MailAdRewardBaseRatio");
        if (data.MailAd && !data.RewardLobby)
            tell(row, "MailAd", "must be 0: without RewardLobby no video plays, and its mail would stay");
    }
}

const AdStrategyData& AdStrategyConfig::GetStrategyDataById(int id) const {
    static const AdStrategyData kAll = [] {
        AdStrategyData data;
        AdStrategyData::Visit(data, [](const char*, auto& field) {
            // Only bool fields are switched on; numbers and lists keep their defaults. A new flag
            // is included as soon as Visit passes it.
            if constexpr (std::is_same_v<decltype(field), bool&>)
                field = true;
        });
        return data;
    }();
    const AdStrategyData* row = Find(&AdStrategyData::ID, id);
    return row ? *row : kAll;
}

// Counts from 0: times 0 gives the first credit. After the end of the list, or below 0, there is
// nothing to pay.
int AdStrategyConfig::GetRewardCreditByTimes(int id, int times) const {
    const std::vector<int>& credits = GetStrategyDataById(id).RewardCredit;
    if (times < 0 || times >= std::ssize(credits))
        return 0;
    return NumericalInflationController::Instance()
        .InflateCredits(InflatioType::Ads, credits[times])
        .Truncate<int>();
}

// With the interval {60, 30, 300}, an amount of 2 gives 60 * 2 + 30 = 150 seconds; an amount of 10
// would give 630 and is cut to 300.
float AdStrategyConfig::GetRewardADSTimeInterval(int id, float amount) const {
    const std::vector<int>& interval = GetStrategyDataById(id).RewardADSTimeInterval;
    if (interval.empty())
        return 0;
    const float seconds = static_cast<float>(interval[0]) * amount + static_cast<float>(interval[1]);
    return std::min(seconds, static_cast<float>(interval[2]));
}

float AdStrategyConfig::GetInterstitialProbabilityByCurrentSpinTimes(int id) const {
    const AdStrategyData& data = GetStrategyDataById(id);
    if (data.InterstitialProbability.empty())
        return 0;
    const int spins = UserMachineData::Instance().TotalSpinCount;
    // Finds the first section above the spin count, so the one before it has been reached. With
    // the sections {0, 50, 100} and 50 spins this is the third, and the second probability
    // applies. Fewer spins than the first section still get the first probability.
    const auto above = std::ranges::upper_bound(data.InterstitialSpinSection, spins);
    const std::ptrdiff_t reached = above - data.InterstitialSpinSection.begin();
    return data.InterstitialProbability[std::max<std::ptrdiff_t>(reached - 1, 0)];
}

// A negative draw pays nothing. Otherwise the ratio drawn is multiplied by RewardADCreditBase,
// without the inflation that GetRewardCreditByTimes applies.
int AdStrategyConfig::GetMailAdRewardCreditByProb(int id) const {
    const AdStrategyData& data = GetStrategyDataById(id);
    const int drawn = RandomUtility::RandomIndexByWeightWithoutRandomGenerator(data.MailAdRewardProb);
    return drawn < 0 ? 0 : data.MailAdRewardBaseRatio[drawn] * data.RewardADCreditBase;
}

std::optional<std::pair<std::uint64_t, std::uint64_t>> AdStrategyConfig::GetBigWinAmountArea(int id) const {
    const AdStrategyData& data = GetStrategyDataById(id);
    const std::vector<int>& ratios = data.BigWinAmountInBaseRatioArea;
    // Check doesn't ask for two ratios, so a list of another length ends here, as no area.
    if (ratios.size() != 2)
        return std::nullopt;
    const auto grown = [&](int ratio) {
        return NumericalInflationController::Instance()
            .InflateCredits(InflatioType::Ads, ratio * data.RewardADCreditBase)
            .Truncate<std::uint64_t>();
    };
    // The ratios may stand in either order: {20, 10} with a base of 100 gives 2000 and 1000 before
    // inflation, and the smaller result comes first. The braces matter: this form of minmax
    // returns values, not references to the temporaries.
    return std::minmax({grown(ratios[0]), grown(ratios[1])});
}

// The place must be 0, 1 or 2. Check refuses rows with another number of entries, so the only
// other case is the empty list of an unknown strategy.
int AdStrategyConfig::PlaqueInterval(int id, std::size_t place) const {
    const std::vector<int>& interval = GetStrategyDataById(id).PlaqueADSTimeInterval;
    return interval.empty() ? 0 : interval[place];
}
