// The shop in the real lobby, with all that ships.
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/profile/UserProfileController.h"
#include "engine/device/Device.h"
#include "engine/device/Prefs.h"
#include "engine/libs/Web.h"
#include "engine/ui/Button.h"
#include "goods/billing/ToyStore.h"
#include "goods/claims/PlayerWallet.h"
#include "goods/products/CurrencyPopupController.h"
#include "goods/views/FlyingReward.h"
#include "models/config/FMResourcesController.h"
#include "shop/GoldCard.h"
#include "shop/PackCard.h"
#include "shop/RuxaShopScrollPopup.h"
#include "shop/spare/GiftForPlayerController.h"
#include "tests/support/QuietStory.h"
#include "tests/support/TestGame.h"
#include "ui/popups/PopupManager.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// Each test gets a lobby of its own, loaded in the constructor, and works on the shop through the
// static helpers, which look up the open popup and its cards anew at each call. Only the way the
// toy store answers outlives a test, so the destructor sets it back.
class ShopTest : public testing::Test {
protected:
    using Names = std::vector<std::string>;

    ShopTest() : game(TestGame::withContent()) {
        Scenes::load("Preloader");
        // The loop runs 96 times, one frame each, and hears out the first talk on the way, so that
        // it doesn't stand before the shop.
        for (int i = 0; i < 64 * 1.5; ++i) hearFirstTalk(), game.frames(1);
        // A pack with a boost that the player can't use yet is left out of the shop. With these
        // overrides the lists of packs in the tests don't depend on the player's progress; one
        // test takes an override away again to see the pack go.
        for (auto* boost :
             {"boostHammer", "boostSwapElements", "boostCross", "amuletMoves", "amuletBomb", "horn"})
            D::i<BaseResourcesController>()->setSkillAvailabilityOverride(boost, true);
    }
    ~ShopTest() override { ToyStore::mode = ToyStore::Mode::sells; }

    // Gives null if something other than the shop is on top after a second, so tests assert the
    // result or use it at once. The context says who asked for the gold, and decides whether the
    // shop closes after a purchase.
    Ref<RuxaShopScrollPopup> open(const std::string& context) {
        D::i<CurrencyPopupController>()->openGoldsPopup({.context = context});
        game.seconds(1);
        return PopupManager::instance()->activePopup().as<RuxaShopScrollPopup>();
    }
    static void close() { PopupManager::instance()->closeActivePopup(); }
    static std::vector<Ref<PackCard>> cards() { return Scenes::findAll<PackCard>(); }
    static Names packs() {
        Names names;
        for (auto& card : cards()) names.push_back(card->productController->product()->name());
        return names;
    }
    // An ASSERT in a helper ends just the helper, not the test that called it. The half second
    // lets the store's window come up before it is looked for.
    void buyFirst() {
        cards().at(0)->productController->tryPurchaseProduct();
        game.seconds(0.5);
        auto window = Scenes::find<ToyStoreWindow>();
        ASSERT_TRUE(window);
        window->buy();
    }
    static int gold() { return PlayerWallet::of("gold")->balance(); }

    TestGame game;
};

}

TEST_F(ShopTest, beginsWithThePacksThatSuitThePlayer) {
    const Names cheap{"gold_pack_1", "kit_pack_1", "gold_pack_3"},
        middle{"gold_pack_2", "kit_pack_3", "gold_pack_4"}, dear{"gold_pack_4", "kit_pack_5", "gold_pack_6"};
    auto profile = UserProfileController::instance()->userProfile();
    // Each pair is an average price and the packs it should bring. 3 is still cheap and 3.5 is
    // middle, 10 is still middle and 12 is dear, so the limits lie between these. The shop is
    // closed and opened again for each price, as the choice is looked at on a fresh opening.
    for (auto& [averagePrice, expected] :
         {std::pair(0.f, cheap), {3.f, cheap}, {3.5f, middle}, {10.f, middle}, {12.f, dear}}) {
        profile->setAvgPurchaseWeight(averagePrice);
        ASSERT_TRUE(open("UserAction"));
        EXPECT_EQ(packs(), expected) << averagePrice;
        close();
        game.seconds(0.5);
    }
}

