#include "engine/base/Log.h"

#include "engine/base/Calls.h"
#include "engine/base/Error.h"

#include <gtest/gtest.h>

namespace engine {

// What the job writes to the standard error output.
template<class Job> std::string written(Job job) {
    testing::internal::CaptureStderr();
    job();
    return testing::internal::GetCapturedStderr();
}

TEST(Log, writesOnlyWhatTheFilterLetsThrough) {
    auto all = [] {
        Log::info("a");
        Log::warning("b", "Board");
        Log::error("c");
        Log::exception(std::runtime_error("d"));
    };
    for (auto level : {Log::Level::Error, Log::Level::Exception}) Log::setStack(level, false);
    EXPECT_EQ(written(all), "info: a\nwarning: Board: b\nerror: c\nexception: std::runtime_error: d\n");
    Log::setFilter(Log::Level::Warning);
    EXPECT_EQ(written(all), "warning: Board: b\nerror: c\nexception: std::runtime_error: d\n");
    Log::setFilter(Log::Level::Error);
    EXPECT_EQ(written(all), "error: c\nexception: std::runtime_error: d\n");
    Log::setFilter(Log::Level::Exception);
    for (auto level : {Log::Level::Error, Log::Level::Exception}) Log::setStack(level, true);
}

[[gnu::noinline]] Error made() { return Error("late"); }

TEST(Log, tellsWhereAnErrorCameFrom) {
    Error error = made();
    EXPECT_NE(written([&] { Log::exception(error); }).find("engine::made"), std::string::npos);
    EXPECT_NE(written([] { Log::error("here"); }).find("tellsWhereAnErrorCameFrom"), std::string::npos);
}

TEST(Log, hasTheStackOfAnErrorAlsoWhereTheOutputHasNone) {
    std::string heard;
    Action<std::string, std::string, Log::Level> listener = [&](const std::string&, const std::string& stack,
                                                                Log::Level) { heard = stack; };
    Log::received.add(listener);
    Log::setStack(Log::Level::Exception, false);
    EXPECT_EQ(written([] { Log::exception(made()); }), "exception: Error: late\n");
    Log::setStack(Log::Level::Exception, true);
    Log::received.remove(listener);
    EXPECT_NE(Calls::names(heard).find("engine::made"), heard.npos) << heard;
}

TEST(Log, tellsItsListenersOnceEach) {
    std::string heard;
    Action<std::string, std::string, Log::Level> listener = [&](const std::string& text,
                                                                const std::string& stack, Log::Level level) {
        heard += text + (stack.empty() ? "" : "!") + std::to_string(static_cast<int>(level)) + " ";
        Log::info("again");
        if (text == "b") throw Error("listeners may fail");
    };
    Log::received.add(listener);
    std::string output = written([] {
        Log::info("a");
        Log::error("b");
        Log::info("c");
    });
    Log::received.remove(listener);
    EXPECT_EQ(heard, "a3 b!0 c3 ");
    EXPECT_NE(output.find("info: again"), output.npos);
    EXPECT_NE(output.find("exception: Error: listeners may fail"), output.npos);
}

}
