// Special offers and the first purchase, with an end of the program at every single call that changes a file: who has paid has the
// goods once, and the offer knows just what was bought.
#include "core/acts/Act.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/profile/UserProfileController.h"
#include "engine/ui/Button.h"
#include "shop/offers/OffersController.h"
#include "shop/special/GenericSpecialOfferScenarioItem.h"
#include "shop/special/SegmentSelector.h"
#include "shop/special/SpecialOfferUserData.h"
#include "tests/goods/billing/Shop.h"
#include "tests/tools/life/StoreSteps.h"
#include "ui/popups/PopupManager.h"

namespace game {

namespace {

// Buys offers in the toy store in one process while StoreSteps keeps numbered folders of the
// purchase, then starts the shop from each folder in a further process. Whether the player has
// paid is read from the store's own file, and the gold and the offer's progress have to agree with
// it. The first balance and the number of folders pass between the processes in shared memory.
// Watching has to begin after the popup is open and before the tap on the price.
struct OfferIsland : Shop {
    explicit OfferIsland(const std::filesystem::path& folder) : Shop(folder) {
        for (int i = 0; i < 64 * 10 && !Scenes::find<GenericSpecialOfferScenarioItem>(); ++i) frames(1);
        wait();
        breakOffTalk();
    }
    // A tap on the price, and the player agrees.
    void buy(const char* button) {
        seconds(1.5);
        auto popup = PopupManager::instance()->activePopup();
        ASSERT_TRUE(popup);
        popup->node()->at(button)->get<Button>()->onClick.raise();
        wait();
        Buyer::tap("BuyNow");
        wait();
        seconds(4);
        wait();
    }
    static int has(const char* resource) { return PlayerWallet::of(resource)->value(); }
};

}

class SpecialOfferPaymentsTest : public testing::Test {
protected:
    // The mode is static, so it is put back for whatever test runs next in this process.
    ~SpecialOfferPaymentsTest() override {
        ToyStore::mode = ToyStore::Mode::sells;
        std::filesystem::remove_all(root);
    }
    const std::filesystem::path root = testing::TempDir() + "special-" + std::to_string(getpid()),
                                folder = root / "player";
};

TEST_F(SpecialOfferPaymentsTest, whatWasPaidForIsThereOnceAndTheOfferKnowsIt) {
    // bought is a mask with a bit for each product: 1 stands for the first and 2 for the second,
    // so both torn_photo cases expect only the second to be marked.
    struct Case {
        const char *offer, *button;
        int gold, bought;
        ToyStore::Mode mode;
    };
    for (auto& [offer, button, gold, bought, mode] :
         {Case{"rainy_day", "Panel/Thing/Price", 850, 1, ToyStore::Mode::sells},
          Case{"torn_photo", "Panel/Second/For sale/Price", 250, 2, ToyStore::Mode::twice},
          Case{"torn_photo", "Panel/Second/For sale/Price", 250, 2, ToyStore::Mode::late}}) {
        SCOPED_TRACE(offer);
        // torn_photo comes twice, and its second round must not start with the purchase and the
        // numbered folders of the first.
        std::filesystem::remove_all(root);
        auto &before = shared<int>(), &count = shared<int>();
        // Before C++20 a lambda couldn't capture structured bindings, so their values are captured
        // under new names.
        End end = runInProcess([&, name = offer, price = button, store = mode] {
            ToyStore::mode = store;
            {
                OfferIsland island(folder);
                before = island.has("gold");
                auto sale = SegmentSelector::offerModel(name);
                sale->requiredLevel = 0;
                Scenes::find<GenericSpecialOfferScenarioItem>()->show(sale);
                island.seconds(1);
                island.wait();
                // Set up once the offer is on the screen, so the folders show the steps of the
                // purchase and not those of the game's start.
                StoreSteps steps(root, folder);
                steps.watch();
                island.buy(price);
                count = steps.end();
            }
        });
        ASSERT_EQ(end, End::Normal);
        int paid = StoreSteps::startFromEach(
            root, count, [&, name = offer, more = gold, mask = bought](auto& copy, bool hasPaid) {
                Shop island(copy);
                island.wait();
                // If the player began with 500, a folder of rainy_day has to give 1350 when the
                // store has sold and 500 when it hasn't. A second delivery at this start would
                // give 2200.
                EXPECT_EQ(PlayerWallet::of("gold")->value(), before + (hasPaid ? more : 0));
                auto progress = SegmentSelector::offerModel(name)->userData;
                EXPECT_EQ(progress->boughtProductsMask(), hasPaid ? mask : 0);
                // Buying one product while others are left must not put the offer into its
                // cooldown, so a sale alone isn't enough here.
                EXPECT_EQ(progress->isInCooldown(), hasPaid && progress->isEverythingBought())
                    << "the next run is planned";
            });
        // If no folder had a sale in it, the checks above would pass without a single delivery
        // having been tested.
        EXPECT_GE(paid, 1);
    }
}

TEST_F(SpecialOfferPaymentsTest, theFirstPurchaseIsTheLastOfItsKind) {
    auto &before = shared<int>(), &count = shared<int>();
    End end = runInProcess([&] {
        OfferIsland island(folder);
        before = island.has("gold");
        PopupManager::instance()->openPopup(OffersController::popupofferFirtsPurchase);
        StoreSteps steps(root, folder);
        steps.watch();
        island.buy("Panel/Thing/Price");
        count = steps.end();
    });
    ASSERT_EQ(end, End::Normal);
    int paid = StoreSteps::startFromEach(root, count, [&](auto& copy, bool hasPaid) {
        Shop island(copy);
        island.wait();
        EXPECT_EQ(PlayerWallet::of("gold")->value(), before + (hasPaid ? 850 : 0));
        EXPECT_EQ(OffersController::isOver(), hasPaid);
    });
    // Several folders have to lie after the sale, so that more than the finished purchase is
    // tried.
    EXPECT_GE(paid, 3);
}

}
