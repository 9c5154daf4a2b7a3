/*
 * Runs the free rewards from one steplet: it waits for preferences, data and parameters, registers
 * the manager, then refreshes the icons and looks for a new day every second. Changed parameters
 * rebuild bonusModels_, the map on which the questions about a bonus rest. Each loaded lobby gets
 * one queued offer per controller, which may open the window through openBonusPopup(). Icons and
 * offers look models up by the controller's type name, so a model's name() has to equal it.
 */
#include "live/bonuses/BonusManager.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/log/DebugConsole.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/parameters/GameParameters.h"
#include "data/profile/UserProfileController.h"
#include "engine/base/Guard.h"
#include "live/bonuses/BonusPopup.h"
#include "lobby/panels/LobbyIconContainerManager.h"
#include "lobby/scenarios/LobbyIdleScenario.h"
#include "lobby/scenarios/Visit.h"
#include "ui/popups/IPopupManager.h"

namespace game {

// Holds 1 or 0; -1 is the default on reading and means that nothing has been decided yet.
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
    // Registered after the wait, so whoever finds the manager finds its data loaded as well.
    ComponentProvider::registerComponent<BonusManager>(this);
    listen(D::i<GameParameters>()->onChanged, {this, &BonusManager::onGameParametersChanged});
    listen(SceneLoaderManager::instance()->sceneLoaded, {this, &BonusManager::onSceneLoaded});
    listen(DateTimeProvider::onDateTimeChanged, {this, &BonusManager::onDateTimeChanged});
    // Called by hand because the parameters are loaded by now and the scene may be too, so their
    // events may have passed. Parameters go first, as the offers rest on the models.
    onGameParametersChanged();
    onSceneLoaded();
    for (;;) {
        updateIcons();
        lookForNewDay();
        co_yield RealSeconds{1};
    }
}

void BonusManager::onGameParametersChanged() {
    auto parameters = D::i<GameParameters>()->data()["bonuses"];
    // An empty section or the same text leaves the models alone; rebuilding would replace objects
    // that are in use.
    if (!parameters.count() || parameters.toString() == lastParameters_) return;
    lastParameters_ = parameters.toString();
    hideWhenNotAvailable_ = parameters.getBool("hideUnavailable");
    // Must come before areForThisPlayer(), which looks for earlier use in the new models.
    changeModels(parameters["bonusModels"]);
    isEnabled_ = areForThisPlayer(parameters);
    auto prefs = D::i<IPersistentPrefs>();
    // As -1 equals neither answer, the first decision is written in any case; later ones are
    // written when they differ. A stored 0 can become 1, but not the reverse.
    if (prefs->getInt(enabledKey, -1) != isEnabled_) prefs->setInt(enabledKey, isEnabled_);
}

// The last one of a kind counts.
void BonusManager::changeModels(const GameParametersCollection& models) {
    bonusModels_.clear();
    for (int i = 0; i < models.count(); ++i) {
        auto type = models[i].getString("type");
        auto controller = std::ranges::find(controllers, type, [](auto& one) { return one->typeName(); });
        // An unknown kind is logged and skipped, and the other entries still count.
        if (controller == controllers.end()) {
            DebugConsole::log("bonuses", "There is no kind " + type + ".", LogType::Error);
            continue;
        }
        guarded([&] {
            // Null means nothing to give, so the kind gets no entry and getBonusModel() answers
            // null for it.
            if (auto model = (*controller)->getModel(models[i]["parameters"]))
                bonusModels_[model->name()] = model;
        });
    }
}

bool BonusManager::areForThisPlayer(const GameParametersCollection& parameters) const {
    // Once enabled, a player stays so, whatever the parameters say later.
    if (D::i<IPersistentPrefs>()->getInt(enabledKey, -1) == 1) return true;
    // Someone who has taken a bonus before keeps them, even without the stored mark.
    if (std::ranges::any_of(bonusModels_,
                            [](auto& one) { return one.second->userData().lastTimeStamp() > 0; }))
        return true;
    // The limit must be later than the installation; a player who installed at that very moment is
    // left out.
    return parameters.getDateTime("hideForInstallsAfter", "2037-01-01 00:00:00") >
           UserProfileController::profile().appInstallDate();
}

