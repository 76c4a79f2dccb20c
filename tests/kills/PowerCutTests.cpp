#include "engine/core/Files.h"
#include "tests/GameRun.h"
#include "tests/LongRun.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserMachineData.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <poll.h>
#include <sys/ioctl.h>
#include <sys/mount.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <random>
#include <thread>

namespace {

using Timer = std::chrono::steady_clock;
using Milliseconds = std::chrono::duration<double, std::milli>;

std::string safeFolder; // if it has a name: where files are kept as they were when they reached the disk

} // namespace

// In place of the system's, which still does the work.
extern "C" int fdatasync(int file) {
    if (safeFolder.empty())
        return static_cast<int>(syscall(SYS_fdatasync, file));
    const auto path = std::filesystem::read_symlink("/proc/self/fd/" + std::to_string(file));
    const std::string safe = safeFolder + path.filename().string(), aside = safe + ".new";
    std::filesystem::copy_file(path, aside, std::filesystem::copy_options::overwrite_existing);
    const int result = static_cast<int>(syscall(SYS_fdatasync, file));
    if (engine::ReadFile(path) == engine::ReadFile(aside)) // not changed meanwhile
        std::filesystem::rename(aside, safe);
    return result;
}

namespace {

// Players whose computer loses its power. Afterwards all is there that the game has brought to the disk, and
// any part of the rest. With tools/powercuts it is a real file system that stops without writing what it
// still holds: DEVICE, at the folder DISK.
struct PowerCuts : testing::Test {
    struct Player : TestGame {
        explicit Player(const std::string& folder) { world.application.dataFolder = folder; }
    };
    struct Report { // of a save, or of a round
        std::uint64_t number, credits;
        double milliseconds; // that it took
        Timer::time_point time = Timer::now();
    };
    using Tell = std::function<void(const Report&)>;

    PowerCuts() {
        std::filesystem::remove_all(folder);
        std::filesystem::remove_all(safe);
        std::filesystem::create_directories(folder);
        std::filesystem::create_directories(safe);
        safeFolder = disk ? "" : safe;
    }
    ~PowerCuts() override { safeFolder.clear(); }

    enum class End { Kill, PowerCut };

    // What the game has told before its end, which comes so long after it has first told anything.
    std::vector<Report> Play(const std::function<void(const Tell&)>& play, Milliseconds time, End how) {
        int told[2];
        EXPECT_EQ(pipe(told), 0);
        const pid_t game = fork();
        if (game == 0) {
            fcntl(told[1], F_SETFL, O_NONBLOCK); // if nobody listens, the game plays on
            play([&told](const Report& report) {
                if (write(told[1], &report, sizeof report) < 0 && errno != EAGAIN)
                    _exit(1);
            });
            _exit(0);
        }
        close(told[1]);
        pollfd first{.fd = told[0], .events = POLLIN, .revents = 0};
        EXPECT_EQ(poll(&first, 1, /*milliseconds=*/-1), 1);
        std::this_thread::sleep_for(time);
        const Timer::time_point end = Timer::now();
        if (how == End::PowerCut && disk)
            StopDisk();
        kill(game, SIGKILL);
        waitpid(game, nullptr, 0);
        if (how == End::PowerCut)
            disk ? StartDisk() : LoseWhatIsNotSafe();
        std::vector<Report> reports;
        for (Report report; read(told[0], &report, sizeof report) == sizeof report;) {
            if (report.time < end)
                reports.push_back(report);
        }
        close(told[0]);
        return reports;
    }

    void StopDisk() const {
        const int root = open(disk, O_RDONLY);
        const std::uint32_t withoutWriting = 2;
        EXPECT_EQ(ioctl(root, _IOR('X', 125, std::uint32_t), &withoutWriting), 0); // EXT4_IOC_SHUTDOWN
        close(root);
    }
    void StartDisk() const {
        EXPECT_EQ(umount(disk), 0);
        EXPECT_EQ(mount(std::getenv("DEVICE"), disk, "ext4", 0, nullptr), 0);
    }
    // Of the records. With luck some of the other pages have reached the disk as well.
    void LoseWhatIsNotSafe() {
        constexpr std::size_t kPage = 4096;
        hasLuck = random() % 2;
        for (const auto& file : std::filesystem::directory_iterator(folder)) {
            const std::string name = file.path().filename();
            if (!name.starts_with("User"))
                continue;
            const std::string last = *engine::ReadFile(file.path());
            const std::string first = engine::ReadFile(safe + name).value_or("");
            std::string left = hasLuck && random() % 2 ? last : first;
            for (std::size_t i = 0; i < left.size(); i += kPage) {
                const std::string& source = hasLuck && random() % 2 ? last : first;
                if (i < source.size())
                    left.replace(i, kPage, source, i, kPage);
            }
            std::ofstream(file.path()) << left;
            std::ofstream(safe + name) << left;
        }
    }

