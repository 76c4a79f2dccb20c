#pragma once
#include "activities/rules/ActivityBase.h"

// Players of an older version are to hear of the newer one, also in later runs and when the event is over.
// This notes what to tell; VersionNotificationController does.
class VersionNotificationActivity : public ActivityBase {
public:
    using ActivityBase::ActivityBase;
    bool OpenActivity() override;
};