std::shared_ptr<BonusModel> BonusManager::getBonusModel(const std::string& bonusName) const {
    auto found = bonusModels_.find(bonusName);
    return found == bonusModels_.end() ? nullptr : found->second;
}

bool BonusManager::isReadyToTake(const std::string& bonusName) const {
    auto model = getBonusModel(bonusName);
    return isEnabled_ && model && model->userData().isUnlocked() && model->userData().isAvailable();
}

bool BonusManager::isButtonNeeded(const std::string& bonusName) const {
    // isReadyToTake() has made sure that the model exists, so the order of the two matters.
    return isReadyToTake(bonusName) && getBonusModel(bonusName)->isButtonNeeded();
}

void BonusManager::openBonusPopup(const std::string& bonusName, Action<bool> over) {
    auto model = getBonusModel(bonusName);
    auto popups = D::i<IPopupManager>();
    // The refusal is told at once, before this method returns.
    if (!isEnabled_ || !model || !popups) return over(false);
    // Both handlers hold the model themselves, so it outlives a change of parameters while the
    // window is open.
    auto opened = [model](const Ref<Popup>& popup) {
        model->onPopupOpened();
        // A window of another class opens as well, but isn't given the model.
        if (auto window = popup.as<BonusPopup>()) window->init(model);
    };
    auto closed = [model, over](const Ref<Popup>&) {
        model->onPopupClosed();
        over(true);
    };
    popups->openPopup(
        model->popupName(),
        {.opened = {this, opened}, .closed = {this, closed}, .aborted = {this, [over] { over(false); }}});
}

void BonusManager::lookForNewDay() {
    if (bonusModels_.empty()) return;
    // The first model by name stands for all of them when the day is read.
    auto next = bonusModels_.begin()->second->userData().futureNextDateTime();
    // The first look compares `next` with itself and so just records it. Later looks compare with
    // the recorded day: the same one is no news, a later one is a new day.
    if (next > std::exchange(nextDay_, next).value_or(next)) Visit::instance()->onNewDay();
}

void BonusManager::onDateTimeChanged() {
    // Forgets the recorded day, so that a jump of the clock isn't taken for a new day; the next
    // look records it afresh.
    nextDay_ = {};
    for (auto& [name, model] : bonusModels_) model->onDateTimeChanged();
}

void BonusManager::onSceneLoaded() {
    // Scenes without a container for lobby icons get no offers.
    if (!S::di<LobbyIconContainerManager>()) return;
    for (auto& controller : controllers) offer(controller->typeName());
}

// The next one, too, while the player stays; but what can't be opened waits for the next visit.
void BonusManager::offer(const std::string& bonusName) {
    auto queue = S::di<LobbyIdleScenario>();
    if (!queue) return;
    // Judged at the item's turn, not when it is queued, by which time the manager may be gone or
    // the models replaced. isReadyToTake() comes first, since it rules out a null model.
    auto isDue = [self = Ref(this), bonusName] {
        return self && self->isReadyToTake(bonusName) && self->getBonusModel(bonusName)->isPopupDue();
    };
    auto open = [this, bonusName](const Action<>& done) {
        openBonusPopup(bonusName, [this, bonusName, done](bool wasOpen) {
            // Queued before done(), so the next offer is already waiting when this turn ends. Its
            // own isDue decides whether another window opens.
            if (wasOpen) offer(bonusName);
            done();
        });
    };
    queue->addIdle(
        std::make_shared<AsyncScenarioItem>(LobbyTurn::Parcel, isDue, Action<Action<>>{this, open}));
}

void BonusManager::updateIcons() {
    auto icons = S::di<LobbyIconContainerManager>();
    if (!icons) return;
    for (auto& controller : controllers) {
        auto name = controller->typeName();
        auto icon = icons->getIcon(name);
        // The icon is first made when it is needed. Afterwards it stays in the container and is
        // shown or hidden.
        if (!icon && controller->bonusButton && isButtonNeeded(name))
            icon = icons->addIcon(name, controller->bonusButton);
        auto button = icon.as<BonusButton>();
        if (!button) continue;
        // Has to be set before updateButtonState(), which asks the manager by this name.
        button->bonusName = name;
        button->hideWhenNotAvailable = hideWhenNotAvailable_;
        button->updateButtonState();
    }
}

}
