/*
 * Lays out labels in a window and checks two helpers: EvenLetters gives the labels of a row one
 * letter size, and RoomForText makes a panel higher for a long text. Changes show only after
 * frames have run.
 */
#include "engine/ui/Canvas.h"
#include "engine/ui/UiRect.h"
#include "tests/support/TestGame.h"
#include "ui/popups/EvenLetters.h"
#include "ui/popups/RoomForText.h"

#include <gtest/gtest.h>

namespace game {

namespace {

struct FittingTexts : testing::Test {
    TestGame game;
    Ref<SceneNode> window = SceneNode::create("Window");
    FittingTexts() { window->add<Canvas>(); }

    // Adds to whatever window is at the time, so a test that sets it to a panel gets its later
    // labels inside that.
    Ref<Label> write(const std::string& text, Vec2 place, Vec2 size) {
        auto node = SceneNode::create(text, window);
        auto rect = node->add<UiRect>();
        rect->setSizeDelta(size);
        rect->setAnchoredPosition(place);
        auto label = node->add<Label>();
        label->text = text;
        label->shrink = true;
        return label;
    }
};

}

TEST_F(FittingTexts, areAsSmallAsTheirNeighbours) {
    auto go = write("Go", {-100, 0}, {200, 50}), below = write("Stay", {-100, -60}, {200, 50});
    auto begin = write("Begin all anew", {100, 0}, {200, 50});
    for (auto& label : {go, below, begin}) label->node()->add<EvenLetters>();
    game.frames(2);
    // The long text doesn't fit into its box and shrinks; "Go" stands in the same row at height 0
    // and follows, while "Stay" at -60 keeps the full 30.
    EXPECT_LT(begin->letterSize(), 25);
    EXPECT_EQ(go->letterSize(), begin->letterSize());
    EXPECT_EQ(below->letterSize(), 30) << "in another row";
    begin->text = "On";
    game.frames(2);
    EXPECT_EQ(go->letterSize(), 30);
}

TEST_F(FittingTexts, makeTheirPanelHigher) {
    auto panel = SceneNode::create("Panel", window)->add<UiRect>();
    panel->setSizeDelta({300, 200});
    window = panel->node();
    auto message = write("Short", {0, 20}, {260, 40}), below = write("Below", {0, -40}, {260, 40});
    message->wrap = true;
    message->node()->add<RoomForText>();
    game.frames(2);
    EXPECT_EQ(panel->size().y, 200);
    message->text =
        "a message of many words that takes more lines than anybody who drew the window thought of";
    game.frames(2);
    EXPECT_EQ(message->letterSize(), 30);
    EXPECT_GT(message->lineCount(), 2);
    float more = panel->size().y - 200;
    // The panel grows by what the text needs beyond its 40: a text 100 high turns 200 into 260.
    EXPECT_NEAR(message->textSize().y, 40 + more, 0.1);
    auto place = below->node()->get<UiRect>();
    // Both are placed by their middles: a text 100 high has its lower edge at 20 - 50 = -30, so
    // the label below, 40 high, may be at -50 at most.
    EXPECT_LE(place->anchoredPosition().y + 20, 20 - message->textSize().y / 2) << "nothing lies on it";
    message->text = "Short";
    game.frames(2);
    EXPECT_EQ(panel->size().y, 200);
}

}
