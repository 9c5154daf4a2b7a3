// Purchases for money from the tap to the goods, in the game as it starts for players.
#include "goods/billing/ToyStore.h"
#include "core/i18n/Localization.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/profile/UserProfileController.h"
#include "data/userdata/DelayedChanges.h"
#include "engine/device/Prefs.h"
#include "engine/device/sdk/Sdk.h"
#include "goods/billing/PurchaseJournal.h"
#include "goods/views/VexelUIResourceView.h"
#include "tests/goods/billing/Shop.h"
#include "ui/popups/PopupManager.h"

#include <unistd.h>

namespace game {

using Mode = ToyStore::Mode;
using Heard = std::vector<std::string>;

// The folder plays the device's disk: every Shop opened on it within a test is another run of the
// same game, so purchases and progress carry over from one to the next. The store's mode is static
// and outlives both the game and the test, which is why the destructor puts it back to sells.
class ToyStoreTest : public testing::Test {
protected:
    ~ToyStoreTest() override {
        ToyStore::mode = Mode::sells;
        std::filesystem::remove_all(folder);
    }

    // The lobby shows what came, or will do so once it is quiet.
    static bool isTold() {
        return D::i<PurchaseJournal>()->hasUnseen() ||
               PopupManager::instance()->isPopupOpened("ArrivedPurchases");
    }

