#include "lobby/objects/IsoSaveManager.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/Player.h"
#include "data/userdata/DelayedChanges.h"
#include "goods/products/CurrencyPopupController.h"

namespace game {

DESCRIBE(IsoSaveManager) { d.base<Scriptlet>(); }

namespace {

void save(const IsoFieldObject& object, bool sync) {
    auto changes = object.createSaveModifications();
    if (Player::data() && !changes.empty()) Player::data()->applyUDModifications(changes, {.sync = sync});
}

}

void IsoSaveManager::onCreate() {
    SceneComponentProvider::registerComponent<IsoSaveManager>(this);
    if (auto delayed = D::i<DelayedChanges>()) {
        listen(delayed->ending, {this, &IsoSaveManager::saveWaiting});
        listen(delayed->cancelled, {this, &IsoSaveManager::forgetWaiting});
    }
}

void IsoSaveManager::requestObjectSaving(Ref<IsoFieldObject> object, bool sync) {
    if (!object) return;
    auto delayed = D::i<DelayedChanges>();
    if (!delayed || !delayed->isLocked()) return save(*object, sync);
    if (!isWaiting(object)) waiting_.push_back(std::move(object));
}

bool IsoSaveManager::isWaiting(const Ref<IsoFieldObject>& object) const {
    return std::ranges::find(waiting_, object) != waiting_.end();
}

void IsoSaveManager::saveWaiting() {
    for (auto& object : std::exchange(waiting_, {}))
        if (object) save(*object, true);
}

bool IsoSaveManager::requestPurchase(const ProductModel& product) {
    if (Player::data() &&
        Player::data()->pay(product.inGameCurrencyModifications, product.applicableModifications()))
        return true;
    if (auto shop = D::i<CurrencyPopupController>()) shop->openGoldsPopup({.context = "IsoSaveManager"});
    return false;
}

}
