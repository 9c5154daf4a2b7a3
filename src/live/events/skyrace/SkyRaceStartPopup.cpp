/*
 * Shows one of two buttons by whether the race is accepted, and on a play click joins the race if
 * need be, closes the popup and opens the race's progress.
 */
#include "live/events/skyrace/SkyRaceStartPopup.h"

#include "core/registry/ComponentProvider.h"
#include "live/events/skyrace/SkyRaceController.h"

namespace game {

DESCRIBE(SkyRaceStartPopup) {
    d.base<SinglePlayerEventStartPopup>();
    d.field("startButton", &SkyRaceStartPopup::startButton);
    d.field("continueButton", &SkyRaceStartPopup::continueButton);
}

void SkyRaceStartPopup::objectiveInit(const PopupArguments& arguments) {
    SinglePlayerEventStartPopup::objectiveInit(arguments);
    auto race = singleEvent().as<SkyRaceEvent>();
    switchButtons(race && race->isEventAccepted());
}

void SkyRaceStartPopup::switchButtons(bool isAccepted) {
    startButton->setActive(!isAccepted);
    continueButton->setActive(isAccepted);
}

bool SkyRaceStartPopup::onPlayButtonClicked() {
    // Null if the popup's event is no SkyRaceEvent: then nothing is joined, and the popup closes
    // with false.
    auto race = singleEvent().as<SkyRaceEvent>();
    if (race && !race->isEventAccepted()) D::i<SkyRaceController>()->grantEventAccess();
    closePopup(bool(race));
    if (race) race->showProgressExternal();
    return bool(race);
}

}
