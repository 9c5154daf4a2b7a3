#include "level/board/MoveCounter.h"
#include "tests/support/PlayedBoard.h"

#include <gtest/gtest.h>

namespace game {

TEST(MoveCounter, actsEverySoManyMoves) {
    struct {
        int period, counted;
        const char* acts;
    } cases[] = {{1, 0, "1111"}, {0, 5, "1111"}, {3, 0, "1001001"}, {3, 1, "0010010"}, {3, 5, "0100100"}};
    for (auto& [period, counted, wanted] : cases) {
        MoveCounter counter{period, counted};
        std::string acts;
        int left = counter.left();
        for (size_t i = 0; wanted[i]; ++i) {
            acts += counter.next() ? '1' : '0';
            EXPECT_EQ(acts.back() == '1', left == 1) << "what it says comes true";
            left = counter.left();
        }
        EXPECT_EQ(acts, wanted) << period << ' ' << counted;
    }
}

class MechanicsTest : public testing::Test, public PlayedBoard {};

TEST_F(MechanicsTest, theCloudLiftsBootsEveryThirdMove) {
    start(plainRows + "  R G c b R G B\n" + plainRows,
          "legend: b = bv_thing1, c = bv_ghost\nnet: 1,1 bv_thing1\n");
    move();
    move();
    EXPECT_EQ(view(3, 2), "bv_thing1");
    move();
    EXPECT_EQ(view(3, 3), "bv_thing1");
    EXPECT_EQ(view(3, 2), "greenBlock") << "they change places";
}

TEST_F(MechanicsTest, aSquidSpitsInkWhereNoneCanSpread) {
    start(plainRows + "  R G B s R G B\n" + plainRows, "legend: s = bv_plagueEmitter\ngoals: bv_plague 1\n");
    move();
    EXPECT_EQ(count("bv_plague"), 0) << "not after the first move";
    move();
    EXPECT_EQ(count("bv_plague"), 1);
    EXPECT_EQ(goal().remaining(), 2) << "all of it must go";
    move();
    EXPECT_EQ(count("bv_plague"), 2) << "now the ink spreads by itself";
}

TEST_F(MechanicsTest, inkKeepsToItsSideOfAWallAndPrefersWhatNoGoalWants) {
    start("  R G B\n  P P G\n  R B G\n", "goals: greenBlock 9\nelement: ink = bv_plague\nlegend: P = ink + "
                                         "blueBlock\nwall: 1,2 up, 2,2 up, 1,2 down\n");
    move();
    EXPECT_EQ(view(1, 0), "bv_plague");
}

}
