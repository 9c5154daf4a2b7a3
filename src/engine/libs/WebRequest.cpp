/*
 * Fills in a question, sends it and reads the answer, all on one WebTransfer that copies of a
 * request share. The setters belong before send(), which hands the transfer over; from then on the
 * getters show whatever has arrived, and it is complete only when done() is true.
 */
#include "engine/libs/WebRequest.h"

#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "engine/libs/WebTransfer.h"

namespace engine {

namespace {

// A template because sent and received headers are kept in different containers. The first match
// wins, and "content-type" finds "Content-Type".
template<class Headers> std::string valueOf(const Headers& headers, std::string_view name) {
    for (auto& [key, value] : headers) {
        if (Text::lower(key) == Text::lower(name)) return value;
    }
    return {};
}

std::string textOf(const Bytes& bytes) { return {bytes.begin(), bytes.end()}; }

}

WebRequest& WebRequest::header(std::string name, std::string value) {
    // A line break would end the header early and turn the rest into another one.
    if ((name + value).find_first_of("\r\n") != std::string::npos)
        throw Error("a header must be one line: " + name);
    transfer_->headers.emplace_back(std::move(name), std::move(value));
    return *this;
}

WebRequest& WebRequest::body(Bytes bytes, std::string contentType) {
    transfer_->body = std::move(bytes);
    transfer_->contentType = std::move(contentType);
    return *this;
}

WebRequest& WebRequest::body(std::string_view text, std::string contentType) {
    return body(Bytes(text.begin(), text.end()), std::move(contentType));
}

WebRequest& WebRequest::field(std::string name, std::string value) {
    transfer_->fields.emplace_back(std::move(name), std::move(value));
    return *this;
}

WebRequest& WebRequest::onChunk(ChunkReader reader, int mostBytesAtOnce) {
    transfer_->reader = std::move(reader);
    transfer_->mostBytesAtOnce = mostBytesAtOnce;
    return *this;
}

// Works during a transfer too: the reader's next piece is paused, and a later round resumes it
// after the hold.
void WebRequest::hold(bool isHeld) { transfer_->isHeld = isHeld; }

WebRequest& WebRequest::limit(size_t mostBytes) {
    transfer_->mostBytes = mostBytes;
    return *this;
}

WebRequest& WebRequest::send() {
    // Only the first call sends; later ones change nothing.
    if (!std::exchange(transfer_->isSent, true)) WebTransfer::send(transfer_);
    return *this;
}

WebRequest WebRequest::forNetwork() const {
    auto own = std::make_shared<WebTransfer>();
    // Copies only the WebQuestion part, so the answer and the error start out fresh.
    static_cast<WebQuestion&>(*own) = *transfer_;
    // Without the reader the bytes are gathered for the function that asks, instead of going to
    // the original's reader.
    own->reader = nullptr;
    own->mostBytes = std::numeric_limits<size_t>::max(); // who has asked looks at that
    own->isForNetwork = true;
    return WebRequest(own);
}

bool WebRequest::done() const { return WebTransfer::moveOn(*transfer_); }
// Unlike done() it moves nothing on, so it relies on frames. An unsent request would never end,
// hence the error.
bool WebRequest::keepWaiting() const {
    if (!transfer_->isSent) throw Error("waiting for a request that wasn't sent");
    return !transfer_->isDone;
}
// Only leaves a mark; the thread that moves the transfers ends it in its next round.
void WebRequest::abort() { transfer_->isAborted = true; }

int WebRequest::status() const { return transfer_->status; }
// Also false while the request is under way, since the error is set at the end.
bool WebRequest::isConnectionError() const { return !transfer_->error.empty(); }
bool WebRequest::isHttpError() const { return transfer_->status >= 400; }
std::string WebRequest::errorText() const {
    // Comes first because a transfer that broke off may already have a status, even 200.
    if (isConnectionError()) return transfer_->error;
    // Trimming removes the space that an empty reason leaves: "404 " becomes "404".
    return isHttpError() ? Text::trim(std::to_string(status()) + " " + transfer_->reason) : "";
}
std::string WebRequest::text() const { return textOf(transfer_->bytes); }
const Bytes& WebRequest::bytes() const { return transfer_->bytes; }
std::string WebRequest::header(std::string_view name) const { return valueOf(transfer_->received, name); }
const OrderedMap<std::string, std::string>& WebRequest::headers() const { return transfer_->received; }

double WebRequest::progress() const {
    // Also 1 after a failure, since it tells that nothing more will come. Before that, 250 of
    // 1,000 bytes give 0.25.
    if (transfer_->isDone) return 1;
    return transfer_->total > 0 ? static_cast<double>(transfer_->down) / transfer_->total : 0;
}
int64_t WebRequest::bytesUp() const { return transfer_->up; }
int64_t WebRequest::bytesDown() const { return transfer_->down; }

const std::string& WebRequest::url() const { return transfer_->url; }
const std::string& WebRequest::method() const { return transfer_->method; }
std::string WebRequest::sentText() const { return textOf(transfer_->body); }
std::string WebRequest::sentHeader(std::string_view name) const { return valueOf(transfer_->headers, name); }

}
