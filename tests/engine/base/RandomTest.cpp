#include "engine/base/Random.h"

#include <gtest/gtest.h>

namespace engine {

TEST(Random, keepsItsRanges) {
    Random random(7);
    std::set<int> seen;
    float least = 1, most = 0;
    for (int i = 0; i < 10000; ++i) {
        seen.insert(random.range(-2, 3));
        float f = random.range(0.25f, 0.5f), v = random.value();
        EXPECT_TRUE(f >= 0.25f && f <= 0.5f && v >= 0 && v < 1);
        least = std::min(least, v), most = std::max(most, v);
    }
    EXPECT_EQ(seen, (std::set{-2, -1, 0, 1, 2}));
    EXPECT_LT(least, 0.01f);
    EXPECT_GT(most, 0.99f);
    EXPECT_EQ(random.range(5, 5), 5);
    EXPECT_EQ(random.range(5, -5), 5);
    EXPECT_LT(random.range(std::numeric_limits<int>::min(), std::numeric_limits<int>::max()),
              std::numeric_limits<int>::max());
}

TEST(Random, isTheSameForTheSameSeed) {
    Random a(42), b(42), c(43);
    std::vector<int> first{1, 2, 3, 4, 5, 6, 7, 8, 9}, second = first, third = first;
    a.shuffle(first), b.shuffle(second), c.shuffle(third);
    EXPECT_EQ(first, second);
    EXPECT_NE(first, third);
    // Levels are replayed by their seed, so these numbers must never change.
    EXPECT_EQ(first, (std::vector{6, 9, 5, 4, 1, 3, 8, 2, 7}));
    std::sort(first.begin(), first.end());
    EXPECT_EQ(first, (std::vector{1, 2, 3, 4, 5, 6, 7, 8, 9}));
}

}
