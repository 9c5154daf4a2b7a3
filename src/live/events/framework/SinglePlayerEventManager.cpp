#include "live/events/framework/SinglePlayerEventManager.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/log/DebugConsole.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/ports/Reminders.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/registry/Subclasses.h"
#include "core/steplets/AppStateListener.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/entities/Player.h"
#include "data/prefs/PersistentPrefModel.h"
#include "data/userdata/DelayedChanges.h"
#include "engine/assets/Assets.h"
#include "engine/scene/SceneNode.h"
#include "live/events/framework/SinglePlayerEventWithLevelsPack.h"
#include "lobby/scenarios/LobbyIdleScenario.h"
#include "lobby/scenarios/Visit.h"

namespace game {

static constexpr std::string_view eventsFolder = "live/";

DESCRIBE(SinglePlayerEventManager) { d.base<Scriptlet>(); }
DESCRIBE(RuxaSinglePlayerEventManager) { d.base<SinglePlayerEventManager>(); }

auto SinglePlayerEventManager::getEventByName(const std::string& name) const -> EventRef {
    auto found = std::ranges::find(events_, name, [](auto& event) { return event->name(); });
    return found == events_.end() ? EventRef() : *found;
}

void SinglePlayerEventManager::addEvent(const EventRef& event) {
    if (std::ranges::find(events_, event) != events_.end()) return;
    events_.push_back(event);
    event->readyToDeactivate.add({this, &SinglePlayerEventManager::tryDeactivateEvent});
}

// One that can't be made stays away; the others go on.
void SinglePlayerEventManager::makeEvents() {
    for (auto& path : Assets::builtIn()->paths()) {
        if (!path.starts_with(eventsFolder) || path.find('/', eventsFolder.size()) != path.npos) continue;
        guarded([&] {
            auto blueprint = Assets::load<SceneNode>(path);
            if (!blueprint || !blueprint->get<BaseSinglePlayerEvent>()) return;
            addEvent(instantiate(blueprint, node())->get<BaseSinglePlayerEvent>());
        });
    }
}

void SinglePlayerEventManager::makeGroups() {
    auto byPlace = events_;
    std::ranges::stable_sort(byPlace, {}, [](auto& event) { return event->placeInGroup; });
    for (auto& event : byPlace) {
        auto name = event->group.empty() ? event->name() : event->group;
        auto group = std::ranges::find(groups_, name, [](auto& one) { return one->groupPrefPrefix; });
        if (group == groups_.end())
            group = groups_.insert(groups_.end(), std::make_unique<BaseSinglePlayerEventGroup>(name));
        (*group)->events.push_back(event);
        event->eventGroup = group->get();
    }
}

Steplet SinglePlayerEventManager::start() {
    auto prefs = D::i<IPersistentPrefs>();
    while (!prefs || !prefs->isReady()) {
        co_yield nullptr;
        prefs = D::i<IPersistentPrefs>();
    }
    makeEvents();
    calendar_ = std::make_unique<SinglePlayerEventsCalendar>();
    extensions_ = Subclasses<SinglePlayerManagerExtension>::make();
    for (auto& extension : extensions_) guarded([&] { extension->init(*this, *calendar_); });
    makeGroups();
    for (auto& event : events_) guarded([&] { event->init(); });
    co_yield nullptr; // the player looks at the island meanwhile, and a frame has room for one half of this
    ComponentProvider::registerComponent<SinglePlayerEventManager>(this);
    ComponentProvider::registerComponent<IEventLevels>(this);
    ComponentProvider::registerComponent<ILevelTime>(this);
    listen(SceneLoaderManager::instance()->sceneLoaded, {this, &SinglePlayerEventManager::onSceneLoaded});
    listen(DateTimeProvider::onDateTimeChanged, {this, &SinglePlayerEventManager::followClock});
    listen(Player::data()->changesReceived, {this, &SinglePlayerEventManager::followOtherDevices});
    if (auto program = D::i<AppStateListener>())
        listen(program->onApplicationPauseEvent, {this, &SinglePlayerEventManager::onPaused});
    onSceneLoaded();
}

void SinglePlayerEventManager::followOtherDevices(const UDModifications& changes) {
    std::set<std::string> prefs;
    for (auto& change : changes)
        if (change->modelType == &Type::of<PersistentPrefModel>()) prefs.insert(change->model_name_id);
    for (auto& extension : extensions_) extension->followOtherDevices(prefs);
    auto changed = events_;
    std::erase_if(changed, [&](auto& event) { return !prefs.contains(event->progressPref()); });
    if (changed.empty()) return;
    for (auto& event : changed) guarded([&] { event->followOtherDevices(); });
    if (BaseSinglePlayerEvent::isOnIsland()) beginWhatIsDue();
}

void SinglePlayerEventManager::onSceneLoaded() {
    if (!BaseSinglePlayerEvent::isOnIsland()) return;
    followClock();
    activationPass();
    for (auto& event : std::vector(events_)) guarded([&] { event->onSceneChanged(); });
    auto isAnythingNew = [this] { return calendar_->getActiveEvents(DateTimeProvider::now()) != seen_; };
    if (auto queue = S::di<LobbyIdleScenario>()) // who just looks at the island has golden hours, too
        queue->addIdle(std::make_shared<SimpleScenarioItem>(
            isAnythingNew, Action<>{this, &SinglePlayerEventManager::beginWhatIsDue}, false, false));
}

// Golden hours may have begun meanwhile, and are short.
void SinglePlayerEventManager::onPaused(bool isPaused) {
    if (!isPaused && BaseSinglePlayerEvent::isOnIsland() && !SceneLoaderManager::instance()->isLoading())
        beginWhatIsDue();
}

void SinglePlayerEventManager::followClock() {
    for (auto& event : events_)
        if (event->isActive()) guarded([&] { event->followClock(); });
}

void SinglePlayerEventManager::followCalendar() {
    for (auto& event : events_) {
        auto& run = event->run();
        if (run.isOver() || !run.isOfCalendar || run.from > DateTimeProvider::now()) continue;
        auto window = calendar_->getWindowOfRun(event->name(), run.from);
        if (window && window->end != run.until) event->moveEnd(window->end);
    }
}

void SinglePlayerEventManager::activationPass() {
    seen_ = calendar_->getActiveEvents(DateTimeProvider::now());
    guarded([&] { followCalendar(); });
    for (auto& event :
         std::vector(events_)) // those that ran when the game was closed, or began on another device
        if (!event->run().isOver() && event->isReadyToActivate()) event->activate(event->run().until);
    for (auto& extension : extensions_) guarded([&] { extension->tryActivateEvents(); });
    saveEndDates();
    planReminders();
}

// Of the next run of each event that this player will have.
void SinglePlayerEventManager::planReminders() const {
    auto now = DateTimeProvider::now();
    for (auto& event : events_)
        for (auto& reminder : event->pushNotifications) {
            auto window = calendar_->getNearestWindowForEvent(event->name(), now);
            if (!window) continue;
            auto from = reminder.delay < 0 ? window->end : window->start;
            auto seconds = [&](DateTime moment) {
                return std::chrono::duration_cast<std::chrono::seconds>(moment - now).count();
            };
            if (event->whyIsNotReadyLog().empty() && event->whyNoneBegins().empty())
                Reminders::plan(reminder.name, seconds(from) + reminder.delay, seconds(window->end));
            else
                Reminders::cancel(reminder.name);
        }
}

// For a game that doesn't know runs.
void SinglePlayerEventManager::saveEndDates() const {
    JSONClass dates;
    for (auto& event : events_)
        if (!event->run().isOver()) dates.add(event->name(), toText(event->run().until));
    auto prefs = D::i<IPersistentPrefs>();
    if (prefs->getString(EventRun::endDatesPref, "{}") != dates.toString())
        prefs->setString(EventRun::endDatesPref, dates.toString());
}

// Once, and only when it isn't for new players' sake.
void SinglePlayerEventManager::tellWhyNot(const BaseSinglePlayerEvent& event) {
    if (Player::level() <= event.levelShowFrom || !told_.insert(event.name()).second) return;
    auto reasons = event.whyIsNotReadyLog();
    DebugConsole::log(event.name(), reasons.empty() ? "It isn't ready." : Text::join(reasons, " "),
                      LogType::Warning);
}

void SinglePlayerEventManager::tryActivateEvent(const EventRef& event, DateTime end,
                                                std::optional<DateTime> begin) {
    if (event->isActive()) return;
    if (!event->isReadyToActivate()) return tellWhyNot(*event);
    event->activate(end, begin);
}

// Its end is one change, whoever has to remember it. Another one may take its place.
void SinglePlayerEventManager::tryDeactivateEvent(EventRef event) {
    if (!event || !event->isActive()) return;
    Lock together = D::i<DelayedChanges>() ? D::i<DelayedChanges>()->lock() : Lock();
    if (event->deactivate() && BaseSinglePlayerEvent::isOnIsland()) beginWhatIsDue();
}

// While the island goes on.
void SinglePlayerEventManager::beginWhatIsDue() {
    auto idle = events_;
    std::erase_if(idle, [](auto& one) { return one->isActive(); });
    activationPass();
    for (auto& one : idle) one->onSceneChanged(); // does nothing for those that stay idle
}

auto SinglePlayerEventManager::eventWithLevels() const -> EventRef {
    auto found = std::ranges::find_if(events_, [](auto& event) {
        auto own = event.template as<SinglePlayerEventWithLevelsPack>();
        return own && own->levelToPlay();
    });
    return found == events_.end() ? EventRef() : *found;
}

bool SinglePlayerEventManager::hasRunOut(const LvlModel& level) const {
    return std::ranges::any_of(events_, [&](auto& event) {
        auto own = event.template as<SinglePlayerEventWithLevelsPack>();
        return own && own->isTargetLevel(level) && !own->canBeWon(level);
    });
}

void SinglePlayerEventManager::goThere() {
    if (auto event = eventWithLevels()) event->showProgressExternal();
}

bool SinglePlayerEventManager::debugActivateEvent(const EventRef& event, DateTime end) {
    constexpr int all = 1000;
    Visit::instance()->allow(all);
    if (event->isActive()) return true;
    event->activate(end);
    if (!event->isActive()) return false;
    event->onSceneChanged();
    return true;
}

bool SinglePlayerEventManager::debugDeactivateEvent(const EventRef& event) {
    tryDeactivateEvent(event);
    return event->isActive();
}

auto RuxaSinglePlayerEventManager::activeEvents() const -> std::vector<EventRef> {
    auto active = events();
    std::erase_if(active, [](auto& event) { return !event->isActive(); });
    return active;
}

auto RuxaSinglePlayerEventManager::activeNotFinishedEvents() const -> std::vector<EventRef> {
    auto active = activeEvents();
    std::erase_if(active, [](auto& event) { return event->isFinished(); });
    return active;
}

}
