#include "live/events/puzzle/PuzzleEventLobbyIcon.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "lobby/scenarios/LobbyIdleScenario.h"

namespace game {

DESCRIBE(PuzzleEventLobbyIcon) {
    d.base<BaseSinglePlayerEventIcon>();
    d.field("targetShowTimes", &PuzzleEventLobbyIcon::targetShowTimes);
}

// One of the windows that nobody asked for, so it waits for its turn.
void PuzzleEventLobbyIcon::onStart() {
    auto prefs = D::i<IPersistentPrefs>();
    int times = std::max(0, prefs->getInt(showTimeKey, 0)) + 1;
    if (times <= targetShowTimes + 1) prefs->setInt(showTimeKey, times);
    auto queue = S::di<LobbyIdleScenario>();
    if (times < targetShowTimes || prefs->getInt(popupOpenedKey, 0) == 1 || !queue) return;
    auto isDue = [self = Ref(this)] {
        return self && self->isActive() && D::i<IPersistentPrefs>()->getInt(popupOpenedKey, 0) != 1;
    };
    Action<Action<>> open = {this, [this](Action<> done) {
                                 D::i<IPersistentPrefs>()->setInt(popupOpenedKey, 1);
                                 singleEvent()->openEventPopup(singleEvent()->mainPopupName, std::move(done));
                             }};
    queue->addIdle(std::make_shared<AsyncScenarioItem>(isDue, std::move(open), true, true));
}

void PuzzleEventLobbyIcon::onButtonClick() {
    D::i<IPersistentPrefs>()->setInt(popupOpenedKey, 1);
    BaseSinglePlayerEventIcon::onButtonClick();
}

}
