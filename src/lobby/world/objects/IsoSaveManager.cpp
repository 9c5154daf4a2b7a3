/*
 * Carries out save requests at once while nothing is locked, and otherwise keeps them in lists
 * until the last lock is released. The change of the lock drives it: locking first saves the story
 * and then locks the prefs, releasing runs applyAll. Purchases and gold are checked against the
 * balance with the waiting sums included, so requests made during one lock can't spend the same
 * gold twice. Both applying and cancelling end by emptying the lists.
 */
#include "lobby/world/objects/IsoSaveManager.h"

#include "core/i18n/Localization.h"
#include "core/log/DebugConsole.h"
#include "core/ports/Toast.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/Resources.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "data/resources/ResourceUserData.h"
#include "story/dialogue/DialogueLua.h"
#include "story/dialogue/database/UserDataBinder.h"

namespace game {

DESCRIBE(IsoSaveManager) { d.base<Scriptlet>().implements<IDelayedSaveManager>(); }

void IsoSaveManager::onCreate() {
    SceneComponentProvider::registerComponent<IsoSaveManager>(this);
    SceneComponentProvider::registerComponent<IDelayedSaveManager>(this);
    locks_.changed.add({this, &IsoSaveManager::onLocked});
}

// Whatever still waits is dropped here, not applied. The prefs outlive this scene component, so a
// lock it put on them has to be taken off.
void IsoSaveManager::onDestroy() {
    forgetRequests();
    if (auto prefs = D::i<PersistentPrefsManager>(); prefs && isSaveLocked()) prefs->setLocked(false);
}

void IsoSaveManager::onLocked(bool isLocked) {
    if (!isLocked) return applyAll();
    if (auto story = D::i<UserDataBinder>())
        story->saveGameData(); // what was remembered before belongs to before
    if (auto prefs = D::i<PersistentPrefsManager>()) prefs->setLocked(true);
}

// Purchases go to the player one by one without sync, while the rest is gathered into one list. A
// purchase that fails is logged and doesn't stop the others.
void IsoSaveManager::applyAll() {
    auto manager = D::i<AbstractGEManager>();
    auto player = manager ? manager->getUserDataManager() : nullptr;
    for (auto& one : purchases_)
        if (!purchase(one, false))
            DebugConsole::log("A purchase failed: " + one.product->name(), LogType::Error);
    UDModifications changes;
    auto add = [&](const UDModifications& more) { std::ranges::copy(more, std::back_inserter(changes)); };
    if (gold_) add(gold()->createModificationByValue(gold_));
    for (auto& object : objects_)
        if (object) add(object->createSaveModifications());
    add(modifications_);
    // The variables must be set before the story saves its data, and that save must come before
    // the prefs are unlocked, so that what unlock returns can join the same list.
    for (auto& [name, value] : variables_) DialogueLua::setVariable(name, value);
    if (auto story = D::i<UserDataBinder>()) story->saveGameData();
    if (auto prefs = D::i<PersistentPrefsManager>()) add(prefs->unlock());
    // Purchases count even if no other change was gathered, because they were applied without sync
    // and the closing call still has to follow.
    bool isAnything = !changes.empty() || !purchases_.empty();
    // The lists are emptied before the closing call, so the shown balance no longer counts the
    // waiting gold when the player's data changes.
    forgetRequests();
    if (player && isAnything) player->applyUDModifications(changes);
}

void IsoSaveManager::forgetRequests() {
    objects_.clear();
    purchases_.clear();
    modifications_.clear();
    variables_.clear();
    gold_ = 0;
    showBalance();
}

// Drops the requests and the waiting prefs, then has the story process the user data again. The
// lock itself stays, so new requests keep waiting.
void IsoSaveManager::cancelRequests() {
    forgetRequests();
    if (auto prefs = D::i<PersistentPrefsManager>()) prefs->forgetWaiting();
    if (auto story = D::i<UserDataBinder>()) story->processCurrentUserData();
}

void IsoSaveManager::apply(const UDModifications& modifications, bool sync) const {
    auto manager = D::i<AbstractGEManager>();
    if (!modifications.empty() && manager && manager->getUserDataManager())
        manager->getUserDataManager()->applyUDModifications(modifications, {.sync = sync});
}

// A waiting object is asked for its modifications only on release, so its state at that moment is
// saved, not the one at the request. The sync flag matters only when nothing is locked.
void IsoSaveManager::requestObjectSaving(Ref<IsoFieldObject> object, bool sync) {
    if (!object) return;
    if (!isSaveLocked()) return apply(object->createSaveModifications(), sync);
    if (std::ranges::find(objects_, object) == objects_.end()) objects_.push_back(std::move(object));
}

bool IsoSaveManager::isWaiting(const Ref<IsoFieldObject>& object) const {
    return std::ranges::find(objects_, object) != objects_.end();
}

void IsoSaveManager::requestAddModifications(const UDModifications& modifications) {
    if (isSaveLocked())
        modifications_.insert(modifications_.end(), modifications.begin(), modifications.end());
    else
        apply(modifications);
}

// The last value wins and moves to the end: x=1, y=2, x=3 leaves y=2, x=3.
void IsoSaveManager::requestLuaVariableChange(const std::string& name, const Value& value) {
    if (!isSaveLocked()) return DialogueLua::setVariable(name, value);
    std::erase_if(variables_, [&](auto& variable) { return variable.first == name; });
    variables_.emplace_back(name, value);
}

std::shared_ptr<ResourceUserData> IsoSaveManager::gold() {
    auto manager = D::i<AbstractGEManager>();
    auto gold =
        manager ? manager->getModelManager()->getModel<ResourceModel>(Resources::goldResourceName) : nullptr;
    return gold ? gold->resourceUserData() : nullptr;
}

// With 50 gold given and purchases of 30 and 40 waiting, the change is -20.
int IsoSaveManager::waitingGold() const {
    int change = gold_;
    for (auto& waiting : purchases_) change -= waiting.price;
    return change;
}

int IsoSaveManager::currentBalance() const {
    auto gold = IsoSaveManager::gold();
    return (gold ? gold->value() : 0) + waitingGold();
}

void IsoSaveManager::showBalance() const {
    if (auto gold = IsoSaveManager::gold()) gold->waitingChange = waitingGold();
}

// Only taking can be refused: with a balance of 20, a change of -30 would leave -10 and returns
// false. Giving passes whatever the balance is.
bool IsoSaveManager::requestGold(int change) {
    if (change < 0 && currentBalance() + change < 0) return false;
    if (!isSaveLocked()) {
        if (auto gold = IsoSaveManager::gold()) apply(gold->createModificationByValue(change));
        return true;
    }
    gold_ += change;
    showBalance();
    return true;
}

bool IsoSaveManager::requestPurchase(std::shared_ptr<ProductModel> product, int price) {
    if (price > 0 && price > currentBalance()) {
        complainOfGold();
        return false;
    }
    // Unlocked, the result tells whether the purchase went through. While locked, true means that
    // it waits; the player's data is checked on release.
    if (!isSaveLocked()) return purchase({std::move(product), price});
    purchases_.push_back({std::move(product), price});
    showBalance();
    return true;
}

bool IsoSaveManager::purchase(const Purchase& purchase, bool sync) const {
    auto manager = D::i<AbstractGEManager>();
    auto player = manager ? manager->getUserDataManager() : nullptr;
    // The currency part is checked alone first. Only then are the goods added, so that payment and
    // goods reach the player in one call.
    UDModifications changes = purchase.product->inGameCurrencyModifications;
    if (!player || !player->checkUDModificationsApplying(changes)) return false;
    std::ranges::copy(purchase.product->applicableModifications(), std::back_inserter(changes));
    player->applyUDModifications(changes, {.sync = sync});
    return true;
}

void IsoSaveManager::complainOfGold() const {
    Toast::log(Localization::get("not_enough_gold"), Toast::LogLevel::Warning, 2);
}

}
