#pragma once
#include "engine/core/Json.h"
#include "events/AccountEvents.h"
#include "tests/TestGame.h"
#include "tests/TestServer.h"
#include "userdata/UserSocial.h"

#include <gtest/gtest.h>

#include <random>

// Kills this process before the change of a file that has this number from now on; 0: never. The player's
// files and the server's change in no other way than by a new one that takes the name or, the records, by
// being written over. They go in no other way than by being removed.
void DieAtChange(int number);

// One run of the whole game, from its start to the lobby and on.
struct LivingGame : TestGame {
    LivingGame(
        const std::string& folder,
        const std::string& device,
        const std::string& server,
        const std::function<void()>& changeContent);

    static bool Frame() { return PlayOnline(1 / 60.0); }
    void Settle(); // until game and server have no more to say to each other
    void PlayUntil(const std::function<bool()>& isThere);
    void LeaveAndComeBack();
    void LogIn(UserSocialState service = UserSocialState::Facebook); // who is asked takes the server's data
    void Delete();                                                   // as the settings do it
    void Save(std::uint64_t credits);
    void AskToPay(const std::string& product);
    void Pay();                           // as the store has asked
    void Buy(const std::string& product); // if the store lets him

    static bool IsInMachine();
    bool IsAsked() const; // which data to keep
    static std::uint64_t Credits();
    static std::string Id();

    std::optional<Heard<UserDataServerEvent>> heard;
};

// Players whose game is killed before one change of a file or another. The next start has the old state or
// the new one, on the device and on the server. Here only some changes have their turn; tools/kills takes
// each, and kills the next start as well.
struct KilledGame : testing::Test {
    static constexpr std::uint64_t kGuest = 1'762'000, kAnn = 77'000'000; // credits
    static constexpr std::uint64_t kBonus = 500'000;                      // for the first login

    KilledGame();

    void StartServer(const std::string& content = QuietContent());
    void Control(const std::string& settings) const { TestServer::Control(address, settings); }
    engine::Json ReadServerFile(const std::string& name) const;
    void WriteServerFile(const std::string& name, const engine::Json& json) const;
    engine::Json Accounts() const { return ReadServerFile("accounts.json"); }
    // Settings by which some of these replies don't come.
    static std::string LoseReplies(std::mt19937& chance, std::initializer_list<const char*> routes);

    std::unique_ptr<LivingGame> Start(const std::string& place = "tablet");
    // A player, who has played there. Returns the id.
    std::string Begin(const std::string& place, float level, std::uint64_t credits, bool isAnn);
    using Deed = std::function<void(LivingGame&)>;
    // In a process of its own. False if it was killed at this change of a file.
    bool Play(
        const Deed& play, int change, const Deed& prepare = [](LivingGame&) {});
    void KillEverywhere(const Deed& play, const std::function<void()>& check);

    const std::string folder = testing::TempDir() + "killed-game/";
    std::string device; // its id; the place's name if empty
    std::function<void()> changeContent;
    bool isKilledWhileStarting = true; // or only once all is prepared
    std::unique_ptr<TestServer> server;
    std::string address; // of the server

private:
    void KillEverywhere(const Deed& play, const std::function<void()>& check, int kills);
};
