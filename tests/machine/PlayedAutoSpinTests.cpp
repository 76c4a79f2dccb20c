#include "tables/ActivityData.h"
#include "tests/LongRun.h"
#include "tests/Visit.h"

#include <gtest/gtest.h>

#include <cstdio>
#include <map>

namespace {

constexpr double kPause = 50;     // seconds without a new round; a great win alone takes up to 45
constexpr double kPatience = 300; // longer than any bonus game; then the player closes what is there
constexpr double kLong = 12;      // any longer than a round, so a long run tells what it was
constexpr int kShort = 5;         // minutes; a longer run tells what it sees

ActivityData Event(int id, ActivityType type, const char* bundle, std::int64_t time) {
    ActivityData event;
    event.ID = id;
    event.Type = type;
    event.BundleName = bundle;
    event.ActivityValue = "10";
    event.LevelLimit = 5;
    event.StartDate = time - kDay;
    event.EndDate = time + 6 * kDay;
    return event;
}

std::vector<ActivityData> WeekOfBingo(std::int64_t time) {
    return {
        Event(1, ActivityType::CardSeason, "cardseason1", time),
        Event(2, ActivityType::NewMission, "new_mission1", time),
        Event(3, ActivityType::NewBingo, "bingo1", time)};
}

// He presses SPIN for long and goes away, in a week of bingo. A longer run tells what has held the rounds up:
//   tools/auto_spin
TEST(PlayedAutoSpin, GoesOnWithoutThePlayer) {
    const int minutes = TimesOr("MINUTES", kShort), level = TimesOr("LEVEL", 40);
    const std::string folder = testing::TempDir() + "auto_spin/";
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder + "server");
    {
        TestGame game;
        game.world.application.dataFolder = folder + "player";
        UserBasicData::Instance().SetUserLevelData({static_cast<float>(level), 0}, /*save=*/true);
        CreditsManager::Instance().SetCredits(1'000'000'000'000);
    }
    const std::int64_t now = std::time(nullptr), time = now - now % kDay + 2 * kDay + 9 * 3600;
    const int day = TimesOr("DAY", -1); // of the schedule
    const ServedEvents events =
        day < 0 ? ServedEvents(WeekOfBingo(time)) : ServedEvents(ScheduleFrom(day, time - time % kDay));
    const TestServer server(folder + "server", events.name);
    server.Control(R"({"clock": )" + std::to_string(time - std::time(nullptr)) + "}");
    Visit game(folder + "player", server.Address(), time);
    if (const char* product = std::getenv("PRODUCT"); product && *product)
        game.Buy(product);
    const char* name = std::getenv("MACHINE");
    game.EnterMachine(name ? name : "M1", 0);
    game.openings.clear();

    MachineController& machine = MachineController::Instance();
    machine.SpinButtonLongPressed();
    const engine::Clock& clock = game.world.clock;
    const double end = clock.Time() + 60 * minutes;
    const int before = Visit::TotalSpins();
    int pauses = 0;
    double seconds = 0;                                  // that he has lost by them
    std::map<std::string, std::pair<int, double>> waits; // how often what has taken how many seconds
    while (clock.Time() < end) {
        const int spins = Visit::TotalSpins();
        const double start = clock.Time();
        std::string windows;
        while (Visit::TotalSpins() == spins && clock.Time() < start + kPatience) {
            PlayOnline(0.1);
            const auto state = nlohmann::json::parse(game.world.status.ToJson());
            if (const std::string window = state.value("window", ""); !windows.ends_with(window))
                windows += " " + window;
        }
        const double pause = clock.Time() - start;
        if (pause > kLong) {
            auto& [times, sum] = waits[windows.empty() ? " a great win or a bonus game" : windows];
            ++times;
            sum += pause;
        }
        if (pause > kPause) {
            ++pauses;
            seconds += pause;
        }
        if (Visit::TotalSpins() == spins) {
            ADD_FAILURE() << "waits for the player:" << windows;
            game.Close();
            if (machine.Mode != SpinMode::Auto)
                machine.SpinButtonLongPressed();
        }
    }
    EXPECT_GT(Visit::TotalSpins(), before + 5 * minutes);
    if (minutes <= kShort)
        return;
    for (const auto& [what, wait] : waits)
        std::printf(
            "%d times for some %.0f seconds:%s\n", wait.first, wait.second / wait.first, what.c_str());
    std::printf(
        "level %d: %d rounds in %d minutes; stood still %d times, for %.0f seconds\n",
        level,
        Visit::TotalSpins() - before,
        minutes,
        pauses,
        seconds);
}

} // namespace
