/*
 * Closes itself on either choice and then starts the matching log-in: the network one through the
 * session it was opened with, the Apple one through a static call that needs no session.
 */
#include "social/spare/IOSLoginPopup.h"

#include "app/login/ModulesController.h"
#include "core/log/DebugConsole.h"
#include "net/social/AppleIDProvider.h"

namespace game {

DESCRIBE(IOSLoginPopup) {
    d.base<VexelUIPopup>();
    d.call("OnFacebookButtonClicked", &IOSLoginPopup::onFacebookButtonClicked);
    d.call("OnAppleIdButtonClicked", &IOSLoginPopup::onAppleIdButtonClicked);
}

void IOSLoginPopup::objectiveInit(const PopupArguments& arguments) {
    if (arguments.empty()) return DebugConsole::log("a log-in popup needs the session", LogType::Error);
    // An argument of another type leaves modulesController_ empty, and the network button then
    // only closes the popup.
    if (arguments[0].is<Ref<ModulesController>>())
        modulesController_ = arguments[0].as<Ref<ModulesController>>();
}

void IOSLoginPopup::onFacebookButtonClicked() {
    closePopup();
    if (modulesController_) modulesController_->login(false);
}

void IOSLoginPopup::onAppleIdButtonClicked() {
    closePopup();
    AppleIDProvider::login();
}

}
