/*
 * Checks with a clock set by hand that an answer is held back for the told 3 seconds, while the
 * request itself leaves at once.
 */
#include "tools/runs/WebDelay.h"
#include "engine/base/Stopwatch.h"
#include "engine/libs/Web.h"
#include "tests/support/WebServer.h"

#include <gtest/gtest.h>

namespace game {

TEST(WebDelayTest, anAnswerTakesAsLongAsItIsToldHoweverSlowTheMachineIs) {
    // Static, so that the clock can read it without a capture.
    static double now;
    now = 0;
    Stopwatch::setClock([] { return now; });
    std::atomic<int> arrived = 0;
    engine::WebServer server([&](const engine::WebServer::Request& request) {
        ++arrived;
        return engine::WebServer::answer(404, std::string(2'000'000, 'x') + request.body, "X-Kind: echo\r\n");
    });
    WebDelay::set([] { return 3.; });
    // The limit just holds the answer: 2,000,000 letters and the 2 of "hi" that the server sends
    // back.
    WebRequest request = Web::put(server.url(), {'h', 'i'}, "text/plain").limit(2'000'002).send(),
               nobody = Web::get("http://127.0.0.1:1").send();
    EXPECT_EQ(arrived, 1) << "a phone that is put away now has sent it";
    now = 2.9;
    Web::poll();
    EXPECT_FALSE(request.done() || nobody.done());
    now = 3;
    Web::poll();
    EXPECT_TRUE(request.done() && nobody.done());
    EXPECT_EQ(request.status(), 404);
    EXPECT_EQ(request.header("X-Kind"), "echo");
    EXPECT_EQ(request.text().substr(2'000'000), "hi");
    // A failed connection is held back for the same 3 seconds as an answer.
    EXPECT_TRUE(nobody.isConnectionError());
    Web::stop(0);
    Stopwatch::setClock(nullptr);
}

}
