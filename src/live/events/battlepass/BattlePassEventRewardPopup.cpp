#include "live/events/battlepass/BattlePassEventRewardPopup.h"

namespace game {

DESCRIBE(BattlePassEventRewardPopup) {
    d.base<SinglePlayerEventStartPopup>();
    d.field("finalReward", &BattlePassEventRewardPopup::finalReward);
    d.field("goods", &BattlePassEventRewardPopup::goods);
    d.field("place", &BattlePassEventRewardPopup::place);
}

void BattlePassEventRewardPopup::objectiveInit(const PopupArguments& arguments) {
    SinglePlayerEventStartPopup::objectiveInit(arguments);
    auto voyage = singleEvent().as<BattlePassEvent>();
    bool isFinal = voyage && voyage->isFinished();
    finalReward.setStatus(isFinal);
    if (isFinal) goods->buildModificationView(voyage->fakeTotalRewardProduct()->modifications(), place);
}

void BattlePassEventRewardPopup::onCloseButton() {
    if (flight_) return;
    flight_ = FlyingRewardAnimation::create(FlyingRewardAnimation::picturesIn(place));
    flight_->animationCompleted.add({this, [this] { closePopup(); }});
    flight_->play();
}

}
