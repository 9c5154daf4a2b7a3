/*
 * Holds back changes made under a lock in two lists and shows their effect on resources through
 * waitingChange until they are applied or dropped. take() fills the lists, the last release hands
 * both over in one call, and cancel() empties them. Whoever alters the lists has to call count()
 * afterwards; joinWith() can do without, since it touches only texts.
 */
#include "data/userdata/DelayedChanges.h"

#include "data/resources/ResourceUserData.h"
#include "engine/Engine.h"

namespace game {

DelayedChanges::DelayedChanges(AbstractGEUserDataManager& player, const UDModificationsApplier& applier)
    : player_(player), applier_(applier) {
    locks_.changed.add([this](bool isLocked) { onLocked(isLocked); });
}

void DelayedChanges::onLocked(bool isLocked) {
    if (Engine::isQuitting()) return; // in the middle, which is like a kill
    // isLocked_ still has its old value during these events. So what a handler of beginning writes
    // is applied at once, and what a handler of ending writes still joins the lists that are
    // handed over below.
    isLocked ? beginning.raise() : ending.raise();
    isLocked_ = isLocked;
    if (isLocked) return;
    UDModifications all = std::exchange(changes_, {});
    std::ranges::move(std::exchange(payments_, {}), std::back_inserter(all));
    // The lists are empty by now, so this takes their amounts out of waitingChange before the real
    // values change. Otherwise they would count twice.
    count();
    if (!all.empty()) player_.applyUDModifications(all);
}

void DelayedChanges::cancel() {
    changes_.clear();
    payments_.clear();
    count();
    cancelled.raise();
}

bool DelayedChanges::take(const UDModifications& changes, const UDApplyOptions& options) {
    if (!isLocked_ || options.serverSync || options.timestampFromModification) return false;
    for (auto& change : changes) {
        if (!change) continue;
        // Done for changes that may not wait too: they are applied at once, and an older one left
        // in the list would overwrite them later.
        forgetOlder(*change);
        if (!options.mayWait) continue;
        bool isPayment = !change->isString && !change->change.value && change->change.delta.value_or(0) < 0;
        (isPayment ? payments_ : changes_).push_back(change);
    }
    count();
    return options.mayWait;
}

static bool isOfSameField(const UDModification& one, const UDModification& other) {
    return one.modelType == other.modelType && one.model_id == other.model_id &&
           one.model_name_id == other.model_name_id && one.field_name == other.field_name;
}

// A new value takes the place of what waits for its field.
void DelayedChanges::forgetOlder(const UDModification& change) {
    auto isOlder = [&](auto& other) { return isOfSameField(change, *other); };
    if (change.isString) std::erase_if(changes_, isOlder);
    // Payments are applied last, so an older one would still be taken from the new value: with -50
    // waiting, a value of 20 would end as -30 before clamping.
    if (change.change.value) std::erase_if(payments_, isOlder);
}

void DelayedChanges::joinWith(const UDModifications& received) {
    for (auto& change : changes_) {
        auto isSame = [&](auto& other) { return isOfSameField(*change, *other); };
        if (!change->isString || std::ranges::none_of(received, isSame)) continue;
        auto model = applier_.findModel(*change);
        if (!model || !model->userData()) continue;
        change->applyTime = -1; // else it may count as what the server knows
        change = applier_.join(*model->userData(), change);
    }
}

void DelayedChanges::count() {
    for (auto& [resource, amount] : std::exchange(counted_, {})) resource->waitingChange -= amount;
    for (auto& change : changes_) countIn(*change);
    for (auto& change : payments_) countIn(*change);
}

// As it will be applied.
void DelayedChanges::countIn(const UDModification& change) {
    if (change.modelType != &Type::of<ResourceModel>() ||
        change.field_name != ResourceUserData::valueFieldName)
        return;
    auto model = applier_.findModel(change);
    auto resource = std::dynamic_pointer_cast<ResourceUserData>(model ? model->userData() : nullptr);
    if (!resource || (resource->isInfinited() && change.change.delta.value_or(0) < 0)) return;
    // With a balance of 80 and a maximum of 100, +50 counts as 20 only. The sum is made in 64 bits
    // so that it cannot overflow before it is clamped.
    int64_t before = resource->balance(),
            now = change.change.value.value_or(before + change.change.delta.value_or(0));
    int amount = int(std::clamp<int64_t>(now, resource->minValue(), resource->maxValue()) - before);
    resource->waitingChange += amount;
    counted_[resource] += amount;
}

// The pointer leads into the waiting change itself, so it must not be kept beyond the next change
// of the list. Null means that no text waits for the field.
const std::string* DelayedChanges::findText(const Type& modelType, const std::string& modelName,
                                            const std::string& fieldName) const {
    auto found = std::ranges::find_if(changes_, [&](auto& change) {
        return change->isString && change->modelType == &modelType && change->model_name_id == modelName &&
               change->field_name == fieldName;
    });
    return found == changes_.end() ? nullptr : &(*found)->string_value;
}

}
