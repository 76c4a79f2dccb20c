#include "engine/net/WebClient.h"

#include <curl/curl.h>

#include <utility>

namespace engine {

WebClient::~WebClient() {
    while (!_running.empty()) {
        const auto [transfer, onEnd] = *_running.begin();
        Stop(transfer);
        onEnd(CURLE_ABORTED_BY_CALLBACK);
    }
    curl_multi_cleanup(_curl);
}

void WebClient::Update() {
    if (_running.empty())
        return;
    int count = 0;
    curl_multi_perform(_curl, &count);
    while (const CURLMsg* message = curl_multi_info_read(_curl, &count)) {
        void* const transfer = message->easy_handle;
        const CURLcode result = message->data.result; // the message is gone once the transfer is
        const EndHandler onEnd = _running.at(transfer);
        Stop(transfer);
        onEnd(result);
    }
}

void WebClient::Start(void* transfer, EndHandler onEnd) {
    if (!_curl)
        _curl = curl_multi_init();
    curl_multi_add_handle(_curl, transfer);
    _running.emplace(transfer, std::move(onEnd));
}

void WebClient::Stop(void* transfer) {
    curl_multi_remove_handle(_curl, transfer);
    _running.erase(transfer);
}

} // namespace engine
