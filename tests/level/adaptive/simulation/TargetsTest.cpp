#include "tests/level/adaptive/simulation/Drawing.h"

#include "engine/base/Error.h"

#include <gtest/gtest.h>

namespace game::simulation {

TEST(Targets, areCellsThatServeAGoal) {
    struct {
        std::vector<int> goals;
        int block, decorator;
        bool isTarget;
    } cases[] = {
        {{}, 3, 0, false},
        {{3}, 4, 0, true}, // a colour goal gains by any hit, except where a bonus would be wasted
        {{3}, 4, HELPER_DECORATOR, false},
        {{3}, 3, HELPER_DECORATOR, true},
        {{7}, COLOR7_GENERATOR_BLOCK, BOMB2_DECORATOR, true},
        {{BOX_MIN_CONDITION + 1}, 1, 2 * BOX_DAMAGE, true},
        {{BOX_MIN_CONDITION + 1}, BOX1_BLOCK, 0, false},
        {{SHIELD_MIN_CONDITION + 2}, SHIELD_MIN + 2, 0, true},
        {{SHIELD_MIN_CONDITION + 2}, SHIELD_MIN, 0, false},
        {{0}, 3, 0, false}, // a goal that the simulation doesn't know
        {{0, PEARL_CONDITION}, PEARL, 0, true},
        // A multicolour goal decides for all goals after it.
        {{MULTICOLOR_CONDITION, 3}, 3, 0, false},
        {{3, MULTICOLOR_CONDITION}, 3, 0, true},
    };
    for (auto& c : cases) {
        std::vector<Goal> goals;
        for (int code : c.goals) goals.push_back({code, 1});
        Play play(goals, std::to_string(c.block));
        play.board.blockDecorator[0][0] = c.decorator;
        EXPECT_EQ(play.simulation.IsTargetCell(play.board, 0, 0), c.isTarget)
            << testing::PrintToString(c.goals) << " on " << c.block;
    }
    Play play({{11, 1}}, "1");
    EXPECT_THROW(play.simulation.HaveTargets(play.board), engine::Error);
    EXPECT_FALSE(play.simulation.IsTargetCell(play.board, -1, 0));
}

}
