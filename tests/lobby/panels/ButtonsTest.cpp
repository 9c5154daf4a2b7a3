/*
 * Checks the buttons of the lobby: those that open popups, the one a cut scene waits for, and the
 * groups that hide together. A tap is raised on the Button component, so it travels through the
 * subscription each button made for itself. TestPopups stands in for the real popups and tells by
 * name which are open.
 */
#include "core/ports/IDialogueController.h"
#include "engine/base/Log.h"
#include "engine/ui/Button.h"
#include "goods/products/CurrencyPopupController.h"
#include "lobby/panels/GoldsPopupButton.h"
#include "lobby/panels/LobbyButtonsToggler.h"
#include "lobby/panels/LobbyScreenplayButton.h"
#include "lobby/spare/PopupButtons.h"
#include "tests/support/TestGame.h"
#include "tests/support/TestPopups.h"
#include "ui/tweens/PropertyTweeners.h"

#include <gtest/gtest.h>

namespace game {

class ButtonsTest : public testing::Test {
protected:
    using Names = std::vector<std::string>;

    // Only popup buttons have a resource to set, so the others skip that line at compile time. The
    // frame lets the new button start before anybody presses it.
    template<class T> Ref<T> add() {
        auto node = SceneNode::create("Button");
        node->add<Button>();
        auto button = node->add<T>();
        if constexpr (std::derived_from<T, PopupButton>) button->popupResource = "offer";
        game.frames(1);
        return button;
    }
    template<class T> static void press(const Ref<T>& button) {
        button->node()->template get<Button>()->onClick.raise();
    }

    // Declared before the popups, so the game exists when they are made and outlives the fixture's
    // hold on them.
    TestGame game;
    std::shared_ptr<TestPopups> popups = TestPopups::create();
};

TEST_F(ButtonsTest, openTheirPopupUnlessSomethingForbidsIt) {
    struct Talks : IDialogueController {
        bool isActive = true;
        bool isConversationActive() const override { return isActive; }
    };
    auto talks = std::make_shared<Talks>();
    // The talk is registered as going on before the button exists. Later only its flag changes, so
    // the button has to ask again at each tap.
    ComponentProvider::registerComponent<IDialogueController>(talks);
    press(add<InGamePopupButton>()); // nobody plays
    auto button = add<ConversationBlockedPopupButton>();
    press(button);
    EXPECT_EQ(popups->names(), Names{});
    talks->isActive = false;
    press(button);
    EXPECT_EQ(popups->names(), Names{"offer"});
    popups->close();

    int calls = 0;
    // By the time the popup has closed, both callbacks have been called, once each or the count
    // would differ from 2.
    button->openPopupExternal([&] { ++calls; }, [&] { ++calls; });
    popups->close();
    EXPECT_EQ(calls, 2);

    auto rum = add<RumPopupButton>();
    // The name set here doesn't help: with no rum another popup would be due, and none is given.
    rum->isResourseNotEmpty = "enough";
    press(rum);
    EXPECT_EQ(popups->names(), Names{}) << "the player has none, and there is no popup for that";
}

TEST_F(ButtonsTest, thePlusOpensTheShopOnce) {
    SceneNode::create("Shop")->add<CurrencyPopupController>()->make();
    auto golds = add<GoldsPopupButton>();
    auto purse = SceneNode::create("Purse");
    golds->objectsToHide = {purse};
    press(golds);
    // The second tap comes while the shop is open and must not open another.
    press(golds);
    EXPECT_EQ(popups->names(), Names{"Shop2/ShopPopup"});
    // What the button hides stays away just as long as the shop is open.
    EXPECT_FALSE(purse->isActive());
    popups->close();
    EXPECT_TRUE(purse->isActive());

    // With this set, neither an offer nor the plus opens anything.
    popups->store = {"the store is closed"};
    auto offer = add<ShopButton>();
    offer->popupResource = "Offer";
    press(offer);
    press(golds);
    EXPECT_EQ(popups->names(), Names{});
}

TEST_F(ButtonsTest, aCutSceneHearsOfTheTapOnce) {
    auto picture = SceneNode::create("Picture")->add<RawImage>();
    auto screenplay = SceneNode::create("Screenplay")->add<LobbyScreenplayButton>();
    screenplay->button = picture;
    screenplay->arrow = SceneNode::create("Arrow");
    EXPECT_EQ(LobbyScreenplayButton::instance(), screenplay);
    Names errors;
    Action<std::string, std::string, Log::Level> listener = [&](const std::string& text, const std::string&,
                                                                Log::Level) { errors.push_back(text); };
    Log::received.add(listener);
    int taps = 0;
    // There is no such icon. That is logged, but the button has to appear all the same, or the cut
    // scene would wait forever for a tap.
    screenplay->showButton("none", [&] { ++taps; });
    // The listener writes to a local list, so it is taken out as soon as the call is over.
    Log::received.remove(listener);
    EXPECT_TRUE(std::ranges::count(errors, "::Failed to load screenplayButton icon none"));
    EXPECT_TRUE(screenplay->arrow->isActive());
    screenplay->onButtonClick();
    // The first tap uses up the callback, so this one is heard by nobody.
    screenplay->onButtonClick();
    EXPECT_EQ(taps, 1);
    EXPECT_FALSE(screenplay->arrow->isActive());
}

TEST_F(ButtonsTest, makeRoomTogether) {
    std::vector<Ref<LobbyButtonsToggler>> togglers;
    for (int i = 0; i < 3; ++i) {
        auto toggler = SceneNode::create("Group")->add<LobbyButtonsToggler>();
        auto tween = toggler->node()->add<TweenScale>();
        // The tween rests until a group is hidden or shown. Its end has to be tied to onHidden by
        // hand, since the node is built in code.
        tween->setEnabled(false);
        tween->duration = 0.2f;
        tween->onFinished.add({toggler.get(), &LobbyButtonsToggler::onHidden});
        toggler->appearTween = tween;
        togglers.push_back(toggler);
    }
    // One group goes without a word. Hiding and showing all must pass over it and still reach
    // those on both sides.
    destroyNow(togglers[1]->node());
    LobbyButtonsToggler::hideAll();
    // Leaves more than twice the 0.2 seconds of the tween.
    game.seconds(0.5);
    EXPECT_FALSE(togglers[0]->node()->isActive() || togglers[2]->node()->isActive());
    LobbyButtonsToggler::showAll();
    game.seconds(0.5);
    EXPECT_TRUE(togglers[0]->node()->isActive() && togglers[2]->node()->isActive());
}

}
