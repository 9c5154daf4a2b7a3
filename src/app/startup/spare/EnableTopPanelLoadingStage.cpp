/*
 * Switches the described objects on and finishes within the same call, so it never waits.
 */
#include "app/startup/spare/EnableTopPanelLoadingStage.h"

namespace game {

DESCRIBE(EnableTopPanelLoadingStage) {
    d.base<LoadingStage>();
    d.field("enableObjects", &EnableTopPanelLoadingStage::enableObjects);
}

void EnableTopPanelLoadingStage::startStage() {
    enableObjects.on();
    stageFinished.raise();
}

}
