/*
 * Checks that the steps from getTimings sum to a fixed duration and end on the target.
 */
#include "ui/widgets/TrackingResourceView.h"

#include <gtest/gtest.h>

namespace game {

TEST(TrackingResourceView, aLongerCountTakesMoreTime) {
    // One case counts down; between 80000 and 80001 a single unit adds 0.66 seconds.
    struct {
        int from, to;
        double seconds;
    } cases[] = {{9, 2, 0.33}, {0, 11999, 0.8}, {0, 40000, 2.64}, {0, 80000, 3.63}, {0, 80001, 4.29}};
    for (auto& [from, to, seconds] : cases) {
        double all = 0;
        auto steps = TrackingResourceView::getTimings(from, to);
        for (auto& step : steps) all += step.seconds;
        EXPECT_NEAR(all, seconds, 1e-6) << to;
        // back() needs at least one step.
        EXPECT_EQ(steps.back().amount, to);
    }
}

}
