/*
 * Builds a running board from a text picture or a level model and moves it on frame by frame. The
 * constructor puts the grid, the damaging, the falls and the block factory on one node, then fills
 * the grid while a lock holds the falls. damage() keeps that lock and runs its pass to the end.
 * settle() gives the lock up, steps until nothing more can happen and takes a new one. rows()
 * turns the grid back into text to compare.
 */
#include "tests/support/TestBoard.h"

#include "engine/scene/Time.h"
#include "level/blocks/bonus/BonusEffects.h"
#include "level/session/build/ElementFactories.h"
#include "level/session/build/GridBuilder.h"
#include "models/ingame/LevelText.h"
#include "models/ingame/ShippedBoards.h"

#include <gtest/gtest.h>

namespace game {

std::shared_ptr<InGameModel> TestBoard::readPicture(const std::string& picture, const std::string& more) {
    std::vector<LevelText::Problem> errors;
    // The picture follows "board:" and so comes last. `more` must end with its own line break, or
    // "board:" would join its last line.
    auto level = LevelText::read("name: Test\nmoves: 9\ngoals: redBlock 5\ncolours: red green blue yellow\n" +
                                     more + "board:\n" + picture,
                                 errors);
    for (auto& error : errors) ADD_FAILURE() << error.line << ": " << error.text;
    return level;
}

TestBoard::TestBoard(const std::string& picture, const std::string& more)
    : TestBoard(readPicture(picture, more)) {}

TestBoard::TestBoard(std::shared_ptr<InGameModel> model) : level(std::move(model)) {
    auto node = SceneNode::create("Board");
    session = node->add<TestSession>();
    session->grid_ = grid = node->add<InGameGrid>();
    session->damaging = damaging = node->add<DamagingManager>();
    session->collapse = collapse = node->add<CollapseSolver>();
    node->add<BonusEffects>();
    addElementFactories(node);
    blocks = node->get<BlockFactoryController>();
    // Taken before the first frame, so that nothing falls while the grid is still being filled.
    pause_ = collapse->pause();
    engine.frames(1);
    grid->setLevel(level);
    collapse->init(grid);
    GridBuilder(*grid, collapse->generation()).build();
}

std::shared_ptr<InGameModel> TestBoard::shippedLevel(int number) {
    auto content = std::filesystem::canonical("/proc/self/exe").replace_filename("content");
    return ShippedBoards::read(content / "shipped", number);
}

std::shared_ptr<InGameModel> TestBoard::testLevel(const std::string& name) {
    // The path is relative, so the tests have to be started from the folder that holds "tests".
    std::ifstream file("tests/support/levels/" + name + ".level");
    std::string text(std::istreambuf_iterator<char>(file), {});
    std::vector<LevelText::Problem> errors;
    auto level = LevelText::read(text, errors);
    for (auto& error : errors) ADD_FAILURE() << name << ':' << error.line << ": " << error.text;
    return level;
}

CellPositions TestBoard::positions(std::vector<IntVector2> places) {
    CellPositions found;
    // Each place must have a position, as at() dereferences whatever the grid finds.
    for (IntVector2 place : places) found.push_back(&at(place.x, place.y));
    return found;
}

LifeRef<Block> TestBoard::createBlock(const std::string& view) {
    return blocks->createBlock(grid->blockBank().getModelByView(view));
}

std::string TestBoard::rows() {
    std::string text;
    // Row 0 is the lowest, so the rows are written from the top down, as in a picture.
    for (int row = level->gridHeight - 1; row >= 0; --row) {
        for (int column = 0; column < level->gridWidth; ++column) {
            auto position = grid->globalGetCellPositionForced(column, row);
            text += !position            ? '-'
                    : !position->block() ? '.'
                                         : char(std::toupper(position->block()->blockModel->view[0]));
        }
        text += '\n';
    }
    return text;
}

void TestBoard::damage(std::vector<IntVector2> places, DamageType type, DamageOptions options) {
    auto pass = damaging->damageCellPositions(positions(std::move(places)), type, options);
    while (pass.isRunning()) engine.frames(1);
}

void TestBoard::settle(const std::function<void()>& afterEachFrame) {
    pause_.release();
    // 640 frames of 1/64 s are the 10 s of the game that are allowed.
    for (int frame = 0; frame < 64 * 10; ++frame) {
        engine.frames(1);
        afterEachFrame();
        // Asked after the callback, which therefore also sees the frame in which the board comes
        // to rest.
        if (collapse->canSomethingHappen()) continue;
        pause_ = collapse->pause();
        return;
    }
    ADD_FAILURE() << "never comes to rest:\n" << rows();
}

void TestSession::confirmActivityFor(double seconds) {
    // A shorter call can't cut a longer one: 3 s asked for at 2 s last until 5, and 1 s more asked
    // for at 2.5 s changes nothing.
    busyUntil = std::max(busyUntil, Time::now() + seconds);
}

bool TestSession::isSomethingHappening() const { return Time::now() < busyUntil; }

}
