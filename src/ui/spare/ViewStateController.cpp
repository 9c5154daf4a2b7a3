/*
 * Applies a named look to nodes, an animator and a sound. activateState takes the first model of
 * that name and calls its apply, which draws anew for each part that is set; an unknown name
 * changes nothing and is logged.
 */
#include "ui/spare/ViewStateController.h"

#include "core/log/DebugConsole.h"
#include "engine/base/Maths.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"

namespace game {

DESCRIBE(ViewStateModel) {
    d.field("name", &ViewStateModel::name);
    d.field("scaleRoot", &ViewStateModel::scaleRoot);
    d.field("minScale", &ViewStateModel::minScale);
    d.field("maxScale", &ViewStateModel::maxScale);
    d.field("rotationRoot", &ViewStateModel::rotationRoot);
    d.field("minRotate", &ViewStateModel::minRotate);
    d.field("maxRotate", &ViewStateModel::maxRotate);
    d.field("animator", &ViewStateModel::animator);
    d.field("animatorTrigger", &ViewStateModel::animatorTrigger);
    d.field("sound", &ViewStateModel::sound);
}
DESCRIBE(ViewStateController) {
    d.base<Scriptlet>();
    d.field("stateModels", &ViewStateController::stateModels);
    d.call("activateState", &ViewStateController::activateState);
}

void ViewStateModel::apply() const {
    // One sequence for all models, made at the first call.
    static Random chance(1); // decoration doesn't touch the game's chance
    // A single draw serves all three axes, so they move together: from {1, 1, 1} to {2, 3, 1} a
    // draw of 0.5 gives {1.5, 2, 1}. The rotation has a draw of its own.
    if (scaleRoot) scaleRoot->setLocalScale(lerp(minScale, maxScale, chance.value()));
    if (rotationRoot) rotationRoot->setEuler(lerp(minRotate, maxRotate, chance.value()));
    if (animator) {
        // Set before the trigger, so that the motion it starts can already use the new number.
        animator->setFloat("random", chance.value());
        animator->setTrigger(animatorTrigger);
    }
    // An empty list has no index to draw; the upper bound is left out, so 2 sounds give 0 or 1.
    if (!sound.empty()) sound[size_t(chance.range(0, int(sound.size())))]->play();
}

void ViewStateController::activateState(const std::string& stateName) {
    auto state = std::ranges::find(stateModels, stateName, &ViewStateModel::name);
    if (state != stateModels.end()) return state->apply();
    DebugConsole::log(Text::format("can not find state with \"{0}\" name!", stateName), LogType::Warning);
}

}
