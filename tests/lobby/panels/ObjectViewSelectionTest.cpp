/*
 * Checks how the player chooses the look of an object in the lobby. A tap on the object opens a
 * panel with one option for each look, and a chosen look is tried on at once. Accepting stores it,
 * going back restores the former one. A cut scene can ask for the same choice and wait until it is
 * made.
 */
#include "lobby/spare/ObjectViewSelectionUI.h"

#include "core/registry/SceneComponentProvider.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

class ObjectViewSelectionTest : public testing::Test {
protected:
    class Look : public AbstractObjectContainerStateView {
    public:
        Ref<Sprite> preview() override { return {}; }
        Ref<Graphic> graphic() const override { return node()->get<Image>(); }
    };
    // Keeps the looks in memory by the object's name. A name not stored yet gives an empty state.
    struct States : IObjectContainerViewStateProvider {
        std::map<std::string, std::string> stored;
        std::string getState(const std::string& name) override { return stored[name]; }
        void saveState(const std::string& name, const std::string& state) override { stored[name] = state; }
    };

    ObjectViewSelectionTest() {
        auto root = SceneNode::create("Panel");
        // The panel sleeps until its buttons, its option and the provider of states are set,
        // because waking may already use them.
        root->setActive(false);
        panel = root->add<ObjectViewSelectionUI>();
        // Goes through pointers to the two fields, so each gets a button of its own.
        for (auto* button : {&panel->acceptButton, &panel->rejectButton})
            *button = SceneNode::create("Button", root)->add<Button>();
        panel->optionsParent = SceneNode::create("Options", root);
        auto option = SceneNode::create("Option", root);
        // The option is a pattern for those the panel makes, so it stays out of sight itself.
        option->setActive(false);
        panel->option = option->add<ObjectPanelViewUI>();
        panel->option->image = option->add<Image>();
        panel->option->button = option->add<Button>();
        panel->setIObjectContainerViewStateProvider(states);
        root->setActive(true);

        auto node = SceneNode::create("Hut");
        node->setActive(false);
        hut = node->add<ObjectContainerViewUI>();
        hut->button = node->add<Button>();
        // The name of each child is the name of its look, and their order is that of the options:
        // warm comes first.
        for (auto* name : {"warm", "sea"}) {
            auto look = SceneNode::create(name, node);
            look->add<Image>();
            hut->states.push_back(look->add<Look>());
        }
        // Stored before the hut wakes, so that it opens with its second look and a wrong fallback
        // to the first would show.
        states->stored["Hut"] = "sea";
        node->setActive(true);
        game.frames(4);
    }

    TestGame game;
    std::shared_ptr<States> states = std::make_shared<States>();
    Ref<ObjectViewSelectionUI> panel;
    Ref<ObjectContainerViewUI> hut;
};

TEST_F(ObjectViewSelectionTest, aLookIsSeenAtOnceAndKeptWhenItIsAccepted) {
    EXPECT_EQ(hut->activeState(), "sea") << "as it was stored";
    hut->button->onClick.raise();
    ASSERT_EQ(panel->options().size(), 2u);
    // Only tries the look on. Nothing is accepted yet, so the back button can still return to sea.
    panel->options()[0]->button->onClick.raise();
    EXPECT_EQ(hut->activeState(), "warm");
    EXPECT_TRUE(panel->backButtonReceive());
    EXPECT_EQ(hut->activeState(), "sea") << "the back button gives up";
    EXPECT_FALSE(panel->isActive());

    hut->button->onClick.raise();
    // Does what a tap on the option does, by name. It takes the accept button to write the look to
    // the store.
    panel->changeObjectView("warm");
    panel->acceptButton->onClick.raise();
    EXPECT_EQ(states->stored["Hut"], "warm");
    EXPECT_EQ(hut->activeState(), "warm");
}

TEST_F(ObjectViewSelectionTest, aCutSceneWaitsForTheChoice) {
    int calls = 0;
    // Runs over several frames, so the test lets some pass before it looks. The stored sea gives
    // way to the first look, and there is no button to refuse, as the scene needs an answer.
    panel->startSteplet(panel->customizeObject("Hut", [&] { ++calls; }));
    game.frames(3);
    EXPECT_EQ(hut->activeState(), "warm") << "it begins with the first look";
    EXPECT_FALSE(panel->rejectButton->node()->isActive());
    EXPECT_EQ(calls, 0);
    panel->acceptButton->onClick.raise();
    game.frames(2);
    EXPECT_EQ(calls, 1);
    // An unknown name has to end in the callback too, or the cut scene would never go on.
    panel->startSteplet(panel->customizeObject("there is no such thing", [&] { ++calls; }));
    game.frames(5);
    EXPECT_EQ(calls, 2);
}

}
