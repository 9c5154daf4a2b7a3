/*
 * Closes the reward popup when GiveReward is called, first removing the advert icon from the lobby
 * if the scene has an icon container.
 */
#include "telemetry/adverts/AdGiveRewardPopup.h"

#include "core/registry/SceneComponentProvider.h"
#include "lobby/flow/panels/LobbyIconContainerManager.h"
#include "telemetry/adverts/AdLobbyScenarioItem.h"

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
