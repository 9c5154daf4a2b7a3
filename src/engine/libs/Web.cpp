/*
 * Carries out requests through curl's multi interface, and answers files, test replies and offline
 * requests without it. A sent transfer goes to the one Client, which keeps it among its network
 * exchanges or in a local list. Each round of moveNetwork() lets curl work, and curl's callbacks
 * write what arrives into the shared WebTransfer. Local ones go through the same begin, add and
 * take calls, so a reader sees no difference. Both ways end in finish(), which sets the flag that
 * callers wait for.
 */
#include "engine/libs/Web.h"

#include "engine/base/Guard.h"
#include "engine/base/Stopwatch.h"
#include "engine/base/Text.h"
#include "engine/libs/WebTransfer.h"

#include <curl/curl.h>
#include <thread>

namespace engine {

namespace {

// end() compares the address of `aborted`, not its letters, so callers have to pass this very
// constant.
constexpr const char *aborted = "Request aborted", *tooLong = "The answer is too long",
                     *tooSlow = "The server has fallen silent";
constexpr double silenceLimit = 20;         // seconds
constexpr int64_t leastBytes = 1000;        // within them
// Looked at before a piece is taken: with full pieces of 16,384 bytes, 16 of them reach 262,144
// and the 17th waits.
constexpr size_t mostForReader = 256 << 10; // bytes in a frame; the rest waits for the next one

// One transfer within curl.
class Exchange {
public:
    // The options are set before curl gets the handle, so that it never starts on a half-prepared
    // request.
    Exchange(CURLM* multi, std::shared_ptr<WebTransfer> transfer)
        : transfer(std::move(transfer)), multi_(multi), easy_(curl_easy_init()) {
        setUp();
        curl_multi_add_handle(multi_, easy_);
    }
    // curl holds pointers to this object and to its transfer, so it must stay at its address.
    Exchange(const Exchange&) = delete;
    ~Exchange() {
        // The order matters: curl has to let go of the handle before it is freed, and the header
        // list, which curl doesn't copy, must outlast the handle.
        curl_multi_remove_handle(multi_, easy_);
        curl_easy_cleanup(easy_);
        curl_slist_free_all(headers_);
    }

    bool is(CURL* easy) const { return easy == easy_; }

    // A frame is one call of moveNetwork(), so each round in wait() and stop() grants a new
    // allowance too. The count is cleared first because curl may hand over the waiting bytes
    // within curl_easy_pause(). During a hold isPaused is left as it is, and the transfer goes on
    // in the first round after the hold.
    void startFrame() {
        transfer->takenInFrame = 0;
        if (!transfer->isHeld && std::exchange(transfer->isPaused, false))
            curl_easy_pause(easy_, CURLPAUSE_CONT);
    }

    // Nearly nothing has moved for a while.
    bool isStuck() {
        // Sending and receiving both count. The mark moves only after 1,000 bytes: 400 bytes at 10
        // seconds and 500 more at 19 don't restart the watch, so the transfer is given up after
        // 20.
        int64_t now = transfer->up + transfer->down;
        if (now - moved_ >= leastBytes) {
            moved_ = now;
            sinceMoved_.restart();
        }
        return sinceMoved_.seconds() > silenceLimit;
    }

    const std::shared_ptr<WebTransfer> transfer;

private:
    // curl_easy_setopt() takes variable arguments and converts nothing, so numbers must be passed
    // as exactly long or curl_off_t, as the option demands.
    template<class T> void set(CURLoption option, T value) { curl_easy_setopt(easy_, option, value); }

