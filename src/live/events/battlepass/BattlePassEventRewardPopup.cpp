/*
 * Fills the window with the total of a finished voyage, or with nothing while it still runs. The
 * close button sends the pictures off, and the end of their flight closes the window.
 */
#include "live/events/battlepass/BattlePassEventRewardPopup.h"

namespace game {

DESCRIBE(BattlePassEventRewardPopup) {
    d.base<SinglePlayerEventStartPopup>();
    d.field("finalReward", &BattlePassEventRewardPopup::finalReward);
    d.field("goods", &BattlePassEventRewardPopup::goods);
    d.field("place", &BattlePassEventRewardPopup::place);
    d.field("aboutTicket", &BattlePassEventRewardPopup::aboutTicket);
}

void BattlePassEventRewardPopup::objectiveInit(const PopupArguments& arguments) {
    SinglePlayerEventStartPopup::objectiveInit(arguments);
    auto voyage = singleEvent().as<BattlePassEvent>();
    bool isOver = voyage && voyage->isFinished();
    auto sum = isOver ? voyage->fakeTotalRewardProduct()->modifications() : UDModifications();
    // Off also for a finished voyage with an empty sum, though the ticket's text still changes
    // below.
    finalReward.setStatus(!sum.empty());
    goods->buildModificationView(sum, place);
    if (isOver) aboutTicket->key = "voyage_ticket_next"; // bought too late for this one
}

void BattlePassEventRewardPopup::onCloseButton() {
    // flight_ is never reset, so further presses do nothing while the pictures fly.
    if (flight_) return;
    flight_ = FlyingRewardAnimation::create(FlyingRewardAnimation::picturesIn(place));
    flight_->animationCompleted.add({this, [this] { closePopup(); }});
    flight_->play();
}

}
