/*
 * Holds what billing providers have in common: the products that are allowed, their names in the
 * store, and the way a purchase reaches the journal. initialize() starts a loader that is given
 * this provider, and the update methods replace the lists and names.
 */
#include "goods/billing/BaseBillingProvider.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "goods/billing/BillingManager.h"
#include "goods/billing/BillingProviderParametersLoader.h"
#include "goods/billing/PurchaseJournal.h"

namespace game {

// Until other lists are set, twelve products are allowed: gold_pack_1 to gold_pack_6 and
// kit_pack_1 to kit_pack_6.
BaseBillingProvider::BaseBillingProvider() {
    for (auto* pack : {"gold_pack_", "kit_pack_"})
        for (int i = 1; i <= 6; i++) allowsProducts_.insert(pack + std::to_string(i));
}

void BaseBillingProvider::initialize() {
    // Loading starts once; a later call, such as one from updateAllowedProducts(), ends here.
    if (parametersLoader_) return;
    parametersLoader_ = std::make_shared<BillingProviderParametersLoader>(*this);
    parametersLoader_->startLoading();
}

void BaseBillingProvider::updateAllowedProducts(Products products, Products nonConsumables,
                                                bool requestInitialization) {
    allowsProducts_ = std::move(products);
    nonConsumableProducts_ = std::move(nonConsumables);
    if (requestInitialization) initialize();
}

void BaseBillingProvider::updateProductOverrides(const OrderedMap<std::string, std::string>& overrides) {
    productOverrides_.clear();
    reverseProductOverrides_.clear();
    for (auto& [id, storeId] : overrides) {
        productOverrides_[id] = storeId;
        // The way back from store name to product: gold_pack_1_cheap gives gold_pack_1. If two
        // products share a store name, the later one wins.
        reverseProductOverrides_[storeId] = id;
    }
}

std::shared_ptr<PurchaseJournal> BaseBillingProvider::journal() {
    auto service = D::i<PurchaseJournal>();
    return service ? service->shared_from_this() : nullptr;
}

void BaseBillingProvider::grant(const std::string& productName, const std::string& transaction,
                                const std::string& entry, Action<bool> saved) {
    auto book = journal();
    if (!book) return saved(false);
    auto billing = D::i<BillingManager>();
    // The journal also learns whether a buyer is waiting for this product, or the purchase has
    // come without one.
    book->deliver({productName, transaction, billing && billing->isAwaited(productName), entry},
                  std::move(saved));
}

}
