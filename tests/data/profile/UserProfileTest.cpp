/*
 * Checks the player's profile: how it is loaded, stored and repaired, how sessions are counted,
 * and what it takes from a server. A test may first put a file in place with store, then load
 * creates the controller and runs the game until the profile is ready. TestGame moves frames and
 * time on, while DateTimeProvider holds a clock shared by the whole process, so a test that sets
 * it has to reset it at the end.
 */
#include "core/eventbus/GameEventManager.h"
#include "core/ports/IAuthorizedServerApi.h"
#include "core/steplets/AppStateListener.h"
#include "data/profile/UserProfileController.h"
#include "data/profile/UserProfileServerStatController.h"
#include "data/profile/UserProfileSessionInfoController.h"
#include "engine/base/Files.h"
#include "engine/libs/Web.h"
#include "net/BaseServerApiManager.h"
#include "net/UserInteractionServerApi.h"
#include "tests/support/OpenSession.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

class UserProfileTest : public testing::Test {
protected:
    // To have an effect this must come before the controller's init, which reads the file.
    void store(const std::string& text) { Files::replace(file(), text); }
    void SetUp() override { ComponentProvider::registerInSingleScope<GameEventManager>(); }
    static std::filesystem::path file() { return Device::dataFolder() / "userprofile.json"; }
    // Listens before init, so that the first update is counted as well, and then gives the
    // controller two frames to finish. A profile that isn't ready by then fails the test.
    UserProfileProvider& load() {
        controller = ComponentProvider::instance()->node()->add<UserProfileController>();
        controller->dataUpdated().add([this] { ++updates; });
        controller->init();
        game.frames(2);
        EXPECT_TRUE(controller->isInitialized());
        return *controller->userProfile();
    }

    TestGame game;
    Ref<UserProfileController> controller;
    int updates = 0;
};

TEST_F(UserProfileTest, aNewPlayerHasOneWithoutAServer) {
    load();
    EXPECT_EQ(updates, 1);
    EXPECT_EQ(D::i<IUserProfileController>()->focusGroupId(), "1");
    // Writing happens apart from loading, so the file is looked for after one more frame.
    game.frames(1);
    EXPECT_TRUE(std::filesystem::exists(file()));
}

TEST_F(UserProfileTest, recordsAreReadAsTheyWereWritten) {
    UserProfileModel model;
    DateTime date = *parseDateTime("2024-05-01 10:20:30");
    model.lastPurchaseDateTime = date;
    model.purchaseModels = {{date, "lives_5", "0.99 $"}};
    model.socialNetworkIds = {{"vk", "7"}};
    model.focusGroupId = "28";
    FocusGroupInfo group(28);
    group.parameters = {{"hornUnlock", 15}};
    model.currentFocusGroupInfo = group;
    UserLevelModel attempt;
    attempt.level = "12";
    // A quarter has an exact binary form, so the float can be compared for equality after its way
    // through text.
    attempt.progress = 0.25f;
    attempt.usedBoosts = {"boostGun", "boostCross"};
    // The second attempt is left empty to show that default values survive the round trip too.
    model.levelModels = {attempt, {}};
    std::string text = model.write().toString();

    UserProfileModel read;
    read.read(JSONNode::parse(text));
    // Comparing the whole text covers the written fields that have no check of their own below.
    EXPECT_EQ(read.write().toString(), text);
    EXPECT_EQ(read.lastPurchaseDateTime, date);
    EXPECT_EQ(read.levelModels[0].progress, 0.25f);
    EXPECT_EQ(read.currentFocusGroupInfo->parameters->at("hornUnlock"), 15);
}

TEST_F(UserProfileTest, oneDamagedRecordCostsNoOther) {
    UserProfileModel model;
    // "soon" is no date and leaves noDate. "31/5/2024" would need a month 31, as dates with
    // slashes start with the month, so that purchase is dropped and two of three remain. The level
    // is read although it is a string.
    model.read(JSONNode::parse(R"({"LastPurchaseDateTime": "soon", "maximalWonLevel": "4", "PurchaseModels": [
        {"Date": "5/31/2024 1:02:03 PM", "Product": "a"}, {"Date": "31/5/2024"}, {"Date": "2024-06-01", "Product": "b"}]})"));
    EXPECT_EQ(model.maximalWonLevel, 4);
    EXPECT_EQ(model.lastPurchaseDateTime, noDate);
    ASSERT_EQ(model.purchaseModels.size(), 2u);
    EXPECT_EQ(toText(model.purchaseModels[0].date), "2024-05-31 13:02:03");
}

