#include "live/events/piggybank/PiggyBankLobbyIcon.h"

#include "core/i18n/Localization.h"
#include "ui/view/NumberText.h"

namespace game {

DESCRIBE(PiggyBankLobbyIcon) {
    d.base<BaseSinglePlayerEventIcon>();
    d.field("safesView", &PiggyBankLobbyIcon::safesView);
    d.field("blob", &PiggyBankLobbyIcon::blob);
    d.field("blobCounter", &PiggyBankLobbyIcon::blobCounter);
}

void PiggyBankLobbyIcon::updateView() {
    auto pig = singleEvent().as<PiggyBankController>();
    if (pig->isFinished()) return hide(); // it is open, or its time is up
    size_t state = pig->isFull() ? 2 : pig->canBeOpened() ? 1 : 0;
    for (size_t i = 0; i < safesView.size(); ++i) safesView[i]->setActive(i == state);
    int gold = pig->currentProgress();
    blobCounter->text = pig->isFull() ? Localization::get("SafeFull") : gold ? NumberText::of(gold) : "";
    blob->setActive(pig->tooltipStatus());
}

}
