/*
 * Runs the game as a child process and talks to it over one socket, which is both its standard
 * input and its output. Do sends lines of script and blocks until one line of JSON has come back.
 * Whoever waits for the child sets _process to 0, so that Kill and the destructor leave a closed
 * game alone.
 */
#include "tests/shell/PlayedGame.h"

#include "engine/core/Files.h"

#include <fcntl.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <stdexcept>

PlayedGame::PlayedGame(const std::vector<std::string>& options, std::string errors)
    : _errors(std::move(errors)) {
    std::vector<std::string> words{
        BUILD_FOLDER "/zelvora", "--headless", "--fast", "--size", "640x360", "--script", "-"};
    words.insert(words.end(), options.begin(), options.end());
    std::vector<char*> arguments;
    for (std::string& word : words)
        arguments.push_back(word.data());
    // execv needs the null at the end. The pointers lead into words, which must not change any
    // more.
    arguments.push_back(nullptr);
    int ends[2];
    if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0)
        throw std::runtime_error("there is no way to talk to the game");
    const int log = open(_errors.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
    _process = fork();
    if (_process == 0) {
        dup2(ends[1], STDIN_FILENO);
        dup2(ends[1], STDOUT_FILENO);
        dup2(log, STDERR_FILENO);
        execv(arguments[0], arguments.data());
        _exit(127);
    }
    // With this copy open, recv would wait forever for a game that has died, instead of returning
    // 0.
    close(ends[1]);
    close(log);
    _talk = ends[0];
}

PlayedGame::~PlayedGame() {
    Kill();
    close(_talk);
}

engine::Json PlayedGame::Do(const std::string& commands) {
    const std::string lines = commands + "\nstate\n";
    if (send(_talk, lines.data(), lines.size(), MSG_NOSIGNAL) != std::ssize(lines))
        Fail(commands);
    std::size_t end = 0;
    while ((end = _heard.find('\n')) == _heard.npos) {
        char buffer[4096];
        const ssize_t count = recv(_talk, buffer, sizeof(buffer), 0);
        if (count <= 0)
            Fail(commands);
        _heard.append(buffer, static_cast<std::size_t>(count));
    }
    engine::Json state = engine::Json::parse(_heard.substr(0, end));
    _heard.erase(0, end + 1);
    return state;
}

void PlayedGame::Fail(const std::string& commands) {
    throw std::runtime_error(commands + ": " + engine::ReadFile(_errors).value_or("") + " ended the game");
}

void PlayedGame::Close() {
    // Shuts only the writing half: the game meets the end of its input and can still write.
    shutdown(_talk, SHUT_WR);
    int status = 0;
    waitpid(std::exchange(_process, 0), &status, 0);
    if (status != 0)
        Fail("closing");
}

void PlayedGame::Kill() {
    if (_process == 0)
        return;
    kill(_process, SIGKILL);
    waitpid(std::exchange(_process, 0), nullptr, 0);
}
