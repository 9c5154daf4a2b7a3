#include "lobby/scenarios/LobbyIdleScenario.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/ports/ILobbyCycleController.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/parameters/GameParameters.h"
#include "engine/base/Text.h"
#include "engine/device/Input.h"
#include "engine/scene/Time.h"
#include "level/session/IGameSceneLoader.h"
#include "level/session/LobbyToInGamePasser.h"
#include "lobby/ports/IEventLevels.h"
#include "lobby/ports/ILobbyStory.h"
#include "lobby/scenarios/BaseLobbyStartScenario.h"
#include "lobby/scenarios/ScenarioRun.h"
#include "lobby/scenarios/Visit.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(LobbyIdleScenario) {
    d.base<Scriptlet>();
    d.field("timeoutBeforeIdle", &LobbyIdleScenario::timeoutBeforeIdle);
    d.field("scenarioItems", &LobbyIdleScenario::scenarioItems);
}

void LobbyIdleScenario::onCreate() {
    SceneComponentProvider::registerComponent<LobbyIdleScenario>(this);
    if (auto scenes = SceneLoaderManager::instance())
        listen(scenes->sceneLoadStart, {this, &LobbyIdleScenario::onSceneLoadStart});
    if (auto parameters = D::i<GameParameters>())
        listen(parameters->onChanged, {this, &LobbyIdleScenario::updatePopupMode});
    listen(Visit::instance()->returned, {this, &LobbyIdleScenario::onReturned});
    updatePopupMode();
}

void LobbyIdleScenario::onEnable() {
    auto known = scenarioItems;
    if (auto start = node()->get<BaseLobbyStartScenario>()) // which asks its own
        for (auto* items : {&start->crunchItems, &start->idleItems})
            known.insert(known.end(), items->begin(), items->end());
    for (auto& item : node()->allInChildren<AbstractScenarioItem>())
        if (!std::ranges::count(known, item)) scenarioItems.push_back(item);
    queue_.insert(queue_.begin(), scenarioItems.begin(), scenarioItems.end());
    startSteplet(work());
}

// An unknown mode changes nothing.
void LobbyIdleScenario::updatePopupMode() {
    static const std::map<std::string, PopupMode> modes{{"allpopups", PopupMode::allPopups},
                                                        {"somepopups", PopupMode::somePopups},
                                                        {"nopopups", PopupMode::noPopups}};
    auto parameters = D::i<GameParameters>();
    if (!parameters) return;
    auto mode = modes.find(Text::lower(parameters->data().getString("popups", "allPopups")));
    if (mode != modes.end()) popupMode_ = mode->second;
}

void LobbyIdleScenario::setSomePopupsModeSettings() {
    runPopupScenario_ = true;
    minIdleTime_ = 10;
}

void LobbyIdleScenario::onSceneLoadStart() {
    setSomePopupsModeSettings();
    stopAllSteplets();
}

void LobbyIdleScenario::addIdle(Service<IScenarioItem> item, bool isHighPriority) {
    auto place = isHighPriority ? std::min(queue_.size(), scenarioItems.size()) : queue_.size();
    queue_.insert(queue_.begin() + long(place), std::move(item));
}

void LobbyIdleScenario::addIdle(Action<> action, bool isHighPriority) {
    addIdle(std::make_shared<SimpleScenarioItem>(std::move(action)), isHighPriority);
}

void LobbyIdleScenario::addHighPriorityScenario(Service<IScenarioItem> item) {
    std::erase(queue_, item); // it may be there by itself
    queue_.insert(queue_.begin(), std::move(item));
}

void LobbyIdleScenario::onReturned() {
    isStale_ = true;
    if (!running_ && !isBusy()) reopen();
}

// How the last level ended was long ago. An event's map stays: the island opens anew when the player leaves it.
void LobbyIdleScenario::reopen() {
    if (auto levels = LobbyToInGamePasser::instance()) levels->reset();
    auto island = ScenesContainer::instance()->getSceneDescription(SceneType::Lobby);
    if (!island || SceneLoaderManager::activeScene() == island) SceneLoaderManager::instance()->reloadScene();
}

