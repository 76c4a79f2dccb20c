#include "engine/net/WebRequest.h"

#include "engine/core/World.h"

#include <curl/curl.h>

#include <algorithm>
#include <cassert>
#include <utility>

namespace engine {

struct WebRequest::Transfer {
    Transfer() = default;
    Transfer(const Transfer&) = delete;
    Transfer& operator=(const Transfer&) = delete;
    ~Transfer();

    static std::size_t Receive(const char* data, std::size_t, std::size_t size, void* transfer);
    void End(CURLcode code);

    CURL* curl = curl_easy_init();
    curl_slist* headers = nullptr;
    std::optional<std::string> sent;
    std::string received;
    std::size_t maxBytes = 256 << 20;
    std::string error;
    char errorDetails[CURL_ERROR_SIZE] = "";
    WebClient* client = nullptr; // while under way
    Pending<bool> success;
};

WebRequest::Transfer::~Transfer() {
    if (client) {
        client->Stop(curl);
        success.Complete(false); // whoever awaits a discarded request goes on
    }
    curl_easy_cleanup(curl);
    curl_slist_free_all(headers);
}

std::size_t WebRequest::Transfer::Receive(const char* data, std::size_t, std::size_t size, void* transfer) {
    auto& self = *static_cast<Transfer*>(transfer);
    if (size > self.maxBytes - self.received.size()) {
        self.error = "the reply is longer than " + std::to_string(self.maxBytes) + " bytes";
        return 0; // ends the transfer
    }
    if (self.received.empty()) { // once, so that no frame copies megabytes to a larger place
        curl_off_t expected = 0;
        curl_easy_getinfo(self.curl, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &expected);
        self.received.reserve(std::clamp<curl_off_t>(expected, 0, self.maxBytes));
    }
    self.received.append(data, size);
    return size;
}

void WebRequest::Transfer::End(CURLcode code) {
    client = nullptr;
    long status = 0;
    curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
    if (!error.empty()) {
        // said already, and better than curl could
    } else if (code != CURLE_OK) {
        error = *errorDetails ? errorDetails : curl_easy_strerror(code);
    } else if (status >= 400) {
        error = "HTTP status " + std::to_string(status);
    }
    success.Complete(error.empty());
}

WebRequest::WebRequest(const std::string& url, std::optional<std::string> body)
    : _transfer(std::make_unique<Transfer>()) {
    CURL* curl = _transfer->curl;
    curl_easy_setopt(curl, CURLOPT_URL, url.c_str());
    curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
    // An address without one is none, as when there is no server: nobody has to look for a host of that name.
    curl_easy_setopt(curl, CURLOPT_DEFAULT_PROTOCOL, "none");
    curl_easy_setopt(curl, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(curl, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(curl, CURLOPT_MAXREDIRS, 10L);
    // A proxy that the environment names knows nothing of servers on this computer.
    curl_easy_setopt(curl, CURLOPT_NOPROXY, "localhost,127.0.0.1");
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
    // Without it, discarding a request blocks for as long as the host's name is being looked up.
    curl_easy_setopt(curl, CURLOPT_QUICK_EXIT, 1L);
    curl_easy_setopt(curl, CURLOPT_ERRORBUFFER, _transfer->errorDetails);
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, Transfer::Receive);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, _transfer.get());
    if (body) {
        _transfer->sent = std::move(body);
        curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(_transfer->sent->size()));
        curl_easy_setopt(curl, CURLOPT_POSTFIELDS, _transfer->sent->data()); // curl keeps no copy
    }
}

std::string WebRequest::Escape(const std::string& text) {
    char* escaped = curl_easy_escape(nullptr, text.data(), static_cast<int>(text.size()));
    std::string result = escaped;
    curl_free(escaped);
    return result;
}

WebRequest::~WebRequest() = default;
WebRequest::WebRequest(WebRequest&& other) noexcept = default;
WebRequest& WebRequest::operator=(WebRequest&& other) noexcept = default;

void WebRequest::AddHeader(const std::string& name, const std::string& value) {
    const std::string line = value.empty() ? name + ";" : name + ": " + value; // curl's way to send none
    _transfer->headers = curl_slist_append(_transfer->headers, line.c_str());
}

void WebRequest::SetMaxBytes(std::size_t value) {
    _transfer->maxBytes = value;
}

void WebRequest::SetTimeLimit(double seconds) {
    curl_easy_setopt(_transfer->curl, CURLOPT_TIMEOUT_MS, long(seconds * 1000));
}

void WebRequest::SetStallLimit(int seconds) {
    curl_easy_setopt(_transfer->curl, CURLOPT_LOW_SPEED_LIMIT, 1L);
    curl_easy_setopt(_transfer->curl, CURLOPT_LOW_SPEED_TIME, long(seconds));
}

Pending<bool> WebRequest::Send() {
    return Send(World::Current().web);
}

Pending<bool> WebRequest::Send(WebClient& client) {
    assert(!_transfer->client && !IsDone()); // a request is sent once
    curl_easy_setopt(_transfer->curl, CURLOPT_HTTPHEADER, _transfer->headers);
    _transfer->client = &client;
    _transfer->client->Start(
        _transfer->curl, [transfer = _transfer.get()](int code) { transfer->End(CURLcode(code)); });
    return _transfer->success;
}

bool WebRequest::IsDone() const {
    return _transfer->success.IsComplete();
}

const std::string& WebRequest::Error() const {
    return _transfer->error;
}

int WebRequest::Status() const {
    long status = 0;
    curl_easy_getinfo(_transfer->curl, CURLINFO_RESPONSE_CODE, &status);
    return int(status);
}

std::string WebRequest::Header(const std::string& name) const {
    constexpr int kLastReply = -1; // after redirections
    curl_header* header = nullptr;
    const CURLHcode code =
        curl_easy_header(_transfer->curl, name.c_str(), 0, CURLH_HEADER, kLastReply, &header);
    return code == CURLHE_OK ? header->value : "";
}

const std::string& WebRequest::Body() const {
    return _transfer->received;
}

std::int64_t WebRequest::ExpectedBytes() const {
    curl_off_t expected = -1;
    curl_easy_getinfo(_transfer->curl, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &expected);
    return expected;
}

float WebRequest::Progress() const {
    const auto expected = float(ExpectedBytes());
    return expected > 0 ? float(Body().size()) / expected : 0;
}

} // namespace engine
