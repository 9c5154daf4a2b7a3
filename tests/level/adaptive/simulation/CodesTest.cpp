/*
 * Checks the table that turns the elements of the game into the codes of the simulation. The first
 * test looks at single elements by their view. The other two go through the shipped levels and
 * make sure that no occupied place seems free and that the goals of adaptive levels have a code. A
 * new element or level without a fitting code shows up here.
 */
#include "level/adaptive/simulation/Codes.h"

#include "level/adaptive/karma/AdaptivityVersionModel.h"
#include "models/elements/InGameModelsCollection.h"
#include "tests/support/TestBoard.h"

#include <gtest/gtest.h>

namespace game::simulation {

TEST(Codes, standInTheRowsOfTheElements) {
    struct Row {
        const char* view;
        int block, cover;
    };
    constexpr int yellow = 3;
    // A block and its cover are told apart: a yellow bomb is a plain yellow with bombDecorator. A
    // cover alone, such as bv_plague, has noBlock, while a coloured box is a block type of its
    // own: yellow_box_2 gives shieldMin + 2, the same as with one life less.
    for (const Row& row : {Row{"yellowBlock", yellow, 0},
                           {"yellowHelperBlock", yellow, helperDecorator},
                           {"yellowTnt", yellow, bombDecorator},
                           {"yellowButterfly", yellow, 2 << markDecoratorBase},
                           {"yellowCrabBlock", yellow, 5 << markDecoratorBase},
                           {"yellow_box_2", shieldMin + yellow - 1, 0},
                           {"bv_ePirateBottomLeft", bossBlockMain, 0},
                           {"bv_plague", noBlock, plagueDecorator},
                           {"movesChangeBlockView", noBlock, hourglassDecorator},
                           {"bv_ghost", wallBlock, 0},
                           {"bv_gun", wallBlock, 0},
                           {"appleBlockView", wallBlock, 0}}) {
        auto model = InGameModelsCollection::instance().getModel(row.view);
        // Ends the test here, since the model is dereferenced next.
        ASSERT_TRUE(model) << row.view;
        auto simulated = InGameModelsCollection::instance().simulated(*model);
        EXPECT_EQ(simulated.block, row.block) << row.view;
        EXPECT_EQ(simulated.covers, row.cover) << row.view;
    }
}

// Whatever holds a place on the real board must not be a free one on the simulated board.
TEST(Codes, leaveNoPlaceOfAnyLevelFree) {
    // Levels are numbered from 1 without a gap; the first number without a level ends the loop.
    for (int number = 1; auto level = TestBoard::shippedLevel(number); ++number) {
        std::map<int, std::shared_ptr<BlockModel>> blocks;
        for (auto& model : level->blockBank) blocks[model->id] = model;
        for (auto& position : level->cellPositionModels) {
            // Places without any block don't count. For the others one element is enough to hold
            // the place, so a chain over a yellow block is fine, because yellow has a code.
            bool isFree = !position->blockStack.empty();
            for (int id : position->blockStack) {
                auto simulated = InGameModelsCollection::instance().simulated(*blocks.at(id));
                // Sand and boxes have no block code as covers, yet they fill a cell even with
                // nothing below.
                bool standsAlone = simulated.covers == earthDecorator || simulated.livesFrom == boxBase;
                isFree = isFree && !simulated.block && !standsAlone;
            }
            EXPECT_FALSE(isFree) << "level " << number << ", column " << position->column << ", row "
                                 << position->row;
        }
    }
}

// Else a level that helps or resists looks at nothing.
TEST(Codes, knowEachGoalOfTheLevelsThatAdapt) {
    auto& elements = InGameModelsCollection::instance();
    for (int number = 1; auto level = TestBoard::shippedLevel(number); ++number) {
        // Levels without karma don't adapt, so their goals may stay unknown.
        if (level->adaptivityVersion == AdaptivityVersionModel::noKarma) continue;
        for (auto& goal : level->winConditionModels) {
            bool isKnown = true;
            if (auto blocks = std::dynamic_pointer_cast<BlockWinConditionModel>(goal))
                isKnown = std::ranges::any_of(blocks->targetBlocks, [&](int id) {
                    return elements.simulated(*level->getBlockModelByID(id)).goal;
                });
            if (auto cells = std::dynamic_pointer_cast<CellWinConditionModel>(goal))
                isKnown = std::ranges::any_of(cells->targetCells, [&](int id) {
                    return elements.simulated(*InGameModel::byId(level->cellBank, id)).goal;
                });
            EXPECT_TRUE(isKnown) << "level " << number;
        }
    }
}

}
