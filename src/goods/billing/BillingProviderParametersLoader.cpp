#include "goods/billing/BillingProviderParametersLoader.h"

#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "data/parameters/GameParameters.h"
#include "goods/billing/BaseBillingProvider.h"
#include "goods/billing/IBillingProductsAdder.h"

namespace game {

void BillingProviderParametersLoader::startLoading() {
    auto parameters = D::i<GameParameters>();
    if (!parameters) return;
    parameters->onChanged.add({this, [this] { update(true); }});
    if (parameters->isLoaded()) update(false);
}

void BillingProviderParametersLoader::update(bool requestInitialization) {
    auto parameters = D::i<GameParameters>()->data();
    bool isAmazon = CustomBuildSettings::instance()->androidStore == Store::Amazon;
    auto find = [&](const std::string& key) {
        std::string own = key + (isAmazon ? "_amazon" : "_gp");
        return parameters.toJson(parameters.hasKey(own) ? own : key);
    };
    auto products = [&](const std::string& key, const std::vector<std::string>& more) {
        std::set<std::string> names(more.begin(), more.end());
        for (auto& name : find(key).childs())
            if (!name.value().empty()) names.insert(name.value());
        return names;
    };
    auto adder = D::i<IBillingProductsAdder>();
    std::vector<std::string> none;
    auto consumable = products("billing_products", adder ? adder->getAdditionalConsumableProducts() : none);
    auto nonConsumable = products("billing_non_consumable_products",
                                  adder ? adder->getAdditionalNonConsumableProducts() : none);
    if (JSONNode json = find("billing_overrides"); json.isObject()) {
        OrderedMap<std::string, std::string> overrides;
        for (auto& [id, storeId] : json.members())
            overrides[id] = storeId.value().empty() ? id : storeId.value();
        provider_.updateProductOverrides(overrides);
    }
    provider_.updateAllowedProducts(std::move(consumable), std::move(nonConsumable), requestInitialization);
}

}