    void setUp() {
        WebTransfer& t = *transfer;
        set(CURLOPT_URL, t.url.c_str());
        set(CURLOPT_PROTOCOLS_STR, "http,https");
        set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
        set(CURLOPT_FOLLOWLOCATION, 1L);
        set(CURLOPT_MAXREDIRS, 10L);
        set(CURLOPT_NOSIGNAL, 1L);
        // Later versions send all calls over one connection, and ending one that is stuck doesn't close it.
        set(CURLOPT_HTTP_VERSION, static_cast<long>(CURL_HTTP_VERSION_1_1));
        set(CURLOPT_BUFFERSIZE, static_cast<long>(t.mostBytesAtOnce));

        // A reader may ask for a part of a file, which isn't a part of the packed one.
        if (!t.reader) set(CURLOPT_ACCEPT_ENCODING, "");

        // A POST or PUT without bytes still has a body, of length 0. Other methods have one only
        // when there are bytes.
        bool hasBody = !t.body.empty() || t.method == "POST" || t.method == "PUT";
        if (hasBody) {
            set(CURLOPT_POST, 1L);
            set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(t.body.size()));
            set(CURLOPT_READFUNCTION, giveBody);
            set(CURLOPT_READDATA, this);
            set(CURLOPT_SEEKFUNCTION, beginBodyAnew);
            set(CURLOPT_SEEKDATA, this);
        }
        // With nothing to rewind, curl could repeat the request without asking the seek function.
        // It repeats only over a connection that was used before, which a fresh one rules out.
        if (hasBody && t.body.empty()) set(CURLOPT_FRESH_CONNECT, 1L); // else see beginBodyAnew()
        // A plain POST turns into a GET when it is redirected; a method set by hand would stay.
        if (t.method == "HEAD")
            set(CURLOPT_NOBODY, 1L);
        else if (t.method != (hasBody ? "POST" : "GET"))
            set(CURLOPT_CUSTOMREQUEST, t.method.c_str());

        if (!t.contentType.empty()) addHeader("Content-Type", t.contentType);
        headers_ = curl_slist_append(headers_, "Expect:"); // no pause before a large body
        for (auto& [name, value] : t.headers) addHeader(name, value);
        set(CURLOPT_HTTPHEADER, headers_);

        set(CURLOPT_WRITEFUNCTION, takeBody);
        set(CURLOPT_WRITEDATA, &t);
        set(CURLOPT_HEADERFUNCTION, takeHeader);
        set(CURLOPT_HEADERDATA, &t);
        set(CURLOPT_XFERINFOFUNCTION, takeCounts);
        set(CURLOPT_XFERINFODATA, &t);
        set(CURLOPT_NOPROGRESS, 0L);
    }

    // curl takes "Name:" without a value as an order to leave the header out; "Name;" sends it
    // empty.
    void addHeader(const std::string& name, const std::string& value) {
        headers_ = curl_slist_append(headers_, (value.empty() ? name + ";" : name + ": " + value).c_str());
    }

    // Goes on from given_: a body of 40,000 bytes with room for 16,384 leaves in pieces of 16,384,
    // 16,384 and 7,232.
    static size_t giveBody(char* buffer, size_t, size_t most, void* exchange) {
        auto& self = *static_cast<Exchange*>(exchange);
        auto& body = self.transfer->body;
        size_t size = std::min(most, body.size() - self.given_);
        std::copy_n(body.begin() + int64_t(self.given_), size, buffer);
        self.given_ += size;
        return size;
    }

    // For a redirect. When no answer comes over a connection that was used before, curl would send all again by itself, though it
    // may have arrived.
    static int beginBodyAnew(void* exchange, curl_off_t, int) {
        auto& self = *static_cast<Exchange*>(exchange);
        // A status shows that an answer has come, so this is a redirect. With 0 the refusal ends
        // the transfer with an error rather than sending twice.
        if (!self.transfer->status) return CURL_SEEKFUNC_FAIL;
        self.given_ = 0;
        return CURL_SEEKFUNC_OK;
    }

    static size_t takeBody(char* data, size_t, size_t size, void* transfer) {
        auto& t = *static_cast<WebTransfer*>(transfer);
        // After a pause curl keeps these bytes and offers them again, so they aren't counted yet.
        // Without a reader nothing pauses.
        t.isPaused = t.reader && (t.isHeld || t.takenInFrame >= mostForReader);
        if (t.isPaused) return CURL_WRITEFUNC_PAUSE;
        t.takenInFrame += size;
        // Any count other than the offered one makes curl stop with CURLE_WRITE_ERROR, which
        // moveNetwork() looks for.
        return t.take({reinterpret_cast<const uint8_t*>(data), size}) ? size : 0;
    }

