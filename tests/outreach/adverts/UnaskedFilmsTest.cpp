/*
 * Checks when films that nobody asked for are shown at the end of a level, and who is spared them.
 * The fixture puts the film manager and the controller for payers next to a scripted ad network,
 * and a helper plays one level end after a given time. Payment is tested through purchase events,
 * and once through a whole shop that is opened twice on the same folder. The last test holds a
 * film back with a conversation.
 */
#include "app/scenes/SceneLoaderManager.h"
#include "core/ports/IDialogueController.h"
#include "core/settings/AssetletSettings.h"
#include "data/userdata/DelayedChanges.h"
#include "engine/base/Files.h"
#include "outreach/adverts/InterstitialAdsManager.h"
#include "outreach/adverts/RuxaAdvertisementDisableController.h"
#include "tests/goods/adverts/Cinema.h"
#include "tests/goods/billing/Shop.h"
#include "tests/support/TestFolder.h"

namespace game {

class UnaskedFilmsTest : public Cinema {
protected:
    UnaskedFilmsTest() {
        auto services = ComponentProvider::instance()->node();
        services->add<SceneLoaderManager>();
        // The times are in seconds: 600 are the quiet ten minutes at the beginning, 1200 the
        // twenty minutes between two films.
        open(
            R"("enabledFromRAM": -1, "interstitials": {"softTimeout": 600, "hardTimeout": 86400, "showIntervalInSecond": 1200})");
        films = services->add<InterstitialAdsManager>();
        payer = services->add<RuxaAdvertisementDisableController>();
        UserSessionModel session;
        // Two hours are more than softTimeout and less than hardTimeout.
        session.startTime = DateTimeProvider::now() - std::chrono::hours(2);
        profile().sessionModels() = {session};
        wait();
    }
    // How many films the end of a level brings so many seconds after the last one.
    int afterLevel(int seconds) {
        // Older requests are dropped, so the count below belongs to this level end alone.
        network->asked.clear();
        game.seconds(seconds);
        films->onLevelFinish();
        game.frames(2);
        int shown = int(std::ranges::count(network->asked, "show Timed"));
        if (shown) {
            // The test itself raises the events of a film, in the order opened, shown, closed, so
            // that the manager is through with it before the next level.
            network->opened.raise(AdsSdk::Kind::Interstitial);
            network->shown.raise();
            network->closed.raise(AdsSdk::Kind::Interstitial);
        }
        game.frames(3);
        return shown;
    }

    Ref<InterstitialAdsManager> films;
    Ref<RuxaAdvertisementDisableController> payer;
};

TEST_F(UnaskedFilmsTest, theyLeaveThePlayerInPeaceForAWhile) {
    EXPECT_EQ(afterLevel(590), 0) << "the first ten minutes";
    // 590 and 20 seconds make 610, just past the first ten minutes.
    EXPECT_EQ(afterLevel(20), 1);
    EXPECT_TRUE(films->hasShownAny());
    EXPECT_EQ(afterLevel(700), 0) << "one in twenty minutes";
    // 700 and 600 seconds make 1300 since the last film, more than the 1200 required.
    EXPECT_EQ(afterLevel(600), 1);
    saw("QuestLog", 0); // one that the player has asked for
    EXPECT_EQ(afterLevel(599), 0);
}

TEST_F(UnaskedFilmsTest, whoHasEverPaidSeesNone) {
    PurchaseSucceeded forGold;
    forGold.isRealCurency = false;
    notify(forGold);
    EXPECT_TRUE(profile().showInterstitialAds());
    PurchaseSucceeded forMoney;
    forMoney.isRealCurency = true;
    {
        // The changes are held back by the lock and then thrown away, so that the player counts as
        // a payer afterwards only if this was noted without waiting for them.
        Lock talk = D::i<DelayedChanges>()->lock();
        notify(forMoney);
        D::i<DelayedChanges>()->cancel(); // the game was closed before its end
    }
    wait();
    EXPECT_TRUE(AdvertisementDisableController::isPayer());
    // 4000 seconds exceed both the quiet time and the interval, so nothing but the payment can
    // keep the film away.
    EXPECT_EQ(afterLevel(4000), 0);
    profile().setShowInterstitialAds(true); // a server that doesn't know it yet
    // The flag has just been set as newly arrived data might set it; this event is the
    // controller's occasion to take it back.
    UserProfileController::instance()->dataUpdated().raise();
    EXPECT_FALSE(profile().showInterstitialAds());
    EXPECT_TRUE(profile().showAds()) << "those that bring something stay";
}

// The store remembers it, and opens after the player's data is there.
TEST(OwnedEndOfFilms, isKnownAgainToWhoHasBegunAnew) {
    TestFolder folder{"films"};
    {
        Shop shop(folder.path);
        Buyer buyer;
        shop.buy(buyer, AdvertisementDisableController::noAdsProductName);
        EXPECT_TRUE(AdvertisementDisableController::isPayer());
    }
    // The first shop has ended with its block. Without the progress and its copy the next one
    // begins with a new player, and only what the store keeps can tell of the purchase.
    for (auto* progress : {"ud.json", "ud.json.copy"}) std::filesystem::remove(folder.path / progress);
    Shop next(folder.path);
    next.seconds(2);
    EXPECT_TRUE(AdvertisementDisableController::isPayer());
}

TEST_F(UnaskedFilmsTest, twoAttemptsThatWaitForTheEndOfATalkAreOneFilm) {
    struct Talk : IDialogueController {
        bool isActive = true;
        bool isConversationActive() const override { return isActive; }
    };
    auto talk = std::make_shared<Talk>();
    ComponentProvider::registerComponent<IDialogueController>(talk);
    // Past the first ten minutes, so that the conversation is the one thing that holds the film
    // back.
    game.seconds(700);
    network->asked.clear();
    films->onLevelFinish();
    films->onLevelFinish();
    game.seconds(5);
    EXPECT_TRUE(network->asked.empty());
    talk->isActive = false;
    // Both attempts have been waiting; the end of the talk must release a single film without
    // another call.
    game.seconds(1);
    EXPECT_EQ(network->asked, std::vector<std::string>{"show Timed"});
}

}
