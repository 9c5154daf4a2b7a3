/*
 * Shows the events found under the manager's node and sends "event" commands for the chosen one.
 * Choosing an event moves the progress subscription to it and lists its levels; if none are in the
 * catalogue yet, their bundle is unpacked in a steplet and the list is filled afterwards.
 * currentEvent_ is shared by the progress label, the buttons and that steplet, so a change of
 * choice has to go through onEventChanged().
 */
#include "tools/debug/live/DebugToolForSinglePlayerEvents.h"

#include "app/bundles/EventLevels.h"
#include "core/ports/Toast.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "data/entities/AbstractGEManager.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "live/events/framework/SinglePlayerEventWithLevelsPack.h"
#include "models/catalogue/LvlModel.h"
#include "tools/debug/ToolHand.h"

namespace game {

DESCRIBE(DebugToolForSinglePlayerEvents) {
    using T = DebugToolForSinglePlayerEvents;
    d.base<DebugSceneDependedTool>();
    d.field("eventList", &T::eventList);
    d.field("levelsList", &T::levelsList);
    d.field("timeList", &T::timeList);
    d.field("progressText", &T::progressText);
    d.field("progress", &T::progress);
    d.call("OnSetProgressButtonClick", &T::onSetProgressButtonClick);
    d.call("StartSelectedEvent", &T::startSelectedEvent);
    d.call("StopSelectedEvent", &T::stopSelectedEvent);
    d.call("RunSelectedLevel", &T::runSelectedLevel);
}

void DebugToolForSinglePlayerEvents::init() {
    DebugSceneDependedTool::init();
    progress->setText("0");
    updateEventList();
    // The value is set before onChange has this listener, so onEventChanged() is called by hand
    // below for the first choice.
    if (!events_.empty()) eventList->setValue(0);
    onEventChanged(eventList->value());
    eventList->onChange.add({this, &DebugToolForSinglePlayerEvents::onEventChanged});
    timeList->options.assign(eventIntervals.begin(), eventIntervals.end());
    // The position of the text in the options is the value to choose: "1 hour" is the fifth entry,
    // so 4.
    timeList->setValue(int(std::ranges::find(timeList->options, "1 hour") - timeList->options.begin()));
}

void DebugToolForSinglePlayerEvents::onDestroy() {
    DebugSceneDependedTool::onDestroy();
    followNobody();
}

void DebugToolForSinglePlayerEvents::followNobody() {
    // The exchange empties currentEvent_ before unsubscribing, so a second call finds nothing to
    // remove. init() and onEventChanged() rely on this when no event was chosen.
    if (auto event = std::exchange(currentEvent_, {}))
        event->onValueChanged().remove({this, &DebugToolForSinglePlayerEvents::onProgressChanged});
}

void DebugToolForSinglePlayerEvents::updateEventList() {
    auto manager = D::i<SinglePlayerEventManager>();
    if (!manager) return;
    // Inactive events are taken too. The options are pushed in the order of events_, because
    // onEventChanged() uses the list's index to look up the event.
    events_ = manager->node()->allInChildren<BaseSinglePlayerEvent>(Inactive::Include);
    eventList->options.clear();
    for (auto& event : events_) {
        eventList->options.push_back(event->name());
        // An event the manager already knows is not initialised again; others are initialised
        // first and then added to it.
        if (manager->getEventByName(event->name())) continue;
        event->init();
        manager->addEvent(event);
    }
}

void DebugToolForSinglePlayerEvents::onEventChanged(int index) {
    // The old event has to be let go while currentEvent_ still points to it, or its subscription
    // would stay behind.
    followNobody();
    levelsList->options.clear();
    levelsList->setValue(-1);
    // With no events the index can be -1. The lists are already cleared by then and currentEvent_
    // stays null, which the buttons check.
    if (index < 0 || index >= int(events_.size())) return;
    currentEvent_ = events_[size_t(index)];
    currentEvent_->onValueChanged().add({this, &DebugToolForSinglePlayerEvents::onProgressChanged});
    // The label would otherwise show the previous event until this one's progress next changes.
    onProgressChanged();
    auto withLevels = currentEvent_.as<SinglePlayerEventWithLevelsPack>();
    if (!withLevels) return;
    listLevels();
    // Levels that are already in the catalogue need no unpacking.
    if (!levelsList->options.empty()) return;
    Toast::log("Запустилась распаковка уровней эвента " + currentEvent_->name() + ".",
               Toast::LogLevel::Warning, 4);
    std::string bundle = withLevels->levels.assetBundleName;
    // An event whose pack names no bundle uses its own name as the bundle's. The steplet runs on
    // the immortal runner rather than on this tool, so it can outlast it.
    StepletRunner::immortalInstance()->runSteplet(
        unpackLevels(this, bundle.empty() ? currentEvent_->name() : bundle));
}

// Also when its tab closes meanwhile.
Steplet DebugToolForSinglePlayerEvents::unpackLevels(Ref<DebugToolForSinglePlayerEvents> tool,
                                                     std::string bundle) {
    // Remembers the choice from before the wait. If the tool is gone or another event was chosen
    // meanwhile, the levels are not listed, as they would land under the wrong event.
    auto wanted = tool->currentEvent_;
    co_yield EventLevels::unpack(bundle);
    if (tool && wanted == tool->currentEvent_) tool->listLevels();
}

void DebugToolForSinglePlayerEvents::listLevels() {
    levelsList->options.clear();
    // The slash belongs to the prefix: for an event "Race", "Race/1" is listed and "Race2/1" is
    // not.
    for (auto& level : D::i<AbstractGEManager>()->getModelManager()->getModels<LvlModel>())
        if (level->name().starts_with(currentEvent_->name() + "/"))
            levelsList->options.push_back(level->name());
    if (!levelsList->options.empty()) levelsList->setValue(0);
}

void DebugToolForSinglePlayerEvents::onProgressChanged() {
    // An event that is not really activated shows 0 as its maximum, for example "3/0".
    if (progressText && currentEvent_)
        progressText->text =
            Text::format("{0}/{1}", currentEvent_->levelsProgress(),
                         currentEvent_->isReallyActivated() ? currentEvent_->maxProgress() : 0);
}

void DebugToolForSinglePlayerEvents::onSetProgressButtonClick() {
    // Only a whole number is sent; the field's initial "0" counts as one.
    auto done = Text::parse<int>(progress->text());
    if (done && currentEvent_)
        ToolHand::doActs(Text::format("event {0} at {1}", currentEvent_->name(), *done));
}

void DebugToolForSinglePlayerEvents::startSelectedEvent() {
    // The interval goes in just as it is listed, for example "event Race 1 hour" for an event
    // named Race.
    if (currentEvent_) ToolHand::doActs("event " + currentEvent_->name() + " " + timeList->chosen());
}

void DebugToolForSinglePlayerEvents::stopSelectedEvent() {
    if (currentEvent_) ToolHand::doActs("event " + currentEvent_->name() + " off");
}

void DebugToolForSinglePlayerEvents::runSelectedLevel() {
    if (!levelsList->chosen().empty()) ToolHand::doActs("targets " + levelsList->chosen());
}

}
