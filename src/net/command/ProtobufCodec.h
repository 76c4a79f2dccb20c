#pragma once
#include "engine/core/Json.h"

#include <memory>
#include <string>

// JSON as Protocol Buffers. The content file json/protos.txt describes the messages, in the JSON form of a
// FileDescriptorProto.
class ProtobufCodec {
public:
    ProtobufCodec();
    ~ProtobufCodec();

    // Both return nothing, and log why, if there is no message of that name or it has another form.
    std::string Encode(const std::string& message, const engine::Json& json) const;
    engine::Json Decode(const std::string& message, const std::string& bytes) const;

private:
    struct Schemas;
    std::unique_ptr<Schemas> _schemas;
};
