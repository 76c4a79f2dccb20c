#include "server/DevelopmentServer.h"

#include <getopt.h>
#include <sys/prctl.h>
#include <unistd.h>

#include <charconv>
#include <csignal>
#include <cstdint>
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <stdexcept>
#include <string>
#include <string_view>

namespace {

constexpr const char* kHelp = R"(usage: server --data FOLDER [options]

The game's server and content server, for this computer alone. The first line it prints is its address,
which also stands in FOLDER/address. It ends with the program that started it.

  --data FOLDER      what the server remembers; made if missing
  --content FOLDER   files to offer for download, below /content/
  --port NUMBER      instead of any free port
  --settings FILE    clock and faults to start with; see docs/server.md
  --help
)";

struct Options {
    server::State state;
    int port = 0;
};

std::string ReadFile(const std::string& name) {
    std::ifstream file(name);
    if (!file)
        throw std::runtime_error(name + " cannot be read");
    return {std::istreambuf_iterator<char>(file), {}};
}

int ReadPort(std::string_view text) {
    std::uint16_t port = 0;
    const auto [end, error] = std::from_chars(text.begin(), text.end(), port);
    if (error != std::errc() || end != text.end())
        throw std::runtime_error(std::string(text) + " is no port");
    return port;
}

Options ReadOptions(int argumentCount, char** arguments) {
    const option known[] = {
        {"content", required_argument, nullptr, 'c'},
        {"data", required_argument, nullptr, 'd'},
        {"help", no_argument, nullptr, 'h'},
        {"port", required_argument, nullptr, 'p'},
        {"settings", required_argument, nullptr, 's'},
        {},
    };
    Options options;
    for (int name = 0; (name = getopt_long(argumentCount, arguments, "", known, nullptr)) != -1;) {
        switch (name) {
        case 'c':
            options.state.contentFolder = optarg;
            break;
        case 'd':
            options.state.dataFolder = optarg;
            break;
        case 'h':
            std::fputs(kHelp, stdout);
            std::exit(0);
        case 'p':
            options.port = ReadPort(optarg);
            break;
        case 's':
            options.state.settings.Change(ReadFile(optarg));
            break;
        default: // getopt has said what is wrong
            std::exit(2);
        }
    }
    if (options.state.dataFolder.empty())
        throw std::runtime_error("--data is missing");
    return options;
}

void Tell(const std::string& address, const std::string& dataFolder) {
    std::filesystem::create_directories(dataFolder);
    std::ofstream(dataFolder + "/address") << address << std::endl;
    // Whoever started the server may be gone already, and then nobody would end it.
    if (std::printf("%s\n", address.c_str()) < 0 || std::fflush(stdout) != 0)
        throw std::runtime_error("nobody reads the address");
}

} // namespace

int main(int argumentCount, char** arguments) {
    prctl(PR_SET_PDEATHSIG, SIGTERM);
    try {
        const Options options = ReadOptions(argumentCount, arguments);
        const server::DevelopmentServer server(options.state, options.port);
        Tell(server.Address(), options.state.dataFolder);
        for (;;)
            pause();
    } catch (const std::exception& error) {
        std::fprintf(stderr, "server: %s\n", error.what());
        return 1;
    }
}
