/*
 * Runs in two strands that meet in onCheckout(). At the start it waits for the models, fetches the
 * prices and then asks the server for checkouts to redeem. A purchase goes from the journal's
 * entry to the payment page, and the session from there to the server for verification. Both
 * strands end in grant() or fail(); an empty Running marks a checkout that no purchase of this run
 * waits for.
 */
#include "goods/billing/StripeBillingProvider.h"

#include "core/log/DebugConsole.h"
#include "core/ports/IServerApiManager.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "data/entities/AbstractGEManager.h"
#include "goods/billing/PurchasableProduct.h"
#include "goods/billing/PurchaseJournal.h"
#include "goods/billing/StripeWebGLBridge.h"
#include "net/StripeServerApi.h"

namespace game {

namespace {

std::shared_ptr<StripeServerApi> server() { return serverApi<StripeServerApi>(true); }

// Absent until there is a catalogue.
Ref<AbstractGEManager> data() {
    auto manager = D::i<AbstractGEManager>();
    return manager && manager->getModelManager() ? manager : nullptr;
}

IBillingProvider::Product report(const std::string& productName) {
    return std::make_shared<PurchasableProduct>(productName, "", "");
}

}

void StripeBillingProvider::initialize() {
    DebugConsole::log("StripeBillingProvider::Initialize");
    BaseBillingProvider::initialize();
    StepletRunner::immortalInstance()->runSteplet(
        waitForModels(std::static_pointer_cast<StripeBillingProvider>(shared_from_this())));
}

Steplet StripeBillingProvider::waitForModels(std::shared_ptr<StripeBillingProvider> provider) {
    // Looked up anew in each frame, since the manager may not exist yet when the waiting starts.
    // The prices wait for the product models because productOf() needs them for the checkouts that
    // follow.
    while (!data() || !data()->getModelManager()->isLoaded() || !data()->getUserDataManager()->isLoaded())
        co_yield nullptr;
    provider->requestPrices();
}

// Repeats just the step that failed: when redeem() gets no answer, the prices that have come
// aren't asked for again.
void StripeBillingProvider::later(void (StripeBillingProvider::*step)()) {
    StepletRunner::immortalInstance()->delayedCall({this, step}, reinitializeTimeout, true);
}

void StripeBillingProvider::requestPrices() {
    auto api = server();
    if (!api) return later(&StripeBillingProvider::requestPrices);
    api->getPrices({{this, &StripeBillingProvider::onPrices},
                    {this, [this] { later(&StripeBillingProvider::requestPrices); }}});
}

void StripeBillingProvider::onPrices(const JSONNode& answer) {
    // Set before the answer is looked at: even one without prices makes isInitialized() true, and
    // getProductPrice() then gives an empty price instead of none.
    priceByProductName_.emplace();
    if (!answer.isObject()) return;
    for (auto& [name, json] : answer.members()) {
        StripeProductPrice price;
        price.numericValue = json["price"].value();
        price.currencyName = json["currency"].value();
        price.value = price.numericValue + " " + price.currencyName;
        price.priceId = json["price_id"].value();
        (*priceByProductName_)[name] = price;
        productInformationReady.raise(report(name), price, PriceType::RealCurrency);
    }
    // Only after the prices, because productOf() finds a checkout's product by its price id in
    // that list.
    redeem();
}

void StripeBillingProvider::redeem() {
    auto api = server();
    if (!api) return later(&StripeBillingProvider::redeem);
    api->redeemPurchases({{this,
                           [this](const JSONNode& answer) {
                               for (auto& checkout : answer.childs()) onCheckout(checkout, {});
                           }},
                          {this, [this] { later(&StripeBillingProvider::redeem); }}});
}

PurchasingAvailability StripeBillingProvider::isPurchasingAvailable() {
    return {data() ? "" : "geModelManager is null"};
}

std::optional<BaseProductPrice> StripeBillingProvider::getProductPrice(
    const std::shared_ptr<ProductModel>& product) {
    if (!priceByProductName_) return {};
    auto price = priceByProductName_->find(product->productName);
    // The list has come without this product, which is told apart from the case above, where the
    // price isn't known yet.
    if (price == priceByProductName_->end()) return BaseProductPrice{.empty = true};
    return price->second;
}

void StripeBillingProvider::fail(const Running& purchase, bool isUnpaid) {
    // A checkout from redeem() comes with an empty product, and nobody waits to hear that it
    // failed.
    if (purchase.product.empty()) return;
    if (auto book = journal(); book && isUnpaid) book->cancel(purchase.entry);
    purchaseFailed.raise(report(purchase.product), BillingFailReasons::Unknown, PriceType::RealCurrency);
}

void StripeBillingProvider::initiatePurchase(const Purchase& purchase) {
    const std::string& name = purchase.product->productName;
    auto book = journal();
    std::string priceId;
    if (priceByProductName_ && priceByProductName_->contains(name))
        priceId = priceByProductName_->find(name)->second.priceId;
    // Without a price id the page can't open a checkout, and without the journal nothing can be
    // written down. No money has moved yet, so this counts as unpaid.
    if (priceId.empty() || !book) {
        DebugConsole::log("Did not found product " + name + " in price list, check it in Stripe",
                          LogType::Warning);
        return fail({name, ""}, true);
    }
    // The page opens only after the entry is written. An empty name ends the purchase before any
    // payment.
    book->begin(purchase, {this, [=, this](const std::string& entry) {
                               entry.empty() ? fail({name, ""}, true) : pay({name, entry}, priceId);
                           }});
}

void StripeBillingProvider::pay(const Running& purchase, const std::string& priceId) {
    StripeWebGLBridge::instance()->startPayment(
        priceId, {this, [=, this](const std::string& session) {
                      DebugConsole::log("StripeBillingProvider::ProcessCheckoutSession " + session);
                      auto api = server();
                      // The session may have been paid although the server can't be reached, so
                      // the entry isn't cancelled; the same goes for a verification that fails.
                      if (!api) return fail(purchase, false);
                      api->verifyCheckout(
                          session,
                          {{this, [=, this](const JSONNode& checkout) { onCheckout(checkout, purchase); }},
                           {this, [=, this] { fail(purchase, false); }}});
                  }});
}

// Of two products with the same price the later one in the server's list counts.
std::string StripeBillingProvider::productOf(const JSONNode& checkout) const {
    std::string priceId = checkout["line_items"][0]["price"].value(), found;
    for (auto& [name, price] : *priceByProductName_)
        if (!priceId.empty() && price.priceId == priceId &&
            data()->getModelManager()->getModel<ProductModel>(name))
            found = name;
    return found;
}

void StripeBillingProvider::onCheckout(const JSONNode& checkout, const Running& purchase) {
    // productOf() reads the first line item alone, so a checkout with two or more would be
    // delivered only in part. An empty list passes here, but then no product is found.
    bool isWhole = checkout["line_items"].isArray() && checkout["line_items"].count() < 2;
    std::string name = isWhole ? productOf(checkout) : "", id = checkout["id"].value();
    if (!isWhole) DebugConsole::log("Wrong data from stripe: " + checkout.toString(), LogType::Error);
    bool isPaid = checkout["payment_status"].value() == "paid";
    // The server may list a checkout again. Without an id nobody could tell, so only what runs counts.
    if (id.empty() && purchase.product.empty()) return;
    // A whole checkout that is unpaid cancels the entry. One that is paid but leads to no known
    // product, or has several items, reports the failure and leaves the entry open.
    if (name.empty() || !isPaid) return fail(purchase, isWhole && !isPaid);
    // The running purchase's entry stands in, so that the delivery still has a number.
    if (id.empty()) id = purchase.entry;
    // The number comes from the checkout's id, so a checkout gets the same one from a purchase and
    // from redeem(): id "abc" is "stripe.abc" both times. Completion is told only once the goods
    // are saved.
    grant(name, "stripe." + id, purchase.entry, {this, [=, this](bool isSaved) {
                                                     if (isSaved)
                                                         purchaseComplete.raise(report(name),
                                                                                PriceType::RealCurrency);
                                                 }});
}

}
