#pragma once
#include "events/SocialEvents.h"
#include "social/rules/TournamentManagerNew.h"
#include "tests/KnownPlayer.h"
#include "userdata/UserDeviceLocalData.h"

// A player in the first minutes of a tournament.
struct TournamentPlayer : KnownPlayer {
    static constexpr std::uint64_t kBet = 10'000;

    explicit TournamentPlayer(const std::string& contentFolder = "") : KnownPlayer(contentFolder) {
        UserDeviceLocalData::Instance().BetNumber = kBet;
        GoTo(60);
        manager.StartTournament();
        Settle();
    }
    // So many seconds after the beginning of a round, always the same one if none is chosen.
    void GoTo(double seconds, std::int64_t round = 3'100'000) const {
        constexpr std::int64_t kRound = 600;
        server.Control(
            R"({"clock": )" + std::to_string(kRound * round + seconds - double(std::time(nullptr))) + "}");
    }
    void Settle() {
        while (PlayOnline(1 / 60.0)) {
        }
    }
    void Win(std::uint64_t credits) {
        manager.ReportScore(credits, "M1");
        Settle();
        game.Play(0.2);
        Settle(); // with the ranking that follows
    }
    void Fetch() {
        manager.FetchTournamentUserInfo();
        Settle();
    }
    void Check() {
        manager.CheckReward();
        Settle();
    }
    int Rank() const { return manager.GetSelfInfomation()->Rank; }

    TournamentManagerNew& manager = TournamentManagerNew::Instance();
    Heard<TournamentGetRewardEvent> rewarded;
};
