#include "live/events/battlepass/RuxaBattlePassEventMovesEndPopup.h"

#include "core/i18n/Localization.h"
#include "live/events/battlepass/BattlePassEvent.h"

namespace game {

DESCRIBE(RuxaBattlePassEventMovesEndPopup) {
    d.base<EventMovesEndPopup>();
    d.field("currentReward", &RuxaBattlePassEventMovesEndPopup::currentReward);
    d.field("nextReward", &RuxaBattlePassEventMovesEndPopup::nextReward);
    d.field("about", &RuxaBattlePassEventMovesEndPopup::about);
}

void RuxaBattlePassEventMovesEndPopup::objectiveInit(const PopupArguments& arguments) {
    EventMovesEndPopup::objectiveInit(arguments);
    auto voyage = singleEvent().as<BattlePassEvent>();
    if (!voyage) return;
    currentReward->text = Text::toText(voyage->prevReward());
    nextReward->text = Text::toText(voyage->scoreReward());
    about->text =
        Text::format(Localization::get("voyage_at_stake"), voyage->prevReward(), voyage->scoreReward());
}

}
