#include "data/prefs/PersistentPrefsManager.h"

#include "core/json/JSON.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/DeviceIDHelper.h"
#include "data/prefs/PersistentPrefModel.h"

namespace game {

DESCRIBE(PersistentPrefsManager) { d.base<Scriptlet>().implements<IPersistentPrefs>(); }

void PersistentPrefsManager::onCreate() {
    ComponentProvider::registerComponent<PersistentPrefsManager>(this);
    ComponentProvider::registerComponent<IPersistentPrefs>(this);
}

Steplet PersistentPrefsManager::waitForManager() {
    while (!(manager_ = D::i<AbstractGEManager>()) || !manager_->getUserDataManager()) co_yield nullptr;
    manager_->loadingEventHandler.add({this, [this](const LoadingEventArgs& args) {
                                           if (args.state == LoadingState::complete) onDataThere();
                                       }});
    if (isReady()) onDataThere();
}

void PersistentPrefsManager::onDataThere() {
    apply(std::exchange(early_, {}), {});
    ready_.raise();
}

bool PersistentPrefsManager::isReady() const {
    auto userData = manager_ ? manager_->getUserDataManager() : nullptr;
    return userData && userData->isLoaded();
}

void PersistentPrefsManager::set(const std::string& prefName, const std::string& value, bool force) {
    if (!isReady()) {
        early_[prefName] = value;
        return;
    }
    early_.erase(prefName);
    apply({{prefName, value}}, {.mayWait = !force});
}

void PersistentPrefsManager::apply(const Values& values, UDApplyOptions options) {
    UDModifications changes;
    for (auto& [prefName, value] : values)
        if (!options.mayWait || find(prefName) != value)
            changes.push_back(UDModification::createStringUDModification<PersistentPrefModel>(
                prefName, PersistentPrefUserData::dataFieldName, value));
    if (!changes.empty()) manager_->getUserDataManager()->applyUDModifications(changes, options);
}

std::optional<std::string> PersistentPrefsManager::find(const std::string& prefName) const {
    if (auto early = early_.find(prefName); early != early_.end()) return early->second;
    if (!isReady()) return {};
    if (auto* delayed = manager_->getUserDataManager()->findDelayedText(
            Type::of<PersistentPrefModel>(), prefName, PersistentPrefUserData::dataFieldName))
        return *delayed;
    auto model = manager_->getModelManager()->getModel<PersistentPrefModel>(prefName);
    auto userData = model ? std::dynamic_pointer_cast<PersistentPrefUserData>(model->userData()) : nullptr;
    return userData ? std::optional(userData->data.value()) : std::nullopt;
}

std::string PersistentPrefsManager::get(const std::string& prefName, const std::string& defaultValue) const {
    std::string value = find(prefName).value_or("");
    return value.empty() ? defaultValue : value;
}

auto PersistentPrefsManager::withPrefix(const std::string& prefix) const -> Values {
    Values values;
    if (isReady())
        for (auto& pref : manager_->getModelManager()->getModels<PersistentPrefModel>())
            if (pref->name().starts_with(prefix)) values[pref->name()] = get(pref->name());
    return values;
}

int PersistentPrefsManager::getInt(const std::string& prefName, int defaultValue) const {
    return Text::parse<int>(get(prefName)).value_or(defaultValue);
}

// Each device has a part of its own, "slices:" and its name.
static std::string ownPart(const std::string& sum) { return sum + ":" + DeviceIDHelper::getAnonymous(); }

int PersistentPrefsManager::getSum(const std::string& prefName) const {
    std::string own = ownPart(prefName);
    int sum = getInt(own, 0);
    for (auto& [name, part] : withPrefix(prefName + ":"))
        if (name != own) sum += getInt(name, 0);
    return sum;
}

void PersistentPrefsManager::addToSum(const std::string& prefName, int amount) {
    std::string own = ownPart(prefName);
    setInt(own, getInt(own, 0) + amount);
}

bool PersistentPrefsManager::hasKey(const std::string& prefName) const { return find(prefName).has_value(); }

JSONNode PersistentPrefsManager::getJSON(const std::string& prefName) const {
    return JSON::objectOf(get(prefName));
}

}
