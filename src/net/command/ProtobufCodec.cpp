/*
 * Translates between JSON and the binary form of Protocol Buffers with message types that are
 * loaded at run time. The constructor fills a descriptor pool from the content file, and Encode
 * and Decode look their message up there through a type resolver. If the file is absent or
 * malformed, the pool stays empty and both fail for the command messages.
 */
#include "net/command/ProtobufCodec.h"

#include "assets/TextAsset.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"

#include <google/protobuf/descriptor.pb.h>
#include <google/protobuf/util/json_util.h>
#include <google/protobuf/util/type_resolver_util.h>

using namespace google::protobuf;

namespace {

const std::string kServer = "messages"; // where the library believes to find the types

bool IsSound(const util::Status& status, const std::string& what) {
    if (!status.ok())
        engine::LogWarning(what, ": ", status.ToString());
    return status.ok();
}

} // namespace

struct ProtobufCodec::Schemas {
    // The resolver keeps a pointer to the pool, so the pool has to be declared first: it is then
    // built before the resolver and destroyed after it.
    DescriptorPool pool;
    std::unique_ptr<util::TypeResolver> types{util::NewTypeResolverForDescriptorPool(kServer, &pool)};
};

ProtobufCodec::ProtobufCodec() : _schemas(std::make_unique<Schemas>()) {
    const auto text = engine::World::Current().content.Find<TextAsset>("json/protos.txt");
    FileDescriptorProto file;
    if (text && IsSound(util::JsonStringToMessage(text->text, &file), "json/protos.txt"))
        _schemas->pool.BuildFile(file);
}

ProtobufCodec::~ProtobufCodec() = default;

std::string ProtobufCodec::Encode(const std::string& message, const engine::Json& json) const {
    util::JsonParseOptions options;
    // Fields that the message doesn't declare are skipped; without this, one of them would make
    // the whole encoding fail.
    options.ignore_unknown_fields = true;
    std::string bytes;
    const util::Status status = util::JsonToBinaryString(
        _schemas->types.get(), kServer + "/" + message, json.dump(), &bytes, options);
    return IsSound(status, message) ? bytes : "";
}

engine::Json ProtobufCodec::Decode(const std::string& message, const std::string& bytes) const {
    util::JsonPrintOptions options;
    // Otherwise a field such as user_id would come out as userId.
    options.preserve_proto_field_names = true;
    std::string json;
    const util::Status status =
        util::BinaryToJsonString(_schemas->types.get(), kServer + "/" + message, bytes, &json, options);
    return IsSound(status, message) ? engine::Json::parse(json) : engine::Json();
}
