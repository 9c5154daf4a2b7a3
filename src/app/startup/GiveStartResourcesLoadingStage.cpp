#include "app/startup/GiveStartResourcesLoadingStage.h"

#include "core/registry/ComponentProvider.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "data/resources/BaseResourcesController.h"

namespace game {

DESCRIBE(ResourceItem) {
    d.field("resourceName", &ResourceItem::resourceName).tag("names", "resources");
    d.field("amount", &ResourceItem::amount);
}
DESCRIBE(GiveStartResourcesLoadingStage) {
    d.base<LoadingStage>();
    d.field("prefsName", &GiveStartResourcesLoadingStage::prefsName);
    d.field("resources", &GiveStartResourcesLoadingStage::resources);
}

void GiveStartResourcesLoadingStage::startStage() {
    auto prefs = D::i<PersistentPrefsManager>();
    if (!resources.empty() && !prefs->hasKey(prefsName)) {
        for (auto& [name, amount] : resources)
            D::i<BaseResourcesController>()->increaseResourceValue(name, amount);
        prefs->set(prefsName, "1");
    }
    stageFinished.raise();
}

}
