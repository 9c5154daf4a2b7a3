/*
 * Builds a drop-down by hand from a caption, a list and one item to copy, then unfolds it, chooses
 * an option and shortens the options. The parts must be in place before onCreate is called, and
 * frames must pass before the items are looked at.
 */
#include "engine/ui/DropDown.h"

#include "engine/ui/Button.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace engine {

TEST(DropDownTest, unfoldsItsOptionsAndTellsWhichOneWasChosen) {
    TestEngine engine;
    auto box = SceneNode::create("Box")->add<DropDown>();
    box->label = SceneNode::create("Caption", box->node())->add<Label>();
    box->list = SceneNode::create("List", box->node());
    box->item = SceneNode::create("Item", box->list);
    box->item->add<Button>();
    SceneNode::create("Text", box->item)->add<Label>();
    box->onCreate();
    box->options = {"gold", "life"};
    box->setCaption("what");
    std::vector<int> told;
    box->onChange.add([&](int value) { told.push_back(value); });
    auto items = [&] { return box->list->allInChildren<Button>(); };

    box->onClick({});
    engine.frames(1);
    ASSERT_EQ(items().size(), 2u);
    EXPECT_EQ(items()[1]->node()->inChildren<Label>()->text, "life");
    EXPECT_EQ(box->label->text, "what");
    // The second item stands for index 1, which is what the listener is told.
    items()[1]->onClick.raise();
    engine.frames(2);
    EXPECT_EQ(told, std::vector{1});
    EXPECT_EQ(box->chosen(), "life");
    EXPECT_FALSE(box->isUnfolded());

    box->options = {"gold"};
    engine.frames(1);
    EXPECT_EQ(box->label->text, "life") << "until it is refreshed";
    // Index 1 doesn't exist among one option, so the choice falls back to -1 and an empty caption.
    box->refresh();
    EXPECT_EQ(box->caption(), "");
    EXPECT_EQ(box->value(), -1);
}

}
