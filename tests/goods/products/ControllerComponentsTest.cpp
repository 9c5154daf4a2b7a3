/*
 * Checks the parts that sit beside a buy button: labels for price, time and discount, the places
 * for goods, and the popups that open or close around a purchase. A test builds bare nodes, adds a
 * controller and the part in question, lets some frames pass and then reads texts, child counts or
 * popup names. The store, the popups, the two products and a wallet with 100 gold come from Sales
 * and last for the whole test. Steps and loop passes therefore build on each other, and their
 * order matters.
 */
#include "goods/products/CurrencyPopupController.h"
#include "goods/products/DiscountLabel.h"
#include "goods/products/InAppCurrencyPopupOnFailProductControllerComponent.h"
#include "goods/products/InAppCurrencyProductController.h"
#include "goods/products/PriceCounterProductControllerComponent.h"
#include "goods/products/RealCurrencyProductController.h"
#include "goods/spare/DateViewProductControllerComponent.h"
#include "goods/spare/GoodsViewProductControllerComponentExtended.h"
#include "goods/spare/ProductPopupAutoCloser.h"
#include "goods/spare/RealPriceViewProductControllerComponentWithSale.h"
#include "tests/goods/products/Sales.h"

namespace game {

class ControllerComponentsTest : public Sales {
protected:
    // Tests that call their own variable button have to write this->button, because the new name
    // already hides this method in its own initializer.
    template<class T> Ref<T> button(const std::string& product) {
        auto button = SceneNode::create("Buy")->add<T>();
        button->updateProduct(product);
        return button;
    }
    static Ref<Label> label(const std::string& text = "") {
        auto label = SceneNode::create("Label")->add<Label>();
        label->text = text;
        return label;
    }
};

// With a sale of 0.5 the shown price is half of the old one, so $4.99 gives 4.99 / 0.5 = $9.98.
// The sign, its side and the separators stay as the store wrote them. Roubles are the exception:
// they lose their zero kopecks and end in "р.", so 449,00 becomes 449 and the old price 898.
TEST_F(ControllerComponentsTest, aPriceInMoneyIsWrittenAsTheCountryDoes) {
    struct Case {
        const char *price, *shown, *oldPrice; // with half of it saved
    };
    for (auto& [price, shown, oldPrice] : {Case{"$4.99", "$4.99", "$9.98"},
                                           {"449,00\u00a0₽", "449 р.", "898 р."},
                                           {"1\u00a0799,00\u00a0₽", "1\u00a0799 р.", "3\u00a0598 р."},
                                           {"4,99 €", "4,99 €", "9,98 €"},
                                           {"$0.04", "$0.04", "$0.08"},
                                           {"US$1,299.50", "US$1,299.50", "US$2,599.00"},
                                           {"₱99", "PhP99", "PhP198"},
                                           {"￥600", "¥600", "¥1200"},
                                           {"", "", ""}}) {
        store->price = price;
        auto view = button<RealCurrencyProductController>(pack)
                        ->node()
                        ->add<RealPriceViewProductControllerComponentWithSale>();
        view->priceLabel2 = label();
        view->saleLabel = label();
        view->sale = 0.5;
        view->saleLabelTemplate = "{0}";
        game.frames(3);
        EXPECT_EQ(view->priceLabel2->text, shown);
        EXPECT_EQ(view->saleLabel->text, oldPrice);
        auto plain = view->node()->add<RealPriceViewProductControllerComponent>();
        plain->priceLabelUI = label();
        game.frames(3);
        // Without a price the plain view shows an ellipsis, while the one with a sale stays empty.
        EXPECT_EQ(plain->priceLabelUI->text, *shown ? shown : "…");
        // Only the last case, with no price, goes on. The label has to pick up the price that
        // comes later by itself, as nobody updates the product again.
        if (*price) continue;
        store->price = "$3.99"; // the store has needed its time
        game.seconds(1.5);
        EXPECT_EQ(view->priceLabel2->text, "$3.99");
    }
}

// The tool costs 50 and 100 - 60 leaves 40, so the try opens the shop and takes nothing. The 300
// added later would be enough, but the failed try must not be repeated for the player.
TEST_F(ControllerComponentsTest, whoHasTooLittleGoldIsLedToTheShop) {
    ComponentProvider::instance()->node()->add<CurrencyPopupController>()->make();
    auto button = this->button<InAppCurrencyProductController>(tool);
    auto price = button->node()->add<PriceCounterProductControllerComponent>();
    price->priceLabel = label();
    button->node()->add<InAppCurrencyPopupOnFailProductControllerComponent>();
    game.frames(3);
    EXPECT_EQ(price->priceLabel->text, "50");
    PlayerWallet::add("gold", -60);
    button->tryPurchaseProduct();
    wait();
    EXPECT_EQ(popups->names(), std::vector<std::string>{"Shop2/ShopPopup"});
    EXPECT_EQ(has("gold"), 40);
    PlayerWallet::add("gold", 300);
    wait();
    EXPECT_EQ(has("bonusLife"), 0) << "nothing is bought by itself";
}

// The ten seconds count only while the store isn't asking the player. A minute of thinking uses up
// none of them; after it the button still waits at 9 seconds and is free at 10, with a message.
TEST_F(ControllerComponentsTest, aPlayerIsFreeAfterTenSecondsWithoutAnAnswer) {
    auto button = this->button<RealCurrencyProductController>(pack);
    game.frames(2);
    button->tryPurchaseProduct();
    wait();
    // The time has to run on an inactive node too, or a covered button would stay locked.
    button->node()->setActive(false); // another window lies over it
    store->isAsking = true;
    game.seconds(60); // the player thinks
    EXPECT_TRUE(button->isPurchasing());
    store->isAsking = false;
    game.seconds(9);
    EXPECT_TRUE(button->isPurchasing());
    game.seconds(1);
    EXPECT_FALSE(button->isPurchasing());
    EXPECT_EQ(popups->names(), std::vector<std::string>{"MessagePopup/MessagePopup"});
}

// The same refusal is played twice. The popup stays open unless closing on cancel is switched on,
// so one name is left in the first pass and none in the second.
TEST_F(ControllerComponentsTest, aPopupClosesAfterWhatItIsToldTo) {
    using Refusal = engine::StoreSdk::Refusal;
    for (bool closesOnCancel : {false, true}) {
        popups->openPopup("Offer");
        auto button = this->button<RealCurrencyProductController>(pack);
        auto closer = button->node()->add<ProductPopupAutoCloser>();
        closer->targetPopup = popups->activePopup();
        closer->productController = {button};
        closer->closeOnPurchaseCanceled = closesOnCancel;
        game.frames(2);
        button->tryPurchaseProduct();
        wait();
        store->refuse(Refusal::Cancelled);
        wait();
        EXPECT_EQ(popups->names().size(), closesOnCancel ? 0u : 1u);
        // The first pass leaves its popup open, and it would be counted in the second.
        popups->close();
    }
}

// The change holds 2 * 3600 seconds, which the label writes as 2 hours within its own template.
// Without a product, or with one that has no unlimited time, the text is empty, so nothing stays
// from the product before.
TEST_F(ControllerComponentsTest, unlimitedTimeIsWrittenWithItsUnit) {
    auto hours = product(30, "hours",
                         {change("gold", 5), UDModification::createUDModification<ResourceModel>(
                                                 "life", "infinite_until", {.delta = 2 * 3600})});
    auto button = SceneNode::create("Buy")->add<InAppCurrencyProductController>();
    auto view = SceneNode::create("Time");
    // The node is inactive while the fields are filled, so the component is only switched on once
    // it has its controller and labels.
    view->setActive(false);
    auto dates = view->add<DateViewProductControllerComponent>();
    dates->productController = button;
    dates->dateLabels = {label("for {0}")};
    dates->useTemplate = true;
    view->setActive(true);
    game.frames(2);
    EXPECT_EQ(dates->dateLabels[0]->text, "");
    button->updateProduct(hours);
    EXPECT_EQ(dates->dateLabels[0]->text, "for 2");
    button->updateProduct(tool);
    EXPECT_EQ(dates->dateLabels[0]->text, "");
}

TEST_F(ControllerComponentsTest, eachKindOfGoodsIsSeenInItsOwnPlace) {
    // One place for goods: a map that knows a single resource, a blueprint for its view, and an
    // empty parent whose children can be counted.
    auto place = [](const char* resource) {
        auto map = SceneNode::create(resource)->add<ResourceViewFactoryMap>();
        auto factory = SceneNode::create("Factory", map->node())->add<VexelUIResourceViewFactory>();
        factory->resourceName = resource;
        factory->resourceViewBlueprint = SceneNode::create("Amount", map->node())->add<VexelUIResourceView>();
        map->resourceViewFactories = {factory};
        return GoodsViewProductControllerComponentExtended::GoodsViews{map, SceneNode::create("Place")};
    };
    auto button = SceneNode::create("Buy")->add<InAppCurrencyProductController>();
    auto goods = button->node()->add<GoodsViewProductControllerComponentExtended>();
    goods->goodsViews = {place("gold"), place("bonusLife")};
    game.frames(2);
    auto counts = [&] {
        return std::pair(goods->goodsViews[0].parent->childCount(),
                         goods->goodsViews[1].parent->childCount());
    };
    // Two of the four changes are gold, one is bonusLife, and life has no place of its own. That
    // makes 2 and 1 children and three views in all.
    button->updateProduct(product(
        31, "both", {change("gold", 5), change("bonusLife", 1), change("gold", 7), change("life", 1)}));
    game.frames(2);
    EXPECT_EQ(counts(), std::pair(2, 1));
    EXPECT_EQ(goods->views().size(), 3u);
    button->updateProduct(tool);
    game.frames(2);
    // The tool gives only bonusLife, so the two gold views must be gone and the earlier bonusLife
    // view replaced, not joined by another.
    EXPECT_EQ(counts(), std::pair(0, 1));
}

TEST_F(ControllerComponentsTest, withoutADiscountThereIsNothingToSee) {
    auto discount = SceneNode::create("Discount")->add<DiscountLabel>();
    discount->discountText = label();
    discount->discountArt = {SceneNode::create("Art")};
    // Zero comes first, so the art and the text have to be hidden and then shown again. The text
    // is checked after the loop and belongs to 25.
    for (int value : {0, 25}) {
        discount->setDiscount(value);
        EXPECT_EQ(discount->discountArt[0]->isActive(), value > 0);
        EXPECT_EQ(discount->discountText->node()->isActive(), value > 0);
    }
    EXPECT_EQ(discount->discountText->text, "25%");
}

}
