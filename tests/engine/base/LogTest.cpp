#include "engine/base/Log.h"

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
    EXPECT_EQ(written(all), "info: a\nwarning: Board: b\nerror: c\nexception: d\n");
    Log::setFilter(Log::Level::Warning);
    EXPECT_EQ(written(all), "warning: Board: b\nerror: c\nexception: d\n");
    Log::setFilter(Log::Level::Error);
    EXPECT_EQ(written(all), "error: c\nexception: d\n");
    Log::setFilter(Log::Level::Exception);
    for (auto level : {Log::Level::Error, Log::Level::Exception}) Log::setStack(level, true);
}

[[gnu::noinline]] Error made() { return Error("late"); }

TEST(Log, tellsWhereAnErrorCameFrom) {
    Error error = made();
    EXPECT_NE(written([&] { Log::exception(error); }).find("engine::made"), std::string::npos);
    EXPECT_NE(written([] { Log::error("here"); }).find("tellsWhereAnErrorCameFrom"), std::string::npos);
}

}
