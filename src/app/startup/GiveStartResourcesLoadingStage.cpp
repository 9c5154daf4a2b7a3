/*
 * Gives the player the listed resources once, then finishes the stage whether anything was given
 * or not. The pref under prefsName marks the gift as given: an empty value means not yet, and "1"
 * is written after the loop.
 */
#include "app/startup/GiveStartResourcesLoadingStage.h"

#include "core/registry/ComponentProvider.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "data/resources/BaseResourcesController.h"
#include "data/resources/Gift.h"

namespace game {

DESCRIBE(ResourceItem) {
    d.field("resourceName", &ResourceItem::resourceName).tag("names", "resources");
    d.field("amount", &ResourceItem::amount);
}
DESCRIBE(GiveStartResourcesLoadingStage) {
    d.base<LoadingStage>();
    d.field("prefsName", &GiveStartResourcesLoadingStage::prefsName);
    d.field("resources", &GiveStartResourcesLoadingStage::resources);
    d.field("startsByItself", &GiveStartResourcesLoadingStage::startsByItself);
}

void GiveStartResourcesLoadingStage::startStage() {
    auto prefs = D::i<PersistentPrefsManager>();
    if (prefs && !resources.empty() && prefs->get(prefsName).empty()) {
        auto controller = D::i<BaseResourcesController>();
        // A name without user data is skipped, and the mark is set all the same.
        for (auto& [name, amount] : resources)
            if (auto userData = controller->getResourceUserData(name))
                controller->applyModifications(Gift::of(*userData, amount, prefsName));
        prefs->set(prefsName, "1");
    }
    stageFinished.raise();
}

}
