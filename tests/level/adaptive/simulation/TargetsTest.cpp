#include "tests/support/Drawing.h"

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
        {{3}, 4, helperDecorator, false},
        {{3}, 3, helperDecorator, true},
        {{7}, color7GeneratorBlock, bomb2Decorator, true},
        {{boxMinCondition + 1}, 1, 2 * boxDamage, true},
        {{boxMinCondition + 1}, box1Block, 0, false},
        {{shieldMinCondition + 2}, shieldMin + 2, 0, true},
        {{shieldMinCondition + 2}, shieldMin, 0, false},
        {{0}, 3, 0, false}, // a goal that the simulation doesn't know
        {{0, pearlCondition}, pearl, 0, true},
        {{iceBucketCondition}, damageableIceGeneratorBlock, 0, true},
        // A multicolour goal decides for all goals after it.
        {{multicolorCondition, 3}, 3, 0, false},
        {{3, multicolorCondition}, 3, 0, true},
    };
    for (auto& c : cases) {
        std::vector<Goal> goals;
        for (int code : c.goals) goals.push_back({code, 1});
        Play play(goals, std::to_string(c.block));
        play.board.blockDecorator[0][0] = c.decorator;
        EXPECT_EQ(play.simulation.isTargetCell(play.board, 0, 0), c.isTarget)
            << testing::PrintToString(c.goals) << " on " << c.block;
    }
    Play play({{11, 1}}, "1");
    EXPECT_THROW(play.simulation.haveTargets(play.board), engine::Error);
    EXPECT_FALSE(play.simulation.isTargetCell(play.board, -1, 0));
}

}
