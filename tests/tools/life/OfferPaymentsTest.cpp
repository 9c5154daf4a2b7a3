// An offer of the chain, with an end of the program at every single call that changes a file, from the tap on the price to the
// closed window: who has paid has the goods once, the offer counts as bought with just them, and the next one is planned.
#include "core/registry/SceneComponentProvider.h"
#include "shop/offers/OfferLobbyController.h"
#include "shop/offers/UIOfferPopupComponent.h"
#include "tests/goods/billing/Shop.h"
#include "tests/tools/life/StoreSteps.h"
#include "ui/popups/PopupManager.h"

namespace game {

// Buys an offer once in each of three ways the toy store can behave, while StoreSteps keeps the
// player's folder at each step. Each kept folder is then started in a process of its own, and its
// gold and planned offers must fit whether the store had been paid. Island is the running game for
// both halves: showCrates() has to open the offer before buyGold() can tap its price.
class OfferPaymentsTest : public testing::TestWithParam<ToyStore::Mode> {
protected:
    // The mode is static and would otherwise carry over into the tests that follow.
    ~OfferPaymentsTest() override {
        ToyStore::mode = ToyStore::Mode::sells;
        std::filesystem::remove_all(root);
    }

    struct Island : Shop {
        // The offers arrive some time after the start, so frames are run until their manager is
        // there, 640 at most.
        explicit Island(const std::filesystem::path& folder) : Shop(folder) {
            for (int i = 0; i < 64 * 10 && !D::i<OfferManager>(); ++i) frames(1);
            wait();
            breakOffTalk();
        }
        static int has(const char* resource) { return PlayerWallet::of(resource)->value(); }
        void showCrates() {
            auto crates = D::i<OfferManager>()->getOffer("two_crates");
            D::i<OfferManager>()->planInsteadOfAll(crates);
            wait();
            S::di<OfferLobbyController>()->minLevel = 0;
            S::di<OfferLobbyController>()->showPopup(crates);
            seconds(1);
        }
        // Goes from the tap on the first price to the closed window. The ASSERT leaves only this
        // function, so without a popup the test still goes on to steps.end().
        void buyGold() {
            auto popup = PopupManager::instance()->activePopup();
            ASSERT_TRUE(popup);
            popup->node()->get<OfferPopupComponent>()->viewTemplates[0]->onPurchaseButtonClicked();
            wait();
            Buyer::tap("BuyNow");
            wait();
            seconds(12); // a store that stays silent is given up
            // The sale may have closed the window already, so only one that is still open is
            // closed.
            if (auto open = PopupManager::instance()->activePopup()) open->closePopup();
            seconds(1);
            wait();
        }
    };
    // Joins the names of all offers that run or are about to. Comparing the whole text also proves
    // that there is just one: with both offers present it would be longer than "barrel".
    static std::string present() {
        using State = OfferUserData::OfferState;
        std::string names;
        for (auto state : {State::active, State::shouldBeStarted, State::soonToBeStarted})
            for (auto& offer : D::i<OfferManager>()->getOffers(state)) names += offer->name();
        return names;
    }

    // The process id keeps runs at the same time apart, and the destructor clears the folder, so
    // the copies of each mode start at 0 again.
    const std::filesystem::path root = testing::TempDir() + "offers-" + std::to_string(getpid()),
                                folder = root / "player";
};

TEST_P(OfferPaymentsTest, anEndAtAnyCallNeitherCostsNorGivesAnything) {
    auto &before = shared<int>(), &count = shared<int>();
    End end = runInProcess([&] {
        ToyStore::mode = GetParam();
        Island island(folder);
        // Gold is noted before the offer is shown, and the watch begins after it, so even copy 0
        // has the crates planned.
        before = island.has("gold");
        island.showCrates();
        island.wait();
        StoreSteps steps(root, folder);
        steps.watch();
        island.buyGold();
        count = steps.end();
    });
    ASSERT_EQ(end, End::Normal);
    // A copy from between the payment and the goods has to catch up during this start: gold goes
    // from before to before + 1350, once.
    int paid = StoreSteps::startFromEach(root, count, [&](auto& copy, bool hasPaid) {
        Island island(copy);
        island.wait();
        EXPECT_EQ(island.has("gold"), before + (hasPaid ? 1350 : 0));
        EXPECT_EQ(present(), hasPaid ? "barrel" : "two_crates") << "gold and no tools";
    });
    // Without a paid copy the loop would pass and prove nothing about the goods.
    EXPECT_GE(paid, 1);
}

INSTANTIATE_TEST_SUITE_P(Stores, OfferPaymentsTest,
                         testing::Values(ToyStore::Mode::sells, ToyStore::Mode::late, ToyStore::Mode::twice));

}
