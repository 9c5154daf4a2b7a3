/*
 * Compares the particle count with that of the frame before and plays one sound when it has
 * fallen, another when it has risen; births and deaths that balance out go unheard. With loopSound
 * the first change starts an endless repeat instead.
 */
#include "ui/spare/ParticleSoundSystem.h"

namespace game {

DESCRIBE(ParticleSoundSystem) {
    d.base<Scriptlet>();
    d.field("particleSystem", &ParticleSoundSystem::particleSystem);
    d.field("BirthSound", &ParticleSoundSystem::birthSound);
    d.field("DeathSound", &ParticleSoundSystem::deathSound);
    d.field("loopSound", &ParticleSoundSystem::loopSound);
}

void ParticleSoundSystem::onFrame() {
    if (!particleSystem) return;
    int before = std::exchange(currentNumberOfParticles_, particleSystem->count());
    if (currentNumberOfParticles_ < before) play(deathSound, deathLoop_);
    if (currentNumberOfParticles_ > before) play(birthSound, birthLoop_);
}

// The caller passes the loop that belongs to the sound, so births and deaths repeat independently.
void ParticleSoundSystem::play(const Ref<AssetBundleSound>& sound, Steplet& loop) {
    if (!sound) return;
    if (!loopSound)
        sound->play();
    else if (!loop.isRunning())
        loop = startSteplet(playSoundLoop(sound, particleSystem->duration + particleSystem->time()));
}

Steplet ParticleSoundSystem::playSoundLoop(Ref<AssetBundleSound> clip, double duration) {
    while (clip) {
        clip->play();
        // The pause was fixed when the loop began: duration 2 at time 0.5 repeats every 2.5
        // seconds.
        co_yield RealSeconds{duration};
    }
}

}
