#pragma once
#include "engine/core/Enum.h"
#include "net/command/Archive.h"

ENUM(ServerType, Game, Rank, Pay, BI)
ENUM(CmdSendType, Protobuf, Json)
ENUM(CmdCode, None, TimeOut, RequestError, RespondSuccess, RespondError)

// A command to a server. Classes with fields of their own add them in Serialize.
class ProtocolMessage : public ISerializable {
public:
    explicit ProtocolMessage(const std::string& cmdId, bool isNormalRespond = false)
        : Id(cmdId),
          JSONKEY_REQUEST(cmdId + "_request"),
          JSONKEY_RESPOND(isNormalRespond ? "normalcmd_respond" : cmdId + "_respond") {}

    void Serialize(IArchive& ar) override { ar.DoSomething("HTTPUUID", uuid); }

    std::string Id;                               // also the end of its address
    std::string JSONKEY_REQUEST, JSONKEY_RESPOND; // what it and its reply are called in Protobuf
    ServerType Server = ServerType::Game;
    CmdSendType SendType = CmdSendType::Json;
    bool CanSendMulti = false; // while one like it is under way
    std::string uuid;          // tells which request a reply belongs to
};
