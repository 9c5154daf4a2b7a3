/*
 * Tests the model behind the level editor, where a level is its text and each change to the board
 * is written back into that text. The cases paint, mark, join or resize through a LevelDraft and
 * look for the lines that must come out. Further tests cover blocks that span several places,
 * hints for misspelt names, and the undo steps shared by typing and painting. Places count from 0
 * at the bottom left, and the text counts from 1.
 */
#include "tools/editor/LevelDraft.h"

#include "engine/base/Text.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// The comment on top makes goals the fourth line. {1, 1} holds a fixed block and {3, 0} is a hole,
// which the cases below make use of.
const std::string draftBay = R"(# A bay
name: Bay
moves: 20
goals: redBlock 9
colours: red green blue
board:
    o o o o
    o 1 o o
    o o o -
)";

// Gives each stroke a draft of its own and cuts off what comes before the moves.
std::string draw(const std::function<void(LevelDraft&)>& stroke) {
    LevelDraft draft(draftBay);
    stroke(draft);
    std::string text = draft.text();
    return text.substr(text.find("moves"));
}

}

TEST(LevelDraft, paintsInTheText) {
    const std::pair<std::function<void(LevelDraft&)>, const char*> cases[]{
        {[](auto& draft) {
             draft.paint({1, 1}, "bv_box3");
         },
         "    o 3 o o\n"},
        {[](auto& draft) {
             // A chain over a random block has a sign of its own, x. Jelly over one has none, so a
             // letter is made up and explained in a legend line.
             draft.paint({0, 1}, "bv_chain1"), draft.paint({2, 1}, "jellyBlockView");
         },
         "legend: J = jellyBlockView + randomBlock\nboard:\n    o o o o\n    x 1 J o\n"},
        {[](auto& draft) {
             // The stronger chain takes the place of the first one and isn't stacked on it: x
             // becomes X.
             draft.paint({0, 1}, "bv_chain1"), draft.paint({0, 1}, "bv_chain2");
         },
         "    X 1 o o\n"},
        {[](auto& draft) {
             // An empty name turns the hole into a place with nothing on it: - becomes a dot.
             draft.paint({3, 0}, "");
         },
         "    o o o .\n"},
        {[](auto& draft) {
             // Both places lie off the board, so the row stays as it was.
             draft.paint({9, 0}, "redBlock"), draft.paint({-1, 0}, "redBlock");
         },
         "    o o o -\n"},
        {[](auto& draft) {
             // The first ground adds a section of the board's size, in which the hole is drawn as
             // a hole again.
             draft.paint({0, 0}, "bv_ice2");
         },
         "    o o o -\nground:\n    . . . .\n    . . . .\n    j . . -\n"},
        {[](auto& draft) {
             draft.takeOff({1, 1});
         },
         "    o . o o\n"},
        {[](auto& draft) {
             // The first call takes the block and leaves an empty place; the second takes the
             // place itself.
             draft.takeOff({1, 1}), draft.takeOff({1, 1});
         },
         "    o - o o\n"},
        {[](auto& draft) {
             // A hole can be picked and put like a block, so {1, 0} becomes one.
             draft.put({0, 0}, draft.pick({1, 1})), draft.put({1, 0}, draft.pick({3, 0}));
         },
         "    1 - o -\n"},
        {[](auto& draft) {
             // Equal marks side by side are written as a range, 1-3,1, while the left wall stays
             // an entry of its own.
             for (int i = 0; i < 3; ++i) draft.mark({i, 0}, "wall", "up");
             draft.mark({0, 0}, "wall", "left");
         },
         "wall: 1,1 left, 1-3,1 up\n"},
        {[](auto& draft) {
             // A place has one direction of gravity, so "up" replaces "left" at 1,1, whereas walls
             // at one place add up.
             draft.mark({0, 0}, "gravity", "left"), draft.mark({1, 0}, "gravity", "left");
             draft.mark({0, 0}, "gravity", "up");
         },
         "gravity: 2,1 left, 1,1 up\n"},
        {[](auto& draft) {
             // Generators that the text doesn't name stand along the top row; taking one away
             // makes the other three be written out.
             draft.unmark({0, 2}, "generators");
         },
         "generators: 2-4,3\n"},
        {[](auto& draft) {
             // The line doesn't exist yet, so it is begun with default numbers.
             draft.mark({0, 0}, "crabs");
         },
         "crabs: every 2, most 5, from 1,1\n"},
        {[](auto& draft) {
             // The belt must come through unchanged when a teleport is unmarked at one of its
             // ends.
             draft.join("teleport", {{0, 0}, {2, 2}}), draft.join("belt", {{0, 1}, {1, 1}, {1, 2}, {0, 2}});
             draft.join("teleport", {{1, 0}, {3, 2}}), draft.unmark({2, 2}, "teleport");
         },
         "belt: 1,2 2,2 2,3 1,3\n"},
        {[](auto& draft) {
             // Two events with the same 3 in front share one entry.
             draft.mark({0, 0}, "event", "3 redButterfly"), draft.mark({1, 0}, "event", "3 blueButterfly");
             draft.mark({0, 2}, "queue", "redBlock redBlock");
         },
         "event: 3 redButterfly 1,1 blueButterfly 2,1\nqueue: 1,3 redBlock redBlock\n"},
        {[](auto& draft) {
             // Bears are counted for the level as a whole: three less one leaves 2, although the
             // one is unmarked at another place than it was marked.
             for (int i = 0; i < 3; ++i) draft.mark({0, 0}, "bears", "1x2");
             draft.mark({0, 0}, "bears", "2x4"), draft.unmark({3, 2}, "bears", "1x2");
         },
         "bears: 2 1x2, 1 2x4\n"},
        {[](auto& draft) {
             // Unmarking one of its places removes the first hint as a whole, and the one that is
             // left bears the number 1.
             draft.join("hint", {{0, 0}, {1, 0}}), draft.join("hint", {{1, 1}, {1, 2}}),
                 draft.unmark({1, 0}, "hint");
         },
         "hint: 1 \"tr_hint1_1\" 2,2 2,3\n"},
        {[](auto& draft) {
             // Rows are dropped from the top and columns added on the right. The wall stood in the
             // dropped row, so no wall line may appear between colours and board.
             draft.mark({0, 2}, "wall", "up"), draft.setSize({5, 2});
         },
         "colours: red green blue\nboard:\n    o 1 o o o\n    o o o - o\n"},
        {[](auto& draft) { // a place that is gone is named nowhere
             draft.mark({0, 0}, "wall", "up"), draft.mark({2, 0}, "wall", "up"), draft.mark({0, 0}, "spawn");
             draft.join("teleport", {{0, 0}, {2, 2}}), draft.takeOff({0, 0}), draft.takeOff({0, 0});
         },
         "colours: red green blue\nwall: 3,1 up\nboard:\n"},
    };
    for (auto& [stroke, text] : cases)
        EXPECT_NE(draw(stroke).find(text), std::string::npos) << draw(stroke) << text;
}

