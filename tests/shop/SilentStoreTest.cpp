// A store that never answers, in every window that sells for money.
#include "core/i18n/Localization.h"
#include "engine/ui/Label.h"
#include "goods/billing/ToyStore.h"
#include "goods/products/RealCurrencyProductController.h"
#include "tests/shop/special/Visits.h"
#include "tests/support/PlayedActs.h"
#include "ui/bundles/AssetReference.h"
#include "ui/popups/PopupsList.h"

namespace game {

namespace {

// One window that sells. Either the way, a line of acts, opens it, or it belongs to an event and
// the way is empty. The name serves three times: as the name of the popup's node, as its short
// name in the list of popups and as the name of the test.
struct Window {
    const char *name, *way, *button;
    const char* event = ""; // that opens it, in place of a way
};
// A new window with something for real money needs a row here; the last test of this file goes
// through the list of popups and fails for one that is missing.
constexpr Window windows[] = {
    {"ShopPopup", "open ShopPopup", "Price"},
    {"NoAds", "open NoAds", "Buy"},
    {"offerFirstPurchase", "open offerFirstPurchase", "Price"},
    {"OneProduct", "offer spare_tools", "Price"},
    {"TwoProducts", "offer two_crates", "Price"},
    {"ThreeProducts", "offer three_sacks", "Price"},
    {"OneSpecial", "special rainy_day", "Price"},
    {"TornPhoto", "special torn_photo", "Price"},
    {"PiggyBankProgressNew", "", "Buy", "piggyBank"},
    {"BattlePassBuyTicket", "", "Buy", "battlePass"},
};

// The purchase is written down first.
void waitForStore(TestEngine& engine) {
    // Each round is a millisecond for the game and at least one of real time, which gives work
    // outside the frames a chance to finish. After 5000 rounds it returns all the same, so callers
    // assert isAsked() themselves.
    for (int i = 0; i < 5000 && !Buyer::isAsked(); ++i) {
        engine.frames(1, 0.001);
        usleep(1000);
    }
}

}

// Begins each test with a store that takes the order and never answers, and with an empty screen.
// The mode is static and would reach into later tests, so the destructor sets it back.
class SilentStoreTest : public testing::TestWithParam<Window> {
protected:
    SilentStoreTest() {
        ToyStore::mode = ToyStore::Mode::silent;
        Visit::instance()->allow(0); // no other window comes by itself
        // The first second lets popups of the start come up; then they are closed one by one until
        // none is left.
        for (play.engine.seconds(1); PopupManager::instance()->isPopupOpenedOrOpening();) play.close();
    }
    ~SilentStoreTest() override { ToyStore::mode = ToyStore::Mode::sells; }

    void openWindowOf(const std::string& name) {
        playActs(play.engine, "event " + name);
        auto event = EventPlay::event(name.c_str());
        event->debugSetProgress(640);
        event->openEventPopup(GetParam().name);
    }

    Visits play{17};
};

TEST_P(SilentStoreTest, thePlayerIsFreeAfterTenSeconds) {
    *GetParam().event ? openWindowOf(GetParam().event) : playActs(play.engine, GetParam().way);
    play.engine.seconds(1.5);
    playActs(play.engine, "press " + std::string(GetParam().button));
    waitForStore(play.engine);
    auto popup = PopupManager::instance()->activePopup();
    // Kept from here on to ask at the end whether the window is gone: the reference turns false
    // when its object is destroyed, though nobody assigns it.
    ASSERT_TRUE(popup && popup->node()->name == GetParam().name);
    ASSERT_TRUE(Buyer::isAsked());
    Buyer::tap("BuyNow");
    // Two seconds more than the ten the player may be kept waiting, so the message has had time to
    // open.
    play.engine.seconds(12);
    ASSERT_TRUE(PopupManager::instance()->isPopupActive("MessagePopup/MessagePopup"));
    for (auto* button : {"press First", "press CloseButton"}) { // of the message, and of the window below it
        playActs(play.engine, button);
        play.engine.seconds(1);
    }
    EXPECT_FALSE(popup);
}

// GoogleTest wants names of letters, digits and underscores here, and no two alike, so the names
// in the table have to keep to that.
INSTANTIATE_TEST_SUITE_P(Windows, SilentStoreTest, testing::ValuesIn(windows),
                         [](auto& info) { return std::string(info.param.name); });

TEST(SilentStore, whoClosesTheShopMeanwhileLeavesNothingBehind) {
    Visits play(17);
    Visit::instance()->allow(0);
    for (play.engine.seconds(1); PopupManager::instance()->isPopupOpenedOrOpening();) play.close();
    ToyStore::mode = ToyStore::Mode::silent;
    playActs(play.engine, "open ShopPopup");
    play.engine.seconds(1.5);
    playActs(play.engine, "press Price");
    waitForStore(play.engine);
    ASSERT_TRUE(Buyer::isAsked());
    Buyer::tap("BuyNow");
    play.engine.seconds(1);
    // The window goes one second after the order, while the store still owes its answer. The
    // twelve seconds after it reach past the end of the waiting, when something could still call
    // on the closed shop.
    play.close();
    play.engine.seconds(12); // a component that is gone would be logged, which fails the test
    ToyStore::mode = ToyStore::Mode::sells;
}

TEST(SilentStore, restoringPurchasesTellsWhatCameOfIt) {
    Visits play(17);
    Visit::instance()->allow(0);
    for (play.engine.seconds(1); PopupManager::instance()->isPopupOpenedOrOpening();) play.close();
    for (auto& [mode, text] : {std::pair{ToyStore::Mode::sells, "nothing_to_restore"},
                               std::pair{ToyStore::Mode::silent, "billing_silent"}}) {
        ToyStore::mode = mode;
        playActs(play.engine, "open NoAds");
        play.engine.seconds(1.5);
        playActs(play.engine, "press Restore");
        play.engine.seconds(12);
        // Set back before the assertions, because a failed ASSERT leaves the test at once.
        ToyStore::mode = ToyStore::Mode::sells;
        ASSERT_TRUE(PopupManager::instance()->isPopupActive("MessagePopup/MessagePopup")) << text;
        auto message = PopupManager::instance()->activePopup()->node();
        EXPECT_TRUE(std::ranges::count(message->allInChildren<Label>(), Localization::get(text),
                                       [](auto& label) { return label->text; }))
            << text;
        // Closes the message and then the window below it, so the second round opens NoAds on an
        // empty screen.
        playActs(play.engine, "press First; wait 1; press CloseButton; wait 1");
    }
}

TEST(SilentStore, allWindowsThatSellAreTried) {
    Visits play(17);
    for (auto& popup : PopupsList::instance()->popupsInfo) {
        auto window = AssetReference(popup.link).asset<SceneNode>();
        ASSERT_TRUE(window) << popup.link.shortName;
        // Looks into the window's asset without opening it. Inactive nodes count too, as a button
        // for money may be hidden until it is needed.
        bool sells = bool(window->inChildren<RealCurrencyProductController>(Inactive::Include));
        if (!sells || popup.link.shortName == "BattlePassMain") continue; // that leads to another one
        EXPECT_TRUE(std::ranges::count(windows, popup.link.shortName, &Window::name)) << popup.link.shortName;
    }
}

}
