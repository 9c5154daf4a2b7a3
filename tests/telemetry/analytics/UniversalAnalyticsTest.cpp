/*
 * Sends game events and purchases through the analytics module to three listeners and checks who
 * hears what, in which frame and in which order. The listeners write into one global list, each
 * line holding the frames since the deed, the number of the kind and the text, so "1 9: win +" is
 * the second listener one frame later. Every listener that gets an event adds a plus to its "what"
 * parameter, which makes visible that the trackers share one set of parameters. Consent must be
 * given before anything is heard, and after() sets the frame from which the lines count.
 */
#include "telemetry/analytics/UniversalAnalyticsController.h"

#include "core/eventbus/GameEvents.h"
#include "engine/scene/Time.h"
#include "goods/Events.h"
#include "telemetry/PlayerConsent.h"
#include "telemetry/analytics/UniversalAnalyticsModule.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

namespace {

std::vector<std::string> heard; // by all trackers, each with the frame
bool isSecondBroken = false;

// One tracker class per kind, because the three must be distinct component types on one node.
// Their numbers in the lines are 0, 9 and 17.
template<Analytics kind> class Listener : public BaseAnalyticsTracker {
public:
    Analytics typeAnalytics() const override { return kind; }
    void initialize() override {}
    // The plus is added before the throw, so the third listener sees "++" even when the second one
    // breaks. Asking for a missing "what" creates it empty, hence lines such as "win ".
    void track(const std::string& eventName, Texts& paramObjects, int) override {
        note(eventName + " " + paramObjects["what"]);
        paramObjects["what"] += "+";
        if (kind == Analytics::Tune && isSecondBroken) throw Error("broken");
    }
    void trackPurchase(const Texts& parameters, bool validated) override {
        note("paid " + parameters.at("productId") + (validated ? "" : " in a toy store"));
    }
    void forget() override { note("forgets"); }
    static void note(const std::string& text) {
        heard.push_back(Text::format("{0} {1}: {2}", Time::frame() - begun, int(kind), text));
    }
    // A static of a template exists once per kind, so after() has to set all three.
    static inline long begun = 0;
    static void describe(Describe<Listener>& d) { d.template base<BaseAnalyticsTracker>(); }
};
using First = Listener<Analytics::Google>;
using Second = Listener<Analytics::Tune>;
using Third = Listener<Analytics::Pawa>;

}

class UniversalAnalyticsTest : public testing::Test {
protected:
    // The list and the flag are global and outlive a test, so they are reset first. Consent and
    // the event manager are registered before the components that look for them.
    void SetUp() override {
        heard.clear();
        isSecondBroken = false;
        ComponentProvider::registerComponent<IPlayerConsent>(consent);
        ComponentProvider::registerInSingleScope<GameEventManager>();
        auto trackers = SceneNode::create("Trackers");
        trackers->add<First>();
        trackers->add<Second>();
        trackers->add<Third>();
        auto node = SceneNode::create("Analytics");
        module = node->add<UniversalAnalyticsModule>();
        module->usedAnalytics = trackers;
        node->add<UniversalAnalyticsController>();
        game.frames(3);
    }
    // Five frames are enough for three listeners at one per frame. With 0 frames only what happens
    // inside the deed itself is seen.
    std::vector<std::string> after(std::function<void()> deed, int frames = 5) {
        heard.clear();
        First::begun = Second::begun = Third::begun = Time::frame();
        deed();
        game.frames(frames);
        return heard;
    }
    static void happens(const std::string& id, const GameEventsArgs::Args& args) {
        D::i<GameEventManager>()->notify(id, std::make_shared<GameEventsArgs>(nullptr, args));
    }

    using Heard = std::vector<std::string>;
    TestGame game;
    std::shared_ptr<PlayerConsent> consent = std::make_shared<PlayerConsent>();
    Ref<UniversalAnalyticsModule> module;
};

TEST_F(UniversalAnalyticsTest, nobodyHearsAnythingWithoutTheYesNorAfterIt) {
    EXPECT_TRUE(module->initialized());
    EXPECT_EQ(after([] { happens("win", {}); }), Heard{});
    // Only one frame passes, so the third listener's turn has not come yet. After the withdrawal
    // below it is expected to hear only "forgets": the waiting App Started is dropped.
    EXPECT_EQ(after([&] { consent->give(); }, 1), (Heard{"0 0: App Started ", "1 9: App Started +"}));
    EXPECT_EQ(after([&] { consent->withdraw(); }), (Heard{"0 0: forgets", "0 9: forgets", "0 17: forgets"}));
    EXPECT_EQ(after([] { happens("win", {}); }), Heard{});
}

TEST_F(UniversalAnalyticsTest, eachTrackerHearsAnEventAFrameAfterTheOneBefore) {
    consent->give();
    game.frames(5);
    isSecondBroken = true;
    EXPECT_EQ(after([] {
                  // The truth value arrives as the text "True", and a list among the arguments
                  // must not keep the event from being told.
                  happens("win", {{"what", true}, {"lvl", std::vector<int>{1}}});
              }),
              (Heard{"0 0: win True", "1 9: win True+", "2 17: win True++"}));
    // Only a real truth value silences an event; the text "true" under the same name does not.
    EXPECT_EQ(after([] { happens("secret", {{"DoNotTrack", true}}); }), Heard{});
    EXPECT_EQ(after([] { happens("told", {{"DoNotTrack", "true"}}); }, 0), Heard{"0 0: told "});
}

TEST_F(UniversalAnalyticsTest, allKnowAtOnceThatThePlayerLeavesTheGame) {
    consent->give();
    game.frames(5);
    EXPECT_EQ(after(
                  [&] {
                      happens("win", {});
                      // When the game is suspended there may be no next frame, so what waits is
                      // handed out at once. The older event goes first to both remaining
                      // listeners, then App Suspend, all in frame 0.
                      module->onPause(true);
                  },
                  0),
              (Heard{"0 0: win ", "0 0: App Suspend ", "0 9: win +", "0 17: win ++", "0 9: App Suspend +",
                     "0 17: App Suspend ++"}));
}

TEST_F(UniversalAnalyticsTest, purchasesTakeTheirOwnWayAndWhatPlayersTypeStaysHere) {
    consent->give();
    game.frames(5);
    TestPurchaseSucceeded purchase;
    purchase.productId = "gold";
    // Purchases do not wait in the line of events: all three listeners hear of one in the same
    // frame. A test purchase reaches them as not validated.
    EXPECT_EQ(after([&] { notify(purchase); }),
              (Heard{"0 0: paid gold in a toy store", "0 9: paid gold in a toy store",
                     "0 17: paid gold in a toy store"}));
    EXPECT_EQ(after(
                  [] {
                      happens("letter", {{"TypedText", "dear Nora"}, {"what", "sent"}});
                  },
                  0),
              Heard{"0 0: letter sent"});
}

}
