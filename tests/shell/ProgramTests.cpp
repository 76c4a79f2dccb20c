/*
 * Runs the program with scripts of touches and compares the states it tells, its errors, its data
 * folder and the test server's files with what is expected. A test often writes records through a
 * TestGame on the program's data folder first, then calls Play with a script. States tells of the
 * last run, with one entry for each state line that the script has reached, so a test must take
 * what it needs before it plays again. The fixtures build on each other: ServedPrograms adds a
 * server to Programs, and SharedAccounts, FreeBonuses and Buyers add devices, days and payments to
 * that.
 */
#include "assets/AssetSources.h"
#include "config/VIPConfig.h"
#include "engine/core/Bundle.h"
#include "engine/core/Files.h"
#include "engine/core/World.h"
#include "engine/view/Picture.h"
#include "progress/rules/RewardsManager.h"
#include "shell/WallClock.h"
#include "shell/boot/VersionHelper.h"
#include "tables/ActivityData.h"
#include "tests/LongRun.h"
#include "tests/TestContent.h"
#include "tests/TestGame.h"
#include "tests/TestServer.h"
#include "tests/shell/Programs.h"
#include "userdata/CreditsManager.h"
#include "userdata/Discount.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserMachineData.h"
#include "userdata/UserSocial.h"
#include "utility/EncryptUtility.h"
#include "utility/TimeUtility.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <ctime>
#include <filesystem>
#include <random>
#include <set>
#include <sstream>

using engine::ReadFile;
using server::Json;

