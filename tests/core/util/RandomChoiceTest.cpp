/*
 * Checks random choices by what must hold for any outcome, or within a margin wide enough for
 * chance.
 */
#include "core/spare/OXRandom.h"
#include "core/spare/RNGesus.h"

#include <gtest/gtest.h>

namespace game {

TEST(OXRandom, shuffledCopiesHoldEverythingOnce) {
    const std::vector<int> numbers = {1, 2, 3, 4, 5, 6, 7, 8, 9};
    auto shuffled = OXRandom::shuffleArray(numbers);
    EXPECT_NE(shuffled, numbers);
    EXPECT_TRUE(std::ranges::is_permutation(shuffled, numbers));
    // Asking for 20 of nine elements gives all nine, none twice.
    EXPECT_TRUE(std::ranges::is_permutation(OXRandom::getRandomElements(20, numbers), numbers));
    auto some = OXRandom::getRandomElements(3, numbers);
    std::set<int> different(some.begin(), some.end());
    EXPECT_EQ(different.size(), 3u);
}

TEST(OXRandom, randomStringsDiffer) {
    std::string text = OXRandom::getRandomString(20);
    EXPECT_EQ(text.size(), 20u);
    EXPECT_NE(text, OXRandom::getRandomString(20));
}

TEST(RNGesus, choosesByWeight) {
    std::vector<int> counts(3);
    for (int i = 0; i < 10000; i++) counts[RNGesus::getRandomIndex({0.2f, 0.3f, 0.1f})]++;
    EXPECT_NEAR(counts[0], 2000, 200);
    EXPECT_NEAR(counts[1], 3000, 250);
    // The weights are chances as they stand and aren't scaled to their sum of 0.6. The last index
    // takes what remains: 1 - 0.2 - 0.3 = 0.5.
    EXPECT_NEAR(counts[2], 5000, 250); // the rest
    EXPECT_EQ(RNGesus::getRandomIndex(std::vector<float>()), -1);
}

}
