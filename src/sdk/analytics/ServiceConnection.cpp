/*
 * Carries the reports of ReportQueue to the game server and brings back answers to questions. Run
 * goes round once per frame: it updates the client and, when no bundle is under way, sends the
 * next one. Ask starts a step of its own beside it, over the same client. After the last frame
 * SendRest takes over the part of Run.
 */
#include "sdk/analytics/ServiceConnection.h"

#include "engine/core/Json.h"
#include "engine/core/World.h"
#include "net/ServerConfig.h"
#include "sdk/analytics/ReportQueue.h"
#include "utility/DeviceUtility.h"

using engine::Json;

namespace {

constexpr std::size_t kMaxReports = 100; // in a bundle, so that no frame writes for long
constexpr double kTimeLimit = 10;        // seconds

// Players type what they like, also half a letter.
std::string Write(const Json& json) {
    // The default handler throws on broken UTF-8; this one writes a replacement character instead.
    return json.dump(-1, ' ', /*ensure_ascii=*/false, Json::error_handler_t::replace);
}

} // namespace

void ServiceConnection::Init() {
    _steps.Start(Run());
}

engine::Step ServiceConnection::Run() {
    for (;;) {
        _client.Update();
        if (!_bundle || _bundle->IsDone())
            SendReports();
        co_await engine::NextFrame();
    }
}

// With 250 reports left this takes three bundles of 100, 100 and 50. True comes from the call that
// finds the third done and the queue empty.
bool ServiceConnection::SendRest() {
    _client.Update();
    if (_bundle && !_bundle->IsDone())
        return false;
    SendReports();
    return !_bundle;
}

void ServiceConnection::SendReports() {
    // Nobody looks at how the old bundle ended. Its reports left the queue when it was built, so
    // they aren't sent again.
    _bundle.reset();
    if (ReportQueue::Instance().Waiting().empty())
        return;
    Json reports = Json::array();
    for (Report& report : ReportQueue::Instance().Take(kMaxReports)) {
        reports.push_back(
            {{"Time", report.Time},
             {"Player", report.Player},
             {"Channel", engine::NameOf(report.Channel)},
             {"Name", report.Name},
             {"Columns", std::move(report.Columns)}});
    }
    const Json body{{"Device", DeviceUtility::GetDeviceId()}, {"Reports", std::move(reports)}};
    _bundle.emplace(ServerConfig::GameServerUrl("reports"), Write(body));
    _bundle->SetTimeLimit(kTimeLimit);
    _bundle->Send(_client);
}

void ServiceConnection::Ask(const std::string& route, Json body, Callback<const Json&> onAnswer) {
    // Without a server the callback runs before Ask returns, so callers must be ready for that.
    if (engine::World::Current().application.serverUrl.empty())
        onAnswer(Json());
    else
        _steps.Start(AskServer(route, Write(body), std::move(onAnswer)));
}

// The parameters are values because the step outlives the call of Ask; references to its arguments
// would dangle.
engine::Step
ServiceConnection::AskServer(std::string route, std::string body, Callback<const Json&> onAnswer) {
    engine::WebRequest request(ServerConfig::GameServerUrl(route), body);
    request.SetTimeLimit(kTimeLimit);
    const bool hasAnswer = co_await request.Send(_client);
    const Json answer = hasAnswer ? Json::parse(request.Body(), nullptr, /*allow_exceptions=*/false) : Json();
    // Text that isn't JSON was parsed to a discarded value, which is no object, and so gives null.
    // A missing "error" reads as null, which isn't 0: the server must state the 0 itself.
    onAnswer(answer.is_object() && answer.value("error", Json()) == 0 ? answer : Json());
}