    // The process number keeps test processes that run side by side apart. Tests within one
    // process get the same path, so each has to leave it removed.
    const std::filesystem::path folder = testing::TempDir() + "shop-" + std::to_string(getpid());
};

// Both gains count from the start of the first run, so 300 and 300 means that the restart added
// nothing. A late answer gives 0 and then 300; an answer that comes twice is heard twice but still
// pays 300 once.
TEST_F(ToyStoreTest, whateverTheStoreDoesNobodyPaysForNothingAndNobodyGetsGoodsTwice) {
    struct Case {
        Mode mode;
        Heard heard;
        int gained, gainedLater; // up to the end of the next run
        bool isShownInLobby;
    };
    for (auto& [mode, heard, gained, gainedLater, shown] : std::vector<Case>{
             {Mode::sells, {"gold_pack_1 complete"}, 300, 300, false},
             {Mode::cancels, {"gold_pack_1 cancelled"}, 0, 0, false},
             {Mode::fails, {"gold_pack_1 failed"}, 0, 0, false},
             {Mode::silent, {}, 0, 0, false},
             {Mode::late, {}, 0, 300, true},
             {Mode::twice, {"gold_pack_1 complete", "gold_pack_1 complete"}, 300, 300, false},
             {Mode::closed, {"gold_pack_1 failed"}, 0, 0, false},
         }) {
        SCOPED_TRACE(Type::of<Mode>().valueNames()[size_t(mode)]);
        // Each case needs a new player, or an open purchase of the case before would be paid into
        // this one.
        std::filesystem::remove_all(folder);
        ToyStore::mode = mode;
        int before = 0;
        {
            // The block ends the first game before the second one opens the same folder. The gold
            // is copied out because the shop that holds it is gone by then.
            Shop shop(folder);
            before = shop.gold;
            // A closed store is still asked below: the purchase has to be answered as failed, not
            // left hanging.
            EXPECT_EQ(bool(D::i<BillingManager>()->isPurchasingAvailable()), mode != Mode::closed);
            Buyer buyer;
            shop.buy(buyer, "gold_pack_1");
            EXPECT_EQ(buyer.heard, heard);
            EXPECT_EQ(shop.gained(), gained);
            EXPECT_FALSE(isTold());
        }
        // From here the store behaves, so whatever the next run brings is left over from the
        // first.
        ToyStore::mode = Mode::sells;
        Shop next(folder);
        // next.gained() would not do here: the constructor reads its gold after the start, when
        // late goods may already be in the wallet.
        EXPECT_EQ(PlayerWallet::of("gold")->value(), before + gainedLater);
        EXPECT_EQ(isTold(), shown);
        if (!shown) continue;
        auto popups = PopupManager::instance();
        // The count bounds the wait at 1280 frames, so a popup that never comes fails the
        // assertion below instead of hanging the test.
        for (int i = 0; i < 64 * 20 && !popups->isPopupActive("ArrivedPurchases"); i++) next.frames(1);
        next.seconds(1);
        ASSERT_TRUE(popups->isPopupActive("ArrivedPurchases"));
        popups->activePopup()->node()->at("Panel/Take")->get<Button>()->onClick.raise();
        next.seconds(5);
        EXPECT_FALSE(isTold()) << "once";
        // Taking the goods in the popup only shows them. They were in the wallet before, and a
        // second payment would make it 600.
        EXPECT_EQ(PlayerWallet::of("gold")->value(), before + gainedLater);
    }
}

// The 650 of gold_pack_2 arrive while the question about gold_pack_1 is open and must not close
// it. The tap then adds 300, which makes 950, and the buyer hears of both in the order of their
// arrival.
TEST_F(ToyStoreTest, aPurchaseThatComesWhileThePlayerBuysSomethingElseIsTheirs) {
    Shop shop(folder);
    Buyer buyer;
    buyer.buy("gold_pack_1");
    shop.wait();
    ASSERT_TRUE(Buyer::isAsked());
    Sdk::store().delivered.raise({"gold_pack_2", "from an earlier run"});
    shop.wait();
    EXPECT_EQ(shop.gained(), 650);
    EXPECT_TRUE(isTold());
    EXPECT_TRUE(Buyer::isAsked()) << "the player still chooses";
    Buyer::tap("BuyNow");
    shop.wait();
    EXPECT_EQ(shop.gained(), 950);
    EXPECT_EQ(buyer.heard, (Heard{"gold_pack_2 complete", "gold_pack_1 complete"}));
}

// The end of the films has no goods that could be counted, and the store knows whose it is.
TEST_F(ToyStoreTest, whatIsBoughtForEverIsShownAndCanBeRestored) {
    // A popup is opened some frames before it is active, so this steps the game until it is and
    // gives it one more second before its panel is used.
    auto open = [](Shop& shop, const char* name) {
        auto popups = PopupManager::instance();
        popups->openPopup(name);
        for (int i = 0; i < 64 * 20 && !popups->isPopupActive(name); i++) shop.frames(1);
        shop.seconds(1);
        return popups->activePopup()->node()->at("Panel");
    };
    auto restore = [&](Shop& shop) {
        open(shop, "NoAds")->at("Restore")->get<Button>()->onClick.raise();
        shop.seconds(1);
    };
    {
        // A late store leaves the purchase open at the end of this run, so the next run has
        // something to show.
        ToyStore::mode = Mode::late;
        Shop shop(folder);
        auto popups = PopupManager::instance();
        restore(shop);
        EXPECT_TRUE(popups->isPopupActive("MessagePopup/MessagePopup")) << "there is nothing yet";
        // The message lies over the NoAds popup, so it takes two closings, each with a second to
        // finish.
        popups->closeActivePopup();
        shop.seconds(1);
        popups->closeActivePopup();
        shop.seconds(1);
        Buyer buyer;
        shop.buy(buyer, "no_ads");
        // The warning about purchases has to be in the text already, though a late store hasn't
        // answered for no_ads yet.
        auto message = open(shop, "SettingsPopup/deleteDataConfim")->at("Message")->get<Label>();
        EXPECT_NE(message->text.find(Localization::get("delete_data_purchase")), std::string::npos);
    }
    ToyStore::mode = Mode::sells;
    Shop next(folder);
    auto popups = PopupManager::instance();
    for (int i = 0; i < 64 * 20 && !popups->isPopupActive("ArrivedPurchases"); i++) next.frames(1);
    next.seconds(1);
    ASSERT_TRUE(popups->isPopupActive("ArrivedPurchases"));
    auto seen = popups->activePopup()->node()->inChildren<VexelUIResourceView>();
    ASSERT_TRUE(seen);
    EXPECT_EQ(seen->resourceName, "no_ads");
    popups->closeActivePopup();
    next.seconds(2);
    restore(next);
    // Restoring something owned closes the NoAds popup and brings no message, unlike the first try
    // above.
    EXPECT_FALSE(popups->activePopup()) << "it is owned";
}

// Both purchases are asked for without a frame between them. The first one keeps the question, the
// second is cancelled at once, and the single tap pays the 300 of gold_pack_1.
TEST_F(ToyStoreTest, twoFingersBuyOneThing) {
    Shop shop(folder);
    Buyer left, right;
    left.buy("gold_pack_1");
    right.buy("gold_pack_2");
    shop.wait();
    Buyer::tap("BuyNow");
    shop.wait();
    EXPECT_FALSE(Buyer::isAsked());
    EXPECT_EQ(shop.gained(), 300);
    EXPECT_EQ(right.heard.front(), "gold_pack_2 cancelled");
}

TEST_F(ToyStoreTest, theSellersNotesAndTheGoodsThatThePlayerSawComeTogether) {
    Shop shop(folder);
    // The player saw 500 gold where the catalogue gives 300 for the same name. The product is
    // built by hand to prove that the goods shown are the ones paid out.
    auto seen = std::make_shared<ProductModel>(0, "gold_pack_1");
    seen->setModifications(PlayerWallet::of("gold")->createModificationByValue(500));
    Claim claim{.id = "offer.3.bought", .together = PlayerWallet::of("horn")->createModificationByValue(2)};
    int horns = PlayerWallet::of("horn")->value();
    Lock talk = D::i<DelayedChanges>()->lock(); // what a store was paid for doesn't wait for its end
    {
        // The buyer is gone before the tap, so the purchase has to finish with nobody listening.
        // The goods, the claim and its two horns still come together, and the lobby has to tell of
        // them.
        Buyer buyer;
        D::i<BillingManager>()->purchaseItem(PriceType::RealCurrency, {seen, claim}, buyer);
        shop.wait();
        EXPECT_FALSE(Claims::isPaid(claim.id));
    } // the shop is gone
    Buyer::tap("BuyNow");
    shop.wait();
    EXPECT_EQ(shop.gained(), 500);
    EXPECT_EQ(PlayerWallet::of("horn")->value(), horns + 2);
    EXPECT_TRUE(Claims::isPaid(claim.id));
    EXPECT_TRUE(isTold());
}

// The two packs cost $0.99 and $3.99: 4.98 in all, 2.49 on average and 3.99 at most. They are
// bought while prices are shown in roubles, and the sums are read in a second run, so they must
// have been saved in dollars.
TEST_F(ToyStoreTest, theProfileKnowsWhatWasBoughtInDollars) {
    {
        Shop shop(folder);
        Localization::setLanguage("Russian");
        EXPECT_EQ(D::i<BillingManager>()->getProductPrice(Buyer::find("gold_pack_6"))->value,
                  "1\u00a0799,00\u00a0₽");
        Buyer buyer;
        shop.buy(buyer, "gold_pack_1");
        shop.buy(buyer, "gold_pack_3");
        Localization::setLanguage("English");
        EXPECT_EQ(D::i<BillingManager>()->getProductPrice(Buyer::find("gold_pack_6"))->value, "$19.99");
    }
    Shop next(folder);
    auto& profile = *UserProfileController::instance()->userProfile();
    EXPECT_EQ(profile.amountProductsBuy(), 2);
    EXPECT_FLOAT_EQ(profile.amountMoneySpentUsd(), 4.98f);
    EXPECT_FLOAT_EQ(profile.avgPurchaseWeight(), 2.49f);
    EXPECT_FLOAT_EQ(profile.maxOrderValue(), 3.99f);
    EXPECT_EQ(profile.lastPurchase(), 0);
    EXPECT_TRUE(profile.isPurchaser());
}

// Neither of the two has a name that a server would have given.
TEST_F(ToyStoreTest, whatComesLateIsNotForWhoPlaysNext) {
    ToyStore::mode = Mode::late;
    int before = 0;
    {
        Shop shop(folder);
        before = shop.gold;
        Buyer buyer;
        shop.buy(buyer, "gold_pack_1");
    }
    ToyStore::mode = Mode::sells;
    // Only the progress and its copy go. The rest of the folder stays, so the next run is a new
    // player on a device where a purchase is still open.
    for (auto* progress : {"ud.json", "ud.json.copy"}) std::filesystem::remove(folder / progress);
    Shop next(folder);
    next.wait();
    // A new player starts with as much gold as the first one did, so any difference would be the
    // other's 300.
    EXPECT_EQ(PlayerWallet::of("gold")->value(), before);

    Prefs::setText(PurchaseJournal::begunKey,
                   R"({"a damaged one": 1})"); // which keeps nobody from being forgotten
    PurchaseJournal::keepOnlyOthers();
    EXPECT_EQ(JSONNode::parse(Prefs::getText(PurchaseJournal::begunKey)).count(), 0);
}

// Each step is a new run on the same folder, and only the first one buys. Its entry has to outlive
// the restarts, still be there at 29 days and be gone at 31.
TEST_F(ToyStoreTest, whatTheStoreNeverAnsweredIsForgottenAfterAMonth) {
    ToyStore::mode = Mode::silent;
    // An entry without text counts as forgotten, as its model may still be in the list.
    auto entries = [] {
        int count = 0;
        for (auto& pref :
             D::i<AbstractGEManager>()->getModelManager()->getModels(*Type::find("PersistentPrefModel")))
            if (pref->name().starts_with(PurchaseJournal::entryPrefix))
                count += !D::i<IPersistentPrefs>()->getString(pref->name(), "").empty();
        return count;
    };
    for (auto [days, left] : {std::pair(0, 1), {29, 1}, {31, 0}}) {
        Shop shop(folder);
        Buyer buyer;
        if (!days) shop.buy(buyer, "gold_pack_1");
        if (days) {
            // The clock is ahead only while old entries are dropped. It is reset after each step,
            // so the 29 and 31 days both count from now and don't add up.
            DateTimeProvider::setUtcNow(DateTimeProvider::utcNow() + std::chrono::days(days));
            D::i<PurchaseJournal>()->forgetOld();
            DateTimeProvider::reset();
        }
        EXPECT_EQ(entries(), left) << days;
    }
}

}
