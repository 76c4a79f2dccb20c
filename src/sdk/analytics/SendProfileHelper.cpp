/*
 * Passes the request on to AnalysisManager, which builds and sends the profile.
 */
#include "sdk/analytics/SendProfileHelper.h"

#include "sdk/analytics/AnalysisManager.h"

void SendProfileHelper::ForceSendProfile() {
    AnalysisManager::Instance().SendProfile();
}
