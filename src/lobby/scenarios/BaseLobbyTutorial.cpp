#include "lobby/scenarios/BaseLobbyTutorial.h"

#include "core/registry/ComponentProvider.h"
#include "data/prefs/PersistentPrefsManager.h"

namespace game {

DESCRIBE(BaseLobbyTutorial) { d.base<AbstractLobbyTutorial>(); }

bool BaseLobbyTutorial::isTutorialCompleted() const {
    return !D::i<PersistentPrefsManager>()->get(completedPref).empty();
}

void BaseLobbyTutorial::markTutorialAsCompleted(bool isCompleted) {
    D::i<PersistentPrefsManager>()->set(completedPref, isCompleted ? "1" : "");
}

}