    const char* const disk = std::getenv("DISK");
    const std::string folder = (disk ? disk + std::string("/") : testing::TempDir()) + "player";
    const std::string safe = testing::TempDir() + "safe/";
    std::mt19937 random{13};
    bool hasLuck = false;
};

TEST_F(PowerCuts, LeaveAnAccountAndItsMachinesTogether) {
    const auto save = [](std::uint64_t number) {
        UserMachineData::Instance().MachineSeed("M1") = static_cast<std::uint32_t>(number);
        CreditsManager::Instance().SetCredits(number);
    };
    const Player player(folder);
    std::uint64_t saved = 0, next = 0;
    save(saved);
    int newer = 0; // than the last start, when the power failed
    std::vector<double> times;
    for (int cut = 0; cut < TimesOr("CUTS", 10); ++cut) {
        const auto play = [&](const Tell& tell) {
            UserMachineData::Instance(); // loads the account as well
            for (std::uint64_t number = next;; ++number) {
                const Timer::time_point start = Timer::now();
                save(number);
                tell({number, number, Milliseconds(Timer::now() - start).count()});
                if (disk) // real saves are not as close as those of the other trial
                    std::this_thread::sleep_for(std::chrono::microseconds(random() % 5000));
            }
        };
        Singletons::Reset(); // each process loads the records for itself
        next = saved + 1;
        Play(play, Milliseconds(random() % 20), End::Kill);
        next = saved + 1'000'000;
        for (const Report& report : Play(play, Milliseconds(random() % 100), End::PowerCut))
            times.push_back(report.milliseconds);
        const std::uint64_t credits = CreditsManager::Instance().Credits();
        ASSERT_EQ(UserMachineData::Instance().MachineSeed("M1"), credits);
        ASSERT_GE(credits, saved);
        saved = credits;
        newer += saved >= next && !hasLuck;
    }
    EXPECT_GT(newer, 0);
    if (disk) {
        std::ranges::sort(times);
        std::printf(
            "%zu saves of %.2f ms, the longest of %.1f ms\n",
            times.size(),
            times[times.size() / 2],
            times.back());
    }
}

TEST_F(PowerCuts, BringBackAtMostTheLastRound) {
    const std::string machine = "M56";
    SaveRichPlayer(folder, machine, 4711);
    const auto rounds = [] { return static_cast<std::uint64_t>(UserMachineData::Instance().TotalSpinCount); };
    const auto play = [&](const Tell& tell) {
        GameRun run(folder);
        if (!ScenesController::Instance().IsInGameScene())
            run.Enter(machine);
        while (true) {
            while (Machine().State != MachineState::Idle) {
                run.PlayFrame();
                std::this_thread::sleep_for(Milliseconds(8)); // four times as fast as players
            }
            tell({rounds(), UserBasicData::Instance().Credits(), 0});
            Machine().SpinButtonDown();
        }
    };
    std::map<std::uint64_t, std::uint64_t> credits; // after each round, however often it was played
    for (int cut = 0; cut < TimesOr("CUTS", 2); ++cut) {
        for (const Report& round : Play(play, Milliseconds(random() % 3000), End::PowerCut))
            ASSERT_EQ(credits.emplace(round.number, round.credits).first->second, round.credits);
        const Player player(folder);
        const std::uint64_t left = UserBasicData::Instance().Credits();
        EXPECT_EQ(credits.emplace(rounds(), left).first->second, left);
        EXPECT_GE(rounds() + 1, credits.rbegin()->first);
    }
}

} // namespace
