#include "presentation/popups/PreExitPopup.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "engine/device/Device.h"
#include "models/config/HardLvlController.h"
#include "presentation/popups/MechanicPopupsProvidersContainer.h"
#include "ui/popups/IPopupManager.h"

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
    message->text = Localization::get(costsLife ? "leave_costs_life" : "leave_free");
    lost->text = costsLife ? "-1" : "";
    hardLvlShema->setActive(HardLvlController::isHardOrSuperHardLevel(*level_));
}

void PreExitPopup::onPlayButton() { onCloseButton(); }

void PreExitPopup::onExitButton() {
    if (!warn()) exit();
}

void PreExitPopup::exit() {
    isContinueRequest_ = false;
    onCloseButton();
}

void PreExitPopup::quitApp() { Device::quit(); }

void PreExitPopup::onCloseButton() {
    if (infoPopup_) infoPopup_->closePopup();
    VexelUIPopup::onCloseButton();
}

bool PreExitPopup::warn() {
    auto others = D::i<MechanicPopupsProvidersContainer>();
    if (!others || !isBegun_ || std::exchange(infoShown_, true)) return false;
    PopupArguments arguments;
    std::string name =
        others->getMechanicPopupName(IMechanicPopupProvider::GameState::Prelose, *level_, &arguments);
    if (name.empty()) return false;
    D::i<IPopupManager>()->openPopup(name, {.opened = {this,
                                                       [this, arguments](const Ref<Popup>& popup) {
                                                           infoPopup_ = popup;
                                                           popup->objectiveInit(arguments);
                                                       }},
                                            .aborted = {this, &PreExitPopup::exit},
                                            .hidePreviousPopup = false});
    return true;
}

}
