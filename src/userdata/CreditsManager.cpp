/*
 * Passes each change of credits to UserBasicData first and then raises an event, so a listener
 * that asks for the balance sees the new one. Adding also reports the balance before and after to
 * analytics. The only state kept here is what RestoreCredits() notes.
 */
#include "userdata/CreditsManager.h"

#include "core/spin/CoreConfig.h"
#include "events/CreditsEvents.h"
#include "framework/TovrelEventManager.h"
#include "sdk/analytics/AnalysisManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"

namespace {

void RaiseChange(std::int64_t change, CreditsChangeSource source) {
    TovrelEventManager::instance().Raise(CreditsChangeEvent{change, source});
}

} // namespace

std::uint64_t CreditsManager::Credits() const {
    return UserBasicData::Instance().Credits();
}

void CreditsManager::AddCredits(
    std::uint64_t amount, CreditsChangeSource source, bool save, SubCreditsChangeSource subSource) {
    const std::uint64_t before = Credits();
    UserBasicData::Instance().AddCredits(amount, source, save);
    RaiseChange(static_cast<std::int64_t>(amount), source);
    AnalysisManager::Instance().CreditsChange(source, subSource, before, Credits());
}

void CreditsManager::SubtractCredits(std::uint64_t amount, CreditsChangeSource source, bool save) {
    const std::uint64_t before = Credits();
    // With 50 credits, subtracting 80 changes nothing, raises no event and tells the caller
    // nothing.
    if (before < amount)
        return;
    UserBasicData::Instance().SubtractCredits(amount, source, save);
    RaiseChange(-static_cast<std::int64_t>(amount), source);
    const std::uint64_t line = CoreConfig::Instance().LuckyConfig().CreditsLimbo;
    // Only the step across the line counts: with a line of 1000, going from 1200 to 900 raises the
    // event, going on to 700 doesn't.
    if (before >= line && Credits() < line)
        TovrelEventManager::instance().Raise(CreditsLimboEvent());
}

void CreditsManager::SetCredits(std::uint64_t amount, bool save) {
    UserBasicData::Instance().SetCredits(amount, save);
    // The change is given as 0 whatever the difference was, so listeners have to read the balance
    // itself.
    RaiseChange(0, CreditsChangeSource::None);
}

void CreditsManager::OutOfCredits() {
    SavedAtOnce<int>& times = UserDeviceLocalData::Instance().OutOfCreditsTimes;
    times = times + 1;
    TovrelEventManager::instance().Raise(OutOfCreditsEvent{Credits()});
}

int CreditsManager::GetOutOfCreditsTimes() const {
    return UserDeviceLocalData::Instance().OutOfCreditsTimes;
}

// Changes no balance; it overwrites the two noted values.
void CreditsManager::RestoreCredits() {
    _preCredits = Credits();
    _preVipPoint = UserBasicData::Instance().VIPPoint();
}
