#include "live/events/framework/SinglePlayerEventStartPopup.h"

#include "core/registry/ComponentProvider.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(SinglePlayerEventStartPopup) {
    d.base<BusyPopup>();
    d.field("timerView", &SinglePlayerEventStartPopup::timerView);
    d.field("tutorialPopupName", &SinglePlayerEventStartPopup::tutorialPopupName).tag("names", "popups");
    d.call("OnPlayButtonClick", &SinglePlayerEventStartPopup::onPlayButton);
    d.call("OnInfoButtonClick", &SinglePlayerEventStartPopup::onInfoButtonClick);
    d.call("OnOwnWindowClick", &SinglePlayerEventStartPopup::openOwnWindow);
}

void SinglePlayerEventStartPopup::objectiveInit(const PopupArguments& arguments) {
    if (arguments.empty()) return;
    singleEvent_ = arguments[0].as<Ref<BaseSinglePlayerEvent>>();
    listen(singleEvent_->timer()->timeOutEvent(), {this, &SinglePlayerEventStartPopup::onTimeoutEvent});
    if (timerView) timerView->init(singleEvent_->timer());
}

bool SinglePlayerEventStartPopup::onPlayButtonClicked() {
    if (singleEvent_)
        openOwnWindow();
    else
        onCloseButton();
    return bool(singleEvent_);
}

void SinglePlayerEventStartPopup::openOwnWindow() {
    closePopup(true, true);
    if (singleEvent_) singleEvent_->openMainPopup();
}

void SinglePlayerEventStartPopup::openCustomPopupByName(const std::string& popupName) {
    auto popups = D::i<IPopupManager>();
    if (!popups || popupName.empty()) return onCloseButton();
    popups->openPopup(popupName, {.opened = [event = singleEvent_](const Ref<Popup>& popup) {
                          popup->objectiveInit({Value(event)});
                      }});
}

}
