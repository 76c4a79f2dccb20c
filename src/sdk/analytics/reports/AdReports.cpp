/*
 * Reports offers and views of ads, and counts the finished ones across both kinds, bonus ads and
 * others, in one stored number. Two values of that number lead to milestones.
 */
#include "events/AdEvents.h"
#include "sdk/analytics/AnalysisManager.h"
#include "sdk/analytics/reports/ReportValues.h"

using engine::NameOf;
using namespace ReportValues;

namespace {

void CountFinishedAd() {
    // Read before the addition: 0 means that this is the first finished ad, 7 that seven were
    // counted before it. Other values ask for no milestone.
    const std::uint32_t before = GetBlockNumber(kWatchADTimesOffset);
    AddBlockNumber(kWatchADTimesOffset, 100);
    if (before == 0)
        AnalysisManager::Instance().ReportMilestone("AdsA");
    else if (before == 7)
        AnalysisManager::Instance().ReportMilestone("AdsB");
}

} // namespace

void AnalysisManager::WatchBonusAd(
    int watchFinished, const std::string& machineName, AdMoment type, int bonus, const std::string& error) {
    const std::string moment(NameOf(type));
    Report(
        "WatchBonusAd",
        {{"str0", machineName},
         {"str1", moment},
         {"str2", error},
         {"integer0", bonus},
         {"integer3", watchFinished}});
    // An ad that wasn't finished is reported above, but neither traced nor counted.
    if (watchFinished == 0)
        return;
    TrackPolyEvent("T0R", {{"I", moment}, {"R", "1"}, {"E", "1"}, {"S", "0"}});
    CountFinishedAd();
}

void AnalysisManager::WatchAd(int watchFinished, AdMoment moment, const std::string& error) {
    Report("WatchAd", {{"integer3", watchFinished}, {"str1", NameOf(moment)}, {"str2", error}});
    // Here the text must be "Success", too; WatchBonusAd goes by the number alone.
    if (watchFinished != 0 && error == "Success")
        CountFinishedAd();
}

void AnalysisManager::WantToWatchRewardAd(AdMoment moment, bool hasRewardAd) {
    TrackPolyEvent("T0O", {{"I", std::string(NameOf(moment))}, {"R", OneOrZero(hasRewardAd)}, {"S", "0"}});
}
