// Lets the birth and the death of particles be heard.
#pragma once

#include "engine/draw/Particles.h"
#include "ui/spare/AssetBundleSound.h"

namespace game {

class ParticleSoundSystem : public Scriptlet {
public:
    Ref<Particles> particleSystem;
    Ref<AssetBundleSound> birthSound, deathSound;
    bool loopSound = false; // from the first birth or death on, again and again

    void onFrame() override;
    static void describe(Describe<ParticleSoundSystem>&);

private:
    void play(const Ref<AssetBundleSound>& sound, Steplet& loop);
    Steplet playSoundLoop(Ref<AssetBundleSound> clip, double duration);

    int currentNumberOfParticles_ = 0;
    Steplet birthLoop_, deathLoop_;
};

}
