/*
 * Sends commands to servers, hands the replies to registered handlers and fetches pictures. Send
 * turns a command into a web request and queues it in _commands; from then on OnFrame polls that
 * list, lets its commands age, and polls _images. A reply is passed on by the CmdId that it
 * carries, while a command that runs out of time gets one made here, with nothing but the time-out
 * code. SetServerURL has to come before Send, and RegisterHandler before the reply, which is
 * otherwise only logged.
 */
#include "net/command/NetworkManager.h"

#include "engine/core/Json.h"
#include "engine/core/World.h"
#include "net/NetWorkHelper.h"
#include "utility/EncryptUtility.h"

using namespace engine;

COMPONENT_TYPE(NetworkManager)

namespace {

constexpr double kTimeLimit = 30;               // seconds of play
constexpr std::size_t kLargestImage = 10 << 20; // bytes

} // namespace

void NetworkManager::SetServerURL(ServerType type, const std::string& url) {
    _serverUrls[type] = url;
}

void NetworkManager::RegisterHandler(INetworkHandlerBase& handler) {
    _handlers[handler.GetProtocolMessage().Id] = &handler;
}

bool NetworkManager::Send(ProtocolMessage& cmd) {
    const auto server = _serverUrls.find(cmd.Server);
    if (server == _serverUrls.end()) {
        LogWarning("GameServer is NULL, pls SetServerURL First, ServerType:", NameOf(cmd.Server));
        return false;
    }
    const bool isUnderWay = std::ranges::find(_commands, cmd.Id, &HttpObject::id) != _commands.end();
    if (!NetWorkHelper::NetworkCanReach() || (isUnderWay && !cmd.CanSendMulti))
        return false;

    // Must precede Serialize, which writes the uuid into the JSON as HTTPUUID; ReceiveOne finds
    // the command again by it.
    cmd.uuid = std::to_string(++_lastUuid);
    Json json = Json::object();
    ArchiveO ar(json);
    cmd.Serialize(ar);
    const bool isJson = cmd.SendType == CmdSendType::Json;
    std::optional<std::string> body;
    // If the command wrote a JsonData field, that field alone becomes the JSON body, and a text in
    // it goes out without further quoting. Protobuf encodes the whole object instead.
    if (const Json data = json.value("JsonData", json); isJson)
        body = data.is_string() ? data.get<std::string>() : data.dump();
    else if (!cmd.JSONKEY_REQUEST.empty())
        body = _protobuf.Encode(cmd.JSONKEY_REQUEST, json);
    WebRequest request(server->second + cmd.Id, body);
    if (isJson)
        request.AddHeader("Content-Type", "application/json");
    else if (body)
        request.AddHeader("Tovrelkin-Proto", cmd.JSONKEY_REQUEST);
    request.Send();
    _commands.push_back(
        {cmd.Id, cmd.uuid, isJson ? "" : cmd.JSONKEY_RESPOND, kTimeLimit, std::move(request)});
    return true;
}

void NetworkManager::GetUrlImage(const std::string& url, Callback<const std::string&> callback) {
    const bool isUnderWay = std::ranges::find(_images, url, &UrlImageObject::url) != _images.end();
    if (url.empty() || isUnderWay || !NetWorkHelper::NetworkCanReach())
        return;
    WebRequest request(url);
    request.SetMaxBytes(kLargestImage);
    request.Send();
    _images.push_back({url, std::move(callback), std::move(request)});
}

void NetworkManager::OnFrame() {
    ReceiveOne();
    DropLate();
    ReceiveOneImage();
}

// A reply that makes no sense counts as none: the command runs out of time.
void NetworkManager::ReceiveOne() {
    // A reply that can't be used leaves its command in the list; isRead keeps it from being read
    // again in the next frame.
    const auto isNew = [](const HttpObject& command) { return command.request.IsDone() && !command.isRead; };
    const auto command = std::ranges::find_if(_commands, isNew);
    if (command == _commands.end())
        return;
    command->isRead = true;
    const Json reply = ReadReply(*command);
    if (!reply.is_object() || !reply.contains("HTTPUUID"))
        return;
    // Comes before Execute, so that a handler may send the same command again at once. The
    // iterator from above must not be used after this.
    std::erase_if(_commands, [&](const HttpObject& other) { return reply["HTTPUUID"] == other.uuid; });
    const Json id = reply.value("CmdId", Json());
    Execute(id.is_string() ? id.get<std::string>() : "", reply);
}

void NetworkManager::DropLate() {
    for (HttpObject& command : _commands)
        command.seconds -= World::Current().clock.Delta();
    // Late commands first move to a list of their own, because a handler may call Send, which adds
    // to _commands and can refuse an id that is still there.
    std::list<HttpObject> late;
    for (auto command = _commands.begin(); command != _commands.end();) {
        const auto next = std::next(command);
        if (command->seconds < 0)
            late.splice(late.end(), _commands, command);
        command = next;
    }
    for (const HttpObject& command : late)
        Execute(command.id, {{"Code", static_cast<int>(CmdCode::TimeOut)}});
}

void NetworkManager::ReceiveOneImage() {
    const auto isDone = [](const UrlImageObject& image) { return image.request.IsDone(); };
    const auto found = std::ranges::find_if(_images, isDone);
    if (found == _images.end())
        return;
    // Taken out of the list before the callback runs, which may thus ask for the same address
    // again.
    const UrlImageObject image = std::move(*found);
    _images.erase(found);
    if (image.request.Error().empty())
        image.callback(image.request.Body());
    else
        LogWarning("GetImageError:", image.request.Error());
}

Json NetworkManager::ReadReply(const HttpObject& command) const {
    if (!command.request.Error().empty())
        return {};
    const std::string text = NetWorkHelper::GetResultInRequest(command.request);
    // Text that doesn't parse gives a discarded value; as this is no object, ReceiveOne ignores
    // it.
    if (command.respond.empty())
        return Json::parse(text, nullptr, /*allow_exceptions=*/false);
    try {
        return _protobuf.Decode(command.respond, EncryptUtility::FromBase64(text));
    } catch (const std::runtime_error& error) {
        LogWarning(command.id, ": ", error.what());
        return {};
    }
}

void NetworkManager::Execute(const std::string& id, const Json& reply) {
    if (const auto handler = _handlers.find(id); handler != _handlers.end())
        handler->second->Execute(reply);
    else
        LogWarning("nobody handles the command ", id);
}
