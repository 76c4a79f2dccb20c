#include "server/GameRequest.h"

#include "server/DataFiles.h"
#include "server/Example.h"

#include <httplib.h>

#include <random>

namespace server {
namespace {

std::string Unpack(const std::string& body) {
    if (!body.starts_with("\x1F\x8B"))
        return body;
    std::string text;
    httplib::detail::gzip_decompressor unpacker;
    const bool isWhole =
        unpacker.decompress(body.data(), body.size(), [&text](const char* data, std::size_t size) {
            text.append(data, size);
            return text.size() < kLongestRequest;
        });
    if (!isWhole)
        throw std::runtime_error("damaged gzip, or too much of it");
    return text;
}

Json ReadBody(const std::string& body, const Json& example) {
    std::vector<std::string> faults;
    Json json = ReadLike(example, Parse(Unpack(body)), faults);
    if (!faults.empty())
        throw std::runtime_error("not as expected: " + faults.front());
    return json;
}

} // namespace

Json& GameRequest::File(const std::string& name) {
    const auto [file, isNew] = _files.try_emplace(name);
    if (isNew)
        file->second.now = file->second.before = ReadDataFile(state, name);
    return file->second.now;
}

void GameRequest::KeepFiles() const {
    for (const auto& [name, file] : _files) {
        if (file.now != file.before)
            WriteDataFile(state, name, file.now);
    }
}

Route ForAnybody(const std::string& path, GameHandler handler, Json example) {
    const auto answer = [=](State& state, const httplib::Request& http, httplib::Response& response) {
        Json reply;
        try {
            GameRequest request(state, ReadBody(http.body, example));
            reply = handler(request);
            if (!reply.contains("error")) {
                request.KeepFiles();
                reply["error"] = kOk;
            }
        } catch (const std::exception& problem) {
            reply = {{"error", kInvalidParam}, {"Reason", problem.what()}};
        }
        response.set_content(
            reply.dump(-1, ' ', /*ensure_ascii=*/false, Json::error_handler_t::replace), "application/json");
    };
    return {"POST", path, answer, example};
}

Route ForPlayers(const std::string& path, AccountHandler handler, Json example) {
    example["UDID"] = "100001";
    example["Token"] = "text";
    const auto answer = [handler](GameRequest& request) -> Json {
        Json& accounts = request.File("accounts");
        const auto account = accounts.find(request.Text("UDID"));
        if (account == accounts.end() || request.body.at("Token") != account->at("Token"))
            return {{"error", kInvalidUser}};
        return handler(request, *account);
    };
    return ForAnybody(path, answer, std::move(example));
}

std::string MakeToken() {
    std::random_device random;
    char token[33];
    std::snprintf(token, sizeof token, "%08x%08x%08x%08x", random(), random(), random(), random());
    return token;
}

std::string MakeId(const Json& object, const std::string& prefix, std::size_t first) {
    std::size_t number = first + object.size();
    while (object.contains(prefix + std::to_string(number)))
        ++number;
    return std::to_string(number);
}

} // namespace server
