/*
 * Holds the table of hints against the boards that ship with the game: which hints a board yields,
 * what the player has already been told, and whether table and elements cover one another. The
 * fixture lets the Preloader scene run before it loads the table, and the tests then read boards
 * by number from the device's shipped folder. The content itself is the test data, so a changed
 * board or a new element can fail a test here.
 */
#include "presentation/hints/SimplifiedHints.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "data/entities/Player.h"
#include "engine/assets/Assets.h"
#include "engine/device/Device.h"
#include "engine/scene/Scenes.h"
#include "models/catalogue/LvlModel.h"
#include "models/catalogue/LvlUserData.h"
#include "models/elements/InGameModelsCollection.h"
#include "models/ingame/ShippedBoards.h"
#include "tests/support/QuietStory.h"
#include "tests/support/TestGame.h"

namespace game {

namespace {

class SimplifiedHintsTest : public testing::Test {
protected:
    SimplifiedHintsTest() : game(TestGame::withContent()) {
        Scenes::load("Preloader");
        game.seconds(1.5);
        breakOffTalk();
        table = Assets::load<SimplifiedHints>("SimplifiedHints");
    }
    // Null once there is no board of that number, which is how the loops over the levels end.
    // told() dereferences the result unchecked, so its number has to exist.
    std::shared_ptr<InGameModel> level(int number) {
        return ShippedBoards::read(Device::shippedFolder(), number);
    }
    std::vector<std::string> told(int number) {
        std::vector<std::string> tags;
        for (auto& hint : table->getHints(*level(number))) tags.push_back(hint.tag);
        return tags;
    }

    TestGame game;
    Ref<SimplifiedHints> table;
};

}

TEST_F(SimplifiedHintsTest, tellEachThingOnceWhereverItStands) {
    EXPECT_EQ(told(6), (std::vector<std::string>{"chain"}));
    table->setHint("chain");
    EXPECT_EQ(told(6), std::vector<std::string>());
    auto boxes = level(3);
    auto hint = table->getHints(*boxes).at(0);
    EXPECT_TRUE(hint.isMessageHint() && hint.isSkipable);
    // The cells a hint leaves visible must be those it talks about: the first block in the stack
    // of each is a box.
    for (IntVector2 place : hint.visibleCellPos) {
        auto& stack = boxes->getCellPositionByCoordinates(place.x, place.y)->blockStack;
        EXPECT_TRUE(boxes->getBlockModelByID(stack.at(0))->view.starts_with("bv_box"));
    }
}

TEST_F(SimplifiedHintsTest, whoHasComeFurtherKnowsWhatStandsBehind) {
    std::vector<UDModification::Pointer> won;
    // Completing 1 to 17 silences what board 16 would have told, while the carpet of 19 is still
    // news.
    for (int level = 1; level <= 17; ++level)
        won.push_back(UDModification::createUDModification<LvlModel>(
            std::to_string(level), "state", {.value = LvlUserData::LVL_STATE_COMPLETED}));
    Player::data()->applyUDModifications(won);
    game.frames(2); // until the game has heard of it
    EXPECT_EQ(told(16), std::vector<std::string>());
    EXPECT_EQ(told(19), (std::vector<std::string>{"carpet"}));
}

// Only what explains itself has no row.
TEST_F(SimplifiedHintsTest, haveWordsForAllThatStandsInTheLevels) {
    const std::set<std::string> plain{"",
                                      "bear_cell",

                                      "blockGeneratorCell",
                                      "randomBlock",
                                      "simple cell",
                                      "teleport_out",
                                      "wall_cell"};
    // Compared as a whole set below, so a new element without a row fails, and so does a row added
    // for a view that is listed as plain.
    std::set<std::string> without;
    for (int number = 1; auto board = level(number); ++number)
        for (auto& position : board->cellPositionModels) {
            for (int id : position->blockStack) {
                auto block = board->getBlockModelByID(id);
                if (!block->isBasicColored() && !table->getHintFor(block->view)) without.insert(block->view);
            }
            for (int id : position->cellStack)
                if (auto& view = InGameModel::byId(board->cellBank, id)->view; !table->getHintFor(view))
                    without.insert(view);
        }
    EXPECT_EQ(without, plain);
    for (auto& row : table->settings) EXPECT_TRUE(Localization::exists(row.localizationKey)) << row.tag;
}

// A server's levels may have any of them.
TEST_F(SimplifiedHintsTest, nameElementsThatExistInAllTheirColours) {
    std::set<std::string> known;
    // From family to table row to the views that share it. A missing row is a null key, so a
    // family with a row for one colour and none for another has two entries and fails.
    std::map<std::string, std::map<const SimplifiedHints::HintSettings*, std::string>> families;
    // Takes a colour out in either spelling: "boxRed" and "boxBlue" both become "box" and so fall
    // into one family.
    auto withoutColour = [](std::string view) {
        for (std::string colour : {"red", "green", "blue", "yellow", "purple", "purpure", "orange", "cyan"})
            for (char first : {colour[0], char(std::toupper(colour[0]))})
                if (size_t at = view.find(first + colour.substr(1)); at != view.npos)
                    view.erase(at, colour.size());
        return view;
    };
    for (auto& element : InGameModelsCollection::instance().getTypeModelCollection<GridObjectModel>()) {
        known.insert(element->view);
        families[element->type + withoutColour(element->view)][table->getHintFor(element->view)] +=
            element->view + " ";
    }
    for (auto& [family, rows] : families)
        EXPECT_EQ(rows.size(), 1u) << "some are explained, others aren't: " << testing::PrintToString(rows);
    // A view may be missing from the collection and still stand in the bank of a board, so both
    // sources count before the rows are checked for unknown names.
    for (int number = 1; auto board = level(number); ++number) {
        for (auto& block : board->blockBank) known.insert(block->view);
        for (auto& cell : board->cellBank) known.insert(cell->view);
    }
    for (auto& row : table->settings)
        for (auto& view : row.views) EXPECT_TRUE(known.contains(view)) << view;
}

}
