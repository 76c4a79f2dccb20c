#include "activities/rules/ActivityBase.h"

#include "events/ActivityEvents.h"
#include "framework/TovrelEventManager.h"
#include "sdk/analytics/AnalysisManager.h"

void ActivityBase::OpenActivity() {
    AnalysisManager::Instance().ActivitySystem(ActivityData.Type);
    Tell(/*isOpening=*/true);
}

void ActivityBase::Tell(bool isOpening) const {
    TovrelEventManager::instance().Raise(ActivityStateChangeEvent{
        .ActivityType = ActivityData.Type,
        .ActivityData = &ActivityData,
        .IsOpening = isOpening,
        .IsFirstOpen = isOpening});
}
