// Lets an animator react whenever a sound begins: a bell swings when it rings.
#pragma once

#include "core/game.h"
#include "engine/motion/Animator.h"

namespace game {

class SoundListener : public Scriptlet {
public:
    std::string sound;
    Ref<Animator> animator;
    std::string trigger;

    void onFrame() override;
    static void describe(Describe<SoundListener>&);

private:
    bool wasPlaying_ = false;
};

}
