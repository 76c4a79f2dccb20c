#include "sdk/analytics/SendProfileHelper.h"

#include "engine/core/World.h"
#include "sdk/analytics/AnalysisManager.h"

namespace {

constexpr double kThreshold = 300; // seconds

} // namespace

void SendProfileHelper::SendProfile() {
    const double now = engine::World::Current().clock.RealTime();
    if (_sendProfileTime && now - *_sendProfileTime < kThreshold)
        return;
    _sendProfileTime = now;
    ForceSendProfile();
}

void SendProfileHelper::ForceSendProfile() {
    AnalysisManager::Instance().SendProfile();
}
