// A whole session on a board drawn as text (see LevelText.h), with real falls, goals and moves. It asks for 999 red blocks
// and gives 30 moves unless `more` says otherwise.
//
//   PlayedBoard board;
//   board.start("  R G B\n  G R R\n", "legend: c = bv_ghost\n");
//   board.swap({0, 0}, {0, 1});                      column and row count from 0 at the lower left
//   EXPECT_EQ(board.count("redBlock"), 0);
#pragma once

#include "level/session/FMInGameCycleController.h"
#include "tests/support/TestEngine.h"

namespace game {

class PlayedBoard {
public:
    void start(const std::string& board, const std::string& more = "");
    CellPosition& at(int column, int row) {
        return *session->grid()->globalGetCellPositionForced({column, row});
    }
    std::string view(int column, int row); // of the outermost block; empty: there is none
    int count(const std::string& view);    // of outermost blocks
    int movesLeft() { return session->currentInGameResources().at(0)->amount(); }
    WinCondition& goal(int index = 0) { return *session->currentWinConditions().at(size_t(index)); }

    void settle();                                  // until the player may move, or the level is decided
    void swap(IntVector2 first, IntVector2 second); // and settles
    void hit(int column, int row, DamageType type = DamageType::Elements);
    void move(); // counts as one of the player's, though nothing changes; then settles

    TestEngine engine;
    Ref<FMInGameCycleController> session;
};

// Colours that stand apart, seven wide: nothing matches but what a test sets up.
inline const std::string plainRows = "  R G B Y R G B\n  B Y R G B Y R\n";

}