TEST(LevelDraft, paintsLargeBlocksWithAllTheirParts) {
    LevelDraft draft(draftBay);
    draft.paint({1, 2}, "bv_octopusMain");
    EXPECT_TRUE(draft.errors().empty()) << draft.errors()[0].text;
    // The main part shares its place with the top left one, so this stack has two blocks.
    EXPECT_EQ(draft.pick({1, 2}).blocks, (LevelDraft::Stack{"bv_octopusTopLeft", "bv_octopusMain"}));
    EXPECT_EQ(draft.pick({2, 1}).blocks, LevelDraft::Stack{"bv_octopusBottomRight"});
    // Taking off one part clears the other three too. Random blocks fill the gap, also at {1, 1},
    // where a fixed block stood before the painting.
    draft.takeOff({2, 1});
    for (IntVector2 place : {IntVector2{1, 2}, {2, 2}, {1, 1}, {2, 1}})
        EXPECT_EQ(draft.pick(place).blocks, LevelDraft::Stack{"randomBlock"});
}

TEST(LevelDraft, namesTheElementThatWasMeant) {
    // A name without its ending, one without prefix and number, and one with a letter left out.
    const std::pair<const char*, const char*> cases[]{
        {"purple", "purpleBlock"}, {"chain", "bv_chain1"}, {"redBlok", "redBlock"}};
    for (auto& [typed, meant] : cases) {
        LevelDraft draft(Text::replace(draftBay, "goals: redBlock", std::string("goals: ") + typed));
        ASSERT_FALSE(draft.errors().empty());
        EXPECT_EQ(draft.errors()[0].line, 4);
        EXPECT_NE(draft.errors()[0].text.find(std::string("did you mean ") + meant + "?"), std::string::npos)
            << draft.errors()[0].text;
    }
}

TEST(LevelDraft, isWhatItsTextSays) {
    LevelDraft draft(draftBay);
    // Four by three places less the hole make 11.
    EXPECT_EQ(draft.board()->cellPositionModels.size(), 11u);
    // Both paints that follow belong to this stroke and go back with one undo.
    draft.beginStroke();
    draft.paint({0, 0}, "bv_box1"), draft.paint({1, 0}, "bv_box1");
    draft.beginStroke(); // one that misses the board
    draft.paint({7, 7}, "bv_box1");
    std::string painted = draft.text();
    draft.type(painted + "wall: 9,9 up\n");
    ASSERT_EQ(draft.errors().size(), 1u);
    // The text had nine lines, so the typed one is the tenth.
    EXPECT_EQ(draft.errors()[0].line, 10);
    EXPECT_EQ(draft.board()->cellPositionModels.size(), 11u) << "it is drawn all the same";
    draft.paint({2, 0}, "bv_box1");
    // One undo goes back past the typed line and the paint after it, to the text before both.
    EXPECT_TRUE(draft.undo());
    EXPECT_EQ(draft.text(), painted);
    EXPECT_TRUE(draft.errors().empty());
    // The stroke beside the board changed nothing and left no step, so this undo already reaches
    // the start.
    EXPECT_TRUE(draft.undo());
    EXPECT_EQ(draft.text(), draftBay);
    EXPECT_FALSE(draft.undo());
    EXPECT_TRUE(draft.redo());
    EXPECT_EQ(draft.text(), painted);
}

}
