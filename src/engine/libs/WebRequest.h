// A request to a web server; a shared handle, made by Web.
//
//   WebRequest r = Web::get(url);
//   r.header("Accept", "application/json").send();
//   co_yield r;
//   if (r.status() == 200) read(r.text());
//
// Once sent it runs to its end, also when no handle is left and across scenes, unless abort() ends it. Given up is one
// that moves less than 1,000 bytes in 20 seconds, or whose answer is longer than the limit. Redirects are followed, to
// http and https only.
#pragma once

#include "engine/base/Bytes.h"
#include "engine/base/OrderedMap.h"

namespace engine {

struct WebTransfer;

class WebRequest {
public:
    // Gets the received bytes in place of bytes() and text(). Returning false stops the transfer.
    using ChunkReader = std::function<bool(std::span<const uint8_t>)>;

    explicit WebRequest(std::shared_ptr<WebTransfer> transfer) : transfer_(std::move(transfer)) {}

    // Before sending. Any method may have a body; fields become a form and keep their order.
    WebRequest& header(std::string name, std::string value);
    WebRequest& body(Bytes bytes, std::string contentType);
    WebRequest& body(std::string_view text, std::string contentType);
    WebRequest& field(std::string name, std::string value);
    WebRequest& onChunk(ChunkReader reader, int mostBytesAtOnce = 16 * 1024);
    void hold(bool isHeld);              // while it is, the reader gets nothing, and the server has to wait
    WebRequest& limit(size_t mostBytes); // of the answer; at first 1 MB. A reader of chunks has none.
    WebRequest& send();
    // For a function that answers in place of the network: the same, which goes there.
    WebRequest forNetwork() const;

    // From any thread. On the main thread it also moves transfers on, so that a caller who sleeps and asks
    // gets an answer without frames. All that follows is complete once it is true.
    bool done() const;
    bool keepWaiting() const;
    // Ends it as a connection error; `done` follows. What has arrived stays readable.
    void abort();

    int status() const;             // 0 as long as there is none
    bool isConnectionError() const; // no complete answer came
    bool isHttpError() const;       // status 400 and above
    std::string errorText() const;  // of both kinds; the body is kept
    std::string text() const;
    const Bytes& bytes() const;
    std::string header(std::string_view name) const; // case doesn't matter; empty when missing
    const OrderedMap<std::string, std::string>& headers() const;

    double progress() const; // of the answer, 0 to 1; 0 while its length isn't known
    int64_t bytesUp() const;
    int64_t bytesDown() const;

    // What was asked.
    const std::string& url() const;
    const std::string& method() const;
    std::string sentText() const;
    std::string sentHeader(std::string_view name) const;

    friend bool operator==(const WebRequest&, const WebRequest&) = default;

private:
    std::shared_ptr<WebTransfer> transfer_;
};

}