namespace {

constexpr int kLoginBonus = 500'000; // credits, for the first one of an account

// The first way home from a machine leads to the store's gift.
const std::string kLeaveGuide = "until window StoreDailyBonusGuidancePopWindow 20\nwait 1\nback\nwait 1\n";
// For testers: the next rounds of M56 win little. The celebration of a great win would cover what a script
// presses.
const std::string kWinLittle = "console SetMachineSeed M56,4\n";

// Hands for the bonus games of all machines.
const std::string kPlayBonusGames = [] {
    // Unlike press, which fails if its view isn't there, whenever may wait for one that never
    // comes. That is why one list can serve all machines.
    std::ostringstream script;
    for (const char* hand :
         {"JackpotSelect/Stay",
          "TakeOffer",
          "Place/Collect",
          "Place/Roll",
          "Mill/Turn",
          "Tulip/Turn",
          "Stage/Turn",
          "Post/Collect",
          "Signs/15",
          "Won/Collect"})
        script << "whenever " << hand << '\n';
    // Each number adds three lines, for 1 these are Place/1, Place/1/Toy and Coppers/1, so the
    // loop writes 45 in all.
    for (int thing = 1; thing <= 15; ++thing)
        script << "whenever Place/" << thing << "\nwhenever Place/" << thing << "/Toy\nwhenever Coppers/"
               << thing << '\n';
    return script.str();
}();

TEST_F(Programs, PlayTheExampleOfTheManual) {
    std::istringstream manual(*ReadFile(SOURCE_FOLDER "/docs/playing.md"));
    std::string script;
    bool isExample = false;
    for (std::string line; std::getline(manual, line);) {
        // The example is what is indented by four spaces between a line that begins with "This one
        // is" and one that begins with "One command". If the first of these sentences is reworded
        // in the manual, the script stays empty and tells no states; if the second is, later
        // examples run as well.
        isExample = isExample ? !line.starts_with("One command") : line.starts_with("This one is");
        if (isExample && line.starts_with("    "))
            script += line + '\n';
    }
    const TestServer server(folder + "server", QuietContent());
    ASSERT_EQ(Play(script, "--server " + server.Address()), 0) << *ReadFile(folder + "errors");

    const std::vector<Json> states = States();
    ASSERT_EQ(states.size(), 2u);
    const Json &before = states[0], &after = states[1];
    EXPECT_EQ(before["scene"], "Game");
    EXPECT_EQ(before["round"], "Idle");
    // The bet is that of the state before the round, the win that of the state after it. From
    // 1,000,000 credits, a bet of 10,000 and a win of 3,000 lead to 993,000.
    EXPECT_EQ(
        after["credits"], before["credits"].get<int>() - before["bet"].get<int>() + after["win"].get<int>());

    const engine::Picture picture = engine::ReadPicture(*ReadFile(folder + "round.png"));
    EXPECT_EQ(picture.width, 640);
    std::set<int> colors;
    // Packs red, green and blue into one number, so that the set counts different colors. An
    // evenly filled picture would count 1, however large it is.
    for (const engine::Color& color : picture.pixels)
        colors.insert(color.r << 16 | color.g << 8 | color.b);
    EXPECT_GT(colors.size(), 1000u);
}

// Nobody has told them of a login, so nobody tells them that it has failed.
TEST_F(Programs, LetNewPlayersPlayThoughTheServerRefusesThemLate) {
    const TestServer server(folder + "server");
    // The time is refused at once, the registration only after a delay, when the player may
    // already be past the loading.
    server.Control(R"({"routes": {"/time": {"status": 503}, "/register_uid": {"delay": 1, "status": 503}}})");
    // The wait lets the late refusal arrive before anything is pressed. A window about it would
    // cover Spin, so a round that starts shows that none is in the way.
    EXPECT_EQ(
        Play(
            "until round Idle 20\nwait 3\npress Close\nwait 1\npress Spin\nuntil round Spinning 1",
            "--server " + server.Address()),
        0)
        << *ReadFile(folder + "errors");
}

TEST_F(Programs, LeadFromTheLobbyToAMachineAndBack) {
    // The seed in kWinLittle is set on the console, which only testers have; without the option
    // the script would fail there.
    ASSERT_EQ(
        Play(
            "until round Idle 5\nwait 1\npress Close\npress Back\nuntil scene MainMapNew 5\nwait 1\nstate\n"
            "press M56\nuntil round Idle 5\nwait 1\n" +
                kWinLittle +
                "press Spin\nuntil round Spinning 1\nuntil round Idle 60\nstate\npress Back\n"
                "until scene MainMapNew 5",
            "--tester"),
        0)
        << *ReadFile(folder + "errors");
    const std::vector<Json> states = States();
    EXPECT_EQ(states[1]["machine"], "M56");
    // The first state is told in the lobby, so both the bet and the win are read from the one that
    // is told in the machine after the round.
    EXPECT_EQ(
        states[1]["credits"],
        states[0]["credits"].get<int>() - states[1]["bet"].get<int>() + states[1]["win"].get<int>());
    // Runs on the data that the first run has left. A player who hasn't spun yet would begin in a
    // machine, and the lobby would not come by itself.
    EXPECT_EQ(Play("until scene MainMapNew 5"), 0) << "who has played begins in the lobby";
}

TEST_F(Programs, OpenAnyViewToTesters) {
    const std::string script =
        "open Map/QuitGameUI\nwait 1\npress Close\nuntil window QuitGameUI 1\nback\n"
        "open Scenes/MainMapNew\nuntil scene MainMapNew 5\nconsole AddCoins 500\nstate\n";
    // The same script must fail for ordinary players. It comes first, so that the next check can
    // also show that it has left nothing behind.
    EXPECT_NE(Play(script), 0);
    ASSERT_EQ(Play(script, "--tester"), 0) << *ReadFile(folder + "errors");
    // A new player's 1,000,000 and the 500 from the console, once: the run that was refused has
    // added no coins.
    EXPECT_EQ(States().at(0)["credits"], 1'000'500);
    for (const char* wrong : {"open Map/Nothing", "console Nothing"})
        EXPECT_NE(Play(wrong, "--tester"), 0) << wrong;
}

TEST_F(Programs, KeepTestersInAMachineUntilItsRoundIsOver) {
    Begin("M56");
    EXPECT_NE(
        Play(
            "open Scenes/Game\nuntil round Idle 20\nwait 1\npress Spin\nuntil round Spinning 1\n"
            "open Scenes/MainMapNew",
            "--tester"),
        0);
    // Play fails for any line that goes wrong. Only the text shows that it was the last one, the
    // way to the lobby while the reels turn, and not an earlier step.
    const std::string errors = *ReadFile(folder + "errors");
    EXPECT_NE(errors.find("before its round is over"), std::string::npos) << errors;
}

TEST_F(Programs, LetPlayersDecideAboutContentThatIsSlow) {
    const TestServer server(folder + "server", QuietContent());
    server.Control(R"({"routes": {"/content/events/": {"status": 503}}})");
    Begin("M1");
    // The loading asks twice: after 16 seconds Continue has to be there, and 11 seconds later
    // Skip. The state between the two proves that Continue has gone on loading and not into the
    // lobby. Only Skip leads there, without the events.
    ASSERT_EQ(
        Play(
            "wait 16\npress Continue\nwait 9\nstate\nwait 2\npress Skip\nuntil scene MainMapNew 5",
            "--server " + server.Address()),
        0)
        << *ReadFile(folder + "errors");
    EXPECT_EQ(States().at(0)["scene"], "StartLoading");
}

TEST_F(Programs, OpenEventsAtTheNextVisitOnceTheirContentHasCome) {
    ActivityData event;
    event.ID = 1;
    event.Type = ActivityType::DoubleHourBonus;
    event.ActivityValue = "2";
    event.BundleName = "doublehourbonus1";
    // A day ahead, so that the event can't end during the test, although the script itself lets
    // minutes pass.
    event.EndDate = std::time(nullptr) + 86400;
    const ServedEvents events({event});
    const TestServer server(folder + "server", events.name);
    // With the first fault the bundle is refused six times and then comes; with the second a
    // single request gets no answer at all. The game has to ask again by itself in both cases.
    for (const char* fault : {R"({"status": 503, "times": 6})", R"({"silent": true, "times": 1})"}) {
        SCOPED_TRACE(fault);
        // Otherwise the second fault would meet a player who has been through the first, with
        // whatever that run has stored.
        std::filesystem::remove_all(folder + "data");
        Begin("M56");
        server.Control(
            std::string(R"({"routes": {"/content/events/Android/doublehourbonus1": )") + fault + "}}");
        ASSERT_EQ(
            Play(
                "whenever Skip\nuntil scene MainMapNew 60\nstate\nwait 90\nstate\n"
                "press M56\nuntil round Idle 5\nwait 1\npress Back\nuntil scene MainMapNew 5\n"
                "until events DoubleHourBonus 5",
                "--server " + server.Address()),
            0)
            << *ReadFile(folder + "errors");
        // Both states are from the first visit to the lobby, the second 90 seconds after the
        // first. The event must stay away from both, since a visit keeps the events with which it
        // began. Only after a machine and the way back does the script wait for it.
        EXPECT_TRUE(States()[0]["events"].empty());
        EXPECT_TRUE(States()[1]["events"].empty());
    }
}

TEST_F(Programs, AskOnASecondDeviceWhichGameToGoOnWith) {
    const TestServer server(folder, QuietContent());
    const std::string logIn = "until scene MainMapNew 20\nwait 1\n" + kLogIn;
    Begin("M1");
    ASSERT_EQ(Play(logIn + "until accountPanel None 20", "--server " + server.Address()), 0)
        << *ReadFile(folder + "errors");

    // Without its data the same folder is a second device with a new guest, while the server still
    // has the account that the first run has made.
    std::filesystem::remove_all(folder + "data");
    Begin("M1");
    ASSERT_EQ(
        Play(
            "until scene MainMapNew 20\nwait 1\npress M1\nuntil round Idle 60\nwait 1\npress Spin\n"
            "until round Spinning 1\nuntil round Idle 60\npress Back\n" +
                kLeaveGuide + logIn +
                "until accountPanel Ask 20\npress Server/Use\nwait 1\npress Yes\nuntil accountPanel None 20\nstate",
            "--server " + server.Address()),
        0)
        << *ReadFile(folder + "errors");
    // The first device has never spun, so the account holds what Begin gave and one login bonus.
    // The round on the second device belongs to the game that is given up here, and the second
    // login pays no bonus of its own.
    EXPECT_EQ(States().at(0)["credits"], 1'000'000'000 + kLoginBonus);
}

TEST_F(Programs, TakePlayersForNewUntilTheirFirstSpin) {
    const char* scripts[] = {
        "until round Idle 5", "until round Idle 5\nwait 1\npress Spin\nuntil round Spinning 1"};
    for (const char* script : scripts) {
        // The second script goes on with the data of the first, which must still be those of a new
        // player, because round Idle is also where it waits at first.
        ASSERT_EQ(Play(script), 0) << *ReadFile(folder + "errors");
        TestGame game;
        game.world.application.dataFolder = folder + "data";
        // True only in the first pass. The second script ends while the reels still turn, so it is
        // the start of the first round that counts and not its end.
        EXPECT_EQ(UserDeviceLocalData::Instance().IsFirstEnterGame, script == scripts[0]);
        EXPECT_EQ(VersionHelper::GetAllVersion().size(), 1u) << "the same one again";
    }
}

TEST_F(Programs, RemindPlayersWhoHaveLeft) {
    const TestServer server(folder + "server", QuietContent());
    const std::string options = "--server " + server.Address();
    Begin("M1");
    ASSERT_EQ(Play("until scene MainMapNew 20\nwait 1\nstate\npause\nstate\nresume\nstate", options), 0)
        << *ReadFile(folder + "errors");
    const std::vector<Json> states = States();
    // The states are told before the pause, in it and after the resume. Reminders may exist only
    // in the middle one, or a player would be reminded of a game that he is playing.
    EXPECT_TRUE(states[0]["reminders"].empty() && states[2]["reminders"].empty());
    EXPECT_GE(states[1]["reminders"].size(), 5u);

    const std::string picture = "/notification_img/daily_bonus.png";
    EXPECT_EQ(ReadFile(folder + "data" + picture), ReadFile(BUILD_FOLDER "/content/server" + picture));
    const Json left = Json::parse(*ReadFile(folder + "data/notifications.json"));
    EXPECT_EQ(left["scheduled"].size(), states[1]["reminders"].size()) << "the game's end is a pause, too";
    // The program must refuse to start from a reminder that it doesn't know, here 9999, and accept
    // 401. Together they show that the option is looked at and not just ignored.
    EXPECT_NE(Play("state", options + " --notice 9999"), 0);
    EXPECT_EQ(Play("state", options + " --notice 401"), 0) << *ReadFile(folder + "errors");
}

TEST_F(Programs, NoteWhenThePlayerHasLeft) {
    ASSERT_EQ(Play("until round Idle 5"), 0) << *ReadFile(folder + "errors");
    TestGame game;
    game.world.application.dataFolder = folder + "data";
    // The script never pauses, so the time has to be written when the program ends. A DateTime
    // without a value is the earliest one to compare with.
    EXPECT_GT(UserDeviceLocalData::Instance().LastExitTime.Get(), DateTime());
}

TEST_F(Programs, LeaveNothingOfADeletedAccount) {
    // Counts the files whose names begin with User, in the data folder itself and not in folders
    // below it. Other files there, such as the list of scheduled reminders, are not looked at.
    const auto records = [this] {
        return std::ranges::count_if(
            std::filesystem::directory_iterator(folder + "data"),
            [](const auto& file) { return file.path().filename().string().starts_with("User"); });
    };
    ASSERT_EQ(Play("until round Idle 5\nwait 1\npress Close"), 0) << *ReadFile(folder + "errors");
    // Without this check the zero at the end would prove nothing: it would also come about if the
    // files had other names or lay elsewhere.
    EXPECT_GE(records(), 3);
    // The drag moves the list of settings until the row for the deletion can be pressed. Nothing
    // follows the last press, so the program ends at once, and what it does on leaving must not
    // write the records anew.
    const std::string script =
        "until round Idle 5\nwait 1\npress Top/Setting\nwait 1\npress SettingMenu/Settings\nwait 1\n"
        "drag Settings/Apple 0 700 0.4\nwait 1\npress Settings/DeleteAccount\nwait 1\npress DeletePanel/Delete";
    ASSERT_EQ(Play(script), 0) << *ReadFile(folder + "errors");
    EXPECT_EQ(records(), 0) << "also if the game ends in a machine";
}

// The event without which the lobby hides some.
ActivityData ShowAllMachines() {
    return OpenForever(1, ActivityType::PayMachine, "paymachine1");
}

// From the lobby into a machine, which is downloaded first, and some rounds there. Every third is stopped
// early. More of them, as after a change of the round:
//   ROUNDS=300 build/release/tests --gtest_filter='*PlayedMachines*'
struct PlayedMachines : Programs, testing::WithParamInterface<std::string> {};

TEST_P(PlayedMachines, PayWhatTheyTell) {
    const ServedEvents events({ShowAllMachines()});
    const TestServer server(folder + "server", events.name);
    const auto rounds = static_cast<std::size_t>(TimesOr("ROUNDS", 50));
    const std::string& machine = GetParam();
    // A fixed seed gives the same moments in every run, so that a failure can be repeated with the
    // same script.
    std::mt19937 moments(7);
    Begin(machine);
    std::ostringstream script(kPlayBonusGames, std::ios::ate);
    // The empty name waits until no window is open, since one would cover Spin. The state after it
    // is the balance from which the first round is checked.
    script << "until scene MainMapNew 5\nwait 1\npress " << machine
           << "\nuntil round Idle 60\nwait 1\nuntil window \"\" 10\nstate\n";
    for (std::size_t round = 0; round < rounds; ++round) {
        script << "press Spin\nuntil round Spinning 1\n";
        // Rounds 0, 3, 6 and so on are stopped by a second press of Spin, after 0 to 0.99 seconds.
        // A remainder of 37 gives "wait 0.37". What such a round pays must still agree with what
        // it tells.
        if (round % 3 == 0) // the reels turn longer than this
            script << "wait " << static_cast<double>(moments() % 100) / 100 << "\npress Spin\n";
        script << "until round Idle 900\nstate\n"; // free spins may win more of them
    }
    ASSERT_EQ(Play(script.str(), "--server " + server.Address()), 0) << *ReadFile(folder + "errors");
    const std::vector<Json> states = States();
    // One state before the first round and one after each. This must hold before the loop, which
    // pairs each state with its neighbor.
    ASSERT_EQ(states.size(), rounds + 1);
    for (std::size_t i = 1; i < states.size(); ++i) {
        const Json &before = states[i - 1], &after = states[i];
        ASSERT_EQ(after["machine"], machine);
        // Bet and win belong to the round that has just ended, so both come from the later state:
        // a bet of 10,000 and a win of 25,000 must raise the credits by 15,000. The sums are made
        // in 64 bits because credits can pass 2,147,483,647, the most that an int holds.
        ASSERT_EQ(
            after["credits"].get<std::int64_t>(),
            before["credits"].get<std::int64_t>() - after["bet"].get<std::int64_t>() +
                after["win"].get<std::int64_t>())
            << before << after;
    }
}

// The tests are named after their machines, as in Machines/PlayedMachines.PayWhatTheyTell/M56, so
// that a filter can pick a single one.
INSTANTIATE_TEST_SUITE_P(Machines, PlayedMachines, testing::ValuesIn(AllMachines()), [](const auto& machine) {
    return machine.param;
});

// At any moment, from the first one on. A long run:
//   KILLS=200 build/release/tests --gtest_filter='Programs.Lose*'
TEST_F(Programs, LoseNothingWhenTheyAreKilled) {
    const TestServer server(folder + "server", QuietContent());
    const std::string options = "--server " + server.Address();
    Begin("M1");
    std::string script = "until scene MainMapNew 5\nwait 1\npress M1\nuntil round Idle 60\nwait 1\nstate\n";
    for (int round = 0; round < 20; ++round)
        script += "press Spin\nuntil round Spinning 1\nuntil round Idle 60\nstate\n";
    // Measures one undisturbed run in microseconds. It is the limit for the moment of each kill
    // below, so that kills can fall anywhere between the start of the program and its last round.
    const auto begin = std::chrono::steady_clock::now();
    ASSERT_EQ(Play(script, options), 0) << *ReadFile(folder + "errors");
    const std::chrono::duration<double, std::micro> length = std::chrono::steady_clock::now() - begin;

    const std::string data = folder + "data", before = folder + "before";
    const std::string accounts = folder + "server/accounts.json", accountsBefore = folder + "accounts";
    std::mt19937 moments(7);
    for (int kill = 0; kill < TimesOr("KILLS", 5); ++kill) {
        // Keeps the player's data and the server's accounts as they are before the run. If a round
        // is cut off, it can then be played once more from exactly the same start. Both have to be
        // kept together, or the two would disagree about the player.
        std::filesystem::remove_all(before);
        std::filesystem::copy(data, before, std::filesystem::copy_options::recursive);
        std::filesystem::copy(accounts, accountsBefore, std::filesystem::copy_options::overwrite_existing);
        const pid_t game = Start(script, options);
        usleep(static_cast<useconds_t>(moments() % static_cast<unsigned>(length.count())));
        ::kill(game, SIGKILL);
        waitpid(game, nullptr, 0);
        // What the program could still tell before it was killed. It may be nothing, if the kill
        // came while it was loading.
        const std::vector<Json> told = States();

        // A round that was cut off begins anew by itself.
        ASSERT_EQ(Play("wait 120\nstate", options), 0) << *ReadFile(folder + "errors");
        const Json credits = States().at(0)["credits"];
        // No round was lost or half paid: the player has exactly what he was told last. Without a
        // single state there is nothing to compare with, and the replay has to decide.
        if (!told.empty() && credits == told.back()["credits"])
            continue;
        // Then the next round had begun, which always ends in the same way.
        std::filesystem::remove_all(data);
        std::filesystem::rename(before, data);
        std::filesystem::rename(accountsBefore, accounts);
        ASSERT_EQ(Play(script, options), 0) << *ReadFile(folder + "errors");
        // The size is the index of the state that would have come next. After three states, which
        // are the start and two rounds, the third round was cut off, and States()[3] of the replay
        // has the credits that it must end with. After none it is the balance at the start.
        ASSERT_EQ(credits, States().at(told.size())["credits"]) << "after " << told.size() << " states";
    }
}

// The last number of a table becomes none. A table without numbers gets a cell too many.
std::string WithFault(std::string table) {
    constexpr const char* kDigits = "0123456789";
    // Goes back from the end over runs of digits: end is the last digit of a run, begin the
    // character before it, dots included in the run. If the table ends with a tab and "2,35", the
    // run 35 follows a comma and becomes "35x". In "M56" the digits follow a letter, so the search
    // goes on in front of them. The first cell of a row follows a line end and is passed over,
    // too.
    for (std::size_t end = table.size(); (end = table.find_last_of(kDigits, end)) != table.npos;) {
        const std::size_t begin = table.find_last_not_of("0123456789.", end);
        // The run reaches back to the very start of the table, so nothing is left to search in
        // front of it.
        if (begin == table.npos)
            break;
        const bool isCell = table.find_first_of("\t\n", end) == end + 1 || end + 1 == table.size();
        if (isCell && (table[begin] == '\t' || table[begin] == ','))
            return table.insert(end + 1, "x");
        end = begin;
    }
    // A hundred tabs put the extra cell beyond the last column of any table that has fewer columns
    // than that, without a look at its heading.
    return table + std::string(100, '\t') + "x";
}

// Live updates of tables. Others than those that the tests name: tools/content/updates
struct UpdatedPrograms : Programs {
    // Builds a content folder of its own: events and machines are links to what the served events
    // have, while updates is a real folder, which Offer fills. The members below are ready before
    // this body runs. The server is started last, when the folder that it serves is complete.
    UpdatedPrograms() {
        const auto builtIn = engine::Bundle::Open(BUILD_FOLDER "/content/resources.bundle");
        for (const std::string& path : builtIn->Names()) {
            if (path.ends_with(".tsv"))
                tables[path] = builtIn->Read(path).value();
        }
        std::filesystem::create_directories(content);
        for (const std::string name : {"events", "machines"})
            std::filesystem::create_directory_symlink(events.name / name, content + name);
        engine::ReplaceFile(content + "updates/version", "3.43.7\n");
        server.emplace(folder + "server", content);
    }

    // Paths of tables whose names begin so.
    std::vector<std::string> Choose(const char* otherwise) const {
        // TABLES holds beginnings of file names, separated by blanks, and replaces the choice of
        // the test. With TABLES=M70 every table is taken whose name begins with M70, in whatever
        // folder it lies. A name that fits several beginnings is still taken once, as the loop
        // goes over the tables.
        const char* chosen = std::getenv("TABLES");
        std::istringstream words(chosen ? chosen : otherwise);
        const std::vector<std::string> begins(std::istream_iterator<std::string>(words), {});
        std::vector<std::string> paths;
        for (const auto& [path, text] : tables) {
            const std::string name = path.substr(path.rfind('/') + 1);
            if (std::ranges::any_of(begins, [&](const auto& begin) { return name.starts_with(begin); }))
                paths.push_back(path);
        }
        return paths;
    }

    // Packs the tables into one bundle and describes it in a second. AssetMap.txt leads each path
    // to the bundle "tables", BundleInfo.txt has the version and the hash of the bundle. The hash
    // is taken from the very bytes that are written, so that an update is refused for its tables
    // and not for a damaged download. Version and path must agree with what the constructor
    // announces.
    void Offer(const std::map<std::string, std::string>& update) const {
        std::string assetMap;
        for (const auto& [path, text] : update)
            assetMap += AssetSources::GetPathInAssetBundle(path) + ",tables\n";
        const std::string bundle = engine::Bundle::Pack(update), hash = EncryptUtility::GetSha256Text(bundle);
        const std::string offer = content + "updates/3.43.0/Android/";
        engine::ReplaceFile(offer + "tables", bundle);
        engine::ReplaceFile(
            offer + "resourceinfo",
            engine::Bundle::Pack(
                {{"AssetMap.txt", assetMap}, {"BundleInfo.txt", "3.43.7\ntables," + hash + "\n"}}));
    }

    // A new player. Returns what the game has said about it all.
    std::string PlayRounds(const std::string& machine, int rounds) {
        // Each call meets the offer with a fresh player, so that an update which an earlier turn
        // of the loop has taken or refused has no influence on this one.
        std::filesystem::remove_all(folder + "data");
        Begin(machine);
        std::string script = kPlayBonusGames + "until scene MainMapNew 20\nwait 1\npress " + machine +
            "\nuntil round Idle 60\nwait 1\nuntil window \"\" 10\n";
        for (int round = 0; round < rounds; ++round)
            script += "press Spin\nuntil round Spinning 1\nuntil round Idle 900\n";
        EXPECT_EQ(Play(script, Options()), 0) << *ReadFile(folder + "errors");
        return *ReadFile(folder + "errors");
    }
    std::string Options() const { return "--server " + server->Address(); }

    const ServedEvents events{{ShowAllMachines()}};
    const std::string content = folder + "content/";
    std::map<std::string, std::string> tables; // which are built in, by path
    // Optional, because the server can only start once the constructor has filled the content
    // folder.
    std::optional<TestServer> server;
};

TEST_F(UpdatedPrograms, PlayOnWithoutThoseThatHaveAFault) {
    for (const std::string& path : Choose("CoreSetting_Lucky GameSetting_LevelConfig M56_Basic")) {
        SCOPED_TRACE(path);
        // The offer has all built-in tables, and only one of them has a fault. The message must
        // name that one.
        auto update = tables;
        update[path] = WithFault(tables[path]);
        Offer(update);
        const std::string errors = PlayRounds("M56", 1);
        EXPECT_NE(errors.find("live update 3.43.7 is refused: " + path), errors.npos) << errors;
        // One line in all: the refusal is told once, and the round after it has nothing to
        // complain about.
        EXPECT_EQ(std::ranges::count(errors, '\n'), 1) << errors;

        EXPECT_EQ(Play("until scene MainMapNew 20", Options()), 0) << *ReadFile(folder + "errors");
        EXPECT_EQ(*ReadFile(folder + "errors"), "") << "it is not even downloaded again";
    }
}

// The game refuses the update or can do without the rows.
TEST_F(UpdatedPrograms, PlayWhateverTableIsEmptied) {
    for (const std::string& path : Choose("M70_Reel M87_Audio")) {
        SCOPED_TRACE(path);
        const std::string& text = tables[path];
        // Keeps the heading with its line end and drops the rows. If a table had no line end at
        // all, npos + 1 would be 0 and the text empty.
        Offer({{path, text.substr(0, text.find('\n') + 1)}});
        const std::string name = path.substr(path.rfind('/') + 1);
        // A table of a machine is tried in that machine, as the part of its name before the
        // underscore tells: M70_Reel.tsv leads to M70. The others are tried in M56. Twenty rounds
        // give the missing rows a chance to be looked for, and PlayRounds itself expects that the
        // program ends well.
        PlayRounds(path.starts_with("Excels/Machine/") ? name.substr(0, name.find('_')) : "M56", 20);
    }
}

struct ServedPrograms : Programs {
    // Optional, so that a test can put a server with other events in its place or end it
    // altogether.
    std::optional<TestServer> server{std::in_place, folder + "server", QuietContent()};
};

// In M92 a horn of plenty waits for the player to choose: the account can't change before the round is over.
TEST_F(ServedPrograms, ChangeAccountsOnlyBetweenRounds) {
    const std::string openSettings = "press Top/Setting\nwait 1\npress SettingMenu/Settings\nwait 1\n";
    // press fails if there is no bubble. Each use therefore also checks that the player is told
    // something and not just left without an answer.
    const std::string hearWhy = "wait 1\npress Bubble/Confirm\nwait 1\n";
    Begin("M92");
    std::string script = "until scene MainMapNew 20\nwait 1\n" + kLogIn +
        "until accountPanel None 20\nwait 1\npress M92\nuntil round Idle 60\nwait 1\n"
        "console SetMachineSeed M92,9091012\npress Spin\nuntil round Spinning 1\nuntil round SmallGameFront 60\nwait 8\n";
    for (const char* row : {"press Settings/Facebook", "press Settings/Apple"})
        script += openSettings + row + "\n" + hearWhy;
    // The bonus hands join the script only after the three refusals and the first state. From the
    // beginning they would choose for the player, and the round would be over before anybody has
    // tried to change the account.
    script += openSettings + "drag Settings/Apple 0 700 0.4\nwait 1\npress Settings/DeleteAccount\n" +
        hearWhy + "back\nwait 1\nstate\n" + kPlayBonusGames + "until round Idle 900\nwait 1\nstate\n" +
        openSettings + "press Settings/Facebook\nuntil accountPanel Loading 1\nuntil accountPanel None 20\n" +
        hearWhy + "state\n";
    ASSERT_EQ(Play(script, "--tester --server " + server->Address()), 0) << *ReadFile(folder + "errors");
    const std::vector<Json> states = States();
    // The round must still be open here, or the three refusals before would have had another
    // reason.
    EXPECT_NE(states[0]["round"], "Idle");
    const Json accounts = Json::parse(*ReadFile(folder + "server/accounts.json"));
    // Read after the program has ended. The account's copy on the server must include what the
    // round has won that was open during the refusals.
    EXPECT_EQ(accounts.front()["Copy"]["Credits"], states[1]["credits"]) << "won in the machine";
    EXPECT_EQ(states[2]["credits"], states[1]["credits"]) << "the account was made of the guest's own";
}

TEST_F(ServedPrograms, LeadWhoHoldsSpinWithTooFewCreditsToTheStoreOnce) {
    // 5,000 credits don't pay for a round, so holding Spin leads to windows instead of rounds.
    // They have to come in this order, each after the one before it was left with back.
    std::string script =
        "until round Idle 20\nwait 1\npress Close\nwait 1\nconsole SetCredits 5000\nhold Spin 3\n";
    for (const char* window : {"OOCStore", "NewPiggyBankWindow", "SpecialOfferWithNoEnough"})
        script += std::string("until window ") + window + " 5\nwait 1\nback\n";
    // After the last window nothing more may open in five seconds, and Spin must not have gone
    // over to rounds without end. With enough credits the same hold does start them, which shows
    // that the hold itself was long enough.
    script += "wait 5\nstate\nconsole SetCredits 100000\nhold Spin 2\nuntil spinMode Auto 1\n";
    ASSERT_EQ(Play(script, "--tester --server " + server->Address()), 0) << *ReadFile(folder + "errors");
    EXPECT_EQ(States()[0]["window"], "");
    EXPECT_EQ(States()[0]["spinMode"], "Normal");
}

// Devices with data of their own, on one account.
struct SharedAccounts : ServedPrograms {
    // Writes the records of one device into its own folder, before the program runs there. The two
    // flags make him somebody who has already played: a new player begins in a machine, and PlayOn
    // would wait for the lobby in vain. HasSeenAllWindows comes before the second Save, so that it
    // is stored as well. The TestGame ends with the method, before the program opens the same
    // files.
    void Prepare(const std::string& device, float level, std::uint64_t credits) {
        TestGame game;
        game.world.application.dataFolder = folder + device;
        UserBasicData::Instance().IsFirstSpin = false;
        UserBasicData::Instance().SetUserLevelData({level, 0}, false);
        CreditsManager::Instance().SetCredits(credits);
        UserBasicData::Instance().Save();
        UserDeviceLocalData::Instance().IsNewGame = false;
        HasSeenAllWindows();
        UserDeviceLocalData::Instance().Save();
    }
    // From the start to the lobby, and on as the script says. Returns the credits at the end.
    int PlayOn(const std::string& device, const std::string& script, const std::string& before = "") {
        // The name is both the data folder and the device that the server sees, so another name is
        // another device with a guest of its own.
        const std::string options =
            "--data " + device + " --device " + device + " --server " + server->Address();
        EXPECT_EQ(
            Play(before + "until scene MainMapNew 15\nwait 1\n" + script + "\nwait 1\nstate", options), 0)
            << device << ": " << *ReadFile(folder + "errors");
        const std::vector<Json> states = States();
        // No sum that a test expects is negative, so -1 for a run without states fails there, too.
        return states.empty() ? -1 : states.back()["credits"].get<int>();
    }
};

TEST_F(SharedAccounts, KeepWhatThePlayerChoosesAndThenWhatHasComeFurther) {
    Prepare("phone", 5, 5'000);
    Prepare("tablet", 20, 20'000);
    Prepare("laptop", 30, 30'000);
    // The phone's 5,000 and the bonus of 500,000 make an account of 505,000. The tablet then gives
    // up its 20,000 for it.
    EXPECT_EQ(PlayOn("phone", kLogIn + "until accountPanel None 20"), 5'000 + kLoginBonus);
    // After No the question must still be open, as the same choice is pressed once more and then
    // confirmed.
    EXPECT_EQ(
        PlayOn(
            "tablet",
            kLogIn +
                "until accountPanel Ask 20\nwait 1\npress Server/Use\nwait 1\npress No\nwait 1\n"
                "press Server/Use\nwait 1\npress Yes\nuntil accountPanel None 5"),
        5'000 + kLoginBonus);
    EXPECT_EQ(PlayOn("tablet", ""), 5'000 + kLoginBonus);
    // The laptop keeps its own 30,000 instead and gets the bonus, so the account now has 530,000
    // and level 30. The phone and the tablet are behind it and have to take it over at their next
    // start, with a notice but without a question.
    EXPECT_EQ(
        PlayOn(
            "laptop",
            kLogIn + "until accountPanel Ask 20\nwait 1\npress Local/Use\nuntil accountPanel None 5"),
        30'000 + kLoginBonus);
    EXPECT_EQ(PlayOn("phone", "until accountPanel Notice 20"), 30'000 + kLoginBonus);
    EXPECT_EQ(PlayOn("tablet", "until accountPanel Notice 20"), 30'000 + kLoginBonus);
}

TEST_F(SharedAccounts, LetWhoChangesTheAccountInAMachineBeginItsRoundsHimselfAtABetOfItsLevel) {
    const std::string openSettings = "press Top/Setting\nwait 1\npress SettingMenu/Settings\nwait 1\n";
    Prepare("phone", 1, 1'000'000);
    PlayOn("phone", kLogIn + "until accountPanel None 20"); // or the guest would go on with the account
    // Goes through three states in one machine: the phone's account, lifted by the console and
    // playing by itself at the highest bet; the guest after the account was left; and the account
    // once more. The player here has the default data folder and not the phone's. The first state
    // is told with the settings already open, so that the change can follow as soon as the round
    // is over.
    ASSERT_EQ(
        Play(
            "until round Idle 20\nwait 1\npress Close\nwait 1\n" + kLogIn +
                "until accountPanel None 20\nwait 1\nconsole AddLevelXP 2000000\nuntil window LevelUp 5\n"
                "wait 2\npress LevelUp/Collect\nwait 3\npress MaxBet\nwait 1\n" +
                kWinLittle + "hold Spin 2\nuntil spinMode Auto 1\n" + openSettings +
                "until round Idle 60\nstate\npress Settings/Facebook\nuntil accountPanel None 20\nwait 5\n"
                "state\npress Bubble/Confirm\nwait 1\npress Spin\nuntil round Spinning 1\n"
                "until round Idle 60\n" +
                kLogInAgain + "until accountPanel None 20\nwait 5\nstate",
            "--tester --server " + server->Address()),
        0)
        << *ReadFile(folder + "errors");
    const std::vector<Json> states = States();
    const Json &account = states[0], &guest = states[1], &accountAgain = states[2];
    EXPECT_EQ(account["spinMode"], "Auto");
    EXPECT_EQ(account["bet"], 50'000);
    EXPECT_EQ(guest["level"], 1);
    EXPECT_EQ(guest["spinMode"], "Normal");
    // The bet falls from 50,000 to 10,000 with the change. If it stayed, a guest of level 1 would
    // play at a bet that he hasn't reached.
    EXPECT_EQ(guest["bet"], 10'000);
    EXPECT_EQ(guest["credits"], 1'000'000) << "he has bet nothing";
    EXPECT_EQ(accountAgain["level"], account["level"]);
    EXPECT_EQ(accountAgain["bet"], 10'000) << "no level was reached by playing";
}

TEST_F(SharedAccounts, GoOnWithTheMissionsOfTheDayAndTheWeek) {
    using enum std::filesystem::copy_options;
    const std::string content = folder + "content";
    // The list of activities is replaced below, so the test serves a copy of the quiet content and
    // not that itself.
    std::filesystem::copy(QuietContent(), content, recursive | copy_symlinks);
    ActivityData missions;
    missions.ID = 1;
    missions.Type = ActivityType::NewMission;
    missions.EndDate = std::numeric_limits<int>::max();
    missions.BundleName = "new_mission1";
    engine::ReplaceFile(
        content + "/events/Android/new_activitysetting",
        engine::Bundle::Pack(
            {{"Excels/Activities/ActivitiesSetting_Activity.tsv", TableOf<ActivityData>({missions})}}));
    server.emplace(folder + "server", content);
    Prepare("phone", 5, 5'000'000);
    Prepare("tablet", 20, 20'000);
    PlayOn("phone", kLogIn + "until accountPanel None 20");
    // Has to be taken now, since the tablet's run replaces the states.
    const Json phone = States().back()["missions"];
    EXPECT_EQ(phone.size(), 6u);
    PlayOn(
        "tablet",
        "state\n" + kLogIn +
            "until accountPanel Ask 20\nwait 1\npress Server/Use\nwait 1\npress No\nwait 1\n"
            "press Server/Use\nwait 1\npress Yes\nuntil accountPanel None 5");
    // The tablet must have had other missions before the login. If both devices had drawn the same
    // ones, the next check would pass without anything being taken over.
    EXPECT_NE(States().front()["missions"], phone);
    EXPECT_EQ(States().back()["missions"], phone);
}

// Version 1.12 could forget the player's id on the server.
TEST_F(SharedAccounts, ComeBackToPlayersWhoLostThem) {
    Prepare("phone", 5, 5'000);
    PlayOn("phone", kLogIn + "until accountPanel None 20\nwait 1");
    {
        TestGame game;
        game.world.application.dataFolder = folder + "phone";
        UserDeviceLocalData::Instance().VersionName = "1.12";
        *UserBasicData::Instance().UDID = "";
        // 7 credits can't be mistaken for the account's 505,000. If those appear at the end, they
        // have come from the server.
        CreditsManager::Instance().SetCredits(7);
        UserBasicData::Instance().Save();
    }
    // The dialog comes during the loading, before the lobby. PlayOn therefore gets this as the
    // part that runs ahead of its wait for the lobby.
    const char* const whileLoading = "until loginDialog Facebook 15\nwait 1\npress LogIn\n";
    EXPECT_EQ(PlayOn("phone", "", whileLoading), 5'000 + kLoginBonus);
    TestGame game;
    game.world.application.dataFolder = folder + "phone";
    EXPECT_EQ(UserLoginStateHelper::GetCurrentSocialLoginState(), UserSocialState::Facebook);
    // Coming from version 1.12 sets this mark. It has to be gone once the player is back.
    EXPECT_FALSE(UserDeviceLocalData::Instance().ShouldHandleUserDataLoss);
}

TEST_F(SharedAccounts, StayLoggedInWhenTheGameEndedInTheMiddleOfIt) {
    Prepare("phone", 5, 5'000);
    PlayOn("phone", kLogIn + "until accountPanel None 20");
    TestGame game;
    game.world.application.dataFolder = folder + "phone";
    // Leaves the record as if the program had ended between the start of a login and its result.
    // The next start must settle that without asking the player.
    UserLoginStateHelper::SetLoginWorkflowState(UserLoginWorkflowState::Pending);
    EXPECT_EQ(PlayOn("phone", ""), 5'000 + kLoginBonus);
    // The TestGame still holds what it had before the run. Without Load the check would look at
    // that and not at what the program has written.
    UserDeviceLocalData::Instance().Load();
    EXPECT_EQ(UserLoginStateHelper::GetCurrentSocialLoginState(), UserSocialState::Facebook);
}

TEST_F(SharedAccounts, LetPlayersPlayOnWhateverTheServerDoes) {
    Prepare("phone", 5, 5'000);
    const std::string fail = "until accountPanel Error 60\npress Error/Ok\nwait 1\npress Close";
    const std::string enter = "\nwait 1\npress M56\nuntil round Idle 60\nwait 1\n";
    const std::string play =
        enter + "whenever TakeOffer\npress Spin\nuntil round Spinning 1\nuntil round Idle 60";
    PlayOn("phone", enter + "press Close"); // the rules, on the first visit
    std::string logIn = kLogIn;
    // The faults are an answer that never comes, one that isn't JSON, one that is but lacks the
    // account, and a plain refusal. The login has to end in its error panel each time, and a round
    // must be possible after it.
    for (const char* fault :
         {R"({"silent": true})",
          R"({"body": "<html>"})",
          R"({"body": "{\"error\": 0}"})",
          R"({"status": 503})"}) {
        // Takes the fault of the turn before away, so that only one is at work at a time.
        server->Control(R"({"routes": null})");
        server->Control(std::string(R"({"routes": {"/": )") + fault + "}}");
        // PlayOn gives -1 if the program has told no state, so this also asks that it got to the
        // end.
        EXPECT_GT(PlayOn("phone", logIn + fail + play), 0) << fault;
        logIn = kLogInAgain;
    }
    const int credits = PlayOn("phone", "");
    server->Control(R"({"routes": null})");
    // One of them said that it had saved, and hadn't: what the server has is the device's own, but older.
    const std::string settle = "until accountPanel Notice 20\nwait 1\npress Notice/Ok\nwait 1\n";
    // The credits are those of the last run under a fault. The bonus must come once, for the login
    // that succeeds at last, whatever the failed ones have tried.
    EXPECT_EQ(PlayOn("phone", settle + logIn + "until accountPanel None 20"), credits + kLoginBonus);
    const Json accounts = Json::parse(*ReadFile(folder + "server/accounts.json"));
    ASSERT_EQ(accounts.size(), 1u);
    EXPECT_EQ(accounts.front()["Copy"]["Credits"], credits + kLoginBonus); // sent as the player left
}

// What the services hear of it: names in their order, columns of their types, and no secrets.
TEST_F(SharedAccounts, ReportANewPlayersFirstEvening) {
    std::string script = "until round Idle 20\nwait 1\npress Close\n" + kWinLittle;
    for (int round = 0; round < 4; ++round) // enough for a new level
        script += "press Spin\nuntil round Spinning 1\nuntil round Idle 60\n";
    script += "wait 6\npress Bet/Minus\nwait 1\npress Back\nuntil window DailyBonus 20\nwait 3\n"
              "press DailyBonus/Collect\n" +
        kLeaveGuide +
        "wait 2\npress HourBonus/Collect\nwait 5\npress M1\nuntil round Idle 60\nwait 2\npress Close\nwait 1\n"
        "press Back\nuntil scene MainMapNew 10\nwait 3\n" +
        kLogIn + "until accountPanel None 20\nwait 3\n";
    ASSERT_EQ(Play(script, "--tester --server " + server->Address()), 0) << *ReadFile(folder + "errors");

    const std::vector<std::string> expected{
        "TrackInstallation",
        "Qandor_StartLoading",
        "T01",
        "T011",
        "GuestLogin",
        "T0F",
        "af_login",
        "af_complete_registration",
        "T_LoginA",
        "af_LoginA",
        "Qandor_FirstOpenGame",
        "Qandor_EndLoading",
        "T012",
        "T013",
        "Qandor_EnterMachine",
        "T08",
        "Qandor_Spin",
        "Qandor_FirstSpin",
        "af_tutorial_completion",
        "Qandor_Tutorial",
        "T0A",
        "T0A_F",
        "Qandor_Spin",
        "Qandor_LevelUp",
        "T0Q",
        "Qandor_BetChange",
        "T09",
        "Qandor_EnterLobby",
        "Qandor_GetDailyBonus",
        "Qandor_GetTimeBonus",
        "Qandor_ClickMachineButton",
        "Qandor_FinishDownLoadMachine",
        "T1V",
        "Qandor_EnterMachine",
        "Qandor_StartLoginFacebook",
        "Qandor_LoginFacebookSuccess",
        "FaceBookLogin",
        "T0F",
        "Qandor_GetFacebookBonus"};
    // Other reports may stand between the expected ones. next moves on only when its name comes,
    // so a name that comes too early doesn't count for a later place, and the one at which next
    // stops is the first that is missing. Names such as T0F stand twice in the list because they
    // must come twice.
    auto next = expected.begin();
    const std::string reports = *ReadFile(folder + "server/reports.jsonl");
    std::istringstream lines(reports);
    for (std::string line; std::getline(lines, line);) {
        const Json report = Json::parse(line);
        if (next != expected.end() && report["Name"] == *next)
            ++next;
        // Only the reports of this channel are checked for the types of their columns; for the
        // order above all channels count.
        if (report["Channel"] != "Events")
            continue;
        for (const auto& [name, value] : report["Columns"].items()) {
            // The beginning of a column's name tells its type: str asks for a string, integer for
            // a number, and Credit and fps are numbers as well. Columns with other names pass.
            const bool isRight = name.starts_with("str")                           ? value.is_string()
                : name.starts_with("integer") || name == "Credit" || name == "fps" ? value.is_number()
                                                                                   : true;
            EXPECT_TRUE(isRight) << name << " in " << line;
        }
    }
    // The message is put together only if the check fails, and then next still points to a name.
    EXPECT_TRUE(next == expected.end()) << "there is no " << *next << " in its place";

    // Puts together all that has left the program: the reports at the server, the errors and the
    // states. None of the tokens and proofs that the server has stored may appear in it, not even
    // within a longer line.
    const std::string told = reports + *ReadFile(folder + "errors") + *ReadFile(folder + "said");
    for (const auto& [file, member] : {std::pair("accounts.json", "Token"), {"identities.json", "Proof"}}) {
        const Json entries = Json::parse(*ReadFile(folder + "server/" + file));
        for (const auto& [id, entry] : entries.items())
            EXPECT_EQ(told.find(entry[member].get<std::string>()), told.npos) << member << " of " << id;
    }
}

// An address at which nobody listens any more.
TEST_F(SharedAccounts, AreNotNeededToPlay) {
    // Has to be read before the server is gone.
    const std::string address = server->Address();
    server.reset();
    EXPECT_EQ(Play("until round Idle 10", "--server " + address), 0) << *ReadFile(folder + "errors");
}

// A player's days. They count from a noon, so that none of them ends while the test runs.
struct FreeBonuses : ServedPrograms {
    void PlayAt(double day, const std::string& script) {
        // Seconds from now to that moment. At 10:00 UTC the start is 26 hours away, so day 0.2
        // gives 26 + 4.8 hours, or 110,880 seconds. Commands for the clock move the server, too,
        // which is why it is set back to 0 first: otherwise the days of several runs would add up.
        const double ahead = static_cast<double>(start - std::time(nullptr)) + day * 86400;
        server->Control(R"({"clock": 0})");
        ASSERT_EQ(
            Play(
                "clock " + std::to_string(ahead) +
                    "\nwhenever FacebookLoginUI/Frame/Guest\nwhenever Watch/Close\n" + script,
                "--tester --server " + server->Address()),
            0)
            << "on day " << day << ": " << *ReadFile(folder + "errors");
    }

    bool IsDoubleDay(double day) const {
        const std::time_t time = start + static_cast<std::time_t>(day * 86400);
        // 6 is Saturday, in local time. Experience counts twice then, even without a buff.
        return std::localtime(&time)->tm_wday == 6;
    }

    const std::string collect = "until window DailyBonus 20\nwait 5\npress Window/Collect\n";
    const std::string untilClosed = "until window \"\" 10\n";
    const std::string spin = kWinLittle + "wait 1\npress Spin\nuntil round Spinning 1\nuntil round Idle 60\n";
    // The division drops the time of day, so this is noon UTC of the day after the current one. It
    // lies in the future whatever the hour, and twelve hours remain until the next midnight.
    const std::time_t start = (std::time(nullptr) / 86400 + 1) * 86400 + 43200;
};

// Whatever covers the lobby would keep the machine from being pressed.
TEST_F(FreeBonuses, GreetNewPlayersAfterTheirFirstMachineAndThenOnceADay) {
    const std::string play = "wait 3\npress M56\nuntil round Idle 20\nwait 1\n";
    const std::string goBack = "press Back\nuntil scene MainMapNew 20\n";
    PlayAt(
        0,
        "until round Idle 20\nwait 1\npress Close\n" + spin + goBack + collect + kLeaveGuide + untilClosed +
            play + goBack + play);
    // Less than five hours later and on the same day. If the daily bonus opened again, it would
    // cover M56 and the press would fail.
    PlayAt(0.2, "until scene MainMapNew 20\n" + play);
    PlayAt(1, collect + untilClosed + play);
}

// With a day that was missed, nine days away, and after them the better rewards, once. All two months:
//   VISITS=50 build/release/tests --gtest_filter='FreeBonuses.Pay*'
TEST_F(FreeBonuses, PayWhatTheTablesSay) {
    Begin("M56");
    std::map<int, std::vector<RewardNode>> rewards;
    VIPData silver; // the next level, whose points the seventh days give in the end
    {
        TestGame game;
        game.world.content.SetReader(ReadMachine("M56"));
        game.world.application.dataFolder = folder + "data";
        UserBasicData& records = UserBasicData::Instance();
        records.SetUserLevelData({1, 0}, false);
        records.SetVIPPoint(0, false);
        // Three days before the first visit: the row of days is broken, so that visit has to begin
        // with reward 1.
        records.LastDayBonusDateTime = TimeUtility::ConvertTimeStampToDate(start - 3 * 86400);
        records.Save();
        UserDeviceLocalData::Instance().BetNumber = 500;
        UserDeviceLocalData::Instance().Save();
        for (const int id : {1, 2, 3, 4, 5, 6, 7, 11, 12, 13, 14, 15, 16, 17})
            rewards[id] = RewardsManager::Instance().GetRewardsById(id);
        silver = *VIPConfig::Instance().FindVIPDataByLevel(2);
    }
    struct Visit {
        int daysLater, reward;
    };
    std::vector<Visit> visits{{0, 1},  {1, 2},  {1, 3},  {1, 4},  {1, 5},  {2, 1},  {1, 2}, {9, 11},
                              {1, 12}, {1, 13}, {1, 14}, {1, 15}, {1, 16}, {1, 17}, {1, 7}, {1, 7},
                              {10, 1}, {1, 2},  {1, 3},  {1, 4},  {1, 5},  {1, 6},  {1, 7}};
    // The first nine visits fall on days 0, 1, 2, 3, 4, 6, 7, 16 and 17. A greater number takes
    // the whole list and then goes on with reward 7 on each further day.
    visits.resize(TimesOr("VISITS", 9), {1, 7});
    int day = 0;
    for (const Visit& visit : visits) {
        day += visit.daysLater;
        SCOPED_TRACE("day " + std::to_string(day));
        // Double experience, for players who were away for long.
        const std::string gift = visit.daysLater > 5
            ? "until window DoubleLevelUpNotify 10\nwait 1\npress DoubleLevelUpNotify/Frame/Exit\n"
            : "";
        PlayAt(day, "until window DailyBonus 20\nstate\n" + collect + gift + untilClosed + "state");
        // The assertion in PlayAt leaves only PlayAt. Without this the test would go on with the
        // states of a run that has failed.
        if (HasFatalFailure())
            return;
        const Json before = States().at(0), after = States().at(1);
        const auto sum = [&](RewardType type) {
            return RewardsManager::GetRewardValueByType(rewards[visit.reward], type);
        };
        const auto gained = [&](const char* value) {
            return after[value].get<std::int64_t>() - before[value].get<std::int64_t>();
        };
        // The points before the visit decide. A seventh day that lifts the player to silver
        // doesn't add the share of silver to its own credits, but later days do.
        const bool isSilver = before["vipPoints"] >= silver.VIPLevelNeedPoint;
        const std::int64_t credits = sum(RewardType::Credits);
        // The share comes on top and is cut to whole credits: 0.1 of 25,000 would add 2,500.
        const auto ofSilver = static_cast<float>(credits) * silver.DailyBonusAddition;
        EXPECT_EQ(gained("credits"), credits + (isSilver ? static_cast<std::int64_t>(ofSilver) : 0));
        EXPECT_EQ(gained("vipPoints"), sum(RewardType::VipExp));
        const std::int64_t hours = sum(RewardType::ExpBoostBuff);
        EXPECT_EQ(after["buffs"], hours > 0 ? Json({"Exp2X"}) : Json::array());
        // Plays one round shortly before the buff ends and one shortly after, 0.01 days or about
        // 14 minutes away from it. A buff of two hours from day 3 is tried at about 3.073 and
        // 3.093.
        for (const bool isOver : {false, true}) {
            if (hours == 0)
                continue;
            const double time = day + static_cast<double>(hours) / 24 + (isOver ? 0.01 : -0.01);
            PlayAt(
                time,
                "until scene MainMapNew 20\nwait 1\npress M56\nuntil round Idle 20\nstate\n" + spin +
                    "state");
            if (HasFatalFailure())
                return;
            const Json spun = States().at(1);
            // A round gives its bet as experience, and twice that under the buff or on a Saturday:
            // 10,000 or 20,000 for a bet of 10,000. Both reasons together still give only twice.
            EXPECT_EQ(
                spun["experience"].get<double>() - States().at(0)["experience"].get<double>(),
                spun["bet"].get<double>() * (isOver && !IsDoubleDay(time) ? 1 : 2));
        }
    }
}

// Each comes as it does to players, and pays what it has promised.
TEST_F(FreeBonuses, AreFollowedByOffers) {
    Begin("M56");
    {
        TestGame game;
        game.world.application.dataFolder = folder + "data";
        UserBasicData& player = UserBasicData::Instance();
        player.SetUserLevelData({1, 0}, false);
        player.SetVIPPoint(0, false);
        player.HasBoughtSpecialOffer = false;
        player.OTOUserData->TirggerCoodEndStamp = 1; // he ran out of credits long ago
        player.OTOUserData->ConfigIndex = 0;
        player.Save();
        CreditsManager::Instance().SetCredits(10'000);
    }
    const std::string pay = "wait 1\npress PaymentSheet/Buy\n", thank = "wait 4\npress Success/Ok\nwait 1\n";
    // With 100 credits Spin opens three windows, one after the other, and the last has the offer.
    // The script goes on at 4,480,100 credits, which are the 100 that were left and the 4,480,000
    // of the package.
    PlayAt(
        0,
        "until scene MainMapNew 20\nwait 3\npress M56\nuntil round Idle 20\n" + spin +
            "console SetCredits 100\npress Spin\nuntil window OOCStore 5\nwait 1\nback\n"
            "until window NewPiggyBankWindow 5\nwait 1\nback\n"
            "until window SpecialOfferWithNoEnough 5\nwait 1\npress Frame/Buy\nuntil paymentSheet 102 20\n" +
            pay + "until credits 4480100 20\n" + thank);
    int day = 8;              // a week without a payment is over
    // Starts from day 8 and takes at most six steps to the next Saturday.
    while (!IsDoubleDay(day)) // whose icon takes its room in the bar as well
        ++day;
    PlayAt(
        day,
        collect +
            "until window SpecialOffer 10\nwait 1\nback\n"
            "until window SuperOfferPopWindow 10\nwait 1\nstate\npress Frame/Buy\nuntil paymentSheet 58 20\n" +
            pay + "wait 1\nstate\n" + thank +
            "press SpecialOfferIcon\nuntil window SpecialOffer 10\nwait 1\n" +
            "press Frame/Buy\nuntil paymentSheet 35 20\n" + pay + "wait 1\nstate\n" + thank +
            // The next VIP level has a package of its own.
            "press VipMachineUnlockNotifyUi/Ok\nwait 1\npress SpecialOfferIcon\nuntil window SpecialOffer 10\n"
            "wait 1\nback\nwait 1\npress Top/Setting\n");
    const std::vector<Json> states = States();
    // One state before the first payment of this day and one after each of the two. If a step were
    // missing, the differences below would compare the wrong ones.
    ASSERT_EQ(states.size(), 3u) << *ReadFile(folder + "errors");
    // What came in since the state before, so it can only be asked from state 1 on.
    const auto gained = [&](std::size_t state, const char* value) {
        return states[state][value].get<std::int64_t>() - states[state - 1][value].get<std::int64_t>();
    };
    EXPECT_EQ(gained(1, "credits"), 9'600'000);
    EXPECT_EQ(gained(2, "credits"), 6'400'000);
    // He started with no points, and these 100 bring the next VIP level, whose notice the script
    // has to close before the icon can be pressed.
    EXPECT_EQ(gained(2, "vipPoints"), 100);
}

// The dice after a great win, and the wheel of luck after the free one.
TEST_F(FreeBonuses, AndWinsAreFollowedByGamesOfLuck) {
    constexpr std::uint32_t kSeed = 1350069555; // wins 64 bets
    // 64 bets of 10,000, the prize of the round with this seed. The dice multiply it.
    constexpr int kWin = 640'000;
    Begin("M56");
    {
        TestGame game;
        game.world.application.dataFolder = folder + "data";
        UserBasicData& player = UserBasicData::Instance();
        player.SetUserLevelData({1, 0}, false);
        // A free turn is waiting, so the hourly bonus opens its wheel; the one that costs
        // something is offered when that is done.
        player.FreeWheelBonus = 1;
        player.Save();
        // The test's own clock may be ahead of the game's, which would leave him alone until then.
        UserDeviceLocalData::Instance().LastPayForDiceDate = DateTime();
        UserDeviceLocalData::Instance().LastCloseDicePageDate = DateTime();
        UserMachineData::Instance().MachineSeed("M56") = kSeed;
        UserMachineData::Instance().Save();
        CreditsManager::Instance().SetCredits(1'000'000);
    }
    const std::string pay = "wait 1\npress PaymentSheet/Buy\nuntil paymentSheet None 5\n";
    PlayAt(
        0,
        "until scene MainMapNew 20\nwait 3\npress M56\nuntil round Idle 20\nwait 1\npress Spin\n"
        "until winType Epic 20\nwait 15\npress Share/Collect\nuntil window DiceUi 5\nwait 1\nstate\n"
        "press Roll\nuntil paymentSheet 24 20\n" +
            pay +
            "wait 10\nstate\npress Payment/Panel/Collect\nwait 6\npress Back\nuntil scene MainMapNew 20\n" +
            kLeaveGuide +
            "press HourBonus/Collect\nuntil window HourBonusWheel 5\nwait 1\npress Panel/Spin\n"
            "wait 15\npress HourBonusWheel/Panel/Collect\nuntil window PayRotaryTableNew 5\nwait 1\nstate\n"
            "press Offer/Spin\nuntil paymentSheet 23 20\n" +
            pay + "wait 15\nstate\npress Result/Collect\nuntil window \"\" 5");
    // The states come in pairs: before and after the dice, then before and after the paid wheel.
    // The later one of each pair is told before Collect is pressed, so the prize must already be
    // in the credits while it is still shown.
    const std::vector<Json> states = States();
    ASSERT_EQ(states.size(), 4u) << *ReadFile(folder + "errors");
    const auto gained = [&](std::size_t state) {
        return states[state]["credits"].get<int>() - states[state - 1]["credits"].get<int>();
    };
    // One die decides by how much the win is multiplied, so the gain is a whole multiple from 1 to
    // 6. A throw of 3 would give 1,920,000.
    EXPECT_EQ(gained(1) % kWin, 0);
    EXPECT_GE(gained(1) / kWin, 1);
    EXPECT_LE(gained(1) / kWin, 6);
    EXPECT_GE(gained(3), 4'000'000) << "the least prize of the wheel";
}

// Players in the lobby, who pay.
struct Buyers : ServedPrograms {
    Buyers() { Begin("M1"); }

    // Changes the player's records between two runs, never during one, as both work on the same
    // files. Only UserBasicData is saved, and the credits go with it; a change to other records
    // would be lost.
    void Change(const std::function<void(UserBasicData&)>& change) {
        TestGame game;
        game.world.application.dataFolder = folder + "data";
        change(UserBasicData::Instance());
        UserBasicData::Instance().Save();
    }
    // From the start to the lobby, and on as the script says.
    void PlayOn(const std::string& script, const std::string& options = "") {
        // Tells a state before the script and one after it, so state 0 is always the balance at
        // the start and those of the script come between. The last word is added without a break,
        // so a script must end with a line end.
        ASSERT_EQ(
            Play(
                "until scene MainMapNew 20\nwait 1\nstate\n" + script + "state",
                options + " --server " + server->Address()),
            0)
            << *ReadFile(folder + "errors");
    }
    std::int64_t Credits(std::size_t state) { return States().at(state)["credits"]; }
};

// The coupon ends while they look at the payment sheet.
TEST_F(Buyers, GetTheDiscountThatTheyWereShownOnce) {
    constexpr int kWelcome = 1, kDay = 86400;
    Change([&](UserBasicData& player) {
        // Valid from now on for exactly a day. The script later moves the clock by the same day,
        // which puts it at the end of the coupon or beyond while the sheet is open.
        const auto now = static_cast<std::uint64_t>(std::time(nullptr));
        Discount& coupon = (*player.DiscountList)[kWelcome];
        coupon.Id = kWelcome;
        coupon.DiscountStatus = DiscountStatus::Effective;
        coupon.Factor = 2;
        coupon.EffectiveTime = now;
        coupon.EndTime = now + kDay;
    });
    const std::string ask = "press Packages/3/Buy\nuntil paymentSheet 3 20\nwait 1\n";
    const std::string pay = "press PaymentSheet/Buy\nwait 3\npress Success/Ok\nwait 1\n";
    PlayOn(
        "press Top/Deal\nwait 1\npress Tile[1]\nwait 1\n" + ask + "clock " + std::to_string(kDay) +
        "\nwait 1\n" + pay + "press Discount/Ok\nuntil tips [] 20\nstate\n" + ask + pay);
    // The first purchase was asked for with the coupon and the second without it. If the package
    // has 1,000,000, they bring 2,000,000 and 1,000,000. The second must be above 0, or two
    // purchases that brought nothing would pass as well.
    const std::int64_t first = Credits(1) - Credits(0), second = Credits(2) - Credits(1);
    EXPECT_GT(second, 0);
    EXPECT_EQ(first, 2 * second);
}

// In the store of a machine, in the one for players without credits, and at the next start.
TEST_F(Buyers, GetWhatTheStoreHasTakenWhateverItAnswers) {
    const std::string enter = "press M1\nuntil round Idle 60\nwait 1\n";
    const std::string openStore = enter + "press MachineBar/Store\nwait 1\n";
    const std::string runOut = enter + "press Spin\nuntil window OOCStore 10\nwait 1\n";
    const std::string ask = "press 1/Buy\nuntil paymentSheet 1 20\nwait 1\n";
    const std::string askPoor = "press Left/Buy\nwait 2\n";
    // Presses a button of the payment sheet, closes the tip that has to follow, waits until no tip
    // is left and tells the state. Each use therefore adds one state, and a wrong tip makes the
    // script fail.
    const auto answer = [](const std::string& choice, const std::string& tip) {
        return "press PaymentSheet/" + choice + "\nwait 3\npress " + tip + "\nuntil tips [] 20\nstate\n";
    };

    server->Control(R"({"routes": {"/purchase/products": {"status": 503, "times": 5}}})"); // it starts late
    // Refuses only one purchase. The first Buy uses this up and fails, the next one goes through.
    server->Control(R"({"routes": {"/purchase/buy": {"status": 503, "times": 1}}})");
    // State 1 comes after the cancelled sheet, 2 after the failure and 3 after the success. The
    // last sheet is left open when the program quits.
    PlayOn(
        openStore + ask + answer("Cancel", "Cancle/Ok") + ask + answer("Buy", "Failed/Ok") + ask +
        answer("Buy", "Success/Ok") + ask + "quit\n");
    EXPECT_EQ(Credits(1), Credits(0)) << "cancelled";
    EXPECT_EQ(Credits(2), Credits(0)) << "the store has never heard of it";
    EXPECT_GT(Credits(3), Credits(0));
    // Both are kept as numbers, because the next run replaces the states.
    const std::int64_t credits = Credits(3), package = credits - Credits(0);

    server->Control(R"({"payments": "wait"})");
    PlayOn(openStore + ask + answer("Buy", "Confirm"));
    EXPECT_EQ(Credits(0), credits) << "he left in front of the payment sheet";
    EXPECT_EQ(Credits(1), credits) << "somebody else decides";
    server->Control(R"({"payments": "accept"})");
    // Nothing is bought in this run. The purchase that waited in the run before is accepted now,
    // and its package has to come with a tip at the start, exactly once.
    PlayOn("until tips StoreTips 20\nwait 1\npress Success/Ok\nwait 1\n");
    EXPECT_EQ(Credits(1), credits + package);

    // Too few for a round in M1, so that Spin leads to the store for players without credits.
    Change([](UserBasicData&) { CreditsManager::Instance().SetCredits(1000); });
    server->Control(R"({"payments": "refuse"})");
    PlayOn(runOut + askPoor + answer("Buy", "Failed/Ok"));
    EXPECT_EQ(Credits(1), 1000);
    server->Control(R"({"payments": "accept", "routes": {"/purchase/buy": {"delay": 2, "damaged": true}}})");
    PlayOn(runOut + askPoor + answer("Buy", "Success/Ok"));
    EXPECT_GT(Credits(1), 1000) << "late, and the reply is lost";
}

// A buff of $4.99, from the event's icon to what it has earned.
TEST_F(Buyers, GetCashBackInOneMachine) {
    ActivityData event = OpenForever(1, ActivityType::CashbackOpenMachine, "cashbackmachine1");
    // The event belongs to M61, and the seed below is set for the same machine. Go on its window
    // must lead there.
    event.Param = "61";
    const ServedEvents events({event});
    server.emplace(folder + "server", events.name);
    const std::string pressIcon = "press MachineCashBack\nwait 1\npress Go\n";
    std::string script = pressIcon +
        "wait 1\npress 2/Buy\nuntil paymentSheet 2 20\npress PaymentSheet/Buy\nwait 3\npress Success/Ok\n"
        "until tips [] 20\nback\nwait 1\n" +
        pressIcon + "until round Idle 60\nwait 1\nback\nwait 1\n";
    script += "console SetMachineSeed M61,2543007186\n"; // wins at once
    constexpr int kRounds = 3;
    for (int round = 0; round < kRounds; ++round)
        script += "press Spin\nuntil round Spinning 1\nuntil round Idle 60\nstate\n";
    // Half an hour later the buff is over, and the icon leads to what has been gathered.
    PlayOn(script + "clock +1800\nwait 1\n" + pressIcon + "wait 1\n", "--tester");

    const std::vector<Json> states = States();
    std::int64_t earned = 0;
    for (int round = 1; round <= kRounds; ++round) {
        // Three percent of each win, cut to whole credits round by round. Wins of 150 and 50 give
        // 4 + 1 = 5, while three percent of their sum would be 6.
        earned += states[round]["win"].get<std::int64_t>() * 3 / 100;
        EXPECT_EQ(states[round]["machineCashBack"], earned) << states[round];
    }
    EXPECT_GT(earned, 0);
    EXPECT_EQ(states.back()["machineCashBack"], 0);
    // The state at the start has index 0, so the one after the last round is kRounds and the one
    // at the end kRounds + 1. What was gathered moves to the credits completely.
    EXPECT_EQ(Credits(kRounds + 1), Credits(kRounds) + earned);
}

// One package brings both: a share of all wins, and the next big win twice.
TEST_F(Buyers, GetBuffsForTheirWins) {
    std::vector events{
        OpenForever(1, ActivityType::DoubleSpecialWin, "doublespecialwin1"),
        OpenForever(2, ActivityType::WinningBoost, "winningboost1")};
    events[1].ActivityValue = "1;1000000000";
    const ServedEvents served(events);
    server.emplace(folder + "server", served.name);
    const std::string spin = "press Spin\nuntil round Spinning 1\nuntil round Idle 60\nstate\n";
    // Tells four states: before the rounds, after each of the two and after the collecting. The
    // same seed is set before both rounds, so that both win big and differ only in what the buff
    // does.
    ASSERT_EQ(
        Play(
            "until window WinningBoostGuidance 20\nwait 1\npress Store\nwait 1\npress 4/Buy\n"
            "until paymentSheet 4 20\npress PaymentSheet/Buy\nwait 3\npress Success/Ok\nuntil tips [] 20\n"
            "back\nwait 1\npress M1\nuntil round Idle 60\nwait 1\nstate\nconsole SetMachineSeed M1,84079641\n" +
                spin + "console SetMachineSeed M1,84079641\n" + spin +
                "clock +3600\nuntil window WinningBoostCollectWindow 20\nwait 1\npress Collect\nwait 1\nstate",
            "--tester --server " + server->Address()),
        0)
        << *ReadFile(folder + "errors");
    const std::vector<Json> states = States();
    const auto number = [&states](int state, const char* key) {
        return states.at(state)[key].get<std::int64_t>();
    };
    // The first big win uses the buff up. The second, which is just as big, must get its plain
    // prize.
    EXPECT_EQ(states[0]["doubleSpecialWin"], "Valid");
    EXPECT_EQ(states[1]["doubleSpecialWin"], "Used");
    std::int64_t won = 0;
    for (const int round : {1, 2}) {
        const std::int64_t win = number(round, "win"), bet = number(round, "bet");
        won += win;
        EXPECT_GE(win, 10 * bet);
        // The win is told without the doubling. With a bet of 10,000 and a win of 150,000 the
        // first round adds 290,000 and the second 140,000.
        EXPECT_EQ(number(round, "credits") - number(round - 1, "credits"), (round == 1 ? 2 : 1) * win - bet);
        // Fifteen percent of all wins so far, cut only after they are summed up. Two wins of
        // 150,000 make 45,000, and the doubled part of the first doesn't count.
        EXPECT_EQ(number(round, "winningBoost"), won * 15 / 100);
    }
    EXPECT_EQ(number(3, "winningBoost"), 0);
    EXPECT_EQ(number(3, "credits"), number(2, "credits")) << "it comes by mail";
}

// The deals that are built in.
TEST_F(Buyers, FindDealsThoughTheServerHasLostItsBundles) {
    // So many refusals never run out in three minutes. What the server has left of them tells how
    // often the game has asked.
    constexpr int kMany = 1'000'000, kMinutes = 3;
    server->Control(
        R"({"routes": {"/content/events/": {"status": 404, "times": )" + std::to_string(kMany) + "}}}");
    ASSERT_EQ(
        Play(
            "whenever Skip\nuntil scene MainMapNew 60\nwait " + std::to_string(60 * kMinutes) +
                "\npress Top/Deal\nwait 1\npress Tile[1]\nuntil paymentSheet 11 20",
            "--server " + server->Address()),
        0)
        << *ReadFile(folder + "errors");
    const int left = Json::parse(server->Get("/control"))["routes"]["/content/events/"]["times"];
    // If 999,960 are left, there were 40 requests. More than ten show that the game hasn't given
    // up.
    EXPECT_GT(kMany - left, 10) << "they may come back";
    const std::filesystem::directory_iterator bundles(BUILD_FOLDER "/content/server/events/Android"), end;
    // Fewer than ten for each bundle within three minutes. A game that asked again without longer
    // and longer pauses would go beyond that.
    EXPECT_LT(kMany - left, 10 * std::distance(bundles, end)) << "after growing pauses";
}

TEST_F(Programs, StandStillWhileThePlayerIsAway) {
    ASSERT_EQ(
        Play(
            "until round Idle 5\nwait 1\npress Close\npress Spin\npause\nstate\nwait 3600\nstate\nresume\nstate\n"
            "whenever TakeOffer\nuntil round Idle 60"),
        0);
    const std::vector<Json> states = States();
    EXPECT_EQ(states[0]["round"], "Spinning");
    // The pause comes right after Spin, and an hour passes in it. The whole states are compared,
    // so neither the reels nor anything else that a state tells may have moved.
    EXPECT_EQ(states[0], states[1]);
    EXPECT_EQ(states[2]["round"], "Spinning") << "the round goes on from where it was";
}

// The second round ends while the player is in the lobby: its prize comes at the end of the third.
TEST_F(Programs, PlayTournamentsToTheirPrizes) {
    const TestServer server(folder + "server", QuietContent());
    // At 15:00 UTC the clock is moved by 43,200 - 54,000 = -10,800 seconds, three hours back to
    // noon.
    constexpr std::int64_t kDay = 24 * 3600;
    // One begins at noon: after midnight the lobby would greet him once more.
    server.Control(R"({"clock": )" + std::to_string(kDay / 2 - std::time(nullptr) % kDay) + "}");
    Begin("M1");
    const std::string enter = "press M1\nuntil round Idle 60\nuntil tournament State_Playing 60\nstate\n";
    const std::string win = "console AddTouranmentReport 50000000\nuntil tournamentRank 1 20\n";
    const std::string prize =
        "until tournament State_End 600\nuntil window TournamentReward 60\nwait 3\nstate\npress Collect\n"
        "wait 3\nstate\n";
    // Ten rounds have to be enough to leave the last rank without help from the console.
    std::string spins;
    for (int spin = 0; spin < 10; ++spin)
        spins += "press Spin\nuntil round Spinning 1\nuntil round Idle 60\n";
    ASSERT_EQ(
        Play(
            "until scene MainMapNew 20\nwait 1\n" + enter + spins + "wait 1\nstate\n" + win + prize +
                "until tournament State_Playing 60\n" + win + "press Back\n" + kLeaveGuide +
                "until scene MainMapNew 20\nwait 600\n" + enter + prize,
            "--tester --server " + server.Address()),
        0)
        << *ReadFile(folder + "errors");
    // States 0 and 1 are before and after the ten rounds, 2 and 3 before and after the first prize
    // is collected. State 4 is the start of the third tournament, and 5 and 6 surround the second
    // prize.
    const std::vector<Json> states = States();
    ASSERT_EQ(states.size(), 7u);
    EXPECT_EQ(states[0]["tournamentRank"], 200);
    EXPECT_LT(states[1]["tournamentRank"], 200);
    EXPECT_GT(states[3]["credits"], states[2]["credits"]);
    EXPECT_EQ(states[4]["tournamentRank"], 200);
    // Nothing was paid in between: the second tournament, won but left early, must not have given
    // its prize in the lobby or at the return.
    EXPECT_EQ(states[5]["credits"], states[3]["credits"]);
    EXPECT_GT(states[6]["credits"], states[5]["credits"]);
}

TEST_F(Programs, TellWhatFailed) {
    EXPECT_NE(Play("state\npress Nothing\nstate"), 0);
    // The script stops at the line that fails, so the state of the third line is never told. Lines
    // count from 1 in the message.
    EXPECT_EQ(States().size(), 1u);
    EXPECT_EQ(*ReadFile(folder + "errors"), "script.txt:2: there is no Nothing\n");
}

TEST(WallClock, MovesGameAndServerTogether) {
    const std::string folder = testing::TempDir() + "wallclock/";
    const TestServer server(folder, folder);
    server.Control(R"({"clock": -3600})");
    engine::World world;
    // Both times are in milliseconds, 3,600,000 to the hour. A positive number means that the game
    // is ahead of the server, which starts an hour behind.
    const auto difference = [&] { // in hours
        const auto reply = Json::parse(server.Get("/time"));
        return static_cast<double>(world.clock.Utc() - reply["Timestamp"].get<std::int64_t>()) / 3'600'000;
    };

    WallClock clock(server.Address());
    clock.Follow();
    const std::int64_t start = world.clock.Utc();
    EXPECT_NEAR(difference(), 1, 0.01);
    clock.Move(86400);
    clock.Follow();
    // Allows ten seconds, because real time goes on during the test and the game follows it.
    EXPECT_NEAR(static_cast<double>(world.clock.Utc() - start), 86'400'000, 10'000);
    EXPECT_NEAR(difference(), 1, 0.01) << "what they differed by before stays";

    world.Frame(1 / 60.0, 7200); // a fast run is ahead of the computer
    // The frame has moved only the game, so the server must be told of its lead. Without this the
    // difference would be three hours and not one.
    clock.TellServer();
    EXPECT_NEAR(difference(), 1, 0.01);
    // Nobody answers there. Move has to throw, since the clock would otherwise change for the game
    // alone.
    EXPECT_THROW(WallClock("http://127.0.0.1:1/").Move(1), std::runtime_error);
}

} // namespace
