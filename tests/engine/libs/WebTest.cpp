#include "engine/libs/Web.h"

#include "engine/base/Error.h"
#include "engine/base/Stopwatch.h"
#include "tests/support/WebServer.h"

#include <arpa/inet.h>
#include <filesystem>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

namespace engine {

// Answers with what it was asked, or as the path wants it.
std::string reply(const WebServer::Request& request) {
    // Looks anywhere in the request line. A path that matches none of these, such as /there, ends
    // at the echo below.
    auto has = [&](const char* path) { return request.line.find(path) != std::string::npos; };
    if (has("/missing")) return WebServer::answer(404, "nothing here");
    if (has("/moved")) return WebServer::answer(302, "", "Location: /there\r\nX-Step: 1\r\n");
    // Leads out of the web to a file on this machine, which must not be followed.
    if (has("/outside")) return WebServer::answer(302, "", "Location: file:///etc/hostname\r\n");
    if (has("/large")) return WebServer::answer(200, std::string(1000000, 'x'));
    // Sends nine million bytes but announces a thousand million, so the client can't count on an
    // end.
    if (has("/endless")) return WebServer::answer(200, std::string(9'000'000, 'x'), "", 1'000'000'000);
    // Announces 100 bytes and sends 5, so the transfer stands still at 5 / 100 = 0.05.
    if (has("/stuck")) return WebServer::answer(200, "begin", "", 100);
    // Since the connection stays open, only Content-Length tells the client where the answer ends.
    if (has("/kept")) return "HTTP/1.1 200 Words\r\nConnection: keep-alive\r\nContent-Length: 2\r\n\r\nok";
    if (has("/lost")) return WebServer::cut;
    // Unlike 302, a 307 asks for the same method and body again at the new address.
    if (has("/elsewhere")) return WebServer::answer(307, "", "Location: /there\r\n");
    // The answer is named as gzip only if the request offered to take it. Otherwise the packed
    // bytes arrive as they are and the comparison of the text fails.
    if (has("/packed")) // 1000 times the letter x
        return WebServer::answer(
            200,
            std::string("\x1f\x8b\x08\x00\x00\x00\x00\x00\x02\x03\xab\xa8\x18\x05\xa3\x60\x14\x0c\x77\x00\x00"
                        "\xe6\xc9\x41\x3b\xe8\x03\x00\x00",
                        29),
            request.headers.find("gzip") == std::string::npos ? "" : "Content-Encoding: gzip\r\n");
    // The bars let a test tell where a part stood: "|hi" can only match at the start of the body
    // or headers.
    return WebServer::answer(200, request.line + "|" + request.headers + "|" + request.body,
                             "X-Kind: echo\r\n");
}

struct WebTest : testing::Test {
    // Runs before the member server is destroyed, so transfers are ended while their server is
    // still there.
    ~WebTest() { Web::stop(0); }

    // Sleeps and asks, without frames.
    static const WebRequest& ended(const WebRequest& request) {
        // done() has to move the transfer by itself here. After 5000 rounds of at least a
        // millisecond it gives up, and the checks that follow fail instead of the test hanging.
        for (int i = 0; i < 5000 && !request.done(); ++i) usleep(1000);
        return request;
    }
    WebServer server{reply};
};

TEST_F(WebTest, sendsWhatItIsTold) {
    // Each request comes with the pieces its echo must contain. In the form, ä becomes its two
    // UTF-8 bytes %C3%A4, a space becomes %20, and the fields keep the order they were added in, z
    // before a. A POST without a body still has to state a length of 0.
    struct {
        WebRequest request;
        std::vector<const char*> parts;
    } cases[] = {
        {Web::get(server.url("/a?b=c")).header("Accept", "text/x").header("X-Empty", ""),
         {"GET /a?b=c HTTP/1.1|", "Accept: text/x\r\n", "X-Empty:\r\n"}},
        {Web::put(server.url(), {'h', 'i'}, "text/plain"),
         {"PUT / HTTP/1.1|", "Content-Type: text/plain\r\n", "|hi"}},
        {Web::request("POST", server.url()).field("z", "ä &=").field("a", ""),
         {"POST / ", "Content-Type: application/x-www-form-urlencoded\r\n", "|z=%C3%A4%20%26%3D&a="}},
        {Web::request("GET", server.url()).body("{}", "application/json"),
         {"GET / ", "application/json", "|{}"}},
        {Web::request("DELETE", server.url("/x")), {"DELETE /x "}},
        {Web::request("POST", server.url()), {"POST / ", "Content-Length: 0\r\n"}},
    };
    // Sends them all before waiting for any, so they are under way at the same time.
    for (auto& c : cases) c.request.send();
    for (auto& c : cases) {
        ended(c.request);
        std::string text = c.request.text();
        EXPECT_EQ(c.request.status(), 200);
        // The server writes X-Kind; the case of a header's name must not matter.
        EXPECT_EQ(c.request.header("x-kind"), "echo");
        EXPECT_EQ(c.request.errorText(), "");
        for (const char* part : c.parts) EXPECT_NE(text.find(part), text.npos) << part << " in " << text;
    }
    // A request that was never sent can't end, so waiting for it is refused.
    EXPECT_THROW(Web::get("").keepWaiting(), Error); // for ever
    // The line break would start a second header, C, so such a value is refused.
    EXPECT_THROW(Web::get("").header("A", "b\r\nC: d"), Error);
}

TEST_F(WebTest, tellsErrorsApart) {
    // A 404 is an answer like others: its text can be read and the connection counts as good.
    // "Words" is what the server writes behind the number.
    WebRequest missing = Web::get(server.url("/missing")).send();
    EXPECT_EQ(ended(missing).status(), 404);
    EXPECT_TRUE(missing.isHttpError());
    EXPECT_FALSE(missing.isConnectionError());
    EXPECT_EQ(missing.errorText(), "404 Words");
    EXPECT_EQ(missing.text(), "nothing here");

    // Nobody is expected to listen at port 1, and the others are not addresses of the web. Status
    // 0 means that no answer came.
    for (std::string url :
         {"http://127.0.0.1:1/", "file:///etc/hostname", "no address", "ftp://127.0.0.1/"}) {
        WebRequest request = Web::get(url).send();
        EXPECT_EQ(ended(request).status(), 0) << url;
        EXPECT_TRUE(request.isConnectionError()) << url;
        EXPECT_NE(request.errorText(), "") << url;
    }
}

TEST_F(WebTest, followsRedirectsWithinTheWeb) {
    WebRequest moved = Web::get(server.url("/moved")).send();
    EXPECT_EQ(ended(moved).status(), 200);
    EXPECT_EQ(moved.text().find("GET /there"), 0u);
    EXPECT_EQ(moved.header("X-Step"), ""); // headers are those of the last answer

    WebRequest outside = Web::get(server.url("/outside")).send();
    EXPECT_TRUE(ended(outside).isConnectionError());
    // An empty text shows that nothing of the file was handed over.
    EXPECT_EQ(outside.text(), "");
}

// Of what is sent nobody knows whether it has arrived when no answer comes.
TEST_F(WebTest, callsShareAConnectionAndNoneIsSentTwice) {
    // Collects the bodies in the order they reach the server, so one that is sent twice shows up
    // twice. It is declared before the server that writes to it and so outlives it.
    std::string arrived;
    WebServer counting([&](const WebServer::Request& request) {
        arrived += request.body;
        return reply(request);
    });
    auto send = [&](const char* path, const char* body) {
        WebRequest request = Web::put(counting.url(path), {}, "text/plain").body(body, "text/plain").send();
        return ended(request);
    };
    EXPECT_EQ(send("/kept", "1").text(), "ok");
    EXPECT_EQ(send("/kept", "2").text(), "ok");
    // Both calls to /kept used the connection that the first one opened.
    EXPECT_EQ(counting.connections, 1);
    EXPECT_TRUE(send("/lost", "3").isConnectionError());
    EXPECT_NE(send("/elsewhere", "4").text().find("PUT /there HTTP/1.1|"), std::string::npos);
    // 3 stands there once, as the lost call was not repeated. 4 stands there twice, first for
    // /elsewhere and then for /there, where the redirect led.
    EXPECT_EQ(arrived, "12344");
}

// Over HTTP/2 all would share one connection, also after it is dead. The offer stands in the first bytes of a secure one.
TEST_F(WebTest, aSecureServerIsNotOfferedASingleConnectionForAllCalls) {
    // The address keeps port 0, so the system picks a free one and getsockname() tells which.
    // Listening starts before the request is sent, so the connection can wait until the thread
    // accepts it.
    int listener = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    auto* plain = reinterpret_cast<sockaddr*>(&address);
    ASSERT_TRUE(bind(listener, plain, size) == 0 && listen(listener, 1) == 0 &&
                getsockname(listener, plain, &size) == 0);
    WebRequest request =
        Web::get("https://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/").send();
    std::string hello;
    // Takes the first bytes and hangs up, so the request fails and ended() returns. A failed
    // recv() gives -1, which max() turns into an empty text. The main thread reads hello only
    // after join().
    std::thread server([&] {
        int connection = accept(listener, nullptr, nullptr);
        hello.resize(4096);
        hello.resize(size_t(std::max<ssize_t>(0, recv(connection, hello.data(), hello.size(), 0))));
        close(connection);
    });
    ended(request);
    server.join();
    close(listener);
    EXPECT_NE(hello.find("http/1.1"), hello.npos);
    // In the secure greeting each protocol's name follows a byte with its length. Searching with
    // the 2 in front makes a chance match in random bytes less likely.
    EXPECT_EQ(hello.find("\x02h2"), hello.npos);
}

TEST_F(WebTest, aPackedAnswerIsAsLongAsItsText) {
    // The limit counts unpacked bytes: 1000 just pass, while a limit of 999 fails although the
    // packed answer is far shorter.
    EXPECT_EQ(ended(Web::get(server.url("/packed")).limit(1000).send()).text(), std::string(1000, 'x'));
    EXPECT_EQ(ended(Web::get(server.url("/packed")).limit(999).send()).errorText(), "The answer is too long");
}

TEST_F(WebTest, handsOutChunks) {
    size_t size = 0, largest = 0;
    // Has a name before onChunk() is called, because the function refers to it to read the
    // headers, which must be there before the first chunk.
    WebRequest large = Web::get(server.url("/large"));
    large
        .onChunk(
            [&](std::span<const uint8_t> chunk) {
                EXPECT_EQ(large.header("Content-Length"), "1000000");
                size += chunk.size();
                largest = std::max(largest, chunk.size());
                return true;
            },
            100000)
        .send();
    EXPECT_EQ(large.progress(), 0);
    EXPECT_EQ(ended(large).status(), 200);
    EXPECT_EQ(size, 1000000u);
    // The second argument of onChunk() is the largest size a chunk may have.
    EXPECT_LE(largest, 100000u);
    EXPECT_EQ(large.bytesDown(), 1000000);
    EXPECT_EQ(large.progress(), 1);
    // What was handed out in chunks is not kept a second time in the request.
    EXPECT_TRUE(large.bytes().empty());

    // Returning false and throwing must have the same effect: the transfer ends as a connection
    // error, the exception doesn't come out of done(), and no further chunk follows.
    for (bool throws : {false, true}) {
        int calls = 0;
        WebRequest stopped = Web::get(server.url("/large"));
        stopped
            .onChunk([&](std::span<const uint8_t>) {
                ++calls;
                return throws ? throw Error("the test's disk is full") : false;
            })
            .send();
        EXPECT_TRUE(ended(stopped).isConnectionError());
        EXPECT_EQ(calls, 1);
    }
}

TEST_F(WebTest, anAbortedTransferKeepsWhatCame) {
    WebRequest stuck = Web::get(server.url("/stuck")).send();
    // Waits for the five bytes of "begin", since aborting earlier would leave nothing to keep.
    for (int i = 0; i < 5000 && stuck.bytesDown() < 5; ++i) {
        usleep(1000);
        Web::poll();
    }
    EXPECT_EQ(stuck.progress(), 0.05);
    EXPECT_TRUE(stuck.keepWaiting());
    stuck.abort();
    EXPECT_TRUE(stuck.done());
    EXPECT_EQ(stuck.errorText(), "Request aborted");
    // Status and text that had arrived stay readable after the abort.
    EXPECT_EQ(stuck.status(), 200);
    EXPECT_EQ(stuck.text(), "begin");

    WebRequest left = Web::get(server.url("/stuck")).send();
    // This answer can't come to its end, so stop() has to end it, and the request must know that
    // without being asked done() first.
    Web::stop(0.05);
    EXPECT_TRUE(left.isConnectionError());
}

TEST_F(WebTest, aServerThatNeverComesToAnEndIsGivenUp) {
    // Static, so the clock's lambda can read it without a capture. The time stands still until the
    // test moves it, so no real seconds are spent on the patience of the client.
    static double now;
    now = 0;
    Stopwatch::setClock([] { return now; });
    WebRequest silent = Web::get(server.url("/stuck")).send();
    for (int i = 0; i < 10'000 && silent.bytesDown() == 0; i++) usleep(1000), silent.done();
    EXPECT_EQ(silent.bytesDown(), 5);
    // The last bytes came at 0. After 19 seconds the client still waits, after 21 it has given up.
    now = 19;
    EXPECT_FALSE(silent.done());
    now = 21;
    EXPECT_TRUE(silent.done()) << "five bytes are no progress";
    EXPECT_TRUE(silent.isConnectionError());

    // Without a limit of its own the request ends by the one built in, and holds 1 << 20 = 1048576
    // bytes at most.
    WebRequest endless = Web::get(server.url("/endless")).send();
    EXPECT_EQ(ended(endless).errorText(), "The answer is too long");
    EXPECT_LE(endless.bytes().size(), 1u << 20);
    // One byte less than the million that comes, and announced as such, is already too little.
    WebRequest longer = Web::get(server.url("/large")).limit(999'999).send();
    EXPECT_TRUE(ended(longer).isConnectionError());
    // The clock is shared by the whole program, so it is put back for the tests that follow.
    Stopwatch::setClock(nullptr);
}

TEST_F(WebTest, testsAnswerInTheNextFrame) {
    // The function takes the place of the network. Status 0 stands for a connection that failed.
    Web::answer([](const WebRequest& r) -> WebAnswer {
        if (r.url() == "none") return {.status = 0};
        return {
            .status = 201, .body = r.method() + r.sentText() + r.sentHeader("a"), .headers = {{"B", "2"}}};
    });
    WebRequest request = Web::request("POST", "x").body("body", "").header("A", "1").send();
    WebRequest none = Web::get("none").send();
    // Even a ready answer waits for the next poll, so a caller sees the request under way first,
    // as with a real server.
    EXPECT_FALSE(request.done());
    Web::poll();
    EXPECT_TRUE(request.done());
    EXPECT_EQ(request.status(), 201);
    // The parts are POST, body, 1 from the sent header and 2 from the answer's. Both headers are
    // asked for in another case than they were set.
    EXPECT_EQ(request.text() + request.header("b"), "POSTbody12");
    EXPECT_TRUE(none.isConnectionError());
    EXPECT_EQ(ended(Web::get("x").send()).text(), "GET"); // also without frames

    Web::answer(nullptr);
    // The server is still running; the request must fail because the program counts as offline.
    Web::setOnline(false);
    WebRequest offline = Web::get(server.url()).send();
    Web::poll();
    EXPECT_TRUE(offline.isConnectionError());
    EXPECT_EQ(offline.status(), 0);
}

TEST_F(WebTest, readsLocalFiles) {
    auto path = std::filesystem::temp_directory_path() / ("web" + std::to_string(getpid()));
    std::ofstream(path) << "content";
    EXPECT_EQ(ended(Web::file(path).send()).text(), "content");
    std::filesystem::remove(path);
    // A missing file looks like a missing page: an answer with status 404, not a connection error.
    EXPECT_EQ(ended(Web::file(path).send()).status(), 404);
}

}
