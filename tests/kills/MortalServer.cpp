#include "tests/kills/MortalServer.h"

#include "tests/kills/KilledGame.h"

#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>

MortalServer::MortalServer(KilledGame& game, std::uint32_t seed, const std::string& settings, int lives)
    : _game(game) {
    server::State state{
        .settings = {}, .dataFolder = game.folder + "now/server", .contentFolder = QuietContent()};
    state.settings.Change(settings);
    game.server = nullptr;
    const int port = std::stoi(game.address.substr(game.address.rfind(':') + 1));
    _keeper = std::thread(&MortalServer::Keep, this, state, port, seed, lives);
}

MortalServer::~MortalServer() {
    for (_isOver = true; _server != kNone;) {
        if (_server > 0)
            kill(_server, SIGKILL);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    _keeper.join();
    _game.StartServer();
}

void MortalServer::Keep(const server::State& state, int port, std::uint32_t seed, int lives) {
    std::mt19937 chance(seed);
    for (; !_isOver && _server != kNone && _deaths < lives; ++_deaths) {
        const int change = 1 + static_cast<int>(chance() % 12);
        const pid_t server = fork();
        if (server == 0) {
            prctl(PR_SET_PDEATHSIG, SIGKILL);
            DieAtChange(change);
            const server::DevelopmentServer living(state, port);
            for (;;)
                pause();
        }
        _server = server;
        if (server > 0)
            waitpid(server, nullptr, 0);
    }
    _server = kNone;
}
