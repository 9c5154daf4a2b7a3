/*
 * Ties a lobby icon to one event and keeps the progress that the player saw last in a store of its
 * own. inject() has to come first: it subscribes to the event, opens the store and brings the icon
 * into the event's present state. Later, onEnable() compares stored and current progress and puts
 * the growth of the bar into the lobby's queue. While that step runs, finishScenario_ holds the
 * queue's callback, which is handed back at the end of the animation or when the icon is disabled
 * or destroyed.
 */
#include "live/events/framework/BaseSinglePlayerEventIcon.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "lobby/panels/LobbyIconContainerManager.h"
#include "lobby/scenarios/LobbyIdleScenario.h"

namespace game {

static constexpr std::string_view lastProgressKey = "lastProgress";

DESCRIBE(BaseSinglePlayerEventIcon) {
    d.base<BaseLobbyIcon>();
    d.field("progressBarController", &BaseSinglePlayerEventIcon::progressBarController);
}

void BaseSinglePlayerEventIcon::inject(Ref<BaseSinglePlayerEvent> event) {
    singleEvent_ = event;
    listen(event->onActivate, {this, &BaseSinglePlayerEventIcon::onActivate});
    listen(event->onDeactivate, {this, &BaseSinglePlayerEventIcon::onDeactivate});
    listen(event->somethingChangedEvent, {this, &BaseSinglePlayerEventIcon::onSomethingChanged});
    // The store is named after the event, so two events don't mix their progress. It must exist
    // before the calls below, as onDeactivateEvent() clears it.
    iconData_ = std::make_unique<PersistentJsonData>(D::i<IPersistentPrefs>(), event->name() + "IconData");
    if (progressBarController) {
        progressBarController->setMaxValue(event->maxProgress());
        // The bar starts from the stored value and not from the event's, so that onEnable() still
        // has a difference to animate.
        progressBarController->setCurrentAbsoluteValue(iconData_->get<int>(lastProgressKey));
    }
    auto icons = S::di<LobbyIconContainerManager>();
    if (!icons || !icons->addIconInstance(event->name(), this))
        DebugConsole::log(event->name(), "There is not enough space in the icon manager for me.",
                          LogType::Error);
    // The handlers above hear only later changes, so the state that the event already has is
    // applied by hand.
    if (event->isReallyActivated())
        onActivateEvent();
    else
        onDeactivateEvent();
}

void BaseSinglePlayerEventIcon::onActivateEvent() {
    init({singleEvent_.get(), &BaseSinglePlayerEvent::showProgressExternal}, eventTimer());
    show();
    onSomethingChanged();
}

// Not as long as it is empty.
void BaseSinglePlayerEventIcon::showBar() {
    if (progressBarController) progressBarController->node()->setActive(singleEvent_->levelsProgress() > 0);
}

// What is over goes, also when its last word has yet to come.
void BaseSinglePlayerEventIcon::onSomethingChanged() {
    showBar();
    updateView();
    if (singleEvent_->isFinished() && !singleEvent_->timer()->isActive()) hide();
}

void BaseSinglePlayerEventIcon::onDeactivateEvent() {
    // Otherwise the next run would begin its bar from the progress of this one.
    iconData_->clear();
    hide();
}

// What was shown once isn't shown again, also if the player leaves meanwhile.
void BaseSinglePlayerEventIcon::onEnable() {
    if (!singleEvent_ || !singleEvent_->isReallyActivated() || finishScenario_) return;
    // Progress below zero counts as 0. With 3 stored and 5 reached, the bar will grow from 3 to 5;
    // with 5 and 5 nothing is queued.
    int old = iconData_->get<int>(lastProgressKey), now = std::max(0, singleEvent_->levelsProgress());
    auto queue = S::di<LobbyIdleScenario>();
    if (old == now || !queue) return;
    iconData_->set(lastProgressKey, now);
    queue->addIdle(
        [self = Ref(this), old](Action<> done) {
            // The step may get its turn much later. If the icon is gone or hidden by then, it
            // gives the turn back at once.
            if (!self || !self->node()->isActiveInTree()) return done();
            // Kept before the steplet starts, so that finishScenario() has it however the
            // animation ends. While it is set, onEnable() queues nothing more.
            self->finishScenario_ = std::move(done);
            self->startSteplet(self->showProgress(old));
        },
        true);
}

Steplet BaseSinglePlayerEventIcon::showProgress(int oldProgress) {
    showBar();
    // A derived class can put its own animation here; the queue goes on only when that has ended.
    co_yield progressChanged(oldProgress);
    finishScenario();
    updateView();
}

Steplet BaseSinglePlayerEventIcon::progressChanged(int oldProgress) {
    if (!progressBarController) co_return;
    progressBarController->animateInAbsoluteValues(oldProgress, std::max(0, singleEvent_->levelsProgress()));
    // The animation runs by itself, so this waits for its length to hold the queue until the bar
    // stands still.
    co_yield Seconds{progressBarController->animationTime};
}

void BaseSinglePlayerEventIcon::finishScenario() {
    // The member is emptied before the call, so the callback runs once even if it leads back here
    // through onDisable().
    if (finishScenario_) std::exchange(finishScenario_, {})();
}

void BaseSinglePlayerEventIcon::onDisable() { finishScenario(); }

void BaseSinglePlayerEventIcon::onDestroy() {
    finishScenario();
    BaseLobbyIcon::onDestroy();
}

}
