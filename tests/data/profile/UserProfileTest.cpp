#include "core/ports/IAuthorizedServerApi.h"
#include "core/steplets/AppStateListener.h"
#include "data/profile/UserProfileController.h"
#include "data/profile/UserProfileServerStatController.h"
#include "data/profile/UserProfileSessionInfoController.h"
#include "engine/base/Files.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

class UserProfileTest : public testing::Test {
protected:
    void store(const std::string& text) { Files::replace(file(), text); }
    static std::filesystem::path file() { return Device::dataFolder() / "userprofile.json"; }
    UserProfileProvider& load() {
        controller = ComponentProvider::Instance()->node()->add<UserProfileController>();
        controller->DataUpdated().add([this] { ++updates; });
        controller->Init();
        game.frames(2);
        EXPECT_TRUE(controller->IsInitialized());
        return *controller->UserProfile();
    }

    TestGame game;
    Ref<UserProfileController> controller;
    int updates = 0;
};

TEST_F(UserProfileTest, aNewPlayerHasOneWithoutAServer) {
    load();
    EXPECT_EQ(updates, 1);
    EXPECT_EQ(D::I<IUserProfileController>()->FocusGroupId(), "1");
    game.frames(1);
    EXPECT_TRUE(std::filesystem::exists(file()));
}

TEST_F(UserProfileTest, recordsAreReadAsTheyWereWritten) {
    UserProfileModel model;
    DateTime date = *parseDateTime("2024-05-01 10:20:30");
    model.LastPurchaseDateTime = date;
    model.PurchaseModels = {{date, "lives_5", "0.99 $"}};
    model.SocialNetworkIds = {{"vk", "7"}};
    model.focusGroupId = "28";
    model.currentFocusGroupInfo = FocusGroupInfo(28);
    model.currentFocusGroupInfo->parameters.emplace().hornUnlock = 15;
    UserLevelModel attempt;
    attempt.Level = "12";
    attempt.progress = 0.25f;
    attempt.UsedBoosts = {"boostGun", "boostCross"};
    model.LevelModels = {attempt, {}};
    std::string text = model.Write().ToString();

    UserProfileModel read;
    read.Read(JSONNode::Parse(text));
    EXPECT_EQ(read.Write().ToString(), text);
    EXPECT_EQ(read.LastPurchaseDateTime, date);
    EXPECT_EQ(read.LevelModels[0].progress, 0.25f);
    EXPECT_EQ(read.currentFocusGroupInfo->parameters->hornUnlock, 15);
}

TEST_F(UserProfileTest, oneDamagedRecordCostsNoOther) {
    UserProfileModel model;
    model.Read(JSONNode::Parse(R"({"LastPurchaseDateTime": "soon", "maximalWonLevel": "4", "PurchaseModels": [
        {"Date": "5/31/2024 1:02:03 PM", "Product": "a"}, {"Date": "31/5/2024"}, {"Date": "2024-06-01", "Product": "b"}]})"));
    EXPECT_EQ(model.maximalWonLevel, 4);
    EXPECT_EQ(model.LastPurchaseDateTime, NO_DATE);
    ASSERT_EQ(model.PurchaseModels.size(), 2u);
    EXPECT_EQ(toText(model.PurchaseModels[0].Date), "2024-05-31 13:02:03");
}

TEST_F(UserProfileTest, whatIsSetEarlyIsLaidOverTheStoredProfile) {
    store(R"({"ShowInterstitialAds": true, "ShowAds": true})");
    controller = ComponentProvider::Instance()->node()->add<UserProfileController>();
    auto& profile = *controller->UserProfile();
    profile.SetShowInterstitialAds(false);
    controller->Init();
    game.frames(2);
    EXPECT_FALSE(profile.ShowInterstitialAds());
    EXPECT_TRUE(profile.ShowAds());
}

TEST_F(UserProfileTest, aDamagedFileIsKept) {
    store("no profile");
    load();
    EXPECT_EQ(Files::read(file().string() + ".damaged"), "no profile");
}

TEST_F(UserProfileTest, dropsOldRecordsOfAds) {
    auto ad = [](int seconds) {
        return "{\"ShowDT\": \"" + toText(DateTimeProvider::Now() - std::chrono::seconds(seconds)) + "\"}";
    };
    constexpr int twoWeeks = 14 * 86400;
    store("{\"AdvertismentModels\": [" + ad(twoWeeks + 9) + "," + ad(twoWeeks + 5) + "," + ad(twoWeeks - 5) +
          "," + ad(-100) + "]}");
    EXPECT_EQ(load().AdvertisementModels().size(), 2u);
}

TEST_F(UserProfileTest, aSessionEndsAfterHalfAnHourAway) {
    auto state = ComponentProvider::RegisterInSingleScope<AppStateListener>();
    auto& profile = load();
    auto sessions = D::I<UserProfileSessionInfoController>();
    int first = sessions->CurrentSessionID();
    EXPECT_EQ(profile.SessionModels().size(), 1u);
    for (bool isWin : {true, false}) {
        auto& attempt = profile.LevelModels().emplace_back();
        attempt.IsWin = isWin;
        attempt.EndTime = DateTimeProvider::Now();
    }
    for (auto& [away, count] : {std::pair(1799, 1u), std::pair(1800, 2u)}) {
        DateTimeProvider::SetNow(DateTimeProvider::Now() + std::chrono::seconds(away));
        state->onApplicationPauseEvent.raise(false);
        EXPECT_EQ(profile.SessionModels().size(), count) << away;
        EXPECT_EQ(profile.WinLevelModelsInCurrentSession().size(), 2 - count) << away;
    }
    EXPECT_EQ(profile.SessionModels()[0].LocalID, first);
    EXPECT_EQ(profile.SessionModels()[1].LocalID, sessions->CurrentSessionID());
    EXPECT_NE(first, sessions->CurrentSessionID());
    DateTimeProvider::Reset();
}

TEST_F(UserProfileTest, takesTheStatisticsOfTheServer) {
    auto& profile = load();
    profile.SetShowAds(true);
    UserProfileServerStatController statistics;
    statistics.UpdateStats(JSONNode::Parse("{}"));
    statistics.Initialize(controller->UserProfile());
    statistics.UpdateStats(JSONNode::Parse(
        R"({"purchaseCnt": 3, "purchaseSum": 30, "showAds": null, "purchases": [{"Product": "a"}]})"));
    EXPECT_EQ(profile.AverageOrderValue(), 10);
    EXPECT_EQ(profile.LastPurchase(), -1);
    EXPECT_TRUE(profile.ShowAds());
    EXPECT_EQ(profile.PurchaseModels().size(), 1u);
}

TEST_F(UserProfileTest, focusGroupsComeWithAPrefix) {
    auto json = JSONNode::Parse(R"({"currentLevelsFocusGroup": 12, "currentLastLevel": null})");
    FocusGroupInfo expected(30);
    expected.levelsFocusGroup = 12;
    EXPECT_EQ(FocusGroupInfo::FromJson(json, 30, "current"), expected);
}

}
