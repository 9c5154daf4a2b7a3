/*
 * Checks how the billing manager passes prices and failures on to buyers. A buyer asks through the
 * manager, which asks the registered provider, and SlowProvider has no price until a test calls
 * answer(). That raises the provider's event, and the manager hands the price to those still
 * waiting. The second test covers purchases that can't start, because the provider throws or the
 * manager has no valid platform.
 */
#include "goods/billing/BillingManager.h"

#include "goods/billing/BaseBillingProvider.h"
#include "tests/support/Buyer.h"
#include "tests/support/TestGame.h"

namespace game {

using Heard = std::vector<std::string>;

class BillingManagerTest : public testing::Test {
protected:
    // Answers when the test says so.
    struct SlowProvider : BaseBillingProvider {
        // The manager has to turn this exception into a failure that the buyer hears of.
        void initiatePurchase(const Purchase&) override { throw Error("out of order"); }
        PurchasingAvailability isPurchasingAvailable() override { return {}; }
        // An empty price makes the manager wait for productInformationReady. The counter shows how
        // many questions got through to the provider.
        std::optional<BaseProductPrice> getProductPrice(const std::shared_ptr<ProductModel>&) override {
            questions++;
            return {};
        }
        int questions = 0;
    };
    struct Curious : Buyer { // asks again as soon as it is told
        void purchasableItemInformationObtained(const IPurchasableProduct& product,
                                                const BaseProductPrice& price, PriceType type) override {
            Buyer::purchasableItemInformationObtained(product, price, type);
            // The base class has already noted the price, so the size is 1 at the first answer
            // only. Without this check every answer would lead to another question.
            if (heard.size() == 1) ask(*this);
        }
    };

    BillingManagerTest() {
        billing->init(BillingModulePlatforms::Test);
        billing->registerBillingProvider(PriceType::RealCurrency, provider);
        ComponentProvider::registerComponent<BillingManager>(billing);
    }
    static void ask(Buyer& buyer) {
        D::i<BillingManager>()->updateProductDetails(PriceType::RealCurrency, product(), buyer);
    }
    static std::shared_ptr<ProductModel> product() { return std::make_shared<ProductModel>(1, "boat"); }
    // product() makes a new object at each call, so those who wait can't be found by comparing
    // pointers.
    void answer() {
        provider->productInformationReady.raise(product(), {.value = "$5"}, PriceType::RealCurrency);
    }

    // Declared first, so the game exists before the node of billing is created and outlives it.
    TestGame game;
    Ref<BillingManager> billing = SceneNode::create("Billing")->add<BillingManager>();
    std::shared_ptr<SlowProvider> provider = std::make_shared<SlowProvider>();
};

TEST_F(BillingManagerTest, whoeverAsksForAPriceIsToldOnce) {
    Buyer first, gone;
    Curious curious;
    ask(first);
    ask(gone);
    ask(curious);
    EXPECT_EQ(provider->questions, 1);
    billing->unsubscribeFromProductInfoEvent(gone, PriceType::RealCurrency);
    answer();
    EXPECT_EQ(first.heard, Heard{"boat $5"});
    EXPECT_EQ(gone.heard, Heard());
    EXPECT_EQ(curious.heard, Heard{"boat $5"});
    // The second question came from curious while the first answer was being handed out. It has to
    // wait for the next answer and must not get lost or be served by the current one.
    EXPECT_EQ(provider->questions, 2);
    answer();
    EXPECT_EQ(first.heard, Heard{"boat $5"});
    EXPECT_EQ(curious.heard, (Heard{"boat $5", "boat $5"}));
}

TEST_F(BillingManagerTest, aPurchaseThatCantBeginFails) {
    Buyer buyer;
    billing->purchaseItem(PriceType::RealCurrency, {product()}, buyer);
    EXPECT_EQ(buyer.heard, Heard{"boat failed"});
    // A failed init leaves the manager uninitialised, although it worked before. A buyer who tries
    // then is still told of the failure.
    EXPECT_THROW(billing->init(BillingModulePlatforms(77)), Error);
    EXPECT_EQ(billing->isPurchasingAvailable().reason, "not inited");
    billing->purchaseItem(PriceType::RealCurrency, {product()}, buyer);
    EXPECT_EQ(buyer.heard.size(), 2u);
}

}
