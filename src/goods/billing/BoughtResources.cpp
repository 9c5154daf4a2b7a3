#include "goods/billing/BoughtResources.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/Subclasses.h"
#include "data/prefs/PersistentPrefModel.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "data/resources/ResourceUserData.h"
#include "goods/billing/PurchaseJournal.h"
#include "goods/claims/PlayerWallet.h"

namespace game {

DESCRIBE(BoughtResources) { d.base<ProgressKnowledge>().creates<ProgressKnowledge>(); }

namespace {

const std::string spentPrefix = std::string(PurchaseJournal::entryPrefix) + "spent.";
std::string spentKey(const std::string& resource) { return spentPrefix + resource; }

bool isOfPurchase(const std::string& pref) {
    return pref.starts_with(PurchaseJournal::markPrefix) ||
           (pref.starts_with(PurchaseJournal::entryPrefix) && !pref.starts_with(spentPrefix));
}

// Gold, lives and the like that came with it.
template<class Add> void forEachAmount(const PurchaseJournal::Bought& purchase, Add add) {
    for (auto& part : purchase.goods)
        if (part->modelType == &Type::of<ResourceModel>() &&
            part->field_name == ResourceUserData::valueFieldName && part->change.delta.value_or(0) > 0)
            add(part->model_name_id, int(*part->change.delta));
}

// Minus what was known to be spent.
std::map<std::string, int> unspent() {
    auto journal = D::i<PurchaseJournal>();
    auto prefs = D::i<IPersistentPrefs>();
    std::map<std::string, int> amounts;
    if (!journal || !prefs || !prefs->isReady()) return amounts;
    for (auto& purchase : journal->purchases())
        forEachAmount(purchase, [&](auto& resource, int amount) { amounts[resource] += amount; });
    for (auto& [resource, amount] : amounts) amount -= prefs->getSum(spentKey(resource));
    std::erase_if(amounts, [](auto& one) { return one.second <= 0; });
    return amounts;
}

int balanceOf(const std::string& resource) {
    auto data = PlayerWallet::of(resource);
    int balance = data ? std::max(0, data->balance()) : 0;
    for (auto& expert : Subclasses<ProgressKnowledge>::make()) balance += expert->inUse(resource);
    return balance;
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

void BoughtResources::tell(ProgressFacts& facts) const {
    auto journal = D::i<PurchaseJournal>();
    auto prefs = D::i<PersistentPrefsManager>();
    if (!journal || !prefs) return;
    for (auto& purchase : journal->purchases())
        forEachAmount(purchase,
                      [&](auto& resource, int amount) { facts.bought[resource][purchase.entry] += amount; });
    for (auto& [resource, parts] : facts.bought)
        for (auto& [pref, spent] : prefs->withPrefix(spentKey(resource) + ":"))
            parts[pref] = -prefs->getInt(pref, 0);
}

// A purchase that is known there was paid there.
std::function<UDModifications()> BoughtResources::rescue(const std::set<std::string>& unsent) const {
    auto prefs = D::i<IPersistentPrefs>();
    auto journal = D::i<PurchaseJournal>();
    std::map<std::string, std::string> texts;
    for (auto& pref : unsent)
        if (isOfPurchase(pref)) texts[pref] = prefs->getString(pref, "");
    if (texts.empty() || !journal) return {};
    auto purchases = journal->purchases();
    std::erase_if(purchases, [&](auto& one) { return !texts.contains(one.entry); });
    return [=, left = left()]() mutable {
        for (auto& one : journal->purchases()) texts.erase(one.entry);
        UDModifications changes;
        for (auto& [pref, text] : texts)
            changes.push_back(UDModification::createStringUDModification<PersistentPrefModel>(
                pref, PersistentPrefUserData::dataFieldName, text));
        for (auto& purchase : purchases) {
            if (!texts.contains(purchase.entry)) continue;
            forEachAmount(purchase, [&](auto& resource, int amount) {
                int unspentPart = std::min(amount, left[resource]);
                left[resource] -= unspentPart;
                if (unspentPart)
                    changes.push_back(UDModification::createUDModification<ResourceModel>(
                        resource, ResourceUserData::valueFieldName, {.delta = unspentPart}));
            });
        }
        return changes;
    };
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