TEST_F(UserProfileTest, whatIsSetEarlyIsLaidOverTheStoredProfile) {
    store(R"({"ShowInterstitialAds": true, "ShowAds": true})");
    controller = ComponentProvider::instance()->node()->add<UserProfileController>();
    auto& profile = *controller->userProfile();
    // Set before init has read the file, this value must win over the stored true; ShowAds, which
    // nobody set, comes from the file.
    profile.setShowInterstitialAds(false);
    controller->init();
    game.frames(2);
    EXPECT_FALSE(profile.showInterstitialAds());
    EXPECT_TRUE(profile.showAds());
}

TEST_F(UserProfileTest, aDamagedFileIsKept) {
    store("no profile");
    load();
    // The unreadable text is kept under another name, so a new profile doesn't destroy it.
    EXPECT_EQ(Files::read(file().string() + ".damaged"), "no profile");
}

TEST_F(UserProfileTest, dropsOldRecordsOfAds) {
    auto ad = [](int seconds) {
        return "{\"ShowDT\": \"" + toText(DateTimeProvider::now() - std::chrono::seconds(seconds)) + "\"}";
    };
    constexpr int twoWeeks = 14 * 86400;
    // Two records are older than 1209600 seconds and go; the one 5 seconds short of that and the
    // one dated 100 seconds ahead stay. The margins of 5 seconds leave room for the time the test
    // itself takes.
    store("{\"AdvertismentModels\": [" + ad(twoWeeks + 9) + "," + ad(twoWeeks + 5) + "," + ad(twoWeeks - 5) +
          "," + ad(-100) + "]}");
    EXPECT_EQ(load().advertisementModels().size(), 2u);
}

TEST_F(UserProfileTest, aSessionEndsAfterHalfAnHourAway) {
    auto state = ComponentProvider::registerInSingleScope<AppStateListener>();
    auto& profile = load();
    auto sessions = D::i<UserProfileSessionInfoController>();
    int first = sessions->currentSessionID();
    EXPECT_EQ(profile.sessionModels().size(), 1u);
    // One win and one loss, so a count of 1 shows that losses are left out.
    for (bool isWin : {true, false}) {
        auto& attempt = profile.levelModels().emplace_back();
        attempt.isWin = isWin;
        attempt.endTime = DateTimeProvider::now();
    }
    // The limit is inclusive: 1799 seconds away keep the one session and its win, 1800 start a
    // second session, in which nothing is won yet, so 2 - 2 = 0.
    for (auto& [away, count] : {std::pair(1799, 1u), std::pair(1800, 2u)}) {
        DateTimeProvider::setNow(DateTimeProvider::now() + std::chrono::seconds(away));
        state->onApplicationPauseEvent.raise(false);
        EXPECT_EQ(profile.sessionModels().size(), count) << away;
        EXPECT_EQ(profile.winLevelModelsInCurrentSession().size(), 2 - count) << away;
    }
    EXPECT_EQ(profile.sessionModels()[0].localID, first);
    EXPECT_EQ(profile.sessionModels()[1].localID, sessions->currentSessionID());
    EXPECT_NE(first, sessions->currentSessionID());
    // Each step of 12 hours is long enough for a new session, so without a limit there would be
    // some 2000 of them. At most 50 may stay, and the current one must be the last in the list.
    for (int i = 0; i < 2000; i++) { // years
        DateTimeProvider::setNow(DateTimeProvider::now() + std::chrono::hours(12));
        state->onApplicationPauseEvent.raise(false);
    }
    EXPECT_LE(profile.sessionModels().size(), 50u);
    EXPECT_EQ(profile.sessionModels().back().localID, sessions->currentSessionID());
    DateTimeProvider::reset();
}

