#include "server/DevelopmentServer.h"

#include "server/Connection.h"
#include "server/ControlRoutes.h"
#include "server/GameRequest.h"

#include <sys/socket.h>

#include <atomic>
#include <mutex>
#include <stdexcept>
#include <string_view>
#include <utility>

namespace server {

class DevelopmentServer::Listener : public httplib::Server {
public:
    explicit Listener(State state);

    std::string Bind(int port); // returns the address
    void Stop();

private:
    bool process_and_close_socket(socket_t socket) override;
    void Answer(const Route& route, const httplib::Request& request, httplib::Response& response);

    State _state;
    std::mutex _stateAccess;
    std::atomic<bool> _isStopping = false;
};

DevelopmentServer::Listener::Listener(State state) : _state(std::move(state)) {
    // Threads that stay silent or slow must leave enough for the others.
    new_task_queue = [] { return new httplib::ThreadPool(64); };
    set_payload_max_length(kLongestRequest);
    // The library's default lets a second server share the port of the first.
    set_socket_options([](socket_t socket) {
        const int yes = 1;
        ::setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    });
    for (const Route& route : Routes()) {
        const Handler handler = [this, &route](const httplib::Request& request, httplib::Response& response) {
            Answer(route, request, response);
        };
        if (route.method == std::string_view("GET")) {
            Get(route.path, handler);
        } else {
            Post(route.path, handler);
        }
    }
}

std::string DevelopmentServer::Listener::Bind(int port) {
    const char* const thisComputer = "127.0.0.1";
    if (port == 0)
        port = bind_to_any_port(thisComputer);
    else if (!bind_to_port(thisComputer, port))
        throw std::runtime_error("port " + std::to_string(port) + " is taken");
    // The library lets only 5 connections wait; the next would come a second late.
    ::listen(svr_sock_, 128);
    _state.address = "http://127.0.0.1:" + std::to_string(port) + '/';
    return _state.address;
}

void DevelopmentServer::Listener::Stop() {
    _isStopping = true;
    // The library's stop() does nothing if listening has not yet begun.
    ::shutdown(svr_sock_, SHUT_RDWR);
}

// One request each: with connections kept alive, idle clients would hold the threads.
bool DevelopmentServer::Listener::process_and_close_socket(socket_t socket) {
    Connection connection(socket, _isStopping);
    bool isClosed = false;
    return process_request(connection, true, isClosed, [](httplib::Request& request) {
        // Bodies without a type of their own arrive as forms, which the library cuts off at 8 kB.
        if (request.get_header_value("Content-Type") == "application/x-www-form-urlencoded")
            request.headers.erase("Content-Type");
    });
}

void DevelopmentServer::Listener::Answer(
    const Route& route, const httplib::Request& request, httplib::Response& response) {
    Connection& connection = Connection::OfThisThread();
    Fault fault;
    {
        const std::lock_guard lock(_stateAccess);
        if (request.path != kControlPath) // or nobody could mend the server
            fault = _state.settings.TakeFault(request.path);
    }
    if (fault.status == 0 && !fault.body) {
        const auto answer = [&] {
            const std::lock_guard lock(_stateAccess);
            response.status = -1; // none yet
            route.handler(_state, request, response);
        };
        for (answer(); response.status == kNotYet && connection.is_readable(); answer())
            connection.Pause(std::chrono::milliseconds(200));
    }
    if (fault.status != 0)
        response.status = fault.status;
    if (fault.body)
        response.set_content(*fault.body, "text/html");
    if (fault.isDamaged) {
        response.set_header("Content-Encoding", "gzip");
        response.set_content("\x1F\x8B" + response.body, "application/octet-stream"); // never packed again
    }
    connection.Pause(std::chrono::duration<double>(fault.delay));
    connection.SetRate(fault.rate);
}

DevelopmentServer::DevelopmentServer(State state, int port)
    : _listener(std::make_unique<Listener>(std::move(state))), _address(_listener->Bind(port)) {
    _thread = std::thread([this] { _listener->listen_after_bind(); });
}

DevelopmentServer::~DevelopmentServer() {
    _listener->Stop();
    _thread.join();
}

} // namespace server
