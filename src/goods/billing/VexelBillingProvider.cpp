#include "goods/billing/VexelBillingProvider.h"

#include "core/eventbus/GameEvents.h"
#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "core/steplets/StepletRunner.h"
#include "data/Events.h"
#include "data/entities/AbstractGEManager.h"
#include "engine/assets/Assets.h"
#include "engine/base/Awaited.h"
#include "engine/device/Prefs.h"
#include "engine/device/sdk/Sdk.h"
#include "goods/Events.h"
#include "goods/billing/PurchasableProduct.h"
#include "goods/billing/PurchaseJournal.h"

namespace game {

namespace {

using Delivery = StoreSdk::Delivery;

void log(const std::string& text, LogType type = LogType::Log) {
    DebugConsole::log("VexelBillingProvider::" + text, type);
}

std::shared_ptr<AbstractGEModelManager> models() {
    auto manager = D::i<AbstractGEManager>();
    return manager ? manager->getModelManager() : nullptr;
}

bool isDataThere() {
    auto manager = D::i<AbstractGEManager>();
    return models() && models()->isLoaded() && manager->getUserDataManager() &&
           manager->getUserDataManager()->isLoaded();
}

// By its name the store knows whether this is a game for players.
std::string environment() {
    const Type& profiles = Type::of<DebugModel::Settings>();
    auto profile =
        std::ranges::find(profiles.values(), int64_t(CustomBuildSettings::instance()->debugModelSettings));
    return profiles.valueNames()[size_t(profile - profiles.values().begin())];
}

}

void VexelBillingProvider::initialize() {
    log("Initialize");
    isInitializationWanted_ = true;
    if (std::exchange(isInitializing_, true)) return; // it is done again after that
    if (!std::exchange(isListening_, true)) {
        Sdk::store().delivered.add({this, &VexelBillingProvider::onDelivered});
        subscribe<ProgressReceived>({this, &VexelBillingProvider::tryAgain});
    }
    BaseBillingProvider::initialize();
    StepletRunner::immortalInstance()->runSteplet(
        open(std::static_pointer_cast<VexelBillingProvider>(shared_from_this())));
}

Steplet VexelBillingProvider::open(std::shared_ptr<VexelBillingProvider> provider) {
    while (!isDataThere()) co_yield nullptr;
    for (int attempt = 1; attempt <= maxInitAttempts; attempt++) {
        provider->isInitializationWanted_ = false;
        Awaited<> start;
        Sdk::store().start(environment(), start);
        co_yield start;
        try {
            provider->openStore();
            co_return;
        } catch (const AbsentObject& error) {
            DebugConsole::log(error);
        }
        co_yield RealSeconds{retryPause};
    }
    log("Failed to initialize due to nullref", LogType::Error);
    provider->isInitializing_ = false;
}

void VexelBillingProvider::openStore() {
    log("InitializePurchasing");
    auto entries = catalogue();
    if (entries.empty()) {
        isInitializing_ = false; // new parameters may bring products
        return;
    }
    Sdk::store().open(entries, {this, &VexelBillingProvider::onOpened});
}

std::vector<StoreSdk::Entry> VexelBillingProvider::catalogue() {
    std::vector<StoreSdk::Entry> entries;
    Products missing = allowsProducts_;
    for (auto& product : models()->getModels<ProductModel>()) {
        const std::string& name = product->productName;
        missing.erase(name);
        bool isConsumable = allowsProducts_.contains(name);
        if (!isConsumable && !nonConsumableProducts_.contains(name)) continue;
        entries.push_back(
            {storeIdOf(name),
             isConsumable ? StoreSdk::Kind::Consumable : StoreSdk::Kind::NonConsumable,
             {{"GooglePlay", storeIdOf(name)}, {"AppleAppStore", "marovine." + storeIdOf(name)}}});
    }
    for (auto& name : missing)
        if (unknown_.insert(name).second) log("there is no product " + name, LogType::Warning);
    return entries;
}

void VexelBillingProvider::onOpened(const std::string& error) {
    isInitializing_ = false;
    if (!error.empty()) {
        if (std::exchange(initializationResult_, "Error: " + error) != "Error: " + error)
            log("OnInitializeFailed InitializationFailureReason:" + error, LogType::Error);
        isInitialized_ = false;
        return StepletRunner::immortalInstance()->delayedCall({this, [this] { initialize(); }}, retryPause,
                                                              true);
    }
    log("OnInitialized");
    for (auto& product : models()->getModels<ProductModel>()) updatePrice(product);
    updatePurchasedNonConsumables();
    isInitialized_ = true;
    initializationResult_ = "Success";
    tryAgain();
    if (isInitializationWanted_) initialize();
}

// The line of the product stays as it is: in dollars everybody pays the same.
void VexelBillingProvider::updatePrice(const std::shared_ptr<ProductModel>& product) {
    auto price = getProductPrice(product);
    bool isForMoney = shouldHaveRealPrice(product->productName);
    if (!price || !(isForMoney || product->price)) return;
    if (isForMoney && price->empty && unknown_.insert(product->productName).second)
        log("the store has no price for " + product->productName, LogType::Warning);
    auto model = std::make_shared<ProductPriceModel>(-1, "AutocreatedPrice_" + product->name());
    model->product_id = product->id;
    model->currency = price->currencyName;
    model->price = price->numericValue;
    model->empty = price->empty;
    product->price = std::move(model);
}

std::optional<BaseProductPrice> VexelBillingProvider::getProductPrice(
    const std::shared_ptr<ProductModel>& product) {
    BaseProductPrice price{.empty = true};
    if (auto known = Sdk::store().product(storeIdOf(product->productName)); known && known->isForSale)
        price = {known->currency, known->priceText, Text::toText(known->price), false};
    productInformationReady.raise(product, price, PriceType::RealCurrency);
    return price;
}

PurchasingAvailability VexelBillingProvider::isPurchasingAvailable() {
    if (!models()) return {"geModelManager is null"};
    for (auto& name : allowsProducts_)
        if (auto product = models()->getModel<ProductModel>(name))
            if (!product->price || product->price->currency.empty()) updatePrice(product);
    return {};
}

void VexelBillingProvider::updatePurchasedNonConsumables() {
    purchasedNonConsumables_.clear();
    for (auto& name : nonConsumableProducts_)
        if (auto product = Sdk::store().product(storeIdOf(name)); product && !product->receipt.empty())
            purchasedNonConsumables_.push_back(name);
}

const std::string& VexelBillingProvider::storeIdOf(const std::string& productName) const {
    auto found = productOverrides_.find(productName);
    return found == productOverrides_.end() ? productName : found->second;
}

// As the store reports it, under the game's own name.
IBillingProvider::Product VexelBillingProvider::report(const std::string& productName) const {
    auto product = std::make_shared<PurchasableProduct>();
    product->productName = productName;
    product->realPrice = true;
    if (auto known = Sdk::store().product(storeIdOf(productName))) {
        product->title = known->title;
        product->description = known->description;
        product->currencyType = known->currency;
        product->priceInLocalCurrency = known->price;
        product->purchaseType = ProductType(known->kind);
    }
    return product;
}

void VexelBillingProvider::fail(const std::string& productName) {
    running_.erase(productName);
    purchaseFailed.raise(report(productName), BillingFailReasons::Unknown, PriceType::RealCurrency);
}

void VexelBillingProvider::initiatePurchase(const Purchase& purchase) {
    const std::string& name = purchase.product->productName;
    log("BuyProduct(" + name + ")");
    auto known = isInitialized_ ? Sdk::store().product(storeIdOf(name)) : std::nullopt;
    auto book = journal();
    if (!known || !known->isForSale || !book) {
        log("BuyProductID: FAIL. Not purchasing product, either is not found or is not available for "
            "purchase",
            LogType::Warning);
        return fail(name);
    }
    running_.insert(name);
    book->begin(purchase, {this, [this, name](const std::string& entry) {
                               entry.empty() ? fail(name) : buy(name, entry);
                           }});
}

void VexelBillingProvider::buy(const std::string& productName, const std::string& entry) {
    log("Purchasing product asychronously: '" + storeIdOf(productName) + "'");
    Assets::unloadUnused(); // the store needs memory, too
    Sdk::store().buy(storeIdOf(productName), entry,
                     {this, [=, this](StoreSdk::Refusal refusal) {
                          if (auto book = journal()) book->cancel(entry);
                          if (refusal != StoreSdk::Refusal::Cancelled) {
                              log("Purchase failed: " + productName, LogType::Warning);
                              return fail(productName);
                          }
                          log("Purchase cancelled: " + productName);
                          running_.erase(productName);
                          purchaseCancelled.raise(report(productName), PriceType::RealCurrency);
                      }});
}

// A price test may have ended since the purchase began.
std::string VexelBillingProvider::nameOf(const Delivery& delivery) const {
    std::string begun = PurchaseJournal::productOf(delivery.note);
    if (!begun.empty()) return begun;
    auto override = reverseProductOverrides_.find(delivery.product);
    return override == reverseProductOverrides_.end() ? delivery.product : override->second;
}

void VexelBillingProvider::tryAgain() {
    for (auto& delivery : std::exchange(refused_, {})) onDelivered(delivery);
}

void VexelBillingProvider::onDelivered(const Delivery& delivery) {
    if (!Workers::isMainThread()) return Workers::post({this, [=, this] { onDelivered(delivery); }});
    std::string name = nameOf(delivery);
    bool isForEver = nonConsumableProducts_.contains(name) && !allowsProducts_.contains(name);
    if (isForEver && !running_.contains(name) && Prefs::getInt(boughtForEverPrefix + name))
        return finish(delivery, name);           // restored, and given before
    bool isRestored = isForEver && isRestoring_; // by whoever the store knows, not only who has paid
    grant(name, delivery.transaction, isRestored ? "" : delivery.note,
          {this, [=, this](bool isSaved) {
               if (!isSaved) {
                   refused_.push_back(delivery);
                   log(name + " was bought, and can't be given yet", LogType::Warning);
                   return Sdk::store().finish(delivery, StoreSdk::Processed::Pending);
               }
               if (isForEver) {
                   Prefs::setInt(boughtForEverPrefix + name, 1);
                   Prefs::save();
               }
               finish(delivery, name);
           }});
}

void VexelBillingProvider::finish(const Delivery& delivery, const std::string& productName) {
    Sdk::store().finish(delivery, StoreSdk::Processed::Complete);
    updatePurchasedNonConsumables();
    if (running_.erase(productName))
        tellOfSale(delivery);
    else
        notify(PurchasesRestored());
    purchaseComplete.raise(report(productName), PriceType::RealCurrency);
}

void VexelBillingProvider::tellOfSale(const Delivery& delivery) {
    StorePurchaseSucceeded sale;
    if (auto product = Sdk::store().product(delivery.product)) {
        sale.realPriceValue = Text::toText(product->price);
        sale.realPriceCurrency = product->currency;
    }
    sale.transactionId = delivery.transaction;
    sale.reciept = delivery.receipt;
    sale.productId = sale.productName = delivery.product;
    notify(sale);
}

void VexelBillingProvider::restoreTransactions(Action<> done) {
    isRestoring_ = true;
    Sdk::store().restore({this, [this, done = std::move(done)] {
                              isRestoring_ = false;
                              updatePurchasedNonConsumables();
                              notify(PurchasesRestored());
                              done();
                          }});
}

}
