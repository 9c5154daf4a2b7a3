// Special offers and the first purchase, on the island of the game as it ships.
#include "data/parameters/GameParameters.h"
#include "goods/billing/PurchaseJournal.h"
#include "goods/billing/ToyStore.h"
#include "shop/offers/OfferManager.h"
#include "shop/special/SegmentSelector.h"
#include "shop/special/SpecialOfferImage.h"
#include "tests/shop/special/Visits.h"
#include "tests/support/PlayedActs.h"

namespace game {

namespace {

using std::chrono::hours;

class OffersOnIsland : public testing::Test {
protected:
    // The store's mode is static, so a test that closes the store would leave it closed for those
    // after it. The folder goes here because the Visits of a test, being local to its body, are
    // destroyed before the fixture.
    ~OffersOnIsland() override {
        ToyStore::mode = ToyStore::Mode::sells;
        std::filesystem::remove_all(folder);
    }
    // The process number keeps test runs side by side out of each other's folder.
    const std::filesystem::path folder = testing::TempDir() + "offers-" + std::to_string(getpid());
};

}

TEST_F(OffersOnIsland, theCaptainsChoiceIsBoughtOnceAndItsButtonGoes) {
    Visits play(30, folder);
    auto popup = play.wait("OneSpecial");
    ASSERT_TRUE(popup);
    auto panel = popup->node()->at("Panel");
    EXPECT_EQ(panel->at("Title")->get<Label>()->text, "The Captain's Choice");
    EXPECT_EQ(panel->at("Thing/Price/Text")->get<Label>()->text, "$0.99");
    EXPECT_EQ(panel->at("Thing/In the shop")->get<Label>()->text, "In the shop $1.99");
    // $0.99 in place of $1.99 saves 50.25 percent, which is told as 50.
    EXPECT_EQ(panel->at("Thing/Tag/Text")->get<Label>()->text, "50%");
    play.close();
    ASSERT_TRUE(play.hasButton("captains_choice"));
    EXPECT_FALSE(play.wait("OneSpecial")) << "it opens by itself once";

    S::di<LobbyIconContainerManager>()->getIcon("captains_choice")->onButtonClick();
    play.engine.seconds(1.5);
    popup = PopupManager::instance()->activePopup();
    ASSERT_TRUE(popup);
    // Counted after the window has opened and just before the purchase, so the difference of 650
    // comes from the purchase alone.
    int gold = play.has("gold");
    play.buy(popup->node()->at("Panel/Thing/Price"));
    EXPECT_EQ(play.has("gold"), gold + 650);
    EXPECT_FALSE(PopupManager::instance()->activePopup());
    EXPECT_FALSE(play.hasButton("captains_choice"));
    EXPECT_TRUE(play.offer("captains_choice")->userData->isInCooldown());
    // The pause has begun, but the run's products can still be asked for, so what was sold stays
    // known.
    EXPECT_EQ(play.offer("captains_choice")->userData->productsName().at(0).left, "breakfast");
    EXPECT_FALSE(D::i<PurchaseJournal>()->hasUnseen());
}

// The parameters come from a server, at any time.
TEST_F(OffersOnIsland, newParametersLeaveNoButtonThatSellsAgain) {
    Visits play(30, folder);
    ASSERT_TRUE(play.wait("OneSpecial"));
    play.close();
    D::i<SpecialOfferManager>()->onNewProgress(); // reads them anew
    // This button was made before the parameters were read anew. A purchase through it must still
    // reach the offer that is valid now, or the button would stay and sell a second time.
    S::di<LobbyIconContainerManager>()->getIcon("captains_choice")->onButtonClick();
    play.engine.seconds(1.5);
    ASSERT_TRUE(PopupManager::instance()->activePopup());
    play.buy(PopupManager::instance()->activePopup()->node()->at("Panel/Thing/Price"));
    EXPECT_FALSE(play.hasButton("captains_choice"));
}

// As soon as the server has them, and many players not yet the game's update.
TEST_F(OffersOnIsland, anOfferWithoutTextsOrPictureHereIsntMade) {
    Visits play(60, folder);
    const JSONNode rainyDay = play.offer("rainy_day")->toJson();
    // The first row is the control: its title exists, so the changed definition as such is
    // accepted. In each other row a single value makes the offer unavailable. gold_pack_1 is a
    // product that can be bought, as other tests here do, but that isn't enough for an offer of
    // it.
    for (auto& [key, value, isMade] : {std::tuple{"title", "rainy_day", true},
                                       {"title", "of_the_update", false},
                                       {"description", "of_the_update", false},
                                       {"productNames", R"([{"product": "gold_pack_1"}])", false}}) {
        // Each round starts from the text of the shipped definition, so a value changed in one row
        // doesn't reach the next.
        JSONNode offer = JSONNode::parse(rainyDay.toString());
        // A value that begins with a bracket is read as JSON, the others are put in as plain text.
        offer[key] = *value == '[' ? JSONNode::parse(value) : JSONNode(value);
        JSONArray offers;
        offers.add(offer);
        D::i<GameParameters>()->change("specialOffers", offers);
        EXPECT_EQ(play.offer("rainy_day")->userData->isAvailable(), isMade) << key << " " << value;
    }
}

TEST_F(OffersOnIsland, whatTheCaptainChoosesDependsOnWhatWasPaidBefore) {
    // The choice isn't a mere count of purchases: one gold_pack_1 leads to spare_tools, one
    // gold_pack_6 to cellar.
    struct {
        std::vector<const char*> bought;
        const char* chosen;
    } cases[]{{{}, "breakfast"},
              {{"gold_pack_1"}, "spare_tools"},
              {{"gold_pack_1", "gold_pack_2"}, "long_evening"},
              {{"gold_pack_6"}, "cellar"}};
    for (auto& [bought, chosen] : cases) {
        SCOPED_TRACE(chosen);
        // A new player for each row. The purchases come before the wait for the window, so they
        // are known when the choice is made.
        Visits play(30);
        for (auto* pack : bought) {
            Buyer buyer;
            buyer.buy(pack);
            play.waitForDisk();
            Buyer::tap("BuyNow");
            play.waitForDisk();
        }
        ASSERT_TRUE(play.wait("OneSpecial"));
        EXPECT_EQ(play.offer("captains_choice")->productNames().at(0).left, chosen);
        Buyer buyer; // who has seen it keeps it
        play.close();
        // A player who had bought just this pack would get cellar. The first three rows show that
        // a choice once seen isn't changed by it; in the last row the result is cellar either way.
        buyer.buy("gold_pack_6");
        play.waitForDisk();
        Buyer::tap("BuyNow");
        play.waitForDisk();
        play.visit();
        EXPECT_EQ(SegmentSelector::offerModel("captains_choice")->productNames().at(0).left, chosen);
    }
}

TEST_F(OffersOnIsland, aTornPhotoJoinsUpBeforeThePlayersEyes) {
    Visits play(37);
    play.offer("captains_choice")->userData->markTimerAsStarted(); // that was seen before
    // Started and stopped, the captain's choice rests, which leaves the first window to the torn
    // photo.
    play.offer("captains_choice")->userData->stopTimer();
    auto popup = play.wait("TornPhoto");
    ASSERT_TRUE(popup);
    auto photo = popup->node()->at("Panel/Photo");
    int merged = 0;
    photo->get<SpecialOfferImage>()->imageMerged.add([&] { ++merged; });
    int pieces = 0;
    // Bought out of order on purpose: a row belongs to its own piece, Second to Middle, whatever
    // was bought before it.
    for (auto* row : {"Second", "First", "Third"}) {
        SCOPED_TRACE(row);
        // Checked before each purchase, so the event may not come after the first or the second
        // piece, but with the third.
        EXPECT_EQ(merged, 0);
        play.buy(popup->node()->at("Panel/" + std::string(row) + "/For sale/Price"));
        ++pieces;
        int seen = 0;
        // Each active piece adds one, so the sum has to equal the number of purchases so far.
        for (auto* piece : {"Left", "Middle", "Right"}) seen += photo->at(piece)->isActive();
        EXPECT_EQ(seen, pieces);
        EXPECT_TRUE(popup->node()->at("Panel/" + std::string(row) + "/Paid")->isActive());
        // After the first purchase the window is closed and opened again by its button, to see
        // that the piece is kept with the offer and not in the window.
        if (pieces == 1) { // it stays so
            play.close();
            S::di<LobbyIconContainerManager>()->getIcon("torn_photo")->onButtonClick();
            play.engine.seconds(1.5);
            popup = PopupManager::instance()->activePopup();
            ASSERT_TRUE(popup);
            photo = popup->node()->at("Panel/Photo");
            // The window opened again has a photo of its own, so the handler has to be added anew;
            // both handlers raise the same counter.
            photo->get<SpecialOfferImage>()->imageMerged.add([&] { ++merged; });
            EXPECT_TRUE(photo->at("Middle")->isActive());
        }
    }
    EXPECT_EQ(merged, 1);
    // The last purchase ends the offer but must not close the window at once, or the joined photo
    // would go unseen.
    EXPECT_TRUE(popup && popup->currentPopupState() == PopupState::Resumed)
        << "there is something to look at";
    play.close();
    EXPECT_FALSE(play.hasButton("torn_photo"));
}

TEST_F(OffersOnIsland, welcomeAboardComesBackForTwoDaysUntilThePlayerSaysNo) {
    Visits play(18);
    ASSERT_TRUE(play.wait("offerFirstPurchase"));
    play.close();
    EXPECT_TRUE(play.hasButton("welcome_aboard"));
    play.nextVisit();
    EXPECT_TRUE(play.hasButton("welcome_aboard"));
    // One hour ends the run and takes the button away. About seven hours after the start the
    // window still stays away, and about eight hours after it the window comes again.
    play.pass(hours(1));
    EXPECT_FALSE(play.hasButton("welcome_aboard"));
    play.pass(hours(6));
    play.nextVisit();
    EXPECT_FALSE(play.wait("offerFirstPurchase", 10));
    play.pass(hours(1));
    auto popup = play.wait("offerFirstPurchase", 10);
    ASSERT_TRUE(popup);
    play.press(popup->node()->at("Panel/No"));
    play.engine.seconds(1.5);
    EXPECT_FALSE(play.hasButton("welcome_aboard"));
    // Nine hours are more than the eight that brought the window back before, so it is the
    // player's No that keeps it away now.
    play.pass(hours(9));
    play.nextVisit();
    EXPECT_FALSE(play.wait("offerFirstPurchase", 10));
}

TEST_F(OffersOnIsland, anyPurchaseEndsTheFirstOne) {
    // The offer ends in two ways: by buying what it sells, which also gives five hammers, or by
    // buying something else in the shop. Everything after the branch has to be the same for both.
    for (bool isItself : {false, true}) {
        SCOPED_TRACE(isItself);
        Visits play(18);
        auto popup = play.wait("offerFirstPurchase");
        ASSERT_TRUE(popup);
        int hammers = play.has("boostHammer");
        if (isItself) {
            play.buy(popup->node()->at("Panel/Thing/Price"));
            EXPECT_EQ(play.has("boostHammer"), hammers + 5);
        } else {
            play.close();
            Buyer buyer;
            buyer.buy("gold_pack_1");
            play.waitForDisk();
            Buyer::tap("BuyNow");
            play.waitForDisk();
        }
        play.engine.seconds(1);
        EXPECT_FALSE(play.hasButton("welcome_aboard"));
        EXPECT_TRUE(OffersController::isOver());
        // Again longer than the eight hours after which an offer that is merely paused would
        // return.
        play.pass(hours(9));
        play.nextVisit();
        EXPECT_FALSE(play.wait("offerFirstPurchase", 10));
    }
}

// From now on no window comes by itself.
static void leaveAlone(Visits& play) {
    // This has to come first, or closing one window could let the next one in.
    Visit::instance()->allow(0);
    // The second before the first check lets a window that is already on its way appear. Then
    // windows are closed until none is open or opening.
    for (play.engine.seconds(1); PopupManager::instance()->isPopupOpenedOrOpening();) play.close();
}

// Time runs, and the player may buy something else, also while the shop lies over the window.
TEST_F(OffersOnIsland, aWindowGoesBelowTheShopOnceItsOfferIsOver) {
    for (std::string way :
         {"offer spare_tools", "open offerFirstPurchase", "special rainy_day", "special torn_photo"}) {
        SCOPED_TRACE(way);
        Visits play(17);
        leaveAlone(play);
        playActs(play.engine, way);
        play.engine.seconds(1.5);
        auto popup = PopupManager::instance()->activePopup();
        ASSERT_TRUE(popup);
        playActs(play.engine, "press Gold");
        play.engine.seconds(1.5);
        // popup isn't assigned again after this, so when it turns false further down, the window
        // itself has been destroyed.
        EXPECT_TRUE(popup) << "it comes back";
        // The first purchase is ended by another purchase, the other three offers by time: six
        // days, which is 144 hours.
        if (way == "open offerFirstPurchase") {
            Buyer buyer;
            buyer.buy("gold_pack_1");
            play.waitForDisk();
            Buyer::tap("BuyNow");
            play.waitForDisk();
        } else {
            play.pass(hours(24 * 6));
        }
        // The window has to go while the shop still lies over it. Once the shop is closed as well,
        // nothing may come up from below.
        EXPECT_FALSE(popup);
        play.close();
        EXPECT_FALSE(PopupManager::instance()->activePopup());
        using State = OfferUserData::OfferState;
        // The offer that follows in the chain may be in any of the three states, depending on how
        // much time has passed, so the sum is checked and not one state.
        size_t planned = 0;
        for (auto state : {State::active, State::shouldBeStarted, State::soonToBeStarted})
            planned += D::i<OfferManager>()->getOffers(state).size();
        EXPECT_EQ(planned, 1u) << "of the chain";
    }
}

TEST_F(OffersOnIsland, whatIsBoughtHasATickInPlaceOfItsPrice) {
    for (auto* way : {"offer spare_tools", "open offerFirstPurchase", "special rainy_day"}) {
        SCOPED_TRACE(way);
        Visits play(17);
        leaveAlone(play);
        playActs(play.engine, way);
        play.engine.seconds(1.5);
        auto popup = PopupManager::instance()->activePopup();
        ASSERT_TRUE(popup);
        // Taken while the window is open, and good just as long as it is. After the four seconds
        // below the window is gone, and thing with it.
        auto thing = popup->node()->at("Panel/Thing");
        play.press(thing->at("Price"));
        Buyer::tap("BuyNow");
        play.waitForDisk();
        // The window outlives the purchase for a while, which is when the tick can be seen in
        // place of the price.
        ASSERT_TRUE(popup) << "its goods fly";
        EXPECT_FALSE(thing->at("Price")->isActive());
        EXPECT_TRUE(thing->at("Paid")->isActive());
        play.engine.seconds(4);
        EXPECT_FALSE(popup);
    }
}

TEST_F(OffersOnIsland, whereNothingCanBeBoughtNothingIsOffered) {
    // Closed before the visit begins, so that the game finds the store like this from its start.
    ToyStore::mode = ToyStore::Mode::closed;
    Visits play(48);
    EXPECT_FALSE(play.wait("OneSpecial"));
    EXPECT_FALSE(play.hasButton("captains_choice"));
    // A start time of 0 means that the run hasn't begun: an offer that couldn't be shown hasn't
    // used up its time.
    EXPECT_EQ(play.offer("captains_choice")->userData->timerStartedTimestamp(), 0);
}

TEST_F(OffersOnIsland, whatComesBackOnlyHasAButtonAndOnlyWhereItsPlaceIsFree) {
    Visits play(48);
    auto choice = play.offer("captains_choice"), photo = play.offer("torn_photo"),
         rainy = play.offer("rainy_day");
    for (auto& offer : {choice, photo, rainy}) offer->userData->markTimerAsStarted();
    // All three have been seen, but just the captain's choice is left running; the other two begin
    // their pause now.
    for (auto& offer : {photo, rainy}) offer->userData->stopTimer();
    play.nextVisit();
    EXPECT_FALSE(play.wait("OneSpecial", 30));
    EXPECT_TRUE(play.hasButton("captains_choice"));
    // These 313 hours outlast the pause of the rainy day, which began at once. The pause of the
    // choice began later, at the end of its run, so it isn't over yet.
    play.pass(hours(24 * 13 + 1)); // the choice has ended, and rests; a rainy day is back
    play.nextVisit();
    EXPECT_FALSE(play.wait("OneSpecial", 30));
    EXPECT_TRUE(play.hasButton("rainy_day"));
    EXPECT_FALSE(play.hasButton("captains_choice"));
}

}
