/*
 * Connects the sky with its racers and buttons. Each row passed to setSibling is placed next to
 * the finish line and listened to, so that a chest leaves the sky when its racer gets it. onEnable
 * picks the view for before or in the race and connects the buttons, which open the race's
 * progress, one of them after joining.
 */
#include "live/events/skyrace/SkyRaceViewController.h"

namespace game {

DESCRIBE(SkyRaceViewController) {
    d.base<SkyRaceBaseViewController>();
    d.field("finishLine", &SkyRaceViewController::finishLine);
    d.field("defaultView", &SkyRaceViewController::defaultView);
    d.field("acceptedEventView", &SkyRaceViewController::acceptedEventView);
    d.field("chests", &SkyRaceViewController::chests);
    d.field("defaultButton", &SkyRaceViewController::defaultButton);
    d.field("acceptEventButton", &SkyRaceViewController::acceptEventButton);
}

void SkyRaceViewController::setSibling(const Ref<SceneNode>& row) {
    // If chests is filled, it has to cover each place for which a racer can show a chest, because
    // onChestArrived uses the place as its index.
    if (auto racer = row->get<SkyRaceUserViewController>(); racer && !chests.empty()) {
        racer->chestArrived.remove({this, &SkyRaceViewController::onChestArrived});
        racer->chestArrived.add({this, &SkyRaceViewController::onChestArrived});
    }
    if (finishLine) row->setSiblingIndex(finishLine->siblingIndex() + 1);
}

void SkyRaceViewController::onEnable() {
    SkyRaceBaseViewController::onEnable();
    if (!controller()) return;
    switchView(controller()->raceEvent->isEventAccepted());
    if (defaultButton) {
        // onEnable may run many times; without the removal the handlers would pile up.
        defaultButton->onClick.remove({this, &SkyRaceViewController::buttonClick});
        defaultButton->onClick.add({this, &SkyRaceViewController::buttonClick});
    }
    if (acceptEventButton) {
        acceptEventButton->onClick.remove({this, &SkyRaceViewController::acceptEventClick});
        acceptEventButton->onClick.add({this, &SkyRaceViewController::acceptEventClick});
    }
}

void SkyRaceViewController::switchView(bool isAccepted) {
    if (defaultView) defaultView->setActive(!isAccepted);
    if (acceptedEventView) acceptedEventView->setActive(isAccepted);
}

void SkyRaceViewController::buttonClick() { controller()->raceEvent->showProgressExternal(); }

void SkyRaceViewController::acceptEventClick() {
    controller()->grantEventAccess();
    buttonClick();
}

}
