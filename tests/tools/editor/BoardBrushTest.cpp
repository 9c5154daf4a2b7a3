/*
 * Checks what strokes of the editor's brush do to the text of a level. A stroke runs through
 * begin, move and end on a LevelDraft, and the test looks for a piece of the resulting text.
 * Places in the code count from 0 at the bottom left, while marks in the text count from 1, so {0,
 * 0} is written as 1,1.
 */
#include "tools/editor/BoardBrush.h"

#include <gtest/gtest.h>

namespace game {

namespace {

const std::string bay = R"(name: Bay
moves: 20
goals: redBlock 9
colours: red green blue
board:
    o o o o
    o 1 1 o
    o o o o
)";

// The defaults make a plain brush stroke, so a case names what differs from that.
struct Stroke {
    std::string ware;
    IntVector2 from, to;
    BoardBrush::Way way = BoardBrush::Way::Brush;
    bool mirrorsAcross = false, mirrorsUp = false, takesOff = false;
};

// Takes the text before the undo, since one undo must then bring back the whole level as it was,
// however many places the stroke touched.
std::string textAfter(const Stroke& stroke) {
    LevelDraft draft(bay);
    BoardBrush brush;
    brush.choose(stroke.ware);
    brush.way = stroke.way;
    brush.mirrorsAcross = stroke.mirrorsAcross;
    brush.mirrorsUp = stroke.mirrorsUp;
    brush.begin(draft, stroke.from, stroke.takesOff);
    brush.move(draft, stroke.to);
    brush.end(draft);
    EXPECT_FALSE(brush.isAtWork());
    std::string text = draft.text();
    EXPECT_TRUE(draft.undo()) << "a stroke is one step";
    EXPECT_EQ(draft.text(), bay);
    return text;
}

}

TEST(BoardBrush, paintsFromThePressToTheRelease) {
    using Way = BoardBrush::Way;
    // Mirrored across, a stroke over columns 0 and 1 also paints 3 and 2 and fills the row; with
    // both mirrors one press reaches four corners. Fill spreads over like neighbours, so from a
    // corner it goes round the two 1 blocks. A mirrored wall changes sides too: left at 1,1
    // becomes right at 4,1.
    const std::pair<Stroke, const char*> cases[]{
        {{"redBlock", {0, 0}, {1, 0}}, "    o 1 1 o\n    R R o o\n"},
        {{"redBlock", {0, 0}, {1, 0}, Way::Brush, true}, "    o 1 1 o\n    R R R R\n"},
        {{"redBlock", {0, 0}, {0, 0}, Way::Brush, true, true}, "    R o o R\n    o 1 1 o\n    R o o R\n"},
        {{"redBlock", {0, 0}, {2, 1}, Way::Rectangle}, "    R R R o\n    R R R o\n"},
        {{"bv_box3", {1, 1}, {1, 1}, Way::Fill}, "    o 3 3 o\n"},
        {{"redBlock", {0, 0}, {0, 0}, Way::Fill}, "    R R R R\n    R 1 1 R\n    R R R R\n"},
        {{"-", {0, 2}, {0, 2}, Way::Brush, true}, "    - o o -\n"},
        {{"redBlock", {1, 1}, {2, 1}, Way::Brush, false, false, true}, "    o . . o\n"},
        {{"wall left", {0, 0}, {0, 0}, Way::Brush, true}, "wall: 1,1 left, 4,1 right\n"},
        {{"teleport", {0, 0}, {3, 2}}, "teleport: 1,1 > 4,3\n"},
        {{"belt", {0, 0}, {3, 2}}, "belt: 1,1 4,1 4,3 1,3\n"},
        {{"tunnel", {0, 0}, {3, 2}}, "tunnel: 1,1 1,3 4,3\n"},
    };
    for (auto& [stroke, expected] : cases) {
        std::string text = textAfter(stroke);
        EXPECT_NE(text.find(expected), text.npos) << stroke.ware << " gives\n" << text;
    }
}

// The first stroke picks up the place and the second lays it down elsewhere, though the test
// doesn't set the way again in between. Ground has to come along with the blocks.
TEST(BoardBrush, aPickTakesAllLayersAlong) {
    LevelDraft draft(bay);
    draft.paint({1, 1}, "bv_ice2");
    BoardBrush brush;
    brush.way = BoardBrush::Way::Pick;
    brush.begin(draft, {1, 1});
    brush.end(draft);
    brush.begin(draft, {3, 0});
    brush.end(draft);
    EXPECT_EQ(draft.pick({3, 0}), draft.pick({1, 1}));
    EXPECT_EQ(draft.pick({3, 0}).ground, std::vector<std::string>{"bv_ice2"});
}

}
