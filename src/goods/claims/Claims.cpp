#include "goods/claims/Claims.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/entities/Player.h"
#include "data/prefs/PersistentPrefModel.h"
#include "data/resources/Gift.h"

namespace game {

// A catalogue from a server may have a price that gives something.
static bool takes(const UDModification& part) {
    return part.modelType == &Type::of<ResourceModel>() &&
           part.field_name == ResourceUserData::valueFieldName && !part.change.value &&
           part.change.delta.value_or(0) < 0;
}

// The amount is part of the mark: another device may have drawn another product, or know newer ones. And so is which one it is
// of several that are the same.
UDModifications Claims::givenOnce(UDModifications goods, const std::string& mark) {
    std::map<std::string, int> same;
    for (auto& part : goods) {
        if (part->modelType != &Type::of<ResourceModel>() ||
            part->field_name != ResourceUserData::valueFieldName || part->change.delta.value_or(0) <= 0)
            continue;
        std::string own = mark + "." + Text::toText(*part->change.delta);
        if (int before = same[part->model_name_id + own]++) own += "." + Text::toText(before + 1);
        part = Gift::of(*part, own);
    }
    return goods;
}

static UDModifications goodsOf(const ProductModel& product, const Claim& claim) {
    auto goods = product.applicableModifications();
    if (!claim.mark.empty()) goods = Claims::givenOnce(std::move(goods), claim.mark);
    goods.insert(goods.end(), claim.together.begin(), claim.together.end());
    if (!claim.id.empty())
        goods.push_back(UDModification::createStringUDModification<PersistentPrefModel>(
            claim.id, PersistentPrefUserData::dataFieldName, "1"));
    return goods;
}

bool Claims::canPay(const ProductModel& product) {
    auto& price = product.inGameCurrencyModifications;
    return Player::data() && std::ranges::all_of(price, [](auto& part) { return takes(*part); }) &&
           Player::data()->checkUDModificationsApplying(price);
}

bool Claims::pay(const ProductModel& product, const Claim& claim) {
    if (!canPay(product) || !product.applicableModificationsAvailable() ||
        (!claim.id.empty() && isPaid(claim.id)))
        return false;
    return Player::data()->pay(product.inGameCurrencyModifications, goodsOf(product, claim),
                               {.mayWait = claim.mayWait});
}

bool Claims::isPaid(const std::string& id) {
    auto prefs = D::i<IPersistentPrefs>();
    return !prefs || !prefs->isReady() || prefs->getInt(id, 0);
}

void Claims::forget(const std::string& prefix) {
    auto manager = D::i<AbstractGEManager>();
    if (!Player::data() || prefix.empty()) return;
    UDModifications changes;
    for (auto& pref : manager->getModelManager()->getModels<PersistentPrefModel>())
        if (pref->name().starts_with(prefix) && isPaid(pref->name()))
            changes.push_back(UDModification::createStringUDModification<PersistentPrefModel>(
                pref->name(), PersistentPrefUserData::dataFieldName, ""));
    if (!changes.empty()) Player::data()->applyUDModifications(changes);
}

UDModifications Claims::changes(const ProductModel& product, const Claim& claim) {
    auto changes = product.inGameCurrencyModifications;
    std::ranges::copy(goodsOf(product, claim), std::back_inserter(changes));
    return changes;
}

}
