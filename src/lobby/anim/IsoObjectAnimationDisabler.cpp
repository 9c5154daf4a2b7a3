/*
 * Chooses between the moving and the still node each time it is enabled, so a changed setting
 * shows only at the next enabling.
 */
#include "lobby/anim/IsoObjectAnimationDisabler.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Random.h"
#include "lobby/anim/ILobbyEffects.h"

namespace game {

DESCRIBE(IsoObjectAnimationDisabler) {
    d.base<Scriptlet>();
    d.field("animateObject", &IsoObjectAnimationDisabler::animateObject);
    d.field("staticObject", &IsoObjectAnimationDisabler::staticObject);
    d.field("stateName", &IsoObjectAnimationDisabler::stateName);
}

void IsoObjectAnimationDisabler::onEnable() {
    static Random chance;
    if (!animateObject || !staticObject) return;
    auto effects = S::di<ILobbyEffects>();
    bool moves = effects && effects->isShowAnim();
    animateObject->node()->setActive(moves);
    // Where no ILobbyEffects is found, both nodes are hidden.
    staticObject->setActive(effects && !moves);
    // Comes after its node is made active. The random start keeps equal decorations from moving in
    // step.
    if (moves) animateObject->play(stateName, -1, chance.value());
}

}