    // Gets one line at a time, also those of redirects, where each new status line calls begin()
    // again.
    static size_t takeHeader(char* data, size_t, size_t size, void* transfer) {
        auto& t = *static_cast<WebTransfer*>(transfer);
        std::string line = Text::trim({data, size});
        if (line.starts_with("HTTP/")) { // "HTTP/1.1 404 Not Found"
            // The example gives status 404 and the reason "Not Found". "HTTP/2 200" has only two
            // parts and leaves the reason empty.
            std::vector<std::string> parts = Text::split(line, " ");
            int status = parts.size() > 1 ? Text::parse<int>(parts[1]).value_or(0) : 0;
            parts.erase(parts.begin(), parts.begin() + std::min<size_t>(2, parts.size()));
            t.begin(status, Text::join(parts, " "));
        } else if (auto colon = line.find(':'); colon != line.npos) {
            t.add(line.substr(0, colon), Text::trim(line.substr(colon + 1)));
        }
        return size;
    }

    static int takeCounts(void* transfer, curl_off_t total, curl_off_t down, curl_off_t, curl_off_t up) {
        auto& t = *static_cast<WebTransfer*>(transfer);
        // The total is 0 while curl doesn't know the length; progress() relies on that.
        t.total = total, t.down = down, t.up = up;
        return 0;
    }

    CURLM* multi_;
    CURL* easy_;
    curl_slist* headers_ = nullptr;
    size_t given_ = 0; // of the body
    int64_t moved_ = 0;
    Stopwatch sinceMoved_;
};

// The flag comes last, because whoever sees it set goes on to read the error and the answer.
void finish(WebTransfer& transfer, std::string error) {
    transfer.error = std::move(error);
    transfer.isDone = true;
}

// All that is under way. It belongs to the thread that made the first request.
class Client {
public:
    std::function<WebAnswer(const WebRequest&)> answer;
    bool isAskedAtOnce = false, isOnline = true;

    Client() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        multi_ = curl_multi_init();
    }
    ~Client() {
        // The exchanges take themselves out of multi_, so they have to go while it still exists.
        exchanges_.clear();
        curl_multi_cleanup(multi_);
    }

    // An offline request joins the local list, where finishLocal() finds nobody to answer and
    // reports a connection error. A file or a test's answer works offline too.
    void send(const std::shared_ptr<WebTransfer>& transfer) {
        if (isAskedAtOnce && isAnswered(*transfer))
            finishLocal(transfer);
        else if (transfer->isFile || isAnswered(*transfer) || !isOnline)
            local_.push_back(transfer);
        else
            exchanges_.push_back(std::make_unique<Exchange>(multi_, transfer));
    }

    void poll() {
        moveNetwork();
        // The list is emptied before the loop, so a transfer that is put back with
        // WebAnswer::later waits for the next poll rather than being asked again in this one.
        for (auto& transfer : std::exchange(local_, {})) finishLocal(transfer);
    }

    void wait(double seconds) {
        using Clock = std::chrono::steady_clock;
        auto end = Clock::now() + std::chrono::duration<double>(seconds);
        // One exchange that ends changes the number and so ends the wait. Local transfers aren't
        // counted.
        for (size_t awaited = exchanges_.size();
             awaited && exchanges_.size() == awaited && Clock::now() < end;) {
            curl_multi_poll(multi_, nullptr, 0, 1 + int(seconds * 1000), nullptr);
            moveNetwork();
        }
    }

