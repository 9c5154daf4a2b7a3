/*
 * Steps a small game by hand to check that a tab controller shows one page at most, and that a
 * locked button stays blocked for as long as the steplet started by its click. Both tests read the
 * result from the nodes and components themselves.
 */
#include "tests/support/TestGame.h"
#include "ui/popups/PopupTab.h"
#include "ui/spare/AwaitableUIElementLocker.h"

#include <gtest/gtest.h>

namespace game {

TEST(TabsController, keepsOnePageOpen) {
    TestGame game;
    std::vector<Ref<PopupTab>> tabs;
    for (const char* name : {"Shop", "Offers", "Chests"}) {
        auto page = SceneNode::create(name);
        page->setActive(false);
        tabs.push_back(SceneNode::create("Tab")->add<PopupTab>());
        tabs.back()->tabContent = page->add<PopupTabContent>();
    }
    TabsController controller(tabs);
    auto open = [&] {
        std::string pages;
        for (auto& tab : tabs) pages += tab->tabContent->node()->isActive() ? 'x' : '-';
        return pages;
    };
    EXPECT_EQ(open(), "x--");
    controller.openTab(2);
    // Index 5 lies past the three tabs, so the call changes nothing and the third page stays open.
    controller.openTab(5);
    EXPECT_EQ(open(), "--x");
    tabs[2]->hide();
    EXPECT_EQ(open(), "---");
    tabs[1]->open();
    EXPECT_EQ(open(), "-x-");
    EXPECT_EQ(controller.currentTab(), tabs[1]);
}

TEST(AwaitableButtonLocker, isLockedWhileItsWorkLastsAlsoWhenItFails) {
    TestGame game;
    for (bool fails : {false, true}) {
        auto node = SceneNode::create("Buy");
        auto button = node->add<Button>();
        auto locker = node->add<AwaitableButtonLocker>();
        locker->uiElement = button;
        int runs = 0;
        struct Work {
            // Its values come as parameters because a coroutine copies those into its frame, while
            // captures of a lambda end with the lambda.
            static Steplet run(int* runs, bool fails) {
                ++*runs;
                co_yield Seconds{0.5};
                if (fails) throw Error("no connection");
            }
        };
        locker->init([&] { return Work::run(&runs, fails); });
        game.frames(1);
        locker->click();
        game.seconds(0.2);
        EXPECT_FALSE(button->interactable);
        // By now 0.7 seconds have passed, more than the 0.5 of the work.
        game.seconds(0.5);
        EXPECT_TRUE(button->interactable);
        EXPECT_EQ(runs, 1);
    }
}

}
