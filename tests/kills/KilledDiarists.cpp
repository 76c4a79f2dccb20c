/*
 * Repeats a cycle of playing, being killed and starting again, and checks the account after each
 * kill. Two files carry state from one start to the next: now/passed holds the seconds by which
 * time was moved on, now/books the lines that Write appends. Follow attaches the handlers to a
 * started game, so it runs again after each of these starts and after time has passed.
 */
#include "tests/kills/KilledDiarists.h"

#include "core/spin/CoreMachine.h"
#include "progress/rules/UserLevelSystem.h"
#include "tests/LongRun.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserMachineData.h"

#include <cstdio>
#include <fstream>

// The server gets the events and the clock before the first start. The baseline is taken last,
// after the credits are saved, and replaces the one from the constructor.
std::unique_ptr<LivingGame> KilledDiarists::BeginAmong(const std::vector<ActivityData>& rows) {
    events.emplace(rows);
    StartServer(events->name);
    Control(Clock());
    auto game = Start();
    machineName = "M1";
    UserDeviceLocalData::Instance().BetNumber = kBet;
    LearnRules();
    game->Save(kCredits);
    expected = Gains::OfPlayer();
    return game;
}

void KilledDiarists::PlayThroughKills(const std::function<void(LivingGame&, std::mt19937& mood)>& act) {
    constexpr int kShortRun = 3;
    std::mt19937 chance(static_cast<std::uint32_t>(TimesOr("SEED", 7)));
    const int kills = TimesOr("KILLS", kShortRun);
    for (int kill = 1; kill <= kills && !HasFailure(); ++kill) {
        const int change = 1 + static_cast<int>(chance() % 150);
        const char* misfortune = kMisfortunes[chance() % std::size(kMisfortunes)];
        // A generator of its own: how many numbers act draws depends on where it is cut off, and
        // drawing them from chance would shift the later kills.
        std::mt19937 mood(chance());
        SCOPED_TRACE(
            "kill " + std::to_string(kill) + " at change " + std::to_string(change) + " with " + misfortune);
        Control(misfortune);
        const auto play = [&](LivingGame& game) {
            // Has no end of its own; the kill cuts it off.
            while (true) {
                act(game, mood);
                PlayToEnd(game);
            }
        };
        Play(play, change, [this](LivingGame& game) {
            Follow(game);
            Enter(game);
        });
        Control(kNoMisfortune);
        const auto game = ComeBack();
        ExpectWhatIsHis(*game);
        if (HasFailure() || (kill == kills && kills > kShortRun))
            std::printf("%d kills, %zu payments, %s\n", kill, Payments().size(), Sums().c_str());
    }
}

std::unique_ptr<LivingGame> KilledDiarists::ComeBack() {
    // Time may have been moved on in the run that was killed. If the file cannot be opened, passed
    // keeps its value.
    std::ifstream(folder + "now/passed") >> passed;
    auto game = Start();
    Follow(*game);
    if (!UserMachineData::Instance().OpenRounds->empty())
        PlayToEnd(*game);
    return game;
}

std::int64_t KilledDiarists::Rounds() {
    // Holds while each bet is kBet: 50,000 credits played make 5 rounds.
    return static_cast<std::int64_t>(UserBasicData::Instance().BetsPlayed.Get()) / kBet;
}

void KilledDiarists::NearLevel() {
    const UserLevelSystem& levels = UserLevelSystem::Instance();
    const auto need = static_cast<float>(levels.NextUserLevelConfigData().RequiredXP);
    UserBasicData::Instance().SetUserLevelData({static_cast<float>(levels.Level()), need}, /*save=*/true);
}

std::string KilledDiarists::Clock() const {
    // An offset in seconds from the real time. The extra 60 put the played time a minute past
    // start + passed, clear of the moment when one event ends and the next begins.
    return R"({"clock": )" + std::to_string(start + passed + 60 - std::time(nullptr)) + "}";
}

void KilledDiarists::PassTime(LivingGame& game, std::int64_t seconds) {
    passed += seconds;
    // Written before the clocks move, so that a kill during the steps below still leaves the new
    // time for ComeBack.
    std::ofstream(folder + "now/passed") << passed;
    Control(Clock());
    // This clock counts milliseconds.
    game.world.clock.SetUtc(game.world.clock.Utc() + 1000 * seconds);
    game.Settle();
    Follow(game);
}

void KilledDiarists::Follow(LivingGame& game) {
    game.PlayUntil([this] { return IsReady(); });
    NotePurchases(game);
    spinFollowers.bookRound.RemoveAll(&*game.heard); // events have to hear of it first, also new ones
    spinFollowers.bookRound.Add(&*game.heard, [this](const BookedRound& round) { NoteRound(round); });
}

void KilledDiarists::Write(const std::string& line) const {
    std::ofstream(folder + "now/books", std::ios::app) << line << '\n';
}
