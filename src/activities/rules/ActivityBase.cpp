#include "activities/rules/ActivityBase.h"

#include "events/ActivityEvents.h"
#include "framework/TovrelEventManager.h"

void ActivityBase::Tell(bool isOpening) const {
    TovrelEventManager::instance().Raise(ActivityStateChangeEvent{
        .ActivityType = ActivityData.Type,
        .ActivityData = &ActivityData,
        .IsOpening = isOpening,
        .IsFirstOpen = isOpening});
}
