/*
 * Speaks the client side of the WebSocket protocol over a byte stream. dispatchMessageQueue() is
 * the motor: it sends the HTTP upgrade once the stream is open, checks the reply, cuts incoming_
 * into frames and hands whole messages to onMessage. Outgoing texts wait in waiting_ until flush()
 * turns them into masked frames in outgoing_. Every way to the Closed state goes through end(),
 * which drops the stream.
 */
#include "net/spare/WebSocket.h"

#include "core/util/Base64.h"
#include "core/util/Digest.h"
#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "engine/scene/Time.h"

#include <random>

namespace game {

namespace {

std::string randomBytes(size_t count) {
    std::random_device chance; // unlike the game's it can't be foreseen, and changes no level
    std::string bytes;
    while (bytes.size() < count) bytes += char(chance());
    return bytes;
}

std::string bigEndian(uint64_t number, int bytes) {
    // For 300 in two bytes, 300 >> 8 gives 1 first, then comes the low byte, 44.
    std::string text;
    while (bytes--) text += char(number >> bytes * 8);
    return text;
}

uint64_t readBigEndian(std::string_view text) {
    uint64_t number = 0;
    for (char c : text) number = number << 8 | uint8_t(c);
    return number;
}

std::span<const uint8_t> bytesOf(std::string_view text) {
    return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}

WebSocketCloseCode parseCloseCodeEnum(uint64_t code) {
    // So 1001 stays Away, while 1012 or 4000 becomes Undefined.
    bool isKnown = code >= 1000 && (code <= 1011 || code == 1015);
    return isKnown ? WebSocketCloseCode(code) : WebSocketCloseCode::Undefined;
}

}

WebSocket::WebSocket(const std::string& url) {
    size_t scheme = url.find("://");
    if (!url.starts_with("ws://") && !url.starts_with("wss://"))
        throw Error("Unsupported protocol: " + url.substr(0, scheme));
    // The path may begin with a question mark: a host followed by ?x=1 gives the path /?x=1.
    size_t slash = std::min(url.find_first_of("/?", scheme + 3), url.size());
    host_ = url.substr(scheme + 3, slash - scheme - 3);
    path_ = url.substr(slash);
    if (!path_.starts_with('/')) path_ = "/" + path_;
    url_ = (url.starts_with("wss") ? "https://" : "http://") + host_;
}

void WebSocket::connect(const Headers& headers) {
    if (state_ != WebSocketState::Closed) return;
    headers_ = headers;
    state_ = WebSocketState::Connecting;
    stream_ = std::make_unique<engine::WebStream>(url_);
    // What is left of an earlier connection would be taken for this one's; the empty key_ also
    // tells that the handshake has yet to be sent. waiting_ stays, so unsent texts can go out once
    // this one is open.
    incoming_.clear(), outgoing_.clear(), message_.clear(), key_.clear();
}

void WebSocket::shakeHands() {
    key_ = Base64::encode(bytesOf(randomBytes(16)));
    outgoing_ =
        "GET " + path_ + " HTTP/1.1\r\nHost: " + host_ +
        "\r\nUpgrade: websocket\r\nConnection: Upgrade\r\nSec-WebSocket-Version: 13\r\nSec-WebSocket-Key: " +
        key_ + "\r\n";
    for (auto& [name, value] : headers_) outgoing_ += name + ": " + value + "\r\n";
    outgoing_ += "\r\n";
}

void WebSocket::readHandshake() {
    size_t end = incoming_.find("\r\n\r\n");
    if (end == incoming_.npos) return;
    std::string expected = Base64::encode(Digest::sha1(key_ + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11"));
    bool isAccepted = false;
    for (auto& line : Text::split(incoming_.substr(0, end), "\r\n"))
        isAccepted |=
            Text::lower(line).starts_with("sec-websocket-accept:") && line.ends_with(" " + expected);
    if (!incoming_.starts_with("HTTP/1.1 101") || !isAccepted)
        return this->end(WebSocketCloseCode::Abnormal, "The server doesn't speak this protocol");
    // Only the header goes: the first frames may have come along with it.
    incoming_.erase(0, end + 4);
    state_ = WebSocketState::Open;
    lastSign_ = Time::real();
    onOpen.raise();
}

void WebSocket::dispatchMessageQueue() {
    if (state_ == WebSocketState::Closed) return;
    if (stream_->state() == engine::WebStream::State::Open && key_.empty()) shakeHands();
    engine::Bytes bytes = stream_->receive();
    incoming_.append(bytes.begin(), bytes.end());
    if (state_ == WebSocketState::Connecting) readHandshake();
    while ((state_ == WebSocketState::Open || state_ == WebSocketState::Closing) && readFrame()) {
    }
    // lastSign_ tells when this end last wrote, so messages from the server alone don't put the
    // ping off.
    if (state_ == WebSocketState::Open && Time::real() - lastSign_ > keepAliveInterval) write(Kind::Ping, {});
    flush();
    if (state_ == WebSocketState::Closing && Time::real() - closedAt_ > closingPatience) end(closedWith_);
    // Comes after the reading, so that frames received before the break are still delivered.
    if (state_ != WebSocketState::Closed && stream_->state() == engine::WebStream::State::Closed)
        end(WebSocketCloseCode::Abnormal, stream_->error());
}

bool WebSocket::readFrame() {
    std::string_view text = incoming_;
    if (text.size() < 2) return false;
    uint64_t length = text[1] & 127;
    // For 300 bytes the second byte says 126 and the next two say 1 and 44; the data begins at 4.
    size_t start = length < 126 ? 2 : length == 126 ? 4 : 10;
    if (text.size() < start) return false;
    if (start > 2) length = readBigEndian(text.substr(2, start - 2));
    // Judged by the header alone, before the data has piled up. Subtracting can't go below zero,
    // as message_ grows only by frames that passed here; adding could overflow with a huge length.
    if (length > longestMessage - message_.size()) {
        close(WebSocketCloseCode::TooBig);
        end(closedWith_);
        return false;
    }
    if (text.size() < start + length) return false;
    bool isLast = text[0] & 128;
    Kind kind = Kind(text[0] & 15);
    std::string data(text.substr(start, length));
    // Removed before it is handled, because a listener may close or reconnect in there. data is a
    // copy, since text no longer fits after this.
    incoming_.erase(0, start + length);
    onFrame(kind, isLast, data);
    return true;
}

void WebSocket::onFrame(Kind kind, bool isLast, const std::string& data) {
    if (state_ == WebSocketState::Closing && kind != Kind::Close) return;
    if (kind == Kind::Ping) return write(Kind::Pong, data);
    if (kind == Kind::Close) {
        auto code = data.size() < 2 ? WebSocketCloseCode::NoStatus
                                    : parseCloseCodeEnum(readBigEndian(data.substr(0, 2)));
        if (state_ == WebSocketState::Open) write(Kind::Close, data.substr(0, 2));
        flush();
        return end(code);
    }
    if (kind > Kind::Close) return;
    message_ += data;
    if (isLast) onMessage.raise(std::exchange(message_, {}));
}

void WebSocket::sendText(const std::string& message, int id) {
    if (message.empty()) return;
    waiting_.push_back({id, message});
    flush();
}

bool WebSocket::tryCancel(int id) {
    auto place = std::ranges::find(waiting_, id, &Waiting::id);
    if (place == waiting_.end()) return false;
    waiting_.erase(place);
    return true;
}

// What a client sends is masked, so that nothing between both ends takes it for something else.
void WebSocket::write(Kind kind, std::string_view data) {
    std::string mask = randomBytes(4);
    outgoing_ += char(128 | int(kind));
    // The top bit says that a mask follows: 5 bytes give 133. 126 and 127 announce a longer length
    // field.
    if (data.size() < 126)
        outgoing_ += char(128 | data.size());
    else if (data.size() < 65536)
        outgoing_ += char(128 | 126) + bigEndian(data.size(), 2);
    else
        outgoing_ += char(128 | 127) + bigEndian(data.size(), 8);
    outgoing_ += mask;
    for (size_t i = 0; i < data.size(); i++) outgoing_ += char(data[i] ^ mask[i % 4]);
    lastSign_ = Time::real();
}

void WebSocket::flush() {
    while (stream_) {
        // Only one text at a time is moved, once the last one is wholly gone, so that the others
        // can still be cancelled.
        if (outgoing_.empty() && state_ == WebSocketState::Open && !waiting_.empty()) {
            write(Kind::Text, waiting_.front().message);
            waiting_.pop_front();
        }
        size_t sent = stream_->send(bytesOf(outgoing_));
        outgoing_.erase(0, sent);
        if (sent == 0 || (outgoing_.empty() && waiting_.empty())) return;
    }
}

void WebSocket::close(WebSocketCloseCode code) {
    if (state_ != WebSocketState::Open) return;
    write(Kind::Close, bigEndian(uint64_t(code), 2));
    // Set before flush(), which otherwise could put waiting texts behind the Close frame.
    state_ = WebSocketState::Closing;
    closedAt_ = Time::real();
    closedWith_ = code;
    flush();
}

void WebSocket::end(WebSocketCloseCode code, const std::string& error) {
    // Closed and without a stream before anyone is told, so that a listener of onClose may
    // connect() again right away.
    state_ = WebSocketState::Closed;
    stream_.reset();
    if (!error.empty()) onError.raise(error);
    onClose.raise(code);
}

}
