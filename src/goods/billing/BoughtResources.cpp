#include "goods/billing/BoughtResources.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "data/resources/ResourceUserData.h"
#include "goods/billing/PurchaseJournal.h"
#include "goods/claims/PlayerWallet.h"

namespace game {

DESCRIBE(BoughtResources) { d.base<ProgressKnowledge>().creates<ProgressKnowledge>(); }

namespace {

std::string spentKey(const std::string& resource) {
    return std::string(PurchaseJournal::entryPrefix) + "spent." + resource;
}

// Minus what was known to be spent.
std::map<std::string, int> unspent() {
    auto journal = D::i<PurchaseJournal>();
    auto prefs = D::i<IPersistentPrefs>();
    std::map<std::string, int> amounts;
    if (!journal || !prefs || !prefs->isReady()) return amounts;
    for (auto& purchase : journal->purchases())
        for (auto& part : purchase.goods)
            if (part->modelType == &Type::of<ResourceModel>() &&
                part->field_name == ResourceUserData::valueFieldName && part->change.delta.value_or(0) > 0)
                amounts[part->model_name_id] += int(*part->change.delta);
    for (auto& [resource, amount] : amounts) amount -= prefs->getSum(spentKey(resource));
    std::erase_if(amounts, [](auto& one) { return one.second <= 0; });
    return amounts;
}

int balanceOf(const std::string& resource) {
    auto data = PlayerWallet::of(resource);
    return data ? std::max(0, data->balance()) : 0;
}

}

std::map<std::string, int> BoughtResources::left() {
    auto amounts = unspent();
    for (auto& [resource, amount] : amounts) amount = std::min(amount, balanceOf(resource));
    std::erase_if(amounts, [](auto& one) { return !one.second; });
    return amounts;
}

void BoughtResources::count() {
    for (auto& [resource, amount] : unspent())
        if (int spent = amount - balanceOf(resource); spent > 0)
            D::i<IPersistentPrefs>()->addToSum(spentKey(resource), spent);
}

// What another device has spent it has counted itself.
void BoughtResources::onApplied(const UDModifications& changes) {
    bool isSpent = std::ranges::any_of(changes, [](auto& one) {
        return one->modelType == &Type::of<ResourceModel>() && !one->doNotSync &&
               one->field_name == ResourceUserData::valueFieldName && one->change.delta.value_or(-1) < 0;
    });
    if (isSpent) count();
}

}
