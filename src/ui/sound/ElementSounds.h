// What is heard of an element of the board; an event that is absent is silent.
#pragma once

#include "ui/sound/SoundEvent.h"

namespace game {

class ElementSounds : public Scriptlet {
public:
    std::string soundGroupName;
    Ref<SoundEvent> soundOnDestroy, soundOnTouchDown, soundOnDamage, soundOnStart, soundOnFall;
    Ref<SoundEvent> soundOnIdle; // after a hit that it outlived
    Ref<SoundEvent> soundOnStartFly, soundOnFly, soundOnFlown;

    static void describe(Describe<ElementSounds>&);
};

// Of one that helps the player, and is moved about.
class HelperSounds : public ElementSounds {
public:
    Ref<SoundEvent> soundOnStartFlying, soundWhileFlying, soundOnStop, soundOnGrab, soundOnDrop;

    static void describe(Describe<HelperSounds>&);
};

}
