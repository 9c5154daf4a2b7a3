/*
 * Shows in the lobby how much the last won level brought. Enabling the icon takes the amount out
 * of the event and queues an idle scenario, which runs showCollected and is ended by a separate
 * delayed call.
 */
#include "live/events/collect/CollectEventLobbyIcon.h"

#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "engine/motion/Tween.h"
#include "live/events/collect/CollectSinglePlayerEvent.h"
#include "lobby/scenarios/LobbyIdleScenario.h"

namespace game {

static constexpr double shownFor = 1.6; // seconds

DESCRIBE(CollectEventLobbyIcon) {
    d.base<BaseSinglePlayerEventIcon>();
    d.field("collectedText", &CollectEventLobbyIcon::collectedText);
}

void CollectEventLobbyIcon::onEnable() {
    BaseSinglePlayerEventIcon::onEnable();
    auto stall = singleEvent().as<CollectSinglePlayerEvent>();
    auto queue = S::di<LobbyIdleScenario>();
    // The exchange leaves 0 behind, so enabling the icon again doesn't show the amount twice;
    // without a queue it is kept for later.
    int amount = stall && queue ? std::exchange(stall->collectedInLastLevel, 0) : 0;
    if (amount <= 0) return;
    queue->addIdle(
        [self = Ref(this), amount](Action<> done) {
            if (!self || !self->node()->isActiveInTree()) return done();
            self->startSteplet(self->showCollected(amount));
            StepletRunner::instance()->delayedCall(done, shownFor); // also when the icon goes meanwhile
        },
        true);
}

Steplet CollectEventLobbyIcon::showCollected(int amount) {
    constexpr double fading = 0.4;
    auto text = collectedText->node();
    collectedText->text = "+" + Text::toText(amount);
    text->setActive(true);
    float ground = text->localPosition().y;
    Tween::scale(text, 1, 0.3).from(0.3f).ease(Ease::OutBack);
    Tween::moveLocalY(text, ground + 34, shownFor).ease(Ease::OutQuad);
    // Waits 1.6 - 0.4 = 1.2 seconds and then fades for 0.4, so the fade ends together with the
    // rise.
    co_yield Seconds{shownFor - fading};
    Tween::alpha(text, 0, fading).from(1);
    co_yield Seconds{fading};
    text->setActive(false);
    // Otherwise the next showing would begin 34 higher.
    text->setLocalPosition({text->localPosition().x, ground, 0});
}

}
