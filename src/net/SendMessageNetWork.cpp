/*
 * Brings a player's feedback to support in two ways. crFeedback posts it as JSON to the feedback
 * server, and GetMailLink builds a mailto link for the player to write the mail. Both describe the
 * player and device through Facts and take their title from Subject, so a change to either shows
 * up in both.
 */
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
#include "userdata/UserMachineData.h"
#include "utility/BuildUtility.h"
#include "utility/DeviceUtility.h"
#include "utility/NumberText.h"
#include "utility/TimeUtility.h"

using engine::Json;

namespace {

constexpr double kTimeLimit = 5; // seconds of play

// A plain dump throws on text that isn't valid UTF-8. Here bad bytes become the replacement
// character and the rest is sent.
std::string ToText(const Json& json) { // players may paste anything
    return json.dump(-1, ' ', /*ensure_ascii=*/false, Json::error_handler_t::replace);
}

// Whole hours, cut towards zero: 19800 seconds give "+5" and -12600 give "-3". The minus comes
// from to_string, so only the plus is added.
std::string TimeZone() { // "+1"
    const std::int64_t hours = TimeUtility::GetTimeStampDiffWithZone() / 3600;
    return (hours < 0 ? "" : "+") + std::to_string(hours);
}

// The end brings its own underscore, as in "_ FeedBack".
std::string Subject(const std::string& end) {
    const std::string now = TimeUtility::ConvertDateTime2String(NetworkTimeHelper::Instance().GetNowTime());
    return "Slots_" + UserBasicData::Instance().UDID.Get() + "_" + now + end;
}

// Every value must be a string, numbers included, because GetMailLink reads them with
// get<std::string>, which throws on other types.
Json Facts(const SendMessageNetWork::Form& form) {
    const UserBasicData& user = UserBasicData::Instance();
    const DateTime bound = UserDeviceLocalData::Instance().FirstBindFacebookTime;
    // The JSON library makes an object of this list only while each entry is a pair that starts
    // with a string; otherwise it becomes an array.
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
    // "content" and "misc" are JSON packed into strings, so the receiver has to parse them a
    // second time.
    const Json body{
        {"title", Subject("_" + form.Title)},
        {"udid", UserBasicData::Instance().UDID.Get()},
        {"content", ToText({{"l1", form.l1}, {"l2", form.l2}, {"l3", form.l3}})},
        {"channel", PlatformManager::GetServerChannelString()},
        {"misc", ToText(Facts(form))}};
    // ToText again, because the title also holds what the player typed.
    engine::WebRequest request(ServerConfig::FeedbackServerUrl(), ToText(body));
    request.AddHeader("Content-Type", "application/json");
    request.Send();
    const engine::Clock& clock = engine::World::Current().clock;
    // Waits like NetWorkHelper::EasyNetCall: the clock's deltas are added up, with one look at the
    // request per frame.
    for (double waited = 0; !request.IsDone() && waited <= kTimeLimit; waited += clock.Delta())
        co_await engine::NextFrame();
    // Only success is reported. After an error or the time limit the step just ends, so a caller
    // who must tell the player has to notice that onSent wasn't called.
    if (request.IsDone() && request.Error().empty() && onSent)
        onSent();
}

std::string
SendMessageNetWork::GetMailLink(const std::string& address, const std::string& currentMachineName) {
    const std::string& lastMachine = UserMachineData::Instance().CurrentMachine;
    Form form;
    // The other fields of the form stay empty. Of these, Facts takes only Email, which the list
    // below leaves out.
    form.CurrentMachineName = currentMachineName;
    Json facts = Facts(form);
    // Facts doesn't have these three, but the list below asks for them.
    facts["udid"] = UserBasicData::Instance().UDID.Get();
    facts["channel"] = PlatformManager::GetServerChannelString();
    facts["LastMachineName"] = lastMachine.empty() ? "Never entered any machine." : lastMachine;

    std::string body = "--- PLEASE DO NOT DELETE THE FOLLOWING---";
    // The order here is the order in the mail. Each name must be in facts: [] would add a null for
    // an unknown one, and get would throw. Outside a machine the last one visited is named instead
    // of the current one.
    for (const char* name :
         {"udid",
          "channel",
          "BundleVersion",
          "ResourceVersion",
          "DeviceID",
          currentMachineName.empty() ? "LastMachineName" : "CurrentMachineName",
          "DeviceModel",
          "DeviceOS",
          "GraphicsDeviceName",
          "Payamount",
          "UserLevel",
          "FirstBindFBTime",
          "GraphicsDeviceType",
          "Credits",
          "MemorySize",
          "TimeZone"})
        body += std::string("<br />") + name + " :" + facts[name].get<std::string>();
    body += "<br />----- CONTENT-----<br />suggestions, ideas and feedback:<br />";

    using engine::WebRequest;
    // Subject and body hold spaces, line breaks as tags and perhaps "&", which would cut the link
    // short if they weren't escaped. The address is put in as it is.
    return "mailto:" + address + "?subject=" + WebRequest::Escape(Subject("_ FeedBack")) +
        "&body=" + WebRequest::Escape(body);
}
