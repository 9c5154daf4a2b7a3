#include "engine/base/Error.h"
#include "engine/base/Calls.h"

#include <gtest/gtest.h>

namespace engine {

[[gnu::noinline]] void fallOver(int n) {
    if (n > 0) throw Error("fell over");
}

TEST(Error, knowsWhereItWasThrown) {
    try {
        fallOver(1);
        FAIL();
    } catch (const std::exception& e) {
        EXPECT_STREQ(e.what(), "fell over");
        std::string stack = Calls::names(dynamic_cast<const Error&>(e).stack());
        EXPECT_EQ(stack.find("engine::fallOver(int) (tests/engine/base/ErrorTest.cpp:9)\n"), 0u) << stack;
        EXPECT_NE(stack.find("knowsWhereItWasThrown"), stack.npos) << stack;
    }
}

}
