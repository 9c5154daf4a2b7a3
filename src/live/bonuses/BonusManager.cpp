#include "live/bonuses/BonusManager.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/parameters/GameParameters.h"
#include "data/profile/UserProfileController.h"
#include "engine/base/Guard.h"
#include "live/bonuses/BonusPopup.h"
#include "lobby/flow/panels/LobbyIconContainerManager.h"
#include "lobby/flow/scenarios/LobbyIdleScenario.h"
#include "ui/popups/IPopupManager.h"

namespace game {

static constexpr const char* enabledKey = "BonusesEnabled";

DESCRIBE(BonusManager) {
    d.base<Scriptlet>();
    d.field("controllers", &BonusManager::controllers);
}

// A new day may begin while the player looks at the island, and the clock may change.
Steplet BonusManager::work() {
    auto isReady = [] {
        auto prefs = D::i<IPersistentPrefs>();
        auto data = D::i<AbstractGEManager>();
        auto parameters = D::i<GameParameters>();
        return prefs && prefs->isReady() && data && data->getLevelManager()->isLoaded() && parameters &&
               parameters->isLoaded();
    };
    while (!isReady()) co_yield nullptr;
    ComponentProvider::registerComponent<BonusManager>(this);
    D::i<GameParameters>()->onChanged.add({this, &BonusManager::onGameParametersChanged});
    SceneLoaderManager::instance()->sceneLoaded.add({this, &BonusManager::onSceneLoaded});
    onGameParametersChanged();
    onSceneLoaded();
    for (;;) {
        updateIcons();
        co_yield RealSeconds{1};
    }
}

void BonusManager::onDestroy() {
    if (auto parameters = D::i<GameParameters>())
        parameters->onChanged.remove({this, &BonusManager::onGameParametersChanged});
    if (auto scenes = SceneLoaderManager::instance())
        scenes->sceneLoaded.remove({this, &BonusManager::onSceneLoaded});
}

void BonusManager::onGameParametersChanged() {
    auto parameters = D::i<GameParameters>()->data()["bonuses"];
    if (!parameters.count()) return;
    auto models = parameters["bonusModels"];
    for (int i = 0; i < models.count(); ++i)
        for (auto& controller : controllers)
            if (controller->typeName() == models[i].getString("type"))
                guarded([&] {
                    if (auto model = controller->getModel(models[i]["parameters"]))
                        bonusModels_[model->name()] = model;
                });
    isEnabled_ = areForThisPlayer(parameters);
    auto prefs = D::i<IPersistentPrefs>();
    if (prefs->getInt(enabledKey, -1) != isEnabled_) prefs->setInt(enabledKey, isEnabled_);
}

bool BonusManager::areForThisPlayer(const GameParametersCollection& parameters) const {
    if (D::i<IPersistentPrefs>()->getInt(enabledKey, -1) == 1) return true;
    if (std::ranges::any_of(bonusModels_,
                            [](auto& one) { return one.second->userData().lastTimeStamp() > 0; }))
        return true;
    return parameters.getDateTime("hideForInstallsAfter", "2037-01-01 00:00:00") >
           UserProfileController::instance()->userProfile()->appInstallDate();
}

std::shared_ptr<BonusModel> BonusManager::getBonusModel(const std::string& bonusName) const {
    auto found = bonusModels_.find(bonusName);
    return found == bonusModels_.end() ? nullptr : found->second;
}

bool BonusManager::isReadyToTake(const std::string& bonusName) const {
    auto model = getBonusModel(bonusName);
    return isEnabled_ && model && model->userData().isUnlocked() && model->userData().isAvailable();
}

void BonusManager::openBonusPopup(const std::string& bonusName, Action<> closed) {
    auto model = getBonusModel(bonusName);
    auto popups = D::i<IPopupManager>();
    if (!isEnabled_ || !model || !popups) return closed();
    auto opened = [model](Ref<Popup> popup) {
        model->onPopupOpened();
        if (auto window = popup.as<BonusPopup>()) window->init(model);
    };
    popups->openPopup(model->popupName(), {.opened = {this, opened},
                                           .closed = {this, [closed](Ref<Popup>) { closed(); }},
                                           .aborted = {this, [closed](std::string) { closed(); }}});
}

void BonusManager::onSceneLoaded() {
    auto queue = S::di<LobbyIdleScenario>();
    if (!queue || !S::di<LobbyIconContainerManager>()) return;
    for (auto& controller : controllers) {
        auto name = controller->typeName();
        auto isDue = [self = Ref(this), name] {
            return self && self->isReadyToTake(name) && self->getBonusModel(name)->isPopupDue();
        };
        Action<Action<>> open{this, [this, name](Action<> done) { openBonusPopup(name, std::move(done)); }};
        queue->addIdle(std::make_shared<AsyncScenarioItem>(LobbyTurn::Parcel, isDue, std::move(open)));
    }
}

void BonusManager::updateIcons() {
    auto icons = S::di<LobbyIconContainerManager>();
    if (!icons) return;
    for (auto& controller : controllers) {
        auto name = controller->typeName();
        bool isShown = isReadyToTake(name);
        auto icon = icons->getIcon(name);
        if (!icon && isShown && controller->bonusButton) {
            icon = icons->addIcon(name, controller->bonusButton);
            if (icon) icon->init({this, [this, name] { openBonusPopup(name); }});
        }
        if (icon && icon->node()->isActive() != isShown) isShown ? icon->show() : icon->hide();
    }
}

}
