#include "live/experience/ExperienceScenarioItem.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/Player.h"
#include "live/experience/ExperienceController.h"
#include "lobby/scenarios/Visit.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(ExperienceScenarioItem) {
    d.base<AbstractScenarioItem>();
    d.field("popupName", &ExperienceScenarioItem::popupName).tag("names", "popups");
}

bool ExperienceScenarioItem::checkCondition() {
    auto ranks = D::i<ExperienceController>();
    return ranks && ranks->isInitialized() && ranks->enabled() && ranks->isLvlUpAvailable() &&
           Player::level() >= ranks->showPopupFrom() && Visit::isNews(rank()) && Visit::instance()->hasRoom();
}

std::string ExperienceScenarioItem::rank() {
    return "rank " + std::to_string(D::i<ExperienceController>()->currentLvl() + 1);
}

void ExperienceScenarioItem::execute() {
    Visit::noteTold(rank());
    D::i<IPopupManager>()->openPopup(popupName, {.closed = {this, &ExperienceScenarioItem::finishExecute},
                                                 .aborted = {this, [this] {
                                                                 isRemovable_ = true;
                                                                 finishExecute();
                                                             }}});
}

}
