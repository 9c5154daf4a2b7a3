// The chain of offers on the island, in the game as it ships.
#include "core/eventbus/GameEvents.h"
#include "goods/billing/ToyStore.h"
#include "goods/claims/PlayerWallet.h"
#include "level/Events.h"
#include "lobby/panels/LobbyIconContainerManager.h"
#include "lobby/scenarios/Visit.h"
#include "shop/offers/OffersController.h"
#include "shop/offers/UIOfferPopupComponent.h"
#include "tests/support/Buyer.h"
#include "tests/support/EventPlay.h"

#include <gtest/gtest.h>
#include <unistd.h>

namespace game {

namespace {

// Plays on a folder of its own. The game sits in an optional, so a test can end it and start
// another on the same folder, which then finds what the first one saved.
class OfferLobbyTest : public testing::Test {
protected:
    OfferLobbyTest() {
        play.emplace(folder, "2027-02-03 12:00", 24, true);
        OffersController::decline(); // it would take the first place
    }
    ~OfferLobbyTest() override {
        // The game ends first, as it still uses the folder that is removed below.
        play.reset();
        ToyStore::mode = ToyStore::Mode::sells;
        std::filesystem::remove_all(folder);
    }

    // A level ends, and the island is quiet for a while.
    template<class Result> std::string offerAfter() {
        // Begins a new visit before the level ends, then looks every half second, 40 times and so
        // for up to 20 seconds. Any other popup is closed on the way to make room, and an empty
        // text means that no offer came.
        Visit::instance()->begin();
        Visit::instance()->allow(1000); // whatever else comes
        notify(Result{});
        for (int i = 0; i < 40; ++i) {
            play->listen(0.5);
            if (auto offer = shown()) return offer->offer()->name();
            PopupManager::instance()->closeActivePopup();
        }
        return "";
    }
    static Ref<UIOfferPopupComponent> shown() {
        auto popup = PopupManager::instance()->activePopup();
        return popup ? popup->node()->get<UIOfferPopupComponent>() : nullptr;
    }
    static Ref<BaseLobbyIcon> button() {
        auto icon = S::di<LobbyIconContainerManager>()->getIcon("offer");
        // An icon that exists but is switched off counts as none.
        return icon && icon->node()->isActive() ? icon : nullptr;
    }
    void close() {
        // Presses the window's own close button, unlike the loop above, because closing by the
        // player is what ends an offer after a purchase.
        PopupManager::instance()->activePopup()->onCloseButton();
        play->engine.seconds(1.5);
    }
    // Takes the card by its place in the window, and the offer must be open. It comes back 0.3
    // seconds after the store's button was tapped, so callers wait longer where the window should
    // close.
    void buy(size_t thing) {
        auto card = shown()->viewTemplates.at(thing);
        card->onPurchaseButtonClicked();
        play->engine.seconds(0.5);
        Buyer::tap("BuyNow");
        play->engine.seconds(0.3);
    }
    static std::string planned() {
        auto next = D::i<OfferManager>()->getOffers(OfferUserData::OfferState::soonToBeStarted);
        return next.empty() ? "" : next[0]->name();
    }

    // The process number keeps tests that run side by side out of each other's folders. Declared
    // before the game, so that it is there when the game starts.
    const std::filesystem::path folder = testing::TempDir() + "offers-" + std::to_string(getpid());
    std::optional<EventPlay> play;
};

}

TEST_F(OfferLobbyTest, comesAfterALostLevelAndItsButtonKeepsIt) {
    EXPECT_EQ(offerAfter<LevelWon>(), "");
    ASSERT_EQ(offerAfter<LevelLost>(), "dry_crate");
    // The button stands for a window that was closed, so it is missing while the offer is open and
    // comes with the closing.
    EXPECT_FALSE(button());
    close();
    ASSERT_TRUE(button());
    // A second lost level doesn't bring the same offer by itself. It can still be had through the
    // button until it is bought or over.
    EXPECT_EQ(offerAfter<LevelLost>(), "") << "it has been seen";
    button()->onButtonClick();
    play->engine.seconds(1);
    ASSERT_TRUE(shown());
    int gold = PlayerWallet::of("gold")->balance();
    buy(0);
    EXPECT_EQ(PlayerWallet::of("gold")->balance(), gold + 350);
    play->engine.seconds(4);
    EXPECT_FALSE(PopupManager::instance()->isPopupOpenedOrOpening());
    EXPECT_FALSE(button());
    EXPECT_EQ(planned(), "spare_tools");
}

TEST_F(OfferLobbyTest, whoClosesItAfterAPurchaseHasEndedIt) {
    // Jumps straight to this offer instead of playing the chain up to it.
    D::i<OfferManager>()->planInsteadOfAll(D::i<OfferManager>()->getOffer("two_crates"));
    ASSERT_EQ(offerAfter<LevelLeft>(), "two_crates");
    buy(0);
    play->engine.seconds(4);
    ASSERT_TRUE(shown()) << "the other crate is still for sale";
    EXPECT_EQ(shown().as<UIOfferPopupComponent>()->aboutLabel->text, "The rest goes when you close this.");
    // With one crate bought, closing is the end and not a delay: no button stays, and barrel is
    // planned as for gold without tools.
    close();
    EXPECT_FALSE(button());
    EXPECT_EQ(planned(), "barrel");
}

TEST_F(OfferLobbyTest, staysOpenWhileTheServerCantBeReached) {
    ASSERT_EQ(offerAfter<LevelLost>(), "dry_crate");
    Player::data()->doModificationsSyncFromServer(false);
    play->engine.seconds(2);
    EXPECT_TRUE(shown());
}

TEST_F(OfferLobbyTest, nothingIsOfferedWhereNothingCanBeBought) {
    ASSERT_EQ(offerAfter<LevelLost>(), "dry_crate");
    close();
    ASSERT_TRUE(button());
    play.reset();
    // Set while no game runs, so the next one starts with a closed store. It finds the running
    // offer of the first game in the folder, an hour later, and must show no button for it.
    ToyStore::mode = ToyStore::Mode::closed;
    play.emplace(folder, "2027-02-03 13:00", 24, true);
    play->engine.seconds(2);
    EXPECT_FALSE(button());
    D::i<OfferManager>()->planInsteadOfAll(D::i<OfferManager>()->getOffer("barrel"));
    EXPECT_EQ(offerAfter<LevelLost>(), "");
}

TEST_F(OfferLobbyTest, twoThatAreNewLieTwentyHoursApart) {
    ASSERT_EQ(offerAfter<LevelLost>(), "dry_crate");
    close();
    auto chain = D::i<OfferManager>();
    // The new offer is planned at once, yet the lost level brings nothing, because the last new
    // one came moments ago. Setting the clock 21 hours on passes the 20 hours, and the same event
    // brings it.
    chain->planInsteadOfAll(chain->getOffer("barrel"));
    EXPECT_EQ(offerAfter<LevelLost>(), "");
    DateTimeProvider::setNow(DateTimeProvider::now() + std::chrono::hours(21));
    EXPECT_EQ(offerAfter<LevelLost>(), "barrel");
}

}
