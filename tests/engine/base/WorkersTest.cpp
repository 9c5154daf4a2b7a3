#include "engine/base/Workers.h"

#include <gtest/gtest.h>
#include <thread>

namespace engine {

struct WorkersTest : testing::Test {
    ~WorkersTest() { Workers::stop(); }
    std::string told;
    void add(const JobResult<int>& number) { told += std::to_string(*number); }

    // As frames pass, until something was told.
    void deliverUntilTold() {
        for (int i = 0; i < 5000 && told.empty(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Workers::deliver();
        }
    }
};

TEST_F(WorkersTest, withoutThreadsAnswersComeInTheNextFrameInOrder) {
    Workers::run([] { return 1; }, {this, &WorkersTest::add});
    Workers::run([] { return 2; },
                 [&](const JobResult<int>& n) {
                     add(n);
                     Workers::run([] { return 4; }, {this, &WorkersTest::add}); // a frame later
                 });
    Job third = Workers::run([] { return 3; }, {this, &WorkersTest::add});
    EXPECT_EQ(told, "");
    EXPECT_TRUE(third.keepWaiting());
    Workers::deliver();
    EXPECT_EQ(told, "123");
    EXPECT_FALSE(third.keepWaiting());
    Workers::deliver();
    EXPECT_EQ(told, "1234");
}

TEST_F(WorkersTest, errorsArriveWithTheAnswer) {
    for (int threads : {0, 2}) {
        told.clear();
        Workers::start(threads);
        Workers::run([]() -> int { throw std::runtime_error("no luck"); },
                     [&](const JobResult<int>& result) {
                         told = result.error()->what();
                         EXPECT_THROW(result.value(), std::runtime_error);
                     });
        deliverUntilTold();
        EXPECT_EQ(told, "no luck");
    }
}

TEST_F(WorkersTest, jobsRunBesideTheMainThread) {
    Workers::start(3);
    auto main = std::this_thread::get_id();
    int done = 0, sum = 0;
    for (int i = 0; i < 100; ++i) {
        auto number = std::make_unique<int>(i); // jobs may own what can't be copied
        Workers::run(
            [main, number = std::move(number)] {
                EXPECT_NE(std::this_thread::get_id(), main);
                return *number;
            },
            [&](const JobResult<int>& n) {
                EXPECT_EQ(std::this_thread::get_id(), main);
                sum += *n;
                if (++done == 100) told = "all";
            });
    }
    deliverUntilTold();
    EXPECT_EQ(sum, 4950);
}

TEST_F(WorkersTest, aCancelledJobEndsWithoutAnAnswer) {
    Workers::start(1);
    Job endless = Workers::run(
        [](std::stop_token stop) {
            while (!stop.stop_requested()) std::this_thread::yield();
        },
        [&] { told = "wrong"; });
    Workers::run([] {}, [&] { told = "next"; });
    endless.cancel();
    deliverUntilTold();
    EXPECT_EQ(told, "next");

    Workers::run([](std::stop_token stop) {
        while (!stop.stop_requested()) std::this_thread::yield();
    });
    Job never = Workers::run([] {}, [&] { told = "wrong"; });
    Workers::stop(); // ends both
    Workers::deliver();
    EXPECT_FALSE(never.keepWaiting());
    EXPECT_EQ(told, "next");
}

TEST_F(WorkersTest, sharesThePartsOfAJob) {
    for (int threads : {0, 3}) {
        Workers::start(threads);
        Workers::run([threads](std::stop_token stop) { // takes one of the threads for good
            while (threads && !stop.stop_requested()) std::this_thread::yield();
        });
        for (int count : {0, 1, 200}) {
            std::vector<int> done(size_t(count), 0);
            std::atomic<bool> isHelped = threads == 0 || count < 2;
            Workers::share(count, [&](int part) {
                if (Workers::isMainThread()) {
                    while (!isHelped) std::this_thread::yield();
                } else {
                    isHelped = true;
                    std::this_thread::sleep_for(std::chrono::milliseconds(5)); // it is waited for
                }
                done[size_t(part)]++;
            });
            EXPECT_EQ(std::ranges::count(done, 1), count) << threads << " threads";
        }
    }
}

}
