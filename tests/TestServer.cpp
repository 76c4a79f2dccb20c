#include "tests/TestServer.h"

#include "engine/core/Bundle.h"
#include "engine/core/Files.h"
#include "engine/core/World.h"
#include "tables/ActivityData.h"
#include "tests/TestContent.h"

#include <httplib.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <stdexcept>
#include <thread>

namespace fs = std::filesystem;
using engine::World;

namespace {

// For all servers to which a test gives none, one after the other.
std::string MakeFolder() {
    const fs::path folder = fs::temp_directory_path() / ("zelvora-server-" + std::to_string(getpid()));
    fs::remove_all(folder);
    fs::create_directories(folder);
    return folder;
}

server::State MakeState(std::string dataFolder, std::string contentFolder, const std::string& settings) {
    if (dataFolder.empty())
        dataFolder = MakeFolder();
    server::State state{
        .settings = {}, .dataFolder = std::move(dataFolder), .contentFolder = std::move(contentFolder)};
    state.settings.Change(settings);
    return state;
}

httplib::Client Browser(const std::string& address) {
    return httplib::Client(address.substr(0, address.size() - 1)); // without the slash
}

} // namespace

TestServer::TestServer(std::string dataFolder, std::string contentFolder, const std::string& settings)
    : DevelopmentServer(MakeState(std::move(dataFolder), std::move(contentFolder), settings), /*port=*/0) {}

void TestServer::Connect(World& world) const {
    world.application.serverUrl = Address();
    world.application.isOnline = true;
}

void TestServer::Control(const std::string& address, const std::string& settings) {
    if (const auto reply = Browser(address).Post("/control", settings, ""); !reply || reply->status != 200)
        throw std::runtime_error("the server refuses " + settings);
}

std::string TestServer::Get(const std::string& path) const {
    return Browser(Address()).Get(path)->body;
}

void WaitFor(const std::function<bool()>& isThere, double frame) {
    for (int i = 0; !isThere(); ++i) {
        if (i == 5000)
            throw std::runtime_error("nothing happens");
        World::Current().Frame(frame);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

bool PlayOnline(double frame) {
    World& world = World::Current();
    const bool isBusy = world.web.IsBusy();
    world.Frame(isBusy ? 0 : frame);
    if (isBusy)
        std::this_thread::sleep_for(std::chrono::microseconds(100));
    return isBusy;
}

ServedEvents::ServedEvents(const std::vector<ActivityData>& events)
    : ServedEvents(TableOf<ActivityData>(events)) {}

ServedEvents::ServedEvents(const std::string& schedule) {
    static int count = 0;
    name = fs::temp_directory_path() /
        ("zelvora-events-" + std::to_string(getpid()) + "-" + std::to_string(++count));
    const fs::path all = BUILD_FOLDER "/content/server", folder = "events/Android";
    const auto link = [&](const fs::path& folder, const fs::path& exception) {
        fs::create_directories(name / folder);
        for (const auto& entry : fs::directory_iterator(all / folder)) {
            if (entry.path().filename() != exception)
                fs::create_symlink(entry.path(), name / folder / entry.path().filename());
        }
    };
    link("", "events");
    link(folder, "new_activitysetting");
    engine::ReplaceFile(
        name / folder / "new_activitysetting",
        engine::Bundle::Pack({{"Excels/Activities/ActivitiesSetting_Activity.tsv", schedule}}));
}

ServedEvents::~ServedEvents() {
    fs::remove_all(name);
}

std::string ScheduleFrom(int firstDay, std::int64_t first) {
    constexpr std::int64_t kDay = 24 * 3600;
    constexpr int kPeriod = 182; // days
    std::ifstream file(SOURCE_FOLDER "/content/workbooks/Activities/ActivitiesSetting_Activity.tsv");
    std::string schedule, line;
    std::getline(file, schedule);
    while (std::getline(file, line)) {
        std::istringstream cells(line);
        std::string id, type, rest;
        int start, end;
        std::getline(cells, id, '\t');
        std::getline(cells, type, '\t');
        cells >> start >> end;
        std::getline(cells, rest);
        const int shift = end <= firstDay ? kPeriod - firstDay : -firstDay;
        schedule += '\n' + id + '\t' + type + '\t' + std::to_string(first + (start + shift) * kDay) + '\t' +
            std::to_string(first + (end + shift) * kDay) + rest;
    }
    return schedule;
}

ActivityData OpenForever(int id, ActivityType type, const std::string& bundle) {
    ActivityData event;
    event.ID = id;
    event.Type = type;
    event.BundleName = bundle;
    event.StartDate = 1;
    event.EndDate = 4'000'000'000;
    return event;
}

const std::string& QuietContent() {
    static const ServedEvents none(std::vector<ActivityData>{});
    return none.name.native();
}
