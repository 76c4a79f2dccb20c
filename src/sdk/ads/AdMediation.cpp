#include "sdk/ads/AdMediation.h"

#include "engine/core/Json.h"
#include "engine/core/World.h"
#include "net/NetWorkHelper.h"
#include "sdk/analytics/ServiceConnection.h"

using engine::Json;

namespace {

constexpr double kTimeLimit = 10;                    // seconds
constexpr int kNoFill = 204, kUnspecifiedError = -1; // what goes wrong, as such services number it

} // namespace

void AdMediation::Initialize(const std::string& sdkKey) {
    _sdkKey = sdkKey;
    onInitialized.Raise();
}

// A game that plays fast waits for ads, so that its scripts find them, but not for those that don't come.
void AdMediation::Load(const std::string& unit) {
    Loaded& next = _units[unit];
    if (next.isLoading)
        return;
    if (!NetWorkHelper::NetworkCanReach() || engine::World::Current().application.serverUrl.empty()) {
        onLoadFailed.Raise(unit, kUnspecifiedError);
        return;
    }
    next.isLoading = true;
    const Json question{{"Key", _sdkKey}, {"Unit", unit}};
    const Callback<const Json&> onAnswer = [this, unit](const Json& answer) { OnAnswer(unit, answer); };
    if (next.isRetry)
        ServiceConnection::Instance().Ask("ads/load", question, onAnswer);
    else
        _steps.Start(NetWorkHelper::UniversalNetCall(
            kTimeLimit, "ads/load", question, onAnswer, [onAnswer](const Json*) { onAnswer(Json()); }));
}

void AdMediation::OnAnswer(const std::string& unit, const Json& answer) {
    Loaded next;
    try {
        next.name = answer.at("Ad");
        next.fault = answer.value("Fault", "");
    } catch (const Json::exception&) { // of another type, or missing
    }
    next.isRetry = next.name.empty();
    _units[unit] = next;
    if (next.name.empty())
        onLoadFailed.Raise(unit, kNoFill);
    else
        onLoaded.Raise(unit);
}

bool AdMediation::IsReady(const std::string& unit) const {
    const auto found = _units.find(unit);
    return !CurrentAd() && found != _units.end() && !found->second.name.empty();
}

void AdMediation::Show(const std::string& unit) {
    if (!IsReady(unit))
        return;
    const Loaded ad = std::exchange(_units[unit], {});
    _steps.Start(Open(unit, ad.name, ad.fault));
}

engine::Step AdMediation::Open(std::string unit, std::string name, std::string fault) {
    co_await engine::NextFrame();
    if (fault == "hang") { // nothing is ever heard of it; another one takes its place
        Load(unit);
    } else if (fault == "fail") {
        onDisplayFailed.Raise(unit, kUnspecifiedError);
    } else {
        _current = {unit, name};
        onShow.Raise(_current);
    }
}

void AdMediation::TellDisplayed() {
    onDisplayed.Raise(_current.Unit);
}

void AdMediation::TellUnknown() {
    const std::string unit = std::exchange(_current, {}).Unit;
    onDisplayFailed.Raise(unit, kUnspecifiedError);
}

// No other ad can begin before all have heard of this one's end.
void AdMediation::TellClosed(bool isWatched) {
    const std::string unit = _current.Unit;
    if (isWatched)
        onReward.Raise(unit);
    _current = {};
    onHidden.Raise(unit);
}
