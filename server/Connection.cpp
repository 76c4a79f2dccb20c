/*
 * Reads and writes a socket so that no wait outlasts a stop of the server or a hang-up by much.
 * Reading, writing and pausing all wait in Await, which looks at both at least every 20 ms or so.
 * Once it has found either, _isOver stays set and each later wait fails at once.
 */
#include "server/Connection.h"

#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <limits>

using Clock = std::chrono::steady_clock;
using Seconds = std::chrono::duration<double>;

namespace server {
namespace {

constexpr Seconds kForever(std::numeric_limits<double>::infinity());
thread_local Connection* ofThisThread = nullptr;

} // namespace

Connection::Connection(int socket, const std::atomic<bool>& isStopping)
    : _socket(socket), _isStopping(isStopping) {
    // Handlers find the connection by their thread, so it must be made and destroyed on the thread
    // that answers.
    ofThisThread = this;
}

Connection::~Connection() {
    ofThisThread = nullptr;
    ::shutdown(_socket, SHUT_RDWR);
    ::close(_socket);
}

Connection& Connection::OfThisThread() {
    return *ofThisThread;
}

void Connection::Pause(Seconds duration) {
    Await(0, duration);
}

ssize_t Connection::read(char* data, size_t size) {
    // Only an empty buffer is filled again, so a call may return less than was asked for.
    if (_next == _end) {
        const ssize_t count =
            Await(POLLIN, kForever) ? ::recv(_socket, _received.data(), _received.size(), 0) : -1;
        if (count <= 0)
            return count;
        _next = 0;
        _end = count;
    }
    const size_t count = std::min(size, _end - _next);
    std::copy_n(_received.begin() + _next, count, data);
    _next += count;
    return count;
}

ssize_t Connection::write(const char* data, size_t size) {
    constexpr double kPiecesPerSecond = 20;
    for (size_t sent = 0; sent < size;) {
        if (!Await(POLLOUT, kForever))
            return -1;
        // At 1000 bytes per second a piece has 50 bytes and is followed by a pause of 0.05 s.
        // Without the minimum of 1, a rate below 20 would give empty pieces and the loop would
        // never end.
        const size_t piece = _rate > 0 ? std::max<size_t>(1, _rate / kPiecesPerSecond) : size;
        const ssize_t count =
            ::send(_socket, data + sent, std::min(piece, size - sent), MSG_DONTWAIT | MSG_NOSIGNAL);
        if (count < 0)
            return -1;
        sent += count;
        if (_rate > 0)
            Pause(Seconds(count / _rate));
    }
    return size;
}

bool Connection::Await(short events, Seconds duration) {
    const auto end = Clock::now() + duration;
    constexpr Seconds kLongest(0.02); // between two looks at whether the server stops
    while (!_isOver) {
        // With kForever this stays infinite, and each poll lasts kLongest.
        const Seconds left = end - Clock::now();
        if (left <= Seconds::zero())
            return false;
        // Rounded up, or the last fraction of a millisecond would be spent in polls that don't
        // wait.
        pollfd entry{_socket, short(events | POLLRDHUP), 0};
        ::poll(&entry, 1, std::chrono::ceil<std::chrono::milliseconds>(std::min(left, kLongest)).count());
        if (_isStopping || entry.revents & (POLLRDHUP | POLLHUP | POLLERR)) {
            _isOver = true;
        } else if (entry.revents & events) {
            return true;
        }
    }
    return false;
}

} // namespace server