TEST_F(ShopTest, sellsNoBoostThatThePlayerCannotUse) {
    // Without its override this boost is locked for the player, and both the first three packs and
    // the long list have to do without the pack that holds it.
    D::i<BaseResourcesController>()->removeSkillAvailabilityOverride("amuletMoves");
    auto shop = open("UserAction");
    EXPECT_EQ(packs(), (Names{"gold_pack_1", "gold_pack_2", "gold_pack_3"}));
    shop->onMoreOffersButtonClick();
    game.seconds(1);
    EXPECT_EQ(packs().size(), 11) << "all packs but the one with that boost";
}

TEST_F(ShopTest, letsGoOfWhatAServerTakesAway) {
    ASSERT_TRUE(open("UserAction"));
    // The product is removed while the shop is open. Its card has to go within 0.2 seconds without
    // a new opening, and no other pack moves up into the gap: two are left of three.
    cards()[1]->productController->product()->setStatus(GEModel::GEMStatus::Removed);
    game.seconds(0.2);
    EXPECT_EQ(packs(), (Names{"gold_pack_1", "gold_pack_3"}));
}

TEST_F(ShopTest, paysOutAndClosesOntoThePlaceWhereGoldWasMissing) {
    // The same purchase from two contexts: a player who opened the shop himself stays in it, while
    // one who was sent there because gold was missing for something on the island gets back to it.
    for (std::string context : {"UserAction", "IsoSaveManager"}) {
        int before = gold();
        ASSERT_TRUE(open(context));
        buyFirst();
        game.seconds(0.2);
        EXPECT_EQ(gold(), before + 300) << "paid first, then shown";
        game.seconds(2.5);
        // Checks both ways at once: the popup must be open for "UserAction" and must be gone for
        // "IsoSaveManager".
        EXPECT_EQ(PopupManager::instance()->isPopupOpenedOrOpening(), context == "UserAction") << context;
        if (context == "UserAction") close();
        game.seconds(0.5);
    }
}

TEST_F(ShopTest, whatIsBoughtForGoldFliesToo) {
    PlayerWallet::add("gold", 500);
    open("UserAction")->onMoreOffersButtonClick();
    game.seconds(2);
    for (auto& card : Scenes::findAll<GoldCard>()) {
        std::string name = card->productController->product()->name();
        if (name != "boostHammer" && name != "lives_5") continue;
        SCOPED_TRACE(name);
        // The card for lives brings what is missing, so five are taken away to give it something
        // to sell.
        PlayerWallet::add("life", -5);
        int before = gold();
        card->productController->tryPurchaseProduct();
        // Looked at while the reward is in the air. Three seconds later it must have landed and
        // been cleared away, before the next card is tried.
        game.seconds(0.7);
        EXPECT_LT(gold(), before);
        EXPECT_TRUE(Scenes::find<FlyingReward>());
        game.seconds(3);
        EXPECT_FALSE(Scenes::find<FlyingReward>());
    }
}

TEST_F(ShopTest, theCardForLivesShowsAsManyAsItBrings) {
    // Two lives are missing, so a card named for five offers "x2". Once the two are back there is
    // nothing to count, the text is empty and the plain picture takes its place, without the shop
    // being opened again.
    PlayerWallet::add("life", -2);
    open("UserAction")->onMoreOffersButtonClick();
    game.seconds(2);
    auto cards = Scenes::findAll<GoldCard>();
    auto card = *std::ranges::find(cards, "lives_5",
                                   [](auto& one) { return one->productController->product()->name(); });
    auto seen = [&] {
        auto views = card->onlyRow->node()->allInChildren<VexelUIResourceView>();
        return views.empty() ? "" : views[0]->countText->text;
    };
    EXPECT_EQ(seen(), "x2");
    EXPECT_FALSE(card->picture->isEnabled());
    PlayerWallet::add("life", 2);
    game.seconds(0.1);
    EXPECT_EQ(seen(), "");
    EXPECT_TRUE(card->picture->isEnabled());
}

