/*
 * Checks when a rewarded film may be offered and what watching it brings. Each offer is a fresh
 * scene node with a button, a place and the validators or actions that a test names, and it reads
 * its limits from the parameters that the fixture's constructor writes. Tests then change the
 * player's history and profile, or press the button and let the network of Cinema play a film.
 * What counts is whether the button can be clicked, what the player owns and what the history
 * holds afterwards.
 */
#include "goods/adverts/RewardedAdButton.h"
#include "engine/base/Files.h"
#include "engine/scene/Scenes.h"
#include "goods/adverts/CurrentLvlAdsValidator.h"
#include "goods/adverts/GiveProductAction.h"
#include "goods/adverts/InvokeEventAdsAction.h"
#include "goods/adverts/IsVideoReadyAdsValidator.h"
#include "goods/adverts/LastPurchaseAdsValidator.h"
#include "goods/adverts/LastUsageAdsValidator.h"
#include "goods/spare/IsNotFirstVisitAdsValidator.h"
#include "goods/spare/UsageCountInPeriodSceneNodeValidator.h"
#include "goods/spare/UsageCountInSessionAdsValidator.h"
#include "goods/spare/VisitCountInTimeAdsValidator.h"
#include "goods/spare/VisitInSessionAdsValidator.h"
#include "tests/goods/adverts/Cinema.h"

namespace game {

class RewardedAdButtonTest : public Cinema {
protected:
    RewardedAdButtonTest() {
        // Limits exist for "Here" alone. The numbers used in the tests lie on either side of
        // these, such as 600 and 601 seconds for the interval.
        open(
            R"("enabledFromRAM": -1, "validation": [{"location": "Here", "intervalInSecond": 600, "limitInInterval": 1,
            "lastPurchaseInSecond": 100, "usageCountInSession": 2, "maxVisitCountInSession": 1,
            "maxVisitCountInInterval": 2, "visitIntervalInSecond": 600}])");
    }
    // The fold adds the parts in the order they are named, after the place is set and before the
    // button. The node wakes last, when the button can find all of them.
    template<class... Parts> Ref<RewardedAdButton> offer(const std::string& location = "Here") {
        auto node = SceneNode::create("Offer");
        node->setActive(false);
        node->add<Button>();
        node->add<AdsAvailabilityValidator>()->location = location;
        (node->add<Parts>(), ...);
        auto button = node->add<RewardedAdButton>();
        node->setActive(true);
        return button;
    }
    // Raises the click itself and doesn't look at interactable, so a second press reaches the
    // button even while a film is running.
    static void press(const Ref<RewardedAdButton>& button) { button->node()->get<Button>()->onClick.raise(); }
};

TEST_F(RewardedAdButtonTest, aFilmIsOfferedWithinTheLimitsOfItsPlace) {
    // The null pointer only carries the type, as a template argument is awkward to name when
    // calling a lambda. Nothing reads through it.
    auto isOffered = [this]<class Kind>(Kind*) { return offer<Kind>()->canBeClicked(); };
    EXPECT_FALSE(offer("Nowhere")->canBeClicked()) << "a place without limits";
    EXPECT_TRUE(offer()->canBeClicked());

    // None of these three uses up the interval: one is from another place, one is a second too old
    // and one lies in the future. The next film, exactly 600 seconds old, does.
    saw("Elsewhere", 10);
    saw("Here", 601);
    saw("Here", -50); // while the clock was ahead
    EXPECT_TRUE(isOffered((LastUsageAdsValidator*)nullptr));
    saw("Here", 600);
    EXPECT_FALSE(isOffered((LastUsageAdsValidator*)nullptr));
    // One film at the edge of the interval still leaves this validator content, and a second one
    // from 5 seconds ago doesn't.
    EXPECT_TRUE(isOffered((UsageCountInPeriodSceneNodeValidator*)nullptr));
    saw("Here", 5);
    EXPECT_FALSE(isOffered((UsageCountInPeriodSceneNodeValidator*)nullptr));

    EXPECT_TRUE(isOffered((UsageCountInSessionAdsValidator*)nullptr));
    // Until now the films belonged to no current session. Moving all five into it, four of them
    // from "Here", goes beyond the limit of 2.
    for (auto& film : profile().advertisementModels()) film.sessionId = AdHistory::currentSession();
    EXPECT_FALSE(isOffered((UsageCountInSessionAdsValidator*)nullptr));

    profile().setLastPurchaseDateTime(DateTimeProvider::now() - std::chrono::seconds(100));
    EXPECT_FALSE(isOffered((LastPurchaseAdsValidator*)nullptr));
    profile().setLastPurchaseDateTime(DateTimeProvider::now() - std::chrono::seconds(102));
    EXPECT_TRUE(isOffered((LastPurchaseAdsValidator*)nullptr));

    EXPECT_FALSE(isOffered((VisitInSessionAdsValidator*)nullptr)) << "it was offered before";
    EXPECT_FALSE(isOffered((VisitCountInTimeAdsValidator*)nullptr));
    // The same question gets two answers, because asking makes an offer and that counts as a
    // visit. The order of these two lines matters.
    EXPECT_FALSE(isOffered((IsNotFirstVisitAdsValidator*)nullptr));
    EXPECT_TRUE(isOffered((IsNotFirstVisitAdsValidator*)nullptr));

    EXPECT_TRUE(isOffered((IsVideoReadyAdsValidator*)nullptr));
    // The network still has a film, so the refusal comes from the profile.
    profile().setShowAds(false);
    EXPECT_FALSE(isOffered((IsVideoReadyAdsValidator*)nullptr));
}

TEST_F(RewardedAdButtonTest, whatAFilmBringsIsPaidOnceAndAFilmThatIsLeftBringsNothing) {
    auto button = offer<LastUsageAdsValidator, GiveProductAction, InvokeEventAdsAction>();
    button->node()->get<GiveProductAction>()->productName = tool;
    std::vector<bool> told;
    button->node()->get<InvokeEventAdsAction>()->success.add(
        [&](bool isWatched) { told.push_back(isWatched); });
    press(button);
    play(false);
    // The button isn't expected back at once after a film that was left, so a little more than a
    // second of game time passes first.
    game.seconds(1.1);
    EXPECT_EQ(has("bonusLife"), 0);
    EXPECT_TRUE(button->node()->get<Button>()->interactable) << "the offer is there again";
    press(button);
    // The second press and the second report must add nothing: one payment of 2 lives and 100
    // gold, and one true in told.
    press(button);
    play(true);
    network->rewarded.raise(""); // some report it twice
    wait();
    EXPECT_EQ(has("bonusLife"), 2);
    EXPECT_EQ(has("gold"), 100);
    EXPECT_EQ(told, (std::vector{false, true}));
    EXPECT_FALSE(button->node()->get<Button>()->interactable);
    // Two films were opened but the one that was left isn't in the history. The one that was
    // watched is enough to close the place for the next offer.
    EXPECT_EQ(profile().advertisementModels().size(), 1u);
    EXPECT_FALSE(offer<LastUsageAdsValidator>()->canBeClicked());
}

TEST_F(RewardedAdButtonTest, theRewardIsPaidThoughItsSceneIsGone) {
    auto button = offer<GiveProductAction>();
    button->node()->get<GiveProductAction>()->productName = tool;
    press(button);
    // The frames let the destruction go through while the film is still open, so the payment can't
    // lean on the button or its node.
    destroy(button->node());
    game.frames(3);
    play(true);
    wait();
    EXPECT_EQ(has("bonusLife"), 2);
}

}