TEST_F(UserProfileTest, itTellsThatThePlayerIsBackAfterHalfAnHourAndNotThatTheClockWasSet) {
    auto state = ComponentProvider::registerInSingleScope<AppStateListener>();
    load();
    int returns = 0;
    D::i<UserProfileSessionInfoController>()->returned.add([&] { ++returns; });
    // The clock jumps two hours while the game keeps running, which must not count as a return.
    DateTimeProvider::setNow(DateTimeProvider::now() + std::chrono::hours(2));
    game.seconds(2);
    // The counts are running totals: 1790 seconds give no return, 1800 give the first, and another
    // 60 leave it at one.
    for (auto& [away, count] : {std::pair(1790., 0), std::pair(1800., 1), std::pair(60., 1)}) {
        game.pause();
        game.resume(away);
        game.seconds(2);
        EXPECT_EQ(returns, count) << away;
    }
    DateTimeProvider::reset();
}

TEST_F(UserProfileTest, takesTheStatisticsOfTheServer) {
    auto& profile = load();
    profile.setShowAds(true);
    UserProfileServerStatController statistics;
    // Statistics may arrive before there is a profile to put them in, and this must do no harm.
    statistics.updateStats(JSONNode::parse("{}"));
    statistics.initialize(controller->userProfile());
    // The average is 30 / 3 = 10. A null leaves showAds as it was, and a purchase without a date
    // is still taken into the list.
    statistics.updateStats(JSONNode::parse(
        R"({"purchaseCnt": 3, "purchaseSum": 30, "showAds": null, "purchases": [{"Product": "a"}]})"));
    EXPECT_EQ(profile.averageOrderValue(), 10);
    EXPECT_EQ(profile.lastPurchase(), -1);
    EXPECT_TRUE(profile.showAds());
    EXPECT_EQ(profile.purchaseModels().size(), 1u);
}

TEST_F(UserProfileTest, howeverOftenTheStatisticsAreWantedAServerInTroubleIsAskedNowAndThen) {
    load();
    auto servers = std::make_shared<BaseServerApiManager>();
    servers->registrateServerApi(
        std::make_shared<UserInteractionServerApi>("http://game", std::make_shared<OpenSession>()));
    ComponentProvider::registerComponent<IServerApiManager>(servers);
    int asked = 0;
    // Counts the requests and answers them all with 503, so the server never recovers during the
    // test.
    Web::answer([&](const WebRequest&) -> WebAnswer {
        ++asked;
        return {.status = 503};
    });
    constexpr int minutes = 10;
    for (int i = 0; i < minutes; i++) {
        controller->reloadServerInfo();
        game.seconds(60);
    }
    // Ten wishes, one a minute, may lead to 40 requests at most, retries included.
    EXPECT_LE(asked, 4 * minutes);
}

TEST_F(UserProfileTest, focusGroupsComeWithAPrefix) {
    // The prefix goes before the usual key, so LevelsFocusGroup is read from
    // currentLevelsFocusGroup. The null leaves the last level as the build has it for group 30.
    auto json = JSONNode::parse(R"({"currentLevelsFocusGroup": 12, "currentLastLevel": null})");
    FocusGroupInfo expected(30);
    expected.levelsFocusGroup = 12;
    EXPECT_EQ(FocusGroupInfo::fromJson(json, 30, "current"), expected);
}

TEST_F(UserProfileTest, aMistypedNumberOfAFocusGroupLeavesThoseOfTheBuild) {
    // Serves as the fallback: a value that can't be used, even a last level of 0, must leave the
    // info equal to this one.
    FocusGroupInfo build(30);
    for (const char* text :
         {R"({"LastLevel": "9o"})", R"({"LastLevel": 0})", R"({"AdaptivityVersion": "new"})",
          R"({"LevelsFocusGroup": {}})", R"({"ProductsFocusGroup": ""})"})
        EXPECT_EQ(FocusGroupInfo::fromJson(JSONNode::parse(text), 30, ""), build) << text;
    // A whole number written as 90.0 is accepted. In the parameters "l5" is dropped by itself, and
    // its neighbour stays.
    auto json =
        JSONNode::parse(R"({"LastLevel": 90.0, "Parameters": {"hornUnlock": "l5", "boostCross": 9}})");
    auto info = FocusGroupInfo::fromJson(json, 30, "");
    EXPECT_EQ(info.levelsAvailable, 90);
    EXPECT_EQ(info.parameters, (std::map<std::string, int>{{"boostCross", 9}}));
}

}
