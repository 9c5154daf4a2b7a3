/*
 * Compares the player's last available level with the levels that unlock the listed resources, and
 * opens the popup with the same index. checkCondition() leaves that index in offerNum_ for
 * execute(), so it must have returned true just before; both lists need the same order and length.
 */
#include "lobby/spare/AmuletAnnoncer.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "models/catalogue/ILevelsProfile.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "models/config/FMResourcesController.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(AmuletAnnoncer) {
    d.base<AbstractScenarioItem>();
    d.field("resourceNames", &AmuletAnnoncer::resourceNames).tag("names", "resources");
    d.field("amuletAnnoncePopups", &AmuletAnnoncer::amuletAnnoncePopups).tag("names", "popups");
}

static std::string seenPref(const std::string& resource) { return "amuletAnnounced_" + resource; }

bool AmuletAnnoncer::checkCondition() {
    auto profile = D::i<ILevelsProfile>();
    auto levels = RuxaLevelManager::instance();
    auto level = levels && levels->isLoaded() ? levels->getLastAvailableLevel() : nullptr;
    if (!level || !profile || profile->recentLosses(1)) return false;
    auto season = level->episode()->season();
    if (!season || season->name() != "season1") return false;
    for (offerNum_ = 0; offerNum_ < resourceNames.size(); ++offerNum_) {
        auto& resource = resourceNames[offerNum_];
        // An unlocking level of 12 matches when the last available one is 11. The first match
        // decides: if it was seen already, later resources aren't looked at.
        if (FMResourcesController::getUnlockingLvlNumber(resource) == level->calcLvlNumber() + 1)
            return !D::i<IPersistentPrefs>()->getInt(seenPref(resource), 0);
    }
    return false;
}

void AmuletAnnoncer::execute() {
    // Marked before the popup opens, so an aborted one counts as seen, too. Either ending finishes
    // the item.
    D::i<IPersistentPrefs>()->setInt(seenPref(resourceNames[offerNum_]), 1);
    D::i<IPopupManager>()->openPopup(amuletAnnoncePopups[offerNum_],
                                     {.closed = {this, &AmuletAnnoncer::finishExecute},
                                      .aborted = {this, &AmuletAnnoncer::finishExecute}});
}

}
