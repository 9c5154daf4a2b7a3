#include "data/prefs/PersistentPrefsManager.h"

#include "core/registry/ComponentProvider.h"
#include "data/prefs/PersistentPrefModel.h"

namespace game {

DESCRIBE(PersistentPrefsManager) { d.base<Scriptlet>().implements<IPersistentPrefs>(); }

namespace {

std::shared_ptr<PersistentPrefUserData> find(const AbstractGEManager& manager, const std::string& prefName) {
    auto model = manager.getModelManager()->getModel<PersistentPrefModel>(prefName);
    return model ? std::dynamic_pointer_cast<PersistentPrefUserData>(model->UserData()) : nullptr;
}

}

void PersistentPrefsManager::onCreate() {
    ComponentProvider::RegisterComponent<PersistentPrefsManager>(this);
    ComponentProvider::RegisterComponent<IPersistentPrefs>(this);
}

Steplet PersistentPrefsManager::waitForManager() {
    while (!(manager_ = D::I<AbstractGEManager>()) || !manager_->getUserDataManager()) co_yield nullptr;
    manager_->loadingEventHandler.add({this, [this](const LoadingEventArgs& args) {
                                           if (args.state == LoadingState::complete) onLoaded();
                                       }});
    if (IsReady()) onLoaded();
}

void PersistentPrefsManager::onLoaded() {
    if (!isLocked_) applyWaiting();
    ready_.raise();
}

bool PersistentPrefsManager::IsReady() const {
    auto userData = manager_ ? manager_->getUserDataManager() : nullptr;
    return userData && userData->IsLoaded();
}

void PersistentPrefsManager::SetLocked(bool isLocked) {
    isLocked_ = isLocked;
    if (!isLocked_ && IsReady()) applyWaiting();
}

void PersistentPrefsManager::Set(const std::string& prefName, const std::string& value, bool force) {
    bool isNow = IsReady() && (force || !isLocked_);
    if (!isNow) {
        waiting_[prefName] = value;
        return;
    }
    waiting_.erase(prefName);
    apply({{prefName, value}});
}

void PersistentPrefsManager::applyWaiting() { apply(std::exchange(waiting_, {})); }

void PersistentPrefsManager::apply(const Values& values) {
    UDModifications changes;
    for (auto& [prefName, value] : values)
        if (auto userData = find(*manager_, prefName); !userData || userData->data.Value() != value)
            changes.push_back(UDModification::createStringUDModification<PersistentPrefModel>(
                prefName, PersistentPrefUserData::DATA_FIELD_NAME, value));
    if (!changes.empty()) manager_->getUserDataManager()->applayUDModifications(changes);
}

std::string PersistentPrefsManager::Get(const std::string& prefName, const std::string& defaultValue) const {
    std::string value;
    if (auto waiting = waiting_.find(prefName); waiting != waiting_.end())
        value = waiting->second;
    else if (auto userData = IsReady() ? find(*manager_, prefName) : nullptr)
        value = userData->data.Value();
    return value.empty() ? defaultValue : value;
}

int PersistentPrefsManager::GetInt(const std::string& prefName, int defaultValue) const {
    return Text::parse<int>(Get(prefName)).value_or(defaultValue);
}

bool PersistentPrefsManager::HasKey(const std::string& prefName) const {
    return waiting_.contains(prefName) || (IsReady() && find(*manager_, prefName));
}

JSONNode PersistentPrefsManager::GetJSON(const std::string& prefName) const {
    try {
        JSONNode json = JSONNode::Parse(Get(prefName));
        if (json.IsObject()) return json;
    } catch (const JSONError&) {
    }
    return JSONClass();
}

}
