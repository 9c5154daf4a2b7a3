/*
 * Turns a board drawn as text into a running session and plays on it. start() fills in the usual
 * lines, reads the level, replaces a session from before and starts the new one. Moves then end in
 * settle(), which runs frames until the board rests; hit() doesn't, so a test that wants the
 * outcome calls settle() itself.
 */
#include "tests/support/PlayedBoard.h"

#include "models/ingame/LevelText.h"

#include <gtest/gtest.h>

namespace game {

void PlayedBoard::start(const std::string& board, const std::string& more) {
    std::string text = "name: Test\n" + more + "board:\n" + board;
    // Only the first six characters are looked for, such as "moves:" or "colour". With "moves:
    // 5\n" in `more` the text gets the usual goals and colours but keeps its 5 moves.
    for (const char* usual :
         {"moves: 30\n", "goals: redBlock 999\n", "colours: red green blue yellow purple\n"})
        if (more.find(std::string(usual).substr(0, 6)) == more.npos) text = usual + text;
    std::vector<LevelText::Problem> errors;
    auto level = std::make_shared<LvlModel>(1, "1");
    level->setInGame(LevelText::read(text, errors));
    for (auto& error : errors) ADD_FAILURE() << error.line << ": " << error.text;
    // The old session goes first, so that two never run in the same engine.
    if (session) destroyNow(session->node());
    session = SceneNode::create("Session")->add<FMInGameCycleController>();
    engine.frames(1);
    session->loadBoard(level);
    session->startGame();
    session->resume();
    settle();
}

std::string PlayedBoard::view(int column, int row) {
    auto& block = at(column, row).block();
    return block ? block->blockModel->view : "";
}

int PlayedBoard::count(const std::string& view) {
    return int(std::ranges::count_if(session->grid()->globalCellPositionList(), [&](auto& position) {
        return position->block() && position->block()->blockModel->view == view;
    }));
}

void PlayedBoard::settle() {
    // 1280 frames at most. Stillness alone isn't enough: the cells must be unlocked, and either
    // the player's turn has come or the result is known.
    for (int i = 0; i < 64 * 20; ++i) {
        engine.frames(1);
        if (!session->isSomethingHappening() && !session->canSomethingHappen() &&
            session->grid()->isAllCellPositionsUnlocked() &&
            (session->isUserInterventionAwaiting() || session->currentGameResult() != GameResult::unknown))
            return;
    }
    ADD_FAILURE() << "the board never comes to rest";
}

void PlayedBoard::swap(IntVector2 first, IntVector2 second) {
    auto& grid = *session->grid();
    ASSERT_TRUE(
        session->swap(grid.globalGetCellPositionForced(first), grid.globalGetCellPositionForced(second)));
    settle();
}

void PlayedBoard::hit(int column, int row, DamageType type) {
    session->damagingManager()->damageCellPositions({&at(column, row)}, type);
}

void PlayedBoard::move() {
    session->finishStep(UserIntervention::gridModification);
    settle();
}

}
