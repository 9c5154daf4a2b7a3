/*
 * Tries a hundred random seeds on a small board and checks that each flower offered lies on
 * ground, faces empty space along its whole length and shares no stretch of border with another.
 */
#include "presentation/board/BorderFlowers.h"

#include <gtest/gtest.h>

namespace game {

TEST(BorderFlowers, growOnStraightRunsAndNeverOverlap) {
    // Four slots in a row, and one above the first.
    const std::set<IntVector2> ground{{0, 0}, {1, 0}, {2, 0}, {3, 0}, {0, 1}};
    std::set<std::string_view> seen;
    for (uint64_t seed = 0; seed < 100; ++seed) {
        engine::Random chance(seed);
        BorderFlowers flowers([&](IntVector2 place) { return ground.contains(place); }, chance);
        // A stretch of border is a cell with the side it faces, so one cell may carry flowers on
        // several sides; only the same pair twice is an overlap.
        std::set<std::pair<IntVector2, IntVector2>> covered;
        for (IntVector2 place : ground)
            if (auto* flower = flowers.tryDrawFlower(place)) {
                seen.insert(flower->sprite);
                for (int i = 0; i < flower->length; ++i, place = place + flower->along) {
                    EXPECT_TRUE(ground.contains(place));
                    EXPECT_FALSE(ground.contains(place + flower->side));
                    EXPECT_TRUE(covered.insert({place, flower->side}).second);
                }
            }
    }
    EXPECT_EQ(seen.count("flowers_side_long"), 0u) << "no side is three slots high";
    EXPECT_GE(seen.size(), 4u);
}

}
