#include "lobby/scenarios/LobbyIdleScenario.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/ports/ILobbyCycleController.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/parameters/GameParameters.h"
#include "engine/base/Text.h"
#include "engine/scene/Time.h"
#include "lobby/ports/ILobbyStory.h"
#include "lobby/scenarios/BaseLobbyStartScenario.h"
#include "lobby/scenarios/ScenarioRun.h"
#include "lobby/scenarios/Visit.h"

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

Steplet LobbyIdleScenario::work() {
    bool isQuiet = false;
    while (true) {
        while (queue_.empty()) co_yield nullptr;
        if (!isQuiet) co_yield waitForQuiet();
        isQuiet = false;
        auto item = next();
        if (!item) continue;
        if (item->isPopupScenario()) {
            runPopupScenario_ = false;
            Visit::instance()->countWindow();
        }
        running_ = item;
        ScenarioRun run(item);
        bool isDone = !run.keepWaiting();
        co_yield run;
        running_ = {};
        if (item && !item->isRemovable() && !run.hasFailed()) continue;
        std::erase(queue_, item);
        co_yield nullptr;
        isQuiet = isDone && !isBusy(); // the player has seen nothing of it
    }
}

bool LobbyIdleScenario::isBusy() {
    auto lobby = S::di<ILobbyCycleController>();
    return lobby && lobby->isSomethingHappening();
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
    for (auto& item : inTurn)
        if (item && checkCondition(*item)) return item;
    return {};
}

bool LobbyIdleScenario::opensUnasked() const {
    return popupMode_ != PopupMode::noPopups && Visit::instance()->hasWindows();
}

bool LobbyIdleScenario::checkCondition(IScenarioItem& item) {
    bool wantsToRun = false;
    guarded([&] { wantsToRun = item.checkCondition(); });
    if (!wantsToRun || !item.isPopupScenario()) return wantsToRun;
    auto visit = Visit::instance();
    if (!opensUnasked() || !visit->windowsLeft() ||
        (!visit->isAllowed() && ILobbyStory::instance()->isDayEnding()))
        return false;
    auto lobby = S::di<ILobbyCycleController>();
    if (visit->needsComfort() &&
        (item.turn() != LobbyTurn::Offer || !lobby || lobby->idleTime() < Visit::pauseAfterLoss))
        return false;
    if (popupMode_ == PopupMode::allPopups) return true;
    return runPopupScenario_ && lobby && lobby->idleTime() >= float(minIdleTime_);
}

}
