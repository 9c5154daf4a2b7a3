#include "live/events/battlepass/BattlePassPointsInfoPopup.h"

#include "live/events/battlepass/BattlePassEvent.h"

namespace game {

DESCRIBE(BattlePassPointsInfoPopup) {
    d.base<SinglePlayerEventStartPopup>();
    d.field("amounts", &BattlePassPointsInfoPopup::amounts);
}

void BattlePassPointsInfoPopup::objectiveInit(const PopupArguments& arguments) {
    SinglePlayerEventStartPopup::objectiveInit(arguments);
    auto voyage = singleEvent().as<BattlePassEvent>();
    for (int i = 0; voyage && i < int(amounts.size()); ++i)
        amounts[size_t(i)]->text = Text::toText(voyage->rewardForAttempt(i));
}

}