// Right after the start parcel, events and tournaments still find out what there is, and offers would overtake them.
Steplet LobbyIdleScenario::waitForNews() {
    constexpr double longest = 1;
    for (double waited = 0; waited < longest && !D::i<IEventLevels>(); co_yield nullptr) {
        auto start = S::di<BaseLobbyStartScenario>();
        if (!start || !start->isExecuting()) waited += Time::delta();
    }
}

Steplet LobbyIdleScenario::work() {
    co_yield waitForNews();
    bool isQuiet = false;
    while (true) {
        while (queue_.empty()) co_yield nullptr;
        if (!isQuiet) co_yield waitForQuiet();
        isQuiet = false;
        if (isStale_) {
            reopen();
            if (SceneLoaderManager::instance()->isLoading()) co_return; // what is due comes on the new island
        }
        auto item = next();
        if (!item) continue;
        LobbyTurn turn = item->turn();
        if (item->isPopupScenario()) {
            runPopupScenario_ = false;
            if (Visit::isForPlayer(turn))
                Visit::instance()->noteWaiting(
                    true); // others may be behind it, and the player about to leave
            Visit::instance()->countWindow(turn);
        }
        running_ = item;
        ScenarioRun run(item);
        if (auto popups = D::i<IPopupManager>();
            Visit::isEarned(turn) && popups && popups->isPopupOpenedOrOpening())
            Visit::instance()->countWindow(turn);
        bool isDone = !run.keepWaiting();
        co_yield run;
        running_ = {};
        if (!item || item->isRemovable() || run.hasFailed()) std::erase(queue_, item);
        co_yield nullptr;
        // The player has seen nothing of it, or finds the island opened anew.
        isQuiet = (isDone || isStale_) && !isBusy();
    }
}

// A finger on the screen may be about to open something.
bool LobbyIdleScenario::isBusy() {
    auto lobby = S::di<ILobbyCycleController>();
    auto scenes = D::i<IGameSceneLoader>(); // a level that was begun is on its way
    return (lobby && lobby->isSomethingHappening()) || (scenes && scenes->isLoading()) ||
           ILobbyStory::instance()->isAboutToSpeak() || !Input::touches().empty();
}

Steplet LobbyIdleScenario::waitForQuiet() const {
    double quiet = 0;
    while (quiet <= timeoutBeforeIdle) {
        co_yield nullptr;
        quiet = isBusy() ? 0 : quiet + Time::delta();
    }
}

// A condition may change the queue.
Service<IScenarioItem> LobbyIdleScenario::next() {
    std::erase_if(queue_, [](auto& item) { return !item; });
    auto inTurn = queue_;
    std::ranges::stable_sort(inTurn, {}, [](auto& item) { return item->turn(); });
    isAnyWaiting_ = false;
    for (auto& item : inTurn)
        if (item && checkCondition(*item)) return item;
    constexpr float longestSearch = 5; // seconds, until events and tournaments know what there is
    auto lobby = S::di<ILobbyCycleController>();
    if (isAnyWaiting_ || (lobby && lobby->idleTime() >= longestSearch))
        Visit::instance()->noteWaiting(isAnyWaiting_);
    return {};
}

bool LobbyIdleScenario::opensUnasked() const {
    return popupMode_ != PopupMode::noPopups && Visit::instance()->hasWindows();
}

bool LobbyIdleScenario::checkCondition(IScenarioItem& item) {
    bool wantsToRun = false;
    guarded([&] { wantsToRun = item.checkCondition(); });
    if (!wantsToRun || !item.isPopupScenario()) return wantsToRun;
    if (!opensUnasked()) return false;
    auto lobby = S::di<ILobbyCycleController>();
    auto rest = Visit::instance()->restBefore(item.turn());
    if (!rest || (*rest > 0 && (!lobby || lobby->idleTime() < *rest))) {
        isAnyWaiting_ |= Visit::isForPlayer(item.turn());
        return false;
    }
    if (popupMode_ == PopupMode::allPopups) return true;
    return runPopupScenario_ && lobby && lobby->idleTime() >= float(minIdleTime_);
}

}
