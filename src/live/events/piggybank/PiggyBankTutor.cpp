#include "live/events/piggybank/PiggyBankTutor.h"

#include "core/i18n/Localization.h"
#include "live/events/piggybank/PiggyBankController.h"
#include "ui/view/NumberText.h"

namespace game {

DESCRIBE(PiggyBankTutor) {
    d.base<SinglePlayerEventMainPopup>();
    d.field("text", &PiggyBankTutor::text);
    d.field("textKey", &PiggyBankTutor::textKey).tag("names", "texts");
}

void PiggyBankTutor::objectiveInit(const PopupArguments& arguments) {
    SinglePlayerEventMainPopup::objectiveInit(arguments);
    if (auto pig = singleEvent().as<PiggyBankController>())
        text->text = NumberText::within(Text::format(Localization::get(textKey), pig->minProgress(),
                                                     pig->maxProgress(), pig->currentProgress()));
}

}
