/*
 * Shows the player the whole chart before the hint: it jumps to the last stop, glides back to the
 * harbour and then starts the base's tutorial.
 */
#include "live/events/battlepass/BattlePassEventTutorial1.h"

#include "core/registry/ComponentProvider.h"
#include "live/events/battlepass/BattlePassEventMainPopup.h"

namespace game {

DESCRIBE(BattlePassEventTutorial1) {
    d.base<ClickableSceneNodeTutorial>();
    d.field("beforeScroll", &BattlePassEventTutorial1::beforeScroll);
    d.field("time", &BattlePassEventTutorial1::time);
    d.field("afterScroll", &BattlePassEventTutorial1::afterScroll);
}

void BattlePassEventTutorial1::startTutorial() {
    node()->setActive(true);
    startSteplet(lookAround());
}

Steplet BattlePassEventTutorial1::lookAround() {
    if (auto chart = node()->inParents<BattlePassEventMainPopup>()) {
        Lock screen = D::i<IUILocker>() ? D::i<IUILocker>()->lockGui() : Lock();
        // Hides the hint during the ride; node() itself stays active.
        for (auto& child : node()->children()) child->setActive(false);
        // With 31 containers this is stop 30.
        chart->focusOn(int(chart->rewardContainers().size()) - 1, 0);
        co_yield RealSeconds{beforeScroll};
        chart->focusOn(0, time);
        co_yield RealSeconds{double(time) + afterScroll};
        for (auto& child : node()->children()) child->setActive(true);
    }
    // The lock ended with the block above, so the player can click again. Outside a chart the
    // tutorial starts at once.
    ClickableSceneNodeTutorial::startTutorial();
}

}
