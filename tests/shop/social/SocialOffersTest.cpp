// The gifts for what players do in social networks, with parameters as an operator would set them.
#include "core/ports/IPersistentPrefs.h"
#include "engine/device/Device.h"
#include "shop/social/FacebookLoginOffer.h"
#include "shop/social/FacebookOfferManager.h"
#include "shop/spare/FacebookOfferMainPopup.h"
#include "tests/shop/special/Visits.h"
#include "tests/support/KnownPlayer.h"

namespace game {

namespace {

// One player over several sessions: each begin() replaces the manager, while the player and the
// network account stay, so what a new manager knows of earlier sessions has to come from saved
// data.
struct Pages : Visits {
    explicit Pages(int wonLevels = 10) : Visits(wonLevels) {
        Device::facts().online = true;
        begin();
    }
    // A new session: the game starts again, and the lobby is ready.
    void begin() {
        // The event outlives the manager. Without this, handlers of the session before would
        // answer the raise below as well.
        if (manager) SceneLoaderManager::instance()->sceneReadyToShow.clear();
        // Buttons left from the session before would make hasButton() true, whatever the new
        // manager does.
        for (auto* offer : {"fb_login", "fb_invite", "insta_invite"})
            S::di<LobbyIconContainerManager>()->removeIcon(offer);
        manager = std::make_shared<FacebookOfferManager>();
        manager->make();
        // With the default of 10 won levels fb_login is still closed, as it starts from 20, so
        // fb_invite is first; a player with 25 gets fb_login.
        manager->init(GameParametersCollection(JSONNode::parse(R"({
            "fb_login": {"levelStartFrom": 20, "popup": "Login", "product": "gift_gold", "icon": ["", "Widgets/SpecialOfferIcon", "resources"]},
            "fb_invite": {"popup": "Page", "product": "gift_hammer", "icon": ["", "Widgets/SpecialOfferIcon", "resources"]},
            "insta_invite": {"popup": "Page", "product": "gift_hammer", "icon": ["", "Widgets/SpecialOfferIcon", "resources"]}})")));
        engine.seconds(1);
        SceneLoaderManager::instance()->sceneReadyToShow.raise();
        engine.seconds(0.5);
    }
    std::string running() const {
        auto offer = manager->currentActiveOffer();
        return offer && offer->isOfferActive() ? offer->name() : "";
    }

    // Members are made before the constructor's body runs, so the account is there when the first
    // begin() makes a manager.
    std::shared_ptr<KnownPlayer> network = KnownPlayer::registered();
    std::shared_ptr<FacebookOfferManager> manager;
};

}

TEST(SocialOffers, whoSaysNotNowIsAskedAgainInTheFourthSession) {
    Pages play;
    ASSERT_EQ(play.running(), "fb_invite") << "the log-in comes later";
    EXPECT_TRUE(play.hasButton("fb_invite"));
    play.manager->currentActiveOffer()->notNowAction();
    EXPECT_FALSE(play.hasButton("fb_invite"));
    // The session in which the player declined doesn't count: three more pass without the button,
    // and the next begin() brings it back.
    for (int session = 0; session < 3; ++session) {
        play.begin();
        EXPECT_FALSE(play.hasButton("fb_invite")) << session;
    }
    play.begin();
    EXPECT_TRUE(play.hasButton("fb_invite"));
}

TEST(SocialOffers, whoHasSeenTheWindowHasFiveMoreSessions) {
    Pages play;
    play.manager->currentActiveOffer()->startCountSessions();
    for (int session = 0; session < 5; ++session) {
        play.begin();
        EXPECT_TRUE(play.hasButton("fb_invite")) << session;
    }
    // The sixth session after the count began is one too many, and the turn passes to the next
    // offer.
    play.begin();
    EXPECT_EQ(play.running(), "insta_invite");
    EXPECT_FALSE(play.hasButton("fb_invite"));
}

TEST(SocialOffers, aLogInIsRewardedOnceAndTheNextOneFollows) {
    Pages play(25);
    ASSERT_EQ(play.running(), "fb_login");
    EXPECT_TRUE(play.manager->loginFBShowGift());
    int gold = play.has("gold");
    play.network->enter("ann");
    // The reward has to come even though the button it belongs to is gone.
    destroyNow(S::di<LobbyIconContainerManager>()->removeIcon("fb_login")->node()); // in a level meanwhile
    SceneLoaderManager::instance()->sceneReadyToShow.raise();
    ASSERT_TRUE(play.wait("RewardPopup"));
    play.close();
    play.engine.seconds(3);
    // The size of the gift is measured, not fixed, so that the last line can tell that a further
    // session with the same account adds nothing.
    int gift = play.has("gold") - gold;
    EXPECT_GT(gift, 0);
    EXPECT_TRUE(play.manager->loginFBRewardReceived());
    EXPECT_EQ(play.running(), "fb_invite");
    EXPECT_TRUE(play.hasButton("fb_invite"));
    play.begin();
    EXPECT_FALSE(play.wait("RewardPopup", 5));
    EXPECT_EQ(play.has("gold"), gold + gift);
}

TEST(SocialOffers, withoutANetworkNoneBegins) {
    Pages play;
    // The constructor has already begun a session online, so its offer is stopped before the
    // network goes.
    play.manager->currentActiveOffer()->stopOffer();
    Device::facts().online = false;
    play.begin();
    EXPECT_EQ(play.running(), "");
}

}
