#pragma once
#include "server/Routes.h"

#include <memory>
#include <string>
#include <thread>

namespace server {

// Game server and content server on the developer's own computer, and for nobody else. It answers in
// threads of its own for as long as the object lives.
class DevelopmentServer {
public:
    // Port 0 stands for any free one. Throws std::runtime_error if the port is taken.
    DevelopmentServer(State state, int port);
    ~DevelopmentServer();

    const std::string& Address() const { return _address; } // "http://127.0.0.1:4711/"

private:
    class Listener;

    std::unique_ptr<Listener> _listener;
    std::string _address;
    std::thread _thread;
};

} // namespace server
