/*
 * Sends files from the content folder and tells which live update lies there. The handlers for
 * files differ only in the folder they put before the matched part of the path; SendFile does the
 * rest. For a missing file it chooses between 404 and kNotYet, upon which the server's Answer
 * pauses and calls the handler again while the connection lasts.
 */
#include "server/ContentRoutes.h"

#include <httplib.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <utility>

namespace server {

namespace {

void SendFile(const State& state, const std::filesystem::path& name, httplib::Response& response) {
    // Appended as text: joined as a path, an absolute name would take the folder's place.
    const std::filesystem::path file = state.contentFolder + '/' + name.string();
    // Compared part by part: "a/../b" is refused, but "a..b" is an ordinary name.
    const bool leavesFolder = std::find(name.begin(), name.end(), "..") != name.end();
    if (state.contentFolder.empty() || leavesFolder || !std::filesystem::is_regular_file(file)) {
        const std::string kind = name.begin() == name.end() ? "" : name.begin()->string();
        // For these two a missing file is a plain 404, even while the content is being built.
        const bool isMadeLater = kind != "events" && kind != "updates";
        const bool isBeingMade =
            isMadeLater && !leavesFolder && std::filesystem::exists(state.contentFolder + "/unfinished");
        response.status = isBeingMade ? kNotYet : 404;
        return;
    }
    std::ifstream stream(file, std::ios::binary);
    std::ostringstream body;
    body << stream.rdbuf();
    response.body = std::move(body).str();
    response.set_header("Content-Type", "application/octet-stream");
}

} // namespace

void GetContent(State& state, const httplib::Request& request, httplib::Response& response) {
    SendFile(state, request.matches[1].str(), response);
}

void GetCardPicture(State& state, const httplib::Request& request, httplib::Response& response) {
    SendFile(state, "cards/" + request.matches[1].str(), response);
}

void GetPostPicture(State& state, const httplib::Request& request, httplib::Response& response) {
    SendFile(state, "slots-release/image/" + request.matches[1].str(), response);
}

// The live update in the folder, if it has one, as the content build lays it out.
Json GetVersion(GameRequest& request) {
    // Fails for a missing file and for an empty one; either way there is no update to tell of.
    std::string version;
    if (!(std::ifstream(request.state.contentFolder + "/updates/version") >> version))
        return {};
    // "1.2.7" becomes main version "1.2" and sub version "7".
    const std::size_t last = version.rfind('.');
    return {
        {"MainVersion", version.substr(0, last)},
        {"SubVersion", version.substr(last + 1)},
        {"BaseUrl", request.state.address + "content/updates/"}};
}

} // namespace server