    void moveOn(WebTransfer& transfer) {
        if (std::this_thread::get_id() != thread_) return;
        moveNetwork();
        auto place =
            std::find_if(local_.begin(), local_.end(), [&](auto& t) { return t.get() == &transfer; });
        if (place == local_.end()) return;
        // Who asks for the second time within a frame is waiting without frames.
        if (!std::exchange(transfer.wasAsked, true)) return;
        // This copy keeps the transfer alive after it leaves the list. It leaves first because
        // finishLocal() may add it again.
        auto kept = *place;
        local_.erase(place);
        finishLocal(kept);
    }

    void stop(double patience) {
        auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(patience);
        // The network is moved once before the clock is looked at, so even with no patience a
        // finished answer is still taken in.
        for (moveNetwork(); !exchanges_.empty() && std::chrono::steady_clock::now() < end; moveNetwork()) {
            curl_multi_poll(multi_, nullptr, 0, 10, nullptr);
        }
        for (auto& exchange : std::exchange(exchanges_, {})) finish(*exchange->transfer, aborted);
        for (auto& transfer : std::exchange(local_, {})) finish(*transfer, aborted);
        // The next use starts with the network again; isAskedAtOnce may stay, since it means
        // nothing without a function.
        answer = nullptr;
        isOnline = true;
    }

private:
    void moveNetwork() {
        // Readers run inside curl, which must not be entered again from there; a done() in a
        // reader therefore returns without moving anything.
        if (std::exchange(isMoving_, true)) return; // asked by a reader of chunks
        for (auto& exchange : exchanges_) exchange->startFrame();
        int running = 0;
        curl_multi_perform(multi_, &running);
        while (CURLMsg* message = curl_multi_info_read(multi_, &running)) {
            // Both values are copied first, since the message doesn't outlive the handle that
            // end() removes.
            CURLcode code = message->data.result;
            CURL* easy = message->easy_handle;
            bool isRefused = code == CURLE_WRITE_ERROR; // by the one who takes the answer
            end([&](Exchange& e) { return e.is(easy); }, code == CURLE_OK ? ""
                                                         : isRefused      ? aborted
                                                                          : curl_easy_strerror(code));
        }
        // Each call ends one exchange and searches anew, as erasing spoils the iterators. Finished
        // transfers were handled above, so an abort that comes too late doesn't spoil a complete
        // answer.
        while (end([](Exchange& e) { return e.transfer->isAborted.load(); }, aborted)) {
        }
        while (end([](Exchange& e) { return e.isStuck(); }, tooSlow)) {
        }
        isMoving_ = false;
    }

    bool isAnswered(const WebTransfer& transfer) const {
        // A request made by forNetwork() is left out, or a function that passes its question on
        // would be asked it again without end.
        return answer && !transfer.isFile && !transfer.isForNetwork;
    }

    template<class Test> bool end(Test test, const char* error) {
        auto place = std::find_if(exchanges_.begin(), exchanges_.end(), [&](auto& e) { return test(*e); });
        if (place == exchanges_.end()) return false;
        // The transfer is held beyond its exchange. That one is erased first, so no callback can
        // write to the transfer once it counts as done.
        auto transfer = (*place)->transfer;
        exchanges_.erase(place);
        finish(*transfer, error == aborted && transfer->isTooLong ? tooLong : error);
        return true;
    }

    void finishLocal(const std::shared_ptr<WebTransfer>& transfer) {
        if (transfer->isAborted) return finish(*transfer, aborted);
        // Status 0 remains when neither a file nor a function supplies an answer.
        WebAnswer reply{.status = 0};
        if (transfer->isFile)
            reply = read(transfer->url);
        else if (isAnswered(*transfer))
            guarded([&] { reply = answer(WebRequest(transfer)); });
        if (reply.status == WebAnswer::later) return local_.push_back(transfer);
        if (reply.status == 0) return finish(*transfer, "Cannot connect to destination host");

        transfer->begin(reply.status, "");
        for (auto& [name, value] : reply.headers) transfer->add(name, value);
        transfer->total = static_cast<int64_t>(reply.body.size());
        std::span body(reinterpret_cast<const uint8_t*>(reply.body.data()), reply.body.size());
        // Cuts the body as the network would: 40,000 bytes at 16,384 each give three pieces. The
        // size must be above 0, or the rest would never shrink. An empty body skips the loop and
        // still succeeds.
        while (!body.empty()) {
            auto chunk = body.first(std::min<size_t>(body.size(), transfer->mostBytesAtOnce));
            body = body.subspan(chunk.size());
            transfer->down += chunk.size();
            if (!transfer->take(chunk)) return finish(*transfer, transfer->isTooLong ? tooLong : aborted);
        }
        finish(*transfer, "");
    }

