/*
 * Follows a purchase through the buttons for gold and for money, from the tap to the wallet and
 * the events on the bus. The fixture writes down what the bus tells, and the tests compare that
 * with the gold, the goods and what the store was asked for. A purchase for gold ends by itself
 * after some frames, while one for money stays open until the test lets the store deliver or
 * refuse.
 */
#include "core/eventbus/GameEvents.h"
#include "goods/products/InAppCurrencyProductController.h"
#include "goods/products/RealCurrencyProductController.h"
#include "tests/goods/products/Sales.h"

namespace game {

class ProductControllersTest : public Sales {
protected:
    // What the bus tells, such as "tryPurchase, purchasingRequest".
    template<class E> void hear() {
        // Only the part of the name after the first dot is kept. A name without a dot stays whole,
        // as npos + 1 is 0.
        subscribe<E>({this, [this](const E& event) {
                          std::string name = E::eventName;
                          told += (told.empty() ? "" : ", ") + name.substr(name.find('.') + 1);
                          last = event;
                      }});
    }
    ProductControllersTest() {
        hear<PurchaseTried>();
        hear<PurchaseRequested>();
        hear<PurchaseSucceeded>();
        hear<PurchaseCanceled>();
        hear<PurchaseFailed>();
    }
    template<class T> Ref<T> button(const std::string& product) {
        auto button = SceneNode::create("Buy")->add<T>();
        button->updateProduct(product);
        return button;
    }

