// The game as its makers have it, to play levels on boards drawn as text. Nothing is explained.
#pragma once

#include "core/log/DebugModel.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/scene/Scenes.h"
#include "level/session/FMInGameCycleController.h"
#include "tests/support/NoLessons.h"
#include "tests/support/PlayedActs.h"
#include "tests/support/QuietStory.h"
#include "tests/support/TestBoard.h"
#include "tests/support/TestGame.h"
#include "tools/debug/Obstacles.h"

namespace game {

class LevelPlay : public testing::Test, NoLessons {
protected:
    LevelPlay() {
        Scenes::load("Preloader");
        game.seconds(1.5);
        breakOffTalk();
        DebugModel::init(DebugModel::debug);
    }
    ~LevelPlay() override { DebugModel::init(DebugModel::release); }

    void play(const std::string& acts) { playActs(game, acts); }
    // Level 1 with this board, nine moves and five red blocks as its goal, until the player may move.
    void enter(const std::string& board, const std::string& more = "") {
        GameSceneLoader::ownBoard = TestBoard::readPicture(board, more);
        play("level 1");
        settle();
    }
    void settle() {
        for (int frame = 0; frame < 2000 && !whyBoardIsBusy().empty(); ++frame) game.frames(1);
        EXPECT_EQ(whyBoardIsBusy(), "");
    }
    static Ref<FMInGameCycleController> session() { return S::di<FMInGameCycleController>(); }
    // Columns and rows count from 1, as in acts.
    static Ref<CellPosition> at(int column, int row) {
        return session()->grid()->globalGetCellPositionForced(column - 1, row - 1);
    }
    static std::string view(int column, int row) {
        auto block = at(column, row)->block();
        return block ? block->blockModel->view : "";
    }

    TestGame game{TestGame::withContent()};
};

}
