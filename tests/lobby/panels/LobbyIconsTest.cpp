/*
 * Checks the column of icons at the side of the lobby: who gets a place, in which order they
 * stand, when they hide and how the column fits its view. Icons are made from one template through
 * the manager, which hands them to the panel of their side. Settings changed on the template count
 * for icons added afterwards. Visibility is read through the whole tree, because an icon can be
 * hidden by what it hangs on.
 */
#include "lobby/panels/LobbyIconContainerManager.h"

#include "core/steplets/NotScriptletTimer.h"
#include "engine/ui/CanvasGroup.h"
#include "lobby/panels/LobbyIconPanel.h"
#include "tests/support/TestGame.h"
#include "tests/support/TestPopups.h"

#include <gtest/gtest.h>

namespace game {

class LobbyIconsTest : public testing::Test {
protected:
    LobbyIconsTest() {
        auto side = SceneNode::create("Left");
        // The panel is filled while asleep, and so is the manager below, which needs its list of
        // panels before it wakes.
        side->setActive(false);
        auto panel = side->add<LobbyIconPanel>();
        side->add<UiRect>();
        panel->scrollView = side->add<ScrollView>();
        panel->scrollView->content = SceneNode::create("Icons", side)->add<UiRect>();
        panel->iconContainerTemplate = SceneNode::create("Place", side)->add<BaseLobbyIconWrapper>();
        side->setActive(true);
        auto node = SceneNode::create("Icons");
        node->setActive(false);
        icons = node->add<LobbyIconContainerManager>();
        icons->panels = {panel};
        node->setActive(true);
        // The members declared below are ready by now, so the game exists before anything is
        // created here.
        wheel = SceneNode::create("Wheel")->add<BaseLobbyIcon>();
    }
    static bool isSeen(const Ref<BaseLobbyIcon>& icon) { return icon->node()->isActiveInTree(); }

