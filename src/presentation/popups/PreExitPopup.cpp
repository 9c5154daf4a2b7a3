/*
 * Asks whether to leave a level and keeps the answer for whoever reads isContinueRequest()
 * afterwards. Staying is the default; only a confirmed exit, or one from a level that hasn't
 * begun, turns it round. The setup must come first, as the exit needs its level.
 */
#include "presentation/popups/PreExitPopup.h"

#include "core/i18n/Localization.h"
#include "engine/device/Device.h"
#include "models/config/HardLvlController.h"
#include "presentation/popups/StakeWarning.h"

namespace game {

DESCRIBE(PreExitPopup) {
    d.base<VexelUIPopup>();
    d.field("message", &PreExitPopup::message);
    d.field("lost", &PreExitPopup::lost);
    d.field("hardLvlShema", &PreExitPopup::hardLvlShema);
    d.call("onPlayButton", &PreExitPopup::onPlayButton);
    d.call("onExitButton", &PreExitPopup::onExitButton);
    d.call("QuitApp", &PreExitPopup::quitApp);
}

void PreExitPopup::setup(std::shared_ptr<LvlModel> level, bool isBegun, bool costsLife) {
    level_ = std::move(level);
    isBegun_ = isBegun;
    // The cost of a life decides first: only without it does it matter whether the level has
    // begun.
    message->text = Localization::get(costsLife ? "leave_costs_life"
                                      : isBegun ? "leave_endless"
                                                : "leave_free");
    lost->text = costsLife ? "-1" : "";
    hardLvlShema->setActive(HardLvlController::isHardOrSuperHardLevel(*level_));
}

void PreExitPopup::onPlayButton() { onCloseButton(); }

void PreExitPopup::onExitButton() {
    if (isBegun_)
        StakeWarning::ask(*level_, {this, &PreExitPopup::close});
    else
        close(true);
}

void PreExitPopup::close(bool isLeaving) {
    // Set before the popup closes, so that the answer is there by then. A "no" to the warning ends
    // here too: the popup closes and the level goes on.
    isContinueRequest_ = !isLeaving;
    onCloseButton();
}

void PreExitPopup::quitApp() { Device::quit(); }

}
