/*
 * Gives a collecting event its own first run, talks, queue at the bar and statistics. The tutorial
 * flag firstStart links the steps: startNewEvent() reads it to decide whether the lesson is set
 * up, and showStart() sets it later, so the flag must still be unset when a player's first run
 * begins.
 */
#include "live/events/bar/JuiceBar.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/Player.h"
#include "engine/base/Random.h"
#include "lobby/life/IslandCast.h"
#include "lobby/scenarios/LobbyIdleScenario.h"

namespace game {

DESCRIBE(JuiceBar) {
    d.base<CollectSinglePlayerEvent>();
    d.field("idle", &JuiceBar::idle);
}

static constexpr const char* lessonOrder = "30!r";

// Who has never been here finds enough for the first guest, and a juice for nobody yet.
bool JuiceBar::startNewEvent() {
    if (!CollectSinglePlayerEvent::startNewEvent()) return false;
    if (isTutorialShowed(firstStart)) return true;
    giveOrder(lessonOrder);
    for (auto& view : {findByLetter('r')->view, hintElement().view}) {
        auto element = find(view);
        // Never less than the amount asked for: with an amount of 4 the player has at least 4.
        element->collected = element->amount + Random::shared().range(0, element->amount);
    }
    return true;
}

// Who hasn't heard the first talk yet hears it next time.
void JuiceBar::showStart(Action<> done) {
    const char* talk = isTutorialShowed(firstStart) ? nextStart : firstStart;
    // isTold is fixed when the callback is built, before the talk ends, so who is present at its
    // beginning decides. The start is marked as shown in either case.
    IslandCast::tell(talk, {this, [this, done, isTold = IslandCast::areAllHereFor(talk)] {
                                if (isTold) setTutorialShowedValue(firstStart, true);
                                markStartShown();
                                openEventPopup(mainPopupName, done);
                            }});
}

void JuiceBar::showEnd(Action<> done) {
    IslandCast::tell(levelsProgress() == maxProgress() ? endSuccess : endFail, std::move(done));
}

void JuiceBar::showProgress(Action<> done) {
    // Nothing joins the queue if the idle item or the lobby scenario is absent; the progress is
    // shown all the same.
    if (auto queue = S::di<LobbyIdleScenario>(); idle && queue)
        queue->addIdle(Ref<AbstractScenarioItem>(idle));
    CollectSinglePlayerEvent::showProgress(std::move(done));
}

void JuiceBar::debugSetProgress(int progress) {
    for (auto& element : collectedData()) find(element.view)->collected = progress;
    saveEventProgress();
}

void JuiceBar::analyticsStartNewEvent(SinglePlayerEventStarted& event) const {
    event.startLevel = Player::level();
}
void JuiceBar::analyticsDeactivate(SinglePlayerEventStopped& event) const {
    // Progress is counted in orders here, so it serves as their number.
    event.completedOrders = levelsProgress();
    event.endLevel = Player::level();
}

}
