#pragma once
#include "server/DevelopmentServer.h"

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

namespace engine {
class World;
}
enum class ActivityType;
struct ActivityData;

// The development server that a test plays with.
class TestServer : public server::DevelopmentServer {
public:
    // Players download what is in the content folder. docs/server.md has the settings.
    explicit TestServer(
        std::string dataFolder = "", std::string contentFolder = "", const std::string& settings = "{}");

    void Connect(engine::World& world) const; // also to the network

    void Control(const std::string& settings) const { Control(Address(), settings); }
    static void Control(const std::string& address, const std::string& settings);
    std::string Get(const std::string& path) const; // as a browser does
};

// All that players can download, but of timed events only these: which are open depends on the day otherwise.
struct ServedEvents {
    explicit ServedEvents(const std::vector<ActivityData>& events);
    explicit ServedEvents(const std::string& schedule); // the table, with dates in seconds since 1970
    ~ServedEvents();
    ServedEvents(const ServedEvents&) = delete;
    ServedEvents& operator=(const ServedEvents&) = delete;

    std::filesystem::path name;
};
// The schedule as it was written, which comes again after half a year, for a player who begins on that day of
// it; first is that day's beginning.
std::string ScheduleFrom(int firstDay, std::int64_t first);
ActivityData OpenForever(int id, ActivityType type, const std::string& bundle);
const std::string& QuietContent(); // with none

// Servers answer in real time. These give them some after each frame of the game, whose own time goes on by
// so many seconds or stands still.
void WaitFor(const std::function<bool()>& isThere, double frame = 0);
// One frame, which takes no time while the game asks a server. Returns whether it does.
bool PlayOnline(double frame);
