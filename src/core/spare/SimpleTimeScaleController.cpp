/*
 * Binds the manager, the speed and the call onBtn to scene data.
 */
#include "core/spare/SimpleTimeScaleController.h"

namespace game {

DESCRIBE(SimpleTimeScaleController) {
    d.base<Scriptlet>();
    d.field("_timeScaleManager", &SimpleTimeScaleController::timeScaleManager_);
    d.field("_timeScale", &SimpleTimeScaleController::timeScale_);
    d.call("onBtn", &SimpleTimeScaleController::onBtn);
}

}