    static WebAnswer read(const std::string& path) {
        std::ifstream file(path, std::ios::binary);
        // A file that can't be opened is an HTTP error, not a connection error. Otherwise the
        // status is the 200 that WebAnswer starts with.
        if (!file) return {.status = 404};
        return {.body = std::string(std::istreambuf_iterator<char>(file), {})};
    }

    const std::thread::id thread_ = std::this_thread::get_id();
    CURLM* multi_ = nullptr;
    std::vector<std::unique_ptr<Exchange>> exchanges_;
    std::vector<std::shared_ptr<WebTransfer>> local_; // files, and what a test or nobody answers
    bool isMoving_ = false;
};

Client& client() {
    // Made by the first call, on whichever thread that is, and thread_ remembers it.
    static Client client;
    return client;
}

}

void WebTransfer::send(const std::shared_ptr<WebTransfer>& transfer) {
    // Fields replace a body set earlier, and its content type. "a b" with the value "1&2" becomes
    // "a%20b=1%262".
    if (!transfer->fields.empty()) {
        std::vector<std::string> pairs;
        for (auto& [name, value] : transfer->fields)
            pairs.push_back(Web::escape(name) + "=" + Web::escape(value));
        std::string form = Text::join(pairs, "&");
        transfer->body.assign(form.begin(), form.end());
        transfer->contentType = "application/x-www-form-urlencoded";
    }
    client().send(transfer);
}

bool WebTransfer::moveOn(WebTransfer& transfer) {
    // A transfer that is done or unsent is in no list, so the client isn't troubled.
    if (!transfer.isDone && transfer.isSent) client().moveOn(transfer);
    return transfer.isDone;
}

std::string Web::escape(std::string_view text) {
    constexpr std::string_view plain = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789-._~";
    constexpr char digits[] = "0123456789ABCDEF";
    std::string result;
    for (char c : text) {
        // Without the unsigned type, bytes above 127 could be negative and miss the digits. "ä" in
        // UTF-8 is C3 A4 and becomes "%C3%A4".
        auto code = static_cast<unsigned char>(c);
        if (plain.find(c) != plain.npos)
            result += c;
        else
            result += {'%', digits[code >> 4], digits[code & 15]};
    }
    return result;
}

WebRequest Web::get(std::string url) { return request("GET", std::move(url)); }

WebRequest Web::put(std::string url, Bytes bytes, std::string contentType) {
    return request("PUT", std::move(url)).body(std::move(bytes), std::move(contentType));
}

WebRequest Web::request(std::string method, std::string url) {
    auto transfer = std::make_shared<WebTransfer>();
    transfer->method = std::move(method);
    transfer->url = std::move(url);
    return WebRequest(transfer);
}

WebRequest Web::file(std::string path) {
    auto transfer = std::make_shared<WebTransfer>();
    transfer->url = std::move(path);
    transfer->isFile = true;
    return WebRequest(transfer);
}

void Web::answer(std::function<WebAnswer(const WebRequest&)> function, bool isAskedAtOnce) {
    client().answer = std::move(function);
    client().isAskedAtOnce = isAskedAtOnce;
}
void Web::setOnline(bool online) { client().isOnline = online; }
bool Web::isOnline() { return client().isOnline; }
void Web::poll() { client().poll(); }
void Web::wait(double seconds) { client().wait(seconds); }
void Web::stop(double patience) { client().stop(patience); }

}
