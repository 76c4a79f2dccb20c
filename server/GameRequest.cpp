#include "server/GameRequest.h"

#include <fcntl.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <random>

namespace server {
namespace {

Json ReadBody(const httplib::Request& request) {
    if (!request.body.starts_with("\x1F\x8B"))
        return Json::parse(request.body);
    std::string text;
    httplib::detail::gzip_decompressor unpacker;
    const bool isWhole = unpacker.decompress(
        request.body.data(), request.body.size(), [&text](const char* data, std::size_t size) {
            text.append(data, size);
            return true;
        });
    if (!isWhole)
        throw std::runtime_error("damaged gzip");
    return Json::parse(text);
}

} // namespace

void Answer(httplib::Response& response, Error error, Json members) {
    members["error"] = error;
    response.set_content(members.dump(), "application/json");
}

void WithBody(const httplib::Request& request, httplib::Response& response, const BodyAction& action) {
    try {
        action(ReadBody(request));
    } catch (const std::exception&) {
        Answer(response, kInvalidParam);
    }
}

std::string MakeToken() {
    std::random_device random;
    char token[33];
    std::snprintf(token, sizeof token, "%08x%08x%08x%08x", random(), random(), random(), random());
    return token;
}

Record::Record(const State& state, const std::string& name) : _path(state.dataFolder + '/' + name + ".json") {
    std::ifstream file(_path);
    if (file)
        all = Json::parse(file);
}

void Record::Save() const {
    const std::string aside = _path + ".new";
    std::ofstream file(aside);
    file << all.dump(1);
    file.close();
    if (!file)
        throw std::runtime_error(aside + " cannot be written");
    // On the disk first, or a power cut could leave neither the old file nor the new one.
    const int written = open(aside.c_str(), O_RDONLY);
    fdatasync(written);
    close(written);
    std::filesystem::rename(aside, _path);
}

void ForAccount(
    State& state, const httplib::Request& request, httplib::Response& response, const AccountAction& action) {
    WithBody(request, response, [&](const Json& body) {
        Record accounts(state, "accounts");
        const auto account = accounts.all.find(body.at("UDID").get<std::string>());
        if (account == accounts.all.end() || body.value("Token", "") != (*account)["Token"]) {
            Answer(response, kInvalidUser);
            return;
        }
        action(body, *account);
        accounts.Save();
    });
}

} // namespace server
