#include "live/events/skyrace/SkyRaceLobbyIcon.h"

#include "core/registry/ComponentProvider.h"
#include "engine/base/Awaited.h"

namespace game {

DESCRIBE(SkyRaceLobbyIcon) {
    d.base<BaseSinglePlayerEventIcon>();
    d.field("placesIcons", &SkyRaceLobbyIcon::placesIcons);
    d.field("openTextContainer", &SkyRaceLobbyIcon::openTextContainer);
    d.field("lvlsProgressCounter", &SkyRaceLobbyIcon::lvlsProgressCounter);
}

void SkyRaceLobbyIcon::turnOffPlacesLabels() {
    for (auto& place : placesIcons) place->setActive(false);
}

void SkyRaceLobbyIcon::switchTimerView(bool isOn) {
    timerView->node()->setActive(isOn);
    openTextContainer->setActive(!isOn);
}

void SkyRaceLobbyIcon::updateView() {
    BaseSinglePlayerEventIcon::updateView();
    turnOffPlacesLabels();
    auto& user = D::i<SkyRaceController>()->curUserData();
    if (user) placesIcons[size_t(user->playerPlace)]->setActive(true);
    switchTimerView(!user || !singleEvent()->isFinished());
}

void SkyRaceLobbyIcon::onDeactivateEvent() {
    BaseSinglePlayerEventIcon::onDeactivateEvent();
    turnOffPlacesLabels();
}

Steplet SkyRaceLobbyIcon::progressChanged(int oldProgress) {
    lvlsProgressCounter->text = Text::format("+{0}", singleEvent()->levelsProgress() - oldProgress);
    Awaited<> end;
    animate("ShowAnim", end);
    co_yield end;
    if (auto race = singleEvent().as<SkyRaceEvent>()) race->openMainPopupByScenario();
    co_yield BaseSinglePlayerEventIcon::progressChanged(oldProgress);
}

}
