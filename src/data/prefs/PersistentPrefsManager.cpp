#include "data/prefs/PersistentPrefsManager.h"

#include "core/registry/ComponentProvider.h"
#include "data/prefs/PersistentPrefModel.h"

namespace game {

DESCRIBE(PersistentPrefsManager) { d.base<Scriptlet>().implements<IPersistentPrefs>(); }

namespace {

std::shared_ptr<PersistentPrefUserData> find(const AbstractGEManager& manager, const std::string& prefName) {
    auto model = manager.getModelManager()->getModel<PersistentPrefModel>(prefName);
    return model ? std::dynamic_pointer_cast<PersistentPrefUserData>(model->userData()) : nullptr;
}

}

void PersistentPrefsManager::onCreate() {
    ComponentProvider::registerComponent<PersistentPrefsManager>(this);
    ComponentProvider::registerComponent<IPersistentPrefs>(this);
}

Steplet PersistentPrefsManager::waitForManager() {
    while (!(manager_ = D::i<AbstractGEManager>()) || !manager_->getUserDataManager()) co_yield nullptr;
    manager_->loadingEventHandler.add({this, [this](const LoadingEventArgs& args) {
                                           if (args.state == LoadingState::complete) onLoaded();
                                       }});
    if (isReady()) onLoaded();
}

void PersistentPrefsManager::onLoaded() {
    if (!isLocked_) apply(unlock());
    ready_.raise();
}

bool PersistentPrefsManager::isReady() const {
    auto userData = manager_ ? manager_->getUserDataManager() : nullptr;
    return userData && userData->isLoaded();
}

void PersistentPrefsManager::setLocked(bool isLocked) {
    isLocked_ = isLocked;
    if (!isLocked_) apply(unlock());
}

UDModifications PersistentPrefsManager::unlock() {
    isLocked_ = false;
    return isReady() ? changesTo(std::exchange(waiting_, {})) : UDModifications();
}

void PersistentPrefsManager::forgetWaiting() {
    if (isReady()) waiting_.clear();
}

void PersistentPrefsManager::set(const std::string& prefName, const std::string& value, bool force) {
    bool isNow = isReady() && (force || !isLocked_);
    if (!isNow) {
        waiting_[prefName] = value;
        return;
    }
    waiting_.erase(prefName);
    apply(changesTo({{prefName, value}}));
}

void PersistentPrefsManager::apply(const UDModifications& changes) {
    if (!changes.empty()) manager_->getUserDataManager()->applyUDModifications(changes);
}

UDModifications PersistentPrefsManager::changesTo(const Values& values) const {
    UDModifications changes;
    for (auto& [prefName, value] : values)
        if (auto userData = find(*manager_, prefName); !userData || userData->data.value() != value)
            changes.push_back(UDModification::createStringUDModification<PersistentPrefModel>(
                prefName, PersistentPrefUserData::dataFieldName, value));
    return changes;
}

std::string PersistentPrefsManager::get(const std::string& prefName, const std::string& defaultValue) const {
    std::string value;
    if (auto waiting = waiting_.find(prefName); waiting != waiting_.end())
        value = waiting->second;
    else if (auto userData = isReady() ? find(*manager_, prefName) : nullptr)
        value = userData->data.value();
    return value.empty() ? defaultValue : value;
}

int PersistentPrefsManager::getInt(const std::string& prefName, int defaultValue) const {
    return Text::parse<int>(get(prefName)).value_or(defaultValue);
}

bool PersistentPrefsManager::hasKey(const std::string& prefName) const {
    return waiting_.contains(prefName) || (isReady() && find(*manager_, prefName));
}

JSONNode PersistentPrefsManager::getJSON(const std::string& prefName) const {
    try {
        JSONNode json = JSONNode::parse(get(prefName));
        if (json.isObject()) return json;
    } catch (const JSONError&) {
    }
    return JSONClass();
}

}
