#pragma once
#include "engine/core/Step.h"

#include <cstddef>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>

namespace engine {

class WebClient;

// One request over http or https and its reply. Nothing here ever waits: the world moves all requests
// on once a frame. Discarding the request ends the transfer.
class WebRequest {
public:
    // A POST if there is a body, else a GET.
    explicit WebRequest(const std::string& url, std::optional<std::string> body = std::nullopt);
    static std::string Escape(const std::string& text); // for a value within a URL
    ~WebRequest();
    WebRequest(WebRequest&& other) noexcept;
    WebRequest& operator=(WebRequest&& other) noexcept;

    // What may be set before sending. A header takes the place of the client's own of that name.
    void AddHeader(const std::string& name, const std::string& value);
    void SetMaxBytes(std::size_t value); // a longer reply fails
    // In real time. Who counts game time looks at IsDone in every frame and discards the request.
    void SetTimeLimit(double seconds);
    void SetStallLimit(int seconds); // without a byte: for downloads that may take long

    // True if the whole reply arrives and its status is below 400. Awaiting it is optional.
    Pending<bool> Send();
    // With a client that its owner updates. Nobody waits for such a request: the world isn't busy with it.
    Pending<bool> Send(WebClient& client);

    bool IsDone() const;
    const std::string& Error() const;                  // empty unless the request has failed
    int Status() const;                                // 0 until the reply begins
    std::string Header(const std::string& name) const; // of the reply; empty if it has none
    const std::string& Body() const;    // as it was sent, compressed or not; grows while it arrives
    std::int64_t ExpectedBytes() const; // of the body; -1 if unknown
    float Progress() const;             // of the reply, 0 to 1; stays 0 while the length is unknown

private:
    struct Transfer;
    std::unique_ptr<Transfer> _transfer;
};

} // namespace engine
