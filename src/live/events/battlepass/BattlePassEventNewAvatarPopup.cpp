/*
 * Makes the event's isoAliveName the player's current avatar when the play button is pressed, then
 * switches on the objects that mark it as worn.
 */
#include "live/events/battlepass/BattlePassEventNewAvatarPopup.h"

#include "core/registry/ComponentProvider.h"
#include "lobby/avatars/UserAvatarContainer.h"

namespace game {

DESCRIBE(BattlePassEventNewAvatarPopup) {
    d.base<SinglePlayerEventStartPopup>();
    d.field("newAvatarApply", &BattlePassEventNewAvatarPopup::newAvatarApply);
}

void BattlePassEventNewAvatarPopup::objectiveInit(const PopupArguments& arguments) {
    SinglePlayerEventStartPopup::objectiveInit(arguments);
    battlePass_ = singleEvent().as<RuxaBattlePassEvent>();
}

bool BattlePassEventNewAvatarPopup::onPlayButtonClicked() {
    auto avatars = D::i<UserAvatarContainer>();
    // Without avatars or event nothing is switched on. The base's handler is not called in either
    // case.
    if (!avatars || !battlePass_) return false;
    avatars->setCurrentAvatarName(battlePass_->isoAliveName());
    newAvatarApply.on();
    return true;
}

}
