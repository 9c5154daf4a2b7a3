/*
 * Checks controllers that differ from a plain button: a cashier that pays rewards at once, and a
 * proxy that hands its product to the button for gold or the one for money. They share the wallet
 * of 100 gold from Sales, against which the sums are checked.
 */
#include "goods/products/ImmortalInAppProductController.h"
#include "goods/products/RealCurrencyProductController.h"
#include "goods/spare/ProxyProductController.h"
#include "tests/goods/products/Sales.h"

namespace game {

using ControllerKindsTest = Sales;

// Four tries run without a frame between them, and the second "first" is refused. Three prizes of
// 10 make 130 at once, while the events are counted after some frames.
TEST_F(ControllerKindsTest, anyNumberOfRewardsIsPaidInAFrameAndEachClaimOnce) {
    auto cashier = ComponentProvider::instance()->node()->add<ImmortalInAppProductController>();
    cashier->make();
    int completed = 0, failed = 0;
    cashier->onPurchasingCompleted.add([&] { ++completed; });
    cashier->onPurchasingFailed.add([&] { ++failed; });
    auto prize = product(20, "prize", {change("gold", 10)});
    std::vector<bool> paid;
    for (const char* place : {"first", "second", "first", "third"})
        paid.push_back(cashier->tryPurchaseProduct(prize, {.id = place}));
    EXPECT_EQ(paid, (std::vector{true, true, false, true}));
    EXPECT_EQ(has("gold"), 130);
    wait();
    EXPECT_EQ(completed, 3);
    EXPECT_EQ(failed, 1);
    // Forgetting goes by the beginning of the id: "fi" matches "first" but not "second".
    Claims::forget("fi");
    EXPECT_FALSE(Claims::isPaid("first"));
    EXPECT_TRUE(Claims::isPaid("second"));
}

TEST_F(ControllerKindsTest, nobodyPaysForWhatCantBeGivenNow) {
    // Goods that report nothing to apply have to stop the payment before the price of 50 is taken.
    struct Full : ProductModificationsBehaviour {
        bool applicableModificationsAvailable() const override { return false; }
    };
    ProductModel lives(21, "lives", std::make_shared<Full>());
    lives.inGameCurrencyModifications = {change("gold", -50)};
    EXPECT_FALSE(Claims::pay(lives));
    EXPECT_EQ(has("gold"), 100);
}

TEST_F(ControllerKindsTest, aProxyShowsTheButtonThatFitsTheProduct) {
    auto node = SceneNode::create("Buy");
    auto gold = SceneNode::create("Gold", node)->add<InAppCurrencyProductController>();
    auto money = SceneNode::create("Money", node)->add<RealCurrencyProductController>();
    auto proxy = node->add<ProxyProductController>();
    proxy->inAppProductController = gold;
    proxy->realProductController = money;
    EXPECT_FALSE(proxy->isPurchaseAvailable());
    proxy->tryPurchaseProduct(); // nothing yet
    Ref<BaseProductController> heard;
    // Listeners get the proxy as the sender, not the button inside that did the work.
    proxy->purchasingCompleted.add([&](const Ref<BaseProductController>& sender) { heard = sender; });

    proxy->updateProduct(tool);
    EXPECT_TRUE(gold->node()->isActive());
    proxy->claim.id = "by proxy";
    proxy->tryPurchaseProduct();
    wait();
    EXPECT_EQ(has("bonusLife"), 2);
    EXPECT_EQ(heard, proxy);
    EXPECT_TRUE(Claims::isPaid("by proxy"));

    heard = nullptr;
    // The old claim is paid already, and a claim pays only once, so it is cleared before the next
    // product.
    proxy->claim = {};
    proxy->updateProduct(pack);
    EXPECT_FALSE(gold->node()->isActive());
    EXPECT_TRUE(money->node()->isActive());
    proxy->tryPurchaseProduct();
    wait();
    store->deliver(pack);
    wait();
    EXPECT_EQ(heard, proxy);
    // 100 - 50 for the tool + 300 from the pack.
    EXPECT_EQ(has("gold"), 350);
}

}
