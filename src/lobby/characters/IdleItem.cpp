/*
 * Holds a played item back until its cooldown has run out.
 */
#include "lobby/characters/IdleItem.h"

namespace game {

DESCRIBE_ENUM(IdleItem::StartCondition, EverybodyIsFree, SomeoneIsFree, MainIsFree);

DESCRIBE(IdleItem) {
    d.field("idleName", &IdleItem::idleName);
    d.field("priority", &IdleItem::priority);
    d.field("cooldown", &IdleItem::cooldown);
    d.field("startCondition", &IdleItem::startCondition);
    d.field("mainCharacterName", &IdleItem::mainCharacterName);
    d.field("additionalCharacterNames", &IdleItem::additionalCharacterNames);
}

// With a cooldown of 2, two calls count it down to 0 and the third gives the priority back; the
// initial -1 is replaced at the first call.
void IdleItem::tryResetPriority() {
    if (currentPriority >= 0 && currentCooldown > 0)
        currentCooldown--;
    else
        currentPriority = priority;
}

void IdleItem::setOnCooldown() {
    currentPriority = 0;
    currentCooldown = cooldown;
}

}
