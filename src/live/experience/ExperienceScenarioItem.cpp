#include "live/experience/ExperienceScenarioItem.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/Player.h"
#include "live/experience/ExperienceController.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(ExperienceScenarioItem) {
    d.base<AbstractScenarioItem>();
    d.field("popupName", &ExperienceScenarioItem::popupName).tag("names", "popups");
}

bool ExperienceScenarioItem::checkCondition() {
    auto ranks = D::i<ExperienceController>();
    return ranks && ranks->isInitialized() && ranks->enabled() && ranks->isLvlUpAvailable() &&
           ranks->nextAvailableLevel() > shownLevel_ && Player::level() >= ranks->showPopupFrom();
}

void ExperienceScenarioItem::execute() {
    shownLevel_ = D::i<ExperienceController>()->nextAvailableLevel();
    D::i<IPopupManager>()->openPopup(popupName, {.closed = {this, &ExperienceScenarioItem::finishExecute},
                                                 .aborted = {this, [this] {
                                                                 isRemovable_ = true;
                                                                 finishExecute();
                                                             }}});
}

}
