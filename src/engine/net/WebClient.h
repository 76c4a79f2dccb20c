#pragma once
#include <functional>
#include <map>

namespace engine {

// Moves all web requests on, side by side, once a frame. Without one a frame costs nothing.
class WebClient {
public:
    WebClient() = default;
    ~WebClient(); // requests under way fail
    WebClient(const WebClient&) = delete;
    WebClient& operator=(const WebClient&) = delete;

    void Update();

    // Servers answer in real time, so a run that steps its clock by itself must not hurry now.
    bool IsBusy() const { return !_running.empty(); }

private:
    friend class WebRequest;
    using EndHandler = std::function<void(int result)>; // a CURLcode

    void Start(void* transfer, EndHandler onEnd);
    void Stop(void* transfer);

    std::map<void*, EndHandler> _running; // by curl's easy handle
    void* _curl = nullptr;                // its multi handle, made for the first request
};

} // namespace engine
