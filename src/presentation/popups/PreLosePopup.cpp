#include "presentation/popups/PreLosePopup.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "level/blocks/special/TNTBlock.h"
#include "level/board/InGameGrid.h"
#include "models/config/HardLvlController.h"
#include "presentation/popups/MechanicPopupsProvidersContainer.h"
#include "ui/popups/IPopupManager.h"

namespace game {

namespace {

// Why the level is over, or how near the player came.
const char* titleFor(const AbstractInGameCycleController& session, const InGameResource& ended) {
    if (PreLosePopup::hasKegBlownUp(session)) return "keg_blew_up";
    if (WinConditionViews::isNear(session.currentWinConditions())) return "level_nearly_won";
    return ended.isSeconds() ? "out_of_time" : "out_of_moves";
}

}

DESCRIBE(PreLosePopup) {
    d.base<VexelUIPopup>();
    d.field("title", &PreLosePopup::title);
    d.field("goals", &PreLosePopup::goals);
    d.field("hardLvlShema", &PreLosePopup::hardLvlShema);
}

bool PreLosePopup::hasKegBlownUp(const AbstractInGameCycleController& session) {
    return std::ranges::any_of(session.grid()->currentSector().allCellPositionList(), [](auto& position) {
        auto keg = position->block().template as<TNTBlock>();
        return keg && keg->step() < 1;
    });
}

void PreLosePopup::setup(const AbstractInGameCycleController& session, int counter) {
    level_ = session.currentLvl();
    hardLvlShema->setActive(HardLvlController::isHardOrSuperHardLevel(*level_));
    goals->showGoals(session.currentWinConditions(), false);
    auto ended = session.currentEndedInGameResources();
    if (ended.empty()) return closePopup(); // somebody was faster
    title->text = Localization::get(titleFor(session, *ended[0]));
    getPreLoseController()->initialize(ended[0], counter, this);
}

Ref<PreLoseController> PreLosePopup::getPreLoseController() const { return node()->get<PreLoseController>(); }

void PreLosePopup::onCloseButton() {
    auto popups = D::i<IPopupManager>();
    auto others = D::i<MechanicPopupsProvidersContainer>();
    std::string name;
    PopupArguments arguments;
    if (others && !std::exchange(infoShown_, true))
        name = others->getMechanicPopupName(IMechanicPopupProvider::GameState::Prelose, *level_, &arguments);
    if (!name.empty())
        return popups->openPopup(name, {.opened = {this,
                                                   [this, arguments](const Ref<Popup>& popup) {
                                                       infoPopup_ = popup;
                                                       popup->objectiveInit(arguments);
                                                   }},
                                        .hidePreviousPopup = false});
    if (infoPopup_) infoPopup_->closePopup();
    VexelUIPopup::onCloseButton();
}

}
