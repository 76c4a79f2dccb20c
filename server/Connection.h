#pragma once
#include <httplib.h>

#include <array>
#include <atomic>
#include <chrono>

namespace server {

// The server's end of one connection. It can be slow on purpose, and notices when the other side has gone
// or the server is to stop; from then on nothing more is read or sent.
class Connection : public httplib::Stream {
public:
    Connection(int socket, const std::atomic<bool>& isStopping);
    ~Connection() override;
    Connection(const Connection&) = delete;
    Connection& operator=(const Connection&) = delete;

    // Handlers are not told which connection they answer, but each connection has a thread of its own.
    static Connection& OfThisThread();

    void Pause(std::chrono::duration<double> duration);
    void SetRate(double bytesPerSecond) { _rate = bytesPerSecond; }

    ssize_t read(char* data, size_t size) override;
    ssize_t write(const char* data, size_t size) override;
    bool is_readable() const override { return !_isOver; }
    bool is_writable() const override { return !_isOver; }
    int socket() const override { return _socket; }
    // Left empty: nobody asks, and nobody but this computer gets through.
    void get_remote_ip_and_port(std::string&, int&) const override {}
    void get_local_ip_and_port(std::string&, int&) const override {}

private:
    // False if the time is over, or the connection.
    bool Await(short events, std::chrono::duration<double> duration);

    int _socket;
    const std::atomic<bool>& _isStopping;
    std::array<char, 4096> _received; // the library reads a request's lines letter by letter
    size_t _next = 0, _end = 0;       // what of it has not been read
    double _rate = 0;                 // 0: as fast as it goes
    bool _isOver = false;
};

} // namespace server
