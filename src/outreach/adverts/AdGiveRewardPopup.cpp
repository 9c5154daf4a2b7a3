/*
 * Ends the offer from the popup's side: giveReward removes the icon that AdLobbyScenarioItem put
 * in the lobby, then closes the window.
 */
#include "outreach/adverts/AdGiveRewardPopup.h"

#include "core/registry/SceneComponentProvider.h"
#include "lobby/panels/LobbyIconContainerManager.h"
#include "outreach/adverts/AdLobbyScenarioItem.h"

namespace game {

DESCRIBE(AdGiveRewardPopup) {
    d.base<VexelUIPopup>();
    d.call("GiveReward", &AdGiveRewardPopup::giveReward);
}

void AdGiveRewardPopup::giveReward() {
    if (auto icons = S::di<LobbyIconContainerManager>()) icons->removeIcon(AdLobbyScenarioItem::ad);
    onCloseButton();
}

}
