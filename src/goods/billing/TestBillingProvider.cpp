/*
 * Takes a purchase through the same steps as a store would, but without asking anyone for money:
 * the journal writes the entry, grant() delivers under a random number, and success is told once
 * the goods are saved. A missing journal, an entry that can't be written or goods that can't be
 * saved end in purchaseFailed.
 */
#include "goods/billing/TestBillingProvider.h"

#include "core/eventbus/GameEvents.h"
#include "core/log/DebugModel.h"
#include "engine/base/Random.h"
#include "goods/Events.h"
#include "goods/billing/PurchaseJournal.h"

namespace game {

std::optional<BaseProductPrice> TestBillingProvider::getProductPrice(
    const std::shared_ptr<ProductModel>& product) {
    if (auto price = product->getProductPrice(PriceType::RealCurrency); !price.empty) return price;
    if (DebugModel::showFreePrices) return BaseProductPrice{.value = "FREE", .numericValue = "0"};
    // emplace() leaves a known price alone, so a product keeps its made-up one as long as this
    // provider lives. A price of 12.5 is shown as "12.50 $".
    auto [price, isNew] = priceDictionary_.emplace(product->productName, 0.f);
    if (isNew) price->second = Random::shared().range(1.f, 100.f);
    std::string number = Text::toText(double(price->second), "0.00");
    return BaseProductPrice{"$", number + " $", number};
}

void TestBillingProvider::initiatePurchase(const Purchase& purchase) {
    auto product = purchase.product;
    auto book = journal();
    auto fail = [this, product] {
        purchaseFailed.raise(product, BillingFailReasons::Unknown, PriceType::RealCurrency);
    };
    if (!book) return fail();
    std::string transaction;
    // Drawn before the entry is written, so that the delivery and the event in complete() carry
    // the same number.
    for (int i = 0; i < 25; i++) transaction += char('0' + Random::shared().range(0, 10));
    book->begin(purchase, {this, [=, this](const std::string& entry) {
                               if (entry.empty()) return fail();
                               grant(product->productName, transaction, entry,
                                     {this, [=, this](bool isSaved) {
                                          isSaved ? complete(product, transaction) : fail();
                                      }});
                           }});
}

void TestBillingProvider::complete(const std::shared_ptr<ProductModel>& product,
                                   const std::string& transaction) {
    // Can be read without a check, since getProductPrice() here returns a price on each of its
    // paths.
    auto price = *getProductPrice(product);
    notify(TestPurchaseSucceeded{{.realPriceValue = price.value,
                                  .realPriceCurrency = price.currencyName,
                                  .transactionId = transaction,
                                  .productId = product->productName}});
    purchaseComplete.raise(product, PriceType::RealCurrency);
}

}