    TestGame game;
    std::shared_ptr<TestPopups> popups = TestPopups::create();
    Ref<LobbyIconContainerManager> icons;
    Ref<BaseLobbyIcon> wheel; // a template
};

TEST_F(LobbyIconsTest, waitForAPlaceWhereOthersMatterMore) {
    wheel->panel = LobbyIconSide::Right;
    // The fixture has a left panel only, so the call gives back nothing.
    EXPECT_FALSE(icons->addIcon("right", wheel)) << "there is no such side";
    wheel->panel = LobbyIconSide::Any;
    // Four icons fill the panel. A fifth is taken in but waits unseen.
    for (auto* name : {"1", "2", "3", "4"}) EXPECT_TRUE(isSeen(icons->addIcon(name, wheel)));
    auto fifth = icons->addIcon("5", wheel);
    EXPECT_FALSE(isSeen(fifth));
    EXPECT_EQ(icons->addIcon("1", wheel), icons->getIcon("1")) << "it is there already";

    // Icons already there keep their old importance, so the new one outranks them all.
    wheel->importance = 2;
    auto urgent = icons->addIcon("urgent", wheel);
    EXPECT_TRUE(isSeen(urgent));
    EXPECT_FALSE(isSeen(icons->getIcon("4"))) << "the last of those that matter less";
    // Hiding frees the place as well. It goes back to 4, who was pushed out, and not to the fifth,
    // who came later.
    urgent->hide();
    EXPECT_TRUE(isSeen(icons->getIcon("4")));
    EXPECT_FALSE(isSeen(fifth));

    // Removing hands the icon over and forgets its name, so a second removal finds nothing. The
    // freed place goes to the fifth.
    auto first = icons->removeIcon("1");
    EXPECT_FALSE(isSeen(first) || icons->getIcon("1") || icons->removeIcon("1"));
    EXPECT_TRUE(isSeen(fifth));
    first->show(); // it is its owner's now
    EXPECT_NE(first->node()->parent(), fifth->node()->parent());
}

TEST_F(LobbyIconsTest, standInTheSameOrderWhoeverCameFirst) {
    // Equal priorities leave the names to decide, whatever the order of arrival.
    wheel->priorityInPanel = 3;
    auto order = [&](std::vector<std::string> arrivals) {
        std::map<int, std::string> places;
        for (auto& name : arrivals) icons->addIcon(name, wheel);
        // Each icon hangs in a place of its own, so the order is that of the parents. The map
        // sorts them by index.
        for (auto& name : arrivals) places[icons->getIcon(name)->node()->parent()->siblingIndex()] = name;
        std::string seen;
        for (auto& [place, name] : places) seen += name;
        // Empties the panel at once, so the next arrivals don't meet the old ones.
        for (auto& name : arrivals) destroyNow(icons->removeIcon(name)->node());
        return seen;
    };
    EXPECT_EQ(order({"a", "b", "c"}), "abc");
    EXPECT_EQ(order({"c", "a", "b"}), "abc");
}

TEST_F(LobbyIconsTest, comeAndGoAtOnceButNotUnderAPopup) {
    auto icon = icons->addIcon("wheel", wheel);
    icon->hide();
    EXPECT_FALSE(isSeen(icon));
    icon->show();
    EXPECT_TRUE(isSeen(icon));

    icon->hide();
    popups->openPopup("any");
    // Under a popup the wish to be seen is only remembered. It is fulfilled when the popup closes,
    // with no frame between.
    icon->show();
    auto late = icons->addIcon("late", wheel);
    EXPECT_FALSE(isSeen(icon) || isSeen(late));
    popups->close();
    EXPECT_TRUE(isSeen(icon) && isSeen(late));

    popups->missing = {"none"};
    // A popup that fails to open must not hold the icons back, as no closing would ever set them
    // free.
    popups->openPopup("none");
    EXPECT_TRUE(isSeen(icons->addIcon("later", wheel)));
}

TEST_F(LobbyIconsTest, takeTapsOnlyWhereTheyAreSeen) {
    auto icon = icons->addIcon("wheel", wheel);
    // At 0 the icon lies within the view, at -1000 far below it. There it has to be both invisible
    // and deaf to taps.
    for (float y : {0.f, -1000.f}) {
        icon->node()->setLocalPosition({0, y, 0});
        game.frames(1);
        auto group = icon->node()->get<CanvasGroup>();
        EXPECT_EQ(group->alpha > 0, y == 0);
        EXPECT_EQ(group->takesTouches, y == 0);
    }
}

TEST_F(LobbyIconsTest, getSmallerWhereALittleRoomIsMissing) {
    auto scroll = icons->panels[0]->node()->get<ScrollView>();
    scroll->node()->get<UiRect>()->setSizeDelta({100, 450});
    // The view is 450 high. Content of 500 is shrunk to 450 / 500 = 0.9 and fits. For 600 it would
    // take 0.75, which is too small, so it keeps its size and scrolls: hasRoom() is true there.
    for (auto [height, scale, hasRoom] :
         {std::tuple{400.f, 1.f, false}, {500.f, 0.9f, false}, {600.f, 1.f, true}}) {
        scroll->content->setSizeDelta({100, height});
        game.frames(2);
        EXPECT_FLOAT_EQ(scroll->content->node()->localScale().y, scale) << height;
        EXPECT_EQ(scroll->hasRoom(), hasRoom) << height;
    }
    // Goes to the far end while the content is still 600 high. When it shrinks to 500 it fits
    // again, and its offset has to return to 0.
    scroll->setPosition({0, 0});
    game.frames(2);
    EXPECT_FLOAT_EQ(scroll->position().y, 0);
    scroll->content->setSizeDelta({100, 500}); // an icon goes
    game.frames(2);
    EXPECT_FLOAT_EQ(scroll->content->anchoredPosition().y, 0) << "nobody could scroll back to the first one";
}

TEST_F(LobbyIconsTest, tellTheirFeatureOfATapAndGoWhenTheirTimeIsOver) {
    auto icon = icons->addIcon("wheel", wheel), other = icons->addIcon("other", wheel);
    auto timer = NotScriptletTimer::create();
    int taps = 0, all = 0, animated = 0;
    icons->iconClicked.add([&] { ++all; });
    // Both icons share one timer, but only this one is told by the last argument to go when it
    // runs out.
    icon->init([&] { ++taps; }, timer, true);
    other->init({}, timer);
    icon->onButtonClick();
    // An icon without a callback can still be tapped, and the manager's event counts it: 2 in all
    // against 1 for the feature.
    other->onButtonClick();
    EXPECT_EQ(taps, 1);
    EXPECT_EQ(all, 2);
    timer->beginCount(3);
    game.seconds(5);
    EXPECT_FALSE(isSeen(icon));
    EXPECT_TRUE(isSeen(other));
    // The callback comes at once for a hidden icon, so whoever waits for the animation can go on.
    icon->animate("Jump", [&] { ++animated; });
    EXPECT_EQ(animated, 1) << "nobody waits for what isn't seen";
}

}
