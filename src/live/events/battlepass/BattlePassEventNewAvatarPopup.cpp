#include "live/events/battlepass/BattlePassEventNewAvatarPopup.h"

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
    newAvatarApply.on();
    return true;
}

}
