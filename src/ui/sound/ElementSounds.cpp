/*
 * Gives the sound slots of the board's elements their field names; nothing is played here. The
 * helper's description takes ElementSounds as its base and adds only its own events.
 */
#include "ui/sound/ElementSounds.h"

namespace game {

DESCRIBE(ElementSounds) {
    d.base<Scriptlet>();
    d.field("soundGroupName", &ElementSounds::soundGroupName);
    d.field("soundOnDestroy", &ElementSounds::soundOnDestroy);
    d.field("soundOnTouchDown", &ElementSounds::soundOnTouchDown);
    d.field("soundOnDamage", &ElementSounds::soundOnDamage);
    d.field("soundOnStart", &ElementSounds::soundOnStart);
    d.field("soundOnFall", &ElementSounds::soundOnFall);
    d.field("soundOnIdle", &ElementSounds::soundOnIdle);
    d.field("soundOnStartFly", &ElementSounds::soundOnStartFly);
    d.field("soundOnFly", &ElementSounds::soundOnFly);
    d.field("soundOnFlown", &ElementSounds::soundOnFlown);
}

DESCRIBE(HelperSounds) {
    d.base<ElementSounds>();
    // A slot of its own beside the inherited soundOnStartFly: the names differ only in their
    // ending, so a mix-up binds another event.
    d.field("soundOnStartFlying", &HelperSounds::soundOnStartFlying);
    d.field("soundWhileFlying", &HelperSounds::soundWhileFlying);
    d.field("soundOnStop", &HelperSounds::soundOnStop);
    d.field("soundOnGrab", &HelperSounds::soundOnGrab);
    d.field("soundOnDrop", &HelperSounds::soundOnDrop);
}

}
