#pragma once
#include "engine/net/WebRequest.h"
#include "framework/Callback.h"
#include "framework/Singleton.h"
#include "net/command/ProtobufCodec.h"
#include "net/command/ProtocolMessage.h"

#include <list>

// What becomes of the replies to a command.
class INetworkHandlerBase {
public:
    virtual ~INetworkHandlerBase() = default;
    virtual void Execute(const engine::Json& reply) = 0; // only a "Code", CmdCode::TimeOut, if none has come
    virtual const ProtocolMessage& GetProtocolMessage() const = 0; // such a command
};

// Commands to any server, as JSON or Protocol Buffers. Several may be under way; whoever handles their
// replies gets at most one in a frame. The game server's own routes are called with the NetWorkHelper.
class NetworkManager : public Singleton<NetworkManager> {
    COMPONENT(NetworkManager, Singleton<NetworkManager>)
public:
    void SetServerURL(ServerType type, const std::string& url); // ends with a slash
    void RegisterHandler(INetworkHandlerBase& handler);         // which outlives this

    // False if there is no such server, no network, or one like it is under way.
    bool Send(ProtocolMessage& cmd);
    void GetUrlImage(const std::string& url, Callback<const std::string&> callback); // only if it arrives

    void OnFrame() override;

private:
    struct HttpObject { // a command under way
        std::string id, uuid;
        std::string respond; // the reply's name in Protocol Buffers; empty for JSON
        double seconds;      // left
        engine::WebRequest request;
        bool isRead = false;
    };
    struct UrlImageObject {
        std::string url;
        Callback<const std::string&> callback;
        engine::WebRequest request;
    };

    void ReceiveOne();
    void ReceiveOneImage();
    void DropLate();
    engine::Json ReadReply(const HttpObject& command) const;
    void Execute(const std::string& id, const engine::Json& reply);

    ProtobufCodec _protobuf;
    std::map<ServerType, std::string> _serverUrls;
    std::map<std::string, INetworkHandlerBase*> _handlers; // by the ids of their commands
    std::list<HttpObject> _commands;
    std::list<UrlImageObject> _images;
    int _lastUuid = 0;
};
