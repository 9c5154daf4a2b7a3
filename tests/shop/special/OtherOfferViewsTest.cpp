// Windows and steps for special offers that no scene of the game uses at present.
#include "data/profile/UserProfileController.h"
#include "level/bubbles/BlobManager.h"
#include "shop/spare/AdditionalRewardPopup.h"
#include "shop/spare/BonusPackSpecialOfferPopup.h"
#include "shop/spare/OneShotSpecialOfferPopup.h"
#include "shop/spare/RuxaGenericSpecialOfferScenarioItem.h"
#include "shop/spare/RuxaOfferScenario.h"
#include "shop/spare/SpecialOfferStartScenario.h"
#include "shop/special/GenericSpecialOfferScenarioItem.h"
#include "shop/special/SpecialOfferButton.h"
#include "shop/special/SpecialOfferPopup.h"
#include "tests/shop/special/Visits.h"
#include "ui/tweens/PropertyTweeners.h"

namespace game {

namespace {

// Builds a component on a node of its own, without a scene. With no parent given, the node stands
// alone; the tests then set by hand the references a scene would hold.
template<class T> Ref<T> part(const Ref<SceneNode>& parent = {}) {
    return SceneNode::create("Part", parent)->add<T>();
}

std::shared_ptr<SpecialOfferModel> photo() { return Visits::offer("torn_photo"); }

// Clears the screen first, then makes the step. The step takes its icon reference from the item
// that the scene already has, and gets it before the next frames run, so it doesn't start without
// one.
template<class T> void addItem(Visits& play, Ref<T>& item) {
    Visit::instance()->allow(0); // no other window comes by itself any more
    play.engine.seconds(1);
    if (PopupManager::instance()->popupCount()) play.close();
    item = part<T>();
    item->offerIconRef = Scenes::find<GenericSpecialOfferScenarioItem>()->offerIconRef;
    play.engine.seconds(0.5);
}

}

TEST(OtherOfferViews, aBonusComesWithTheSamePayment) {
    Visits play(48);
    auto popup = part<BonusPackSpecialOfferPopup>();
    popup->productController = part<RealCurrencyProductController>(popup->node());
    // The controller's button, like the other references, has to be there before setup() is
    // called.
    popup->productController->node()->add<Button>();
    popup->setup(play.offer("rainy_day"), "rainy_day", "gift_hammer");
    play.engine.seconds(0.5);
    int gold = play.has("gold"), hammers = play.has("boostHammer");
    popup->productController->tryPurchaseProduct();
    play.waitForDisk();
    Buyer::tap("BuyNow");
    play.waitForDisk();
    EXPECT_EQ(play.has("gold"), gold + 850);
    // Gold and hammers have to arrive together after a single tap on BuyNow, and the profile
    // counts them as one purchase, not two.
    EXPECT_GT(play.has("boostHammer"), hammers + 5);
    EXPECT_EQ(UserProfileController::instance()->userProfile()->amountProductsBuy(), 1);
}

TEST(OtherOfferViews, aLastChanceIsOverAfterItsSeconds) {
    Visits play(48);
    auto popup = part<OneShotSpecialOfferPopup>();
    popup->productController = part<RealCurrencyProductController>(popup->node());
    // Set before setup(). After 4 seconds the offer still runs; after 4 + 2.5 = 6.5 it is past the
    // 5 and in its pause.
    popup->timeout = 5;
    auto offer = play.offer("rainy_day");
    offer->userData->markTimerAsStarted();
    popup->setup(offer);
    play.engine.seconds(4);
    EXPECT_TRUE(offer->isActive());
    play.engine.seconds(2.5);
    EXPECT_TRUE(offer->userData->isInCooldown());
}

TEST(OtherOfferViews, oneMoreThingIsTakenWhenTheWindowCloses) {
    Visits play(18);
    auto popup = part<AdditionalRewardPopup>();
    popup->inAppCurrencyProductController = part<InAppCurrencyProductController>(popup->node());
    popup->objectiveInit({Value(std::string("gift_hammer"))});
    int hammers = play.has("boostHammer");
    // Closing is what hands out the gift: no BuyNow is tapped here and no payment is made.
    popup->onCloseButton();
    play.engine.seconds(1);
    EXPECT_GT(play.has("boostHammer"), hammers);
}

TEST(OtherOfferViews, aButtonOfItsOwnFollowsTheOffer) {
    Visits play(48);
    auto node = SceneNode::create("Button");
    // The node is off while the component gets its name, so the button already knows its offer
    // when it is switched on.
    node->setActive(false);
    auto button = node->add<SpecialOfferButton>();
    button->offerName = "torn_photo";
    node->setActive(true);
    // The node was switched on just above, so it is the button that has switched it off again.
    EXPECT_FALSE(node->isActive()) << "it hasn't begun";
    photo()->userData->markTimerAsStarted();
    int64_t begin = photo()->userData->timerStartedTimestamp();
    // No frame has run since the start of the offer. The button has to follow at once, although
    // its own node is off at that moment.
    EXPECT_TRUE(node->isActive());
    play.engine.seconds(2);
    EXPECT_EQ(photo()->userData->timerStartedTimestamp(), begin) << "to be seen doesn't begin it anew";
    photo()->userData->stopTimer();
    EXPECT_FALSE(node->isActive());
}

TEST(OtherOfferViews, piecesOfAPictureWaitForEachOther) {
    Visits play(48);
    auto offer = photo();
    offer->userData->markTimerAsStarted();
    // The middle product is bought before the window exists, so setup() has to find this in the
    // offer's saved progress.
    offer->userData->markProductAsBought(1);
    auto popup = part<SpecialOfferPopup>();
    popup->offerImage = part<SpecialOfferImage>(popup->node());
    for (int i = 0; i < 3; ++i) {
        auto view = part<SpecialOfferProductView>(popup->node());
        // View, product and piece share one index; isSeen() and the purchases below rely on the
        // order in which they are pushed.
        view->productIndex = i;
        view->realCurrencyProductController = part<RealCurrencyProductController>(view->node());
        popup->productViews.push_back(view);
        auto piece = part<SpecialOfferImageFragment>(popup->offerImage->node());
        piece->productView = view;
        piece->appearTween = piece->node()->add<TweenAlpha>();
        // Off until its piece appears. The tween takes 0.2 seconds, so the half-second waits below
        // let it end.
        piece->appearTween->setEnabled(false);
        piece->appearTween->duration = 0.2f;
        popup->offerImage->imageFragments.push_back(piece);
    }
    int merged = 0;
    popup->offerImage->imageMerged.add([&] { ++merged; });
    popup->setup(offer);
    auto isSeen = [&](size_t i) { return popup->offerImage->imageFragments[i]->node()->isActive(); };
    // Checked before any frame runs: a piece bought earlier is there from the start, the others
    // aren't.
    EXPECT_TRUE(!isSeen(0) && isSeen(1) && !isSeen(2));
    play.engine.seconds(0.5);
    // The two that are still missing. Before each of them the picture must not yet count as
    // joined, and after the second it does so once.
    for (int i : {0, 2}) {
        EXPECT_EQ(merged, 0);
        popup->productViews[size_t(i)]->onPurchaseButtonClicked();
        play.waitForDisk();
        Buyer::tap("BuyNow");
        play.waitForDisk();
        play.engine.seconds(0.5);
        EXPECT_TRUE(isSeen(size_t(i)));
    }
    EXPECT_EQ(merged, 1);
    // With the third product bought nothing is left to sell, so the run ends and the pause begins.
    EXPECT_TRUE(offer->userData->isInCooldown());
}

TEST(OtherOfferViews, aStartScenarioOnlyAddsTheIcon) {
    Visits play(48);
    Ref<SpecialOfferStartScenario> item;
    addItem(play, item);
    item->specialOfferName = "captains_choice";
    // With this flag the step starts the offer and adds its button, but opens no window.
    item->activateByIcon = true;
    ASSERT_TRUE(item->checkCondition());
    int ended = 0;
    // Added before execute(), since the step finishes within that call and a later handler would
    // miss it.
    item->executionFinished.add([&] { ++ended; });
    item->execute();
    EXPECT_EQ(ended, 1);
    EXPECT_TRUE(play.hasButton("captains_choice"));
    EXPECT_TRUE(play.offer("captains_choice")->isActive());
    EXPECT_FALSE(PopupManager::instance()->isPopupOpenedOrOpening());
}

TEST(OtherOfferViews, aStepThatStaysLetsOneOfferFollowTheOther) {
    Visits play(48);
    Ref<RuxaGenericSpecialOfferScenarioItem> item;
    addItem(play, item);
    int ended = 0;
    item->executionFinished.add([&] { ++ended; });
    ASSERT_TRUE(item->checkCondition());
    item->execute();
    play.engine.seconds(2);
    EXPECT_TRUE(PopupManager::instance()->isPopupActive("SpecialOffers/TornPhoto"));
    // In contrast to the step above, this one opens a window, and its end is checked after that
    // window is closed.
    play.close();
    EXPECT_EQ(ended, 1);
    EXPECT_TRUE(play.hasButton("torn_photo"));
    // The condition was true before the step ran and is false after it, although the button is
    // still there.
    EXPECT_FALSE(item->checkCondition());
}

TEST(OtherOfferViews, whoThinksForLongIsOfferedABoostOnce) {
    Visits play(21); // dynamite opens
    part<BlobManager>();
    auto watcher = part<RuxaOfferScenario>();
    watcher->popupBoostWait = "RewardPopup";
    watcher->secondsToBoostPopup = 30;
    int opened = 0;
    // Counted when a window starts to open, and by name, so that neither other windows nor the
    // closing in think() disturb the count.
    PopupManager::instance()->openPopupStarted.add(
        [&](const std::string& name) { opened += name == "RewardPopup"; });
    // Runs second by second and closes what has opened, so the watcher sees a player who stays
    // idle and not one in front of an open window.
    auto think = [&](int seconds) {
        for (int i = 0; i < seconds; ++i) {
            play.engine.seconds(1);
            PopupManager::instance()->closeActivePopup();
        }
    };
    think(20);
    EXPECT_EQ(opened, 0);
    // 20 seconds are short of the 30, 40 are past them. After 90 in all a second window would have
    // been due if the offer were repeated.
    think(20);
    EXPECT_EQ(opened, 1);
    think(50);
    EXPECT_EQ(opened, 1);
}

}
