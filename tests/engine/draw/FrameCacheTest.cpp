/*
 * Fills a FrameCache past its limit, one entry a frame, and reads off which entries survive.
 */
#include "engine/draw/FrameCache.h"

#include <gtest/gtest.h>

namespace engine {

namespace {

struct Number {
    int number;
    size_t hash() const { return size_t(number); }
    bool operator==(const Number&) const = default;
};

}

// While people talk nothing of the island is drawn, and after it everything at once.
TEST(FrameCache, dropsWhatWasUnusedForLongest) {
    constexpr size_t large = 1'000'000;
    // Room for ten entries and half of an eleventh, so the eleventh already drives one out.
    FrameCache<Number, int> cache(10 * large + large / 2);
    auto add = [&](int number) {
        cache.use({number});
        cache.charge({number}, large);
        cache.endFrame();
    };
    for (int number : {7, 3, 9, 1, 8, 2, 6, 0, 5, 4}) add(number);
    // Being found counts as a use: 10, 11 and 12 now drive out 3, 9 and 1, not 7.
    cache.find({7});
    cache.endFrame();
    for (int number : {10, 11, 12}) add(number);

    std::vector<int> kept;
    for (int number = 0; number <= 12; number++)
        if (cache.find({number})) kept.push_back(number);
    EXPECT_EQ(kept, (std::vector{0, 2, 4, 5, 6, 7, 8, 10, 11, 12}));
}

}
