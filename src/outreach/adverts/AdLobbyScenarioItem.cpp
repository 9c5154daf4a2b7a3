/*
 * Adds the film's icon to the lobby when its validator agrees.
 */
#include "outreach/adverts/AdLobbyScenarioItem.h"

#include "core/registry/SceneComponentProvider.h"
#include "lobby/panels/LobbyIconContainerManager.h"

namespace game {

DESCRIBE(AdLobbyScenarioItem) {
    d.base<AbstractScenarioItem>();
    d.field("link", &AdLobbyScenarioItem::link);
    d.field("validatableSceneNodes", &AdLobbyScenarioItem::validatableSceneNodes);
}

void AdLobbyScenarioItem::execute() {
    auto icons = S::di<LobbyIconContainerManager>();
    // isValid is asked only after a fresh validate. The item finishes even without an icon.
    validatableSceneNodes->validate();
    if (icons && validatableSceneNodes->isValid()) icons->addIcon(ad, link);
    finishExecute();
}

}
