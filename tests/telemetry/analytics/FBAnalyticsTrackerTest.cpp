// What the social network's measurement of adverts hears of the game.
#include "telemetry/analytics/FBAnalyticsTracker.h"

#include "core/steplets/DateTimeProvider.h"
#include "data/parameters/GameParameters.h"
#include "data/profile/UserProfileController.h"
#include "engine/base/Files.h"
#include "engine/device/Device.h"
#include "level/Events.h"
#include "tests/support/ScriptedNetwork.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

using Heard = std::vector<std::string>;

// Feeds a tracker with wins and payments and compares what arrives at a scripted network. Each
// setParameters() makes a new tracker, so a test can go through several settings. The helpers end
// in hear(), which empties the list, so each expectation covers only what came since the last one.
class FBAnalyticsTrackerTest : public testing::Test {
protected:
    FBAnalyticsTrackerTest() {
        ComponentProvider::registerInSingleScope<FacebookProxy>()->init();
        ComponentProvider::instance()->node()->add<UserProfileController>()->init();
        game.seconds(0.5);
    }
    ~FBAnalyticsTrackerTest() override {
        // The clock and the network are shared by the whole process, so both are put back for the
        // next test.
        DateTimeProvider::reset();
        ScriptedNetwork::takeAway();
    }
    void setParameters(const std::string& settings) {
        // The file must be written before make() reads it, and the parameters are made before the
        // tracker that depends on them.
        Files::replace(Device::dataFolder() / GameParameters::filename,
                       "{\"FBAnalytics\": " + settings + "}");
        parameters = std::make_shared<GameParameters>(false);
        parameters->make();
        tracker = SceneNode::create("Tracker")->add<FBAnalyticsTracker>();
        game.seconds(0.5);
    }
    Heard afterWinning(const std::string& level, bool isMainSeason = true) {
        BaseAnalyticsTracker::Texts arguments{
            {"lvlTitle", "Fog"}, {"level", level}, {"isMainSeason", isMainSeason ? "True" : "False"}};
        tracker->track(LevelWon::eventName, arguments, 0);
        return hear();
    }
    Heard afterPaying(const std::string& price, bool isReal = true) {
        tracker->trackPurchase({{"realPriceValue", price}, {"realPriceCurrency", "EUR"}}, isReal);
        return hear();
    }
    Heard hear() {
        // Gives the events a few frames to arrive before the list is taken.
        game.frames(10);
        return std::exchange(network.events, {});
    }
    static void wait(std::chrono::seconds time) {
        // Counts from the time already set, so several waits add up.
        DateTimeProvider::setUtcNow(DateTimeProvider::utcNow() + time);
    }

    TestGame game;
    ScriptedNetwork& network = ScriptedNetwork::put();
    std::shared_ptr<GameParameters> parameters;
    Ref<FBAnalyticsTracker> tracker;
};

TEST_F(FBAnalyticsTrackerTest, milestonesAsTheParametersSay) {
    setParameters(R"({"sendTutorial": true, "sendLevel": true})");
    // Both milestones are switched on, but without "enabled" neither is sent.
    EXPECT_EQ(afterWinning("5"), Heard()) << "it isn't enabled";
    setParameters(R"({"enabled": true, "sendLevel": true})");
    EXPECT_EQ(afterWinning("5"), Heard{"fb_mobile_level_achieved fb_level=5"});
    setParameters(R"({"enabled": true, "sendTutorial": true})");
    // Winning level 5 of the main season ends the tutorial. Level 6 doesn't, nor does a level 5
    // outside that season.
    EXPECT_EQ(afterWinning("5"), Heard{"fb_mobile_tutorial_completion"});
    EXPECT_EQ(afterWinning("6"), Heard());
    EXPECT_EQ(afterWinning("5", false), Heard());
    BaseAnalyticsTracker::Texts none;
    tracker->track("clan_help", none, 0);
    EXPECT_EQ(hear(), Heard{"clan_help"});
    // A day later the next step reports the return of the player, and the second step on that day
    // adds nothing.
    wait(std::chrono::days(1));
    tracker->track("nextStep", none, 0);
    tracker->track("nextStep", none, 0);
    EXPECT_EQ(hear(), Heard{"fb_mobile_achievement_unlocked fb_description=retention_day1"}) << "once";
}

TEST_F(FBAnalyticsTrackerTest, purchasesOfTheFirstWeekWithoutTheStoresShare) {
    setParameters("{}");
    // The price is read from its text, with decimal comma and currency sign, and 70 % of it is
    // reported: 5 × 0.7 = 3.5. A text without a number reports nothing.
    EXPECT_EQ(afterPaying("5,00 €"), Heard{"purchase 3.5 EUR"});
    EXPECT_EQ(afterPaying("5,00 €", false), Heard()) << "no real store";
    EXPECT_EQ(afterPaying("free"), Heard());
    // Just past seven days the default mode falls silent. With "all" the age no longer counts, and
    // 10 gives 7, while "never" holds back the same payment.
    wait(std::chrono::days(7) + std::chrono::seconds(5));
    EXPECT_EQ(afterPaying("5,00 €"), Heard());
    setParameters(R"({"sendMode": "all"})");
    EXPECT_EQ(afterPaying("10 €"), Heard{"purchase 7 EUR"});
    setParameters(R"({"sendMode": "never"})");
    EXPECT_EQ(afterPaying("10 €"), Heard());
}

}
