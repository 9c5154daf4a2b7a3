/*
 * Checks that the bands written into a level's text come from the played games without the
 * extremes at both ends.
 */
#include "tools/runs/LevelBands.h"

#include <gtest/gtest.h>

namespace game {

TEST(LevelBands, leaveOutTheLuckiestAndTheUnluckiestGames) {
    std::vector<BotGame::Result> games(40);
    for (size_t i = 0; i < games.size(); ++i)
        for (int point = 0; point < BoardWatch::points; ++point) {
            // Game i has i / 100 early and (i + 10) / 100 late, so both rank the games alike.
            games[i].board.early[0][size_t(point)] = float(i) / 100;
            games[i].board.late[0][size_t(point)] = float(i + 10) / 100;
            games[i].board.early[1][size_t(point)] = games[i].board.late[1][size_t(point)] = 1;
        }
    std::string bands = LevelBands::write("moves: 9\n"
                                          "goals: cell bv_ice1 8, redBlock|blueBlock 20\n"
                                          "band: cell bv_ice1 0-1\n"
                                          "board:\n",
                                          games);
    std::string ice, blocks;
    // Two of the 40 games fall out at each end: the low edge is game 2 early, 0.02, and the high
    // edge game 37 late, 0.47.
    for (int point = 0; point < BoardWatch::points; ++point) ice += " 0.02-0.47", blocks += " 1-1";
    EXPECT_EQ(bands, "moves: 9\n"
                     "goals: cell bv_ice1 8, redBlock|blueBlock 20\n"
                     "band: cell bv_ice1" +
                         ice + "\nband: redBlock|blueBlock" + blocks + "\nboard:\n");
}

}
