/*
 * Keeps each data file as JSON that fits its example. Reading runs the file through ReadLike; if
 * something had to be left out, the old file is copied aside and the cleaned content written back
 * at once. Writing goes to a second file that then takes the first one's place, so a failed write
 * leaves the old data as it was.
 */
#include "server/DataFiles.h"

#include "server/Example.h"

#include <fcntl.h>
#include <unistd.h>

#include <cstdio>
#include <filesystem>
#include <fstream>

namespace server {
namespace {

// By their names. Where testers and other versions may write more, "*" keeps it.
constexpr const char* kExamples = R"({
    "accounts": {"*": {
        "SocialIds": ["text"], "Token": "text", "Devices": ["text"],
        "Copy?": {
            "Md5": "text", "FormerMd5s?": ["text"], "UserLevel": 1,
            "Misc": "{\"DeviceIdHistory\": \"\", \"*\": null}", "*": null},
        "Mail?": {"*": {"*": null}}, "LastMailId?": 1,
        "Bonus?": [{"ID": "text", "*": null}], "Codes?": {"*": true},
        "LastNoticeID?": 1, "*": null}},
    "ads": {"*": 1},
    "campaigns": {"Links?": {"*": {"*": null}}, "Devices?": {"*": ""}},
    "consent": {"*": {"*": null}},
    "feedback": {"All?": [null]},
    "gifts": {"*": {"Desc": "", "Items": [{"*": null}], "Left?": 1, "Channel?": ""}},
    "identities": {"*": {
        "Name": "text", "Proof": "text", "IsRefused?": true, "Permissions?": ["text"],
        "Requests?": [{"id": "text", "from": {"id": "text", "name": ""}, "*": null}],
        "NextGifts?": {"*": 0.5}}},
    "moments": {
        "Campaigns?": {"*": {
            "Price": 1, "RemainingCount": 1, "RemainingCountInCurrentMonth": 1, "Picture": ""}},
        "Orders?": {"*": {"Coins": 1, "UDID?": "text"}},
        "Players?": {"*": {"Coins": 1000000000000, "Exchanges": {"*": {"*": null}}}}},
    "notices": {"NoticeArray?": [{"NoticeId": "text", "*": null}]},
    "photos": {"All?": [null]},
    "purchases": {"*": {
        "Payments": {"*": {"State": "text", "Id?": "text", "Product?": "text", "IsSubscription?": true}},
        "Subscriptions": {"*": {"Until": 1000000000000, "IsCancelled": true}}}},
    "tournaments": {
        "Round?": 1, "IsPaid?": true,
        "Sections?": {"*": {"*": {
            "Icon": "", "bet": 1, "score": 1000000000000, "VipPoint": 1}}},
        "Prizes?": {"*": [{"id": "text", "bet": 1, "rank": 1, "coins": 1}]}}
})";

std::string PathOf(const State& state, const std::string& name) {
    return state.dataFolder + '/' + name + ".json";
}

} // namespace

Json ReadDataFile(const State& state, const std::string& name) {
    // Parsed once, at the first call. A new data file needs an entry there, since at() throws for
    // a name without one as soon as the file exists.
    static const Json examples = Json::parse(kExamples);
    const std::string path = PathOf(state, name);
    std::ifstream file(path);
    if (!file)
        return Json::object();
    std::vector<std::string> faults;
    // Text that isn't JSON gives a discarded value instead of an exception. That is like no
    // object, so the whole file becomes a single fault with an empty place.
    Json json = ReadLike(examples.at(name), Json::parse(file, nullptr, /*allow_exceptions=*/false), faults);
    // Null means that the file was refused as a whole; callers then get the same empty object as
    // for a missing file.
    if (json.is_null())
        json = Json::object();
    if (!faults.empty()) {
        for (const std::string& place : faults)
            std::fprintf(stderr, "server: left out of %s: %s\n", path.c_str(), place.c_str());
        // Must come before the write, which replaces the original. A later damage overwrites this
        // copy.
        std::filesystem::copy_file(
            path, path + ".damaged", std::filesystem::copy_options::overwrite_existing);
        // Written back so that the next read finds no faults; otherwise each read would report and
        // copy the same ones again.
        WriteDataFile(state, name, json);
    }
    return json;
}

void WriteDataFile(const State& state, const std::string& name, const Json& json) {
    // In the same folder and so on the same file system, without which the rename below could not
    // work.
    const std::string path = PathOf(state, name), aside = path + ".new";
    std::ofstream file(aside);
    file << json.dump(1);
    // Closing writes out what is still buffered, so a full disk may show only now, and the check
    // has to follow.
    file.close();
    if (!file)
        throw std::runtime_error(aside + " cannot be written");
    // On the disk first, or a power cut could leave neither the old file nor the new one.
    const int written = open(aside.c_str(), O_RDONLY);
    fdatasync(written);
    close(written);
    // Replaces the old file in one step: whoever opens the path gets either the old content or the
    // new, never half of it.
    std::filesystem::rename(aside, path);
}

} // namespace server
