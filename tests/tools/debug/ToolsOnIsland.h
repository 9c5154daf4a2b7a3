// The island as those see it who make the game.
#pragma once

#include "core/log/DebugModel.h"
#include "tests/lobby/IslandTest.h"
#include "tests/support/PlayedActs.h"

namespace game {

class ToolsOnIsland : public IslandTest {
protected:
    void SetUp() override {
        IslandTest::SetUp();
        DebugModel::init(DebugModel::debug);
    }
    void TearDown() override {
        IslandTest::TearDown();
        DebugModel::init(DebugModel::release);
    }

    void play(const std::string& text) { playActs(*game, text); }
};

}