    // It grows through the whole test and is never cleared, so later checks look at its end.
    std::string told;
    // Only the part that all these events share is kept, whichever of them came last.
    ProductEvent last;
};

// The second tap comes while the first purchase is under way: it is told as a try, but asks for
// nothing and takes no gold. So 100 - 50 leaves 50, and the goods come once.
TEST_F(ProductControllersTest, whatCostsGoldIsTakenAndGivenAsOneAndTold) {
    auto button = this->button<InAppCurrencyProductController>(tool);
    button->tryPurchaseProduct();
    button->tryPurchaseProduct();
    wait();
    EXPECT_EQ(has("gold"), 50);
    EXPECT_EQ(has("bonusLife"), 2);
    EXPECT_EQ(told, "tryPurchase, purchasingRequest, tryPurchase, successPurchasing");
    EXPECT_EQ(last.productName, tool);
    // The price is told as the change to the wallet, hence the minus.
    EXPECT_EQ(last.price, "-50");
    EXPECT_EQ(last.currency, "gold");
    EXPECT_EQ(last.isRealCurency, false);
    EXPECT_EQ(last.modifications, R"([ {"m":"bonusLife", "f":"count", "d":2} ])");
    button->tryPurchaseProduct();
    EXPECT_EQ(has("gold"), 50) << "it sells once";
    // Now it may sell again: the first pass takes the last 50 gold, and the second has to fail.
    button->availableMultiplePurchase = true;
    for (int i = 0; i < 2; ++i) {
        button->tryPurchaseProduct();
        wait();
    }
    EXPECT_EQ(has("gold"), 0);
    EXPECT_TRUE(told.ends_with("failurePurchasing")) << told;
}

TEST_F(ProductControllersTest, whatIsSoldCanDifferFromTheCatalogue) {
    auto button = this->button<InAppCurrencyProductController>(tool);
    // The new goods belong to this button alone. The price is still the tool's 50, and the claim
    // adds its life to what is given.
    button->replaceGoods({change("bonusLife", 3)});
    button->claim = {.id = "once", .together = {change("life", 1)}};
    int lives = has("life");
    button->tryPurchaseProduct();
    wait();
    EXPECT_EQ(has("bonusLife"), 3);
    EXPECT_EQ(has("life"), lives + 1);
    EXPECT_TRUE(Claims::isPaid("once"));

    auto other = this->button<InAppCurrencyProductController>(tool);
    EXPECT_EQ(other->product()->modifications()[0]->change.delta, 2) << "the catalogue's is as it was";
    // The button takes the price and tells of success, but leaves the giving to others: gold goes
    // from 50 to 0 and bonusLife stays at 3.
    other->modificationsAppliedElsewhere = true;
    other->tryPurchaseProduct();
    wait();
    EXPECT_EQ(has("bonusLife"), 3);
    EXPECT_EQ(has("gold"), 0) << "it is paid for all the same";
    EXPECT_TRUE(told.ends_with("successPurchasing"));
}

// The same gift without a price fails on a button that needs one and is given on a button that
// doesn't.
TEST_F(ProductControllersTest, whatHasNoPriceIsAGiftButNotWhereThingsAreSold) {
    for (bool isSold : {true, false}) {
        auto button = SceneNode::create("Take")->add<InAppCurrencyProductController>();
        button->needsPrice = isSold;
        button->updateProduct(product(11, "gift", {change("bonusLife", 1)}));
        button->tryPurchaseProduct();
        wait();
        EXPECT_EQ(has("bonusLife"), isSold ? 0 : 1);
        EXPECT_TRUE(told.ends_with(isSold ? "failurePurchasing" : "successPurchasing"));
    }
}

// The store may be asked only once for two taps, or the player could pay twice. One delivery adds
// 300 to the 100.
TEST_F(ProductControllersTest, aPackForMoneyIsPaidOnceHoweverOftenItIsTapped) {
    auto button = this->button<RealCurrencyProductController>(pack);
    button->tryPurchaseProduct();
    button->tryPurchaseProduct();
    wait();
    EXPECT_EQ(store->asked, std::vector<std::string>{pack});
    EXPECT_EQ(told, "tryPurchase, purchasingRequest, tryPurchase");
    store->deliver(pack);
    wait();
    EXPECT_EQ(has("gold"), 400);
    EXPECT_TRUE(told.ends_with("successPurchasing"));
    EXPECT_EQ(last.isRealCurency, true);
    EXPECT_EQ(last.priceString, "$0.99");
}

TEST_F(ProductControllersTest, eachButtonHearsOfItsOwnProduct) {
    auto two = product(12, "gold_pack_2", {change("gold", 650)});
    // The buttons look their product up by name, so the second pack has to be in the catalogue
    // before its button is made.
    D::i<AbstractGEManager>()->getModelManager()->addOrUpdateModels(Type::of<ProductModel>(), {two}, false);
    auto first = button<RealCurrencyProductController>(pack);
    auto second = button<RealCurrencyProductController>("gold_pack_2");
    first->tryPurchaseProduct();
    second->tryPurchaseProduct();
    wait();
    ASSERT_EQ(store->asked.size(), 2u);
    // The refusal goes to what was asked for last, the second pack. The first button has to go on
    // waiting and still take its own delivery.
    store->refuse(engine::StoreSdk::Refusal::Cancelled);
    EXPECT_TRUE(first->isPurchasing());
    EXPECT_FALSE(second->isPurchasing());
    EXPECT_TRUE(told.ends_with("canceledPurchasing"));
    store->deliver(pack);
    wait();
    EXPECT_TRUE(first->isPurchasingCompleted());
    EXPECT_FALSE(second->isPurchasingCompleted());
    EXPECT_EQ(has("gold"), 400);
}

// Giving up ends the waiting, not the purchase. A further tap must not ask the store again, so it
// is told as a request that fails, and the delivery that comes later still pays 300 and is told as
// a success.
TEST_F(ProductControllersTest, whatComesAfterNobodyWaitedIsThePlayersAllTheSame) {
    auto button = this->button<RealCurrencyProductController>(pack);
    button->tryPurchaseProduct();
    wait();
    button->abortPurchase();
    EXPECT_TRUE(told.ends_with("failurePurchasing"));
    button->tryPurchaseProduct(); // it may be paid already
    wait();
    EXPECT_EQ(store->asked, std::vector<std::string>{pack});
    EXPECT_TRUE(button->isAborted());
    EXPECT_TRUE(told.ends_with("purchasingRequest, failurePurchasing")) << told;
    store->deliver(pack);
    wait();
    EXPECT_EQ(has("gold"), 400);
    EXPECT_TRUE(told.ends_with("failurePurchasing, successPurchasing")) << told;

    // The first purchase is settled by its delivery, so a new tap may ask the store a second time.
    button->availableMultiplePurchase = true;
    button->tryPurchaseProduct();
    wait();
    EXPECT_EQ(store->asked.size(), 2u) << "the next one";
    // The goods don't depend on the button: it is gone before the delivery, and 400 still becomes
    // 700.
    destroyNow(button->node());
    store->deliver(pack);
    wait();
    EXPECT_EQ(has("gold"), 700);
}

TEST_F(ProductControllersTest, aStoreThatCantBeReachedIsTold) {
    // Without a billing manager the try ends within the call, so nothing has to wait for frames.
    destroyNow(D::i<BillingManager>().as<Scriptlet>());
    auto button = this->button<RealCurrencyProductController>(pack);
    button->tryPurchaseProduct();
    EXPECT_TRUE(told.ends_with("canceledPurchasing"));
    EXPECT_EQ(popups->names(), std::vector<std::string>{RealCurrencyProductController::noInternetPopup});
}

// A change of product is ignored while a purchase runs, or the answer would meet another product
// than the one asked for. Once it is aborted, the same call works.
TEST_F(ProductControllersTest, aProductStaysWhileItIsBeingBought) {
    auto button = this->button<RealCurrencyProductController>(pack);
    button->tryPurchaseProduct();
    button->updateProduct(tool);
    EXPECT_EQ(button->product()->name(), pack);
    button->abortPurchase();
    button->updateProduct(tool);
    EXPECT_EQ(button->product()->name(), tool);
}

}
