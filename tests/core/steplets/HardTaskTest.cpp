/*
 * Sends functions through HardTaskManager and checks what comes back to the main thread: a result
 * goes to its callback, an error goes to the log. Two tests start real workers that ask the main
 * thread for something through InGThreadInvoker, so they depend on the test either turning frames
 * or stopping the workers. The last test compares work done at once with work put off to the next
 * frame.
 */
#include "core/spare/InGThreadInvoker.h"
#include "core/spare/InGThreadReturner.h"
#include "core/steplets/HardTaskManager.h"
#include "engine/base/Log.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>
#include <thread>

namespace game {

struct HardTaskTest : testing::Test {
    TestEngine engine;
    std::string told;

    // As frames pass, until something was told.
    void framesUntilTold() {
        // The sleep gives real threads time to work. The bound makes a lost callback fail the test
        // after some five seconds instead of hanging it.
        for (int i = 0; i < 5000 && told.empty(); i++) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            engine.frames(1);
        }
    }
};

TEST_F(HardTaskTest, aFailureIsLoggedOnceAndCallsNobody) {
    int errors = 0, calls = 0;
    Action<std::string, std::string, Log::Level> count = [&](auto&, auto&, Log::Level level) {
        errors += level == Log::Level::Exception;
    };
    Log::received.add(count);
    HardTaskManager::runHardTask([]() -> int { throw Error("broken"); }, [&] { calls++; });
    HardTaskManager::runHardTask([] { throw Error("broken"); });
    HardTaskManager::runHardTask([] { return 5; }, [&](int result) { told += std::to_string(result); });
    engine.frames(3);
    // The listener refers to `errors` on this stack, so it has to go before the test returns.
    Log::received.remove(count);
    EXPECT_EQ(errors, 2);
    EXPECT_EQ(calls, 0);
    EXPECT_EQ(told, "5");
}

TEST_F(HardTaskTest, aWorkerCanAskTheMainThread) {
    Workers::start(2);
    auto main = std::this_thread::get_id();
    HardTaskManager::runHardTask(
        [main] {
            // This blocks the worker until the main thread turns a frame, which framesUntilTold()
            // does meanwhile.
            bool isThere = InGThreadInvoker::runInGThread([&] { return std::this_thread::get_id() == main; });
            try {
                InGThreadInvoker::runInGThread([] { throw Error("no"); });
            } catch (const Error& error) {
                return std::string(isThere ? "there, " : "elsewhere, ") + error.what();
            }
            return std::string();
        },
        [&](const std::string& result) { told = result; });
    framesUntilTold();
    EXPECT_EQ(told, "there, no");
}

TEST_F(HardTaskTest, theProgramCanEndWhileAWorkerWaitsForTheMainThread) {
    Workers::start(1);
    std::atomic<bool> isWaiting = false;
    HardTaskManager::runHardTask([&] {
        // Set before the blocking call, so that the main thread goes on to stop() when the worker
        // is at that call. No frame is turned in between; the test passes by stop() returning at
        // all.
        isWaiting = true;
        InGThreadInvoker::runInGThread([] {});
    });
    while (!isWaiting) std::this_thread::yield();
    Workers::stop();
}

TEST_F(HardTaskTest, putsWorkOffInOrder) {
    for (auto* name : {"a", "b"}) InGThreadReturner::addJumper([this, name] { told += name; });
    // Called on the main thread this runs at once, ahead of the two jumpers added earlier.
    InGThreadInvoker::runInGThreadAsync([this] { told += "now "; });
    EXPECT_EQ(told, "now ");
    engine.frames(1);
    EXPECT_EQ(told, "now ab");
}

}
