#include "presentation/popups/PreLosePopup.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "level/session/AbstractInGameCycleController.h"
#include "models/config/HardLvlController.h"
#include "presentation/popups/MechanicPopupsProvidersContainer.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(PreLosePopup) {
    d.base<VexelUIPopup>();
    d.field("title", &PreLosePopup::title);
    d.field("goals", &PreLosePopup::goals);
    d.field("hardLvlShema", &PreLosePopup::hardLvlShema);
}

void PreLosePopup::Setup(const AbstractInGameCycleController& session, int counter) {
    level_ = session.CurrentLvl();
    hardLvlShema->setActive(HardLvlController::IsHardOrSuperHardLevel(*level_));
    goals->ShowGoals(session.CurrentWinConditions(), false);
    auto ended = session.CurrentEndedInGameResources();
    if (ended.empty()) return ClosePopup(); // somebody was faster
    title->text = Localization::Get(ended[0]->IsSeconds() ? "out_of_time" : "out_of_moves");
    GetPreLoseController()->Initialize(ended[0], counter, this);
}

Ref<PreLoseController> PreLosePopup::GetPreLoseController() const { return node()->get<PreLoseController>(); }

void PreLosePopup::onCloseButton() {
    auto popups = D::I<IPopupManager>();
    auto others = D::I<MechanicPopupsProvidersContainer>();
    std::string name;
    if (others && !std::exchange(infoShown_, true))
        name = others->GetMechanicPopupName(IMechanicPopupProvider::GameState::Prelose, *level_);
    if (!name.empty())
        return popups->OpenPopup(name,
                                 {.opened = {this, [this](const Ref<Popup>& popup) { infoPopup_ = popup; }},
                                  .hidePreviousPopup = false});
    if (infoPopup_) infoPopup_->ClosePopup();
    VexelUIPopup::onCloseButton();
}

}
