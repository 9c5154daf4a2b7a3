// A whole session on a board drawn as text (see LevelText.h), with real falls, goals and moves. It asks for 999 red blocks
// and gives 30 moves unless `more` says otherwise.
//
//   PlayedBoard board;
//   board.start("  R G B\n  G R R\n", "legend: c = bv_ghost\n");
//   board.swap({0, 0}, {0, 1});                      column and row count from 0 at the lower left
//   EXPECT_EQ(board.count("redBlock"), 0);
#pragma once

#include "level/session/FMInGameCycleController.h"
#include "models/ingame/LevelText.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace game {

class PlayedBoard {
public:
    void start(const std::string& board, const std::string& more = "");
    void start(std::shared_ptr<InGameModel> board);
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

inline void PlayedBoard::start(const std::string& board, const std::string& more) {
    std::string text = "name: Test\n" + more + "board:\n" + board;
    for (const char* usual :
         {"moves: 30\n", "goals: redBlock 999\n", "colours: red green blue yellow purple\n"})
        if (more.find(std::string(usual).substr(0, 6)) == more.npos) text = usual + text;
    std::vector<LevelText::Problem> errors;
    auto level = LevelText::read(text, errors);
    for (auto& error : errors) ADD_FAILURE() << error.line << ": " << error.text;
    start(level);
}

inline void PlayedBoard::start(std::shared_ptr<InGameModel> board) {
    auto level = std::make_shared<LvlModel>(1, "1");
    level->setInGame(std::move(board));
    if (session) destroyNow(session->node());
    session = SceneNode::create("Session")->add<FMInGameCycleController>();
    engine.frames(1);
    session->loadBoard(level);
    session->startGame();
    session->resume();
    settle();
}

inline std::string PlayedBoard::view(int column, int row) {
    auto& block = at(column, row).block();
    return block ? block->blockModel->view : "";
}

inline int PlayedBoard::count(const std::string& view) {
    return int(std::ranges::count_if(session->grid()->globalCellPositionList(), [&](auto& position) {
        return position->block() && position->block()->blockModel->view == view;
    }));
}

inline void PlayedBoard::settle() {
    for (int i = 0; i < 64 * 20; ++i) {
        engine.frames(1);
        if (!session->isSomethingHappening() && !session->canSomethingHappen() &&
            session->grid()->isAllCellPositionsUnlocked() &&
            (session->isUserInterventionAwaiting() || session->currentGameResult() != GameResult::unknown))
            return;
    }
    ADD_FAILURE() << "the board never comes to rest";
}

inline void PlayedBoard::swap(IntVector2 first, IntVector2 second) {
    auto& grid = *session->grid();
    ASSERT_TRUE(
        session->swap(grid.globalGetCellPositionForced(first), grid.globalGetCellPositionForced(second)));
    settle();
}

inline void PlayedBoard::hit(int column, int row, DamageType type) {
    session->damagingManager()->damageCellPositions({&at(column, row)}, type);
}

inline void PlayedBoard::move() {
    session->finishStep(UserIntervention::gridModification);
    settle();
}

}
