/*
 * Registers a scriptlet with its time scale, the manager field and the onBtn call by name.
 */
#include "core/steplets/SimpleTimeScaleController.h"

namespace game {

DESCRIBE(SimpleTimeScaleController) {
    d.base<Scriptlet>();
    d.field("timeScaleManager", &SimpleTimeScaleController::timeScaleManager_);
    d.field("timeScale", &SimpleTimeScaleController::timeScale_);
    d.call("onBtn", &SimpleTimeScaleController::onBtn);
}

}
