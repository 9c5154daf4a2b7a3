#include "tests/support/TestBoard.h"

#include "engine/scene/Time.h"
#include "level/collapse/BlockGeneratorCellStrategy.h"
#include "level/session/build/ElementFactories.h"
#include "level/session/build/GridBuilder.h"
#include "models/ingame/LevelText.h"

#include <gtest/gtest.h>

namespace game {

TestBoard::TestBoard(const std::string& picture, const std::string& more) {
    std::vector<LevelText::Problem> errors;
    level = LevelText::Read("name: Test\nmoves: 9\ngoals: redBlock 5\ncolours: red green blue yellow\n" +
                                more + "board:\n" + picture,
                            errors);
    for (auto& error : errors) ADD_FAILURE() << error.line << ": " << error.text;
    auto node = SceneNode::create("Board");
    session = node->add<TestSession>();
    session->grid = grid = node->add<InGameGrid>();
    session->damaging = damaging = node->add<DamagingManager>();
    addElementFactories(node);
    blocks = node->get<BlockFactoryController>();
    engine.frames(1);
    grid->SetLevel(level);
    GridBuilder(*grid, BlockGeneratorCellStrategy(*grid)).Build();
}

CellPositions TestBoard::positions(std::vector<IntVector2> places) {
    CellPositions found;
    for (IntVector2 place : places) found.push_back(&at(place.x, place.y));
    return found;
}

LifeRef<Block> TestBoard::createBlock(const std::string& view) {
    return blocks->createBlock(grid->BlockBank().GetModelByView(view));
}

std::string TestBoard::rows() {
    std::string text;
    for (int row = level->GridHeight - 1; row >= 0; --row) {
        for (int column = 0; column < level->GridWidth; ++column) {
            auto position = grid->GlobalGetCellPositionForced(column, row);
            text += !position            ? '-'
                    : !position->block() ? '.'
                                         : char(std::toupper(position->block()->blockModel->View[0]));
        }
        text += '\n';
    }
    return text;
}

void TestBoard::damage(std::vector<IntVector2> places, DamageType type, DamageOptions options) {
    auto pass = damaging->DamageCellPositions(positions(std::move(places)), type, options);
    while (pass.isRunning()) engine.frames(1);
}

void TestSession::ConfirmActivityFor(double seconds) {
    busyUntil = std::max(busyUntil, Time::now() + seconds);
}

bool TestSession::IsSomethingHappening() const { return Time::now() < busyUntil; }

}