TEST_F(ShopTest, aQuickSecondTapOnACardForGoldBuysNothing) {
    PlayerWallet::add("gold", 500);
    open("UserAction")->onMoreOffersButtonClick();
    game.seconds(2);
    auto cards = Scenes::findAll<GoldCard>();
    auto card = std::ranges::find(cards, "boostHammer",
                                  [](auto& one) { return one->productController->product()->name(); });
    // Goes through the button's own click and not through the product controller, so that whatever
    // holds back a second tap on the card takes part.
    auto tap = [&] { (*card)->buyButton->get<Button>().as<IPointer>()->onClick({}); };
    int before = PlayerWallet::of("boostHammer")->balance();
    // Four taps at 0, 0.25, 0.5 and 0.75 seconds. How many hammers one purchase brings isn't
    // written here: the single tap after the pause must bring as many as these four together,
    // which shows that just one of the four bought.
    for (int i = 0; i < 4; ++i) tap(), game.seconds(0.25);
    int bought = PlayerWallet::of("boostHammer")->balance() - before;
    EXPECT_GT(bought, 0);
    game.seconds(2);
    tap();
    game.seconds(2);
    EXPECT_EQ(PlayerWallet::of("boostHammer")->balance() - before, 2 * bought)
        << "once the goods have flown it sells";
}

TEST_F(ShopTest, isAsItWasAfterARefusal) {
    ToyStore::mode = ToyStore::Mode::fails;
    int before = gold();
    ASSERT_TRUE(open("IsoSaveManager"));
    buyFirst();
    game.seconds(1);
    EXPECT_EQ(gold(), before);
    // The refusal lies as a message over the shop. Closing it must bring back the same shop with
    // its three packs, even in the context that closes the shop after a purchase.
    ASSERT_TRUE(PopupManager::instance()->isPopupActive("MessagePopup/MessagePopup"));
    PopupManager::instance()->activePopup()->onCloseButton();
    game.seconds(1);
    EXPECT_TRUE(PopupManager::instance()->activePopup().as<RuxaShopScrollPopup>());
    EXPECT_EQ(packs().size(), 3);
}

TEST_F(ShopTest, aGiftForAFewDaysComesInAQuietMoment) {
    auto& servers = CustomBuildSettings::instance()->releaseServers;
    servers = ServersDescription::allAt("http://game.example");
    std::string dates;
    // The answer holds the dates by reference, so each offer below can change them without a new
    // handler. It has to be taken away before the test ends, as the string dies with it.
    Web::answer([&](const WebRequest& request) {
        return request.url().ends_with("/promo.txt") ? WebAnswer{200, dates} : WebAnswer{404, ""};
    });
    auto gifts = SceneNode::create("Gifts")->add<GiftForPlayerController>();
    gifts->popupName = "MessagePopup";
    // Notes whether a popup came before closing it, and waits for the closing, so that a popup of
    // one case isn't counted in the next.
    auto isOffered = [&](const std::string& text) {
        dates = text;
        gifts->checkGift();
        game.seconds(1);
        bool isOpen = PopupManager::instance()->isPopupOpenedOrOpening();
        close();
        game.seconds(0.5);
        return isOpen;
    };
    auto day = [](int away) {
        return toText(DateTimeProvider::now() + std::chrono::days(away), "yyyy-MM-dd");
    };
    // Two dates are the first and the last day of the gift. Yesterday until the day after tomorrow
    // holds today; the next cases are a gift that begins tomorrow, a word in place of a date, and
    // one date too many.
    EXPECT_TRUE(isOffered(day(-1) + " " + day(2)));
    EXPECT_FALSE(isOffered(day(1) + " " + day(2)));
    EXPECT_FALSE(isOffered(day(-1) + " soon")) << "a date that can't be read gives nothing away";
    EXPECT_FALSE(isOffered(day(-1) + " " + day(2) + " " + day(3)));
    // Marks the gift as taken under its claim. The dates are the same as in the first case, so the
    // claim alone makes the difference.
    PlayerWallet::giveOnce("gold", 1, GiftForPlayerController::giftClaim);
    EXPECT_FALSE(isOffered(day(-1) + " " + day(2))) << "the player has had it";
    Web::answer({});
    servers = {};
}

}
