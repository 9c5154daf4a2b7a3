/*
 * Opens a bare connection through curl and passes bytes both ways. The constructor only sets curl
 * up; state() moves the connecting on, and send() and receive() ask it first, so a stream that
 * nobody asks makes no progress. Failures end in close(), which drops the handles and keeps the
 * error text.
 */
#include "engine/libs/WebStream.h"

#include "engine/libs/Web.h"

#include <curl/curl.h>

namespace engine {

WebStream::WebStream(const std::string& url) {
    if (!Web::isOnline()) {
        close("Cannot connect to destination host");
        return;
    }
    multi_ = curl_multi_init();
    easy_ = curl_easy_init();
    curl_easy_setopt(easy_, CURLOPT_URL, url.c_str());
    curl_easy_setopt(easy_, CURLOPT_PROTOCOLS_STR, "http,https");
    // Curl connects, with TLS for https, but sends no request; curl_easy_send and curl_easy_recv
    // need this.
    curl_easy_setopt(easy_, CURLOPT_CONNECT_ONLY, 1L);
    curl_easy_setopt(easy_, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(easy_, CURLOPT_CONNECTTIMEOUT, 20L);
    curl_multi_add_handle(multi_, easy_);
}

WebStream::~WebStream() { close({}); }

void WebStream::close(const std::string& error) {
    // The easy handle has to leave the multi handle before either is cleaned up. Both are null
    // when offline or after an earlier close, so close() may run twice.
    if (easy_) curl_multi_remove_handle(multi_, easy_);
    if (easy_) curl_easy_cleanup(easy_);
    if (multi_) curl_multi_cleanup(multi_);
    easy_ = multi_ = nullptr;
    state_ = State::Closed;
    error_ = error;
}

WebStream::State WebStream::state() {
    if (state_ != State::Connecting) return state_;
    int running = 0;
    curl_multi_perform(multi_, &running);
    if (CURLMsg* message = curl_multi_info_read(multi_, &running)) {
        CURLcode code = message->data.result;
        if (code == CURLE_OK)
            state_ = State::Open;
        else
            close(curl_easy_strerror(code));
    }
    return state_;
}

size_t WebStream::send(std::span<const uint8_t> bytes) {
    size_t sent = 0;
    if (state() != State::Open || bytes.empty()) return 0;
    CURLcode code = curl_easy_send(easy_, bytes.data(), bytes.size(), &sent);
    // CURLE_AGAIN only means that the socket takes nothing just now, so the stream stays open.
    if (code != CURLE_OK && code != CURLE_AGAIN) close(curl_easy_strerror(code));
    return sent;
}

Bytes WebStream::receive() {
    Bytes received;
    std::array<uint8_t, 8192> buffer;
    while (state() == State::Open) {
        size_t size = 0;
        CURLcode code = curl_easy_recv(easy_, buffer.data(), buffer.size(), &size);
        if (code == CURLE_AGAIN) break;
        // OK without bytes means that the other end has closed. What came before is still
        // returned, as close() ends the loop through state().
        if (code != CURLE_OK || size == 0) close(code == CURLE_OK ? "" : curl_easy_strerror(code));
        received.insert(received.end(), buffer.begin(), buffer.begin() + size);
    }
    return received;
}

}
