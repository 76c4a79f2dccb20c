#include "net/SendMessageNetWork.h"

#include "assets/LiveUpdateManager.h"
#include "engine/core/Json.h"
#include "engine/core/World.h"
#include "engine/net/WebRequest.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/PlatformManager.h"
#include "net/ServerConfig.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/BuildUtility.h"
#include "utility/DeviceUtility.h"
#include "utility/NumberText.h"
#include "utility/TimeUtility.h"

using engine::Json;

namespace {

constexpr double kTimeLimit = 5; // seconds of play

std::string ToText(const Json& json) { // players may paste anything
    return json.dump(-1, ' ', /*ensure_ascii=*/false, Json::error_handler_t::replace);
}

std::string TimeZone() { // "+1"
    const std::int64_t hours = TimeUtility::GetTimeStampDiffWithZone() / 3600;
    return (hours < 0 ? "" : "+") + std::to_string(hours);
}

Json Facts(const SendMessageNetWork::Form& form) {
    const UserBasicData& user = UserBasicData::Instance();
    const DateTime bound = UserDeviceLocalData::Instance().FirstBindFacebookTime;
    return {
        {"mlv", "0"},
        {"BundleVersion", BuildUtility::GetBundleVersion()},
        {"ResourceVersion", LiveUpdateManager::Instance().GetResourceVersion()},
        {"DeviceID", DeviceUtility::GetDeviceId()},
        {"CurrentMachineName", form.CurrentMachineName.empty() ? "uknow" : form.CurrentMachineName},
        {"DeviceModel", DeviceUtility::GetDeviceModel()},
        {"DeviceOS", DeviceUtility::GetOperatingSystem()},
        {"GraphicsDeviceName", DeviceUtility::GetGraphicsDeviceName()},
        {"Email", form.Email},
        {"Payamount", NumberText::Write(user.TotalPayAmount.Get())},
        {"UserLevel", NumberText::Write(user.UserLevel().Level)},
        {"FirstBindFBTime", TimeUtility::ConvertDateTime2String(bound)},
        {"GraphicsDeviceType", DeviceUtility::GetGraphicsDeviceType()},
        {"Credits", std::to_string(CreditsManager::Instance().Credits())},
        {"MemorySize", std::to_string(DeviceUtility::GetSystemMemorySize())},
        {"Nation", DeviceUtility::GetNationName()},
        {"TimeZone", TimeZone()}};
}

} // namespace

engine::Step SendMessageNetWork::crFeedback(Form form, Callback<> onSent) {
    const std::string& udid = UserBasicData::Instance().UDID;
    const std::string now = TimeUtility::ConvertDateTime2String(NetworkTimeHelper::Instance().GetNowTime());
    const Json body{
        {"title", "Slots_" + udid + "_" + now + "_" + form.Title},
        {"udid", udid},
        {"content", ToText({{"l1", form.l1}, {"l2", form.l2}, {"l3", form.l3}})},
        {"channel", PlatformManager::GetServerChannelString()},
        {"misc", ToText(Facts(form))}};
    engine::WebRequest request(ServerConfig::FeedbackServerUrl(), ToText(body));
    request.AddHeader("Content-Type", "application/json");
    request.Send();
    const engine::Clock& clock = engine::World::Current().clock;
    for (double waited = 0; !request.IsDone() && waited <= kTimeLimit; waited += clock.Delta())
        co_await engine::NextFrame();
    if (request.IsDone() && request.Error().empty() && onSent)
        onSent();
}
