#include <gtest/gtest.h>
namespace engine { int dummy(); }
TEST(Dummy, works) { EXPECT_EQ(engine::dummy(), 1); }
