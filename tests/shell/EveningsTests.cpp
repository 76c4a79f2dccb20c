#include "engine/core/Files.h"
#include "tables/ActivityData.h"
#include "tests/LongRun.h"
#include "tests/TestServer.h"
#include "tests/missions/MissionBundle.h"
#include "tests/shell/PlayedGame.h"
#include "tests/shell/Programs.h"

#include <cstdio>
#include <ctime>
#include <deque>
#include <limits>
#include <random>
#include <set>

using engine::Json;

namespace {

constexpr std::int64_t kHour = 3600, kDay = 24 * kHour; // seconds

const std::string kCollectBonus = "wait 4\npress DailyBonus/Window/Collect"; // it comes in motion

// How the player leaves a device.
ENUM(Leave, Closed, PutAway, Killed, BothAtOnce)

// What tells one copy of the player's data from all others: everything that he collects is worth something
// else, and rounds bring experience.
struct Wealth {
    explicit Wealth(const Json& state)
        : credits(state["credits"]), vipPoints(state["vipPoints"]), experience(state["experience"]) {}
    auto operator<=>(const Wealth&) const = default;

    std::int64_t credits, vipPoints;
    double experience;
};

struct Session {
    std::string device;
    int evening = 0;
    Leave leave = Leave::Closed;
    int collected = 0, lost = 0, doubled = 0; // there, and rounds
    int asked = 0;                            // before the next one, or during it, which data to keep
    int idle = 0;                             // of these questions: only one side had won anything
};

struct Device {
    std::string name;
    std::unique_ptr<PlayedGame> game{}; // null: nobody plays there
    Json state{};                       // as it was when the player looked last
    std::set<std::string> things{};     // that are in its copy of the data
    Session* session = nullptr;         // the last one
    bool hasTakenTwice = false;         // what the other one had, too, since it started or asked
};

// Somebody has a phone and a tablet. Each evening brings mail, a gift of a friend and a prize, and rounds
// bring missions. He collects and plays on one device and goes on with the other, or has both at hand.
//
// The books have what he has collected or played, and the mail that waits for him. From there it may only go
// if he was asked which data to keep, and has chosen the others.
struct Evenings : Programs {
    Evenings() {
        for (int weekday = 1; weekday <= 7; ++weekday) {
            for (int place = 0; place < 3; ++place)
                missions.Add(100 * weekday + place, MissionType::Spin, 1, 1, weekday).Credits = Worth(kMost);
        }
        sent[200'000] = "welcome";
        mails["welcome"] = {Begin(phone)};
        LogIn(phone);
        Change("identities", [](Json& people) { // of those who are friends of everybody
            for (int regular = 1; regular <= 40; ++regular)
                people[kAnn]["NextGifts"][std::to_string(regular)] = std::numeric_limits<std::int64_t>::max();
            people[kAnn]["Requests"] = Json::array();
        });
        Begin(tablet);
        LogIn(tablet);
    }

    // --- the server

    static ActivityData OpenMissions() {
        ActivityData row;
        row.ID = 1;
        row.Type = ActivityType::NewMission;
        row.BundleName = "new_mission1";
        row.EndDate = 4'000'000'000;
        return row;
    }
    void Change(const std::string& file, const std::function<void(Json&)>& change) const {
        const std::string path = folder + "server/" + file + ".json";
        Json json = Json::parse(engine::ReadFile(path).value_or("{}"));
        change(json);
        engine::ReplaceFile(path, json.dump());
    }
    int Worth(int most) { return 1 + static_cast<int>(chance() % static_cast<unsigned>(most)); }
    int Send(const char* thing, int most = kMost) {
        int worth = 0;
        do {
            worth = Worth(most);
        } while (sent.contains(worth)); // else nobody could tell them apart
        sent[worth] = std::string(thing) + " of " + std::to_string(worth);
        return worth;
    }
    int SendMail(const char* thing) {
        const int worth = Send(thing);
        mails[sent[worth]] = {};
        return worth;
    }
    void SendThings() {
        const std::string id = std::to_string(evening);
        Change("identities", [&](Json& people) {
            people[kAnn]["Requests"].push_back(
                {{"id", id + "_1001"},
                 {"from", {{"name", "Bob"}, {"id", "1002"}}},
                 {"data", Json{{"Credit", Send("friend's gift", 20'000)}}.dump()}});
        });
        Change("accounts", [&](Json& accounts) {
            Json& account = accounts.front(); // the first guest is Ann now
            account["Mail"][id] = {{"Type", 0}, {"Msg", "{0}"}, {"Bonus", SendMail("mail")}};
            const Json credits{{"Type", "Credits"}, {"Number", SendMail("bundle")}};
            const Json points{{"Type", "Vippoint"}, {"Number", Worth(9)}};
            account["Bonus"].push_back({{"ID", id}, {"Desc", "For you!"}, {"Items", {credits, points}}});
            const Json prize{{"id", id}, {"bet", 10'000}, {"rank", 11}, {"coins", Send("prize")}};
            Change("tournaments", [&](Json& all) { all["Prizes"][accounts.begin().key()].push_back(prize); });
        });
    }

    // --- the books

    struct Entry {
        Session* session = nullptr; // null for mail that no device has received yet
        bool isEverywhere = false;  // a device that has it was left as one should, and has told the server
    };

    void Enter(Device& device, const std::string& thing) {
        device.things.insert(thing);
        books[thing] = {device.session};
        copies[Wealth(device.state)] = device.things;
    }
    // With what the device has now.
    void Compare(Device& device) {
        const auto copy = copies.find(Wealth(device.state));
        if (copy == copies.end())
            throw std::runtime_error("nobody knows what the " + device.name + " has: " + device.state.dump());
        device.things = copy->second;
        const Device& other = Other(device);
        const auto isRound = [](const std::string& thing) { return thing.starts_with("round"); };
        // Of rounds on both devices only those count that have come further.
        const bool isAhead = std::ranges::any_of(device.things, [&](const auto& thing) {
            return isRound(thing) && !other.things.contains(thing);
        });
        std::erase_if(books, [&](const auto& each) {
            const auto& [thing, entry] = each;
            return isRound(thing) && !device.things.contains(thing) &&
                (isAhead || !(entry.isEverywhere || other.things.contains(thing)));
        });
        Lose(books, device, [&](const std::string& thing, const Entry& entry) {
            return !device.things.contains(thing) && (entry.isEverywhere || !other.things.contains(thing));
        });
    }
    void Lose(
        std::map<std::string, Entry>& all,
        const Device& device,
        const std::function<bool(const std::string& thing, const Entry& entry)>& isLost) {
        std::map<Session*, std::string> losses;
        std::erase_if(all, [&](const auto& each) {
            const auto& [thing, entry] = each;
            if (!isLost(thing, entry))
                return false;
            ++entry.session->lost;
            std::string& list = losses[entry.session];
            list += (list.empty() ? "" : ", ") + thing;
            return true;
        });
        for (const auto& [session, list] : losses)
            std::printf(
                "evening %d: the %s doesn't have what was on the %s (%s, evening %d): %s\n",
                evening,
                device.name.c_str(),
                session->device.c_str(),
                std::string(engine::NameOf(session->leave)).c_str(),
                session->evening,
                list.c_str());
    }

    // --- on a device

    const Device& Other(const Device& device) const { return &device == &phone ? tablet : phone; }
    Session* Begin(Device& device) {
        Programs::Begin("M1", device.name);
        missions.Write(folder + device.name);
        return device.session = &sessions.emplace_back(Session{device.name, evening});
    }
    void Do(Device& device, const std::string& commands) {
        device.state = device.game->Do(commands);
        if (std::getenv("LOG"))
            std::printf("%s: %s\n%s\n", device.name.c_str(), commands.c_str(), device.state.dump().c_str());
    }
    void Open(Device& device, std::int64_t time) {
        server.Control(R"({"clock": 0})");
        device.game = std::make_unique<PlayedGame>(
            std::vector<std::string>{
                "--data", folder + device.name, "--device", device.name, "--server", server.Address()},
            folder + "errors");
        Do(device,
           "clock " + std::to_string(time - std::time(nullptr)) + "\nuntil scene MainMapNew 60\nwait 3");
    }
    // Of two copies he takes the one that he knows.
    void LogIn(Device& device) {
        Open(device, start + evening * kDay);
        while (device.state["window"] != "") // what a guest gets nobody will remember
            Do(device, device.state["window"] == "DailyBonus" ? kCollectBonus + "\nwait 8" : "back\nwait 1");
        Do(device, kLogIn + "wait 3");
        if (device.state["accountPanel"] == "Ask")
            Do(device, "press Server/Use\nuntil accountPanel None 20\nwait 3");
        else
            copies[Wealth(device.state)] = {};
        Compare(device);
        Close(device);
    }
    // What only the old one had is gone with it.
    void Replace(Device& device) {
        const Device& other = Other(device);
        std::erase_if(books, [&](const auto& each) {
            return !each.second.isEverywhere && !other.things.contains(each.first);
        });
        std::erase_if(mails, [&](const auto& each) {
            return !each.second.isEverywhere && each.second.session->device == device.name;
        });
        device = Device{(&device == &phone ? "phone" : "tablet") + std::to_string(evening)};
        Begin(device);
        LogIn(device);
    }
    void Close(Device& device) {
        device.game->Close();
        device.game = nullptr;
    }
    void Start(Device& device, std::int64_t time, Leave leave) {
        Open(device, time);
        Answer(device);
        device.hasTakenTwice = false; // it has heard of all that by now
        device.session = &sessions.emplace_back(Session{device.name, evening, leave});
        for (auto& [mail, entry] : mails) {
            if (!entry.session)
                entry.session = device.session;
        }
        CloseWindows(device);
    }
    void End(Device& device) {
        const Leave leave = device.session->leave;
        Do(device, "wait " + std::to_string(chance() % 4));
        Answer(device);
        if (leave == Leave::PutAway)
            Do(device, "pause\nwait 30");
        if (leave == Leave::PutAway || leave == Leave::Killed)
            device.game = nullptr;
        else
            Close(device);
        if (leave == Leave::Killed || leave == Leave::BothAtOnce)
            return;
        for (auto& [thing, entry] : books)
            entry.isEverywhere |= device.things.contains(thing);
        for (auto& [mail, entry] : mails)
            entry.isEverywhere |= entry.session->device == device.name;
    }

    // Whatever the game has to tell of the player's data.
    void Answer(Device& device) {
        for (std::string panel; (panel = device.state["accountPanel"]) != "None";) {
            if (panel == "Ask")
                Choose(device);
            else
                Do(device, panel == "Notice" ? "press Notice/Ok\nwait 1" : "wait 1");
        }
        Compare(device);
    }
    // Which hears of a gift two seconds later, and may have a question.
    void WaitForServer(Device& device) {
        Do(device, "wait 3");
        Answer(device);
    }
    void Choose(Device& device) {
        ++device.session->asked;
        const bool isServer = chance() % 2 == 0;
        const std::set<std::string> before = device.things;
        Do(device,
           std::string("whenever UserDataChooseWarningUI/Yes\npress ") + (isServer ? "Server" : "Local") +
               "/Use\nuntil accountPanel None 20\nwait 1");
        const std::set<std::string>& now = copies.at(Wealth(device.state));
        const std::set<std::string>& others = isServer ? now : Other(device).things;
        // He may have taken the same gift on both, before either heard of the other.
        if (!std::exchange(device.hasTakenTwice, false) &&
            (std::ranges::includes(before, others) || std::ranges::includes(others, before))) {
            ++device.session->idle;
            std::printf("evening %d: the %s asks for nothing\n", evening, device.name.c_str());
        }
        std::erase_if(books, [&](const auto& each) {
            return !now.contains(each.first) && (!isServer || before.contains(each.first));
        });
        if (!isServer)
            std::erase_if(mails, [&](const auto& each) {
                const Session* session = each.second.session;
                return session && session->device != device.name;
            });
    }
    void CloseWindows(Device& device) {
        while (Answer(device), device.state["window"] != "" || !device.state["tips"].empty()) {
            if (device.state["window"] == "DailyBonus") {
                Take(device, kCollectBonus, "bonus of day " + std::to_string(evening));
                Do(device, "wait 8");
            } else if (device.state["window"] == "TournamentReward") {
                Take(device, "press TournamentReward/Window/Collect");
            } else {
                Do(device, "back\nwait 1");
            }
        }
    }
    bool IsInMachine(const Device& device) const { return device.state["scene"] == "Game"; }
    void GoToLobby(Device& device) {
        while (IsInMachine(device)) { // there, too
            CloseWindows(device);
            Do(device, "press Back\nwait 5");
        }
        CloseWindows(device);
    }
    void GoToMachine(Device& device) {
        while (!IsInMachine(device)) { // a question may come first
            CloseWindows(device);
            Do(device, "press M1\nwait 8");
        }
        CloseWindows(device);
    }

    // --- what the player does there

    void Take(Device& device, const std::string& touch, std::string thing = "") {
        const Wealth before(device.state);
        Do(device, touch + "\nwait 0");
        if (thing.empty())
            thing = sent.at(Wealth(device.state).credits - before.credits);
        ++device.session->collected;
        if (device.things.contains(thing)) {
            ++device.session->doubled;
            std::printf("evening %d, %s: %s is paid again\n", evening, device.name.c_str(), thing.c_str());
        }
        if (Other(device).things.contains(thing))
            phone.hasTakenTwice = tablet.hasTakenTwice = true;
        Enter(device, thing);
        mails.erase(thing);
        Do(device, "wait 1");
    }
    void ReadMail(Device& device) {
        GoToLobby(device);
        Do(device, "press Buttons/Mail\nwait 1");
        const auto isGift = [](const std::string& mail) { return mail[0] == '0' || mail[0] == '3'; };
        while (WaitForServer(device), std::ranges::any_of(device.state["mails"], isGift))
            Take(device, "press MailItem/Card[1]");
        Lose(mails, device, [&](const std::string&, const Entry& entry) {
            return entry.isEverywhere || entry.session->device == device.name;
        });
    }
    void TakeFriendsGifts(Device& device) {
        GoToLobby(device);
        Do(device, "press Buttons/Friends\nwait 1\npress Tabs/Collect\nwait 1");
        while (WaitForServer(device), !device.state["gifts"].empty())
            Take(device, "press FriendItem/Action[1]");
    }
    void CollectMission(Device& device) {
        GoToLobby(device);
        for (const std::string mission : device.state["missions"]) {
            if (mission.find("Finish") == mission.npos)
                continue;
            Do(device, "press Quest\nwait 3\npress Mission/Prize/Collect\nwait 2");
            Take(
                device,
                "press DailyMissionRewardWindow/Collect",
                "mission " + mission.substr(0, 3) + " of day " + std::to_string(evening));
            return Do(device, "wait 3");
        }
    }
    void WaitForPrize(Device& device) { // it comes when a round of the tournament ends
        GoToMachine(device);
        Do(device, "wait 100");
    }
    void PlayRound(Device& device) {
        const auto number = [&device](const char* key) { return device.state[key].get<std::int64_t>(); };
        std::int64_t before = 0;
        do { // the first touch may end the celebration of a win
            GoToMachine(device);
            before = number("credits");
            Do(device, "press Spin\nwait 0.5");
        } while (device.state["round"] == "Idle");
        Do(device, "until round Idle 300");
        if (number("credits") != before - number("bet") + number("win"))
            return;                                // other data has come meanwhile
        if (copies.contains(Wealth(device.state))) // as after the same round on the other device
            phone.hasTakenTwice = tablet.hasTakenTwice = true;
        Enter(device, "round " + std::to_string(++rounds));
    }
    void Act(Device& device) {
        constexpr void (Evenings::*kActs[])(Device&) = {
            &Evenings::ReadMail,
            &Evenings::TakeFriendsGifts,
            &Evenings::CollectMission,
            &Evenings::WaitForPrize,
            &Evenings::PlayRound,
            &Evenings::PlayRound};
        WaitForServer(device);
        (this->*kActs[chance() % std::size(kActs)])(device);
        CloseWindows(device);
    }
    void PlayEvening() {
        ++evening;
        SendThings();
        const auto leave = static_cast<Leave>(chance() % 4);
        const bool isTablet = chance() % 2 == 0;
        Device &first = isTablet ? tablet : phone, &second = isTablet ? phone : tablet;
        const std::int64_t time = start + evening * kDay;
        Start(first, time, leave);
        if (leave == Leave::BothAtOnce)
            Start(second, time, leave);
        for (int act = 0; act < 6; ++act)
            Act(leave == Leave::BothAtOnce && chance() % 2 == 0 ? second : first);
        End(first);
        if (leave != Leave::BothAtOnce) {
            if (chance() % 8 == 0)
                Replace(second);
            Start(second, time + kHour, Leave::Closed);
            Act(second);
            Act(second);
        }
        End(second);
    }
    void TellAll() const {
        std::printf("%-12s sessions  with losses  collected  lost  doubled  asked  for nothing\n", "");
        for (const Leave leave : {Leave::Closed, Leave::PutAway, Leave::Killed, Leave::BothAtOnce}) {
            Session sum;
            int count = 0, losers = 0;
            for (const Session& session : sessions) {
                if (session.leave != leave || session.evening == 0)
                    continue;
                ++count;
                losers += session.lost > 0;
                sum.collected += session.collected;
                sum.lost += session.lost;
                sum.doubled += session.doubled;
                sum.asked += session.asked;
                sum.idle += session.idle;
            }
            std::printf(
                "%-12s %8d %12d %10d %5d %8d %6d %12d\n",
                std::string(engine::NameOf(leave)).c_str(),
                count,
                losers,
                sum.collected,
                sum.lost,
                sum.doubled,
                sum.asked,
                sum.idle);
        }
    }

    static constexpr int kMost = 10'000'000; // credits
    static constexpr const char* kAnn = "FB_1001";
    std::mt19937 chance{static_cast<std::uint32_t>(TimesOr("SEED", 7))};
    MissionBundle missions;
    const ServedEvents events{{OpenMissions()}};
    TestServer server{folder + "server", events.name};
    // A noon, and a bit more than a minute before a round of the tournament ends.
    const std::int64_t start = (std::time(nullptr) / kDay + 1) * kDay + kDay / 2 + 500;
    int evening = 0, rounds = 0;
    Device phone{"phone"}, tablet{"tablet"};
    std::deque<Session> sessions;
    std::map<std::int64_t, std::string> sent; // by its worth
    std::map<std::string, Entry> books, mails;
    std::map<Wealth, std::set<std::string>> copies; // that were ever seen
};

TEST_F(Evenings, BringEachThingOnce) {
    const int wanted = TimesOr("EVENINGS", 4);
    while (evening < wanted)
        PlayEvening();
    int faults = 0;
    for (const Session& session : sessions)
        faults += session.lost + session.doubled + session.idle;
    EXPECT_EQ(faults, 0);
    if (HasFailure() || wanted > 4)
        TellAll();
}

TEST_F(Evenings, LeaveMailToANewDevice) {
    ++evening;
    SendThings();
    Start(phone, start + kDay, Leave::Closed);
    End(phone);
    Replace(tablet);
    Start(tablet, start + kDay + kHour, Leave::Closed);
    ReadMail(tablet);
    EXPECT_EQ(phone.session->lost, 0);
    EXPECT_EQ(tablet.things.size(), 4u) << "the day's bonus, the welcome, and what has come";
}

} // namespace
