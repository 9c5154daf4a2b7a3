#include "lobby/world/objects/IsoSaveManager.h"

#include "core/i18n/Localization.h"
#include "core/log/DebugConsole.h"
#include "core/ports/Toast.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/resources/ResourceUserData.h"

namespace game {

DESCRIBE(IsoSaveManager) { d.base<Scriptlet>(); }

void IsoSaveManager::onCreate() {
    SceneComponentProvider::registerComponent<IsoSaveManager>(this);
    locks_.changed.add({this, &IsoSaveManager::onLocked});
}

void IsoSaveManager::onLocked(bool isLocked) {
    if (auto prefs = D::i<PersistentPrefsManager>()) prefs->setLocked(isLocked);
    if (isLocked) return;
    for (auto& one : std::exchange(purchases_, {}))
        if (!purchase(one)) DebugConsole::log("A purchase failed: " + one.product->name(), LogType::Error);
    for (auto& object : std::exchange(objects_, {})) requestObjectSaving(object, true);
    apply(std::exchange(modifications_, {}));
}

void IsoSaveManager::apply(const UDModifications& modifications, bool sync) const {
    auto manager = D::i<AbstractGEManager>();
    if (!modifications.empty() && manager && manager->getUserDataManager())
        manager->getUserDataManager()->applyUDModifications(modifications, {.sync = sync});
}

void IsoSaveManager::requestObjectSaving(Ref<IsoFieldObject> object, bool sync) {
    if (!object) return;
    if (!isSaveLocked()) return apply(object->createSaveModifications(), sync);
    if (std::ranges::find(objects_, object) == objects_.end()) objects_.push_back(std::move(object));
}

void IsoSaveManager::requestAddModifications(const UDModifications& modifications) {
    if (isSaveLocked())
        modifications_.insert(modifications_.end(), modifications.begin(), modifications.end());
    else
        apply(modifications);
}

int IsoSaveManager::currentBalance() const {
    auto manager = D::i<AbstractGEManager>();
    auto gold = manager ? manager->getModelManager()->getModel<ResourceModel>("gold") : nullptr;
    int balance = gold && gold->resourceUserData() ? gold->resourceUserData()->value() : 0;
    for (auto& waiting : purchases_) balance -= waiting.price;
    return balance;
}

bool IsoSaveManager::requestPurchase(std::shared_ptr<ProductModel> product, int price) {
    if (price > 0 && price > currentBalance()) {
        complainOfGold();
        return false;
    }
    if (!isSaveLocked()) return purchase({std::move(product), price});
    purchases_.push_back({std::move(product), price});
    return true;
}

bool IsoSaveManager::purchase(const Purchase& purchase) const {
    auto manager = D::i<AbstractGEManager>();
    auto player = manager ? manager->getUserDataManager() : nullptr;
    UDModifications changes = purchase.product->inGameCurrencyModifications;
    if (!player || !player->checkUDModificationsApplying(changes)) return false;
    std::ranges::copy(purchase.product->applicableModifications(), std::back_inserter(changes));
    player->applyUDModifications(changes);
    return true;
}

void IsoSaveManager::complainOfGold() const {
    Toast::log(Localization::get("not_enough_gold"), Toast::LogLevel::Warning, 2);
}

}
