#pragma once
#include "server/Routes.h"

#include <sys/types.h>

#include <atomic>
#include <limits>
#include <thread>

struct KilledGame;

// As long as it is there, the game's server is killed before one change of its files or another, again and
// again. The next one has its files and its address, until so many have died.
class MortalServer {
public:
    MortalServer(
        KilledGame& game,
        std::uint32_t seed,
        const std::string& settings = "{}",
        int lives = std::numeric_limits<int>::max());
    ~MortalServer();

    int Deaths() const { return _deaths; }

private:
    static constexpr pid_t kNone = -1;

    void Keep(const server::State& state, int port, std::uint32_t seed, int lives);

    KilledGame& _game;
    std::atomic<bool> _isOver = false;
    std::atomic<pid_t> _server = 0; // 0: not yet
    std::atomic<int> _deaths = 0;
    std::thread _keeper;
};
